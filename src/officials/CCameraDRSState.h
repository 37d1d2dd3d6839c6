// Cameras for a review by the third umpire, and for the view of the last six balls.
#pragma once
#include "officials/CCameraFSM.h"

class CBall;
class CBowler;
class CDRSSnickometer;

// The replay slows down towards the contact of ball and batsman, and three more cameras show that moment. Afterwards the camera
// flies around the traced path of the ball.
class CCameraDRSState : public CCameraState {
public:
    enum class CameraSequence { Ready, MakeVisible, BowlerAtCrease, CameraSwitch, BallContact, Finalize, None };

    Ref<SceneObject> InfraredCameraRef, SpotMarkerRef; // prefabs
    CameraSequence Sequence{};
    Ref<CBowler> Bowler;
    Ref<CBall> Ball;
    Ref<SceneObject> MainCam;
    Ref<Camera> Cam1, Cam2, Cam3;
    Ref<CDRSSnickometer> Snickometer;
    Ref<SceneObject> Spot; // marks where the ball touched the batsman
    CCameraProperties Shot_NormalView{{0, 2.5f, -12}, {7, 0, 0}, 25};
    CCameraProperties BowlerAtCrease_ShotFromLeft{{-12, 1, -9.5f}, {0, 90, 0}, 20};
    CCameraProperties BowlerAtCrease_ShotFromRight{{12, 1, -9.5f}, {0, -90, 0}, 20};
    bool StartFade = false;
    float AnalysisTime = 3;
    RoutineHandle coRot;

    void Initialize() override { m_StateEvent = StateEvents::CameraDRSState; }
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void SwitchToHawkeyeMode();
    Routine RotateInTime(float seconds, float fieldOfView);
    void CreateCameraAndViews();
    void CreateSpot();

private:
    Routine HawkeyeMode();
    void CutToContact();
};

// Camera for `CHawkEyeState`, which draws the paths of the last six balls.
class CCameraHawkeyeState : public CCameraState {
public:
    void Initialize() override { m_StateEvent = StateEvents::CameraHawkeyeState; }
    void OnEnter() override;
    void OnExit() override;

private:
    Routine AutoSkipHawkEye();
};
