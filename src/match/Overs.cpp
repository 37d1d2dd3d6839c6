#include "match/Overs.h"

#include "data/CGameSettings_Innings.h"
#include "flow/ModePlan.h"

int Overs::Balls() { return std::max<int>(1, CGameSettings::m_ballsPerOver); }
int Overs::In(int balls) { return balls / Balls(); }
int Overs::OfInnings() { return In(CGameSettings::MaxBallToLoopAGame); }
int Overs::Limit() { return Playing().HasDays ? std::numeric_limits<int>::max() : CGameSettings::MaxBallToLoopAGame; }
int Overs::Usual() {
    const int balls = CGameSettings::MaxBallToLoopAGame;
    return Playing().HasDays ? balls * 5 / 4 : balls;
}
