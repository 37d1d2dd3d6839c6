/*
 * Keeps the user's best run rate for each cup match in the account and on the leaderboards, and
 * the user's ranks on the device. UpdateLeaderboard loads the stored results, keeps the better
 * value, sends the match and cup values to the leaderboards and then saves the account through
 * SaveResultsInAccount. FetchRank asks the server for a rank, checks it against the results in the
 * account and stores it with SaveLocalRank. GetLeaderboardRank then answers from the device
 * without a request.
 */
#include "tournaments/LeaderboardHandler.h"

#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Progress.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/LiveDocument.h"
#include "services/PlatformServices.h"
#include "tournaments/SO_WorldCup23Data.h"

namespace {
// The saved text is the JSON form of LocalWorldcup, with one position for each leaderboard.
constexpr const char* LocalRanksKey = "WorldCup2023LocalRanks";
// A user's value for the whole cup is the number of wins times this factor, plus 100 times the average run rate.
constexpr int LeaderboardValuePerWin = 100000;
// The parentheses matter: with braces the string would consist of the two characters with the
// codes 60 and '-'.
const std::string SeparatorLine(60, '-');

// Values that do not fit become the smallest integer.
int TruncateToInteger(float value) {
    // Converting a float outside the range of int is undefined, so the limit lies a little below
    // the largest int. The fraction is cut off towards zero: 123.9 becomes 123. NaN and infinity
    // also give the smallest integer.
    return std::isfinite(value) && std::abs(value) < 2e9f ? static_cast<int>(value) : std::numeric_limits<int>::min();
}
// Leaves out results of other cups. The save keeps them, because a device with a wrong date may show another cup for a while.
std::map<std::string, int> FilterCurrentCup(std::map<std::string, int> results) {
    std::set<std::string> names;
    for (const auto& match : SO_WorldCup23Data::Shared().AllMatches()) names.insert(match.LeaderboardId);
    // Before the cup's data is loaded, the set of names may be incomplete, and filtering by it
    // could drop valid results. All results are kept in that case.
    if (SO_WorldCup23Data::Shared().IsLoaded())
        std::erase_if(results, [&](const auto& result) { return !names.contains(result.first); });
    return results;
}
// Results of 150 and 50 have the average 1.0, so the value is 2 * 100000 + 100 = 200100. The
// number of wins decides first, and the average only orders users with equal wins, as long as
// averages stay far below 1000. No results give 0.
int CupLeaderboardValue(const std::map<std::string, int>& results) {
    float sum = 0;
    for (const auto& [name, value] : results) sum += static_cast<float>(value) / 100;
    const float average = results.empty() ? 0 : sum / static_cast<float>(results.size());
    const int value = static_cast<int>(results.size()) * LeaderboardValuePerWin + TruncateToInteger(average * 100);
    DebugUtils::Log(" match count :" + std::to_string(results.size()) +
                    " , average Runrate :" + Describing::NumberToText(average));
    DebugUtils::Log("Combined Int: " + std::to_string(value));
    return value;
}
// Builds a text such as "180-118,150-120": the user's score with the opponent's m_BallsBowled,
// then the opponent's score with MaxBallToLoopAGame. The last number is thus a setting, not a
// count from this match.
std::string ScoresForLeaderboard() {
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    const auto &user = *score.m_UserMatchData, &opponent = *score.m_OpponentMatchData;
    return std::to_string(user.m_TotalScore) + "-" + std::to_string(opponent.m_BallsBowled) + "," +
           std::to_string(opponent.m_TotalScore) + "-" + std::to_string(CGameSettings::MaxBallToLoopAGame);
}
} // namespace

void LeaderboardHandler::Awake() {
    if (CGameFSM::S_FSM) CGameFSM::S_FSM->leaderboardHandler = this;
}

// --- After a match was won

