#include "match/InningEntryStates.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Screens.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/CDataWDS.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/CNewBattingSelection.h"
#include "match_screens/CNewBowlingSelection.h"
#include "modes/CFTUEManager.h"
#include "modes/SuperOverManager.h"
#include "platform/core/Describe.h"
#include "platform/services/Relay.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include <numeric>

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;

namespace {
Ref<CMatchScoreManager> Score() { return CGameFSM::S_FSM->MatchScoreManager; }
void Show(Page page) {
    VQ_UIManager::Instance()->ShowPage(page);
    VQ_UIManager::Instance()->HidePage(Page::PAUSE_BUTTON_PAGE);
}
void Hide(Page page) { VQ_UIManager::Instance()->HidePage(page); }
} // namespace

// --- All innings

void CInningEntryState::OnEnter() {
    CGameState::OnEnter();
    SetMaxWickets(); // the previous match may have had another number of wickets
    HasSentBowler = HasSentBatsmen = false;
}
void CInningEntryState::SetBatsmanIndices(int striker, int nonStriker) {
    m_StrikerIndex = striker;
    m_NonStrikerIndex = nonStriker;
}
void CInningEntryState::MarkInningsStart() {
    S::m_AfterScoreCard = false;
    (S::IsPlayerBatting ? S::playerinningTimimgBatting : S::playerinningTimimgBowling) = std::to_string(Time::RealNow());
    S::m_BattingOrderSelection = S::m_BowlingOrderSelection = S::EOrderSelectionLocation::INNING_START;
}
void CInningEntryState::SetCurrentBatsmen(CMatchDataVO& side, int striker, int nonStriker) {
    const auto send = [&](int place) {
        const int id = side.m_TeamData.at(static_cast<size_t>(place))->m_ModelPlayer->m_iID;
        side.StartBatting(id);
        return id;
    };
    side.m_CurrentStrikerId = send(striker);
    side.m_CurrentNonStrikerId = send(nonStriker);
}
void CInningEntryState::SetCurrentBowler(CMatchDataVO& side, int playerId) {
    side.m_CurrentBowlerId = playerId;
    side.SetBowlingIndex(playerId);
}
void CInningEntryState::BatsmanSelected(int striker, int nonStriker) {
    if (CGameFSM::S_FSM->IsMultiplayerOnlineGame()) {
        auto& own = *Score()->BattingSide();
        CBatsmanModuleHandler::SortTeamByBattingData(own);
        SetCurrentBatsmen(own, striker, nonStriker);
        return SendRPC("RPC_BatsmanSelected", false, {{striker}, {nonStriker}});
    }
    SetCurrentBatsmen(*Score()->m_UserMatchData, striker, nonStriker);
    const auto opponent = Score()->m_OpponentMatchData;
    CBowlingModuleHandler::SortTeamByBowlingData(*opponent);
    CGameModuleHandler::Instance()->BowlingModuleHandler()->BowlingAI()->GetAIBowlerSelection(opponent);
    const auto scenes = CSceneLoadingHandler::Instance();
    S::ResumeMatch ? scenes->ResumeMatch_SwitchToGamePlay() : scenes->SwitchToGamePlay();
}
void CInningEntryState::BowlerSelected(int playerId) {
    if (CGameFSM::S_FSM->IsMultiplayerOnlineGame()) {
        if (std::exchange(HasSentBowler, true)) return;
        SetCurrentBowler(*Score()->BowlingSide(), playerId);
        return SendRPC("RPC_BowlerSelected", false, {{playerId}});
    }
    SetCurrentBowler(*Score()->m_UserMatchData, playerId);
    auto& opponent = *Score()->m_OpponentMatchData;
    CBatsmanModuleHandler::SortTeamByBattingData(opponent);
    const auto series = CGameFSM::S_FSM->GetCurrentSuperOverManager();
    // A tied super over is followed by another one. Batsmen who were out in an earlier super over may not bat again.
    const auto wasOut = [&](int place) { return series && std::ranges::count(series->m_Team2BattedList, place) > 0; };
    std::vector<int> order(opponent.m_TeamData.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, {}, wasOut);
    for (const int place : order)
        if (wasOut(place)) opponent.m_TeamData[static_cast<size_t>(place)]->m_bStillToBat = false;
    SetCurrentBatsmen(opponent, order.at(0), order.at(1));
    CSceneLoadingHandler::Instance()->SwitchToGamePlay();
}

