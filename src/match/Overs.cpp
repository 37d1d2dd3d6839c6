#include "match/Overs.h"

#include "data/CGameSettings_Innings.h"
#include "flow/ModeInfo.h"

int Overs::BallsPerOver() { return std::max<int>(1, CGameSettings::m_ballsPerOver); }
int Overs::CompletedIn(int balls) { return balls / BallsPerOver(); }
int Overs::PerInnings() { return CompletedIn(CGameSettings::MaxBallToLoopAGame); }
int Overs::BallLimit() { return CurrentMode().HasDays ? std::numeric_limits<int>::max() : CGameSettings::MaxBallToLoopAGame; }
int Overs::ExpectedBalls() {
    const int balls = CGameSettings::MaxBallToLoopAGame;
    return CurrentMode().HasDays ? balls * 5 / 4 : balls;
}
