#include "officials/CCameraStaticBallBatHitState.h"
#include "bowling/BallPath.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBallThrowState.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Running.h"
#include "data/GameplayConstants.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingAIData.h"
#include "foundation/CUtilities_Ranges.h"
#include "match/CGameModuleHandler.h"
#include "officials/BallFraming.h"
#include "officials/BattingGround.h"
#include "officials/CCameraModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

using Setting = CCameraSetting;

namespace {
// The camera follows the ball `CameraFollowDelay` seconds after the contact. A throw that is less than `NearPitchDistance` metres
// from the middle of the pitch gets a fixed view.
constexpr float CameraFollowDelay = 0.25f, NearPitchDistance = 15;
// The camera follows a ball over the boundary until it is behind the boards and this low, in metres.
constexpr float MaxHeightToStopFollowing = 3.8f;
constexpr float CameraTurnFractionAfterBoundary =
    0.002f; // the share of the remaining angle by which the camera turns in each fixed step
// Fields of view in degrees, and the height in metres that the picture shows around a catch.
constexpr float NarrowestFieldOfView = 11, FieldOfViewForStands = 26, VisibleHeightAtCatch = 6;
// The camera's distance from the ball, and its height, in metres. `DistancePerBallHeight` is added to the distance for each metre
// of the ball's height.
constexpr float CameraToBallDistance = 45, LoweredCameraHeight = 6.5f, DistancePerBallHeight = 3;
constexpr float BallDistanceForCatchCloseUp = 16; // metres between the ball and the catch at which the camera closes in
// The middle of the picture is above the ball by this share of the picture's height.
constexpr float CentreAboveBallInPictureHeights = 0.1f;
constexpr float CameraFollowRate = 4;
Ref<CCameraModuleHandler> Cameras() {
    const auto hub = CGameModuleHandler::Instance();
    return hub ? hub->CameraModuleHandler() : Ref<CCameraModuleHandler>();
}
} // namespace

