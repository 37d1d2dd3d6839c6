// The batsmen's avatars and their bats.
#include "batting/CBatsmanModuleHandler.h"

Routine CBatsmanModuleHandler::SetupAvatar() {
    NOT_BUILT();
    co_return;
}
Routine CBatsmanModuleHandler::ProcessAvatarSetup(bool, bool) {
    NOT_BUILT();
    co_return;
}
void CBatsmanModuleHandler::SetupMultiplayerAvatar(bool, Ref<SceneObject>) { NOT_BUILT(); }
Routine CBatsmanModuleHandler::Resume_SetupAvatar() {
    NOT_BUILT();
    co_return;
}
Routine CBatsmanModuleHandler::SetupAvatarForNets() {
    NOT_BUILT();
    co_return;
}
Routine CBatsmanModuleHandler::CreateBat(Ref<CBatsman>) {
    NOT_BUILT();
    co_return;
}
void CBatsmanModuleHandler::AttachBat(Ref<CBatsman>) { NOT_BUILT(); }
void CBatsmanModuleHandler::SwipeBatHandForLeftyRelaxAnimation(Ref<CBatsman>) { NOT_BUILT(); }
bool CBatsmanModuleHandler::ChangeBatsmanHandness(Ref<CBatsman>, CPlayerModel_EPlayerHandness) {
    NOT_BUILT();
    return false;
}
void CBatsmanModuleHandler::ApplyShadowBasedOnTheStadiumMode(Ref<CBatsman>) { NOT_BUILT(); }
void CBatsmanModuleHandler::DestroyBatsman(bool) { NOT_BUILT(); }
void CBatsmanModuleHandler::DestroyAvatar() { NOT_BUILT(); }
void CBatsmanModuleHandler::DestroyBothBatsman() { NOT_BUILT(); }
void CBatsmanModuleHandler::StartOnNewAvatar() { NOT_BUILT(); }