// --- The first innings, and the third of a test match

void CFirstOrThirdInningEntryState::OnEnter() {
    CInningEntryState::OnEnter();
    const auto game = CGameFSM::S_FSM;
    if (game->IsMultiplayerGame()) S::IsMultiplayerMatchNotCompleted = true;
    m_SuperOverManager = game->GetCurrentSuperOverManager();
    game->SetIsInGameCameraSwitched(); // uses the user's current camera setting, not that of the save
    if (S::ResumeMatch) {
        if (std::exchange(Score()->m_MustUserChooseOpeners, false)) {
            Run(AskForOpeners());
            return;
        }
        return S::IsPlayerBatting ? ResumeMatch_BatsmanSelected() : ResumeMatch_BowlerSelected();
    }
    MarkInningsStart();
    if (game->FTUEManager() && game->FTUEManager()->GetStatus() == CFTUEManager::eFTUEStatus::Splash)
        Run(SelectOpenersWithoutUser());
    else
        SetUpUiAfterToss();
    CDataWDS::OnFirstIningStart();
}
// loads the selection page first, because a resumed match skips the toss that usually loads it
Routine CFirstOrThirdInningEntryState::AskForOpeners() {
    CSceneLoadingHandler::Instance()->LoadGameplayUIScene();
    co_await Until([] { return static_cast<bool>(VQ_UIManager::Instance()->GetPagebyID(Page::BattingSelection_PAGE)); });
    if (CGameFSM::S_FSM->IsCurrentState(TransitionEvent())) SetUpUiAfterToss();
}
Routine CFirstOrThirdInningEntryState::SelectOpenersWithoutUser() { // in the first lesson the user does not choose the batsmen
    const auto areThere = [](const auto& side) { return side && side->m_TeamData.size() >= 2; };
    co_await Until([=] { return areThere(Score()->m_UserMatchData) && areThere(Score()->m_OpponentMatchData); });
    if (CGameFSM::S_FSM->IsCurrentState(TransitionEvent())) BatsmanSelected(0, 1);
}
void CFirstOrThirdInningEntryState::ResumeMatch_BatsmanSelected() {
    CSceneLoadingHandler::Instance()->ResumeMatch_SwitchToGamePlay();
}
void CFirstOrThirdInningEntryState::SetUpUiAfterToss() {
    Show(S::IsPlayerBatting || CGameFSM::S_FSM->IsMultiplayerOnlineGame() ? Page::BattingSelection_PAGE
                                                                          : Page::BowlingSelection_PAGE);
}
void CFirstOrThirdInningEntryState::OnExit() {
    CInningEntryState::OnExit();
    destroyUI();
}
void CFirstOrThirdInningEntryState::destroyUI() {
    Hide(S::IsPlayerBatting ? Page::BATTING_ORDER_SELECTION_PAGE : Page::BOWLING_ORDER_SELECTION_PAGE);
}
void CFirstOrThirdInningEntryState::OnBattingSelectionPageCreated() {
    if (CGameFSM::S_FSM->IsMultiplayerOnlineGame())
        BatsmanSelected(m_StrikerIndex, m_NonStrikerIndex);
    else if (const auto page = VQ_UIManager::Instance()->GetPage<CNewBattingSelection>(Page::BattingSelection_PAGE))
        BatsmanSelected(page->strikerIndex, page->NonstrikerIndex);
    if (!S::ResumeMatch) SendModeStartAnalytics();
}
void CFirstOrThirdInningEntryState::OnBowlingSelectionPageCreated() {
    const auto page = VQ_UIManager::Instance()->GetPage<CNewBowlingSelection>(Page::BowlingSelection_PAGE);
    const int place = page ? page->bowlerIndex : 0; // read before the page is hidden, which resets this index
    if (page) {
        BowlerSelected(page->bowlerID);
    } else {
        const auto team = CQBTeamManagement::FindTeam(CGameFSM::S_FSM->UserTeamID());
        BowlerSelected(team && !team->Players().empty() ? team->Players().front()
                                                        : Score()->m_UserMatchData->m_TeamData.front()->m_ModelPlayer->m_iID);
    }
    if (m_SuperOverManager) RecordSuperOverBowler(place);
    ReportGameStartToAnalytics();
    SendModeStartAnalytics();
}
void CFirstOrThirdInningEntryState::RecordSuperOverBowler(int playerIndex) {
    m_SuperOverManager->m_Team1BowledList.push_back(playerIndex);
    const std::string key = NameOf(CGameFSM::S_FSM->CurrentGameMode) + "SuperOverTeam1BowledList";
    Preferences::Set(key, Preferences::Get(key, "") + "_" + std::to_string(playerIndex));
}

