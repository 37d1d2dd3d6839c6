// A match of one over per side between two devices. The device of the user who bats is the room's master: it simulates the ball
// and the players and decides every outcome, and the other device shows them. After the first innings, the other device becomes
// the master.
#pragma once
#include "netmatch/BallEntity.h"
#include "netmatch/InningsData.h"
#include "netmatch/Signals.h"

namespace tAvmo::CricketGame {
class CameraSystem;
class MPFullHUDPanel;
} // namespace tAvmo::CricketGame

namespace tAvmo::CricketGame::Match {
class BattingUserController;
class BowlingUserController;
namespace Batting {
class BattingTeamController;
}
namespace Bowling {
class BowlingTeamController;
}

class MatchController : public Behaviour {
public:
    struct TeamScore {
        std::string Name;
        int Id = 0, Score = 0, Wickets = 0;
    };
    Ref<CameraSystem> m_CameraSystem;
    Ref<BowlingUserController> m_BowlingUserController;
    Ref<Bowling::BowlingTeamController> m_BowlingTeamController;
    Ref<BattingUserController> m_BattingUserController;
    Ref<Batting::BattingTeamController> m_BattingTeamController;

    bool IsLocalClientMasterAndBatting() const;
    bool IsInProgress() const { return IsMatchRunning; }
    struct PlayedInnings {
        InningsSummary Summary;
        bool WasUserBatting = false;
    };
    const std::vector<PlayedInnings>& Innings() const { return m_Innings; }
    void Leave() { EndMatch(""); }
    int Inning() const { return m_Inning; }
    const TeamScore& TeamBattingFirst() const { return m_TeamBattingFirst; }
    const TeamScore& TeamBattingSecond() const { return m_TeamBattingSecond; }
    Ref<Entities::BallEntity> Ball() const { return m_Ball; }
    enum class Decision { Wide, Four, Bowled, LegBefore, Caught, RunOut, NoBall };
    // The bowler must bowl within `SecondsToBowl`, and is warned in the last `SecondsLeftAtWarning` of them. After that, the ball
    // is bowled automatically. The second time in a row, the user who bowls loses the match.
    static constexpr float SecondsToBowl = 30, SecondsLeftAtWarning = 10;

protected:
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    enum class Phase { WaitingForBowler, RunUp, Bowled, Hit, Dead }; // stages of one delivery
    static constexpr float MaxWaitForMasterRole = 15;
    // When a device is paused for `MinLongSuspensionSeconds`, the opponent's device ends the match. If the match ends within
    // `RecentSuspensionPeriod` after such a pause, the user is told that the pause was the reason.
    static constexpr int MinLongSuspensionSeconds = 8, RecentSuspensionPeriod = 20;

    // From the toss to the first ball, and the time limit for bowling
    void StartMatch();
    void EndMatch(std::string reason);
    void RecordEndOfLongSuspension();
    void OnCoinTossResult(const CoinTossResultSignal& signal);
    void AssignRoles(bool isLocalBatting);
    void RPC_SetRole(bool isBatting);
    void RPC_TakeOverForBatting();
    Routine TakeOverMasterRoleToBat();
    void RPC_CoinTossDone();
    void BeginInnings(const Data::TeamData& bowlingTeam, const Data::TeamData& battingTeam);
    void GiveBallToBowler();
    void SetUpScoreDisplay(const Data::TeamData& bowlingTeam, const Data::TeamData& battingTeam);
    void ShowBowlerAndBatsmenNames();
    void SwitchMasterClientAfterInningsIsConcluded();
    void DestroyTeams();
    void RPC_OnNewBall();
    Routine BowlOrEndMatchAfterTimeout();
    void RPC_OnBowlingTakesLong(int secondsLeft); // 0: time is up, and the ball is bowled automatically
    void RPC_OnBowlerIsAway();                    // the bowler's time has run out twice in a row: the match ends

