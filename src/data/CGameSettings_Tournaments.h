// The tournament under way.
#pragma once

namespace CGameSettings {
extern std::string m_CurrentTournamentID;
extern std::string m_UserTourProgressData; // user-data key of the current tournament's progress
extern bool m_LockTournamentOnReset;
extern int m_CurrentTournamentQualifierMatchCount; // league matches before the knock-out
extern int m_RoundRobinQualifierMatchCount, m_VadudoDovRRQualifierMatchCount, m_GroupQualifierMatchCount;
extern int m_ChampionsTrophy2013QualifierMatchCount, m_ChampionsTrophy2022QualifierMatchCount, m_VornPremierLeagueMatchCount;
extern int WORLD_CUP_INDEX, WORLD_CUP_GROUPSTAGE_INDEX, WORLD_CUP_QUALIFIER_INDEX, WORLD_CUP_SEMIFINAL_INDEX;
extern int WORLD_CUP_FINAL_INDEX;
} // namespace CGameSettings
