#include "match_screens/CNewIngameEventPopups.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "match/GameplayManager.h"
#include "match_screens/MatchPages.h"
#include "platform/animation/Clips.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

DESCRIBE_ENUM(CNewIngameEventPopups_eInGamePopUp, None, Runs100, Runs50, Runs100PartnerShip, Runs50PartnerShip, Bowled, Caught,
              FourRuns, SixRuns, FreeHit, Hattrick, Lbw, Out, PowerPlay, RunOut, NoBall, NotOut, ThirdUmpire, SceneTransition,
              Wide)
DESCRIBE(CNewIngameEventPopups::EventPopUp, PopUpType, audioClip, Object, AnimationClip, m_AdditionalDelay, m_EarlyCallTimeOffset)
DESCRIBE(CNewIngameEventPopups, EventPopUps)
DESCRIBE(SideColours, Batting, Bowling)

void SideColours::OnEnable() {
    const auto score = CGameFSM::S_FSM ? CGameFSM::S_FSM->MatchScoreManager : nullptr;
    if (!score) return;
    for (const auto& [picture, side] : {std::pair(Batting, score->BattingSide()), std::pair(Bowling, score->BowlingSide())}) {
        if (!picture || !side) continue;
        const Colour shirt = MatchPages::ColourOf(*side);
        picture->Tint = shirt;
        picture->Below = Colour{shirt.R * 0.6f, shirt.G * 0.6f, shirt.B * 0.6f, 1};
    }
}

void CNewIngameEventPopups::InitializeEventPopUp(eInGamePopUp popup, IngamePopupDelegate over, IngamePopupDelegate next) {
    OnVFXCompletedCallBack = std::move(over);
    OnNextStepExecuteCallBack = std::move(next);
    m_CurrentPopUp = popup;
    InitializePopUpToShow();
}
void CNewIngameEventPopups::InitializePopUpToShow() {
    const auto found = std::ranges::find(EventPopUps, m_CurrentPopUp, &EventPopUp::PopUpType);
    const EventPopUp popup = found == EventPopUps.end() ? EventPopUp{} : *found;
    if (found == EventPopUps.end()) DebugUtils::Error("Key doesn't exist or common key found");
    m_AnimationClipLength = (popup.AnimationClip ? popup.AnimationClip->Seconds() : 0) + popup.m_AdditionalDelay;
    m_EarlyCallTimeOffset = popup.m_EarlyCallTimeOffset;
    m_PopUpToShow = popup.Object;
    m_AudioClipToPlay = popup.audioClip;
}
void CNewIngameEventPopups::Init() {
    if (m_PopUpToShow) {
        m_PopUpToShow->SetActive(true);
        if (CGameSoundManager::Instance) CGameSoundManager::Instance->PlaySound(m_AudioClipToPlay);
    }
    // A banner ends the pause, because nothing on the page moves while the game is paused.
    if (GameFSM() && GameFSM()->PauseGame) {
        GameFSM()->PauseGame = false;
        Time::SetScale(1);
        GameplayManager::Instance()->OnResumeButtonClicked();
    }
    CancelInvokes(); // stops the timers of the previous banner, which would hide this one too early
    Invoke(&CNewIngameEventPopups::OnVFXCompleted, m_AnimationClipLength);
    Invoke(&CNewIngameEventPopups::OnNextStepExecute, std::max(0.0f, m_AnimationClipLength - m_EarlyCallTimeOffset));
}
void CNewIngameEventPopups::DeInit() {
    for (const auto& popup : EventPopUps)
        if (popup.Object) popup.Object->SetActive(false);
}
void CNewIngameEventPopups::OnVFXCompleted() {
    if (OnVFXCompletedCallBack) OnVFXCompletedCallBack(m_CurrentPopUp);
    if (m_PopUpToShow) m_PopUpToShow->SetActive(false);
}
void CNewIngameEventPopups::OnNextStepExecute() {
    if (OnNextStepExecuteCallBack) OnNextStepExecuteCallBack(m_CurrentPopUp);
}
