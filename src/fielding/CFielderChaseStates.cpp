#include "fielding/CFielderChaseStates.h"
#include "batting/Batsman_Constants.h"
#include "batting/CBatsman.h"
#include "batting/StrokeNote.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CFieldingSetting.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "match/CGameModuleHandler.h"
#include "officials/CUmpireModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/CHashId.h"
#include "presentation/Commentary.h"
#include "presentation/RunAcceleration.h"
#include "scoring/CMatchScoreManager.h"

using Anim = CAnimationEnums::FielderAnimation;
using Setting = CFieldingSetting;
using VectorUtils::OnGround;

namespace {
constexpr float AssumedFielderRunDuration =
    9; // seconds, for a run whose length is not known; any run this long reaches full speed
Ref<CGameModuleHandler> Hub() { return CGameModuleHandler::Instance(); }
Ref<CBall> LiveBall() { return Hub()->BallModuleHandler()->Ball(); }
} // namespace

void CFielderChaseState::OnExit() {
    CFieldingState::OnExit();
    startFixedupdate = m_StartManualTransform = false;
    CancelInvokes();
}
bool CFielderChaseState::StartChase() {
    m_FieldingAIData = Hub()->GetFieldingAIData();
    newFielder = m_FieldingAIData ? FielderAt(m_FieldingAIData->FielderID) : Ref<CFielder>();
    const auto ball = LiveBall();
    m_BallTransform = ball ? Ref<SceneObject>(&ball->Object()) : Ref<SceneObject>();
    if (!newFielder || !m_BallTransform) return false;
    startFixedupdate = true;
    m_StartManualTransform = m_StartSecondPlayerManualTransform = false;
    fielderTime = waitTime = m_FielderRunElapsed = 0;
    newFielder->m_amIFieldingTheBall = true;
    newFielder->m_StartPos = newFielder->Object().Position();
    newFielder->ResetLookAndAvoidance();
    m_FielderRunningSpeed = newFielder->m_RunningSpeed;
    const Vec3 way = OnGround(m_FieldingAIData->CollisionPoint - newFielder->m_StartPos);
    distanceBetweenFielder = glm::length(way);
    m_vecDirection = Normalised(way);
    return true;
}
void CFielderChaseState::PlayRunningClip(float speed) {
    newFielder->PlayAnimationWithSpeed(Anim::fielder_run, Module()->GetNormalisedFielderRunningAnimationSpeed(speed));
}
float CFielderChaseState::TimeUntilContact() const {
    return std::min(m_FieldingAIData->CollisionTime, Setting::m_UniformPickAnimationTime);
}

