#include "data/CGameSettings_Tournaments.h"

namespace CGameSettings {
std::string m_CurrentTournamentID, m_UserTourProgressData;
bool m_LockTournamentOnReset;
int m_CurrentTournamentQualifierMatchCount;
int m_RoundRobinQualifierMatchCount = 9;
int m_VadudoDovRRQualifierMatchCount = 5;
int m_GroupQualifierMatchCount = 4;
int m_ChampionsTrophy2013QualifierMatchCount = 3;
int m_ChampionsTrophy2022QualifierMatchCount = 5;
int m_VornPremierLeagueMatchCount = 9;
int WORLD_CUP_INDEX, WORLD_CUP_GROUPSTAGE_INDEX;
int WORLD_CUP_QUALIFIER_INDEX = 1;
int WORLD_CUP_SEMIFINAL_INDEX = 2;
int WORLD_CUP_FINAL_INDEX = 3;
} // namespace CGameSettings
