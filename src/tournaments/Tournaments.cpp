#include "tournaments/Tournaments.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/CGameSettings_Tournaments.h"
#include "data/DataManager.h"
#include "data/ModeEnums.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/teamstats.h"
#include "foundation/Counted.h"
#include "foundation/EUIPageId.h"
#include "modes/ChaptersConfig.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "services/CRemoteConfigItems.h"
#include "services/PlatformServices.h"
#include "tournaments/CTournamentTeamData.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/TournamentEnums.h"

namespace S = CGameSettings;
using Status = CWorldTourTeam_EMatchStatus;
using Screen = CGameState_StateEvents;
using Page = VQ_UIPage_EUIPageId;

namespace Tournaments {
namespace {
const std::array<Kind, 6>& Kinds() {
    using G = CGameFSM;
    using T = S::TeamIdMode;
    static const std::array<Kind, 6> kinds{{
        {Mode::RoundRobin, T::WorldCup2019RR, "WC_2019", &S::m_UserQPLTourDataFileName, &G::m_CurrentQPLTourID,
         &S::m_RoundRobinQualifierMatchCount, Screen::QPL_TOURNAMENT_STATE, Page::FIXTURE_PAGE, false, 4},
        {Mode::GroupFixture, T::T20WorldCup2016GM, "T20_WC_2016", &S::m_UserGroupTourDataFileName, &G::m_CurrentGroupTourID,
         &S::m_GroupQualifierMatchCount, Screen::GROUP_TOURNAMENT_STATE, Page::GROUP_FIXTURE_PAGE, true, 4},
        {Mode::ChampionsTrophy2013, T::ChampionsTrophy2013, "CHAMPIONS_TROPHY_2013", &S::m_UserChampionsTrophy2013TourDataFileName,
         &G::m_CurrentChampionsTrophy2013TourID, &S::m_ChampionsTrophy2013QualifierMatchCount,
         Screen::CHAMPIONS_TROPHY_2013_TOURNAMENT_STATE, Page::CHAMPIONS_TROPHY_2013_FIXTURE_PAGE, true, 2},
        {Mode::ChampionsTrophy2022, T::ChampionsTrophy2022, "CHAMPIONS_TROPHY_2022", &S::m_UserChampionsTrophy2022TourDataFileName,
         &G::m_CurrentChampionsTrophy2022TourID, &S::m_ChampionsTrophy2022QualifierMatchCount,
         Screen::CHAMPIONS_TROPHY_2022_TOURNAMENT_STATE, Page::CHAMPIONS_TROPHY_2022_FIXTURE_PAGE, true, 2},
        {Mode::VadudoDovRoundRobin, T::Vadudo_Dov_Round_Robin, "VADUDO_DOV_ROUND_ROBIN", &S::m_UserVadudoDovTourDataFileName,
         &G::m_CurrentVadudoDovRRTourID, &S::m_VadudoDovRRQualifierMatchCount, Screen::VADUDO_DOV_ROUND_ROBIN_STATE,
         Page::VADUDO_DOV_ROUND_ROBIN_PAGE, false, 4},
        {Mode::VornPremierLeagure, T::Vorn_Premier_League, "VORN_PREMIER_LEAGUE", &S::m_UserVornPremierLeagueTourDataFileName,
         &G::m_CurrentVornPremierLeagueTourID, &S::m_VornPremierLeagueMatchCount, Screen::VORN_PREMIER_LEAGUE_TOURNAMENT_STATE,
         Page::VORN_PREMIER_LEAGUE_FIXTURE_PAGE, false, 4},
    }};
    return kinds;
}
template <class T> const Kind* Find(T Kind::*field, const T& value) {
    const auto found = std::ranges::find(Kinds(), value, field);
    return found == Kinds().end() ? nullptr : &*found;
}
const CTournamentBase* Entry(Mode tournament) {
    const auto data = DataManager::Instance() ? DataManager::Instance()->m_TournamentTeamData : nullptr;
    if (!data) return nullptr;
    const auto entry = std::ranges::find(data->m_TournamentTeamData, tournament, &CTournamentBase::m_TournamentName);
    return entry == data->m_TournamentTeamData.end() ? nullptr : &*entry;
}
const std::vector<int> Nobody;
} // namespace

const Kind* Of(Mode tournament) { return Find(&Kind::Tournament, tournament); }
const Kind* Of(S::TeamIdMode teams) { return Find(&Kind::Teams, teams); }
const Kind* WithId(std::string_view id) {
    const auto found = std::ranges::find_if(Kinds(), [id](const Kind& kind) { return kind.Id == id; });
    return found == Kinds().end() ? nullptr : &*found;
}
const Kind* Current() { return Of(S::m_CurrentTournamentMode); }

std::shared_ptr<CWorldTour>& Tour(CGameFSM& game, const Kind& kind) {
    return kind.HasGroups ? game.m_CurrentGroupFixtureTour : game.m_CurrentQPLTour;
}
const Match& OnGoing(const CGameFSM& game, const Kind& kind) {
    return kind.HasGroups ? game.m_CurrentOnGoingGroupFixtureGame : game.m_OnGoingQPLMatch;
}
void PutOn(CGameFSM& game, const Kind& kind, Match match) { // the other one's last match must not count as this one
    game.m_OnGoingQPLMatch = kind.HasGroups ? nullptr : match;
    game.m_CurrentOnGoingGroupFixtureGame = kind.HasGroups ? match : nullptr;
}
void Save(CGameFSM& game, const Kind& kind) {
    const auto& tour = Tour(game, kind);
    const auto services = PlatformServices::Instance();
    if (tour && services) services->SetUserData(S::m_UserTourProgressData, Pack(WriteJson(*tour)));
}
std::vector<std::shared_ptr<CFixtures>> Stages(CGameFSM& game, const Kind& kind) {
    const auto& tour = Tour(game, kind);
    const auto season = tour ? tour->GetSeasonByID(1) : nullptr;
    return season ? season->m_lstOfFixtures : std::vector<std::shared_ptr<CFixtures>>();
}

const std::vector<int>& Sides(Mode tournament) {
    const auto* entry = Entry(tournament);
    return entry ? entry->m_TeamsInTournament : Nobody;
}
const std::vector<int>& Group(Mode tournament, bool isB) {
    const auto* entry = Entry(tournament);
    return !entry ? Nobody : isB ? entry->m_TeamsInGroupB : entry->m_TeamsInGroupA;
}

bool HasSides(const CWorldTourTeam& match) { return match.m_team1ID > 0 && match.m_team2ID > 0; }
bool HasResult(const CWorldTourTeam& match) {
    return match.m_MatchStatus != Status::NotPlayed && match.m_MatchStatus != Status::OnGoing;
}
bool Plays(const CWorldTourTeam& match, int side) { return match.m_team1ID == side || match.m_team2ID == side; }
int Other(const CWorldTourTeam& match, int side) { return match.m_team1ID == side ? match.m_team2ID : match.m_team1ID; }
int Loser(const CWorldTourTeam& match) { return Other(match, match.m_winningTeamID); }

Table TableOf(const std::vector<std::shared_ptr<CFixtures>>& stages, const std::vector<int>& sides, Mode tournament) {
    Table table;
    for (const int side : sides) table.push_back(std::make_shared<teamstats>(side));
    const auto row = [&table](int side) {
        const auto found = std::ranges::find(table, side, [](const auto& entry) { return entry->ID; });
        return found == table.end() ? nullptr : found->get();
    };
    const bool isLeague = tournament == Mode::VornPremierLeagure;
    for (const auto& stage : stages)
        for (const auto& match : stage->m_iID == 0 ? stage->m_lstOfTeam : std::vector<Match>()) {
            auto *first = row(match->m_team1ID), *second = row(match->m_team2ID);
            if (match->m_MatchStatus == Status::NotPlayed || !first || !second) continue;
            ++first->Played;
            ++second->Played;
            if (match->m_MatchStatus == Status::DRAW) {
                for (auto* side : {first, second}) {
                    ++side->Draw;
                    side->TotalPoints += isLeague ? 0 : 1;
                }
            } else if (match->m_MatchStatus != Status::OnGoing) {
                if (match->m_winningTeamID != match->m_team1ID) std::swap(first, second);
                ++first->Win;
                first->TotalPoints += 2;
                first->Runrate += match->m_RunRate;
                ++second->Lose;
                second->Runrate -= match->m_RunRate;
            }
        }
    const auto* kind = Of(tournament);
    const bool countsRate = isLeague || (kind && kind->HasGroups); // elsewhere the list of the sides decides
    std::ranges::stable_sort(table, [countsRate](const auto& a, const auto& b) {
        return a->TotalPoints != b->TotalPoints ? a->TotalPoints > b->TotalPoints : countsRate && a->Runrate > b->Runrate;
    });
    return table;
}
int PlaceOf(const Table& table, int side) {
    const auto found = std::ranges::find(table, side, [](const auto& entry) { return entry->ID; });
    return found == table.end() ? 0 : static_cast<int>(found - table.begin()) + 1;
}
Match NextMatch(const std::vector<std::shared_ptr<CFixtures>>& stages, int side) {
    for (const auto& stage : stages)
        for (const auto& match : stage->m_lstOfTeam)
            if (HasSides(*match) && Plays(*match, side) && !HasResult(*match)) return match;
    return nullptr;
}

const CItemData* PrizeOf(Mode tournament, int overs) {
    const char* name = tournament == Mode::RoundRobin            ? "WC_2019_REWARD_*"
                       : tournament == Mode::ChampionsTrophy2013 ? "WC_2013_REWARD_*"
                       : tournament == Mode::ChampionsTrophy2022 ? "WC_2022_REWARD_*"
                       : tournament == Mode::VadudoDovRoundRobin ? "FC_REWARD_*"
                       : tournament == Mode::VornPremierLeagure  ? "VPL_*_OVER_REWARD"
                                                                 : "WC_2016_REWARD_*";
    return CRemoteConfigItems::ForOvers(name, overs);
}
std::string Standing(CGameFSM& game, const Kind& kind) {
    const int user = S::UserTeamID();
    const auto stages = Stages(game, kind);
    const auto next = NextMatch(stages, user);
    if (stages.empty() || !next) return "";
    if (std::ranges::count(stages.front()->m_lstOfTeam, next) == 0) {
        if (next == stages.back()->m_lstOfTeam.front()) return "Win this one and the cup is yours";
        const bool hasChance = kind.Tournament == Mode::VornPremierLeagure && next == stages[1]->m_lstOfTeam.front();
        return hasChance ? "Win and you are in the final. Lose and you get another chance"
               : next == stages[stages.size() - 2]->m_lstOfTeam.front() || next == stages[stages.size() - 2]->m_lstOfTeam.back()
                   ? "Win and you are in the final. Lose and you are out"
                   : "Win and you play on. Lose and you are out";
    }
    const bool isB = kind.HasGroups && std::ranges::count(Group(kind.Tournament, true), user) > 0;
    const auto table = TableOf(stages, kind.HasGroups ? Group(kind.Tournament, isB) : Sides(kind.Tournament), kind.Tournament);
    const int place = PlaceOf(table, user), left = *kind.LeagueMatches - (place ? table[static_cast<size_t>(place) - 1]->Played : 0);
    const std::string goal = "The first " + std::to_string(kind.GoOn) + (kind.HasGroups ? " of the group" : "") + " play on. ";
    const std::string matches = Counted(left, "match") + " left";
    const auto isNew = std::ranges::all_of(table, [](const auto& row) { return row->Played == 0; });
    if (isNew || place == 0 || kind.GoOn >= std::ssize(table)) return goal + matches;
    static constexpr std::array endings{"th", "st", "nd", "rd"};
    const auto nth = [](int number) { return std::to_string(number) + endings[number < 4 ? static_cast<size_t>(number) : 0]; };
    const bool isThrough = place <= kind.GoOn;
    const auto& rival = *table[static_cast<size_t>(kind.GoOn) - (isThrough ? 0 : 1)]; // the first one out, or the last one in
    const int gap = std::abs(table[static_cast<size_t>(place) - 1]->TotalPoints - rival.TotalPoints);
    const std::string points = gap == 0 ? "level with " : Counted(gap, "point") + " " +
                                                              (isThrough ? "ahead of " : "behind ");
    return goal + matches + "\nYou are " + nth(place) + ", " + points + rival.name + " (" + nth(kind.GoOn + (isThrough ? 1 : 0)) + ")";
}
} // namespace Tournaments
