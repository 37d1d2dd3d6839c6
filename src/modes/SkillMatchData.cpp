/*
 * Turns the JSON text of a match list into `SkillMatchData` objects and keeps back the matches
 * whose data contradicts itself. `ReadMatchList` fills each match by means of the field
 * descriptions below and passes it to `ProblemsOf`, which checks the rules between fields and
 * tries out the text fields that pack several values. The `SkillMatchTexts` parsers throw at the
 * first mistake, while `MatchProblems` turns such exceptions into messages, so that one pass can
 * report mistakes in many fields. Nothing is kept between calls; problems are appended to the list
 * that the caller passes in.
 */
#include "modes/SkillMatchData.h"
#include "data/BallEnums.h"
#include "foundation/CUtilities_Text.h"
#include "platform/core/Describe.h"

#include <charconv>
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;
using Wicket = CGameSettings_EWicketType;

// `ReadMatchList` compares the JSON keys with the names described here, so a field that is added
// to the struct but not to this list is reported as unknown.
DESCRIBE_ENUM(MatchType, SkillMatch, CompleteMatch)
DESCRIBE_ENUM(eSkillMatchInning, FirstInning_UserBatting, FirstInning_UserBowling, SecondInning_UserBatting,
              SecondInning_UserBowling)
DESCRIBE_ENUM(eCheckWicketsFor, None, User, Opponent)
DESCRIBE_ENUM(BasicBowlingTrainingData_EBowlerSpinType, LegSpin, OffSpin)
DESCRIBE(SkillMatchData, MatchId, MatchTitle, MatchDescription, MatchObjective, MatchCustomObjectives, MatchType, UserTeamId,
         OpponentTeamId, Inning, DisplayOrder, TotalOvers, PowerPlayOvers, OversFacedByUser, UserScore, UserWickets,
         UserStrikerOrder, UserStrikerCurrentScore, UserNonStrikerOrder, UserNonStrikerCurrentScore, UserBowlerOrder,
         OversFacedByOpponent, OpponentScore, OpponentWickets, OpponentStrikerOrder, OpponentNonStrikerOrder,
         OpponentBowlingOrder, NumOfWicketsToTake, CheckWicketsFor, NumOfWicketsToCheck, BallLimitForCheckingWickets,
         NumOfWideBallsToCheck, BallLimitToCheckWideBalls, NumOfNoBallsToCheck, CheckUserPartnership, TargetScoreForPartnership,
         BallsLimitForPartnership, NumOfFourToCheck, BallsLimitToCheckFours, NumOfSixToCheck, BallsLimitToCheckSix,
         CheckStrikerTargetScore, StrikerTargetScore, BallsLimitForStrikerTargetScore, FieldingPresetList, UserBattingRunsToScore,
         BallsLimitForRunsToScore, OpponentPlayerIDToCheckWicket, BallsLimitForOpponentPredifendBatsmanWicket, UserBattingScore,
         AIBattingScore, UserBowlingScore, AIBowlingScore, m_GameScene, SoftCurrencyBet, SoftCurrencyReward, PitchType, DayMode,
         AIFieldingIds, AIBowlerBowlingSideSequence, PlayerNameIds, CashCurrencyBet, CashCurrencyReward, UserTargetRunRate,
         UserTargetRunRateOverLimit, MatchIcon, ExtraParameter1, ExtraParameter2, ExtraParameter3, StartTimeUTC, EndTimeUTC)
DESCRIBE(ModeProgressData, m_MatchId, m_Unlocked, m_Completed)
DESCRIBE(StateToTransitOnBasedOnFailCount, m_FailCount, m_StateToTransit)
DESCRIBE(CompleteMatchConfig, m_SelectOpponentFromDifficulty, m_OpponentDifficulty, m_OpponentTeamId, m_OversConfig, m_MatchTitle,
         m_MatchDescription, m_MatchObjective)
DESCRIBE(BowlingSideToCheck, m_BowlingSide, m_BatsmanHandness, m_TargetCount)
DESCRIBE(SpinTypeToCheck, m_SpinType, m_TargetCount)
DESCRIBE(PitchRegionToCheck, m_PitchRegion, m_TargetCount, m_BatsmanHandness)

