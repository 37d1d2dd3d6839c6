#include "foundation/DebugUtils.h"
#include "netmatch/BattingTeamController.h"
#include "netmatch/BowlingTeamController.h"
#include "netmatch/CameraSystem.h"
#include "netmatch/MatchController.h"
#include "netmatch/MatchSounds.h"
#include "netmatch/NetworkObjects.h"
#include "netmatch/PlayerStates.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/RemoteCalls.h"
#include "netmatch/UserControllers.h"

namespace tAvmo::CricketGame::Match {
using Entities::PlayerEntity, Entities::States::BatsmanRunState;

namespace {
float DistanceFromMiddleToCrease() { return ProjectInstaller::Get().Pitch->CreateToCrease() / 2; }
} // namespace

// --- The delivery

void MatchController::RPC_OnDoBowling(float bounceX, float bounceZ, float releaseOnCrease, float dragSpeed, float dragOffset,
                                      int precisionPercent) {
    const auto share = [](float value) { return std::clamp(value, 0.0f, 1.0f); };
    HasBowlerTimedOut = false;
    DoBowling({{share(bounceX), share(bounceZ)},
               share(releaseOnCrease),
               share(dragSpeed),
               std::clamp(dragOffset, -1.0f, 1.0f),
               static_cast<uint16_t>(std::clamp(precisionPercent, 0, 100)),
               GameLogic::BowlingPrecisionRegion::Perfect});
}
void MatchController::RPC_OnFielderPresetChanged(const std::string& presetKey) {
    if (IsMatchRunning && BallPhase == Phase::WaitingForBowler)
        m_BowlingTeamController->ApplyFieldPreset(presetKey, *m_BattingTeamController->Striker);
}
void MatchController::SetNoBall(bool hasOverstepped) {
    if (BallPhase == Phase::WaitingForBowler) isNoBall = hasOverstepped;
}
void MatchController::DoBowling(const GameLogic::BowlerInput& input) {
    if (!IsMatchRunning || BallPhase != Phase::WaitingForBowler ||
        input.PrecisionRegion == GameLogic::BowlingPrecisionRegion::Cancel)
        return;
    BallPhase = Phase::RunUp;
    Stop(m_BowlingTimeLimitCoroutine);
    m_Score = 0;
    m_Ball->SetVisible(true);
    m_Ball->AttachTo(m_BowlingTeamController->Bowler());
    m_BowlingTeamController->DoBowling(input, m_BattingTeamController->StrikerPosition());
    m_BattingTeamController->OnBowlerStartedRunUp();
    m_CurrentInnings->NewBall(m_BattingTeamController->Striker->PlayerData, input);
    m_BattingUserController->SetShotInputEnabled(true);
    m_BattingUserController->SetRunInputEnabled(false);
}

void MatchController::OnBowlerReleasedBall(const BowlerReleasedBallSignal& signal) {
    const auto& given = ProjectInstaller::Get();
    const auto bowler = m_BowlingTeamController->Bowler();
    const auto skills = given.Bowling->ApplyPrecision(bowler->PlayerAttributes, signal.Input);
    BallPhase = Phase::Bowled;
    HasBallHitPad = false;
    m_BattingUserController->OnBallReleased();
    const float speed = given.Bowling->CalcLaunchSpeed(skills, signal.Input);
    m_LastBallSpeed = static_cast<int>(std::lround(speed * 3.6f));
    m_Ball->LaunchBounceAtAndSpin(
        signal.BallReleasePosition, given.Pitch->NormalizedToPointOnPitch(signal.Input.NormalizedBounceOnPitch_xz), speed,
        given.Bowling->CalcSpinAngleFromSwingAttribute(skills, signal.Input, bowler->PlayerData.BowlerType));
    m_BowlingTeamController->SetKeeperToInterceptBall(*m_Ball);
    if (isNoBall) {
        m_CurrentInnings->SetLastBallIsNoBall();
        AnnounceDecision(Decision::NoBall);
    }
    if (!isNoBall && given.Bowling->IsWide(m_Ball->Trajectory, m_BattingTeamController->Striker)) {
        DebugUtils::Log("Wide ball was bowled");
        m_CurrentInnings->SetLastBallIsWide();
        AnnounceDecision(Decision::Wide);
    } else
        m_CheckBowledOutCoroutine = Run(CheckBowledOrLegBefore());
}

// Checks the pad when the ball reaches the striker and, if the ball misses the pad, later the stumps.
Routine MatchController::CheckBowledOrLegBefore() {
    const Bounds stumps = ProjectInstaller::Get().Pitch->StumpsBoundsFar();
    const Vec3 least = stumps.Centre - stumps.Size / 2.0f, most = stumps.Centre + stumps.Size / 2.0f,
               striker = m_BattingTeamController->StrikerPosition();
    const auto isInside = [least, most](Vec3 point) {
        return point.x > least.x && point.x < most.x && point.y > least.y && point.y < most.y;
    };
    const auto isShortOf = [ball = m_Ball](float z) {
        return ball && ball->CurrentPosition().z < z && ball->PreviousPosition.z < z;
    };
    co_await Until([isShortOf, striker] { return !isShortOf(striker.z); });
    const auto touches = [striker](Vec3 ball) { return std::abs(ball.x - striker.x) < 0.3f; };
    if (touches(m_Ball->CurrentPosition()) && touches(m_Ball->PreviousPosition)) {
        const auto& arc = m_Ball->TrajectorySampler.CurrentState();
        const float until =
            m_Ball->TrajectorySampler.ElapsedSecondsInState + (stumps.Centre.z - striker.z) / arc.InitialVelocity.z;
        HasBallHitPad = true;
        OnBallHitsPad(!isNoBall && isInside(arc.CalcPosition(until)));
        co_return;
    }
    co_await Until([isShortOf, stumps] { return !isShortOf(stumps.Centre.z); });
    const Vec3 from = m_Ball->PreviousPosition, to = m_Ball->CurrentPosition();
    const float part = to.z > from.z ? (stumps.Centre.z - from.z) / (to.z - from.z) : 0;
    if (!isNoBall && isInside(from + (to - from) * part)) OnBowledOut();
}

void MatchController::OnBallHitsPad(bool isOut) {
    m_LastBallInfo = "0";
    m_Score = 0;
    DebugUtils::Log(isOut ? "LBW" : "Not LBW");
    if (isOut) {
        AnnounceDecision(Decision::LegBefore);
        m_CurrentInnings->SetLastBallBowledOut(m_BattingTeamController->Striker->PlayerData.ID);
        Run(ReplaceStrikerAfter(2));
    }
    m_Ball->AttachTo(m_BowlingTeamController->Bowler());
    EndBall(2);
}
// The delivery goes on after this, until the wicketkeeper catches the ball behind the stumps.
void MatchController::OnBowledOut() {
    DebugUtils::Log("Striker bowled out.");
    AnnounceDecision(Decision::Bowled);
    m_CurrentInnings->SetLastBallBowledOut(m_BattingTeamController->Striker->PlayerData.ID);
    Run(ReplaceStrikerAfter(2));
}

// --- The stroke

void MatchController::RPC_OnShot(int isGroundShot, float direction) {
    if (!IsMatchRunning || BallPhase != Phase::Bowled || HasBallHitPad || m_LastBallInfo == "W") return;
    DebugUtils::Log("Shot with the ball at z=" + std::to_string(m_Ball->CurrentPosition().z));
    m_BattingUserController->SetShotInputEnabled(false);
    if (m_CurrentInnings->LastBallSummary().IsWide) return;
    if (!m_BattingTeamController->TryBatHit(direction, isGroundShot == 1, *m_Ball)) return;
    BallPhase = Phase::Hit;
    m_BattingUserController->SetRunInputEnabled(true);
    Stop(m_CheckBowledOutCoroutine);
}

void MatchController::OnBatHitHappened(const BallBatHitHappenedSignal& signal) {
    m_BowlingTeamController->OnBatHitHappened(*m_Ball, signal.BatHitTime);
    m_CheckBoundaryCrossedCoroutine = Run(WaitForBoundaryCrossing());
    m_Score = 0;
    m_LastBallInfo = "0";
    RemoteCalls::Call(RelayTarget::All, "RPC_OnBatHitHappened", signal.BallVelocity);
}
void MatchController::RPC_OnBatHitHappened(Vec3 velocity) {
    NetworkObjects::Instance->CallAfterInterpolationDelay([this, velocity] {
        MatchSounds::PlayHitSound(velocity);
        m_CameraSystem->OnBallHit(velocity);
    });
    m_BowlingUserController->SetEnabled(false);
}

Routine MatchController::WaitForBoundaryCrossing() {
    const auto field = ProjectInstaller::Get().Field;
    for (;; co_await NextFrame()) {
        if (!m_Ball || m_Ball->TrajectorySampler.ReachedEnd()) co_return;
        if (m_Ball->TrajectorySampler.CurrentState().Type == GameLogic::BallTrajectoryArcType::Attached) co_return;
        if (field->IsInsideBoundary(m_Ball->PreviousPosition) && !field->IsInsideBoundary(m_Ball->CurrentPosition())) break;
    }
    OnBallCrossedBoundary();
}
void MatchController::OnBallCrossedBoundary() {
    m_BowlingTeamController->SetFieldersToStopIntercepting();
    Stop(m_CheckForRunCompletedCoroutine);
    // Runs taken before the ball crosses the boundary do not count: after an odd number, the batsmen change back.
    if (m_Score % 2) m_BattingTeamController->SwapBatsmen();
    m_Score = 4;
    AnnounceDecision(Decision::Four);
    EndBall(2);
}

// --- Runs

void MatchController::RPC_OnRun() {
    if (!IsMatchRunning || BallPhase != Phase::Hit || m_CheckForRunCompletedCoroutine) return;
    m_BattingTeamController->DoSingleRun();
    m_CheckForRunCompletedCoroutine = Run(AwardRunWhenCompleted());
}
void MatchController::RPC_OnCancelRun() {
    if (!IsMatchRunning || BallPhase != Phase::Hit || !m_CheckForRunCompletedCoroutine) return;
    Stop(m_CheckForRunCompletedCoroutine);
    m_BattingTeamController->TurnBatsmenBack();
}
Routine MatchController::AwardRunWhenCompleted() {
    const float crease = DistanceFromMiddleToCrease();
    const auto hasArrived = [crease](const Ref<PlayerEntity>& batsman) {
        const auto run = batsman ? batsman->CurrentStateAs<BatsmanRunState>() : nullptr;
        return run && run->HasReachedCrease(crease);
    };
    co_await Until([this, hasArrived] {
        return hasArrived(m_BattingTeamController->Striker) && hasArrived(m_BattingTeamController->NonStriker);
    });
    m_BattingTeamController->SwapBatsmen();
    m_BattingUserController->OnRunCompleted();
    m_Score = std::min(m_Score + 1, 4);
    m_LastBallInfo = std::to_string(m_Score);
    DebugUtils::Log("Single run completed");
    // The target is passed, and the match is won: nothing that happens later counts.
    if (m_Inning == 2 && m_CurrentInnings->RunScored + m_Score > m_Target) {
        Stop(m_CheckBoundaryCrossedCoroutine);
        EndBall(2);
    }
}

// --- The field

void MatchController::OnBallCaughtByFielder(const FielderCaughtBallSignal& signal) {
    m_Ball->AttachTo(signal.Fielder);
    if (BallPhase == Phase::Hit && signal.CatchArc.Type == GameLogic::BallTrajectoryArcType::BatHit && !isNoBall) {
        auto& batting = *m_BattingTeamController;
        // the batsman who hit the ball is out, even if the batsmen have changed ends since
        if (signal.Striker) m_CurrentInnings->SetLastBallCaughtOut(signal.Striker->PlayerData.ID);
        AnnounceDecision(Decision::Caught);
        Stop(m_CheckForRunCompletedCoroutine);
        m_BattingUserController->SetRunInputEnabled(false);
        BallPhase = Phase::Dead;
        if (signal.Striker == batting.Striker)
            batting.ChangeStrikerToNextInLineup();
        else if (signal.Striker == batting.NonStriker)
            batting.ChangeNonStrikerToNextInLineup();
    }
    m_BowlingTeamController->SetFielderToThrowBallBack(*signal.Fielder, m_Ball);
    m_BowlingTeamController->SetFieldersToStopInterceptingExcept(signal.Fielder);
    Stop(m_CheckBoundaryCrossedCoroutine);
}

void MatchController::OnBallThrownAtStumps(const FielderThrewBallAtStumpsSignal& signal) {
    using namespace Entities::States;
    const bool isForKeeper = signal.ThrowArc.FinalPosition().z > 0;
    DebugUtils::Log(isForKeeper ? "Keeper will receive ball" : "Bowler will receive ball");
    if (isForKeeper)
        m_BowlingTeamController->Keeper()->ChangeStateTo<KeeperInterceptThrownBallState>(signal.ThrowArc);
    else
        m_BowlingTeamController->Bowler()->ChangeStateTo<BowlerInterceptThrownBallState>(signal.ThrowArc);
}
void MatchController::OnKeeperReceivedBallAfterThrow(const KeeperReceivedBallSignal&) { DecideRunOutAndEndBall(true); }
void MatchController::OnBowlerReceivedBallAfterThrow(const BowlerReceivedBallSignal&) { DecideRunOutAndEndBall(false); }
void MatchController::DecideRunOutAndEndBall(bool isAtStriker) {
    auto& batting = *m_BattingTeamController;
    // A throw can run out the batsman who is nearer to its wicket: before the batsmen cross, the one who has left this wicket;
    // afterwards, the one who runs to it.
    const bool haveCrossed = batting.StrikerPosition().z < 0;
    const auto batsman = isAtStriker != haveCrossed ? batting.Striker : batting.NonStriker;
    Stop(m_CheckForRunCompletedCoroutine); // the throw ends the ball, so a run that is not completed does not count
    if (BallPhase == Phase::Hit && batsman->CurrentStateAs<BatsmanRunState>()) {
        if (std::abs(batsman->Position().z) < DistanceFromMiddleToCrease()) {
            m_CurrentInnings->SetLastBallRunOut(batsman->PlayerData.ID);
            if (haveCrossed) batting.SwapBatsmen();
            m_Score = 0;
            AnnounceDecision(Decision::RunOut);
            if (isAtStriker)
                batting.ChangeStrikerToNextInLineup();
            else
                batting.ChangeNonStrikerToNextInLineup();
        }
    }
    m_Ball->AttachTo(isAtStriker ? m_BowlingTeamController->Keeper() : m_BowlingTeamController->Bowler());
    EndBall(5);
}

void MatchController::OnKeeperCaughtBall(const KeeperCaughtBallSignal&) {
    if (HasBallHitPad || BallPhase != Phase::Bowled) return;
    DebugUtils::Log("Keeper caught the ball!");
    m_Ball->AttachTo(m_BowlingTeamController->Keeper());
    m_Score = 0;
    if (m_LastBallInfo != "WB" && m_LastBallInfo != "W") m_LastBallInfo = "0";
    EndBall(2);
}

// --- The end of a ball

void MatchController::EndBall(float secondsUntilNext) {
    if (m_NextBallCoroutine) return;
    BallPhase = Phase::Dead;
    m_BattingUserController->SetShotInputEnabled(false);
    m_BattingUserController->SetRunInputEnabled(false);
    m_NextBallCoroutine = Run(ProceedToNextBallAfter(secondsUntilNext));
}
Routine MatchController::ReplaceStrikerAfter(float seconds) {
    co_await Seconds(seconds);
    m_BattingTeamController->ChangeStrikerToNextInLineup();
}
Routine MatchController::ProceedToNextBallAfter(float seconds) {
    co_await Seconds(seconds);
    m_NextBallCoroutine = {};
    ProceedToNextBall();
}
void MatchController::StopBallOutcomeChecks() {
    for (auto* check : {&m_CheckBowledOutCoroutine, &m_CheckBoundaryCrossedCoroutine, &m_CheckForRunCompletedCoroutine})
        Stop(std::exchange(*check, {}));
}
} // namespace tAvmo::CricketGame::Match
