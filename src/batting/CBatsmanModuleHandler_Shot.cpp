// The striker's shot, from the swipe to the contact.
#include "batting/CBatsmanModuleHandler.h"

void CBatsmanModuleHandler::SetShotDirection(Vec3) { NOT_BUILT(); }
float CBatsmanModuleHandler::GetShotAngleInDegree(Vec3) {
    NOT_BUILT();
    return 0;
}
int CBatsmanModuleHandler::GetRegionNumber(float) {
    NOT_BUILT();
    return 0;
}
int CBatsmanModuleHandler::GetRegionNumber(Vec3, CPlayerModel_EPlayerHandness) {
    NOT_BUILT();
    return 0;
}
std::string CBatsmanModuleHandler::GridToHit() {
    NOT_BUILT();
    return {};
}
std::string CBatsmanModuleHandler::GridHeight() {
    NOT_BUILT();
    return {};
}
Vec3 CBatsmanModuleHandler::GetBallTargetPosition() {
    NOT_BUILT();
    return Vec3(0);
}
void CBatsmanModuleHandler::SetBallTargetPosition(Vec3) { NOT_BUILT(); }
void CBatsmanModuleHandler::SetGroundShot(bool) { NOT_BUILT(); }
void CBatsmanModuleHandler::InitiateBattingAIShots() { NOT_BUILT(); }
const PerfectRegionAnimationElement* CBatsmanModuleHandler::PerfectRegionDataForBallVisibility() {
    NOT_BUILT();
    return nullptr;
}
const CBatsmanModuleHandler::GridData* CBatsmanModuleHandler::GetGridData(const std::string&) {
    NOT_BUILT();
    return nullptr;
}
float CBatsmanModuleHandler::GetNormalisedClampedMaxAngle(float) {
    NOT_BUILT();
    return 0;
}
float CBatsmanModuleHandler::GetNormalisedClampedMinAngle(float) {
    NOT_BUILT();
    return 0;
}
CGameSettings_EConnectedBallType CBatsmanModuleHandler::GetConnectedBallType(const std::string&, float, float&) {
    NOT_BUILT();
    return {};
}
void CBatsmanModuleHandler::ChangeBatsmanAttributes() { NOT_BUILT(); }
void CBatsmanModuleHandler::CalculateAndHitTheShot(Vec3) { NOT_BUILT(); }
float CBatsmanModuleHandler::GetAIBatsmanShotTiming() {
    NOT_BUILT();
    return 0;
}
void CBatsmanModuleHandler::SlideBatsmanTillXContactPosition(float) { NOT_BUILT(); }
void CBatsmanModuleHandler::StrikeNotPlayedTheShotAndMissed() { NOT_BUILT(); }