bool SkillMatchData::IsUserBatting() const {
    // A missing `Inning` equals no enumerator, so this function and `DoesStartInSecondInnings`
    // both return false for it. Callers that must tell "bowling" from "not given" have to test
    // `Inning` first.
    return Inning == eSkillMatchInning::FirstInning_UserBatting || Inning == eSkillMatchInning::SecondInning_UserBatting;
}
bool SkillMatchData::DoesStartInSecondInnings() const {
    return Inning == eSkillMatchInning::SecondInning_UserBatting || Inning == eSkillMatchInning::SecondInning_UserBowling;
}

// --- Text fields that contain several values

namespace {
// `without` is a set of characters, not a prefix: with "[]\n\r " the text " [12, 30]\n" becomes
// "12, 30". Only the two ends are stripped, and text made up of nothing else becomes empty.
std::string Trim(std::string_view text, std::string_view without = " ") {
    const auto first = text.find_first_not_of(without);
    return first == text.npos ? "" : std::string(text.substr(first, text.find_last_not_of(without) - first + 1));
}
// The range of `T` is enforced as well: "40000" is a valid int but fails as int16_t.
template <class T = int> T ParseNumber(const std::string& entry) {
    const std::string text = Trim(entry);
    T number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // `std::from_chars` stops quietly at the first character that it can't use, so "12x" would
    // pass as 12 if `end` were not compared with the end of the text. It doesn't skip leading
    // spaces either, hence the `Trim` above.
    if (text.empty() || error != std::errc() || end != text.data() + text.size())
        throw std::runtime_error("a whole number expected, not \"" + entry + "\"");
    return number;
}
// Accepts the name of an enumerator or its number; text that is neither fails in `ParseNumber`.
// The entry must already be trimmed, because it is compared exactly as it stands.
template <class E> E ParseEnumerator(const std::string& entry) {
    if (const auto member = EnumMemberNamed<E>(entry)) return *member;
    const auto member = static_cast<E>(ParseNumber(entry));
    // `NameOf` returns the number itself if the enumeration has no such value
    if (NameOf(member) == entry) throw std::runtime_error("\"" + entry + "\" is nothing");
    return member;
}
// Splits a scorecard into one entry for each player, and each entry into its values.
std::vector<std::vector<std::string>> ParseScorecardEntries(std::string_view text, size_t fewest) {
    // "[7, 30, 21, NOT_OUT] & [8, 4, 6, CATCH, 11, 12]" gives one entry of 4 values and one of 6.
    // An empty text gives no entries and is no mistake, but a trailing "&" leaves an empty entry,
    // which has too few parts.
    std::vector<std::vector<std::string>> lines;
    for (const std::string& entry : SkillMatchTexts::Split(text, '&')) {
        auto& parts = lines.emplace_back(SkillMatchTexts::Split(Trim(entry, "[]\n\r ")));
        for (auto& part : parts) part = Trim(part);
        // Callers index the first `fewest` parts without looking at the size, so this check must
        // come before the lines are returned.
        if (parts.size() < fewest)
            throw std::runtime_error("\"" + entry + "\" has fewer than " + std::to_string(fewest) + " parts");
    }
    return lines;
}
} // namespace

