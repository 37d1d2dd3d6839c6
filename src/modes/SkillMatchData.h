// The matches of a series: its match list, which is a JSON text written by hand, and the user's progress in it.
//
//   [ { "MatchId": "three-to-win", "UserTeamId": 40009, "OpponentTeamId": 40011, "Inning": "SecondInning_UserBatting", ... } ]
//
// A match only lists the fields that it needs; a missing number is not the same as 0. The fields called `...Order` are positions
// in the team's batting order, beginning with 1. `ReadMatchList` reports mistakes with the name of the match and the field.
#pragma once
#include "match/COvers.h"
#include "platform/core/Time.h"

enum class CBowlingData_EBowlingSide;
enum class CGameSettings_EGameScenes;
enum class CGameSettings_EWicketType;
enum class CGameSettings_eBallPitchingRegion;
enum class CInGameState_StateEvents;
enum class CPlayerModel_EPlayerHandness;
enum class CQBTeam_ETeamDifficulty;
enum class DayMode;
enum class PitchType;

enum class MatchType { SkillMatch, CompleteMatch }; // a skill match starts from a given score and has extra conditions
enum class eSkillMatchInning {
    FirstInning_UserBatting,
    FirstInning_UserBowling,
    SecondInning_UserBatting,
    SecondInning_UserBowling
};
enum class eCheckWicketsFor { None, User, Opponent };

struct SkillMatchData {
    using Short = std::optional<int16_t>;
    using Number = std::optional<int>;

    std::string MatchId, MatchTitle, MatchDescription, MatchObjective, MatchCustomObjectives;
    ::MatchType MatchType{};
    int UserTeamId = 0, OpponentTeamId = 0;
    std::optional<eSkillMatchInning> Inning;
    Short DisplayOrder; // position in the match list; matches without a number come first
    int16_t TotalOvers = 0;
    Short PowerPlayOvers;

    // The score and the players at the start of the match
    Short OversFacedByUser, UserScore, UserWickets;
    Short UserStrikerOrder, UserStrikerCurrentScore, UserNonStrikerOrder, UserNonStrikerCurrentScore, UserBowlerOrder;
    Short OversFacedByOpponent, OpponentScore, OpponentWickets, OpponentStrikerOrder, OpponentNonStrikerOrder;
    std::string OpponentBowlingOrder; // batting positions of the AI's bowlers for successive overs, such as "9,11,8"; repeated

    // The conditions that decide the match; see CheckCondition.h
    Short NumOfWicketsToTake; // no condition uses this number
    eCheckWicketsFor CheckWicketsFor{};
    Short NumOfWicketsToCheck, BallLimitForCheckingWickets;
    Short NumOfWideBallsToCheck, BallLimitToCheckWideBalls;
    Short NumOfNoBallsToCheck; // no condition uses this number
    bool CheckUserPartnership = false;
    Short TargetScoreForPartnership, BallsLimitForPartnership;
    Short NumOfFourToCheck, BallsLimitToCheckFours, NumOfSixToCheck, BallsLimitToCheckSix;
    bool CheckStrikerTargetScore = false;
    Short StrikerTargetScore, BallsLimitForStrikerTargetScore;
    std::string FieldingPresetList; // fields of the AI's team, such as "A,A,D,S": a letter for each over; A is a power play
    Short UserBattingRunsToScore, BallsLimitForRunsToScore;
    Number OpponentPlayerIDToCheckWicket;
    Short BallsLimitForOpponentPredifendBatsmanWicket;

    // The scorecards so far: "[id, runs, balls, NOT_OUT] & [id, runs, balls, CATCH, bowler, fielder]" in batting order, and
    // "[id, runs, balls, wickets, no-balls, wides] & ..." in bowling order
    std::string UserBattingScore, AIBattingScore, UserBowlingScore, AIBowlingScore;

