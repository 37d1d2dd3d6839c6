/*
 * Connects the input pages of an online match with the master device. While a controller is
 * enabled, the callbacks of its pages point to it. Shots, runs and deliveries become remote calls
 * to the master, whereas a sideways step is fired as a signal on this device. The batting
 * controller also works in the other direction: the match calls it to switch, reset or prepare its
 * pages.
 */
#include "netmatch/UserControllers.h"

#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "netmatch/CustomProperties.h"
#include "netmatch/MPUIBattingInputPage.h"
#include "netmatch/MPUIBowlingInputPage.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/RemoteCalls.h"
#include "netmatch/Signals.h"
#include "netmatch/UIFieldingPreset.h"
#include "platform/core/Describe.h"

namespace tAvmo::CricketGame::Match {
DESCRIBE(BattingUserController)
DESCRIBE(BowlingUserController)
using enum VQ_UIPage_EUIPageId;

namespace {
// The result is empty if there is no page manager, so callers only have to test the page.
template <class T> Ref<T> Page(VQ_UIPage_EUIPageId id) {
    const auto pages = VQ_UIManager::Instance();
    return pages ? pages->GetPage<T>(id) : Ref<T>();
}
Ref<MPUIBattingInputPage> BattingPage() { return Page<MPUIBattingInputPage>(MP_BATTING_CONTROL_PAGE); }
Ref<MPUIRunningInputPage> RunningPage() { return Page<MPUIRunningInputPage>(MP_RUNNING_CONTROL_PAGE); }
Ref<MPUIBowlingInputPage> BowlingPage() { return Page<MPUIBowlingInputPage>(MP_BOWLING_CONTROL_PAGE); }
} // namespace

void BattingUserController::OnEnable() {
    VQ_UIManager::Instance()->ShowPage(MP_BATTING_CONTROL_PAGE);
    VQ_UIManager::Instance()->ShowPage(MP_RUNNING_CONTROL_PAGE);
    // The callbacks hold a plain `this`, so they must not outlive the controller. OnDisable
    // therefore empties them again.
    if (const auto page = BattingPage()) {
        page->OnShot = [this](bool isGroundShot, float direction) { OnShot(isGroundShot, direction); };
        page->OnMoveSideways = [this](int direction) { OnMoveSideways(direction); };
    }
    if (const auto page = RunningPage()) {
        page->OnRun = [this] { OnRun(); };
        page->OnCancelRun = [this] { OnCancelRun(); };
    }
}
void BattingUserController::OnDisable() {
    // A page that was found also proves that the page manager exists, so HidePage is called only
    // inside these checks.
    if (const auto page = BattingPage()) {
        page->OnShot = {};
        page->OnMoveSideways = {};
        VQ_UIManager::Instance()->HidePage(MP_BATTING_CONTROL_PAGE);
    }
    if (const auto page = RunningPage()) {
        page->OnRun = page->OnCancelRun = {};
        VQ_UIManager::Instance()->HidePage(MP_RUNNING_CONTROL_PAGE);
    }
}

// The kind of shot travels as a number: a ground shot square on the off side sends 1 and 0.25.
void BattingUserController::OnShot(bool isGroundShot, float direction) {
    RemoteCalls::Call(RelayTarget::Master, "RPC_OnShot", isGroundShot ? 1 : 0, direction);
}
void BattingUserController::OnRun() { RemoteCalls::Call(RelayTarget::Master, "RPC_OnRun"); }
void BattingUserController::OnCancelRun() { RemoteCalls::Call(RelayTarget::Master, "RPC_OnCancelRun"); }
// Does not go through the relay. It expects to run on the master, where the signal is handled
// directly.
void BattingUserController::OnMoveSideways(int direction) {
    PhotonUtils::AssertIsMaster();
    ProjectInstaller::Get().Signals->Fire(ServerStrikerMoveSignal{direction});
}
void BattingUserController::SetShotInputEnabled(bool isEnabled) {
    PhotonUtils::AssertIsMaster();
    if (const auto page = BattingPage()) page->SetShotInputEnabled(isEnabled);
}
void BattingUserController::SetRunInputEnabled(bool isEnabled) {
    PhotonUtils::AssertIsMaster();
    if (const auto page = RunningPage()) page->SetRunInputEnabled(isEnabled);
}
void BattingUserController::OnBallReleased() {
    if (const auto page = BattingPage()) page->EnableInput();
}
void BattingUserController::OnRunCompleted() {
    if (const auto page = RunningPage()) page->ResetRunningPanel();
}
void BattingUserController::ResetControlPages() {
    if (const auto page = BattingPage()) page->Init();
    if (const auto page = RunningPage()) page->Init();
}

void BowlingUserController::Start() {
    // Start subscribes once and OnDisable does not unsubscribe, so the handler itself checks that
    // the controller still exists and is enabled.
    ProjectInstaller::Get().Signals->Subscribe<FielderPresetChangedSignal>(
        [self = Ref(this)](const FielderPresetChangedSignal& signal) {
            if (self && self->IsEnabled()) RemoteCalls::Call(RelayTarget::Master, "RPC_OnFielderPresetChanged", signal.PresetKey);
        });
}
// Preset changes are not forwarded while this controller is disabled. Sending the current preset
// here also makes up for those.
void BowlingUserController::OnEnable() {
    VQ_UIManager::Instance()->ShowPage(MP_BOWLING_CONTROL_PAGE);
    if (const auto page = BowlingPage()) page->OnDoBowling = [this](const GameLogic::BowlerInput& input) { OnDoBowling(input); };
    // After the innings, a new master device does not know which field preset is selected here.
    if (const auto field = FindFirstInScenes<GameUI::UIFieldingPreset>())
        RemoteCalls::Call(RelayTarget::Master, "RPC_OnFielderPresetChanged", field->CurrentFieldPresetName());
}
void BowlingUserController::OnDisable() {
    if (const auto page = BowlingPage()) {
        page->OnDoBowling = {};
        VQ_UIManager::Instance()->HidePage(MP_BOWLING_CONTROL_PAGE);
    }
}
void BowlingUserController::OnDoBowling(const GameLogic::BowlerInput& input) {
    // Sent before the delivery and for each ball, whether true or false, so that a normal ball
    // replaces the flag of an earlier no-ball.
    RemoteCalls::Call(RelayTarget::Master, "SetNoBall", input.PrecisionRegion == GameLogic::BowlingPrecisionRegion::NoBall);
    // The input is split into plain values, whose order is part of the agreement with the
    // receiver. The cast drops any fraction of the percentage: 87.9 would arrive as 87.
    RemoteCalls::Call(RelayTarget::Master, "RPC_OnDoBowling", input.NormalizedBounceOnPitch_xz.x,
                      input.NormalizedBounceOnPitch_xz.y, input.NormalizedReleasePositionOnCrease, input.DragSpeed,
                      input.DragOffset, static_cast<int>(input.PrecisionPercent));
}
} // namespace tAvmo::CricketGame::Match