void CCameraStaticBallBatHitState::Initialize() {
    m_StateEvent = StateEvents::CameraStaticBallBatHitState;
    CBall::OnTriggeredByInnerCircle.Add(this, [this] { DidBallCrossedInnerCircle = true; });
}
void CCameraStaticBallBatHitState::OnEnter() {
    CCameraState::OnEnter();
    if (const auto cameras = Cameras()) cameras->ReParent();
    const auto balls =
        CGameModuleHandler::Instance() ? CGameModuleHandler::Instance()->BallModuleHandler() : Ref<CBallModuleHandler>();
    cBall = balls ? balls->m_ball : Ref<CBall>();
    Run(AwaitFieldingDecision());
    if (const auto driver = CameraRef ? CameraRef->Object().Get<CameraDriver>() : Ref<CameraDriver>()) driver->SetEnabled(true);
    Invoke(&CCameraStaticBallBatHitState::StartBallCameraFollow, CameraFollowDelay);
}
Routine CCameraStaticBallBatHitState::AwaitFieldingDecision() {
    FieldingAIData = {};
    while (!FieldingAIData) {
        if (const auto hub = CGameModuleHandler::Instance()) FieldingAIData = hub->GetFieldingAIData();
        if (!FieldingAIData) co_await EndOfFrame();
    }
}
void CCameraStaticBallBatHitState::StartBallCameraFollow() {
    if (!FollowCamera || !cBall) return;
    FollowCamera->Target = Focus ? Focus : Ref<SceneObject>(&cBall->Object());
    ChooseStartPosition();
    FollowCamera->FieldOfView = FieldOfViewForBallAlone = StartAt.FOV;
    AimAndZoomAtBall(1);
    FollowCamera->SetEnabled(true);
    MinFOV = Setting::FOV_Min;
    MaxFOV = Setting::FOV_Max;
    ZoomToCloseUp = DidBallCrossedInnerCircle = WasBallThrown = false;
    mTargetFOV = TimerFOV = 0;
    CamState = CameraState::InsideInnerCircle;
    StraightDriveRegion = IsBallInAnyDriveRegion();
}
// Places the camera so that the ball flies away from it, towards the fielders and the stands, and never passes above it.
void CCameraStaticBallBatHitState::ChooseStartPosition() {
    const auto& shot = CGameModuleHandler::m_shot;
    // true for a shot towards the bowler's end; a ball that was not hit flies on to the wicketkeeper
    const bool isTurned = CGameSettings::m_bBallHit && Normalised(shot.m_vecDirection).z < 0;
    Vec3 place = StartAt.Position, turn = StartAt.Rotation;
    if (isTurned) {
        place.z = -place.z;
        turn.y += 180;
    }
    StartPosition = place;
    FollowBall(1);
    FollowCamera->Object().SetRotation(FromEuler(turn));
}
// Moves the camera after the ball, near enough to distinguish ball and fielder from the grass, but not into the stands.
void CCameraStaticBallBatHitState::FollowBall(float seconds) {
    const Vec3 ball = cBall->Object().Position(), below = VectorUtils::OnGround(ball);
    const float inside = std::min(1.0f, CGameSettings::m_BoundaryCheck / std::max(glm::length(below), 1.0f));
    const Vec3 way = inside * below - VectorUtils::OnGround(StartPosition);
    const float ahead = std::max(glm::length(way) - CameraToBallDistance - DistancePerBallHeight * std::max(ball.y, 0.0f), 0.0f);
    Vec3 place = StartPosition + ahead * Normalised(way);
    // The camera goes so low that the background is the stands instead of bare grass.
    place.y = Lerp(place.y, LoweredCameraHeight, ahead / CameraToBallDistance);
    auto& eye = FollowCamera->Object();
    eye.SetPosition(Lerp(eye.Position(), place, std::min(1.0f, CameraFollowRate * seconds)));
}
// 0 while a fielder could still stop the ball, rising to 1 near the boundary rope.
float CCameraStaticBallBatHitState::BoundaryViewBlend(Vec3 ball) const {
    const float turns = FieldingAIData->IsSix ? 14.0f : 4.0f; // the view begins to change this many metres before the rope
    return std::clamp((glm::length(VectorUtils::OnGround(ball)) - CGameSettings::m_BoundaryCheck + turns) / 8, 0.0f, 1.0f);
}
void CCameraStaticBallBatHitState::AimAndZoomAtBall(float seconds) {
    if (!Focus || FollowCamera->Target != Focus) return;
    FollowBall(seconds);
    // a catch is shown closer, so that the fielder's face can be seen
    const bool isCatch = FieldingAIData && FieldingAIData->ISBallCatched;
    const Vec3 ball = cBall->Object().Position();
    const bool isOver = glm::length(VectorUtils::OnGround(ball)) > CGameSettings::m_BoundaryCheck;
    const Vec3 eye = FollowCamera->Object().Position();
    const float narrowest = isCatch
                                ? glm::degrees(VisibleHeightAtCatch / std::max(glm::distance(eye, ball), VisibleHeightAtCatch))
                            : isOver ? FieldOfViewForStands
                                     : NarrowestFieldOfView;
    auto framing = BallFraming::Compute(eye, ball, isCatch ? narrowest : std::max(FieldOfViewForBallAlone, narrowest), !isCatch);
    const float comesDown = isCatch ? glm::distance(ball, FieldingAIData->CollisionPoint) : 99;
    // Close to the catch, the picture shows only the ball and the fielder who waits below it.
    if (comesDown < BallDistanceForCatchCloseUp) {
        const Vec3 feet = VectorUtils::OnGround(FieldingAIData->CollisionPoint);
        const float top = std::max(ball.y + 0.6f, 3.2f);
        framing.FieldOfView = glm::degrees(2 * std::atan((top + 1.6f) / 2 / glm::distance(eye, feet)));
        framing.Target = Lerp(feet, ball * Vec3(1, 0, 1), 0.5f) + Vec3(0, top / 2 - 0.2f, 0);
    }
    const float gone = FieldingAIData && !isCatch ? BoundaryViewBlend(ball) : 0;
    // near the rope, the picture changes to the ball and the stand that it flies into, without the fielder and the grass in
    // between
    if (gone > 0) {
        const Vec3 way = ball - eye;
        const float up = std::atan2(way.y, glm::length(Vec2(way.x, way.z))) +
                         glm::radians(CentreAboveBallInPictureHeights * FieldOfViewForStands);
        const Vec3 flat = Normalised(Vec3(way.x, 0, way.z));
        framing.Target = Lerp(framing.Target, eye + 50.0f * (std::cos(up) * flat + Vec3(0, std::sin(up), 0)), gone);
        framing.FieldOfView = Lerp(framing.FieldOfView, FieldOfViewForStands, gone);
    }
    FollowCamera->FieldOfView += (framing.FieldOfView - FollowCamera->FieldOfView) * std::min(1.0f, (isCatch ? 9 : 4) * seconds);
    Vec3 aim = framing.Target; // the point in the middle of the picture
    if (isCatch && FieldingAIData->IsGonnaCatchAfterProbability)
        // Keeps the fielder in the lower half of the picture, because the text that announces the catch is in the upper half. A
        // dropped catch has its text at the bottom.
        aim.y += glm::distance(aim, FollowCamera->Object().Position()) *
                 glm::radians((comesDown < BallDistanceForCatchCloseUp ? 0.1f : 0.2f) * std::min(framing.FieldOfView, 5.0f));
    Focus->SetPosition(aim);
    if (CameraRef && seconds < 1)
        // Starts from the main camera's rotation, so that the picture does not jump when `FollowCamera` turns towards its target.
        FollowCamera->Object().SetRotation(CameraRef->Object().Rotation());
}
bool CCameraStaticBallBatHitState::IsBallInAnyDriveRegion() const {
    using enum GroundDivision;
    const auto division =
        BattingGround::Instance ? BattingGround::Instance->GetGroundDivisionByBallPosition(cBall->Object().Position()) : None;
    return division == StraightDrive || division == OffDrive || division == OnDrive;
}
void CCameraStaticBallBatHitState::StopFollowingBall() {
    if (!FollowCamera) return;
    FollowCamera->SetEnabled(false);
    FollowCamera->Target = {};
}
void CCameraStaticBallBatHitState::OnExit() {
    CCameraState::OnExit();
    // otherwise this timer would change the view of the next state
    CancelInvoke(&CCameraStaticBallBatHitState::StartBallCameraFollow);
    StopRoutines();
    FieldingAIData = {};
    StopFollowingBall();
}