void CFielderChaseState::SendSecondFielder() {
    Setting::m_ISSecondNearestFielderRunning = true;
    const auto& runners = m_FieldingAIData->NearestFieldersList();
    secondNearestFielder = runners && !runners->empty() ? FielderAt(runners->begin()->second) : Ref<CFielder>();
    if (!secondNearestFielder || secondNearestFielder == newFielder) return;
    const Vec3 point = m_FieldingAIData->CollisionPoint;
    secondNearestFielder->ResetLookAndAvoidance();
    m_SecondFielderRunElapsed = 0;
    secondNearestFielder->PlayAnimationWithSpeed(
        Anim::fielder_run, Module()->GetNormalisedFielderRunningAnimationSpeed(secondNearestFielder->m_RunningSpeed));
    const Vec3 place = secondNearestFielder->Object().Position(), way = OnGround(point - place);
    m_vecSecondPlayerDirection = Normalised(way);
    m_StartSecondPlayerManualTransform = true;
    constexpr float slowsDown = 4; // metres in which the second fielder slows down
    const float whole = std::max(glm::length(way) - Setting::m_TransformInSlowDown, 0.0f) + slowsDown;
    if (const auto umpires = Hub()->UmpireModuleHandler())
        umpires->MoveUmpiresAside(place, place + m_vecSecondPlayerDirection * whole);
}
static void MoveFielder(CFielder& fielder, Vec3 movement, Vec3 facingDirection) {
    constexpr float most = 540 * Time::FixedStep; // the fastest turn, in degrees per fixed step
    auto& body = fielder.Object();
    if (movement != Vec3(0)) fielder.MoveAroundObstacles(movement);
    if (glm::length(facingDirection) < 0.001f) return;
    const float left = Angle(body.Rotation() * Vec3(0, 0, 1), facingDirection);
    body.SetRotation(Slerp(body.Rotation(), LookRotation(facingDirection), std::min({0.2f, most / std::max(left, 0.01f)})));
}
void CFielderChaseState::MoveSecondFielder(float step, float share, bool stopsInTime) {
    if (!m_StartSecondPlayerManualTransform || !secondNearestFielder) return;
    const float pace = secondNearestFielder->m_RunningSpeed * share *
                       RunAcceleration::SpeedFactor(m_SecondFielderRunElapsed += step, AssumedFielderRunDuration);
    MoveFielder(*secondNearestFielder, m_vecSecondPlayerDirection * (pace * step), m_vecSecondPlayerDirection);
    const float left = glm::length(OnGround(m_FieldingAIData->CollisionPoint - secondNearestFielder->Object().Position()));
    if (left >= (stopsInTime ? Setting::m_TransformInSlowDown : 1)) return;
    m_StartSecondPlayerManualTransform = Setting::m_ISSecondNearestFielderRunning = false;
    secondNearestFielder->PlayAnimation(Anim::fielder_run_slow_down);
}
void CFielderChaseState::StopSecondFielder() {
    if (!std::exchange(Setting::m_ISSecondNearestFielderRunning, false) || !m_FieldingAIData) return;
    const auto& runners = m_FieldingAIData->NearestFieldersList();
    const auto helper = runners && !runners->empty() ? FielderAt(runners->begin()->second) : Ref<CFielder>();
    if (!helper) return;
    helper->LootAtCollisionPoint(m_FieldingAIData->CollisionPoint);
    helper->PlayAnimation(Anim::fielder_run_slow_down);
}
void CFielderChaseState::RunInDirection(float seconds) {
    if (!m_StartManualTransform) return;
    const float pace = m_FielderRunningSpeed * RunAcceleration::SpeedFactor(m_FielderRunElapsed, requiredTimeToReach);
    m_FielderRunElapsed += seconds;
    MoveFielder(*newFielder, m_vecDirection * (pace * seconds), m_vecDirection);
}
void CFielderChaseState::RunToEndPosition(float step, Vec3 looks) {
    // the fielder only turns, and waits for the ball
    if (!m_StartManualTransform) return MoveFielder(*newFielder, Vec3(0), m_vecDirection);
    const float part = step / std::max(requiredTimeToReach, 0.01f) *
                       RunAcceleration::SpeedFactor(m_FielderRunElapsed, requiredTimeToReach),
                left = std::max(1 - fielderTime, 0.0f);
    fielderTime += part;
    m_FielderRunElapsed += step;
    MoveFielder(*newFielder, (fielderEndPosition - fielderStartPosition) * std::min(part, left), looks);
}

bool CFielderChaseState::ScoreBoundaryIfReached(float seconds) {
    const auto ball = CBallFSM::Instance();
    const bool hitsRope = ball && (ball->IsInState(CBallState_StateEvents::RopeBounceState) ||
                                   ball->IsInState(CBallState_StateEvents::BoundaryBannerBounceState));
    if (!hitsRope && glm::length(OnGround(m_BallTransform->Position())) < CGameSettings::m_BoundaryCheck) return false;
    Module()->ScoreBoundary(hitsRope, seconds);
    return true;
}
void CFielderChaseState::ScoreBoundaryReachedBeforeThrow() {
    if (startFixedupdate && !CGameSettings::IsBallFieldedAndThrown) ScoreBoundaryIfReached(1);
}
// A front-foot stroke moves the striker forward. This brings the striker back to the batting position.
void CFielderChaseState::ReturnStrikerToStance() {
    const auto striker = Hub()->GetStriker();
    if (!striker || CGameSettings::m_bBatsmanRunningStarted || !CGameSettings::isFrontFootAnimation ||
        striker->ERunningStatus != CBatsman::m_eRunningStatus::Idle)
        return;
    // Only back, not sideways: he may have moved along the crease before the stroke.
    Vec3 place = striker->Object().Position();
    place.z = Lerp(place.z, Batsman_Constants::Config::Striker::Default_Position.z, 0.1f);
    striker->Object().SetPosition(place);
}

