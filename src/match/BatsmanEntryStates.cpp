#include "match/BatsmanEntryStates.h"
#include "batting/WalkStates.h"
#include "data/CGameSettings_CutScenes.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/SkipAhead.h"
#include "match/WhoDecides.h"
#include "match_screens/CNewBatsmanPopups.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CinematicHandler.h"
#include "officials/OfficialsEnums.h"
#include "platform/core/Describe.h"

using Page = VQ_UIPage_EUIPageId;

namespace {
constexpr float ShownWalk = 4; // seconds: his card has been read by then
template <class T> void Introduce(Page id) {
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
    if (SkipAhead::IsOn()) return Invoke(&CBatsmanExit::GoOn, 0); // once the last ball is cleared away
    Invoke(&CBatsmanExit::GoOn, ShownWalk);
    game->OnBatsmanExit();
    Introduce<CNewBatsmanExitPage>(Page::BATSMAN_EXIT_PAGE);
}
void CBatsmanExit::OnExit() {
    CInGameState::OnExit();
    CancelInvokes();
    if (!WhoDecides::ComputerBats()) CGameSettings::m_SkipCutscenesExecution = true; // until the next one is chosen
    VQ_UIManager::Instance()->HidePage(Page::BATSMAN_EXIT_PAGE);
}
void CBatsmanExit::GoOn() { CGameFSM::S_FSM->OnSkipButtonClick(); }

void CBatsmanEntry::OnEnter() {
    CInGameState::OnEnter();
    HasGoneOn = false;
    const auto game = CGameFSM::S_FSM;
    if (game->IsMultiplayerOnlineGame()) {
        TakeOutMansPlace();
        OnExit();
        return game->OnSkipButtonClick();
    }
    if (SkipAhead::IsOn()) {
        TakeOutMansPlace();
        return Invoke(&CBatsmanEntry::GoOn, 0);
    }
    Invoke(&CBatsmanEntry::GoOn, ShownWalk);
    Invoke(&CBatsmanEntry::OfferSkip, 0.5f); // the walk itself tells only sometimes
    game->OnBatsmanEntry();
    Introduce<CNewBatsmanEntryPage>(Page::BATSMAN_ENTRY_PAGE);
}
void CBatsmanEntry::OnExit() {
    CInGameState::OnExit();
    CancelInvokes();
    GameModuleHandler()->setAttriubuteAfterBatsmanEntry();
    VQ_UIManager::Instance()->HidePage(Page::BATSMAN_ENTRY_PAGE);
}
void CBatsmanEntry::OfferSkip() { CGameFSM::S_FSM->AddSkipPage(); }
void CBatsmanEntry::GoOn() {
    if (std::exchange(HasGoneOn, true))
        return; // the scene that ends here tells so too: a second time no bowler would be asked for
    const auto game = CGameFSM::S_FSM;
    game->SkipButtonPress = true; // for those that still end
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
