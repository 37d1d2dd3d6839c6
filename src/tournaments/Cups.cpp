// Reads the cups in assets/cups/, checks them, and creates the tour with all matches of each cup.
#include <charconv>
#include <chrono>

#include "data/CGameSettings_Files.h"
#include "data/TournamentData.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "platform/assets/Assets.h"
#include "platform/assets/Folders.h"
#include "platform/core/Describe.h"
#include "services/CRemoteConfigItems.h"
#include "tournaments/CTournamentTeamData.h"
#include "tournaments/CToursData.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"

namespace S = CGameSettings;
using Mode = CGameSettings_ETournamentMode;
using Teams = CGameSettings_TeamIdMode;
using Screen = CGameState_StateEvents;
using Page = VQ_UIPage_EUIPageId;
using Days = std::chrono::sys_days;

namespace {
// These cups existed before the files in assets/cups/. Saves contain their numbers and names, so they are fixed here. New cups do
// not belong in this list.
struct BuiltInCup {
    const char* Key;
    Mode Tournament;
    Teams Sides;
    const std::string &UnfinishedMatchFile, &CupProgressKey;
    const char* MatchSetUpKey;
    int TourId;
    Screen State;
    Page Fixtures;
};
const BuiltInCup* FindMostSimilarBuiltInCup(const CupPlan& cup) {
    static const std::array<BuiltInCup, 6> all{{
        {"WC_2019", Mode::RoundRobin, Teams::WorldCup2019RR, S::m_RoundRobinMatchFileName, S::m_UserQPLTourDataFileName,
         S::TOURNAMENT_ROUNDROBIN_CHECKPOINT_DATA, 2, Screen::QPL_TOURNAMENT_STATE, Page::FIXTURE_PAGE},
        {"T20_WC_2016", Mode::GroupFixture, Teams::T20WorldCup2016GM, S::m_GroupMatchFileName, S::m_UserGroupTourDataFileName,
         S::TOURNAMENT_GROUP_FIXTURE_CHECKPOINT_DATA, 3, Screen::GROUP_TOURNAMENT_STATE, Page::GROUP_FIXTURE_PAGE},
        {"CHAMPIONS_TROPHY_2013", Mode::ChampionsTrophy2013, Teams::ChampionsTrophy2013, S::m_ChampionsTrophy2013FileName,
         S::m_UserChampionsTrophy2013TourDataFileName, S::TOURNAMENT_CHAMPIONS_TROPHY2013_CHECKPOINT_DATA, 4,
         Screen::CHAMPIONS_TROPHY_2013_TOURNAMENT_STATE, Page::CHAMPIONS_TROPHY_2013_FIXTURE_PAGE},
        {"CHAMPIONS_TROPHY_2022", Mode::ChampionsTrophy2022, Teams::ChampionsTrophy2022, S::m_ChampionsTrophy2022FileName,
         S::m_UserChampionsTrophy2022TourDataFileName, S::TOURNAMENT_CHAMPIONS_TROPHY2022_CHECKPOINT_DATA, 5,
         Screen::CHAMPIONS_TROPHY_2022_TOURNAMENT_STATE, Page::CHAMPIONS_TROPHY_2022_FIXTURE_PAGE},
        {"VADUDO_DOV_ROUND_ROBIN", Mode::VadudoDovRoundRobin, Teams::Vadudo_Dov_Round_Robin, S::m_VadudoDovMatchFileName,
         S::m_UserVadudoDovTourDataFileName, S::TOURNAMENT_VADUDODOV_ROUNDROBIN_CHECKPOINT_DATA, 6,
         Screen::VADUDO_DOV_ROUND_ROBIN_STATE, Page::VADUDO_DOV_ROUND_ROBIN_PAGE},
        {"VORN_PREMIER_LEAGUE", Mode::VornPremierLeagure, Teams::Vorn_Premier_League, S::m_VornPremierLeagueMatchFileName,
         S::m_UserVornPremierLeagueTourDataFileName, S::TOURNAMENT_VORN_PREMIER_LEAGUE_CHECKPOINT_DATA, 7,
         Screen::VORN_PREMIER_LEAGUE_TOURNAMENT_STATE, Page::VORN_PREMIER_LEAGUE_FIXTURE_PAGE},
    }};
    const auto found = std::ranges::find_if(all, [&](const BuiltInCup& each) { return each.Key == cup.Key; });
    if (found != all.end()) return &*found;
    // A newer cup uses the page of the most similar built-in one.
    return &all[cup.IsOfClubs ? 5 : cup.HasGroups ? 1 : 0];
}
// The number is derived from the cup's key, because saves contain it and it must never change.
template <class E> E AddEnumMemberFor(const CupPlan& cup, const std::string& name) {
    const int value = Types::HashedValue(cup.Key);
    Types::AddEnumMember(typeid(E), name, value);
    return static_cast<E>(value);
}
int ParseNumber(std::string_view text) { // 0 if the text is not a number
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : 0;
}
void FillDerivedMembers(CupPlan& cup) {
    cup.HasGroups = cup.Groups.size() > 1;
    for (const auto& group : cup.Groups) cup.Sides.insert(cup.Sides.end(), group.begin(), group.end());
    cup.LeagueMatchesPerTeam = static_cast<int>(cup.Groups.front().size()) - 1;
    for (const auto& round : cup.Rounds)
        for (const auto& match : round.Matches)
            for (const std::string_view side : {match.Home, match.Away})
                if (side.front() != 'W' && side.front() != 'L')
                    cup.QualifyingTeamsPerGroup = std::max(cup.QualifyingTeamsPerGroup, ParseNumber(side.substr(cup.HasGroups)));
    const auto& like = *FindMostSimilarBuiltInCup(cup);
    const bool isOlder = like.Key == cup.Key;
    cup.State = like.State;
    cup.Page = like.Fixtures;
    cup.Tournament = isOlder ? like.Tournament : AddEnumMemberFor<Mode>(cup, cup.Key);
    // The account stores under this name whether a team is still to be chosen, and under the key whether the cup is paid for.
    cup.Teams = isOlder ? like.Sides : AddEnumMemberFor<Teams>(cup, cup.Key + "_Teams");
    cup.UnfinishedMatchFile = isOlder ? like.UnfinishedMatchFile : cup.Key + "_MatchData";
    cup.MatchSetUpKey = isOlder ? like.MatchSetUpKey : "TOURNAMENT_" + cup.Key + "_CHECKPOINT_DATA";
    cup.CupProgressKey = isOlder ? like.CupProgressKey : "User_" + cup.Key + "_TourData";
    cup.TourId = isOlder ? like.TourId : Types::HashedValue(cup.Key);
}

std::string Quoted(std::string_view text) { return "\"" + std::string(text) + "\""; }
bool HasPrize(const CupPlan& cup) {
    if (CRemoteConfigItems::m_ItemDataList.empty()) // the cups are loaded before the list of prizes
        if (const auto items = Load<std::string>("catalogue/RemoteItemsData")) CRemoteConfigItems::InitializeRemoteItems(*items);
    return CRemoteConfigItems::FindItemForOvers(cup.Prize, cup.Overs.front());
}
// Returns what is wrong with a cup, and the text in its file that causes it; both are empty if the cup can be played.
std::pair<std::string, std::string> FindProblem(const CupPlan& cup) {
    if (cup.Key.empty() || Tournaments::FindCupByKey(cup.Key))
        return {"another cup has this key, or it has none", Quoted(cup.Key)};
    if (cup.Groups.empty() || cup.Groups.size() > 2) return {"a cup has one table or two groups", "<Groups"};
    if (std::ranges::any_of(cup.Groups,
                            [&](const auto& group) { return group.size() < 2 || group.size() != cup.Groups[0].size(); }))
        return {"a table has two sides at least, and groups are of one size", "<Groups"};
    std::set<int> sides;
    for (const auto& group : cup.Groups)
        for (const int side : group)
            if (!sides.insert(side).second) return {"side " + std::to_string(side) + " is there twice", "<Groups"};
    if (cup.Overs.empty()) return {"there is no length to choose", "Overs"};
    if (!DateTime::Parse(cup.Begins, "yyyy-MM-dd")) return {"there is no day " + Quoted(cup.Begins), Quoted(cup.Begins)};
    if (cup.Price < 0) return {"a price is 0 at least", "Price="};
    if (!HasPrize(cup)) return {"there is no prize " + Quoted(cup.Prize), Quoted(cup.Prize)};
    if (cup.Rounds.empty() || cup.Rounds.size() > 3) return {"the knock-out has one to three rounds", "<Rounds"};
    if (cup.Rounds.back().Matches.size() != 1) return {"there is no single final", Quoted(cup.Rounds.back().Name)};
    int before = 0;
    for (const auto& round : cup.Rounds) {
        if (round.Matches.empty()) return {"this round has no match", Quoted(round.Name)};
        for (const auto& match : round.Matches)
            for (const std::string_view side : {match.Home, match.Away}) {
                const char letter = side.empty() ? ' ' : side.front();
                const bool isMatch = letter == 'W' || letter == 'L', isPlaced = !cup.Groups[0].empty() && !isMatch;
                const bool isInGroup = letter == 'A' || letter == 'B';
                const int number = side.empty() ? 0 : ParseNumber(side.substr(isMatch || isInGroup));
                const int most = isMatch ? before : static_cast<int>(cup.Groups[0].size());
                if (number < 1 || number > most || (isPlaced && isInGroup != (cup.Groups.size() > 1)))
                    return {round.Name + ": nobody is " + Quoted(side), Quoted(side.empty() ? round.Name : side)};
            }
        before += static_cast<int>(round.Matches.size());
    }
    return {};
}

// --- The league, in which every team plays against every other team once

using TeamPairs = std::vector<std::pair<int, int>>;
std::vector<TeamPairs> MakeRoundRobin(const std::vector<int>& teamIds) {
    std::vector<int> ring = teamIds;
    if (ring.size() % 2) ring.push_back(0); // the team that is paired with 0 has no match in this turn
    std::vector<TeamPairs> turns(ring.size() - 1);
    for (size_t turn = 0; turn < turns.size(); ++turn) {
        for (size_t i = 0; i < ring.size() / 2; ++i) {
            const int one = ring[i], other = ring[ring.size() - 1 - i];
            if (one && other) turns[turn].push_back((turn + i) % 2 ? std::pair(one, other) : std::pair(other, one));
        }
        std::rotate(ring.begin() + 1, ring.end() - 1, ring.end());
    }
    return turns;
}
std::string FormatDate(Days day) {
    const std::chrono::year_month_day date = day;
    static constexpr std::array months{"JAN", "FEB", "MAR", "APR", "MAY", "JUN", "JUL", "AUG", "SEP", "OCT", "NOV", "DEC"};
    return std::to_string(unsigned(date.day())) + " " + months[unsigned(date.month()) - 1];
}
std::shared_ptr<CWorldTour> MakeTour(const CupPlan& cup) {
    const auto begin = DateTime::Parse(cup.Begins, "yyyy-MM-dd").value_or(DateTime());
    Days day{std::chrono::days(begin.Seconds / 86400)};
    const auto tour = std::make_shared<CWorldTour>();
    tour->m_iID = cup.TourId;
    tour->m_strTourName = cup.Name;
    const auto& season = tour->m_lstOfSeason.emplace_back(std::make_shared<CSeason>());
    season->m_iID = 1;
    season->m_strSeasonName = cup.Name;
    season->m_bActive = true;
    int last = 0;
    const auto add = [&](CFixtures& stage, int id, int first, int second) {
        const auto& match = stage.m_lstOfTeam.emplace_back(std::make_shared<CWorldTourTeam>());
        match->m_iMatchID = ++last;
        match->m_iID = id ? id : last;
        match->m_VsTeam = true;
        match->m_team1ID = first;
        match->m_team2ID = second;
        match->m_Date = FormatDate(day);
    };
    const auto addStage = [&](const std::string& name) -> CFixtures& {
        const auto& stage = season->m_lstOfFixtures.emplace_back(std::make_shared<CFixtures>());
        stage->m_iID = static_cast<int>(season->m_lstOfFixtures.size()) - 1;
        stage->m_strFixtureName = name;
        return *stage;
    };
    auto& league = addStage(cup.HasGroups ? "Groups" : "League");
    std::vector<std::vector<TeamPairs>> groups;
    for (const auto& group : cup.Groups) groups.push_back(MakeRoundRobin(group));
    for (size_t turn = 0; turn < groups.front().size(); ++turn, day += std::chrono::days(4))
        for (const auto& group : groups)
            for (const auto& [one, other] : group[turn]) add(league, 0, one, other);
    int knockOut = std::max(100, last + 1);
    for (const auto& round : cup.Rounds) {
        auto& stage = addStage(round.Name);
        const bool isFinal = &round == &cup.Rounds.back(),
                   isSemiFinal = &round + 1 == &cup.Rounds.back() && round.Matches.size() == 2;
        for (size_t i = 0; i < round.Matches.size(); ++i, day += std::chrono::days(1))
            add(stage, isFinal ? Tournaments::Final : isSemiFinal ? 1000 + static_cast<int>(i) : knockOut++, 0, 0);
        day += std::chrono::days(2);
    }
    return tour;
}

// --- The cups in the form of older assets, which other code loads by these names

std::shared_ptr<void> GenerateToursAssetFromCups(const std::string&) {
    const auto data = std::make_shared<CToursData>();
    for (const auto* cup : Tournaments::AllCups()) data->m_lstOfTours.push_back(MakeTour(*cup));
    return data;
}
std::shared_ptr<void> MakeTournamentTeamsAsset(const std::string&) {
    const auto data = std::make_shared<CTournamentTeamData>();
    for (const auto* cup : Tournaments::AllCups())
        data->m_TournamentTeamData.push_back({cup->HasGroups ? CTournamentBaseType::GROUP_BASE : CTournamentBaseType::ROUND_ROBIN,
                                              cup->Tournament, cup->Sides, cup->HasGroups ? cup->Groups[0] : std::vector<int>(),
                                              cup->HasGroups ? cup->Groups[1] : std::vector<int>()});
    return data;
}
std::shared_ptr<void> MakeTournamentTilesAsset(const std::string&) {
    const auto data = std::make_shared<TournamentData>();
    const auto add = [&](const std::string& title, const std::string& id, int price, TournamentEntryType currency, Teams teams,
                         Mode mode) {
        auto& tile = data->tournamentUnlockData.emplace_back();
        tile.tournamentTitle = title;
        tile.tournamentID = id;
        tile.entryCost = price;
        tile.entryCostCurrencyType = currency;
        tile.m_TournamentTeamID = teams;
        tile.m_TournamentMode = mode;
    };
    using enum TournamentEntryType;
    for (const auto* cup : Tournaments::AllCups())
        add(cup->Title, cup->Key, cup->Price, cup->Price > 0 ? IN_GAME_CURRENCY : NONE, cup->Teams, cup->Tournament);
    add("DAILY-WORLD CUP", "WC_2023", 500, IN_GAME_CURRENCY_OR_WATCH_ADS, Teams::Worldcup2023,
        Mode::WorldCup2023); // the daily world cup is a mode of its own, without a plan
    return data;
}
[[maybe_unused]] const bool areCupAssetsRegistered =
    Assets::AddGenerator(typeid(CToursData), "CQWData/ToursData", GenerateToursAssetFromCups) &&
    Assets::AddGenerator(typeid(CTournamentTeamData), "CQWData/TournamentTeams", MakeTournamentTeamsAsset) &&
    Assets::AddGenerator(typeid(TournamentData), "CQW_TournamentUnlockData", MakeTournamentTilesAsset);

std::vector<std::unique_ptr<const CupPlan>> CupStorage; // owns the cups until the game ends
std::vector<const CupPlan*> CupsInDisplayOrder;         // all cups, in the order in which the pages show them
} // namespace

