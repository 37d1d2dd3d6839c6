#pragma once
#include "data/FloatMinMax.h"
#include "officials/CCameraFSM.h"

class CBall;
class VirtualCamera;
namespace QB {
class CFieldingAIData;
}

// Keeps a hit ball in the picture, and closes in on whoever stops it.
class CCameraStaticBallBatHitState : public CCameraState {
public:
    enum class CameraState {
        InsideInnerCircle,
        FieldedInInnerRegion, // never
        CrossedInnerCircle,
        FieldedInOuterRegion,
        FielderThrowFromOuterRegion,
        BoundaryFOVTransition,
        CrossedBoundary
    };
    Ref<VirtualCamera> FollowCamera; // that leads the main one
    Ref<SceneObject> Focus;          // what it looks at: the ball with what tells where that is
    float FOVSpeed = 0.2f;           // how fast the timer below runs
    FloatMinMax m_TimerFOVMinMaxRange{0, 0.05f};

    Ref<CBall> cBall;
    std::shared_ptr<QB::CFieldingAIData> FieldingAIData; // none until the fielding side has decided
    const CCamera* CameraDetails = nullptr;              // that watches the throw
    float MinFOV = CCameraSetting::FOV_Min, MaxFOV = CCameraSetting::FOV_Max, TimerFOV = 0, mTargetFOV = 0;
    float Lens = 0; // as narrow as the ball alone would allow
    Vec3 Stand{0};  // whence the camera sets out after the ball
    Quat LastCameraRotation{1, 0, 0, 0};
    CameraState CamState{};
    bool DidBallCrossedInnerCircle = false, StraightDriveRegion = false, ZoomToCloseUp = false, WasThrown = false;

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void FixGameUpdate(float a_fDeltaTime) override;

private:
    void StartBallCameraFollow();
    Routine AskFielders();
    void SwitchFOVByCameraState(float a_fDeltaTime);
    void SetCameraDetails(const CCamera& view);
    void SmoothTo(float fieldOfView);
    void ZoomInside(float step); // while the ball is in the inner circle
    void ZoomOutside(float step);
    void GoOn(CameraState next, float lens);
    void StandOpposite();
    void Glide(float seconds);
    void Frame(float seconds);
    float BeyondReach(Vec3 ball) const;
    void StopFollowing();
    bool IsBallStraight() const;
};
