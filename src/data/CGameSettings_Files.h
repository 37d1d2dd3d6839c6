// File names of unfinished matches, and storage keys of match set-ups (the choices before a match: teams, ground, overs)
#pragma once

enum class CGameFSM_EGameMode;
enum class CGameSettings_ETournamentMode;
struct CCheckPointData;

namespace CGameSettings {
// Files of unfinished matches
extern std::string m_RoundRobinMatchFileName, m_GroupMatchFileName, m_ChampionsTrophy2013FileName;
extern std::string m_ChampionsTrophy2022FileName, m_VadudoDovMatchFileName, m_MatchOfTheDayFileName, m_ZRTAcademyFileName;
extern std::string m_FlashbackSuperOverFileName, m_CustomSuperOverFileName, m_TestMatchFileName;
extern std::string m_VornPremierLeagueMatchFileName, m_WorldCup2023MatchFileName;

// User-data keys of tournament progress
extern std::string m_UserQPLTourDataFileName, m_UserGroupTourDataFileName, m_UserVadudoDovTourDataFileName;
extern std::string m_UserChampionsTrophy2013TourDataFileName, m_UserChampionsTrophy2022TourDataFileName;
extern std::string m_UserVornPremierLeagueTourDataFileName;

// User-data keys of match set-ups for which no ball has been bowled yet
inline constexpr const char* QUICKMATCH_CHECKPOINT_DATA = "QUICKMATCH_CHECKPOINT_DATA";
inline constexpr const char* TESTMATCH_CHECKPOINT_DATA = "TESTMATCH_CHECKPOINT_DATA";
inline constexpr const char* CUSTOM_SUPEROVER_CHECKPOINT_DATA = "CUSTOM_SUPEROVER_CHECKPOINT_DATA";
inline constexpr const char* TOURNAMENT_ROUNDROBIN_CHECKPOINT_DATA = "TOURNAMENT_ROUNDROBIN_CHECKPOINT_DATA";
inline constexpr const char* TOURNAMENT_GROUP_FIXTURE_CHECKPOINT_DATA = "TOURNAMENT_GROUP_FIXTURE_CHECKPOINT_DATA";
inline constexpr const char* TOURNAMENT_CHAMPIONS_TROPHY2013_CHECKPOINT_DATA = "TOURNAMENT_CHAMPIONS_TROPHY2013_CHECKPOINT_DATA";
inline constexpr const char* TOURNAMENT_CHAMPIONS_TROPHY2022_CHECKPOINT_DATA = "TOURNAMENT_CHAMPIONS_TROPHY2022_CHECKPOINT_DATA";
inline constexpr const char* TOURNAMENT_VADUDODOV_ROUNDROBIN_CHECKPOINT_DATA = "TOURNAMENT_VADUDODOV_ROUNDROBIN_CHECKPOINT_DATA";
inline constexpr const char* TOURNAMENT_VORN_PREMIER_LEAGUE_CHECKPOINT_DATA = "TOURNAMENT_VORN_PREMIER_LEAGUE_CHECKPOINT_DATA";
inline constexpr const char* TOURNAMENT_WORLDCUP2023_CHECKPOINT_DATA = "TOURNAMENT_WORLDCUP2023_CHECKPOINT_DATA";

std::string GetMatchFileName(); // "" for modes whose matches are not saved
std::string GetMatchFileNameFromGameMode(CGameFSM_EGameMode gameMode);
std::string GetFileNameFromTournamentMode(CGameSettings_ETournamentMode tournamentMode);
std::string GetCheckPointKey(CGameSettings_ETournamentMode tournamentMode);
std::string GetCheckPointKey(CGameFSM_EGameMode gameMode);
void SetCheckPointData(const CCheckPointData& record);
void SetCheckPointDataGameMode(const CCheckPointData& record);
std::shared_ptr<CCheckPointData> GetCheckPointData(CGameSettings_ETournamentMode tournamentMode);
std::shared_ptr<CCheckPointData> GetCheckPointData(CGameFSM_EGameMode gameMode);
// Returns the set-up of a match that has been paid for but not started; null if there is none. The entry fee is paid after the
// choice of the ground, or, in a custom super over, after the choice of the teams.
std::shared_ptr<CCheckPointData> GetPaidMatchSetup(const std::string& key);
// The set-up of the match that is being prepared, of a cup or of the current mode. Modes without a `MatchSetUpKey` keep none.
std::string CurrentMatchSetUpKey();
std::shared_ptr<CCheckPointData> LoadCurrentMatchSetUp();
void SaveCurrentMatchSetUp(const CCheckPointData& record);
void ResetCheckPointData(CGameSettings_ETournamentMode tournamentMode);
void ResetCheckPointData(CGameFSM_EGameMode gameMode);
void SetCheckPointDataWithGameSettings(const CCheckPointData& record);
} // namespace CGameSettings
