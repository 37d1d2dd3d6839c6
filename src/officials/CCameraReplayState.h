#pragma once
#include "officials/Bystanders.h"
#include "officials/CCameraFSM.h"

class CBowler;
class VirtualCamera;
enum class EReplayFor;
struct CBallDataVO;

struct AnimateCameraProperties { // a flight past the wicket that a throw goes to
    std::vector<Vec3> Positions; // the first and the last one only shape its ends
    float FOV_StartAt = 40, FOV_EndAt = 28, AnimationInTime = 2;
};

// A replay: along with the run-up, then from where its reason is seen best.
class CCameraReplayState : public CCameraState {
public:
    enum class GameState { None, RunUp, BallThrowing, UpdateReplayCamera, FinishUpdating };

    CCameraProperties LBowlingCrease, LLegSpin_MidPace, LOffSpin, LFaster; // the run-up, to the first from one of the others
    CCameraProperties Bowled, BackOfStumps, LBW, Stumping, InFrontOfStumps;
    AnimateCameraProperties CameraAtStrikerEnd, CameraAtStrikerEnd_Right, CameraAtNonStrikerEnd, CameraAtNonStrikerEnd_Right;
    Ref<::VirtualCamera> VirtualCamera; // follows the ball
    Ref<SceneObject> Focus;             // what it looks at while a hit ball flies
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
    bool IsWicketCamSwitched = false; // kept from one replay to the next

    void Initialize() override { m_StateEvent = StateEvents::CameraReplayState; }
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void SetReplayCamera(EReplayFor what);

private:
    Routine SetCameraToStart();
    Routine AnimateCamera();
    void FollowRunUp();
    void FollowRunOut(float seconds);
    void Rejoice();
    void ChooseRunOutEnd(bool isFromRight);
    void CutToWicket();
    bool IsBallDue(float seconds);
    void CutToGround(bool isSecondCut);
    void LookFromHere(const CCameraProperties& view); // the follower
    void FrameBall(float seconds);
    void StepBack(); // from a ball that flies past
    bool LooksAtWicket = false, FollowAnew = false;
    void TestBoundary();
    bool IsCaughtAtWicket() const;
    void CutToCatcher(float seconds);
    Bystanders Others;
    Vec3 BallBefore{0};
    bool IsAtCatcher = false, IsAtWicket = false;
    float SinceStroke = 0;
    bool HasLeftPicture(float seconds);
    float BowlerToCrease() const;
    Vec3 Crease() const;
};
