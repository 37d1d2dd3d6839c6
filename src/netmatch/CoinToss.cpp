/*
 * Runs the coin toss between two devices. The master calls the coin and draws, both sides learn
 * the result, and the winner chooses to bat or bowl. Whoever chooses, it is the master that fires
 * CoinTossResultSignal. Four flags guard the steps against early, late and repeated input, and
 * Close resets them, so it must run before another toss.
 */
#include "netmatch/CoinToss.h"

#include "foundation/DebugUtils.h"
#include "netmatch/CustomProperties.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/RemoteCalls.h"
#include "netmatch/Signals.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"

namespace tAvmo::CricketGame {
DESCRIBE(CoinTossController, m_CoinTossView, m_CoinFaceSelectRoot, m_TeamRoleSelectRoot, m_StatusText)
DESCRIBE_ACTIONS(CoinTossController, OnClick_Heads, OnClick_Tails, OnClick_Batting, OnClick_Bowling)

void CoinTossController::Awake() {
    using enum RemoteCalls::AllowedCaller;
    // The draw is accepted from the master and the choice of role from the guest.
    RemoteCalls::BindMethod(this, Master, "RPC_OnWonCoinToss", &CoinTossController::RPC_OnWonCoinToss);
    RemoteCalls::BindMethod(this, Guest, "RPC_AssignIsBatting", &CoinTossController::RPC_AssignIsBatting);
}
void CoinTossController::Start() {
    auto& signals = *ProjectInstaller::Get().Signals;
    signals.Subscribe(this, &CoinTossController::Open);
    signals.Subscribe(this, &CoinTossController::Close);
    // Close expects another signal type, hence the lambda. It checks the reference in case the
    // controller is gone by then.
    signals.Subscribe<MatchOverSignal>([self = Ref(this)](const auto&) {
        if (self) self->Close({});
    });
}

void CoinTossController::Open(const CoinTossStartSignal&) {
    IsOpen = true;
    m_CoinTossView->SetActive(true);
    if (HasTossResult) return ShowTossResult(); // the other device was quicker and has already sent the result
    const bool isMaster = Service<Relay>().IsMaster();
    m_CoinFaceSelectRoot->SetActive(isMaster);
    m_TeamRoleSelectRoot->SetActive(false);
    Stop(ChoiceTimeoutRoutine);
    if (isMaster) ChoiceTimeoutRoutine = Run(ChooseAfterTimeout());
    m_StatusText->Text = isMaster ? "Please pick heads or tails." : "Waiting for opponent ...";
}
void CoinTossController::Close(const CoinTossDoneSignal&) {
    IsOpen = HasTossResult = HasWonToss = IsRoleChosen = false;
    Stop(ChoiceTimeoutRoutine);
    m_CoinTossView->SetActive(false);
}

void CoinTossController::OnCoinFaceSelect(bool isHeads) {
    // Ignores input while the view is closed, after the draw, or on the guest's device.
    if (!IsOpen || HasTossResult || !Service<Relay>().IsMaster()) return;
    const int random = Random::Shared().Between(0, 999);
    DebugUtils::Log("Coint toss random=" + std::to_string(random) + ", isHeads=" + (random % 2 == 0 ? "True" : "False"));
    // An even number is heads. With 437 and a call of tails, the caller has won.
    const bool hasWon = (random % 2 == 0) == isHeads;
    // The other side gets the opposite result; the direct call below then takes the master through
    // the same steps.
    RemoteCalls::Call(RelayTarget::Others, "RPC_OnWonCoinToss", !hasWon);
    RPC_OnWonCoinToss(hasWon);
}
void CoinTossController::RPC_OnWonCoinToss(bool hasWon) {
    // The result may arrive before Open has run. It is stored here, and Open shows it.
    HasTossResult = true;
    HasWonToss = hasWon;
    if (IsOpen) ShowTossResult();
}
void CoinTossController::ShowTossResult() {
    // The timer for the coin face is over. Only the winner gets a new one, as the loser has
    // nothing to choose.
    Stop(ChoiceTimeoutRoutine);
    if (HasWonToss) ChoiceTimeoutRoutine = Run(ChooseAfterTimeout());
    m_CoinFaceSelectRoot->SetActive(false);
    m_TeamRoleSelectRoot->SetActive(HasWonToss);
    m_StatusText->Text = HasWonToss ? "You won the coin toss. You get to choose to bat or bowl."
                                    : "You lost the coin toss. Opponent gets to choose to bat or bowl.";
}

Routine CoinTossController::ChooseAfterTimeout() {
    co_await Seconds(TossChoiceTimeout);
    // Must be cleared before choosing: OnCoinFaceSelect leads to ShowTossResult, which stops the
    // stored routine, and that would be this one.
    ChoiceTimeoutRoutine = {};
    // The visible panel tells which choice is still open. The defaults are heads and batting.
    if (m_CoinFaceSelectRoot->IsActive())
        OnCoinFaceSelect(true);
    else if (m_TeamRoleSelectRoot->IsActive())
        OnTeamRoleSelect(true);
}

void CoinTossController::OnTeamRoleSelect(bool isBatting) {
    // The exchange comes last, so a refused call does not mark the role as chosen, while a second
    // click is ignored.
    if (!HasTossResult || !HasWonToss || std::exchange(IsRoleChosen, true)) return;
    m_TeamRoleSelectRoot->SetActive(false);
    // The message states the master's role, so the guest's choice is inverted: a guest who bats
    // sends false.
    if (Service<Relay>().IsMaster())
        ProjectInstaller::Get().Signals->Fire(CoinTossResultSignal{isBatting});
    else
        RemoteCalls::Call(RelayTarget::Others, "RPC_AssignIsBatting", !isBatting);
}
void CoinTossController::RPC_AssignIsBatting(bool isMasterBatting) {
    if (!IsOpen || !HasTossResult || HasWonToss) return DebugUtils::Warning("Who lost the toss chooses nothing");
    // A repeated message is dropped, so the signal is not fired twice for one toss.
    if (std::exchange(IsRoleChosen, true)) return;
    ProjectInstaller::Get().Signals->Fire(CoinTossResultSignal{isMasterBatting});
}
} // namespace tAvmo::CricketGame
