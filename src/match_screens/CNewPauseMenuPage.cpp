#include "match_screens/CNewPauseMenuPage.h"
#include "bowling/CBallModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Screens.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/CGenericDB.h"
#include "foundation/Choices.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match/Overs.h"
#include "match_screens/MatchPages.h"
#include "match_screens/TeamSummary.h"
#include "officials/CCameraModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "presentation/CommentaryManager.h"
#include "presentation/Crowd.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/RemoteConfigController.h"

namespace S = CGameSettings;

namespace {
void PlayClickSound() { CGameFSM::S_FSM->PlayIngameEventSounds(CSFX_Type::sfx_cricket_zentrabo_button_press1_03); }
// Unmutes even if the user has turned the sound effects off, because the pause has muted the music as well.
void Unmute() {
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->SetAudioMute(false);
}
// The user can only declare or simulate between two balls. The runs of a ball are added after the umpire's signal: if the innings
// ended before that, they would be missing in the score.
bool IsBetweenBalls() {
    const auto phases = CInGameFSM::InGameFSM();
    const auto before = phases ? phases->m_previousInGameState : Ref<CInGameState>();
    const auto balls = CGameModuleHandler::Instance()->BallModuleHandler();
    using enum CInGameState_StateEvents;
    return before && (before->m_stateEvent == BattingControlState || before->m_stateEvent == BowlingControlState) && balls &&
           balls->CheckIfBallInBowlersHand();
}
std::string WhyCannotDeclare() { // text beside the disabled button DECLARE; empty where the reason is obvious
    if (!CurrentMode().IsTestMatch || !S::IsPlayerBatting || S::ECurrentInning == CGameSettings_EMatchInnings::FourthInning)
        return "";
    if (!S::isDeclarButtonEnable) return "ONLY WHEN AHEAD";
    return IsBetweenBalls() ? "" : "BETWEEN BALLS";
}
void SetButtonState(const Ref<Button>& button, bool isShown, bool isUsable) {
    if (!button) return;
    button->Object().SetActive(isShown);
    button->IsUsable = isUsable;
}
} // namespace

void CNewPauseMenuPage::OnStart() {
    SfxSettingSubscription = S::m_SFXStatusChanged.Add(this, [this](bool isOn) { m_SFXStatusChanged(isOn); });
}
void CNewPauseMenuPage::OnStop() { S::m_SFXStatusChanged.Remove(SfxSettingSubscription); }

void CNewPauseMenuPage::Init() {
    VQ_UIPage::Init();
    const auto& game = *CGameFSM::S_FSM;
    if (bgImage) {
        const bool isOnline = game.IsMultiplayerGame();
        bgImage->Shown = isOnline ? nullptr : bgImageSprite;
        bgImage->Tint = isOnline ? multiplayerBgImageColor : bgImageColor;
    }
    if (toggleButton) toggleButton->IsUsable = S::IsPlayerBatting;
    if (m_ScoreCardButton) m_ScoreCardButton->IsUsable = !CurrentMode().IsPractice;
    VQ_UIManager::Instance()->HidePage(EUIPageId::DEBUG_PAGE);
    HapticToggleButtonRefresh(S::IsHapticFeedBackOn());
    RefreshMusicUI(S::m_CanPlayMusic());
    RefreshSfxUI(S::m_CanPlaySfx());
    if (const auto speaker = Commentary::Manager()) speaker->PauseLastplayedCommentary();
    // muted each time this page opens, because the user may also come back from the score card
    if (const auto sounds = CGameSoundManager::Instance) {
        sounds->SetAudioMute(true);
        sounds->MuteLastPlayedCrowdSound(true);
    }

    if (const auto remote = RemoteConfigController::Instance)
        S::AutoplayFeatureEnabled = remote->GetBooleanValue(RemoteConfigKey::AutoplayFeatureEnabled, S::AutoplayFeatureEnabled);
    const int overs = Overs::PerInnings();
    // Matches of a single over cannot be simulated: there is no price for them.
    const bool hasOffer = DataManager::Instance() && DataManager::Instance()->GetAutoplayCostConfig(overs);
    const bool canSimulate =
        hasOffer && VQ_UIManager::Instance()->GetPagebyID(EUIPageId::AUTO_PLAY_POPUP_PAGE) && IsBetweenBalls();
    SetButtonState(_autoplayButton, S::AutoplayFeatureEnabled && CurrentMode().CanSimulateOvers, canSimulate);
    setDeclareButton();
    const bool canChoose = game.IsCurrentState(CGameState_StateEvents::GAMEPLAY_STATE) && !game.IsMultiplayerGame();
    // online matches have no settings button, because the match would go on behind the settings
    SetButtonState(m_SettingsButton, canChoose, canChoose);
}
void CNewPauseMenuPage::DeInit() {
    VQ_UIPage::DeInit();
    if (S::m_CanPlaySfx() && CGameSoundManager::Instance) CGameSoundManager::Instance->MuteLastPlayedCrowdSound(false);
}
void CNewPauseMenuPage::Refresh(const Ref<Toggle>& on, const Ref<Toggle>& off, bool value) {
    for (const auto& [toggle, isOn] : {std::pair(on, value), std::pair(off, !value)}) {
        if (!toggle) continue;
        toggle->SetSilently(isOn);
        if (const auto text = toggle->Object().Get<CTextToggle>()) text->OnSelect(isOn);
    }
}
void CNewPauseMenuPage::setDeclareButton() {
    SetButtonState(m_declareButton, CurrentMode().IsTestMatch, S::isDeclarButtonEnable && IsBetweenBalls());
    MatchPages::WriteText(m_WhyNotDeclare, WhyCannotDeclare());
}