void LeaderboardHandler::UpdateLeaderboard(float runrate, std::function<void()> done) {
    // `done` is called on each path: at once if nothing is to be written, otherwise when the
    // account has answered. Without a current match the name is empty and the update is refused.
    const auto match = CGameFSM::S_FSM->currentMatchData;
    const std::string name = match ? match->LeaderboardId : "";
    DebugUtils::Log("currentMatchData.LeaderboardId : " + name);
    const auto refuse = [&done](const std::string& why) {
        DebugUtils::Error(why);
        done();
    };
    if (name.empty()) return refuse("No leaderboard id Found");
    const auto services = PlatformServices::Instance();
    if (!services || !services->IsUserDataLoaded())
        return refuse("The player's results have not come yet"); // writing now would overwrite the earlier results of the user
    DebugUtils::Log("got player profile leaderboard :" + PlatformServices::UserDataText(key_PlayerLeaderboard));
    auto record = LoadUserResults();
    // Only text that cannot be read gives no record; an absent one gives an empty record. The
    // unreadable text is copied to a second key, because the save at the end overwrites the
    // original.
    if (!record) {
        services->SetUserData(std::string(key_PlayerLeaderboard) + "_damaged",
                              PlatformServices::UserDataText(key_PlayerLeaderboard));
        record.emplace();
    }
    // Run rates are stored as hundredths, so 1.25 becomes 125.
    const int value = TruncateToInteger(runrate * 100);
    if (const auto old = record->leaderboard.find(name); old != record->leaderboard.end()) {
        DebugUtils::Log("We got exiting data for :" + name + " old value :" + std::to_string(old->second) +
                        " ,new value :" + std::to_string(value));
        // An equal or lower value changes nothing, neither the leaderboards nor the match line.
        // With 125 stored, a run rate of 0.5 gives 50 and the method ends here.
        if (old->second >= value) {
            DebugUtils::Log("we got lower runrate then previous ,no need to update anything");
            DebugUtils::Log("Cant Push ,Now geting back to result screen ");
            return done();
        }
    }
    // This must be computed before the new value is inserted, which would make the filtered
    // results non-empty. A user without any results does not count as starting a new cup.
    const bool isNewCup = !record->leaderboard.empty() && FilterCurrentCup(record->leaderboard).empty();
    if (isNewCup) Preferences::Delete("showtournamentover");
    record->leaderboard[name] = value;

    // The match's own leaderboard gets its value even after the cup has ended. Only the value for
    // the whole cup depends on the date, and it already includes the result stored above.
    std::map<std::string, int> statistics{{name, value}};
    const auto& cup = SO_WorldCup23Data::Shared();
    const DateTime today = CGameFSM::S_FSM->GetTodayDateInIST(), end = cup.WorldCupEndDay();
    if (today > end)
        DebugUtils::Log("World cup is ended now, cant push anything in worldcup tourhnamet leadrboard!!! :" +
                        end.Format("dd-MM-yyyy") + " todayDate :" + today.Format("dd-MM-yyyy"));
    else if (!cup.WorldCupLeaderboardId().empty())
        statistics[cup.WorldCupLeaderboardId()] = CupLeaderboardValue(FilterCurrentCup(record->leaderboard));
    // The outcome is only logged, and the account is saved below without waiting for it. The
    // lambda holds its own copy of the values, since it may run after this method has returned.
    services->UpdateLeaderboard(statistics, [statistics](bool isSaved) {
        DebugUtils::Log(isSaved ? "The leaderboards are saved" : "The leaderboards could not be saved");
        for (const auto& [board, number] : statistics)
            DebugUtils::Log("Update Status for  : " + board + " with runrate : " + std::to_string(number));
        DebugUtils::Log(SeparatorLine);
    });

    DebugUtils::Log("Now Updating Runrate of this leaderboard in player Profile :" + name + "   :" +
                    Describing::NumberToText(runrate));
    // A new cup starts with empty match lines, while the results of earlier cups stay in the
    // record.
    auto lines = isNewCup ? PlayerLeaderboardMatcheStatus()
                          : LiveDocument::ReadUserData<PlayerLeaderboardMatcheStatus>(key_PlayerLeaderboardMatchStatus);
    // `match` cannot be null here, because a null match has an empty name and was refused above.
    const std::string id = "M_" + std::to_string(match->matchId), line = ScoresForLeaderboard();
    lines.matchStatus[id] = line;
    DebugUtils::Log("Match Status : id =" + id + " value =" + line);
    SaveResultsInAccount(*record, lines, std::move(done));
}
void LeaderboardHandler::SaveResultsInAccount(const PlayerLeaderboard& record, const PlayerLeaderboardMatcheStatus& lines,
                                              std::function<void()> done) {
    const std::string results = WriteJson(record), status = WriteJson(lines);
    DebugUtils::Log(SeparatorLine + "\nprofile leaderboard before pushing :" + results +
                    "\nprofile MatchStatus before pushing :" + status + "\n" + SeparatorLine);
    // Both texts go in one call, so results and match lines are sent together. A failed save is
    // logged, and `done` still runs so that the caller can go on.
    PlatformServices::Instance()->SetUserData(
        std::map<std::string, std::string>{{key_PlayerLeaderboard, results}, {key_PlayerLeaderboardMatchStatus, status}},
        [done](bool isSaved) {
            if (isSaved)
                DebugUtils::Log("Successfully updated to profile Leaderboard");
            else
                DebugUtils::Error("Failed to updated profile Leaderboard ");
            done();
        });
}

// --- The user's results

std::optional<LeaderboardHandler::PlayerLeaderboard> LeaderboardHandler::LoadUserResults() const {
    // No text means a user without results and gives an empty record. The empty optional is kept
    // for text that cannot be read, so that callers can tell the two apart.
    PlayerLeaderboard record;
    std::string problem;
    const std::string text = PlatformServices::UserDataText(key_PlayerLeaderboard);
    if (text.empty() || ReadJson(text, record, &problem)) return record;
    DebugUtils::Error("WE got issue in deeserializing profile leaderhboard while fetchrank  :" + problem);
    return std::nullopt;
}
bool LeaderboardHandler::DidWePlayedThisMatchBefore(const std::string& name) const {
    const auto record = LoadUserResults();
    // An unreadable record counts as not played, just as it counts as 0 wins below.
    return record && record->leaderboard.contains(name);
}
int LeaderboardHandler::MatchesWonInCurrentCup() const {
    const auto record = LoadUserResults();
    return record ? static_cast<int>(FilterCurrentCup(record->leaderboard).size()) : 0;
}
bool LeaderboardHandler::AreWeInTheWCLeaderboard() const { return MatchesWonInCurrentCup() > 0; }

