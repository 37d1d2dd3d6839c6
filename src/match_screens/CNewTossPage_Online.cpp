// The toss of an online match, against another user or against an AI that replaces one.
#include "data/BallEnums.h"
#include "data/CGameSettingsEnums.h"
#include "data/CGameSettings_Online.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/CNewTossPage.h"
#include "match_screens/MatchPages.h"
#include "multiplayer/CRPCManager.h"
#include "multiplayer/Countdown.h"
#include "multiplayer/MPTimerSubPanels.h"
#include "multiplayer/MPUIWaitingForOpponentPanel.h"
#include "multiplayer/MatchMakingController.h"
#include "platform/interface/Interface.h"
#include "platform/services/Relay.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using Status = CGameSettings_MultiplayerTossWonStatus;

namespace {
constexpr auto CountdownStyle = Countdown::Face::TimerUIType_Clock;
} // namespace

void CNewTossPage::RegisterMessageHandlers() {
    if (!CRPCManager::Instance || !CGameFSM::S_FSM->IsMultiplayerGame()) return;
    CRPCManager::Listen(this, "RPC_SelectToss", &CNewTossPage::RPC_SelectToss);
    CRPCManager::Listen(this, "RPC_HideTimer", &CNewTossPage::RPC_HideTimer);
    CRPCManager::Listen(this, "RPC_ShowTimer", &CNewTossPage::RPC_ShowTimer);
    CRPCManager::Listen(this, "RPC_OnPlayerSelection", &CNewTossPage::RPC_OnPlayerSelection);
    CRPCManager::Listen(this, "RPC_EndUndecidedToss", &CNewTossPage::RPC_EndUndecidedToss);
    CRPCManager::Listen(this, "RPC_EnableHeadTailButtonsOnMasterSide", &CNewTossPage::RPC_EnableHeadTailButtonsOnMasterSide);
    m_WaitForRespondTimeForMultiplayer =
        Countdown::ConfiguredSeconds("CNewTossPage_TimerTime", m_WaitForRespondTimeForMultiplayer);
}
void CNewTossPage::RPC_OnPlayerSelection(bool localBats) {
    // the opponent's decision only counts if the opponent has won the toss
    if (S::tossWonStatusOfMultiplayer == Status::Loss) OnPlayerSelection(localBats);
}
void CNewTossPage::RPC_EnableHeadTailButtonsOnMasterSide() { S::m_ClientReachedToTossSceneForMultiplayer = true; }

// --- The call

void CNewTossPage::StartOnlineTossCall() {
    const auto game = CGameFSM::S_FSM;
    if (game->IsMultiplayerOfflineGame()) return ShowTimer(true);
    if (game->IsMultiplayerMasterGame()) {
        Run(StartAFKTimerForMultiplayer());
        return;
    }
    VQ_UIManager::Instance()->ShowPage(EUIPageId::MP_WAITING_FOR_OPPONENT_PANEL);
    if (const auto panel =
            VQ_UIManager::Instance()->GetPage<MPUIWaitingForOpponentPanel>(EUIPageId::MP_WAITING_FOR_OPPONENT_PANEL))
        panel->SetText("PLEASE WAIT WHILE " + S::m_UserNameForMultiplayer + "\nIS DECIDING THE TOSS");
    CRPCManager::Send("RPC_EnableHeadTailButtonsOnMasterSide", RelayTarget::Others);
}
Routine CNewTossPage::StartAFKTimerForMultiplayer() {
    co_await Until([] { return S::m_ClientReachedToTossSceneForMultiplayer; });
    CRPCManager::Send("RPC_ShowTimer", RelayTarget::All, true);
}
void CNewTossPage::SendTossResult(bool won) {
    if (CGameFSM::S_FSM->IsMultiplayerOfflineGame()) {
        HideTimer(true);
        return ProcessSelectToss(won, false);
    }
    CRPCManager::Send("RPC_HideTimer", RelayTarget::All, true);
    CRPCManager::Send("RPC_SelectToss", RelayTarget::All, won, false);
}
void CNewTossPage::ShowOnlineTossWinner(bool hasPlayerAWon) {
    const bool isHere = hasPlayerAWon == S::isUserPlayerOfMultiplayer;
    WriteText(afterTossTeamName, isHere ? "YOU" : hasPlayerAWon ? S::m_UserNameForMultiplayer : S::m_OpponentNameForMultiplayer);
    const auto face = hasPlayerAWon ? S::m_UserProfilePicTextureForMultiplayer : S::m_OpponentProfilePicTextureForMultiplayer;
    Show(m_ProfilePicGO, static_cast<bool>(face));
    if (m_ProfilePicImage) m_ProfilePicImage->Shown = face;
}
void CNewTossPage::ProcessSelectToss(bool playerAWon, bool playerANotResponded) {
    S::tossWonStatusOfMultiplayer = playerAWon == S::isUserPlayerOfMultiplayer ? Status::Won : Status::Loss;
    if (const auto panel =
            VQ_UIManager::Instance()->GetPage<MPUIWaitingForOpponentPanel>(EUIPageId::MP_WAITING_FOR_OPPONENT_PANEL))
        panel->HideWaitingPage();
    m_HasPlayerANotRespondedToTossSelection = playerANotResponded;
    S::m_ClientReachedToTossSceneForMultiplayer = false;
    HasTossBeenCalled = true;
    SelectToss(playerAWon);
}