std::vector<std::string> SkillMatchTexts::Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    while (!text.empty()) {
        const auto end = text.find(separator);
        parts.emplace_back(text.substr(0, end));
        if (end == text.npos) break;
        text.remove_prefix(end + 1);
        // Without this line the loop would end here and lose the empty entry after a final
        // separator: "a," has two entries, "a" and "".
        if (text.empty()) parts.emplace_back();
    }
    return parts;
}
// An empty text gives an empty list, so an optional field may be left out. An empty entry, as in
// "9,,8", throws.
std::vector<int> SkillMatchTexts::Numbers(std::string_view text) {
    std::vector<int> numbers;
    for (const std::string& entry : Split(text)) numbers.push_back(ParseNumber(entry));
    return numbers;
}
std::vector<CBowlingData_EBowlingSide> SkillMatchTexts::Sides(std::string_view text) {
    std::vector<CBowlingData_EBowlingSide> sides;
    for (const std::string& entry : Split(text)) sides.push_back(ParseEnumerator<CBowlingData_EBowlingSide>(Trim(entry)));
    return sides;
}
std::vector<ScriptedBatsmanScore> SkillMatchTexts::Batsmen(std::string_view text) {
    std::vector<ScriptedBatsmanScore> batsmen;
    for (const auto& parts : ParseScorecardEntries(text, 4)) {
        // The wicket is converted to upper case first, so "catch" is read like "CATCH".
        auto& batsman =
            batsmen.emplace_back(ParseNumber(parts[0]), ParseNumber<int16_t>(parts[1]), ParseNumber<int16_t>(parts[2]),
                                 ParseEnumerator<Wicket>(CUtilities::ToUpper(parts[3])));
        // A batsman who is not out keeps -1 for `Bowler` and `Fielder`, even if the entry has
        // values in those places.
        if (batsman.Wicket == Wicket::NOT_OUT) continue;
        if (parts.size() > 4) batsman.Bowler = ParseNumber(parts[4]);
        if (parts.size() > 5) batsman.Fielder = ParseNumber(parts[5]);
        // -1 stands for "none", so a written -1 counts as missing too. A run out also needs a
        // value in the bowler's place, since the fielder is read from the sixth: "[8, 4, 6,
        // RUNOUT, 11]" passes this check and fails the next one. Other wickets may leave the
        // fielder out.
        if (batsman.Bowler == -1) throw std::runtime_error("who got " + parts[0] + " out is missing");
        if (batsman.Wicket == Wicket::RUNOUT && batsman.Fielder == -1)
            throw std::runtime_error("who ran " + parts[0] + " out is missing");
    }
    return batsmen;
}
std::vector<ScriptedBowlerFigures> SkillMatchTexts::Bowlers(std::string_view text) {
    std::vector<ScriptedBowlerFigures> bowlers;
    // an entry has at least 4 values; the no-balls and wides after them are optional
    for (const auto& parts : ParseScorecardEntries(text, 4))
        bowlers.emplace_back(ParseNumber(parts[0]), ParseNumber<int16_t>(parts[1]), ParseNumber<int16_t>(parts[2]),
                             ParseNumber<int16_t>(parts[3]), parts.size() > 4 ? ParseNumber<int16_t>(parts[4]) : int16_t(0),
                             parts.size() > 5 ? ParseNumber<int16_t>(parts[5]) : int16_t(0));
    return bowlers;
}

// --- The match list