void CCameraStaticBallBatHitState::FixGameUpdate(float a_fDeltaTime) {
    CCameraState::FixGameUpdate(a_fDeltaTime);
    if (!cBall || !FollowCamera) return;
    const auto ball = CBallFSM::Instance();
    WasBallThrown = WasBallThrown || (ball && ball->IsInState(CBallState_StateEvents::Throw));
    // The view stays as it is once the throw is over and the bowler has the ball again.
    if (WasBallThrown && ball && ball->IsInState(CBallState_StateEvents::InHand)) return;
    // It also stays once nobody waits for the throw, because the next ball follows in a moment. Only the signal for a no-ball or
    // byes takes longer.
    const auto thrown = ball ? ball->CurrentState().As<CBallThrowState>() : Ref<CBallThrowState>();
    const bool hasSignal = CGameSettings::m_EBallType != CGameSettings::EBallType::NORMAL_BALL || !CGameSettings::m_bBallHit;
    if (thrown && thrown->IsCutShort && !hasSignal) return;
    SwitchFOVByCameraState(a_fDeltaTime);
    if (FollowCamera->IsEnabled()) AimAndZoomAtBall(a_fDeltaTime);
    if (CGameSettings::WicketType == CGameSettings_EWicketType::BOWLED || !ball ||
        !ball->IsInState(CBallState_StateEvents::Throw) || glm::length(cBall->Object().Position()) >= NearPitchDistance)
        return;
    ShowPitch();
}
void CCameraStaticBallBatHitState::ShowPitch() {
    const auto cameras = Cameras();
    CameraDetails = cameras ? cameras->GetLoopingCamera(FieldingAIData && FieldingAIData->CollisionPoint.x < 0) : nullptr;
    if (!CameraDetails) return;
    SetCameraDetails(*CameraDetails);
    StopFollowingBall();
}
void CCameraStaticBallBatHitState::SetCameraDetails(const CCamera& view) {
    SetProperties({view.Position, view.Rotation, view.FOV});
}

