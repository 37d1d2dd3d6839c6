// Saves the world tour on the device, and writes tours as short texts.
#include "data/CGameSettings_Tournaments.h"
#include "data/SerializedSave.h"
#include "foundation/CUtilities_Text.h"
#include "loading/MasterBase.h"
#include "loading/StorageManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/TournamentEnums.h"

namespace S = CGameSettings;

namespace {
constexpr const char* WorldTourSaveFile = "WorldTourData";
std::string FormatCsvRecord(const std::vector<int>& values) {
    std::string text;
    for (const int value : values) text += (text.empty() ? "" : ",") + std::to_string(value);
    return text + ";";
}
std::string FormatStageMatchesAsCsv(const CWorldTour& tour, int index) {
    const auto& season = *tour.m_lstOfSeason.at(static_cast<size_t>(S::WORLD_CUP_INDEX));
    const auto& stage = *season.m_lstOfFixtures.at(static_cast<size_t>(index));
    std::string text;
    for (const auto& match : stage.m_lstOfTeam)
        text += FormatCsvRecord({season.m_iID, stage.m_iID, match->m_team1ID, match->m_team2ID,
                                 static_cast<int>(match->m_MatchStatus), match->m_winningTeamID});
    return text;
}
} // namespace

CWorldTourTeam::CWorldTourTeam(const JSON& entry)
    : m_iID(ReadInteger(entry, "FixtureID")), m_VsTeam(true), m_team1ID(ReadInteger(entry, "TeamID1")),
      m_team2ID(ReadInteger(entry, "TeamID2")), m_WinningWeightTeam1(ReadInteger(entry, "WTeam1")),
      m_WinningWeightTeam2(ReadInteger(entry, "WTeam2")) {}

std::string CWorldTour::SeasonObjectToCSVJSON() const {
    std::string text;
    for (const auto& season : m_lstOfSeason) text += FormatCsvRecord({season->m_iID, season->m_bLock, season->m_bActive});
    return text;
}
std::string CWorldTour::FixtureObjectToCSVJSON() const {
    std::string text;
    for (const auto& season : m_lstOfSeason)
        for (const auto& stage : season->m_lstOfFixtures) text += FormatCsvRecord({season->m_iID, stage->m_iID, stage->m_bLock});
    return text;
}
std::string CWorldTour::TeamObjectToCSVJSON() const {
    std::string text;
    for (const auto& season : m_lstOfSeason)
        for (const auto& stage : season->m_lstOfFixtures)
            for (const auto& match : stage->m_lstOfTeam)
                text += FormatCsvRecord({season->m_iID, stage->m_iID, match->m_iMatchID, static_cast<int>(match->m_MatchStatus)});
    return text;
}
std::string CWorldTour::WorldCupGroupStageTeamObjectToCSVJSON() const {
    return FormatStageMatchesAsCsv(*this, S::WORLD_CUP_GROUPSTAGE_INDEX);
}
std::string CWorldTour::WorldCupQualifiersTeamObjectToCSVJSON() const {
    return FormatStageMatchesAsCsv(*this, S::WORLD_CUP_QUALIFIER_INDEX);
}
std::string CWorldTour::WorldCupSemiFinalsTeamObjectToCSVJSON() const {
    return FormatStageMatchesAsCsv(*this, S::WORLD_CUP_SEMIFINAL_INDEX);
}
std::string CWorldTour::WorldCupFinalsTeamObjectToCSVJSON() const {
    return FormatStageMatchesAsCsv(*this, S::WORLD_CUP_FINAL_INDEX);
}

void CWorldTourData::saveWorldTourData() const {
    StorageManager::Instance().UpdateGameCollection(StorageManager_LoadUpdateNetworkCall::UpdateUserWorldTourDataJW, true);
    if (Tour) SerializedSave::Save(WorldTourSaveFile, *Tour);
}
void CWorldTourData::LoadWorldTourData() {
    if (!Tour) Tour = std::make_shared<CWorldTour>();
    if (!SerializedSave::FileExist(WorldTourSaveFile)) {
        Tour->m_iOnGoingSeason = nullptr;
        return;
    }
    SerializedSave::Load(WorldTourSaveFile, Tour);
    if (!Tour || Tour->m_lstOfSeason.empty() || !Tour->m_iOnGoingSeason) return;
    const auto isNew = [](const auto& match) { return match->m_MatchStatus == CWorldTourTeam_EMatchStatus::NotPlayed; };
    // When all matches of the first season are played, no stage is under way any more.
    const auto& stages = Tour->m_lstOfSeason.front()->m_lstOfFixtures;
    if (std::ranges::none_of(stages, [&](const auto& stage) { return std::ranges::any_of(stage->m_lstOfTeam, isNew); }))
        Tour->m_iOnGoingSeason->m_iOnGoingFixture = nullptr;
}
