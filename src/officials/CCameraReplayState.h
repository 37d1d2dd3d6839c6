#pragma once
#include "officials/BystanderHider.h"
#include "officials/CCameraFSM.h"

class CBowler;
class VirtualCamera;
enum class EReplayFor;
struct CBallDataVO;

// a camera flight past the stumps that a throw is aimed at
struct AnimateCameraProperties {
    std::vector<Vec3> Positions; // the first and the last position are not used
    float FOV_StartAt = 40, FOV_EndAt = 28, AnimationInTime = 2;
};

// Camera for replays: follows the bowler's run-up, then shows the event from a suitable position.
class CCameraReplayState : public CCameraState {
public:
    enum class GameState { None, RunUp, BallThrowing, UpdateReplayCamera, FinishUpdating };

    // During the run-up the camera moves to `LBowlingCrease`. It starts from one of the other three views, which depend on the
    // type of bowler.
    CCameraProperties LBowlingCrease, LLegSpin_MidPace, LOffSpin, LFaster;
    CCameraProperties Bowled, BackOfStumps, LBW, Stumping, InFrontOfStumps;
    AnimateCameraProperties CameraAtStrikerEnd, CameraAtStrikerEnd_Right, CameraAtNonStrikerEnd, CameraAtNonStrikerEnd_Right;
    Ref<::VirtualCamera> VirtualCamera; // moves the main camera and follows the ball
    Ref<SceneObject> Focus;             // a point near the ball that the camera looks at
    float TimeFreezeDistFromBallToWicket = 2;

    GameState State{};
    Ref<SceneObject> Ball, RunoutStumps;
    Ref<CBowler> Bowler;
    std::shared_ptr<CBallDataVO> Lastballdata;
    float fTimer = 0, BowlerDistanceToCrease = 0;
    CCameraProperties CurrentCP;
    AnimateCameraProperties CurrentACP;
    Quat LastCameraRotation{1, 0, 0, 0};
    bool RunOutAtStrikerEnd = false, IsRunoutCameraAnimating = false;
    bool IsWicketCamSwitched = false; // true after the cut to the second camera; keeps its value until a later replay clears it

    void Initialize() override { m_StateEvent = StateEvents::CameraReplayState; }
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void SetReplayCamera(EReplayFor what);

private:
    Routine SetCameraToStart();
    Routine AnimateCamera();
    void FollowRunUp();
    void FollowRunOut(float deltaTime);
    void ChooseRunOutEnd(bool isFromRight);
    void CutToWicket();
    bool IsBallAboutToReachStumps(float seconds);
    void CutToFieldCamera(bool isSecondCut);
    void SetVirtualCameraView(const CCameraProperties& view);
    void AimAndZoomAtBall(float seconds);
    void MoveCameraAwayFromBall();
    bool DoesReplayStartAtStumps = false, ShouldCameraAimImmediately = false;
    void StopFollowingAtBoundary();
    bool IsCaughtBehindWicket() const;
    void CutToCatcherIfDue(float deltaTime);
    BystanderHider Bystanders;
    Vec3 PreviousBallPosition{0};
    bool IsCameraAtCatcher = false, IsCameraAtWicket = false;
    float SecondsSinceStroke = 0;
    bool IsSecondCutDue(float seconds);
    float BowlerToCreaseDistance() const;
    Vec3 BallPosition() const; // as drawn
    Vec3 RunOutBailsPosition() const;
};