// --- The user's rank

void LeaderboardHandler::FetchRank(std::string name, bool wcCheck, std::function<void(const Rank*)> callback) {
    // The callback gets null for an empty name, a failed request or an empty answer. Otherwise it
    // gets a row that lives only during the call, so a caller that needs it later must copy it. A
    // position of -1 means unranked.
    DebugUtils::Log("Fetching Rank for leaderboardId  " + name);
    if (name.empty()) {
        DebugUtils::Error("No leaderboard id Found");
        return callback(nullptr);
    }
    Service<Backend>().LeaderboardAroundMe(name, 1).Then(
        [self = Ref(this), name, wcCheck, callback](const Reply<std::vector<Rank>>& reply) {
            // The handler may be gone when the reply arrives, so it is checked before any use.
            if (!self) return callback(nullptr);
            const auto answer = reply.Result();
            // A failed request leaves the saved rank alone, whereas an empty answer replaces it
            // with -1.
            if (!answer) {
                DebugUtils::Log("Error fetching leaderboard data: " + answer.Message);
                return callback(nullptr);
            }
            if (answer.Value.empty()) {
                self->SaveLocalRank(name, -1);
                DebugUtils::Log("You are not ranked in the leaderboard.");
                return callback(nullptr);
            }
            Rank row = answer.Value.front();
            const std::string player = Preferences::Get(PlatformServices::PLAYER_ID, "");
            // For a user without a result, the server returns the row of another player.
            const bool isOwn = player.empty() || row.PlayerId == player;
            // The other player's row is replaced by one with the user's own id and name, so that
            // the caller never shows a stranger's result as the user's.
            if (!isOwn) row = {player, CGameSettings::GetUserGameName(), 0, -1};
            // For the cup's leaderboard any result in the current cup counts; for a match's
            // leaderboard there must be a result under that name. A row of the user without such a
            // result is still reported as unranked.
            const bool takesPart = !isOwn    ? false
                                   : wcCheck ? self->AreWeInTheWCLeaderboard()
                                             : self->DidWePlayedThisMatchBefore(name);
            DebugUtils::Log("My rank in the leaderboard " + name + " : " + std::to_string(row.Position) +
                            " ,areWeInThisLeaderboard :" + (takesPart ? "True" : "False"));
            if (!takesPart) {
                DebugUtils::Log("We are not in this leaderboard yet so settting ran at :-1");
                row.Position = -1;
            }
            self->SaveLocalRank(name, row.Position);
            callback(&row);
        });
}

std::optional<LeaderboardHandler::LocalWorldcup> LeaderboardHandler::GetLocalLeaderboardRanks() const {
    const std::string text = Preferences::Get(LocalRanksKey, "");
    LocalWorldcup ranks;
    // Missing and unreadable text are treated alike, so SaveLocalRank starts again with an empty
    // list in both cases.
    if (text.empty() || !ReadJson(text, ranks)) return std::nullopt;
    return ranks;
}
// The result -1 can mean that no rank was saved or that the user was saved as unranked.
int LeaderboardHandler::GetLeaderboardRank(const std::string& name) const {
    const auto ranks = GetLocalLeaderboardRanks();
    if (!ranks) return -1;
    const auto found = ranks->leaderboard.find(name);
    return found == ranks->leaderboard.end() ? -1 : found->second;
}
void LeaderboardHandler::SaveLocalRank(const std::string& name, int position) {
    auto ranks = GetLocalLeaderboardRanks().value_or(LocalWorldcup());
    ranks.leaderboard[name] = position;
    Preferences::Set(LocalRanksKey, WriteJson(ranks));
    // The call comes after the write, so code that reacts to it can already read the new rank.
    OnRankRefreshed();
}
void LeaderboardHandler::RemoveSavedRank(const std::string& name) {
    auto ranks = GetLocalLeaderboardRanks();
    // If no ranks are saved, nothing is written and OnRankRefreshed is not called. An unknown name
    // in an existing list still leads to both.
    if (!ranks) return;
    ranks->leaderboard.erase(name);
    Preferences::Set(LocalRanksKey, WriteJson(*ranks));
    OnRankRefreshed();
}

DESCRIBE(LeaderboardHandler::PlayerLeaderboard, leaderboard)
DESCRIBE(LeaderboardHandler::PlayerLeaderboardMatcheStatus, matchStatus)
DESCRIBE(LeaderboardHandler::LocalWorldcup, leaderboard)
DESCRIBE(LeaderboardHandler)
