/*
 * Moves and animates a cricketer according to the state he is in. Entering a state starts its
 * animation, and each tick of a moving state sets a position between two known points. States that
 * wait for an event fire a signal on the project's bus when their time is up, and the bowler fires
 * one at the release. No state here chooses its successor; that is left to whoever receives the
 * signals.
 */
#include "netmatch/PlayerStates.h"

#include "netmatch/ProjectInstaller.h"
#include "netmatch/Signals.h"
#include "platform/core/Describe.h"

namespace tAvmo::CricketGame::Entities::States {
namespace {
SignalBus& Signals() { return *ProjectInstaller::Get().Signals; }
Vec3 OnGround(Vec3 point) { return {point.x, 0, point.z}; }
// The second coordinate of a point in plan view becomes z: (1, 9) turns into (1, 0, 9).
Vec3 OnGround(Vec2 point) { return {point.x, 0, point.y}; }
// The state's name is only a key: the table picks the animation, and that animation's name is what
// both devices receive.
void ShowBatsmanAnimation(PlayerEntity& player, const char* state) {
    player.ShouldShowAnimation(NameOf(ProjectInstaller::Get().BatsmanAnimations->GetAnimation(state)));
}
} // namespace

// The flag is touched only when the time is up, because `&&` stops before it otherwise. With a
// duration of 0.5 s and ticks of 0.2 s, the third call, at 0.6 s, returns true and later ones
// false. A state with the default infinite duration never ends.
bool PlayerEntityState::HasJustEnded() { return m_ElapsedSeconds >= m_DurationSeconds && !std::exchange(HasReportedEnd, true); }

// --- Batsmen

void StrikerIdleState::OnEnter() { ShowBatsmanAnimation(m_PlayerEntity, Name); }
void NonStrikerIdleState::OnEnter() { ShowBatsmanAnimation(m_PlayerEntity, Name); }
void NonStrikerAlertState::OnEnter() { ShowBatsmanAnimation(m_PlayerEntity, Name); }
// Uses the key of the non-striker's idle state, so this state needs no entry of its own in the
// table.
void BatsmanIdleState::OnEnter() { ShowBatsmanAnimation(m_PlayerEntity, NonStrikerIdleState::Name); }

void StrikerAlertState::OnEnter() {
    ShowBatsmanAnimation(m_PlayerEntity, Name);
    Signals = ProjectInstaller::Get().Signals;
    // The handler holds `this`, so it must be removed in `OnExit`, before the state is destroyed.
    MoveSubscriptionId = Signals->Subscribe<ServerStrikerMoveSignal>([this](const ServerStrikerMoveSignal& signal) {
        // A step starts from where the striker is now, even in the middle of another. If a second
        // move to the right comes after 0.25 s, he is at 0.0625 m and his new target is 0.1875 m,
        // not 0.25 m.
        MoveStart = m_PlayerEntity.Position();
        MoveEnd = MoveStart + Vec3(static_cast<float>(signal.Direction) * MoveByMeters, 0, 0);
        MoveDuration = SidestepSeconds;
        ElapsedMoveTime = 0;
    });
}
void StrikerAlertState::OnExit() { Signals->Unsubscribe<ServerStrikerMoveSignal>(MoveSubscriptionId); }
void StrikerAlertState::OnTick(float deltaTime) {
    ElapsedMoveTime += deltaTime;
    // Until the first signal the duration is 0, so the test fails and nothing is divided by zero.
    if (ElapsedMoveTime < MoveDuration)
        m_PlayerEntity.Object().SetPosition(Lerp(MoveStart, MoveEnd, ElapsedMoveTime / MoveDuration));
}

BatsmanRunState::BatsmanRunState(PlayerEntity& batsman, Vec3 runToPos)
    : PlayerEntityState(batsman, glm::distance(runToPos, batsman.Position()) / m_RunSpeed), Start(batsman.Position()),
      RunToPos(runToPos) {}
void BatsmanRunState::OnEnter() {
    m_PlayerEntity.Face(RunToPos - Start);
    m_PlayerEntity.ShouldShowAnimation(Name);
}
// The batsman ends exactly at the target: if he stopped just short of the crease, he could be run out.
void BatsmanRunState::OnTick(float deltaTime) {
    PlayerEntityState::OnTick(deltaTime);
    m_PlayerEntity.Object().SetPosition(IsCompleted() ? RunToPos : Lerp(Start, RunToPos, DurationLerp()));
}
// The sign turns both ends into the same case. For a run towards z = -10, a batsman at z = -9
// counts as 9 m along, which passes a crease at 8.8; at z = 9 he counts as -9, which does not.
bool BatsmanRunState::HasReachedCrease(float crease) const {
    return IsCompleted() || m_PlayerEntity.Position().z * (RunToPos.z > 0 ? 1.0f : -1.0f) >= crease;
}

// --- The bowler

void BowlerIdleState::OnEnter() {
    m_PlayerEntity.ResetTransform(OnGround(RunUp.StartPosition), {0, 0, 1});
    m_PlayerEntity.ShouldShowAnimation(Name);
}
void BowlerBowlingState::OnEnter() {
    // He is put back at the mark, so the run-up fits its recorded path wherever he stood before.
    m_PlayerEntity.ResetTransform(OnGround(RunUp.StartPosition), {0, 0, 1});
    m_PlayerEntity.ShouldShowAnimation(NameOf(RunUp.BowlerType));
}
void BowlerBowlingState::OnTick(float deltaTime) {
    const float release = RunUp.BallReleaseTime;
    // This must come before the base class adds the tick. With a release at 1.5 s, an elapsed time
    // of 1.49 s and a tick of 0.02 s, the release lies between 1.49 and 1.51, so the signal is
    // fired in this tick and in no other.
    if (m_ElapsedSeconds < release && release <= m_ElapsedSeconds + deltaTime)
        Signals().Fire(BowlerReleasedBallSignal{RunUp.BallReleasePosition, Input});
    PlayerEntityState::OnTick(deltaTime);
    // The way has two parts with separate speeds, so that he is at the release point exactly at
    // the release time. With a release at 1.5 s and a duration of 2 s, he is halfway through the
    // second part at 1.75 s.
    const Vec2 place = m_ElapsedSeconds < release ? Lerp(RunUp.StartPosition, RunUp.ReleasePosition, m_ElapsedSeconds / release)
                                                  : Lerp(RunUp.ReleasePosition, RunUp.FinalPosition,
                                                         (m_ElapsedSeconds - release) / (RunUp.Duration - release));
    m_PlayerEntity.Object().SetPosition(OnGround(place));
}

// --- Throws

InterceptThrownBallState::InterceptThrownBallState(PlayerEntity& player, const GameLogic::BallTrajectoryArc& thrown)
    : PlayerEntityState(player, thrown.Duration), Start(player.Position()), End(OnGround(thrown.FinalPosition())) {}
// The name is written out because this base class has no `Name`; bowler and keeper share the
// animation.
void InterceptThrownBallState::OnEnter() { m_PlayerEntity.ShouldShowAnimation("InterceptThrownBallState"); }
void InterceptThrownBallState::OnTick(float deltaTime) {
    PlayerEntityState::OnTick(deltaTime);
    // For a throw of 2 s the factor 4 brings him to the end point after 0.5 s. The ball still
    // counts as received only after the full 2 s.
    m_PlayerEntity.Object().SetPosition(Lerp(Start, End, 4 * DurationLerp()));
    if (HasJustEnded()) OnBallReceived();
}
void BowlerInterceptThrownBallState::OnBallReceived() { Signals().Fire(BowlerReceivedBallSignal{}); }
void KeeperInterceptThrownBallState::OnBallReceived() { Signals().Fire(KeeperReceivedBallSignal{}); }

// --- Fielders

void FielderIdleState::OnEnter() {
    const Vec3 place = OnGround(Position);
    // A fielder within 1 cm of his place only turns, which avoids marking a teleport for no
    // visible move.
    if (glm::distance(place, m_PlayerEntity.Position()) > 0.01f)
        m_PlayerEntity.ResetTransform(place, LookTarget - place);
    else
        m_PlayerEntity.Face(LookTarget - place);
    m_PlayerEntity.ShouldShowAnimation(Name);
}

// The end point lies straight ahead of the fielder, so the direction he faces when the state is
// created decides where he walks.
FielderAlertState::FielderAlertState(PlayerEntity& fielder)
    : PlayerEntityState(fielder, m_MoveDuration), Start(fielder.Position()),
      End(Start + fielder.Object().Rotation() * Vec3(0, 0, m_MoveDistance)) {}
void FielderAlertState::OnEnter() { m_PlayerEntity.ShouldShowAnimation(Name); }
void FielderAlertState::OnTick(float deltaTime) {
    PlayerEntityState::OnTick(deltaTime);
    m_PlayerEntity.Object().SetPosition(Lerp(Start, End, DurationLerp()));
}

// Two times are kept apart: when the fielder reaches the point and when he catches the ball. With
// 2 s and 3 s, he runs for 2 s and waits below the ball for 1 s.
FielderInterceptBallState::FielderInterceptBallState(PlayerEntity& fielder, const GameLogic::FielderIntercept& result,
                                                     const GameLogic::BallTrajectory& trajectory)
    : PlayerEntityState(fielder, result.TimeToCatchSinceStart), CatchArc(trajectory[result.CatchArcIndex]),
      Start(fielder.Position()), CatchPoint(OnGround(CatchArc.CalcPosition(result.CatchTimeIntoArc))),
      SecondsToReachBall(result.TimeToReachCatchPosSinceStart) {}
void FielderInterceptBallState::OnEnter() {
    m_PlayerEntity.Face(CatchPoint - Start);
    m_PlayerEntity.ShouldShowAnimation(Name);
}
void FielderInterceptBallState::OnTick(float deltaTime) {
    PlayerEntityState::OnTick(deltaTime);
    // A time of 0 means that he need not run, and it must not become a divisor.
    m_PlayerEntity.Object().SetPosition(SecondsToReachBall > 0 ? Lerp(Start, CatchPoint, m_ElapsedSeconds / SecondsToReachBall)
                                                               : CatchPoint);
    if (HasJustEnded()) Signals().Fire(FielderCaughtBallSignal{&m_PlayerEntity, CatchArc.Striker, CatchArc});
}

void FielderThrowBallState::OnEnter() {
    m_PlayerEntity.Face(ThrowTarget - m_PlayerEntity.Position());
    m_PlayerEntity.ShouldShowAnimation(Name);
}
void FielderThrowBallState::OnTick(float deltaTime) {
    PlayerEntityState::OnTick(deltaTime);
    // The ball leaves only after the delay, from wherever it is at that moment. The result of the
    // launch travels in the signal.
    if (HasJustEnded())
        Signals().Fire(
            FielderThrewBallAtStumpsSignal{Ball->LaunchBounceAt(Ball->CurrentPosition(), ThrowTarget, ThrowBallSpeed)});
}

// --- The keeper

void KeeperIdleState::OnEnter() {
    // The keeper looks along -z, opposite to the bowler, who looks along +z.
    m_PlayerEntity.ResetTransform(OnGround(ProjectInstaller::Get().Positions->KeeperPosition()), {0, 0, -1});
    m_PlayerEntity.ShouldShowAnimation(Name);
}

KeeperInterceptState::KeeperInterceptState(PlayerEntity& keeper, const GameLogic::KeeperBallInterceptResult& result)
    : PlayerEntityState(keeper, result.CatchTime), Start(keeper.Position()), End(OnGround(result.CatchPosition)) {}
void KeeperInterceptState::OnEnter() { m_PlayerEntity.ShouldShowAnimation(Name); }
void KeeperInterceptState::OnTick(float deltaTime) {
    PlayerEntityState::OnTick(deltaTime);
    // Unlike a fielder, the keeper arrives exactly when the ball does, since his movement takes
    // the whole catch time.
    m_PlayerEntity.Object().SetPosition(Lerp(Start, End, DurationLerp()));
    if (HasJustEnded()) Signals().Fire(KeeperCaughtBallSignal{});
}
} // namespace tAvmo::CricketGame::Entities::States
