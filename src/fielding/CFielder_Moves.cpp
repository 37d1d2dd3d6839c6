// How a fielder turns towards the ball, reaches for it, and runs.
#include "batting/CBatsman.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Running.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingSetting.h"
#include "fielding/FielderRecords.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "officials/CUmpire.h"
#include "officials/CUmpireModuleHandler.h"
#include "platform/animation/Animator.h"
#include "platform/core/Time.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CHashId.h"
#include "presentation/RunAcceleration.h"

using Area = CGameSettings::ENonStrikerStumpingBallHitArea;
using VectorUtils::OnGround;

namespace {
Ref<SceneObject> LiveBall() {
    const auto hub = CGameModuleHandler::Instance();
    const auto balls = hub ? hub->BallModuleHandler() : Ref<CBallModuleHandler>();
    return balls && balls->Ball() ? Ref<SceneObject>(&balls->Ball()->Object()) : Ref<SceneObject>();
}
constexpr float BowlerFollowThroughSeconds = 0.5f; // seconds after the hit before the bowler can run
Area SideOfFielderAtAngle(float angle) {
    if (std::abs(angle) <= 45) return Area::FrontArea;
    if (std::abs(angle) >= 135) return Area::BackArea;
    return angle < 0 ? Area::LeftArea : Area::RightArea;
}
} // namespace

void CFielder::LootAtCollisionPoint(Vec3 point) {
    const Vec3 way = OnGround(point - Object().Position());
    if (glm::length(way) > 0.001f) Object().SetRotation(LookRotation(way));
}
void CFielder::SetFielderFacingTowardsBall() {
    if (const auto ball = LiveBall()) LootAtCollisionPoint(ball->Position());
}
float CFielder::GiveMeAngleWithDirection(Vec3 point) const {
    return CUtilities::GetAngleOfTransformWithTargetPosition(Object(), point);
}
void CFielder::LootAtTarget(Ref<SceneObject> target) {
    if (target) SetAnimatorParameter("Direction", GiveMeAngleWithDirection(target->Position()));
}
void CFielder::LookSmoothlyAtBall(Ref<SceneObject> ball) {
    m_TargetTransformToLookAt = ball;
    m_SmoothLookAtTarget = true;
}
void CFielder::StopLookSmoothlyAtBall() { m_SmoothLookAtTarget = false; }

void CFielder::ResetLookAndAvoidance() {
    StopLookSmoothlyAtBall();
    m_AvoidanceOffset = Vec3(0);
}
void CFielder::MoveAroundObstacles(Vec3 step) {
    constexpr float most = 2.5f * Time::FixedStep; // the largest change of the sidestep in one fixed step, in metres
    const Vec3 place = Object().Position() - m_AvoidanceOffset + step,
               change = ComputeAvoidanceOffset(place, Normalised(OnGround(step))) - m_AvoidanceOffset;
    m_AvoidanceOffset += change * std::min(1.0f, most / std::max(glm::length(change), 0.001f));
    Object().SetPosition(place + m_AvoidanceOffset);
}
// How far beside the straight run the fielder moves to avoid umpires, batsmen and wickets.
Vec3 CFielder::ComputeAvoidanceOffset(Vec3 place, Vec3 way) const {
    constexpr float width = 0.8f, before = 4; // metres: distance to keep from obstacles, and distance at which avoiding begins
    const auto hub = CGameModuleHandler::Instance();
    const Vec3 right(way.z, 0, -way.x);
    // obstacles: x is how many metres to the right of the fielder, y grows to 1 as the fielder comes near
    std::vector<Vec2> others;
    const auto see = [&](const auto& other) {
        const Vec3 to = other ? OnGround(other->Object().Position() - place) : Vec3(99);
        const float ahead = std::abs(glm::dot(to, way));
        if (ahead < before) others.push_back({glm::dot(to, right), SmoothStep(0, 1, (before - ahead) / (before - width))});
    };
    if (const auto umpires = hub->UmpireModuleHandler())
        for (const auto& umpire : umpires->ListOfUmpire()) see(umpire);
    const auto wickets = hub->StumpsModuleHandler();
    if (wickets && !m_MoveFielderToNonStrikerEndForStumping) // a fielder who runs to the stumps must not avoid them
        for (const auto& wicket : {wickets->StrikerStumps(), wickets->NonStrikerStumps()}) see(wicket);
    for (const auto& batsman : {hub->GetStriker(), hub->GetNonStriker()}) see(batsman);

    const auto passOn = [&](float side) { // passes all obstacles on one side, because two may stand close together
        float aside = 0, near = 0;
        for (size_t i = 0; i < others.size(); ++i)
            for (const Vec2& other : others)
                if (std::abs(other.x - aside) < width) {
                    aside = other.x + side * width;
                    near = std::max(near, other.y);
                }
        return aside * near;
    };
    const float toRight = passOn(1), toLeft = passOn(-1), goesRight = glm::dot(m_AvoidanceOffset, right);
    return right * (std::abs(toRight) - goesRight < std::abs(toLeft) + goesRight ? toRight : toLeft);
}

