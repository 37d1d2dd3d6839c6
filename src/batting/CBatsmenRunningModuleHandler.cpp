#include "batting/CBatsmenRunningModuleHandler.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CNewRunningControlPage.h"
#include "flow/CGameFSM.h"
#include "platform/core/Describe.h"
#include "platform/services/Relay.h"

Ref<CBatsman> CBatsmenRunningModuleHandler::Striker() const {
    NOT_BUILT();
    return {};
}
Ref<CBatsman> CBatsmenRunningModuleHandler::NonStriker() const {
    NOT_BUILT();
    return {};
}
Ref<CGameFSM> CBatsmenRunningModuleHandler::GameFSM() const {
    NOT_BUILT();
    return {};
}
Ref<CBatsmanModuleHandler> CBatsmenRunningModuleHandler::BatsmanModuleHandler() const {
    NOT_BUILT();
    return {};
}
Ref<CNewRunningControlPage> CBatsmenRunningModuleHandler::RunningControlPage() const {
    NOT_BUILT();
    return {};
}
void CBatsmenRunningModuleHandler::RegisterInput(BatsmenInputEnum) { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::StartAIRunning() { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::RegisterAIRunInput() { NOT_BUILT(); }
bool CBatsmenRunningModuleHandler::CanAITakeAnotherRun() const {
    NOT_BUILT();
    return {};
}
void CBatsmenRunningModuleHandler::ResetTime() { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::StartActionReplay() { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::StopActionReplay() { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::OnBallResetDone() { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::CheckForConsecutiveOrCompleteRun(bool) { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::AboutToConsecutiveRunOrComplete(bool) { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::OnRunCompleteAnimComplete(bool) { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::OnCancelAnimComplete(bool) { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::OnDiveAnimComplete(bool) { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::RPC_RegisterInput(const Message&) { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::RPC_CheckForConsecutiveOrCompleteRun(const Message&) { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::RPC_AboutToConsecutiveRunOrComplete(const Message&) { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::RPC_OnRunCompleteAnimComplete(const Message&) { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::RPC_OnCancelAnimComplete(const Message&) { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::RPC_OnDiveAnimComplete(const Message&) { NOT_BUILT(); }
bool CBatsmenRunningModuleHandler::IsBothBatsmenOutOfCrease() const {
    NOT_BUILT();
    return {};
}
bool CBatsmenRunningModuleHandler::IsCrossoverDone() const {
    NOT_BUILT();
    return {};
}
Ref<CBatsman> CBatsmenRunningModuleHandler::GetBatsmanRunningTowardsDangerEnd() const {
    NOT_BUILT();
    return {};
}
void CBatsmenRunningModuleHandler::TakeRunUI() { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::CancelRunUI() { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::DiveUI() { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::Share(const char*, Receiver, const Message&, Order) { NOT_BUILT(); }
Ref<CBatsman> CBatsmenRunningModuleHandler::Who(const Message&) const {
    NOT_BUILT();
    return {};
}
void CBatsmenRunningModuleHandler::CountRunOnceBothAreHome(int) { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::OnBatsmenReachedInsideTheCrease() { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::UpdateRunningButtons() { NOT_BUILT(); }
void CBatsmenRunningModuleHandler::ShowDebugTexts() const { NOT_BUILT(); }
Routine CBatsmenRunningModuleHandler::AiRunning() {
    NOT_BUILT();
    co_return;
}
Routine CBatsmenRunningModuleHandler::PerformRunningActions() {
    NOT_BUILT();
    co_return;
}
void CBatsmenRunningModuleHandler::Initialize() {}
void CBatsmenRunningModuleHandler::OnStart() { CBaseModuleHandler::OnStart(); }
void CBatsmenRunningModuleHandler::OnStop() { CBaseModuleHandler::OnStop(); }
void CBatsmenRunningModuleHandler::OnGameUpdate(float) {}

DESCRIBE(CBatsmenRunningModuleHandler)
