// What both players hear of their match.
#pragma once
#include "netmatch/MatchController.h"

namespace tAvmo::CricketGame::Match::MatchSounds {
void BeginInnings(); // the crowd, until the end
void End();
void Hit(Vec3 velocity); // off the bat
void Bounce(Vec3 place);
void Gather(Vec3 place); // in somebody's hands
void Call(MatchController::Decision decision);
} // namespace tAvmo::CricketGame::Match::MatchSounds