void CNewPauseMenuPage::OnResumeButtonClicked() {
    Unmute();
    PlayClickSound();
    CGameFSM::S_FSM->PauseGame = false;
    Time::SetScale(1);
    GameplayManager::Instance()->OnResumeButtonClicked();
    if (const auto speaker = Commentary::Manager()) speaker->ResumeLastPlayedCommentary();
}
void CNewPauseMenuPage::OnToggleCameraButtonClicked() {
    PlayClickSound();
    CCameraSetting::m_SwitchInGameCamera = !CCameraSetting::m_SwitchInGameCamera;
    Preferences::Set("PlayerHasSwitchedInGameCamera", CCameraSetting::m_SwitchInGameCamera ? 1 : 0);
    if (const auto cameras = CGameModuleHandler::Instance()->CameraModuleHandler()) cameras->ShowChosenView();
    CGameFSM::S_FSM->OnSimulateButtonClicked();
}
void CNewPauseMenuPage::OnScoreCardButtonClicked() {
    Unmute();
    PlayClickSound();
    CGameFSM::S_FSM->ChangeToScorecard();
}
void CNewPauseMenuPage::OnSettingsButtonClicked() {
    PlayClickSound();
    const auto pages = VQ_UIManager::Instance();
    for (const auto page : {EUIPageId::BATTING_CONTROL_PAGE, EUIPageId::BOWLING_CONTROL_PAGE, m_PageId}) pages->HidePage(page);
    CGameFSM::S_FSM->ChangeToMenuSettingsPage();
}
void CNewPauseMenuPage::OnQuitToMenuButtonClicked() {
    Commentary::Stop();
    VQ_UIManager::Instance()->ShowPage(EUIPageId::QUIT_GAME_POPUP);
}
void CNewPauseMenuPage::SFXOnOff(bool) { S::SetCanPlaySfx(m_SFXOnToggle->Value()); }
void CNewPauseMenuPage::MusicOnOff(bool) {
    S::SetCanPlayMusic(m_MusicOnToggle->Value());
    if (S::m_CanPlaySfx()) CGameFSM::S_FSM->PlayIngameEventSounds(CSFX_Type::old_Screen_transition_on_button);
}
void CNewPauseMenuPage::OnHapticToggleButtonClicked(bool) { S::SetIsHapticFeedBackOn(m_HapticOnToggle->Value()); }
void CNewPauseMenuPage::AutoPlayButtonClicked() { VQ_UIManager::Instance()->ShowPage(EUIPageId::AUTO_PLAY_POPUP_PAGE); }
void CNewPauseMenuPage::DeclareButtonClicked() {
    const auto side = CGameFSM::S_FSM->MatchScoreManager->BattingSide();
    CGenericDB::AskYesNo("DECLARATION", "DECLARE THE INNINGS AT " + ScoreOfInnings(*side) + "?", &DeclareInnings);
}
void CNewPauseMenuPage::DeclareInnings() {
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    (S::IsPlayerBatting ? score.m_UserMatchData : score.m_OpponentMatchData)->isInningsDeclared = true;
    Unmute();
    Time::SetScale(1);
    CGameFSM::S_FSM->PauseGame = false;
    CGameModuleHandler::Instance()->onInningsEnd();
}
void CNewPauseMenuPage::m_SFXStatusChanged(bool m_IsOn) {
    const auto sounds = CGameSoundManager::Instance;
    if (!sounds) return;
    if (!m_IsOn) {
        sounds->StopEntireCrowdSound(true);
        sounds->StopCrowdHumming(true);
        return;
    }
    PlayClickSound();
    if (!CGameSoundManager::IsInMatch()) return;
    sounds->PlayLastCrowdSound();
    Crowd::StartHum();
}

DESCRIBE(CNewPauseMenuPage, toggleButton, m_MusicOnToggle, m_MusicOffToggle, m_SFXOnToggle, m_SFXOffToggle, m_HapticOnToggle,
         m_HapticOffToggle, _autoplayButton, m_ScoreCardButton, m_declareButton, m_WhyNotDeclare, m_SettingsButton, bgImage,
         bgImageSprite, bgImageColor, multiplayerBgImageColor)
DESCRIBE_ACTIONS(CNewPauseMenuPage, OnResumeButtonClicked, OnToggleCameraButtonClicked, OnScoreCardButtonClicked,
                 OnSettingsButtonClicked, OnQuitToMenuButtonClicked, SFXOnOff, MusicOnOff, OnHapticToggleButtonClicked,
                 AutoPlayButtonClicked, DeclareButtonClicked)
