// The sounds of the one-over online match. Both devices play them.
#pragma once
#include "netmatch/MatchController.h"

namespace tAvmo::CricketGame::Match::MatchSounds {
void BeginInnings(); // starts the crowd's noise, which lasts until the match ends
void End();
// Plays the bat's sound for a ball that leaves it at this velocity in m/s.
void Hit(Vec3 velocity);
void Bounce(Vec3 place);
// For a ball that a player catches or picks up.
void Gather(Vec3 place);
void Call(MatchController::Decision decision);
} // namespace tAvmo::CricketGame::Match::MatchSounds
