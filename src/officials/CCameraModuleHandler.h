#pragma once
#include "match/CBaseModuleHandler.h"
#include "officials/CBallFollowCameraData.h"
#include "officials/CCameraSetting.h"
#include "officials/OfficialsEnums.h"

class CCameraFSM;
class CinematicHandler;
enum class GroundDivision;

// Points the one camera of a match. Everybody asks here for the view he needs.
class CCameraModuleHandler : public CBaseModuleHandler {
public:
    using StateEvents = CCameraState_StateEvents;

    Ref<CCameraFSM> m_CameraFSM;
    Ref<SceneObject> m_CameraHolder;                      // the main camera hangs below it during play
    std::string m_fileName = "camera";                    // below Prefabs/
    std::function<void(StateEvents)> OnCameraStateChange; // one listener
    Ref<SceneObject> m_CameraPrefab, pitchCamera;
    Ref<CinematicHandler> CinematicHandler_;
    CCameraPositionsData m_CameraData;
    std::vector<BallFollowCameraInfo> BallFollowCameraList, BallFollowCameraForReplay; // by sector
    Ref<SceneObject> CameraAnimHolder() const { return m_CameraPrefab; }

    void Initialize() override;
    void OnStart() override;
    void OnStop() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    Routine SetupAvatar() override;
    Routine Resume_SetupAvatar() override;
    Routine SetupAvatarForNets() override { return SetupAvatar(); }
    void DestroyAvatar() override;
    void RevokeAllInvokes() override;

    void ChangeStateTo(StateEvents a_event);
    void SetCamera(); // for the start of a delivery
    void CameraBallBatHit(std::optional<CCameraBallHitData> hit);
    void ReParent(); // the main camera back to its holder
    void SetCameraForUmpire();
    void SetCameraForCheerLeader() { Show(StateEvents::CameraCheerLeaderState); }
    void SetCameraForHawkeye() { Show(StateEvents::CameraHawkeyeState); }
    void SetCameraForDRS() { Show(StateEvents::CameraDRSState); }
    void SetCameraForCutScene() { Show(StateEvents::CameraCutSceneState); }
    void SetCameraForCinematics() { Show(StateEvents::CameraCinematicState); }
    void SetCameraForReplay() { Show(StateEvents::CameraReplayState); }
    const CCamera* GetLoopingCamera(bool isRotatedRight) const;                                 // that watches a throw
    const BallFollowCameraInfo* GetReplayCameraByGroundDivision(GroundDivision division) const; // null: none looks there
    static std::vector<BallFollowCameraInfo> CreateBallFollowCameraInfo(const CBallFollowCameraData& data);

private:
    void Show(StateEvents a_event);
    Routine LoadRig();
};