// --- The second innings, and the fourth of a test match

void CSecondOrFourthInningEntryState::OnEnter() {
    CInningEntryState::OnEnter();
    CDataWDS::OnFirstInningComplete();
    MarkInningsStart();
    SetUI();
    CGameFSM::S_FSM->SetIsInGameCameraSwitched();
}
void CSecondOrFourthInningEntryState::SetUI() {
    if (S::IsPlayerBatting || CGameFSM::S_FSM->IsMultiplayerOnlineGame()) return Show(Page::BattingSelection_PAGE);
    const auto side = Score()->m_UserMatchData;
    if (!S::m_userPlayedTutorial) return BowlerSelected(side->m_TeamData.at(0)->m_ModelPlayer->m_iID);
    Show(Page::BOWLING_ORDER_SELECTION_PAGE);
    if (const auto page = VQ_UIManager::Instance()->GetPage<CNewBowlingSelectionPage>(Page::BOWLING_ORDER_SELECTION_PAGE))
        page->FillData(side, [self = Ref<CSecondOrFourthInningEntryState>(this)](int bowler) {
            if (self) self->BowlerSelected(bowler);
        });
}
void CSecondOrFourthInningEntryState::OnExit() {
    CInningEntryState::OnExit();
    destroyUI();
}
void CSecondOrFourthInningEntryState::destroyUI() {
    Hide(S::IsPlayerBatting ? Page::BattingSelection_PAGE : Page::BOWLING_ORDER_SELECTION_PAGE);
}
void CSecondOrFourthInningEntryState::BatsmanSelected(const CNewBattingSelection& page) {
    BatsmanSelected(page.strikerIndex, page.NonstrikerIndex);
}
void CSecondOrFourthInningEntryState::SetCurrentBowler(CMatchDataVO& side, int playerId) {
    side.m_CurrentBowlerId = playerId;
    const auto bowler = side.GetPlayerByID(playerId);
    if (!bowler) return;
    if (bowler->m_BowlingIndex == CTeamDataVO::IndexNotYetAssigned) side.SetBowlingIndex(playerId);
    if (const auto fielding = CGameModuleHandler::Instance()->FieldingModuleHandler())
        fielding->SetFieldSettingForPowerPlay(bowler->m_ModelPlayer->m_PlayerBowlerType);
}
void CSecondInningEntryState::OnEnter() {
    S::ResetCustomFielding();
    CSecondOrFourthInningEntryState::OnEnter();
}
CFirstInningEntryState::CFirstInningEntryState() : CFirstOrThirdInningEntryState(StateEvents::FIRST_INNING_ENTRY_STATE) {}
CThirdInningEntryState::CThirdInningEntryState() : CFirstOrThirdInningEntryState(StateEvents::THIRD_INNING_ENTRY_STATE) {}
CSecondInningEntryState::CSecondInningEntryState() : CSecondOrFourthInningEntryState(StateEvents::SECOND_INNING_ENTRY_STATE) {}
CFourthInningEntryState::CFourthInningEntryState() : CSecondOrFourthInningEntryState(StateEvents::FOURTH_INNING_ENTRY_STATE) {}

DESCRIBE(CFirstInningEntryState)
DESCRIBE(CSecondInningEntryState)
DESCRIBE(CThirdInningEntryState)
DESCRIBE(CFourthInningEntryState)
