// What comes after this ball.
#include "match/CGameModuleHandler.h"

void CGameModuleHandler::MoveToNextBallLogic() { NOT_BUILT(); }
void CGameModuleHandler::SwapBatsmanLogic() { NOT_BUILT(); }
void CGameModuleHandler::CheckCurrentOverEnd() { NOT_BUILT(); }
void CGameModuleHandler::CheckBattingOrBowling() { NOT_BUILT(); }
void CGameModuleHandler::CameraStateCheck() { NOT_BUILT(); }
void CGameModuleHandler::OnHawkeyeSkipClick() { NOT_BUILT(); }
void CGameModuleHandler::showInterstitialAd(MatchStates, int) { NOT_BUILT(); }
void CGameModuleHandler::showInterstitialAdForIronSource(const std::string&) { NOT_BUILT(); }