void CFielder::SetHandReachDurations(float reachSeconds, float returnSeconds) {
    ResetIKParameters();
    m_LerpTime = reachSeconds;
    m_ReverseLerpTime = returnSeconds;
}
void CFielder::ResetIKParameters() {
    m_TimerForLerp = m_TimerForReverseLerp = rightHandWeightPosition = 0;
    m_ChangeCollisionPoint = false;
}
void CFielder::ActivateIK(float reachSeconds, float returnSeconds) {
    m_LerpTime = reachSeconds;
    m_ReverseLerpTime = returnSeconds;
    m_TimerForLerp = m_TimerForReverseLerp = rightHandWeightPosition = 0;
    ikActive = true;
}
void CFielder::ActivateIKAfterThisTime(float wait, float reachSeconds, float returnSeconds) {
    SetHandReachDurations(reachSeconds, returnSeconds);
    m_IKForRightHandOnly = m_IKForLeftHandOnly = false;
    Invoke(&CFielder::InvokeActivateIKWithoutParameters, wait);
}
void CFielder::ActivateIKAfterThisTimeForCatch(float wait, float reachSeconds, float returnSeconds, Vec3 point) {
    ActivateIKAfterThisTime(wait, reachSeconds, returnSeconds);
    m_IsIKForBallTransform = false;
    m_CollisionPoint = point;
}
void CFielder::ActivateIKAfterThisTimeForRightHand(float wait, float reachSeconds, float returnSeconds) {
    SetHandReachDurations(reachSeconds, returnSeconds);
    m_IsIKForBallTransform = m_IKForLeftHandOnly = false;
    m_IKForRightHandOnly = true;
    Invoke(&CFielder::InvokeActivateIKWithoutParameters, wait);
}
void CFielder::ActivateIKAfterThisTimeForLeftHand(float wait, float reachSeconds, float returnSeconds) {
    SetHandReachDurations(reachSeconds, returnSeconds);
    m_IsIKForBallTransform = m_IKForRightHandOnly = false;
    m_IKForLeftHandOnly = true;
    Invoke(&CFielder::InvokeActivateIKWithoutParameters, wait);
}
void CFielder::ActivateIKAfterThisTimeForRightHandAndBallTransform(float, float reachSeconds, float returnSeconds) {
    SetHandReachDurations(reachSeconds, returnSeconds);
    m_IsIKForBallTransform = m_IKForRightHandOnly = ikActive = true;
    m_IKForLeftHandOnly = false;
}
void CFielder::AnimEventActivateIKForballTransform() { ActivateIKAfterThisTimeForRightHandAndBallTransform(0, 0.18f, 0.1f); }

