#include "match/Overs.h"

#include "data/CGameSettings_Innings.h"

int Overs::Balls() { return std::max<int>(1, CGameSettings::m_ballsPerOver); }
int Overs::In(int balls) { return balls / Balls(); }
int Overs::OfInnings() { return In(CGameSettings::MaxBallToLoopAGame); }
