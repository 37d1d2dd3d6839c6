#include "multiplayer/MatchMakingController.h"

std::function<void(const BallDataInputsForMultiplayer&)> MatchMakingController::OnBallInputReceived;