void CFielderNormalFieldingState::OnEnter() {
    CFielderChaseState::OnEnter();
    Setting::m_ISSecondNearestFielderRunning = false;
    if (!StartChase()) return;
    if (NeedsSecondFielder()) SendSecondFielder();
    m_RunningTime = m_FieldingAIData->CollisionTime - Setting::m_UniformPickAnimationTime;
    if (m_RunningTime < 0) m_RunningTime = 0.01f;
    const float length = std::max(distanceBetweenFielder - Setting::m_AvgTransformInAnimation, 0.0f);
    if (length <= 0) { // the ball comes straight to the fielder
        Invoke(&CFielderNormalFieldingState::InvokePlayAnimationAfterRunningTimeOver, m_RunningTime);
        return;
    }
    m_FielderRunningSpeed = length / m_RunningTime;
    requiredTimeToReach = m_RunningTime;
    fielderStartPosition = newFielder->m_StartPos;
    // The fielder's own speed limits the length of the run. The clip that picks up the ball covers the last step.
    const float whole = distanceBetweenFielder - Setting::m_AvgTransformInAnimation / 2,
                runs = std::clamp(newFielder->m_RunningSpeed * m_RunningTime, length, whole);
    fielderEndPosition = fielderStartPosition + m_vecDirection * runs;
    PlayRunningClip(m_FielderRunningSpeed);
    Invoke(&CFielderNormalFieldingState::InvokePlayAnimationAfterRunningTimeOver, requiredTimeToReach);
    m_StartManualTransform = true;
}
bool CFielderNormalFieldingState::NeedsSecondFielder() const {
    const Vec3 point = m_FieldingAIData->CollisionPoint;
    const auto keepers = Hub()->WicketKeeperModuleHandler();
    if (keepers && keepers->m_WicketKeeperInstance &&
        glm::distance(keepers->m_WicketKeeperInstance->Object().Position(), point) <= m_WicketKeeperRange)
        return false;
    const auto& runners = m_FieldingAIData->NearestFieldersList();
    const auto helper = runners && !runners->empty() ? FielderAt(runners->begin()->second) : Ref<CFielder>();
    const auto wickets = Hub()->StumpsModuleHandler();
    if (!helper || !wickets || !wickets->StrikerStumps()) return true;
    const Vec3 place = helper->Object().Position();
    const Vec3 toStumps = OnGround(wickets->StrikerStumps()->Object().Position() - place), toPoint = OnGround(point - place);
    const float away = glm::length(toStumps);
    return away >= glm::length(toPoint) || away * std::sin(glm::radians(Angle(toStumps, toPoint))) >= m_StumpsRange;
}
void CFielderNormalFieldingState::GameUpdate(float a_fDeltaTime) {
    CFielderChaseState::GameUpdate(a_fDeltaTime);
    ReturnStrikerToStance();
}
void CFielderNormalFieldingState::FixGameUpdate(float a_fDeltaTime) {
    CFielderChaseState::FixGameUpdate(a_fDeltaTime);
    if (!startFixedupdate || !newFielder) return;
    ScoreBoundaryIfReached(1);
    const Vec3 ball = OnGround(m_BallTransform->Position() - newFielder->Object().Position());
    RunToEndPosition(a_fDeltaTime, glm::length(ball) < 1 ? ball : m_vecDirection);
    MoveSecondFielder(a_fDeltaTime, Setting::m_SpeedPercentageForSecondFielder, true);
}
void CFielderNormalFieldingState::InvokePlayAnimationAfterRunningTimeOver() {
    m_StartManualTransform = false;
    Hub()->FieldingChangeStateTo(ScoreBoundaryIfReached(1) ? StateEvents::FielderIdleState : StateEvents::FielderThrowingState);
}

