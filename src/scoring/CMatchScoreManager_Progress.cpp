// Saves, restarts and deletes tournaments.
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Tournaments.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "foundation/ModeEnums.h"
#include "match/CGameModuleHandler.h"
#include "scoring/CMatchScoreManager.h"
#include "services/PlatformServices.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"

namespace {
void DeleteTournaments(const std::vector<std::pair<std::string, CGameSettings::ETournamentMode>>& tournaments) {
    for (const auto& [progress, mode] : tournaments) {
        if (const auto services = PlatformServices::Instance()) services->SetUserData(progress, "");
        SerializedSave::DeleteFile(CGameSettings::GetFileNameFromTournamentMode(mode));
    }
    if (const auto hub = CGameModuleHandler::Instance()) hub->m_Tournamentmatchdata = nullptr;
}
} // namespace

void CMatchScoreManager::ClearTournamentData() {
    using enum CGameSettings_ETournamentMode;
    DeleteTournaments({{CGameSettings::m_UserQPLTourDataFileName, RoundRobin},
                       {CGameSettings::m_UserVadudoDovTourDataFileName, VadudoDovRoundRobin}});
}
void CMatchScoreManager::ClearGroupTournamentData() {
    using enum CGameSettings_ETournamentMode;
    DeleteTournaments({{CGameSettings::m_UserGroupTourDataFileName, GroupFixture},
                       {CGameSettings::m_UserChampionsTrophy2013TourDataFileName, ChampionsTrophy2013},
                       {CGameSettings::m_UserChampionsTrophy2022TourDataFileName, ChampionsTrophy2022}});
}

// Loads the new tournament at once, so that nothing of the old one can be saved over it.
void CMatchScoreManager::RestartTournament() {
    const std::string& key = CGameSettings::m_UserTourProgressData;
    if (const auto services = PlatformServices::Instance()) services->SetUserData(key, "");
    if (const auto hub = CGameModuleHandler::Instance()) hub->m_Tournamentmatchdata = nullptr;
    LockTournamentOnResetOrComplete();
    const auto* cup = Tournaments::CurrentCup();
    if (cup && cup->HasGroups)
        CGameFSM::S_FSM->LoadCurrentGroupFixtureTeamData(key);
    else
        CGameFSM::S_FSM->LoadTournamentData(key);
}
void CMatchScoreManager::RestartGroupTournament() { RestartTournament(); }
void CMatchScoreManager::LockTournamentOnResetOrComplete() {
    if (CGameSettings::m_LockTournamentOnReset) CGameSettings::SetData(CGameSettings::m_CurrentTournamentID, "");
}
void CMatchScoreManager::SaveSerializedDataIfMatchNotCompleted(bool currentGroupFinalCompleted) {
    if (!currentGroupFinalCompleted) SaveTournament();
}
void CMatchScoreManager::SaveTournament() {
    if (const auto* cup = Tournaments::CurrentCup()) Tournaments::SaveProgress(*CGameFSM::S_FSM, *cup);
}
