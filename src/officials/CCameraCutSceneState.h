#pragma once
#include "officials/BystanderHider.h"
#include "officials/CCameraFSM.h"

// Camera for the cut-scenes between two balls. While a review is being decided, it flies along the pitch.
class CCameraCutSceneState : public CCameraState {
public:
    Ref<Camera> TempCam; // camera for reviews, created when the first one begins
    RoutineHandle coRot_1, coRot_2, coRot_3;

    void Initialize() override { m_StateEvent = StateEvents::CameraCutSceneState; }
    void OnEnter() override;
    void OnExit() override;
    void GameUpdate(float a_fDeltaTime) override;

protected:
    void LateUpdate() override;

private:
    bool IsActiveState = false;
    void SetCameraPropertyValues(); // chooses the views for the cut-scene that is running
    void StartReviewCameraFlight();
    static void RemovePlayersFromCameraMovementPath(const std::vector<Vec3>& path);
    Routine CameraMovement();
    Routine TraverseInTime(Ref<Camera> camera, Vec3 from, Vec3 to, float seconds);
    Routine RotateInTime(Ref<Camera> camera, Vec3 from, Vec3 to, float seconds);
    Routine FocusInTime(Ref<Camera> camera, float from, float to, float seconds);
    void StopCameraRoutines();
    RoutineHandle ReviewFlightRoutine;
    BystanderHider Bystanders;
};