void CFielderRunCatchState::OnEnter() {
    CFielderChaseState::OnEnter();
    Setting::m_ISSecondNearestFielderRunning = false;
    if (!StartChase()) return;
    const Vec3 point = m_FieldingAIData->CollisionPoint;
    const Vec3 beyond = Normalised(OnGround(point - CGameSettings::m_StrikerEndCreasePosition));
    const Vec3 goal = OnGround(point) + beyond * glm::length(OnGround(Hub()->GetCatchFramePosition(Anim::fielder_catch_1)));
    const Vec3 way = OnGround(goal - newFielder->m_StartPos);
    distanceBetweenFielder = glm::length(way);
    m_vecDirection = Normalised(way);
    m_RunningTime = std::max(m_FieldingAIData->CollisionTime - Setting::m_UniformPickAnimationTime, 0.01f);
    const float length = std::max(distanceBetweenFielder - Setting::m_TransformInCatch, 0.0f);
    requiredTimeToReach = length / std::max(newFielder->m_RunningSpeed, 1.0f);
    waitTime = std::max(m_RunningTime - requiredTimeToReach, 0.0f);
    if (waitTime <= 0) {
        constexpr float slowsDown = 0.25f; // seconds in which the fielder slows down during the catch
        m_FielderRunningSpeed = std::max(length / (m_RunningTime + slowsDown), newFielder->m_RunningSpeed);
        requiredTimeToReach = m_RunningTime;
    }
    PlayRunningClip(m_FielderRunningSpeed);
    if (m_FieldingAIData->CanBallBeFielded)
        Invoke(&CFielderRunCatchState::InvokePlayAnimationAfterCatchRunningTimeOver, requiredTimeToReach);
    newFielder->ActivateHeadIK();
    m_StartManualTransform = true;
    SendSecondFielder();
}
void CFielderRunCatchState::FixGameUpdate(float a_fDeltaTime) {
    CFielderChaseState::FixGameUpdate(a_fDeltaTime);
    if (!startFixedupdate || !newFielder) return;
    if (ScoreBoundaryIfReached(1)) m_StartManualTransform = false;
    RunInDirection(a_fDeltaTime);
    MoveSecondFielder(a_fDeltaTime, Setting::m_SpeedPercentageForSecondFielder, true);
}
void CFielderRunCatchState::InvokePlayAnimationAfterCatchRunningTimeOver() {
    m_StartManualTransform = false;
    if (waitTime <= 0) {
        InvokePlayCatchAnimation();
        return;
    }
    newFielder->PlayAnimation(Anim::Fielder_wait_for_catch);
    newFielder->SetFielderPositionAsPerAnimationForCatch(m_FieldingAIData->CollisionPoint,
                                                         Hub()->GetCatchFramePosition(Anim::fielder_catch_1));
    Invoke(&CFielderRunCatchState::InvokePlayCatchAnimation, waitTime);
}
void CFielderRunCatchState::InvokePlayCatchAnimation() { Hub()->FieldingChangeStateTo(StateEvents::FielderCatchingState); }

void CFielderRunningState::OnEnter() {
    CFielderChaseState::OnEnter();
    Setting::m_ISSecondNearestFielderRunning = false;
    if (!StartChase()) return;
    FielderIDs = {m_FieldingAIData->FielderID};
    const float own = std::max(newFielder->m_RunningSpeed, 1.0f);
    m_RunningTime = std::abs(m_FieldingAIData->CollisionTime - Setting::m_UniformPickAnimationTime);
    float length = distanceBetweenFielder - Setting::m_AvgTransformInAnimation;
    requiredTimeToReach = length / own;
    fielderStartPosition = newFielder->m_StartPos;
    fielderEndPosition = OnGround(m_FieldingAIData->CollisionPoint - m_vecDirection * (Setting::m_AvgTransformInAnimation / 2));
    if (m_RunningTime > requiredTimeToReach) { // the fielder has time to spare, and meets the ball after a bounce
        constexpr float farther = 1.4f;
        const float spare = (m_RunningTime - requiredTimeToReach) * own;
        length += (spare >= Setting::m_AvgTransformInAnimation ? farther : spare) -
                  glm::length(Hub()->GetCatchFramePosition(Anim::fielder_bounce_catch_middle));
        requiredTimeToReach = std::max(length, 0.0f) / own;
        waitTime = std::max(m_RunningTime - requiredTimeToReach, 0.0f);
        m_RunningTime -= waitTime;
    } else if (m_FieldingAIData->IsSkidField) {
        requiredTimeToReach = std::max(distanceBetweenFielder - Setting::m_MaxTransformInSkid, 0.0f) / own;
        if (m_RunningTime < requiredTimeToReach) return; // the fielder is too late, so the ball crosses the rope
        m_RunningTime = requiredTimeToReach;
    }
    SendSecondFielder();
    if (waitTime > 0)
        Invoke(&CFielderRunningState::InvokeStartRun, waitTime);
    else
        InvokeStartRun();
}
void CFielderRunningState::InvokeStartRun() {
    Hub()->PlayFielderAnimationWithSpeed(Anim::fielder_run, FielderIDs,
                                         Module()->GetNormalisedFielderRunningAnimationSpeed(newFielder->m_RunningSpeed));
    if (m_FieldingAIData->CanBallBeFielded) Invoke(&CFielderRunningState::InvokePlayAnimationAfterRunningTimeOver, m_RunningTime);
    m_StartManualTransform = true;
}
void CFielderRunningState::FixGameUpdate(float a_fDeltaTime) {
    CFielderChaseState::FixGameUpdate(a_fDeltaTime);
    if (!startFixedupdate || !newFielder) return;
    ScoreBoundaryIfReached(1);
    RunToEndPosition(a_fDeltaTime, m_vecDirection);
    MoveSecondFielder(a_fDeltaTime, 0.6f, false);
}
void CFielderRunningState::InvokePlayAnimationAfterRunningTimeOver() {
    m_StartManualTransform = false;
    Hub()->FieldingChangeStateTo(m_FieldingAIData->IsSkidField ? StateEvents::FielderSkidThrowState
                                                               : StateEvents::FielderThrowingState);
}