    std::optional<CGameSettings_EGameScenes> m_GameScene;
    Number SoftCurrencyBet, SoftCurrencyReward; // entry fee and reward in coins
    std::optional<::PitchType> PitchType;
    std::optional<::DayMode> DayMode;
    std::string AIFieldingIds, AIBowlerBowlingSideSequence, PlayerNameIds;
    Number CashCurrencyBet, CashCurrencyReward;
    Number UserTargetRunRate, UserTargetRunRateOverLimit;
    std::string MatchIcon, ExtraParameter1, ExtraParameter2, ExtraParameter3;
    int64_t StartTimeUTC = 0, EndTimeUTC = 0; // first and last second at which the match is available
    bool IsAvailable(DateTime now) const { return StartTimeUTC <= now.Seconds && now.Seconds <= EndTimeUTC; }

    bool IsUserBatting() const;
    bool DoesStartInSecondInnings() const;
};
using SkillMatchList = std::vector<std::shared_ptr<SkillMatchData>>;

struct ModeProgressData { // the user's progress in one match of a series
    std::string m_MatchId;
    bool m_Unlocked = false, m_Completed = false;
};
struct StateToTransitOnBasedOnFailCount { // the page that follows when the user has lost `m_FailCount` times
    int m_FailCount = 0;
    CInGameState_StateEvents m_StateToTransit{};
};

struct CompleteMatchConfig { // settings for a complete match of the career
    bool m_SelectOpponentFromDifficulty = true;
    CQBTeam_ETeamDifficulty m_OpponentDifficulty{};
    int m_OpponentTeamId = 0;
    COvers m_OversConfig;
    std::string m_MatchTitle, m_MatchDescription, m_MatchObjective;
};

// How many balls a bowling drill demands from each side of the wicket, of each type of spin, and of each length.
struct BowlingSideToCheck {
    CBowlingData_EBowlingSide m_BowlingSide{};
    CPlayerModel_EPlayerHandness m_BatsmanHandness{};
    int16_t m_TargetCount = 0;
};
enum class BasicBowlingTrainingData_EBowlerSpinType { LegSpin, OffSpin };
struct SpinTypeToCheck {
    BasicBowlingTrainingData_EBowlerSpinType m_SpinType{};
    int16_t m_TargetCount = 0;
};
struct PitchRegionToCheck {
    CGameSettings_eBallPitchingRegion m_PitchRegion{};
    int16_t m_TargetCount = 0;
    CPlayerModel_EPlayerHandness m_BatsmanHandness{};
};

// Values that are packed into the text fields of SkillMatchData
struct ScriptedBatsmanScore {
    int Id = 0;
    int16_t Runs = 0, Balls = 0;
    CGameSettings_EWicketType Wicket{};
    int Bowler = -1, Fielder = -1; // ids of the players who got the batsman out; -1 if there is none
};
struct ScriptedBowlerFigures {
    int Id = 0;
    int16_t Runs = 0, Balls = 0, Wickets = 0, NoBalls = 0, Wides = 0;
};
// These functions throw std::runtime_error if the text has a mistake. The message quotes the invalid entry.
namespace SkillMatchTexts {
// keeps empty entries: "a,,b" has three; an empty text has none
std::vector<std::string> Split(std::string_view text, char separator = ',');
std::vector<int> Numbers(std::string_view text);
std::vector<CBowlingData_EBowlingSide> Sides(std::string_view text);
std::vector<ScriptedBatsmanScore> Batsmen(std::string_view text);
std::vector<ScriptedBowlerFigures> Bowlers(std::string_view text);
} // namespace SkillMatchTexts

// Messages about mistakes, such as "LiveChallengeMatchData, match \"x\", UserStrikerOrder: ...".
using MatchListProblems = std::vector<std::string>;
// Returns the matches that can be played, without those that have mistakes. Returns nothing if the text is not a list.
std::optional<SkillMatchList> ReadMatchList(std::string_view json, const std::string& file, MatchListProblems& problems);
// Returns "field: mistake" for each mistake that the match's own data shows. SkillMatchConfig::ProblemsWithTeams checks the
// players.
std::vector<std::string> ProblemsOf(const SkillMatchData& match);
