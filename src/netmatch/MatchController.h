// One match between two devices. Who bats is the room's master: there ball and players move and every outcome is decided; the
// other device is told. Between the innings the sides change, and with them the master.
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
    struct Side {
        std::string Name;
        int Id = 0, Score = 0, Wickets = 0;
    };
    Ref<CameraSystem> m_CameraSystem;
    Ref<BowlingUserController> m_BowlingUserController;
    Ref<Bowling::BowlingTeamController> m_BowlingTeamController;
    Ref<BattingUserController> m_BattingUserController;
    Ref<Batting::BattingTeamController> m_BattingTeamController;

    bool IsLocalClientMasterAndBatting() const;
    bool IsPlayed() const { return IsOn; }
    struct Played {
        InningsSummary Summary;
        bool HasBatted = false; // the local player
    };
    const std::vector<Played>& Innings() const { return m_Innings; } // that are over
    void Leave() { End(""); }
    int Inning() const { return m_Inning; }
    const Side& TeamOne() const { return m_TeamOne; } // bats first
    const Side& TeamTwo() const { return m_TeamTwo; }
    Ref<Entities::BallEntity> Ball() const { return m_Ball; }
    enum class Decision { Wide, Four, Bowled, LegBefore, Caught, RunOut, NoBall };
    static constexpr float SecondsToBowl = 30, SecondsWarned = 10; // then the ball is bowled for him, and next time he loses

protected:
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    enum class Phase { Waits, RunUp, Bowled, Hit, Dead }; // of a ball
    static constexpr float MostSecondsToTakeOver = 15;
    static constexpr int SecondsAway = 8, SecondsRemembered = 20; // a device that stands still for so long has been given up

    // From the toss to the first ball: MatchController.cpp
    void Begin();
    void End(std::string reason);
    void NoteAbsence();
    void OnCoinTossResult(const CoinTossResultSignal& signal);
    void AssignRoles(bool isLocalBatting);
    void RPC_SetRole(bool isBatting);
    void RPC_TakeOverForBatting();
    Routine TakeOver();
    void RPC_CoinTossDone();
    void BeginInnings(const Data::TeamData& bowlingTeam, const Data::TeamData& battingTeam);
    void GiveBallToBowler();
    void SetUpScore(const Data::TeamData& bowlingTeam, const Data::TeamData& battingTeam);
    void ShowNames();
    void SwitchMasterClientAfterInningsIsConcluded();
    void DestroyTeams();
    void RPC_OnNewBall();
    Routine BowlInTime();
    void RPC_OnBowlingTakesLong(int secondsLeft);
    void RPC_OnBowlerIsAway();

    // One delivery and what comes of it: MatchController_Delivery.cpp
    void RPC_OnDoBowling(float bounceX, float bounceZ, float releaseOnCrease, float dragSpeed, float dragOffset,
                         int precisionPercent);
    void RPC_OnFielderPresetChanged(const std::string& presetKey);
    void SetNoBall(bool hasOverstepped);
    void DoBowling(const GameLogic::BowlerInput& input);
    void OnBowlerReleasedBall(const BowlerReleasedBallSignal& signal);
    Routine CheckBowledOut();
    void OnBallHitsPad(bool isOut);
    void OnBowledOut();
    void RPC_OnShot(int isGroundShot, float direction);
    void OnBatHitHappened(const BallBatHitHappenedSignal& signal);
    void RPC_OnBatHitHappened(Vec3 velocity);
    Routine CheckBoundaryCrossed();
    void OnBallCrossedBoundary();
    void RPC_OnRun();
    void RPC_OnCancelRun();
    Routine CheckForRunCompleted();
    void OnBallCaughtByFielder(const FielderCaughtBallSignal& signal);
    void OnBallThrownAtStumps(const FielderThrewBallAtStumpsSignal& signal);
    void OnKeeperReceivedBallAfterThrow(const KeeperReceivedBallSignal&);
    void OnBowlerReceivedBallAfterThrow(const BowlerReceivedBallSignal&);
    void TakeThrow(bool isAtStriker);
    void OnKeeperCaughtBall(const KeeperCaughtBallSignal&);
    void EndBall(float secondsUntilNext);
    Routine ReplaceStrikerAfter(float seconds);
    Routine ProceedAfter(float seconds);
    void StopChecks();

    // The next ball, and the end of an innings: MatchController_NextBall.cpp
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
    void Decide(Decision decision); // and tell both
    void ShowUmpireDecisionRPC(Decision decision);
    void ShowInningsSummary(const InningsSummary& summary);
    void RPC_ShowInningsSummary(const std::string& json);
    void ShowOverSummary(const std::vector<InningsData::BallSummary>& over, const Data::PlayerData& nextBowler);
    void RPC_ShowOverSummary(const std::string& json, const std::string& nextBowler);

    MPFullHUDPanel& Score() const;
    std::optional<InningsData> m_CurrentInnings;
    int m_Score = 0, m_Target = 0, m_Inning = 1; // the score is that of this ball
    std::string m_LastBallInfo = "0";
    Side m_TeamOne, m_TeamTwo;
    std::vector<Played> m_Innings;
    bool IsOn = false, HasHitPad = false, isNoBall = false, HasBowlerSlept = false;
    int m_LastSpeed = 0;     // km/h
    DateTime SeenAt, BackAt; // this device, after it stood still
    Phase BallPhase = Phase::Dead;
    Ref<Entities::BallEntity> m_Ball;
    RoutineHandle m_CheckBowledOutCoroutine, m_CheckBoundaryCrossedCoroutine, m_CheckForRunCompletedCoroutine, m_NextBall,
        m_TakeOver, m_BowlInTime;
};
} // namespace tAvmo::CricketGame::Match
