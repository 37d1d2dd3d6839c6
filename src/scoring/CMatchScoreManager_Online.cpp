// The room's master books the ball and tells the other device.
#include "scoring/CMatchScoreManager.h"

void CMatchScoreManager::PublishBallData(int, EWicketType, EBallType) { NOT_BUILT(); }
void CMatchScoreManager::OnBallDataInputReceived(const BallDataInputsForMultiplayer&) { NOT_BUILT(); }
