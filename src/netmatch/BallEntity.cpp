/*
 * Moves the ball along a timeline of arcs that is computed in advance. Each OnTick advances the
 * sampler, handles every arc entered since the last tick and then places the object. The launch
 * and attach methods never move the ball themselves: they cut the timeline at the current moment
 * and append arcs, which later ticks reach. Trail, visibility and touch sounds go through
 * NetworkObject calls to the RPC methods bound in Awake.
 */
#include "netmatch/BallEntity.h"

#include "netmatch/MatchSounds.h"
#include "netmatch/NetworkObjects.h"
#include "netmatch/PlayerEntity.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/Signals.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

namespace tAvmo::CricketGame::Entities {
DESCRIBE(BallEntity, m_Trail)
using GameLogic::BallTrajectoryArc, GameLogic::BallTrajectoryArcType;

void BallEntity::Awake() {
    Trajectory = GameLogic::BallTrajectory(ProjectInstaller::Get().Ball);
    // Gives the sampler a state before the first launch or attachment. The arc has no position of
    // its own, so UpdatePosition would put the ball at the origin.
    Trajectory.Add({.Type = BallTrajectoryArcType::Rest, .Duration = std::numeric_limits<float>::infinity()});
    NetworkObjects::Instance->BindMethod("RPC_SetTrailEnabled", &BallEntity::RPC_SetTrailEnabled);
    NetworkObjects::Instance->BindMethod("RPC_SetBallVisible", &BallEntity::RPC_SetBallVisible);
    NetworkObjects::Instance->BindMethod("RPC_OnTouched", &BallEntity::RPC_OnTouched);
}

// While the ball is in flight, it is drawn larger with growing distance from the camera, so that the user never loses sight of
// it.
void BallEntity::LateUpdate() {
    // The ball's real width in metres, and the smallest share of the picture's height that the ball may cover in flight.
    constexpr float width = 0.0713f, leastPart = 0.014f;
    const auto camera = Camera::Main();
    if (!camera || !m_Trail) return;
    const float away = glm::distance(CurrentPosition(), camera->Object().Position());
    // The picture is 2 * away * tan(FOV / 2) metres high at the ball. At 50 m and 60 degrees, that
    // is 57.7 m and least is 0.81 m, so the ball is scaled about 11 times. A disabled trail stands
    // for a held ball, which keeps its real size.
    const float least = m_Trail->IsEnabled() ? leastPart * 2 * away * std::tan(glm::radians(camera->FieldOfView) / 2) : 0;
    Object().SetLocalScale(Vec3(std::max(1.0f, least / width)));
    m_Trail->Width = 0.8f * std::max(width, least);
}

void BallEntity::OnTick(float dt) {
    const int before = TrajectorySampler.CurrentStateIndex;
    TrajectorySampler.Advance(dt);
    // One tick can pass several arcs: going from index 1 to 3 reports 2 and 3. The index may also
    // run past the last arc, hence the check against Count().
    for (int index = before + 1; index <= TrajectorySampler.CurrentStateIndex && index < Trajectory.Count(); ++index)
        OnTrajectoryArcEntered(index);
    UpdatePosition();
}

// Called for every arc, also for one that began and ended within the same frame: a low shot that touches the ground at once still
// counts as a hit.
void BallEntity::OnTrajectoryArcEntered(int index) {
    // A copy stays valid even if a listener to the signal below changes the trajectory.
    const BallTrajectoryArc arc = Trajectory[index];
    const bool isAttached = arc.Type == BallTrajectoryArcType::Attached, isNow = index == TrajectorySampler.CurrentStateIndex;
    if (isAttached) Object().Get<NetworkObject>()->MarkTeleport();
    if (arc.Type == BallTrajectoryArcType::BatHit) {
        // An arc begins when all earlier ones have ended: after durations of 0.5 and 0.2 s, at 0.7
        // s. This start, with the initial velocity, is reported for a hit that the tick has
        // already passed; otherwise the current time and velocity are.
        float begins = 0;
        for (int i = 0; i < index; ++i) begins += Trajectory[i].Duration;
        ProjectInstaller::Get().Signals->Fire(
            BallBatHitHappenedSignal{isNow ? TrajectorySampler.ElapsedSeconds : begins,
                                     arc.CalcVelocity(isNow ? TrajectorySampler.ElapsedSecondsInState : 0)});
    }
    // Arcs that were passed within the tick must not switch the trail, as only the current one
    // describes the ball now.
    if (isNow) Object().Get<NetworkObject>()->Call("RPC_SetTrailEnabled", !isAttached);
    // The first arc counts as following an attached one, so a ball that starts in a player's hands
    // makes no catch sound. Only the bounce right after a launch is heard, not the later ones.
    const auto before = index > 0 ? Trajectory[index - 1].Type : BallTrajectoryArcType::Attached;
    const bool hasPitched = before == BallTrajectoryArcType::Launch && arc.Type == BallTrajectoryArcType::Bounce;
    if (hasPitched || (isAttached && before != BallTrajectoryArcType::Attached))
        Object().Get<NetworkObject>()->Call("RPC_OnTouched", isAttached);
}

void BallEntity::UpdatePosition() {
    // Stored before the early return: once the path has ended, both positions are equal and no
    // line seems to be crossed again.
    PreviousPosition = CurrentPosition();
    if (TrajectorySampler.ReachedEnd()) return;
    const BallTrajectoryArc& arc = TrajectorySampler.CurrentState();
    if (arc.Type != BallTrajectoryArcType::Attached)
        Object().SetPosition(arc.CalcPosition(TrajectorySampler.ElapsedSecondsInState));
    else if (arc.AttachedTo)
        Object().SetPosition(arc.AttachedTo->BallAttachPosition());
}

void BallEntity::ClearTrajectory() {
    Trajectory.Clear();
    // The sampler must restart together with the list, or its old index and time would be applied
    // to the arcs added next.
    TrajectorySampler.Reset();
    // The next path begins elsewhere: the other device must not show the ball gliding to it.
    Object().Get<NetworkObject>()->MarkTeleport();
}
void BallEntity::TrimTrajectory() {
    if (!TrajectorySampler.ReachedEnd())
        Trajectory.Trim(TrajectorySampler.CurrentStateIndex, TrajectorySampler.ElapsedSecondsInState);
}
// The ball stays with the player until a later trim ends this endless arc. The catch sound and the
// trail follow from OnTick, not from here.
void BallEntity::AttachTo(Ref<PlayerEntity> player) {
    TrimTrajectory();
    Trajectory.Add(
        {.Type = BallTrajectoryArcType::Attached, .Duration = std::numeric_limits<float>::infinity(), .AttachedTo = player});
}

void BallEntity::LaunchBounceAtAndSpin(Vec3 launchPosition, Vec2 bounce_xz, float launchSpeed, float spinDeviationDegrees) {
    TrimTrajectory();
    const float radius = ProjectInstaller::Get().Ball->BallRadius();
    Trajectory.AddBowlerLaunchArc(launchPosition, {bounce_xz.x, radius, bounce_xz.y}, launchSpeed);
    // Turning the landing velocity about the vertical axis changes the direction after the bounce
    // but not the speed. The flight before the bounce stays straight.
    Trajectory.AddArcsTillBounceAndRoll(FromEuler({0, spinDeviationDegrees, 0}) *
                                        ListUtils::LastItem(Trajectory).FinalVelocity());
}
BallTrajectoryArc BallEntity::LaunchBounceAt(Vec3 launchPosition, Vec3 bouncePosition, float launchSpeed) {
    TrimTrajectory();
    // The path is that of the ball's centre, which is one radius above the ground at the bounce,
    // so the caller's height is ignored.
    bouncePosition.y = ProjectInstaller::Get().Ball->BallRadius();
    Trajectory.AddBowlerLaunchArc(launchPosition, bouncePosition, launchSpeed);
    // Copied before the bounces are added, because afterwards the last item is the resting arc.
    const BallTrajectoryArc launch = ListUtils::LastItem(Trajectory);
    Trajectory.AddArcsTillBounceAndRoll();
    return launch;
}

void BallEntity::SetVisible(bool isVisible) { Object().Get<NetworkObject>()->Call("RPC_SetBallVisible", isVisible); }
void BallEntity::RPC_SetBallVisible(bool isVisible) { Object().SetActive(isVisible); }
void BallEntity::RPC_OnTouched(bool isInHands) {
    isInHands ? Match::MatchSounds::PlayCatchSound(CurrentPosition()) : Match::MatchSounds::PlayBounceSound(CurrentPosition());
}
void BallEntity::RPC_SetTrailEnabled(bool isEnabled) {
    if (m_Trail) m_Trail->SetEnabled(isEnabled);
}
} // namespace tAvmo::CricketGame::Entities
