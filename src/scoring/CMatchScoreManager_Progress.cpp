// Tournaments are saved, begun anew and forgotten.
#include "data/CGameSettings.h"
#include "data/SerializedSave.h"
#include "match/CGameModuleHandler.h"
#include "scoring/CMatchScoreManager.h"
#include "services/PlatformServices.h"

namespace {
void Forget(const std::vector<std::pair<std::string, CGameSettings::ETournamentMode>>& tournaments) {
    for (const auto& [progress, mode] : tournaments) {
        if (const auto services = PlatformServices::Instance()) services->SetUserData(progress, "");
        SerializedSave::DeleteFile(CGameSettings::GetFileNameFromTournamentMode(mode));
    }
    if (const auto hub = CGameModuleHandler::Instance()) hub->m_Tournamentmatchdata = nullptr;
}
} // namespace

void CMatchScoreManager::ClearTournamentData() {
    using enum CGameSettings_ETournamentMode;
    Forget({{CGameSettings::m_UserQPLTourDataFileName, RoundRobin},
            {CGameSettings::m_UserVadudoDovTourDataFileName, VadudoDovRoundRobin}});
}
void CMatchScoreManager::ClearGroupTournamentData() {
    using enum CGameSettings_ETournamentMode;
    Forget({{CGameSettings::m_UserGroupTourDataFileName, GroupFixture},
            {CGameSettings::m_UserChampionsTrophy2013TourDataFileName, ChampionsTrophy2013},
            {CGameSettings::m_UserChampionsTrophy2022TourDataFileName, ChampionsTrophy2022}});
}
void CMatchScoreManager::RestartTournament() { NOT_BUILT(); }
void CMatchScoreManager::RestartGroupTournament() { NOT_BUILT(); }
void CMatchScoreManager::LockTournamentOnResetOrComplete() { NOT_BUILT(); }
void CMatchScoreManager::SaveSerializedDataIfMatchNotCompleted(bool) { NOT_BUILT(); }
