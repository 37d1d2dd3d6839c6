// File names of unfinished matches, and set-ups that can be resumed.
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Sides.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "match/CCheckPointData.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"

using EGameMode = CGameFSM_EGameMode;

namespace CGameSettings {
std::string m_RoundRobinMatchFileName = "RR_MatchData";
std::string m_GroupMatchFileName = "Group_MatchData";
std::string m_ChampionsTrophy2013FileName = "ChampionsTrophy2013_MatchData";
std::string m_ChampionsTrophy2022FileName = "ChampionsTrophy2022_MatchData";
std::string m_VadudoDovMatchFileName = "VadudoDov_MatchData";
std::string m_MatchOfTheDayFileName = "MatchOfTheDayMatchData";
std::string m_ZRTAcademyFileName = "AcademyMatchData";
std::string m_FlashbackSuperOverFileName = "FlashbackSuperData";
std::string m_CustomSuperOverFileName = "CustomSuperData";
std::string m_TestMatchFileName = "TestMatchData";
std::string m_VornPremierLeagueMatchFileName = "VornPremierLeague_MatchData";
std::string m_WorldCup2023MatchFileName = "WorldCup2023_MatchData";
std::string m_UserQPLTourDataFileName = "User_QPLTourData";
std::string m_UserGroupTourDataFileName = "User_GroupTourData";
std::string m_UserVadudoDovTourDataFileName = "User_VadudoDovTourData";
std::string m_UserChampionsTrophy2013TourDataFileName = "User_ChampionsTrophy2013TourData";
std::string m_UserChampionsTrophy2022TourDataFileName = "User_ChampionsTrophy2022TourData";
std::string m_UserVornPremierLeagueTourDataFileName = "User_VornPremierLeagueTourData";
} // namespace CGameSettings

namespace {
// Adds the account's id to a file name, so that two accounts on one device do not share their matches.
std::string AddAccountToFileName(const std::string& file) {
    const std::string player = Preferences::Get(PlatformServices::PLAYER_ID, "");
    return player.empty() ? file : file + "_" + player;
}
} // namespace

std::string CGameSettings::GetMatchFileName() {
    const ModeInfo& mode = CurrentMode();
    const std::string file = GetMatchFileNameFromGameMode(mode.Mode);
    return mode.SaveFileOfCurrentMatch ? mode.SaveFileOfCurrentMatch(file) : file;
}

std::string CGameSettings::GetMatchFileNameFromGameMode(EGameMode gameMode) {
    if (gameMode == EGameMode::QPLTournament)
        return m_CurrentTournamentMode == ETournamentMode::None ? AddAccountToFileName(m_GroupMatchFileName)
                                                                : GetFileNameFromTournamentMode(m_CurrentTournamentMode);
    const std::string& file = ModeInfoOf(gameMode).SaveFile;
    return file.empty() ? "" : AddAccountToFileName(file);
}

std::string CGameSettings::GetFileNameFromTournamentMode(ETournamentMode tournamentMode) {
    if (tournamentMode == ETournamentMode::WorldCup2023) return AddAccountToFileName(m_WorldCup2023MatchFileName);
    const auto* cup = Tournaments::FindCup(tournamentMode);
    return cup ? AddAccountToFileName(cup->UnfinishedMatchFile) : "None";
}

std::string CGameSettings::GetCheckPointKey(ETournamentMode tournamentMode) {
    if (tournamentMode == ETournamentMode::WorldCup2023) return TOURNAMENT_WORLDCUP2023_CHECKPOINT_DATA;
    if (const auto* cup = Tournaments::FindCup(tournamentMode)) return cup->MatchSetUpKey;
    return CurrentMode().IsTestMatch ? TESTMATCH_CHECKPOINT_DATA : QUICKMATCH_CHECKPOINT_DATA;
}
std::string CGameSettings::GetCheckPointKey(EGameMode gameMode) {
    const std::string& key = ModeInfoOf(gameMode).MatchSetUpKey;
    return key.empty() ? QUICKMATCH_CHECKPOINT_DATA : key;
}

namespace {
void SaveMatchSetUp(const std::string& key, CCheckPointData record) {
    record.m_LineUp = CGameSettings::SerializeSessionLineUp(record.m_UserTeamID);
    DebugUtils::Log("CheckPoint Set for " + NameOf(record.m_CompletedCheckPoint));
    CGameSettings::SetData(key, WriteJson(record));
}
std::shared_ptr<CCheckPointData> LoadMatchSetUp(const std::string& key) {
    const std::string text = CGameSettings::GetData(key);
    auto record = std::make_shared<CCheckPointData>();
    std::string problem = "there is none";
    if (!text.empty() && ReadJson(text, *record, &problem)) return record;
    DebugUtils::Warning("No CheckPoint found for " + key + ": " + problem);
    return nullptr;
}
void ClearMatchSetUp(const std::string& key) {
    CGameSettings::SetData(key, "");
    DebugUtils::Log("CheckPoint Reset for " + key);
}
} // namespace

