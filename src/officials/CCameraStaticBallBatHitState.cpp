#include "officials/CCameraStaticBallBatHitState.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "data/CGameSettings.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingAIData.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "match/CGameModuleHandler.h"
#include "officials/BattingGround.h"
#include "officials/CCameraModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

using Setting = CCameraSetting;

namespace {
constexpr float FollowDelay = 0.25f, NearThePitch = 15; // seconds, metres
constexpr float BeyondTheRope = 103, AboveTheStands = 3.8f;
constexpr float LastTurn = 0.002f; // of the way, each step
constexpr float NarrowestLens = 11, WidestForOthers = 27, WidestLens = 48, PictureShape = 1.7f;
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
    Run(AskFielders());
    if (const auto driver = CameraRef ? CameraRef->Object().Get<CameraDriver>() : Ref<CameraDriver>()) driver->SetEnabled(true);
    Invoke(&CCameraStaticBallBatHitState::StartBallCameraFollow, FollowDelay);
}
Routine CCameraStaticBallBatHitState::AskFielders() {
    FieldingAIData = {};
    while (!FieldingAIData) {
        if (const auto hub = CGameModuleHandler::Instance()) FieldingAIData = hub->GetFieldingAIData();
        if (!FieldingAIData) co_await EndOfFrame();
    }
}
void CCameraStaticBallBatHitState::StartBallCameraFollow() {
    if (!FollowCamera || !cBall) return;
    FollowCamera->Target = Focus ? Focus : Ref<SceneObject>(&cBall->Object());
    StandOpposite();
    FollowCamera->FieldOfView = Lens = StartAt.FOV;
    Frame(1);
    FollowCamera->SetEnabled(true);
    MinFOV = Setting::FOV_Min;
    MaxFOV = Setting::FOV_Max;
    ZoomToCloseUp = DidBallCrossedInnerCircle = false;
    mTargetFOV = TimerFOV = 0;
    CamState = CameraState::InsideInnerCircle;
    StraightDriveRegion = IsBallStraight();
}
// The ball flies away from the camera, towards a field, a rope and a stand; it never comes down behind it.
void CCameraStaticBallBatHitState::StandOpposite() {
    const auto shot = CGameFSM::S_FSM->GetBallBatHitData();
    const bool isTurned = Normalised(shot.m_vecDirection).z < 0;
    Vec3 place = StartAt.Position, turn = StartAt.Rotation;
    if (isTurned) {
        place.z = -place.z;
        turn.y += 180;
    }
    FollowCamera->Object().SetPosition(place);
    FollowCamera->Object().SetRotation(FromEuler(turn));
}
// The ball and the spot below it are always in the picture; so is the nearest fielder, or the rope, when he is not too far away.
void CCameraStaticBallBatHitState::Frame(float seconds) {
    if (!Focus || FollowCamera->Target != Focus) return;
    const Vec3 eye = FollowCamera->Object().Position(), ball = cBall->Object().Position();
    const Vec3 below = VectorUtils::OnGround(ball);
    const float heading = std::atan2(below.x - eye.x, below.z - eye.z);
    const auto seen = [&](Vec3 place) { // degrees to the right and up
        const Vec3 way = place - eye;
        return Vec2(glm::degrees(std::remainder(std::atan2(way.x, way.z) - heading, glm::two_pi<float>())),
                    glm::degrees(std::atan2(way.y, glm::length(Vec2(way.x, way.z)))));
    };
    const Vec2 mark = seen(ball);
    Vec2 low = glm::min(mark, seen(below)), high = glm::max(mark, seen(below));
    const auto lensFor = [](Vec2 from, Vec2 to) { return 1.4f * std::max(to.y - from.y, (to.x - from.x) / PictureShape) + 3; };
    const auto take = [&](Vec3 place) {
        const Vec2 at = seen(place), from = glm::min(low, at), to = glm::max(high, at);
        if (lensFor(from, to) > WidestForOthers) return;
        low = from;
        high = to;
    };
    Ref<CFielder> nearest;
    const auto distance = [&](const Ref<CFielder>& who) { return glm::distance(who->Object().Position(), below); };
    for (const auto& fielder : CGameModuleHandler::Instance()->GetFieldersList())
        if (fielder && (!nearest || distance(fielder) < distance(nearest))) nearest = fielder;
    if (nearest) take(nearest->Object().Position() + Vec3(0, 1.8f, 0));
    const float away = glm::length(below);
    if (away > 1 && away > 0.6f * CGameSettings::m_BoundaryCheck) take(below * (CGameSettings::m_BoundaryCheck / away));
    const float lens = std::clamp(lensFor(low, high), std::max(Lens, NarrowestLens), WidestLens);
    Vec2 aim = (low + high) / 2.0f;
    aim.y = std::max(aim.y, mark.y - 0.38f * lens); // however high it flies
    FollowCamera->FieldOfView += (lens - FollowCamera->FieldOfView) * std::min(1.0f, 4 * seconds);
    const float turn = heading + glm::radians(aim.x), up = glm::radians(aim.y);
    Focus->SetPosition(eye + 50.0f * Vec3(std::sin(turn) * std::cos(up), std::sin(up), std::cos(turn) * std::cos(up)));
}
bool CCameraStaticBallBatHitState::IsBallStraight() const {
    using enum GroundDivision;
    const auto division =
        BattingGround::Instance ? BattingGround::Instance->GetGroundDivisionByBallPosition(cBall->Object().Position()) : None;
    return division == StraightDrive || division == OffDrive || division == OnDrive;
}
void CCameraStaticBallBatHitState::StopFollowing() {
    if (!FollowCamera) return;
    FollowCamera->SetEnabled(false);
    FollowCamera->Target = {};
}
void CCameraStaticBallBatHitState::OnExit() {
    CCameraState::OnExit();
    CancelInvoke(&CCameraStaticBallBatHitState::StartBallCameraFollow); // it would take the next state's picture
    StopRoutines();
    FieldingAIData = {};
    StopFollowing();
}

