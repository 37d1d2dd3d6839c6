// Tournaments: their progress and points tables, and the start of their matches.
#include <ranges>

#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "data/StringCipher.h"
#include "flow/CGameFSM.h"
#include "flow/MatchSetUp.h"
#include "flow/teamstats.h"
#include "foundation/CDebugSettings.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeEnums.h"
#include "loading/StorageManager.h"
#include "match/CCheckPointData.h"
#include "modes/ChaptersConfig.h"
#include "modes/QuickMatch.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/PlatformServices.h"
#include "tournaments/CTournamentTeamData.h"
#include "tournaments/CToursData.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/CupPlan.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/Tournaments.h"

namespace S = CGameSettings;
using Status = CWorldTourTeam_EMatchStatus;

namespace {
void ClearPointsTable(const CGameFSM::TeamStats& table) {
    for (const auto& row : table) {
        row->Played = row->Win = row->Lose = row->Draw = row->TotalPoints = 0;
        row->Runrate = 0;
    }
}
std::shared_ptr<teamstats> FindTeamRow(const CGameFSM::TeamStats& table, int id) {
    const auto row = std::ranges::find(table, id, [](const auto& entry) { return entry->ID; });
    return row == table.end() ? nullptr : *row;
}
int CountMatchesPlayedByUser(const std::shared_ptr<CSeason>& season) {
    int played = 0;
    for (const auto& stage : season ? season->m_lstOfFixtures : std::vector<std::shared_ptr<CFixtures>>())
        played += static_cast<int>(std::ranges::count_if(stage->m_lstOfTeam, [](const auto& match) {
            return Tournaments::Plays(*match, S::UserTeamID()) && match->m_MatchStatus != Status::NotPlayed;
        }));
    return played;
}

std::shared_ptr<CWorldTour> CreateTour(int id) {
    const auto tours = Load<CToursData>("CQWData/ToursData");
    if (!tours) return nullptr;
    const auto tour = std::ranges::find(tours->m_lstOfTours, id, [](const auto& each) { return each->m_iID; });
    if (tour == tours->m_lstOfTours.end()) return nullptr;
    const auto copy = std::make_shared<CWorldTour>(**tour);
    for (const auto& season : copy->m_lstOfSeason)
        for (const auto& stage : season->m_lstOfFixtures) {
            stage->m_bCompleted = false;
            for (const auto& match : stage->m_lstOfTeam) {
                match->m_winningTeamID = 0;
                match->m_MatchStatus = Status::NotPlayed;
            }
        }
    return copy;
}
// False if the cup's file has been changed since this tournament was saved.
bool HasSavedTournamentSameRounds(const CWorldTour& tour, const std::string& key) {
    const auto& cups = Tournaments::AllCups();
    const auto cup = std::ranges::find(cups, key, &CupPlan::CupProgressKey);
    if (cup == cups.end()) return true;
    const auto& stages = tour.GetSeasonByID(1)->m_lstOfFixtures;
    return std::ranges::equal(
        stages | std::views::drop(1), (*cup)->Rounds,
        [](const auto& stage, const KnockOutRoundPlan& round) { return stage->m_lstOfTeam.size() == round.Matches.size(); });
}
// Loads the tournament that is saved under the key, or creates a new one. Unreadable data is moved to another key.
std::shared_ptr<CWorldTour> LoadOrCreateTour(const std::string& key, int id) {
    const auto services = PlatformServices::Instance();
    if (!services || key.empty()) return nullptr;
    const std::string text = services->GetUserData(key);
    if (!text.empty()) {
        auto tour = std::make_shared<CWorldTour>();
        const auto unpacked = DecompressBase64(text);
        std::string problem;
        if (ReadJson(unpacked.value_or(text), *tour, &problem) && tour->GetSeasonByID(1)) {
            if (HasSavedTournamentSameRounds(*tour, key)) {
                if (!unpacked) services->SetUserData(key, CompressToBase64(text));
                return tour;
            }
            problem = "its cup has other rounds now";
        }
        DebugUtils::Error("The tournament " + key + " cannot go on: " + problem);
        services->SetUserData(key + "_damaged", text);
    }
    const auto tour = CreateTour(id);
    if (tour)
        services->SetUserData(key, CompressToBase64(WriteJson(*tour)));
    else
        DebugUtils::Error("There is no tour " + std::to_string(id));
    return tour;
}
} // namespace

