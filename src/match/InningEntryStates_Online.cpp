// The start of an innings on two devices: the batting device sends the chosen batsmen, the bowling device the chosen bowler.
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/InningEntryStates.h"
#include "multiplayer/CRPCManager.h"
#include "platform/services/Relay.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

using Page = VQ_UIPage_EUIPageId;

namespace {
// appended to the ids of messages, because the second innings has handlers of its own
constexpr const char* SecondInningsMessageSuffix = "_CSeccondInningEntryState";
Ref<CMatchScoreManager> Score() { return CGameFSM::S_FSM->MatchScoreManager; }
} // namespace

Routine CInningEntryState::RegisterAllRPCCallBacks(std::vector<std::pair<std::string, RPCHandler>> receivers) {
    co_await Until([] { return static_cast<bool>(CRPCManager::Instance); });
    for (const auto& [id, receiver] : receivers)
        CRPCManager::Instance->RegisterCallBackForRPC(id, [state = Ref(this), receiver](const Message& values) {
            if (state && CGameFSM::S_FSM->IsCurrentState(state->TransitionEvent())) (state.Get()->*receiver)(values);
        });
}
void CInningEntryState::SendRPC(const char* what, bool isForAll, const Message& values) const {
    const bool isReply = TransitionEvent() == StateEvents::SECOND_INNING_ENTRY_STATE;
    CRPCManager::Instance->PushRPC(std::string(what) + (isReply ? SecondInningsMessageSuffix : ""),
                                   isForAll ? RelayTarget::All : RelayTarget::Others, values);
}

void CInningEntryState::RPC_BatsmanSelected(const Message& values) {
    int striker = 0, nonStriker = 0;
    auto& side = *Score()->BattingSide();
    const int players = static_cast<int>(side.m_TeamData.size());
    if (!RelayFields::ReadAll(values, striker, nonStriker) || CGameSettings::IsPlayerBatting || striker == nonStriker ||
        std::min(striker, nonStriker) < 0 || std::max(striker, nonStriker) >= players)
        return DebugUtils::Error("The other device sends in who cannot bat");
    CBatsmanModuleHandler::SortTeamByBattingData(side);
    SetCurrentBatsmen(side, striker, nonStriker);
    SendRPC("RPC_StartMultiplayerGame", true, {});
}
void CInningEntryState::RPC_BowlerSelected(const Message& values) {
    int bowler = 0;
    auto& side = *Score()->BowlingSide();
    if (!RelayFields::ReadAll(values, bowler) || !CGameSettings::IsPlayerBatting || !side.GetPlayerByID(bowler))
        return DebugUtils::Error("The other device names who cannot bowl");
    CBowlingModuleHandler::SortTeamByBowlingData(side);
    SetCurrentBowler(side, bowler);
}
void CInningEntryState::RPC_StartMultiplayerGame(const Message&) {
    if (CGameSettings::isResultDeclaredForceFully) return; // somebody has just given up
    VQ_UIManager::Instance()->HidePage(Page::Loading_PAGE);
    CSceneLoadingHandler::Instance()->SwitchToGamePlay();
}

void CFirstInningEntryState::Initialize() {
    CFirstOrThirdInningEntryState::Initialize();
    Run(RegisterAllRPCCallBacks(
        {{"RPC_UpdateBatsmanSelectedForMultiplayer",
          static_cast<RPCHandler>(&CFirstOrThirdInningEntryState::RPC_UpdateBatsmanSelectedForMultiplayer)},
         {"RPC_BatsmanSelected", &CInningEntryState::RPC_BatsmanSelected},
         {"RPC_StartMultiplayerGame", &CInningEntryState::RPC_StartMultiplayerGame},
         {"RPC_BowlerSelected", &CInningEntryState::RPC_BowlerSelected},
         {"RPC_TriggerGameStartAnalyticsEvent",
          static_cast<RPCHandler>(&CFirstOrThirdInningEntryState::RPC_TriggerGameStartAnalyticsEvent)}}));
}
void CFirstOrThirdInningEntryState::UpdateBatsmanSelectedForMultiplayer() {
    VQ_UIManager::Instance()->ShowPage(Page::Loading_PAGE);
    SendRPC("RPC_UpdateBatsmanSelectedForMultiplayer", false, {});
}
void CFirstOrThirdInningEntryState::RPC_UpdateBatsmanSelectedForMultiplayer(const Message&) {
    if (!CGameSettings::IsPlayerBatting) return;
    VQ_UIManager::Instance()->ShowPage(Page::Loading_PAGE);
    ProcessUpdateBatsmanSelectedForMultiplayer();
}
void CFirstOrThirdInningEntryState::ProcessUpdateBatsmanSelectedForMultiplayer() {
    OnBattingSelectionPageCreated();
    CGameFSM::S_FSM->OnBattingSelectionNext();
    for (const Page page : {Page::BowlingSelection_PAGE, Page::BOWLING_ORDER_SELECTION_PAGE})
        VQ_UIManager::Instance()->HidePage(page);
}

void CSecondInningEntryState::Initialize() {
    CSecondOrFourthInningEntryState::Initialize();
    const auto id = [](const char* what) { return std::string(what) + SecondInningsMessageSuffix; };
    Run(RegisterAllRPCCallBacks(
        {{id("RPC_BatsmanSelected"), &CInningEntryState::RPC_BatsmanSelected},
         {id("RPC_StartMultiplayerGame"), &CInningEntryState::RPC_StartMultiplayerGame},
         {id("RPC_BowlerSelected"), &CInningEntryState::RPC_BowlerSelected},
         {id("RPC_BattingSelected"), static_cast<RPCHandler>(&CSecondOrFourthInningEntryState::RPC_BattingSelected)}}));
}
void CSecondOrFourthInningEntryState::BattingSelected() {
    if (!std::exchange(HasSentBatsmen, true)) SendRPC("RPC_BattingSelected", false, {});
}
void CSecondOrFourthInningEntryState::RPC_BattingSelected(const Message&) {
    if (CGameSettings::IsPlayerBatting) ProcessBatsmanSelected();
}
void CSecondOrFourthInningEntryState::ProcessBatsmanSelected() {
    BatsmanSelected(m_StrikerIndex, m_NonStrikerIndex);
    CGameFSM::S_FSM->OnBattingSelectionNext();
    for (const Page page : {Page::BowlingSelection_PAGE, Page::BOWLING_ORDER_SELECTION_PAGE})
        VQ_UIManager::Instance()->HidePage(page);
}
