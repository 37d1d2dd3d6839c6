// Who bowls, how well, and from where.
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"

Routine CBowlingModuleHandler::SetupAvatar() {
    NOT_BUILT();
    co_await NextFrame();
}
Routine CBowlingModuleHandler::Resume_SetupAvatar() {
    NOT_BUILT();
    co_await NextFrame();
}
Routine CBowlingModuleHandler::SetupAvatarForNets() {
    NOT_BUILT();
    co_await NextFrame();
}
Routine CBowlingModuleHandler::LoadNewBowlerWithDelay() {
    NOT_BUILT();
    co_await NextFrame();
}
void CBowlingModuleHandler::DestroyAvatar() { NOT_BUILT(); }
void CBowlingModuleHandler::DestroyBowler() { NOT_BUILT(); }
void CBowlingModuleHandler::ChangeToNewBowler() { NOT_BUILT(); }
void CBowlingModuleHandler::TestFieldingChangeForAI(bool) { NOT_BUILT(); }
void CBowlingModuleHandler::SetNewBowlerInstance(Ref<SceneObject>) { NOT_BUILT(); }
void CBowlingModuleHandler::SetAttributeOfBowler(std::optional<CPlayerAttributes::Bowling>) { NOT_BUILT(); }
void CBowlingModuleHandler::SetBowlerSide(EBowlingSide) { NOT_BUILT(); }
void CBowlingModuleHandler::SetBowlerPosition() { NOT_BUILT(); }
void CBowlingModuleHandler::ResetBowlerToZero() { NOT_BUILT(); }
void CBowlingModuleHandler::ApplyShadowBasedOnTheStadiumMode(Ref<CBowler>) { NOT_BUILT(); }