Task<> CGameFSM::LoadTournamentData(std::string key) {
    if (const auto services = PlatformServices::Instance(); resetTournament && services) services->SetUserData(key, "");
    const auto tour = LoadOrCreateTour(key, m_CurrentFixtureTourID);
    if (!tour) return {};
    ReSetTeamStats();
    m_CurrentQPLTour = tour;
    m_OnGoingQPLSeason = tour->GetSeasonByID(1);
    m_lstOfFixtures = m_OnGoingQPLSeason->m_lstOfFixtures;
    m_lstOfQPLTeamFixture = m_lstOfFixtures.empty() ? decltype(m_lstOfQPLTeamFixture)() : m_lstOfFixtures.front()->m_lstOfTeam;
    return {};
}
Task<> CGameFSM::LoadCurrentGroupFixtureTeamData(std::string key) {
    const auto tour = LoadOrCreateTour(key, m_CurrentFixtureTourID);
    if (!tour) return {};
    ResetGroupTourTeamStats();
    m_CurrentGroupFixtureTour = tour;
    m_CurrentOnGoingGroupFixtureSeason = tour->GetSeasonByID(1);
    m_lstOfFixtures = m_CurrentOnGoingGroupFixtureSeason->m_lstOfFixtures;
    m_lstOfCurrentGroupFixtureTeam =
        m_lstOfFixtures.empty() ? decltype(m_lstOfCurrentGroupFixtureTeam)() : m_lstOfFixtures.front()->m_lstOfTeam;
    return {};
}

void CGameFSM::ReSetTeamStats() { ClearPointsTable(m_lstOfTeamStats); }
void CGameFSM::ResetGroupTourTeamStats() {
    ClearPointsTable(m_lstOfCurrentGroupATeamStats);
    ClearPointsTable(m_lstOfCurrentGroupBTeamStats);
}
std::shared_ptr<teamstats> CGameFSM::GetTeamStatsByID(int id) const { return FindTeamRow(m_lstOfTeamStats, id); }
std::shared_ptr<teamstats> CGameFSM::GetGroupATeamStatsByID(int id) const {
    return FindTeamRow(m_lstOfCurrentGroupATeamStats, id);
}
std::shared_ptr<teamstats> CGameFSM::GetGroupBTeamStatsByID(int id) const {
    return FindTeamRow(m_lstOfCurrentGroupBTeamStats, id);
}
bool CGameFSM::IsGroupATeam(int id) const {
    const auto& data = DataManager::Instance()->m_TournamentTeamData;
    return data && data->IsGroupATeam(id, S::m_CurrentTournamentMode);
}
bool CGameFSM::IsGroupBTeam(int id) const {
    const auto& data = DataManager::Instance()->m_TournamentTeamData;
    return data && data->IsGroupBTeam(id, S::m_CurrentTournamentMode);
}
int CGameFSM::GetRoundRobinMatchesPlayed() const { return CountMatchesPlayedByUser(m_OnGoingQPLSeason); }
int CGameFSM::GetGroupTournamentMatchesPlayed() const { return CountMatchesPlayedByUser(m_CurrentOnGoingGroupFixtureSeason); }

// --- From the fixture page to the match