void CCameraStaticBallBatHitState::SmoothFieldOfViewTo(float fieldOfView) {
    FieldOfViewForBallAlone = SmoothStep(FieldOfViewForBallAlone, fieldOfView, TimerFOV);
}
void CCameraStaticBallBatHitState::StartZoom(CameraState next, float fieldOfView) {
    CamState = next;
    mTargetFOV = fieldOfView;
    TimerFOV = 0;
}
void CCameraStaticBallBatHitState::ZoomInsideInnerCircle(float step) {
    if (!FieldingAIData) return;
    const auto closeIn = [&] {
        TimerFOV += step;
        SmoothFieldOfViewTo(MinFOV);
    };
    const bool isCatch = FieldingAIData->CanBallBeFielded && FieldingAIData->ISBallCatched;
    if (!ZoomToCloseUp && !CGameSettings::m_bBatsmanRunningStarted && isCatch) {
        closeIn();
        ZoomToCloseUp = std::abs(FieldOfViewForBallAlone - MinFOV) < 0.01f;
    }
    if (DidBallCrossedInnerCircle) CamState = CameraState::CrossedInnerCircle;
    if (ZoomToCloseUp) closeIn();
}
void CCameraStaticBallBatHitState::ZoomOutsideInnerCircle(float step) {
    const Vec3 ball = cBall->Object().Position();
    const float rope = CGameSettings::m_BoundaryCheck, near = Setting::GroundBufferForFOV;
    const float across = CUtilities::NormaliseInRange(std::abs(FollowCamera->Object().Position().z - ball.z), near,
                                                      2 * rope + near, MinFOV, MaxFOV);
    TimerFOV = std::clamp(TimerFOV + step, m_TimerFOVMinMaxRange.Min, m_TimerFOVMinMaxRange.Max);
    if (!FieldingAIData) return;
    const bool isFielded = FieldingAIData->CanBallBeFielded;
    if (!isFielded && std::abs(glm::length(ball) - rope) <= Setting::BoundaryCheckFOVMargin)
        return StartZoom(CameraState::BoundaryFOVTransition,
                         StraightDriveRegion ? Setting::StraightBroundaryFOVFromOppositeDirection : MinFOV);
    if (isFielded && glm::distance(ball, FieldingAIData->CollisionPoint) <= Setting::BallToFielderFOVMargin) {
        const bool isStraight = StraightDriveRegion && BattingGround::Instance &&
                                BattingGround::Instance->GetGroundDivisionByBallPosition(ball) == GroundDivision::StraightDrive;
        return StartZoom(CameraState::FieldedInOuterRegion, isStraight ? MaxFOV : MinFOV + Setting::ZoomInFOVBuffer);
    }
    SmoothFieldOfViewTo(MaxFOV - (across - MinFOV));
}
void CCameraStaticBallBatHitState::SwitchFOVByCameraState(float a_fDeltaTime) {
    using enum CameraState;
    const Vec3 ball = cBall->Object().Position();
    const float step = a_fDeltaTime * FOVSpeed;
    switch (CamState) {
    case InsideInnerCircle: return ZoomInsideInnerCircle(step);
    case FieldedInInnerRegion: return;
    case CrossedInnerCircle: return ZoomOutsideInnerCircle(step);
    case FieldedInOuterRegion:
        TimerFOV += step;
        SmoothFieldOfViewTo(mTargetFOV);
        if (CBallFSM::Instance() && CBallFSM::Instance()->IsInState(CBallState_StateEvents::Throw))
            StartZoom(FielderThrowFromOuterRegion, FieldOfViewForBallAlone + 2 * Setting::ZoomInFOVBuffer);
        return;
    case FielderThrowFromOuterRegion: TimerFOV += step; return SmoothFieldOfViewTo(mTargetFOV);
    case BoundaryFOVTransition:
        TimerFOV += StraightDriveRegion ? 2 * step : step;
        SmoothFieldOfViewTo(mTargetFOV);
        if (ball.y >= MaxHeightToStopFollowing || glm::length(ball) <= GameplayConstants::Config::BoundaryBannerDistance) return;
        LastCameraRotation = LookRotation(ball - FollowCamera->Object().Position());
        FollowCamera->Target = {}; // without a target the camera only turns slowly to LastCameraRotation
        cBall->SetTrailRenderer(false);
        CamState = CrossedBoundary;
        return;
    case CrossedBoundary:
        FollowCamera->Object().SetRotation(
            Slerp(FollowCamera->Object().Rotation(), LastCameraRotation, CameraTurnFractionAfterBoundary));
        return;
    }
}

DESCRIBE(CCameraStaticBallBatHitState, FollowCamera, Focus, FOVSpeed, m_TimerFOVMinMaxRange)
