#include "tournaments/Tournaments.h"
#include <ranges>

#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/CGameSettings_Tournaments.h"
#include "data/DataManager.h"
#include "economy/Catalog.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/teamstats.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/NumberAndNoun.h"
#include "modes/ChaptersConfig.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchScoreManager.h"
#include "services/CRemoteConfigItems.h"
#include "services/PlatformServices.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/CupPlan.h"
#include "tournaments/TournamentEnums.h"

namespace S = CGameSettings;
using Status = CWorldTourTeam_EMatchStatus;
using Screen = CGameState_StateEvents;
using Page = VQ_UIPage_EUIPageId;

namespace Tournaments {
namespace {
constexpr int PointsForWin = 2; // a tie brings the cup's DrawPoints
template <class T> const CupPlan* Find(T CupPlan::* field, const auto& value) {
    const auto& all = AllCups();
    const auto found = std::ranges::find_if(all, [&](const CupPlan* cup) { return cup->*field == value; });
    return found == all.end() ? nullptr : *found;
}
const std::vector<int> NoTeams;
} // namespace

const CupPlan* FindCup(Mode tournament) { return Find(&CupPlan::Tournament, tournament); }
const CupPlan* FindCup(S::TeamIdMode teams) { return Find(&CupPlan::Teams, teams); }
const CupPlan* FindCupByKey(std::string_view id) { return Find(&CupPlan::Key, id); }
const CupPlan* CurrentCup() { return FindCup(S::m_CurrentTournamentMode); }
bool DoMatchesCostCash() { return CurrentCup() && CurrentCup()->IsInCash; }
bool IsClubCup() {
    const auto* cup = FindCup(S::m_CurrentTeamIdMode);
    return cup && cup->IsOfClubs;
}

void OpenPageAfterMatch(CGameFSM& game) {
    const auto* cup = FindCup(S::m_CurrentTeamIdMode);
    if (std::exchange(game.m_showTournamentSelectionUIAfterCompletion, false))
        game.TransitionTo(Screen::TOURNAMENT_MODE_SELECTION_STATE);
    else if (cup)
        game.TransitionTo(cup->State);
}
std::shared_ptr<CWorldTour>& CurrentTour(CGameFSM& game, const CupPlan& cup) {
    return cup.HasGroups ? game.m_CurrentGroupFixtureTour : game.m_CurrentQPLTour;
}
const Match& CurrentMatch(const CGameFSM& game, const CupPlan& cup) {
    return cup.HasGroups ? game.m_CurrentOnGoingGroupFixtureGame : game.m_OnGoingQPLMatch;
}
// Only one cup can have a current match. A match of the other kind of cup (with or without groups) would get the same result.
void SetCurrentMatch(CGameFSM& game, const CupPlan& cup, Match match) {
    game.m_OnGoingQPLMatch = cup.HasGroups ? nullptr : match;
    game.m_CurrentOnGoingGroupFixtureGame = cup.HasGroups ? match : nullptr;
}
void SaveProgress(CGameFSM& game, const CupPlan& cup) {
    const auto& tour = CurrentTour(game, cup);
    const auto services = PlatformServices::Instance();
    if (tour && services) services->SetUserData(S::m_UserTourProgressData, CompressToBase64(WriteJson(*tour)));
}
std::vector<std::shared_ptr<CFixtures>> Stages(CGameFSM& game, const CupPlan& cup) {
    const auto& tour = CurrentTour(game, cup);
    const auto season = tour ? tour->GetSeasonByID(1) : nullptr;
    return season ? season->m_lstOfFixtures : std::vector<std::shared_ptr<CFixtures>>();
}

const std::vector<int>& Sides(Mode tournament) {
    const auto* cup = FindCup(tournament);
    return cup ? cup->Sides : NoTeams;
}
const std::vector<int>& SidesOfGroup(Mode tournament, bool isB) {
    const auto* cup = FindCup(tournament);
    return cup && cup->HasGroups ? cup->Groups[isB] : NoTeams;
}

bool HasBothTeams(const CWorldTourTeam& match) { return match.m_team1ID > 0 && match.m_team2ID > 0; }
bool HasResult(const CWorldTourTeam& match) {
    return match.m_MatchStatus != Status::NotPlayed && match.m_MatchStatus != Status::OnGoing;
}
bool Plays(const CWorldTourTeam& match, int side) { return match.m_team1ID == side || match.m_team2ID == side; }
int OpponentOf(const CWorldTourTeam& match, int side) { return match.m_team1ID == side ? match.m_team2ID : match.m_team1ID; }
int LoserOf(const CWorldTourTeam& match) { return OpponentOf(match, match.m_winningTeamID); }

Table CalculatePointsTable(const std::vector<std::shared_ptr<CFixtures>>& stages, const std::vector<int>& sides,
                           Mode tournament) {
    Table table;
    for (const int side : sides) table.push_back(std::make_shared<teamstats>(side));
    const auto row = [&table](int side) {
        const auto found = std::ranges::find(table, side, [](const auto& entry) { return entry->ID; });
        return found == table.end() ? nullptr : found->get();
    };
    const auto* cup = FindCup(tournament);
    for (const auto& stage : stages)
        for (const auto& match : stage->m_iID == 0 ? stage->m_lstOfTeam : std::vector<Match>()) {
            auto *first = row(match->m_team1ID), *second = row(match->m_team2ID);
            if (match->m_MatchStatus == Status::NotPlayed || !first || !second) continue;
            ++first->Played;
            ++second->Played;
            if (match->m_MatchStatus == Status::DRAW) {
                for (auto* side : {first, second}) {
                    ++side->Draw;
                    side->TotalPoints += cup ? cup->DrawPoints : 1;
                }
            } else if (match->m_MatchStatus != Status::OnGoing) {
                if (match->m_winningTeamID != match->m_team1ID) std::swap(first, second);
                ++first->Win;
                first->TotalPoints += PointsForWin;
                first->Runrate += match->m_RunRate;
                ++second->Lose;
                second->Runrate -= match->m_RunRate;
            }
        }
    std::ranges::stable_sort(table, [](const auto& a, const auto& b) {
        return a->TotalPoints != b->TotalPoints ? a->TotalPoints > b->TotalPoints : a->AverageRunRate() > b->AverageRunRate();
    });
    return table;
}
int PositionInTable(const Table& table, int side) {
    const auto found = std::ranges::find(table, side, [](const auto& entry) { return entry->ID; });
    return found == table.end() ? 0 : static_cast<int>(found - table.begin()) + 1;
}
Match NextMatch(const std::vector<std::shared_ptr<CFixtures>>& stages, int side) {
    for (const auto& stage : stages)
        for (const auto& match : stage->m_lstOfTeam)
            if (HasBothTeams(*match) && Plays(*match, side) && !HasResult(*match)) return match;
    return nullptr;
}

const CItemData* PrizeOf(Mode tournament, int overs) {
    const auto* cup = FindCup(tournament);
    return cup ? CRemoteConfigItems::FindItemForOvers(cup->Prize, overs) : nullptr;
}
bool HasWonFinal(Status result) {
    const auto* cup = CurrentCup();
    const auto match = cup ? CurrentMatch(*CGameFSM::S_FSM, *cup) : nullptr;
    return result == Status::WIN && match && match->m_iID == Final;
}
std::string NamePrize(Status result) {
    return HasWonFinal(result) && !CGameFSM::S_FSM->MatchScoreManager->m_IsCupPrizeForfeited ? CurrentCup()->Prize : "";
}
int CashPrizeOf(const CupPlan& cup, int overs) {
    const auto* prize = PrizeOf(cup.Tournament, overs);
    const auto* item = prize ? Catalog::Find(prize->RewardID) : nullptr;
    return item ? item->BundledAmount(ZRTCurrency::PC) : 0;
}
int MatchFeeOf(const CupPlan& cup, const char* stage, int overs) {
    const auto* item =
        CRemoteConfigItems::FindItemForOvers((cup.IsInCash ? "TI_*_" : "TR_*_") + std::string(stage) + "_FEE", overs);
    return !item ? 0 : item->GameCurrencyValue.value_or(item->PremiumCurrencyValue.value_or(0));
}
namespace {
// the stages that a team plays if it wins every match; each name selects the fee of a match
std::vector<const char*> StagesOfWinner(const CupPlan& cup) {
    std::vector<const char*> road(static_cast<size_t>(cup.LeagueMatchesPerTeam), "QUALIFIER");
    int number = 0;
    // the team's name in the cup's plan; after it has won the second knock-out match, for example, this is "W2"
    std::string side = cup.HasGroups ? "A1" : "1";
    for (const KnockOutRoundPlan& round : cup.Rounds)
        for (const KnockOutMatchPlan& pair : round.Matches) {
            ++number;
            if (pair.Home != side && pair.Away != side) continue;
            const bool isFinal = &round == &cup.Rounds.back();
            road.push_back(isFinal ? "FINAL" : round.Matches.size() > 2 ? "QUALIFIER" : "SEMI");
            side = "W" + std::to_string(number);
        }
    return road;
}
} // namespace
int TotalFeesToWinCup(const CupPlan& cup, int overs) {
    int cost = 0;
    for (const char* stage : StagesOfWinner(cup)) cost += MatchFeeOf(cup, stage, overs);
    return cost;
}
int SimulatableInningsBeforePrizeLoss(CGameFSM& game, const CupPlan& cup) {
    int matches = 0, simulated = 0;
    for (const auto& stage : Stages(game, cup))
        for (const auto& match : stage->m_lstOfTeam) {
            matches += Plays(*match, S::UserTeamID());
            simulated += match->m_InningsSimulated;
        }
    return std::max(matches, static_cast<int>(StagesOfWinner(cup).size())) - simulated;
}

namespace {
// the saved text is the number of wins and the id of the last final, such as "2 id"
std::string WinCountKey(const CupPlan& cup) { return cup.Key + "_Won"; }
} // namespace
int TimesWon(const CupPlan& cup) { return std::atoi(S::GetData(WinCountKey(cup)).c_str()); }
void CountCupWin(const CupPlan& cup, const std::string& final) {
    const std::string known = S::GetData(WinCountKey(cup));
    if (final.empty() || !known.ends_with(" " + final))
        S::SetData(WinCountKey(cup), std::to_string(TimesWon(cup) + 1) + " " + final);
}
std::string DescribeUserProspects(CGameFSM& game, const CupPlan& cup) {
    const int user = S::UserTeamID();
    const auto stages = Stages(game, cup);
    const auto next = NextMatch(stages, user);
    if (stages.empty() || !next) return "";
    if (std::ranges::count(stages.front()->m_lstOfTeam, next) == 0) {
        if (next == stages.back()->m_lstOfTeam.front()) return "Win this one and the cup is yours";
        std::vector<Match> knockOut;
        for (const auto& stage : stages | std::views::drop(1))
            std::ranges::copy(stage->m_lstOfTeam, std::back_inserter(knockOut));
        const auto number = std::ranges::find(knockOut, next) - knockOut.begin() + 1;
        const auto leadsTo = [&](const KnockOutRoundPlan& round, char as) {
            const std::string side = as + std::to_string(number);
            return std::ranges::any_of(round.Matches,
                                       [&](const KnockOutMatchPlan& pair) { return pair.Home == side || pair.Away == side; });
        };
        const bool isBeforeFinal = leadsTo(cup.Rounds.back(), 'W');
        const bool hasChance =
            std::ranges::any_of(cup.Rounds, [&](const KnockOutRoundPlan& round) { return leadsTo(round, 'L'); });
        return std::string(isBeforeFinal ? "Win and you are in the final. " : "Win and you go through. ") +
               (hasChance ? "Lose and you get another chance" : "Lose and you are out");
    }
    const bool isB = cup.HasGroups && std::ranges::count(SidesOfGroup(cup.Tournament, true), user) > 0;
    const auto table =
        CalculatePointsTable(stages, cup.HasGroups ? SidesOfGroup(cup.Tournament, isB) : Sides(cup.Tournament), cup.Tournament);
    const int place = PositionInTable(table, user),
              left = cup.LeagueMatchesPerTeam - (place ? table[static_cast<size_t>(place) - 1]->Played : 0);
    const std::string goal =
        "The first " + std::to_string(cup.QualifyingTeamsPerGroup) + (cup.HasGroups ? " of the group" : "") + " go through. ";
    const std::string matches = NumberAndNoun(left, "match") + " left";
    const auto isNew = std::ranges::all_of(table, [](const auto& row) { return row->Played == 0; });
    if (isNew || place == 0 || cup.QualifyingTeamsPerGroup >= std::ssize(table)) return goal + matches;
    static constexpr std::array endings{"th", "st", "nd", "rd"};
    const auto nth = [](int number) { return std::to_string(number) + endings[number < 4 ? static_cast<size_t>(number) : 0]; };
    const bool isThrough = place <= cup.QualifyingTeamsPerGroup;
    // If the user's team would go through now, `rival` is the best team that would not. Otherwise it is the last team that would.
    const auto& rival = *table[static_cast<size_t>(cup.QualifyingTeamsPerGroup) - (isThrough ? 0 : 1)];
    const int gap = std::abs(table[static_cast<size_t>(place) - 1]->TotalPoints - rival.TotalPoints);
    // Even winning every match would not be enough. The user should know this before paying for the next one.
    if (!isThrough && gap > PointsForWin * left)
        return goal + matches + "\nYou are " + nth(place) + " and can no longer go through";
    const std::string points =
        gap == 0 ? "level with " : NumberAndNoun(gap, "point") + " " + (isThrough ? "ahead of " : "behind ");
    return goal + matches + "\nYou are " + nth(place) + ", " + points + rival.name + " (" +
           nth(cup.QualifyingTeamsPerGroup + (isThrough ? 1 : 0)) + ")";
}
} // namespace Tournaments