void CFielderCatchingState::OnEnter() {
    CFielderChaseState::OnEnter();
    if (!StartChase()) return;
    FielderIDs = {m_FieldingAIData->FielderID};
    m_LerpTime = 0.1f;
    m_CatchPos = Hub()->GetCatchFramePosition(Anim::fielder_catch_1);
    newFielder->ActivateHeadIK();
    LiveBall()->SetTrailRenderer(false);
    newFielder->SetFielderPositionAsPerAnimationForCatch(m_FieldingAIData->CollisionPoint, m_CatchPos);
    if (m_FieldingAIData->StraightInHand) {
        timeToWait = std::max(m_FieldingAIData->CollisionTime - Setting::m_UniformPickAnimationTime, 0.0f);
        Invoke(&CFielderCatchingState::InvokeStartCatchAnimation, timeToWait);
    } else {
        InvokeStartCatchAnimation();
    }
    StopSecondFielder();
}
void CFielderCatchingState::InvokeStartCatchAnimation() {
    Hub()->PlayFielderAnimationInAnimator(CGameFSM::S_FSM->AnimationHashIDs().FL_sfielder_catch_1, FielderIDs);
    // one fixed step early, because the ball may be about to land
    newFielder->SetClipSpeedToMeetBall(TimeUntilContact() - Time::FixedStep, Anim::fielder_catch_1);
    newFielder->ActivateIKAfterThisTimeForCatch(0, 0.4f, m_ReverseLerpTime, m_FieldingAIData->CollisionPoint);
}
void CFielderCatchingState::FixGameUpdate(float a_fDeltaTime) {
    CFielderChaseState::FixGameUpdate(a_fDeltaTime);
    if (startFixedupdate) ScoreBoundaryIfReached(0.2f);
}
void CFielderCatchingState::OnExit() {
    CFielderChaseState::OnExit();
    FielderIDs.clear();
    m_BallTransform = {};
}

void CFielderJumpCatchState::OnEnter() {
    CFielderChaseState::OnEnter();
    if (!StartChase()) return;
    FielderIDs = {m_FieldingAIData->FielderID};
    const Vec3 point = m_FieldingAIData->CollisionPoint;
    const float time = m_FieldingAIData->CollisionTime;
    newFielder->SetAnimatorParameter("Jump_Height", point.y);
    m_AnimatorSpeed = 1;
    if (time >= Setting::m_TimeForJumpcatch) {
        waitTime = time - Setting::m_TimeForJumpcatch;
        newFielder->ActivateHeadIK();
        Invoke(&CFielderJumpCatchState::InvokePlayAnimationAfterWaitTimeOver, waitTime);
        return;
    }
    m_AnimatorSpeed = Setting::m_TimeForJumpcatch / std::max(time, 0.1f);
    newFielder->SetFielderPositionAsPerAnimationForThrowBackNew(point, Hub()->GetCatchFramePosition(Anim::fielder_jump_catch));
    InvokePlayAnimationAfterWaitTimeOver();
}
void CFielderJumpCatchState::InvokePlayAnimationAfterWaitTimeOver() {
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->PlayCrowdSound(CSFX_Type::CROWD_11, false);
    newFielder->SetAnimatorSpeed(m_AnimatorSpeed);
    Hub()->PlayFielderAnimationInAnimator(CGameFSM::S_FSM->AnimationHashIDs().FL_sfielder_jump_catch, FielderIDs);
}
void CFielderJumpCatchState::FixGameUpdate(float a_fDeltaTime) {
    CFielderChaseState::FixGameUpdate(a_fDeltaTime);
    if (startFixedupdate) ScoreBoundaryIfReached(0.2f);
}