// Blends the hands towards the ball, and then back to the clip's own pose.
void CFielder::UpdateHandReachWeight(float step) {
    if (m_TimerForLerp <= m_LerpTime) {
        rightHandWeightPosition = m_LerpTime > 0 ? m_TimerForLerp / m_LerpTime : 1;
        m_TimerForLerp += step;
    } else if (m_TimerForReverseLerp <= m_ReverseLerpTime) {
        rightHandWeightPosition = m_ReverseLerpTime > 0 ? 1 - m_TimerForReverseLerp / m_ReverseLerpTime : 0;
        m_TimerForReverseLerp += step;
    } else {
        ikActive = false;
    }
}
void CFielder::OnPose(::Animator& a_Animator) {
    if (&a_Animator != m_Animator.Get() || (!ikActive && !isHeadIKActive)) return;
    const auto ball = BallTransformRef ? BallTransformRef : LiveBall();
    if (ikActive) {
        const bool followsBall = m_IsIKForBallTransform && ball;
        const Vec3 goal = !followsBall             ? m_CollisionPoint
                          : m_ChangeCollisionPoint ? m_CollisionPointInMissCatch
                                                   : ball->Position();
        const auto reach = [&](Limb hand) {
            SetIKPositionWeightInAnimator(hand, std::clamp(rightHandWeightPosition, 0.0f, 1.0f));
            SetIKPositionInAnimator(hand, goal.x, goal.y, goal.z);
        };
        if (followsBall || !m_IKForLeftHandOnly) reach(Limb::RightHand);
        if (!m_IKForRightHandOnly) reach(Limb::LeftHand);
    }
    if (!ball) return;
    const Vec3 eyes = ball->Position();
    if (isHeadIKActive) SetLookAtWeightInAnimator(1, 0.1f, 0.6f, 1, 0.5f);
    SetLookAtPositionInAnimator(eyes.x, eyes.y, eyes.z);
}
void CFielder::OnFixGameUpdate(float a_fDeltaTime) {
    CQBPlayer::OnFixGameUpdate(a_fDeltaTime);
    if (ikActive) UpdateHandReachWeight(a_fDeltaTime);
    if (m_SmoothLookAtTarget && m_TargetTransformToLookAt) {
        const Vec3 way = OnGround(m_TargetTransformToLookAt->Position() - Object().Position());
        if (glm::length(way) > 0.01f)
            Object().SetRotation(Slerp(Object().Rotation(), LookRotation(way), std::min(a_fDeltaTime * 20, 1.0f)));
    }
    if (!m_MoveFielderToNonStrikerEndForStumping) return;
    const float pace = m_FielderMoveToNonStrikerEndSpeed *
                       RunAcceleration::SpeedFactor(m_StumpsRunElapsedAndTotal.x, m_StumpsRunElapsedAndTotal.y);
    m_StumpsRunElapsedAndTotal.x += a_fDeltaTime;
    MoveAroundObstacles(m_FielderNonStrikerDirection * pace * a_fDeltaTime);
    if (glm::length(m_FielderNonStrikerDirection) > 0.5f)
        Object().SetRotation(Slerp(Object().Rotation(), LookRotation(m_FielderNonStrikerDirection), 0.15f));
}

void CFielder::SetFielderPositionAsPerAnimation(Vec3 point, Vec3 offset) {
    const Vec3 place = Object().Position(), way = OnGround(point - place);
    MoveAndFace(place + Normalised(way) * (glm::length(way) - glm::length(OnGround(offset))), point);
}
// The fielder stands behind the ball, as seen from the striker.
void CFielder::SetFielderPositionAsPerAnimationForCatch(Vec3 point, Vec3 offset) {
    const Vec3 ground = OnGround(point), way = Normalised(OnGround(point - CGameSettings::m_StrikerEndCreasePosition));
    const Vec3 to = ground + way * glm::length(OnGround(offset));
    // `MoveAndFace` takes the direction from the fielder's old position, so the point to look at is shifted as well
    MoveAndFace(to, Object().Position() + ground - to);
}
void CFielder::SetFielderPositionAsPerAnimationForunderArmThrow(Vec3 point, Vec3 offset) {
    m_CollisionPoint = point;
    MoveAndFace(
        {point.x + std::copysign(std::abs(offset.x), point.x > 0 ? 1.0f : -1.0f), Object().Position().y, point.z - offset.z},
        point);
}
void CFielder::MoveAndFace(Vec3 to, Vec3 point) {
    Stop(MoveRoutine);
    MoveRoutine = Run(TransformToNewPosition(Object().Position(), to));
    TurnTo(point, CFieldingSetting::m_UniformPickAnimationTime);
}
void CFielder::TurnTo(Vec3 point, float seconds) {
    Stop(TurnRoutine);
    TurnRoutine = Run(RotateToNew(point, seconds));
}
Routine CFielder::TransformToNewPosition(Vec3 from, Vec3 to) {
    const float seconds = CFieldingSetting::m_UniformPickAnimationTime;
    co_await NextFrame();
    for (float passed = 0; passed <= seconds; passed += Time::Delta()) {
        Object().SetPosition(Lerp(from, to, std::clamp(passed / seconds, 0.0f, 1.0f)));
        co_await NextFrame();
    }
    Object().SetPosition(to);
}
Routine CFielder::RotateToNew(Vec3 point, float seconds) {
    const Vec3 way = OnGround(point - Object().Position());
    if (glm::length(way) < 0.001f) co_return;
    const Quat from = Object().Rotation(), to = LookRotation(way);
    for (float passed = 0; passed < seconds; passed += Time::Delta()) {
        Object().SetRotation(Slerp(from, to, passed / seconds));
        co_await NextFrame();
    }
    Object().SetRotation(to);
}

