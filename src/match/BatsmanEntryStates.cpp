#include "match/BatsmanEntryStates.h"
#include "batting/WalkStates.h"
#include "data/CGameSettings_CutScenes.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/SkipAhead.h"
#include "match_screens/CNewBatsmanPopups.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CinematicHandler.h"
#include "officials/OfficialsEnums.h"
#include "platform/core/Describe.h"

using Page = VQ_UIPage_EUIPageId;

namespace {
constexpr float BatsmanWalkSeconds = 4; // seconds, long enough to read the card of the batsman who is shown
template <class T> void ShowBatsmanCardPage(Page id) {
    VQ_UIManager::Instance()->HideAllpages();
    VQ_UIManager::Instance()->ShowPage(id);
    if (const auto page = VQ_UIManager::Instance()->GetPage<T>(id)) page->SetCallBack();
}
} // namespace

void CBatsmanExit::OnEnter() {
    CInGameState::OnEnter();
    const auto game = CGameFSM::S_FSM;
    if (game->IsMultiplayerOnlineGame()) {
        OnExit();
        return game->OnSkipButtonClick();
    }
    // Skips the walk one frame later, because the last ball is still being reset when this state begins.
    if (SkipAhead::IsSkippingFollowingScenes()) return Invoke(&CBatsmanExit::FinishWalk, 0);
    Invoke(&CBatsmanExit::FinishWalk, BatsmanWalkSeconds);
    const auto hub = GameModuleHandler();
    hub->OnBatsmanExit();
    hub->ChangeStateForBatsmanExit();
    ShowBatsmanCardPage<CNewBatsmanExitPage>(Page::BATSMAN_EXIT_PAGE);
}
void CBatsmanExit::OnExit() {
    CInGameState::OnExit();
    CancelInvokes();
    // cut-scenes stay off until the user has chosen the next batsman
    if (!AIControl::IsBatting()) CGameSettings::m_SkipCutscenesExecution = true;
    VQ_UIManager::Instance()->HidePage(Page::BATSMAN_EXIT_PAGE);
}
void CBatsmanExit::FinishWalk() { CGameFSM::S_FSM->OnSkipButtonClick(); }

void CBatsmanEntry::OnEnter() {
    CInGameState::OnEnter();
    HasFinishedWalk = false;
    const auto game = CGameFSM::S_FSM;
    if (game->IsMultiplayerOnlineGame()) {
        ReplaceOutBatsman();
        OnExit();
        return game->OnSkipButtonClick();
    }
    if (SkipAhead::IsSkippingFollowingScenes()) {
        ReplaceOutBatsman();
        return Invoke(&CBatsmanEntry::FinishWalk, 0);
    }
    Invoke(&CBatsmanEntry::FinishWalk, BatsmanWalkSeconds);
    Invoke(&CBatsmanEntry::ShowSkipButton, 0.5f); // shown here, because the walking animation does not always show the button
    const auto hub = GameModuleHandler();
    hub->OnBatsmanEntry();
    hub->ChangeStateForBatsmanEntry();
    ShowBatsmanCardPage<CNewBatsmanEntryPage>(Page::BATSMAN_ENTRY_PAGE);
}
void CBatsmanEntry::OnExit() {
    CInGameState::OnExit();
    CancelInvokes();
    GameModuleHandler()->setAttriubuteAfterBatsmanEntry();
    VQ_UIManager::Instance()->HidePage(Page::BATSMAN_ENTRY_PAGE);
}
void CBatsmanEntry::ShowSkipButton() { CGameFSM::S_FSM->AddSkipPage(); }
void CBatsmanEntry::FinishWalk() {
    if (std::exchange(HasFinishedWalk, true))
        // Stopping the cut-scene calls this function again. A second `CheckBattingOrBowling` would begin the next ball without
        // asking for a new bowler.
        return;
    const auto game = CGameFSM::S_FSM;
    // This flag makes the game ignore animation events that still arrive from the skipped walk.
    game->SkipButtonPress = true;
    if (const auto cameras = GameModuleHandler()->CameraModuleHandler(); cameras && cameras->CinematicHandler_)
        cameras->CinematicHandler_->StopCinematic(CinematicScene::NONE);
    game->RemoveSkipPage();
    GameModuleHandler()->CheckBattingOrBowling();
}
void CBatsmanExit::Initialize() { m_stateEvent = StateEvents::BatsmanExit; }
void CBatsmanEntry::Initialize() { m_stateEvent = StateEvents::BatsmanEntry; }
void CStadiumViewState::Initialize() { m_stateEvent = StateEvents::StadiumViewState; }
void COpponentSelectionandLocationState::Initialize() { m_stateEvent = StateEvents::OpponentSelectionAndLocationState; }
void CStadiumEntryBowlingTeamState::Initialize() { m_stateEvent = StateEvents::FIELDINGTEAMSTADIUMENTRY_STATE; }

DESCRIBE(CBatsmanExit)
DESCRIBE(CBatsmanEntry)
DESCRIBE(CStadiumViewState)
DESCRIBE(COpponentSelectionandLocationState)
DESCRIBE(CStadiumEntryBowlingTeamState)
