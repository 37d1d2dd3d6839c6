// The matches that a series offers: its match list, a JSON text that people write, and what the player has made of it.
//
//   [ { "MatchId": "three-to-win", "UserTeamId": 40009, "OpponentTeamId": 40011, "Inning": "SecondInning_UserBatting", ... } ]
//
// Only what a match needs stands in its record; an absent number is not 0. Orders are places in the batting order of the side,
// from 1. `ReadMatchList` tells who made a mistake where it is.
#pragma once
#include "match/COvers.h"

enum class CBowlingData_EBowlingSide;
enum class CGameSettings_EGameScenes;
enum class CGameSettings_EWicketType;
enum class CGameSettings_eBallPitchingRegion;
enum class CInGameState_StateEvents;
enum class CPlayerModel_EPlayerHandness;
enum class CQBTeam_ETeamDifficulty;
enum class DayMode;
enum class PitchType;

enum class MatchType { SkillMatch, CompleteMatch }; // a situation to master, or a whole match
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
    Short DisplayOrder; // of the match in its list; those without one come first
    int16_t TotalOvers = 0;
    Short PowerPlayOvers;

    // Where it stands
    Short OversFacedByUser, UserScore, UserWickets;
    Short UserStrikerOrder, UserStrikerCurrentScore, UserNonStrikerOrder, UserNonStrikerCurrentScore, UserBowlerOrder;
    Short OversFacedByOpponent, OpponentScore, OpponentWickets, OpponentStrikerOrder, OpponentNonStrikerOrder;
    std::string OpponentBowlingOrder; // "9,11,8": one an over, again and again

    // What decides it; see CheckCondition.h
    Short NumOfWicketsToTake; // read by nobody
    eCheckWicketsFor CheckWicketsFor{};
    Short NumOfWicketsToCheck, BallLimitForCheckingWickets;
    Short NumOfWideBallsToCheck, BallLimitToCheckWideBalls;
    Short NumOfNoBallsToCheck; // read by nobody
    bool CheckUserPartnership = false;
    Short TargetScoreForPartnership, BallsLimitForPartnership;
    Short NumOfFourToCheck, BallsLimitToCheckFours, NumOfSixToCheck, BallsLimitToCheckSix;
    bool CheckStrikerTargetScore = false;
    Short StrikerTargetScore, BallsLimitForStrikerTargetScore;
    std::string FieldingPresetList; // of the computer, a letter an over: "A,A,D,S"; A is a power play
    Short UserBattingRunsToScore, BallsLimitForRunsToScore;
    Number OpponentPlayerIDToCheckWicket;
    Short BallsLimitForOpponentPredifendBatsmanWicket;

    // The scorecards so far: "[id, runs, balls, NOT_OUT] & [id, runs, balls, CATCH, bowler, fielder]" in batting order, and
    // "[id, runs, balls, wickets, no-balls, wides] & ..." in bowling order
    std::string UserBattingScore, AIBattingScore, UserBowlingScore, AIBowlingScore;

    std::optional<CGameSettings_EGameScenes> m_GameScene;
    Number SoftCurrencyBet, SoftCurrencyReward; // coins
    std::optional<::PitchType> PitchType;
    std::optional<::DayMode> DayMode;
    std::string AIFieldingIds, AIBowlerBowlingSideSequence, PlayerNameIds;
    Number CashCurrencyBet, CashCurrencyReward;
    Number UserTargetRunRate, UserTargetRunRateOverLimit;
    std::string MatchIcon, ExtraParameter1, ExtraParameter2, ExtraParameter3;
    int64_t StartTimeUTC = 0, EndTimeUTC = 0; // both seconds belong to it

    bool IsUserBatting() const;
    bool IsSecondInnings() const;
};
using SkillMatchList = std::vector<std::shared_ptr<SkillMatchData>>;

struct ModeProgressData { // of one match of a series
    std::string m_MatchId;
    bool m_Unlocked = false, m_Completed = false;
};
struct StateToTransitOnBasedOnFailCount { // what follows the n-th failure
    int m_FailCount = 0;
    CInGameState_StateEvents m_StateToTransit{};
};

struct CompleteMatchConfig { // the whole match of a career node
    bool m_SelectOpponentFromDifficulty = true;
    CQBTeam_ETeamDifficulty m_OpponentDifficulty{};
    int m_OpponentTeamId = 0;
    COvers m_OversConfig;
    std::string m_MatchTitle, m_MatchDescription, m_MatchObjective;
};

// What a bowling drill asks for, one after the other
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

// The packed fields
struct ScriptedBatsman {
    int Id = 0;
    int16_t Runs = 0, Balls = 0;
    CGameSettings_EWicketType Wicket{};
    int Bowler = -1, Fielder = -1; // -1: nobody
};
struct ScriptedBowler {
    int Id = 0;
    int16_t Runs = 0, Balls = 0, Wickets = 0, NoBalls = 0, Wides = 0;
};
namespace SkillMatchTexts { // these throw std::runtime_error with the entry that cannot be read
std::vector<std::string> Split(std::string_view text, char separator = ','); // empty entries too; none for an empty text
std::vector<int> Numbers(std::string_view text);
std::vector<CBowlingData_EBowlingSide> Sides(std::string_view text);
std::vector<ScriptedBatsman> Batsmen(std::string_view text);
std::vector<ScriptedBowler> Bowlers(std::string_view text);
} // namespace SkillMatchTexts

// What is wrong in a match list: "LiveChallengeMatchData, match \"x\", UserStrikerOrder: ...".
using MatchListProblems = std::vector<std::string>;
// The matches of a list that can be played; one with a mistake is left out. Nothing for a text that is no list.
std::optional<SkillMatchList> ReadMatchList(std::string_view json, const std::string& file, MatchListProblems& problems);
// Each "field: what is wrong", judged by the record alone; SkillMatchConfig::ProblemsWithTeams knows the players.
std::vector<std::string> ProblemsOf(const SkillMatchData& match);
