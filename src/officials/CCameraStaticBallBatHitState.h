#pragma once
#include "data/FloatMinMax.h"
#include "officials/CCameraFSM.h"

class CBall;
class VirtualCamera;
namespace QB {
class CFieldingAIData;
}

// Camera for a ball in play: keeps the ball in the picture, and zooms in on the fielder who stops it.
class CCameraStaticBallBatHitState : public CCameraState {
public:
    enum class CameraState {
        InsideInnerCircle,
        FieldedInInnerRegion, // no code uses this state
        CrossedInnerCircle,
        FieldedInOuterRegion,
        FielderThrowFromOuterRegion,
        BoundaryFOVTransition,
        CrossedBoundary
    };
    Ref<VirtualCamera> FollowCamera; // controls the main camera
    Ref<SceneObject> Focus; // the point that the camera looks at, so that the ball and its surroundings are in the picture
    float FOVSpeed = 0.2f;  // how fast `TimerFOV` grows
    FloatMinMax m_TimerFOVMinMaxRange{0, 0.05f};

    Ref<CBall> cBall;
    std::shared_ptr<QB::CFieldingAIData> FieldingAIData; // null until the fielding side's AI has decided
    const CCamera* CameraDetails = nullptr;              // the view for a throw near the pitch
    float MinFOV = CCameraSetting::FOV_Min, MaxFOV = CCameraSetting::FOV_Max, TimerFOV = 0, mTargetFOV = 0;
    float FieldOfViewForBallAlone = 0; // field of view in degrees for the ball alone; BallFraming may need a wider one
    Vec3 StartPosition{0};             // the camera's position before it follows the ball
    Quat LastCameraRotation{1, 0, 0, 0};
    CameraState CamState{};
    bool DidBallCrossedInnerCircle = false, StraightDriveRegion = false, ZoomToCloseUp = false, WasBallThrown = false;

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void ShowPitch(); // a fixed view of the batsmen and the end to which the ball is thrown

private:
    void StartBallCameraFollow();
    Routine AwaitFieldingDecision();
    void SwitchFOVByCameraState(float a_fDeltaTime);
    void SetCameraDetails(const CCamera& view);
    void SmoothFieldOfViewTo(float fieldOfView);
    void ZoomInsideInnerCircle(float step);
    void ZoomOutsideInnerCircle(float step);
    void StartZoom(CameraState next, float fieldOfView);
    void ChooseStartPosition();
    void FollowBall(float seconds);
    void AimAndZoomAtBall(float seconds);
    float BoundaryViewBlend(Vec3 ball) const;
    void StopFollowingBall();
    bool IsBallInAnyDriveRegion() const;
};