// --- Countdowns for both decisions

void CNewTossPage::ShowTimer(bool forPlayerA) {
    Countdown::Start(CountdownStyle, m_WaitForRespondTimeForMultiplayer, "", this,
                     [this, forPlayerA] { forPlayerA ? StartPlayerBAFKTimerCallBack() : AFKTimerForSessionEndCallBack(); });
}
void CNewTossPage::HideTimer(bool) { Countdown::Stop(CountdownStyle); }
void CNewTossPage::HideWaitingPanels() {
    if (!CGameFSM::S_FSM->IsMultiplayerGame()) return;
    HideTimer(true);
    VQ_UIManager::Instance()->HidePage(EUIPageId::MP_WAITING_FOR_OPPONENT_PANEL);
}
void CNewTossPage::StartPlayerBAFKTimerCallBack() { // player A has not called in time and loses the toss
    HideTimer(true);
    if (CGameFSM::S_FSM->IsMultiplayerOfflineGame())
        ProcessSelectToss(false, true);
    else if (CGameFSM::S_FSM->IsMultiplayerMasterGame())
        CRPCManager::Send("RPC_SelectToss", RelayTarget::All, false, true);
}
void CNewTossPage::AFKTimerForSessionEndCallBack() { // the winner of the toss has not decided in time
    if (CGameFSM::S_FSM->IsMultiplayerOfflineGame())
        RPC_EndUndecidedToss();
    else if (CGameFSM::S_FSM->IsMultiplayerMasterGame())
        CRPCManager::Send("RPC_EndUndecidedToss", RelayTarget::All);
}
void CNewTossPage::RPC_EndUndecidedToss() {
    MatchMakingController::LogIncompleteMatch(AnalyticsParameters::EMultiplayerMatchDisconnectionReasons::toss_afk);
    HideTimer(false);
    CancelInvokes();
    const auto controller = MatchMakingController::Instance;
    const std::string who = S::tossWonStatusOfMultiplayer == Status::Won ? "You" : "Your opponent";
    controller->Run(controller->EndMultiplayerSession("SESSION ENDED",
                                                      "Session timed out!\n" + who + " did not choose BAT or BOWL in time."));
}

// --- To bat or to bowl

void CNewTossPage::StartTossDecisionCountdown() {
    Show(m_OpponentWonPanelContinueButton, false);
    if (!CanLocalUserChooseToBat) {
        WriteText(opponentPageChooseText, "DECISION ");
        WriteText(aiSelectBatBowl, "PENDING");
    }
    if (CGameFSM::S_FSM->IsMultiplayerOfflineGame())
        ShowTimer(false);
    else if (CGameFSM::S_FSM->IsMultiplayerMasterGame())
        CRPCManager::Send("RPC_ShowTimer", RelayTarget::All, false);
}
void CNewTossPage::SendTossDecision(bool isBatting) {
    if (!CanLocalUserChooseToBat) return;
    CanLocalUserChooseToBat = false; // the user can choose only once
    const bool isOnline = CGameFSM::S_FSM->IsMultiplayerOnlineGame();
    if (isOnline)
        CRPCManager::Send("RPC_HideTimer", RelayTarget::All, false);
    else
        HideTimer(false);
    ApplyTossDecision(isBatting);
    ShowTossWinnersChoice(isBatting);
    TriggerTossEvent();
    if (isOnline) CRPCManager::Send("RPC_OnPlayerSelection", RelayTarget::Others, !isBatting);
}
void CNewTossPage::OnPlayerSelection(bool localBats) {
    HideTimer(false);
    ApplyTossDecision(localBats);
    ShowTossWinnersChoice(!localBats);
    TriggerTossEvent();
}
