#pragma once
#include "match/CBaseModuleHandler.h"
#include "officials/CBallFollowCameraData.h"
#include "officials/CCameraSetting.h"
#include "officials/OfficialsEnums.h"

class CCameraFSM;
class CinematicHandler;
enum class GroundDivision;

// Controls the only camera of a match; other modules request their views here.
class CCameraModuleHandler : public CBaseModuleHandler {
public:
    using StateEvents = CCameraState_StateEvents;

    Ref<CCameraFSM> m_CameraFSM;
    Ref<SceneObject> m_CameraHolder;                      // parent of the main camera during play
    std::string m_fileName = "camera";                    // name of the camera's prefab, below Prefabs/
    std::function<void(StateEvents)> OnCameraStateChange; // there can only be one listener
    Ref<SceneObject> m_CameraPrefab, pitchCamera;
    Ref<CinematicHandler> CinematicHandler_;
    CCameraPositionsData m_CameraData;
    // one entry for each sector of the ground; `BallFollowCameraList` is not used
    std::vector<BallFollowCameraInfo> BallFollowCameraList, BallFollowCameraForReplay;
    Ref<SceneObject> CameraAnimHolder() const { return m_CameraPrefab; }
    Vec3 PositionInLastPicture{0}; // of the main camera

    void Initialize() override;
    void OnStart() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    Routine SetupAvatar() override;
    Routine Resume_SetupAvatar() override;
    Routine SetupAvatarForNets() override { return SetupAvatar(); }
    void DestroyAvatar() override;
    void RevokeAllInvokes() override;

    void ChangeStateTo(StateEvents a_event);
    void SetCamera();      // chooses the view for the start of a delivery
    void ShowChosenView(); // after the user has chosen another view: shows it now, or with the next ball if this one is over
    void CameraBallBatHit(std::optional<CCameraBallHitData> hit);
    void ReParent(); // makes m_CameraHolder the parent of the main camera again
    void SetCameraForUmpire();
    void SetCameraForCheerLeader() { Show(StateEvents::CameraCheerLeaderState); }
    void SetCameraForHawkeye() { Show(StateEvents::CameraHawkeyeState); }
    void SetCameraForDRS() { Show(StateEvents::CameraDRSState); }
    void SetCameraForCutScene() { Show(StateEvents::CameraCutSceneState); }
    void SetCameraForCinematics() { Show(StateEvents::CameraCinematicState); }
    void SetCameraForReplay() { Show(StateEvents::CameraReplayState); }
    const CCamera* GetLoopingCamera(bool isBallAtNegativeX) const; // returns the view of the stumps that a throw goes to
    // null if no camera covers this division
    const BallFollowCameraInfo* GetReplayCameraByGroundDivision(GroundDivision division) const;
    static std::vector<BallFollowCameraInfo> CreateBallFollowCameraInfo(const CBallFollowCameraData& data);

private:
    void Show(StateEvents a_event);
    Routine LoadCameraPrefab();
};
