// From the toss to the first ball, and the choice of each new batsman and bowler.
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CQBTeam.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match_screens/CNewBowlingSelection.h"
#include "menus/SquadPages.h"
#include "multiplayer/CRPCManager.h"
#include "multiplayer/OnlineChoice.h"
#include "platform/services/Relay.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;
using Phase = CInGameState_StateEvents;

void CGameFSM::SortBattingAndBowlingOrders() {
    const auto score = MatchScoreManager;
    const auto batting = score->BattingSide(), bowling = score->BowlingSide();
    if (batting) CBatsmanModuleHandler::SortTeamByBattingData(*batting);
    if (bowling) CBowlingModuleHandler::SortTeamByBowlingData(*bowling);
}
void CGameFSM::BeginMatch(bool isUserBatting) {
    GameplayManager::Instance()->isUserBatting = S::IsPlayerBatting = isUserBatting;
    MenuSounds::PlayClick();
    S::ECurrentInning = S::EMatchInnings::FirstInning;
    SetDifficultySettingConfig(static_cast<int>(S::DifficultySetting()));
    SortBattingAndBowlingOrders();
    TransitionTo(StateEvents::FIRST_INNING_ENTRY_STATE);
}
void CGameFSM::TossPlayerSelectedBattingCallback() {
    BeginMatch(true);
    SetIsInGameCameraSwitched();
}
void CGameFSM::TossPlayerSelectedBowlingCallback() { BeginMatch(false); }

void CGameFSM::BattingSelectionNextButtonClicked(int first, int second) {
    if (IsMultiplayerOnlineGame())
        CRPCManager::Send("RPC_BattingSelectionNextButtonClicked", RelayTarget::All, first, second);
    else
        ProcessAfterBattingSelection(first, second);
}
void CGameFSM::ProcessAfterBattingSelection(int first, int second) {
    if (IsMultiplayerGame() && !S::IsPlayerBatting) {
        VQ_UIManager::Instance()->HidePage(Page::BATTING_ORDER_SELECTION_PAGE);
        VQ_UIManager::Instance()->ShowPage(Page::PAUSE_BUTTON_PAGE);
    }
    // `first` and `second` are positions in this order, so it must be the same on both devices
    if (IsMultiplayerOnlineGame()) CBatsmanModuleHandler::SortTeamByBattingData(*MatchScoreManager->BattingSide());
    ModuleHandler()->AssignStrikerAndNonStriker(first, second, false);
    // saves the user's choice, because a resumed match would otherwise send in the next batsman of the order
    ModuleHandler()->SavingLogic();
    ModuleHandler()->InGameChangeStateTo(Phase::BatsmanEntry);
}
void CGameFSM::OnBattingSelectionNext() {
    VQ_UIManager::Instance()->HidePage(Page::BattingSelection_PAGE);
    MenuSounds::PlayClick();
}

void CGameFSM::OnBowlerSelectionByUser(int bowlerId) {
    if (IsMultiplayerOnlineGame())
        CRPCManager::Send("RPC_OnBowlerSelectionByUser", RelayTarget::All, bowlerId);
    else
        ProcessBowlerSelectionByUser(bowlerId);
}
void CGameFSM::ProcessBowlerSelectionByUser(int bowlerId) {
    ProcessOnBowlerSelectionByUser(bowlerId);
    if (IsMultiplayerGame() && S::IsPlayerBatting) VQ_UIManager::Instance()->HidePage(Page::MP_WAITING_FOR_BOWLER_TEXT);
}
void CGameFSM::ProcessOnBowlerSelectionByUser(int bowlerId) {
    const auto side = IsOfflineGame() ? MatchScoreManager->m_UserMatchData : MatchScoreManager->BowlingSide();
    side->m_CurrentBowlerId = bowlerId;
    const auto bowler = side->GetPlayerByID(bowlerId);
    if (bowler && bowler->m_BowlingIndex == CTeamDataVO::IndexNotYetAssigned) side->SetBowlingIndex(bowlerId);
    const auto hub = ModuleHandler();
    hub->ChangeToNewBowler();
    // the entry to an innings normally sets the field, but not in a match that is resumed before the first ball
    if (IsOfflineGame() && side->m_BallsBowled == 0)
        hub->FieldingModuleHandler()->SetFieldSettingForPowerPlay(S::CurrentBowlerType);
    hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::Idle);
    hub->BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingIdleState);
    hub->CheckBattingOrBowling();
    hub->CameraStateCheck();
    hub->WicketKeeperModuleHandler()->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperIdleState);
    hub->UpdateScore(); // shows the new bowler's name, on both devices of an online match
    if (!IsOfflineGame()) return;
    side->isNextBowlerSelected = true; // saved, so that a resumed match does not ask for the next bowler again
    hub->SavingLogic();
}
void CGameFSM::OnBowlingSelectionNext() {
    VQ_UIManager::Instance()->HidePage(Page::BowlingSelection_PAGE);
    MenuSounds::PlayClick();
    if (ModuleHandler()->BowlingModuleHandler()->Bowler()) ModuleHandler()->StartOverEndCutscene();
}

void CGameFSM::ChangeToUpgradeBeforeMatch() {
    for (const int id : SquadPages::PlayersInEleven(SquadPages::LoadSquadCards().Result()))
        if (S::GetIsPlayerFatigue(id)) {
            Fatigue_PlayerID = id;
            return VQ_UIManager::Instance()->ShowPage(Page::FATIGUE_POPUP);
        }
    PushScreen(StateEvents::UPGRADE_BEFORE_MATCH);
}
Task<int> CGameFSM::GetFatiugePlayerIDFromPlayingEleven() { co_return Fatigue_PlayerID; }

// The functions below receive messages to `RelayTarget::All`, so they also run on the sender's own device.
void CGameFSM::RPC_BattingSelectionNextButtonClicked(int first, int second) {
    const auto side = MatchScoreManager->BattingSide();
    if (side && first >= 0 && first < std::ssize(side->m_TeamData))
        OnlineChoice::ApplyWhenShown(VQ_UIManager::Instance()->GetPagebyID(Page::BATTING_ORDER_SELECTION_PAGE),
                                     [=, this] { ProcessAfterBattingSelection(first, second); });
}
void CGameFSM::RPC_OnBowlerSelectionByUser(int bowlerId) {
    if (!MatchScoreManager->BowlingSide()) return;
    const auto page = VQ_UIManager::Instance()->GetPage<CNewBowlingSelectionPage>(Page::BOWLING_ORDER_SELECTION_PAGE);
    OnlineChoice::ApplyWhenShown(page, [=, this] {
        // A changed game could let its best bowler bowl every over. Then the one whom the page suggests bowls.
        const auto& side = *MatchScoreManager->BowlingSide();
        const auto mayBowl = [&](const auto& player) { return CBowlingModuleHandler::IsValidBowlerSelected(*player, side); };
        const auto chosen = side.GetPlayerByID(bowlerId);
        const bool isAllowed = chosen && (mayBowl(chosen) || std::ranges::none_of(side.m_TeamData, mayBowl));
        ProcessBowlerSelectionByUser(isAllowed ? bowlerId : page->bowlerID);
    });
}