void CGameFSM::SetReviewsOfCup(S::ETournamentMode tournament) {
    const auto* cup = Tournaments::FindCup(tournament);
    if (!cup || cup->Reviews <= 0) return;
    MatchScoreManager->m_UserMatchData->BattingReview = MatchScoreManager->m_UserMatchData->BowlingReview = cup->Reviews;
    MatchScoreManager->m_OpponentMatchData->BowlingReview = cup->Reviews;
}
void CGameFSM::OnTournamentPlayButtonClick(int user, int opponent, S::ETournamentMode tournament, int fee, int overs,
                                           int powerPlayOvers) {
    S::m_LastConfirmedEntryFeeForTournament = fee;
    MatchSetUp match;
    match.UserTeamId = user;
    match.OpponentTeamId = opponent;
    match.Overs = {static_cast<int16_t>(overs), static_cast<int16_t>(powerPlayOvers)};
    match.Apply();
    if (CDebugSettings::IsOn(&CDebugSettings::changeTournamentover))
        S::MaxBallToLoopAGame = CDebugSettings::Instance->TournamentBalls;
    MatchScoreManager->InitialiseTeamsForTournament();
    SetReviewsOfCup(tournament);

    if (const auto point = S::GetCheckPointData(S::m_CurrentTournamentMode)) {
        if (point->m_CompletedCheckPoint == S::ECheckPoints::FIXTURE_PAGE_CONTINUE_CLICKED)
            return ChangeToStadiumSelectionState();
        if (point->m_CompletedCheckPoint != S::ECheckPoints::STADIUM_SELECTION_COMPLETED) return;
        S::SetConditions(*point);
        S::QuickstartTimimg = std::to_string(Time::RealNow());
        return TransitionTo(StateEvents::TOSS_STATE);
    }
    const auto point = std::make_shared<CCheckPointData>();
    point->m_TournamentMode = tournament;
    point->m_UserTeamID = user;
    point->m_OppoTeamID = opponent;
    point->m_GameMode = CurrentGameMode;
    point->m_CompletedCheckPoint = S::ECheckPoints::FIXTURE_PAGE_CONTINUE_CLICKED;
    point->m_NumberOfOver = overs;
    point->m_PowerPlayOver = powerPlayOvers;
    point->m_CurrentStadiumID = S::CurrentStadiumID;
    point->m_Match_Entry_Fee_GC = fee;
    S::CheckPointData = point;
    S::SetCheckPointData(*point);
    ChangeToStadiumSelectionState();
}
void CGameFSM::DisplayTournamentNextPage() {
    if (const auto* cup = Tournaments::FindCup(S::m_CurrentTeamIdMode)) return PushScreen(cup->State);
    if (S::m_CurrentTeamIdMode == S::TeamIdMode::QuickMatch || S::m_CurrentTeamIdMode == S::TeamIdMode::MatchOfTheDay)
        S::m_userPlayedTutorial ? ChangeStateToMainMenu() : ChangeStateToTutorial();
}

// --- A series in which the user only bats

void CGameFSM::OnlyBattingButonPressed() {
    if (Preferences::Get("aaaResumeMatchOB", 0) == 1) ResumeMatch = true;
    const bool hasSide = UserOnlyBatsFavTeamsId() > 0 || CDebugSettings::IsOn(&CDebugSettings::RunningForPCBuild);
    TransitionTo(hasSide ? StateEvents::ONLY_BATTING_TOURNAMENT_MAP_STATE : StateEvents::FAV_TEAM_SELECTION_STATE);
}
void CGameFSM::OnlyBatsTeamSelected(int teamId) {
    m_UserOnlyBatsFavTeamsId = teamId;
    Preferences::Set("UserOnlyBatsFavTeamsId", teamId);
    StorageManager::Instance().UpdateGameCollection(StorageManager_LoadUpdateNetworkCall::UpdateUserProfileForJW, true);
    TransitionTo(StateEvents::ONLY_BATTING_TOURNAMENT_MAP_STATE);
}
void CGameFSM::OnlyBattingPlayClicked(int opponentLevel, int targetScore, int user, int opponent, int overs) {
    OnlyBattingOpponentTeamLevel = opponentLevel;
    OnlyBattingTargetScore = targetScore;
    MatchSetUp match;
    match.UserTeamId = user;
    match.OpponentTeamId = opponent;
    match.Overs = {static_cast<int16_t>(overs), 2};
    match.SetDefaultPitchAndTime();
    match.StartMatch({});
}