void CCameraStaticBallBatHitState::FixGameUpdate(float a_fDeltaTime) {
    CCameraState::FixGameUpdate(a_fDeltaTime);
    if (!cBall || !FollowCamera) return;
    SwitchFOVByCameraState(a_fDeltaTime);
    if (FollowCamera->IsEnabled()) Frame(a_fDeltaTime);
    const auto ball = CBallFSM::Instance();
    if (CGameSettings::WicketType == CGameSettings_EWicketType::BOWLED || !ball || !ball->IsIn(CBallState_StateEvents::Throw) ||
        glm::length(cBall->Object().Position()) >= NearThePitch)
        return;
    const auto cameras = Cameras();
    CameraDetails = cameras ? cameras->GetLoopingCamera(FieldingAIData && FieldingAIData->CollisionPoint.x < 0) : nullptr;
    if (!CameraDetails) return;
    SetCameraDetails(*CameraDetails);
    StopFollowing();
}
void CCameraStaticBallBatHitState::SetCameraDetails(const CCamera& view) {
    SetProperties({view.Position, view.Rotation, view.FOV});
}

void CCameraStaticBallBatHitState::SmoothTo(float fieldOfView) {
    Lens = SmoothStep(Lens, fieldOfView, TimerFOV);
}
void CCameraStaticBallBatHitState::SwitchFOVByCameraState(float a_fDeltaTime) {
    using enum CameraState;
    const Vec3 ball = cBall->Object().Position();
    const float away = glm::length(ball), rope = CGameSettings::m_BoundaryCheck, step = a_fDeltaTime * FOVSpeed;
    const auto goOn = [this](CameraState next, float target) {
        CamState = next;
        mTargetFOV = target;
        TimerFOV = 0;
    };
    switch (CamState) {
    case InsideInnerCircle: {
        if (!FieldingAIData) return;
        const auto closeIn = [&] {
            TimerFOV += step;
            SmoothTo(MinFOV);
        };
        if (!ZoomToCloseUp && !CGameSettings::m_bBatsmanRunningStarted && FieldingAIData->CanBallBeFielded &&
            FieldingAIData->ISBallCatched) {
            closeIn();
            ZoomToCloseUp = std::abs(Lens - MinFOV) < 0.01f;
        }
        if (DidBallCrossedInnerCircle) CamState = CrossedInnerCircle;
        if (ZoomToCloseUp) closeIn();
        return;
    }
    case FieldedInInnerRegion: return;
    case CrossedInnerCircle: {
        const float near = Setting::GroundBufferForFOV;
        const float across = CUtilities::NormaliseInRange(std::abs(FollowCamera->Object().Position().z - ball.z), near,
                                                          2 * rope + near, MinFOV, MaxFOV);
        TimerFOV = std::clamp(TimerFOV + step, m_TimerFOVMinMaxRange.Min, m_TimerFOVMinMaxRange.Max);
        if (!FieldingAIData) return;
        if (!FieldingAIData->CanBallBeFielded && std::abs(away - rope) <= Setting::BoundaryCheckFOVMargin)
            return goOn(BoundaryFOVTransition, StraightDriveRegion ? Setting::StraightBroundaryFOVFromOppositeDirection : MinFOV);
        if (FieldingAIData->CanBallBeFielded &&
            glm::distance(ball, FieldingAIData->CollisionPoint) <= Setting::BallToFielderFOVMargin) {
            const bool isStraight =
                StraightDriveRegion && BattingGround::Instance &&
                BattingGround::Instance->GetGroundDivisionByBallPosition(ball) == GroundDivision::StraightDrive;
            return goOn(FieldedInOuterRegion, isStraight ? MaxFOV : MinFOV + Setting::ZoomInFOVBuffer);
        }
        return SmoothTo(MaxFOV - (across - MinFOV));
    }
    case FieldedInOuterRegion:
        TimerFOV += step;
        SmoothTo(mTargetFOV);
        if (CBallFSM::Instance() && CBallFSM::Instance()->IsIn(CBallState_StateEvents::Throw))
            goOn(FielderThrowFromOuterRegion, Lens + 2 * Setting::ZoomInFOVBuffer);
        return;
    case FielderThrowFromOuterRegion: TimerFOV += step; return SmoothTo(mTargetFOV);
    case BoundaryFOVTransition:
        TimerFOV += StraightDriveRegion ? 2 * step : step;
        SmoothTo(mTargetFOV);
        if (ball.y >= AboveTheStands || away <= BeyondTheRope) return;
        LastCameraRotation = LookRotation(ball - FollowCamera->Object().Position());
        if (CameraRef) FollowCamera->Object().SetRotation(CameraRef->Object().Rotation()); // from here it only drifts
        FollowCamera->Target = {};
        cBall->SetTrailRenderer(false);
        CamState = CrossedBoundary;
        return;
    case CrossedBoundary:
        FollowCamera->Object().SetRotation(Slerp(FollowCamera->Object().Rotation(), LastCameraRotation, LastTurn));
        return;
    }
}

DESCRIBE(CCameraStaticBallBatHitState, FollowCamera, Focus, FOVSpeed, m_TimerFOVMinMaxRange)