namespace {
class MatchProblems { // collects the mistakes in the data of one match
public:
    std::vector<std::string> Problems;
    void Add(const std::string& field, const std::string& wrong) { Problems.push_back(field + ": " + wrong); }
    // Meant for optional fields, where `!value` asks whether a value is present: a field given as
    // 0 is not missing.
    template <class T> void AddProblemIfFieldMissing(const char* field, const T& value, const char* because) {
        if (!value) Add(field, std::string("missing; ") + because);
    }
    // A trial run: the parsed values are dropped and only the message is kept. The parsers stop at
    // the first invalid entry, so a field adds at most one problem here. Exceptions other than
    // std::runtime_error pass through.
    template <class Read> void CheckTextCanBeParsed(const char* field, const std::string& text, Read read) {
        try {
            read(text);
        } catch (const std::runtime_error& wrong) { Add(field, wrong.what()); }
    }
};
// Both macros expect variables named `match` and `problems` where they are used. `#Field` makes
// the message spell the field just as the code does.
#define REQUIRE_FIELD(Field, Because) problems.AddProblemIfFieldMissing(#Field, match.Field, Because)
#define CHECK_PARSING(Field, Read) problems.CheckTextCanBeParsed(#Field, match.Field, Read)

void ValidateSituation(const SkillMatchData& match, MatchProblems& problems) {
    // The remaining checks choose their fields by who bats. Without this return, a missing
    // `Inning` would be checked as if the user bowled and produce misleading messages.
    if (!match.Inning) return problems.Add("Inning", "missing; it tells who bats");
    const bool bats = match.IsUserBatting();
    if (match.FieldingPresetList.empty()) problems.Add("FieldingPresetList", "missing; the computer needs a field");
    // Positions begin with 1, so a missing order and an order of 0 are refused alike.
    const auto places = [&](const char* field, SkillMatchData::Short order) {
        if (order.value_or(0) < 1) problems.Add(field, "missing; somebody must be at the crease");
    };
    places(bats ? "UserStrikerOrder" : "OpponentStrikerOrder", bats ? match.UserStrikerOrder : match.OpponentStrikerOrder);
    places(bats ? "UserNonStrikerOrder" : "OpponentNonStrikerOrder",
           bats ? match.UserNonStrikerOrder : match.OpponentNonStrikerOrder);
    if (bats && match.OpponentBowlingOrder.empty()) problems.Add("OpponentBowlingOrder", "missing; somebody must bowl");
    if (!bats) REQUIRE_FIELD(UserBowlerOrder, "somebody must bowl");

    // Only the innings about to be played is checked, and missing overs count as 0. With 5
    // `TotalOvers`, 4 overs faced leave one to play, while 5 are refused.
    const auto overs = bats ? match.OversFacedByUser : match.OversFacedByOpponent;
    if (overs.value_or(0) >= match.TotalOvers)
        problems.Add(bats ? "OversFacedByUser" : "OversFacedByOpponent", "the innings is over before it begins");
    const auto wickets = bats ? match.UserWickets : match.OpponentWickets;
    // The tenth wicket ends an innings, so 9 is the highest number from which play can go on.
    if (wickets.value_or(0) > 9) problems.Add(bats ? "UserWickets" : "OpponentWickets", "everybody is out");
    const int own = match.UserScore.value_or(0), others = match.OpponentScore.value_or(0);
    // Equal scores are allowed, because the side batting second still needs one run to win: 120
    // against 120 can be played, 121 against 120 is already won.
    if (match.DoesStartInSecondInnings() && (bats ? own > others : others > own))
        problems.Add(bats ? "UserScore" : "OpponentScore", "the target has been passed already");
}
// Checks that a condition which is switched on has the numbers it depends on. For optional
// numbers, being present is what switches them on, so even a 0 makes the related limit compulsory.
void ValidateGoalConditions(const SkillMatchData& match, MatchProblems& problems) {
    const bool bats = match.IsUserBatting();
    if (match.CheckUserPartnership) {
        REQUIRE_FIELD(TargetScoreForPartnership, "CheckUserPartnership reads it");
        REQUIRE_FIELD(BallsLimitForPartnership, "CheckUserPartnership reads it");
    }
    if (match.CheckStrikerTargetScore) {
        REQUIRE_FIELD(StrikerTargetScore, "CheckStrikerTargetScore reads it");
        REQUIRE_FIELD(BallsLimitForStrikerTargetScore, "CheckStrikerTargetScore reads it");
        REQUIRE_FIELD(UserStrikerCurrentScore, "CheckStrikerTargetScore reads it");
    }
    // If both flags are set, the message names only `CheckUserPartnership`. A match without an
    // `Inning` gets this message as well, because `bats` is then false.
    if ((match.CheckUserPartnership || match.CheckStrikerTargetScore) && !bats)
        problems.Add(match.CheckUserPartnership ? "CheckUserPartnership" : "CheckStrikerTargetScore", "the user does not bat");
    if (match.CheckWicketsFor == eCheckWicketsFor::User && match.NumOfWicketsToCheck)
        REQUIRE_FIELD(UserWickets, "the wickets are counted from there");
    if (match.CheckWicketsFor == eCheckWicketsFor::Opponent && !bats) {
        REQUIRE_FIELD(NumOfWicketsToCheck, "so many are to be taken");
        REQUIRE_FIELD(OpponentWickets, "the wickets are counted from there");
    }
    // Limits for fours, sixes and runs are demanded only when the user bats; in a match where the
    // user bowls, these fields may stand without a limit.
    if (bats && match.NumOfFourToCheck) REQUIRE_FIELD(BallsLimitToCheckFours, "NumOfFourToCheck reads it");
    if (bats && match.NumOfSixToCheck) REQUIRE_FIELD(BallsLimitToCheckSix, "NumOfSixToCheck reads it");
    if (bats && match.UserBattingRunsToScore) REQUIRE_FIELD(BallsLimitForRunsToScore, "UserBattingRunsToScore reads it");
    if (!bats && match.OpponentPlayerIDToCheckWicket) REQUIRE_FIELD(OpponentWickets, "the wickets are counted from there");
}
} // namespace