void CFielderMissCatchState::OnEnter() {
    CFieldingState::OnEnter();
    const auto decision = Hub()->GetFieldingAIData();
    m_Fielder = decision ? FielderAt(decision->FielderID) : Ref<CFielder>();
    if (m_Fielder) {
        m_Fielder->m_amIFieldingTheBall = true;
        m_Fielder->PlayAnimation(Anim::fielder_pick_front);
    }
    Invoke(&CFielderMissCatchState::InvokeChangeToThrowingState, Setting::m_PickFrontAnimTime);
    // on a free hit or a no-ball he could not have been out, so no catch was missed
    if (!CGameFSM::S_FSM->CheckNoBallOrFreeBall()) Commentary::Say(CGameSoundManager_CommentaryType::catchdropped);
    StrokeNote::ShowDroppedCatch();
}
void CFielderMissCatchState::InvokeChangeToThrowingState() { TransitionTo(StateEvents::FielderThrowingState); }

void CFielderBouceBallFieldingState::OnEnter() {
    CFielderChaseState::OnEnter();
    if (StartChase()) newFielder->LootAtCollisionPoint(m_FieldingAIData->CollisionPoint);
}

void CFielderSkidRunState::OnEnter() {
    CFielderChaseState::OnEnter();
    Setting::m_ISSecondNearestFielderRunning = false;
    if (!StartChase()) return;
    constexpr float nearer = 0.4f;
    m_RunningTime = m_FieldingAIData->CollisionTime - Setting::m_UniformPickAnimationTime;
    if (m_RunningTime < 0) m_RunningTime = 0.01f;
    m_FielderRunningSpeed = std::max(distanceBetweenFielder - Setting::m_MaxTransformInSkid + nearer, 0.0f) / m_RunningTime;
    requiredTimeToReach = m_RunningTime;
    PlayRunningClip(m_FielderRunningSpeed);
    Invoke(&CFielderSkidRunState::InvokePlayAnimationAfterRunningTimeOver, m_RunningTime);
    m_StartManualTransform = true;
    SendSecondFielder();
}
void CFielderSkidRunState::FixGameUpdate(float a_fDeltaTime) {
    CFielderChaseState::FixGameUpdate(a_fDeltaTime);
    if (!startFixedupdate || !newFielder) return;
    ScoreBoundaryIfReached(1);
    RunInDirection(a_fDeltaTime);
    MoveSecondFielder(a_fDeltaTime, Setting::m_SpeedPercentageForSecondFielder, true);
}
void CFielderSkidRunState::InvokePlayAnimationAfterRunningTimeOver() {
    m_StartManualTransform = false;
    Hub()->FieldingChangeStateTo(StateEvents::FielderSkidThrowState);
}
void CFielderNormalFieldingState::Initialize() { m_stateEvent = StateEvents::FielderNormalFieldingState; }
void CFielderRunCatchState::Initialize() { m_stateEvent = StateEvents::FielderRunCatchState; }
void CFielderRunningState::Initialize() { m_stateEvent = StateEvents::FielderRunningState; }
void CFielderCatchingState::Initialize() { m_stateEvent = StateEvents::FielderCatchingState; }
void CFielderJumpCatchState::Initialize() { m_stateEvent = StateEvents::FielderJumpCatchState; }
void CFielderMissCatchState::Initialize() { m_stateEvent = StateEvents::FielderMissCatchState; }
void CFielderBouceBallFieldingState::Initialize() { m_stateEvent = StateEvents::FielderBouceBallFieldingState; }
void CFielderSkidRunState::Initialize() { m_stateEvent = StateEvents::FielderSkidRunState; }

DESCRIBE(CFielderNormalFieldingState, m_WicketKeeperRange, m_StumpsRange)
DESCRIBE(CFielderRunCatchState)
DESCRIBE(CFielderRunningState)
DESCRIBE(CFielderCatchingState)
DESCRIBE(CFielderJumpCatchState)
DESCRIBE(CFielderMissCatchState)
DESCRIBE(CFielderBouceBallFieldingState)
DESCRIBE(CFielderSkidRunState)