    // One delivery and its outcome, in MatchController_Delivery.cpp
    void RPC_OnDoBowling(float bounceX, float bounceZ, float releaseOnCrease, float dragSpeed, float dragOffset,
                         int precisionPercent);
    void RPC_OnFielderPresetChanged(const std::string& presetKey);
    void SetNoBall(bool hasOverstepped);
    void DoBowling(const GameLogic::BowlerInput& input);
    void OnBowlerReleasedBall(const BowlerReleasedBallSignal& signal);
    Routine CheckBowledOrLegBefore();
    void OnBallHitsPad(bool isOut);
    void OnBowledOut();
    void RPC_OnShot(int isGroundShot, float direction);
    void OnBatHitHappened(const BallBatHitHappenedSignal& signal);
    void RPC_OnBatHitHappened(Vec3 velocity);
    Routine WaitForBoundaryCrossing();
    void OnBallCrossedBoundary();
    void RPC_OnRun();
    void RPC_OnCancelRun();
    Routine AwardRunWhenCompleted();
    void OnBallCaughtByFielder(const FielderCaughtBallSignal& signal);
    void OnBallThrownAtStumps(const FielderThrewBallAtStumpsSignal& signal);
    void OnKeeperReceivedBallAfterThrow(const KeeperReceivedBallSignal&);
    void OnBowlerReceivedBallAfterThrow(const BowlerReceivedBallSignal&);
    void DecideRunOutAndEndBall(bool isAtStriker);
    void OnKeeperCaughtBall(const KeeperCaughtBallSignal&);
    void EndBall(float secondsUntilNext);
    Routine ReplaceStrikerAfter(float seconds);
    Routine ProceedToNextBallAfter(float seconds);
    void StopBallOutcomeChecks();

    // The next ball, the end of an innings, and all messages to the users, in MatchController_NextBall.cpp
    void ProceedToNextBall();
    void EndInnings();
    void OnScoreUpdated(int before, int now);
    void RPC_OnScoreUpdated(int before, int now);
    void ChangeInningNumber();
    void SetTargetScore(int target) { m_Target = target; }
    void SetTeamData(const std::string& nameOne, int idOne, const std::string& nameTwo, int idTwo);
    void SetFirstTeamScore(int runs, int wickets);
    void SetSecondTeamScore(int runs, int wickets);
    void ShowResultPage();
    // Shows the umpire's decision on both devices, and stores what the score display shows for this ball, such as "W".
    void AnnounceDecision(Decision decision);
    void ShowUmpireDecisionRPC(Decision decision);
    void ShowInningsSummary(const InningsSummary& summary);
    void RPC_ShowInningsSummary(const std::string& json);
    void ShowOverSummary(const std::vector<InningsData::BallSummary>& over, const Data::PlayerData& nextBowler);
    void RPC_ShowOverSummary(const std::string& json, const std::string& nextBowler);

    MPFullHUDPanel& ScoreDisplay() const;
    std::optional<InningsData> m_CurrentInnings;
    // `m_Score` counts the runs of the current ball, `m_Target` is the first team's total
    int m_Score = 0, m_Target = 0, m_Inning = 1;
    std::string m_LastBallInfo = "0";
    TeamScore m_TeamBattingFirst, m_TeamBattingSecond;
    std::vector<PlayedInnings> m_Innings;
    bool IsMatchRunning = false, HasBallHitPad = false, isNoBall = false, HasBowlerTimedOut = false;
    int m_LastBallSpeed = 0; // in km/h
    // The time of the last update, and the time at which this device resumed after a long pause.
    DateTime LastUpdateTime, LongSuspensionEndTime;
    Phase BallPhase = Phase::Dead;
    Ref<Entities::BallEntity> m_Ball;
    RoutineHandle m_CheckBowledOutCoroutine, m_CheckBoundaryCrossedCoroutine, m_CheckForRunCompletedCoroutine,
        m_NextBallCoroutine, m_TakeOverMasterRoleCoroutine, m_BowlingTimeLimitCoroutine;
};
} // namespace tAvmo::CricketGame::Match