std::vector<std::string> ProblemsOf(const SkillMatchData& match) {
    MatchProblems problems;
    if (match.MatchId.empty()) problems.Add("MatchId", "missing");
    if (match.UserTeamId <= 0) problems.Add("UserTeamId", "missing");
    if (match.OpponentTeamId <= 0) problems.Add("OpponentTeamId", "missing");
    if (match.TotalOvers < 1) problems.Add("TotalOvers", "missing");
    // Equal times pass, since `IsAvailable` includes both the first and the last second.
    if (match.EndTimeUTC < match.StartTimeUTC) problems.Add("EndTimeUTC", "before StartTimeUTC");
    // A complete match starts from nothing, so it may leave out `Inning`, the players and the
    // conditions. An entry that doesn't give its type counts as a skill match, the first
    // enumerator.
    if (match.MatchType == MatchType::CompleteMatch) {
        REQUIRE_FIELD(PowerPlayOvers, "a whole match has a power play, if only of 0 overs");
    } else {
        ValidateSituation(match, problems);
        ValidateGoalConditions(match, problems);
    }
    // The text fields are parsed for both types of match. Empty ones pass here;
    // `ValidateSituation` is what demands `OpponentBowlingOrder` when the user bats.
    CHECK_PARSING(OpponentBowlingOrder, SkillMatchTexts::Numbers);
    CHECK_PARSING(AIFieldingIds, SkillMatchTexts::Numbers);
    CHECK_PARSING(PlayerNameIds, SkillMatchTexts::Numbers);
    CHECK_PARSING(AIBowlerBowlingSideSequence, SkillMatchTexts::Sides);
    CHECK_PARSING(UserBattingScore, SkillMatchTexts::Batsmen);
    CHECK_PARSING(AIBattingScore, SkillMatchTexts::Batsmen);
    CHECK_PARSING(UserBowlingScore, SkillMatchTexts::Bowlers);
    CHECK_PARSING(AIBowlingScore, SkillMatchTexts::Bowlers);
    return problems.Problems;
}

// An empty result means that the text as a whole could not be used; a list whose matches all have
// mistakes gives an empty list instead. The matches keep the order of the text.
std::optional<SkillMatchList> ReadMatchList(std::string_view text, const std::string& file, MatchListProblems& problems) {
    Json json;
    try {
        json = Json::parse(text);
    } catch (const Json::exception& wrong) { // the message contains the line and the column
        problems.push_back(file + ": " + wrong.what());
        return {};
    }
    if (!json.is_array()) {
        problems.push_back(file + ": a list of matches expected, [ { ... }, { ... } ]");
        return {};
    }
    SkillMatchList matches;
    std::set<std::string> ids;
    const auto& fields = TypeOf<SkillMatchData>().Fields;
    for (size_t index = 0; index < json.size(); ++index) {
        const Json& item = json[index];
        const auto match = std::make_shared<SkillMatchData>();
        const auto id = item.is_object() ? item.find("MatchId") : item.end();
        // The name is taken from the raw JSON before the match is read, so that a match which
        // can't be read can still be named. Without a usable id it is called by its position,
        // counted from 1.
        const std::string name = item.is_object() && id != item.end() && id->is_string()
                                     ? "match \"" + id->get<std::string>() + "\""
                                     : "match " + std::to_string(index + 1);
        std::vector<std::string> wrong;
        std::string error;
        // If reading fails, `ProblemsOf` is skipped, as its messages would be about fields that
        // may never have been filled.
        if (!ReadJson(item.dump(), *match, &error))
            wrong.push_back(error);
        else
            wrong = ProblemsOf(*match);
        // The id is only recorded if the match has no other mistake. Of two correct matches with
        // the same id the first is kept, but a faulty one doesn't block a correct one after it.
        if (wrong.empty() && !ids.insert(match->MatchId).second) wrong.push_back("MatchId: another match has it");
        // This must stay ahead of the search for unknown keys: a misspelt or surplus key is
        // reported, but doesn't by itself keep the match out of the list.
        if (wrong.empty()) matches.push_back(match);
        if (item.is_object())
            for (const auto& [key, value] : item.items())
                if (std::ranges::find(fields, key, &ReflectedFieldInfo::Name) == fields.end())
                    wrong.push_back(key + ": a match has no such field; it is not read");
        for (const std::string& problem : wrong) problems.push_back(file + ", " + name + ", " + problem);
    }
    return matches;
}
