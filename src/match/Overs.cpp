#include "match/Overs.h"

#include "data/CGameSettings_Innings.h"
#include "foundation/ModeInfo.h"

int Overs::BallsPerOver() { return std::max<int>(1, CGameSettings::m_ballsPerOver); }
int Overs::CompletedIn(int balls) { return balls / BallsPerOver(); }
int Overs::PerInnings() { return CompletedIn(CGameSettings::MaxBallToLoopAGame); }
int Overs::MaxBallsPerInnings() {
    return CurrentMode().IsTestMatch ? std::numeric_limits<int>::max() : CGameSettings::MaxBallToLoopAGame;
}
int Overs::ExpectedBallsPerInnings() {
    const int balls = CGameSettings::MaxBallToLoopAGame;
    return CurrentMode().IsTestMatch ? balls * 5 / 4 : balls;
}