void CGameSettings::SetCheckPointData(const CCheckPointData& record) {
    SaveMatchSetUp(GetCheckPointKey(record.m_TournamentMode), record);
}
void CGameSettings::SetCheckPointDataGameMode(const CCheckPointData& record) {
    SaveMatchSetUp(GetCheckPointKey(record.m_GameMode), record);
}
std::shared_ptr<CCheckPointData> CGameSettings::GetCheckPointData(ETournamentMode tournamentMode) {
    const std::string key = GetCheckPointKey(tournamentMode);
    if (CGameFSM::S_FSM && CGameFSM::S_FSM->resetTournament) SetData(key, "");
    return LoadMatchSetUp(key);
}
std::shared_ptr<CCheckPointData> CGameSettings::GetCheckPointData(EGameMode gameMode) {
    return LoadMatchSetUp(GetCheckPointKey(gameMode));
}
std::shared_ptr<CCheckPointData> CGameSettings::GetPaidMatchSetup(const std::string& key) {
    if (GetData(key).empty()) return nullptr; // `LoadMatchSetUp` would log a warning, but a missing set-up is normal here
    const auto point = LoadMatchSetUp(key);
    const bool isPaid = point && (point->m_CompletedCheckPoint == ECheckPoints::STADIUM_SELECTION_COMPLETED ||
                                  (point->m_GameMode == EGameMode::CustomSuperOver &&
                                   point->m_CompletedCheckPoint == ECheckPoints::TEAM_SELECTION_COMPLETED));
    return isPaid ? point : nullptr;
}
std::string CGameSettings::CurrentMatchSetUpKey() {
    const auto* cup = Tournaments::CurrentCup();
    return cup ? cup->MatchSetUpKey : CurrentMode().MatchSetUpKey;
}
std::shared_ptr<CCheckPointData> CGameSettings::LoadCurrentMatchSetUp() {
    if (Tournaments::CurrentCup()) return GetCheckPointData(m_CurrentTournamentMode); // null if the cup begins anew
    const std::string key = CurrentMatchSetUpKey();
    return key.empty() ? nullptr : LoadMatchSetUp(key);
}
void CGameSettings::SaveCurrentMatchSetUp(const CCheckPointData& record) {
    if (const std::string key = CurrentMatchSetUpKey(); !key.empty()) SaveMatchSetUp(key, record);
}
void CGameSettings::ResetCheckPointData(ETournamentMode tournamentMode) { ClearMatchSetUp(GetCheckPointKey(tournamentMode)); }
void CGameSettings::ResetCheckPointData(EGameMode gameMode) { ClearMatchSetUp(GetCheckPointKey(gameMode)); }

void CGameSettings::SetCheckPointDataWithGameSettings(const CCheckPointData& record) {
    CompletedCheckPoint = record.m_CompletedCheckPoint;
    SetUserTeamID(record.m_UserTeamID);
    SetOppoTeamID(record.m_OppoTeamID);
    m_Match_Entry_Fee_GC = record.m_Match_Entry_Fee_GC;
    m_Match_Entry_Fee_PC = record.m_Match_Entry_Fee_PC;
    PowerPlayOvers = static_cast<int16_t>(record.m_PowerPlayOver);
    CurrentStadiumID = record.m_CurrentStadiumID;
    m_Reward_Win_QuickMatch = record.m_Reward_Win_QuickMatch;
    m_Reward_Loss_QuickMatch = record.m_Reward_Loss_QuickMatch;

    auto& game = *CGameFSM::S_FSM;
    game.SetUserTeamPlayerData();
    RestoreLineUp(record.m_UserTeamID, record.m_LineUp);
    game.SetInitialPlaying11(record.m_UserTeamID);
    game.SetInitialPlaying11(record.m_OppoTeamID);
    game.TeamSelectionNextButtonClicked(record.m_UserTeamID, record.m_OppoTeamID, record.m_CurrentStadiumID, record.over);

    Conditions = record;
    if (record.m_CompletedCheckPoint != ECheckPoints::STADIUM_SELECTION_COMPLETED) return;
    SetConditions(record);
    QuickstartTimimg = std::to_string(Time::RealNow());
}
