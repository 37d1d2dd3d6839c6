// The sounds of the one-over online match. Both devices play them.
#pragma once
#include "netmatch/MatchController.h"

namespace tAvmo::CricketGame::Match::MatchSounds {
void StartCrowdNoise();
void StopCrowdNoise();
// Plays the bat's sound for a ball that leaves it at this velocity in m/s.
void PlayHitSound(Vec3 velocity);
void PlayBounceSound(Vec3 place);
// plays the sound of a ball that a player catches or picks up
void PlayCatchSound(Vec3 place);
void PlayDecisionSound(MatchController::Decision decision);
} // namespace tAvmo::CricketGame::Match::MatchSounds
