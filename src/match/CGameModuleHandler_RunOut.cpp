#include "match/CGameModuleHandler.h"

void CGameModuleHandler::SetBallStrikerEndStumpsReachTime(float) { NOT_BUILT(); }
void CGameModuleHandler::SetBallNonStrikerEndStumpsReachTime(float) { NOT_BUILT(); }
void CGameModuleHandler::InvokeSetStumpsStrikerEndDirectHitState() { NOT_BUILT(); }
void CGameModuleHandler::InvokeSetStumpsNonStrikerEndDirectHitState() { NOT_BUILT(); }
void CGameModuleHandler::CheckIfBatsmanRunOutOrNot(bool) { NOT_BUILT(); }
bool CGameModuleHandler::CheckIfBatsmanReachedCrease(bool) {
    NOT_BUILT();
    return {};
}
Ref<CBatsman> CGameModuleHandler::GetBatsmanNearTheDangerEnd(bool) {
    NOT_BUILT();
    return {};
}
bool CGameModuleHandler::CheckRunoutCrease(Ref<CBatsman>, bool) {
    NOT_BUILT();
    return {};
}
bool CGameModuleHandler::UmpireConfusedCall(Ref<CBatsman>, bool, float) {
    NOT_BUILT();
    return {};
}
void CGameModuleHandler::CallThirdUmpireFor(CGameSettings_EWicketType, bool, Ref<CBatsman>) { NOT_BUILT(); }
void CGameModuleHandler::SetRunout(Ref<CBatsman>) { NOT_BUILT(); }
bool CGameModuleHandler::IsBatsmanRunOut(Ref<CBatsman>, bool) {
    NOT_BUILT();
    return {};
}
bool CGameModuleHandler::CheckForValidStumping() {
    NOT_BUILT();
    return {};
}