bool Tournaments::AddCup(const std::string& file, std::string_view text) {
    auto cup = std::make_unique<CupPlan>();
    cup->File = file;
    if (std::string error; !ReadXml(text, *cup, &error)) {
        // An error such as "xml:3: ..." gets the file's name in place of "xml".
        DebugUtils::Error(file + error.substr(std::min(error.find(':'), error.size())));
        return false;
    }
    if (const auto [problem, where] = FindProblem(*cup); !problem.empty()) {
        const auto line = 1 + std::ranges::count(text.substr(0, text.find(where)), '\n');
        DebugUtils::Error(file + (text.find(where) != text.npos ? ":" + std::to_string(line) : "") + ": " + problem);
        return false;
    }
    FillDerivedMembers(*cup);
    CupsInDisplayOrder.insert(std::ranges::upper_bound(CupsInDisplayOrder, cup->Place, {}, &CupPlan::Place), cup.get());
    CupStorage.push_back(std::move(cup));
    return true;
}
const std::vector<const CupPlan*>& Tournaments::AllCups() {
    static bool isRead = false;
    if (!std::exchange(isRead, true))
        for (const std::string& name : Assets::FileNamesWithoutExtension("cups"))
            if (const auto file = Assets::FindFile("cups/" + name, ".xml"))
                if (const auto text = Assets::ReadFile(*file)) AddCup("cups/" + name + ".xml", *text);
    return CupsInDisplayOrder;
}

DESCRIBE(KnockOutMatchPlan, Home, Away, Title, IsAwayFavourite)
DESCRIBE(KnockOutRoundPlan, Name, Matches, Reached)
DESCRIBE(CupPlan, Key, Place, Name, Title, Trophy, Begins, Groups, Rounds, Missed, Price, Prize, IsInCash, Overs, DrawPoints,
         Experience, Reviews, IsOfClubs)
