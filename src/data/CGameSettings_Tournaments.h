// Where the progress of the current tournament is stored, and how many league matches each tournament has
#pragma once

namespace CGameSettings {
extern std::string m_CurrentTournamentID;
extern std::string m_UserTourProgressData; // user-data key under which the current tournament's progress is stored
extern bool m_LockTournamentOnReset;
extern int m_CurrentTournamentQualifierMatchCount; // number of league matches before the knock-out stage
extern int m_RoundRobinQualifierMatchCount, m_VadudoDovRRQualifierMatchCount, m_GroupQualifierMatchCount;
extern int m_ChampionsTrophy2013QualifierMatchCount, m_ChampionsTrophy2022QualifierMatchCount, m_VornPremierLeagueMatchCount;
extern int WORLD_CUP_INDEX, WORLD_CUP_GROUPSTAGE_INDEX, WORLD_CUP_QUALIFIER_INDEX, WORLD_CUP_SEMIFINAL_INDEX;
extern int WORLD_CUP_FINAL_INDEX;
} // namespace CGameSettings