void CFielder::SendFielderToStumpsForStumping(EStumpingPosition position) {
    m_StumpingPostion = position;
    if (position == EStumpingPosition::STRIKER_END) InvokeSendFielderToNonStrikerStumpsAfterWait();
    if (position == EStumpingPosition::NON_STRIKER_END)
        // the bowler cannot run before the follow-through ends
        Invoke(&CFielder::RunToStumpsOnceBallHasPassed, BowlerFollowThroughSeconds);
}
// The bowler waits until a straight drive has passed, instead of running into its path.
void CFielder::RunToStumpsOnceBallHasPassed() {
    // `beside`: a ball within this many metres of the middle of the pitch may hit the bowler. `soon`: the bowler waits only if
    // the ball will pass within this many seconds.
    constexpr float beside = 1.2f, soon = 0.6f;
    const auto ball = LiveBall();
    const Vec3 place = ball ? ball->Position() : Object().Position();
    const float speed = (CGameSettings::m_StrikerEndCreasePosition.z - place.z) / BowlerFollowThroughSeconds,
                left = speed > 1 && std::abs(place.x) < beside ? (place.z - Object().Position().z) / speed : 0;
    if (left > 0 && left < soon)
        Invoke(&CFielder::InvokeSendFielderToNonStrikerStumpsAfterWait, left);
    else
        InvokeSendFielderToNonStrikerStumpsAfterWait();
}
// Otherwise the run would replace the dive after two or three frames.
void CFielder::DelayRunToStumpsAfterDive() {
    constexpr float onFeetAgain = 1.7f; // seconds from the start of the dive
    StopLookSmoothlyAtBall();
    CancelInvoke(&CFielder::RunToStumpsOnceBallHasPassed);
    CancelInvoke(&CFielder::InvokeSendFielderToNonStrikerStumpsAfterWait);
    Invoke(&CFielder::InvokeSendFielderToNonStrikerStumpsAfterWait, onFeetAgain);
    CGameSettings::m_IsFielderAvailableAtNonStrikerEndForStumping = true; // he is at the stumps before a throw arrives
}
void CFielder::InvokeSendFielderToNonStrikerStumpsAfterWait() {
    const bool isStrikers = m_StumpingPostion == EStumpingPosition::STRIKER_END;
    const Vec3 goal = isStrikers ? CFieldingSetting::m_FielderStrikerEndStumpingPosition
                                 : CFieldingSetting::m_FielderNonStrikerEndStumpingPosition;
    const Vec3 way = OnGround(goal - Object().Position());
    ResetLookAndAvoidance();
    m_StumpsRunElapsedAndTotal = {0, glm::length(way) / std::max(m_RunningSpeed, 1.0f)};
    m_FielderNonStrikerDirection = Normalised(way);
    m_FielderMoveToNonStrikerEndSpeed = m_RunningSpeed;
    const CHashId& ids = CGameFSM::S_FSM->AnimationHashIDs();
    ReSetAnimatorTrigger(ids.FL_tfielder_idle);
    ReSetAnimatorTrigger(ids.FL_tFielder_slow_down);
    PlayAnimation(FielderAnimation::fielder_run);
    m_MoveFielderToNonStrikerEndForStumping = true;
    Invoke(&CFielder::InvokeOnFielderReachesToNonStrikerStumps, m_StumpsRunElapsedAndTotal.y);
}
Ref<SceneObject> CFielder::StumpsToGuard() const {
    const auto module = CGameModuleHandler::Instance()->StumpsModuleHandler();
    if (!module) return {};
    const auto wicket =
        m_StumpingPostion == EStumpingPosition::STRIKER_END ? module->StrikerStumps() : module->NonStrikerStumps();
    return wicket ? Ref<SceneObject>(&wicket->Object()) : Ref<SceneObject>();
}
void CFielder::InvokeOnFielderReachesToNonStrikerStumps() {
    const bool isStrikers = m_StumpingPostion == EStumpingPosition::STRIKER_END;
    const Vec3 from = Object().Position();
    const Quat turned = Object().Rotation();
    Object().SetPosition(isStrikers ? CFieldingSetting::m_FielderStrikerEndStumpingPosition
                                    : CFieldingSetting::m_FielderNonStrikerEndStumpingPosition);
    (isStrikers ? CGameSettings::m_IsFielderAvailableAtStrikerEndForStumping
                : CGameSettings::m_IsFielderAvailableAtNonStrikerEndForStumping) = true;
    Object().SetRotation(FromEuler({0, -180, 0}));
    m_MoveFielderToNonStrikerEndForStumping = false;
    const auto decision = CGameModuleHandler::Instance()->GetFieldingAIData();
    const Area area = SideOfFielderAtAngle(decision ? GiveMeAngleWithDirection(decision->CollisionPoint) : 0);
    (isStrikers ? CGameSettings::m_StrikerStumpingBallHitArea : CGameSettings::m_NonStrikerStumpingBallHitArea) = area;
    struct StumpingStance {
        Vec3 Offset;
        FielderAnimation Clip;
    };
    const std::map<Area, StumpingStance> stands{
        {Area::FrontArea, {{0.6f, 0, 1.4f}, FielderAnimation::fielder_taking_position_for_front}},
        {Area::BackArea, {{0.5f, 0, 1.95f}, FielderAnimation::fielder_taking_position_for_back}},
        {Area::LeftArea, {{0.3f, 0, 1.4f}, FielderAnimation::fielder_taking_position_for_left}},
        {Area::RightArea, {{0.25f, 0, 0.7f}, FielderAnimation::fielder_taking_position_for_right}}};
    const auto& stand = stands.at(area);
    if (const auto stumps = StumpsToGuard()) Object().SetPosition(stumps->Position() + stand.Offset);
    if (area == Area::BackArea) Object().SetRotation(FromEuler({0, ToEuler(Object().Rotation()).y + 90, 0}));
    // Puts the fielder back to the old position, from where it takes a step or two to the stumps: a jump would be visible.
    const Vec3 to = Object().Position(), looks = to + Object().Rotation() * Vec3(0, 0, 5);
    Object().SetPosition(from);
    Object().SetRotation(turned);
    MoveAndFace(to, looks);
    PlayAnimation(stand.Clip);
}
void CFielder::CancelNonStrikerStumpingInvokes() {
    CancelInvoke(&CFielder::RunToStumpsOnceBallHasPassed);
    CancelInvoke(&CFielder::InvokeSendFielderToNonStrikerStumpsAfterWait);
    CancelInvoke(&CFielder::InvokeOnFielderReachesToNonStrikerStumps);
    m_MoveFielderToNonStrikerEndForStumping = false;
}
// The throw may come from any direction, and the clip's hands do not reach far. The fielder therefore turns and steps to the
// wicket while the hands come down on it.
Routine CFielder::BringBallToStumps() {
    // `taken`: seconds until a stumping clip takes the ball. `breaks`: seconds from then until it breaks the wicket. `reach`
    // and `late` are metres from the wicket.
    constexpr float taken = 0.5f, breaks = 1.0f / 3, reach = 0.85f, late = 2.5f;
    const auto stumps = StumpsToGuard();
    if (!stumps) co_return;
    const Vec3 wicket = OnGround(stumps->Position());
    // true if the throw arrives while the fielder still runs to the stumps
    const bool isLate = glm::distance(OnGround(Object().Position()), wicket) > late;
    if (!isLate) co_await Seconds(taken);
    const float seconds = isLate ? taken + breaks : breaks;
    const Vec3 from = Object().Position();
    const Vec3 to = wicket + Normalised(OnGround(from) - wicket) * reach;
    TurnTo(wicket, seconds);
    for (float passed = 0; passed < seconds;) {
        co_await NextFrame();
        passed += Time::Delta();
        Object().SetPosition(Lerp(from, to, std::min(passed / seconds, 1.0f)));
    }
}
void CFielder::StartStumping() {
    CancelNonStrikerStumpingInvokes(); // also ends the run to the stumps, because arriving there would interrupt this clip
    if (CGameSettings::m_bBatsmanRunningStarted) {
        PlayAnimation(CGameSettings::m_NonStrikerStumpingBallHitArea == Area::BackArea
                          ? FielderAnimation::fielder_stumping_back
                          : FielderAnimation::fielder_stumping_front);
        MoveRoutine = Run(BringBallToStumps());
        return;
    }
    CGameSettings::m_bQueueContinuousRun = false; // no batsman runs, so the fielder only catches the throw
    PlayAnimation(FielderAnimation::fielder_casual_catch);
    CGameFSM::S_FSM->UnLoadRunningControlPage();
    Invoke(&CFielder::InvokeResetGameAfterFielderCasualCatch, CFieldingSetting::m_FielderCasualCatchAnimationTime);
}
void CFielder::InvokeResetGameAfterFielderCasualCatch() { CGameModuleHandler::Instance()->SetGameReadyForReset(false); }
