// The views that a match takes at its fixed moments.
#pragma once
#include "officials/CCameraFSM.h"

class Renderer;

class CCameraViewState : public CCameraState { // looks from its first view, and glides to its second
public:
    void OnEnter() override;
    void Initialize() override { m_StateEvent = Event; }

protected:
    explicit CCameraViewState(StateEvents event) : Event(event) {}

private:
    StateEvents Event;
};
class CCameraScenicState : public CCameraViewState { // may be skipped
public:
    void OnEnter() override;
    void OnExit() override;

protected:
    using CCameraViewState::CCameraViewState;
    void TakeStadiumViews(); // its own ones, where the ground has some
};

#define CAMERA_STATE(Name, Base, Event)                                                                                          \
    class Name : public Base {                                                                                                   \
    public:                                                                                                                      \
        Name() : Base(StateEvents::Event) {}                                                                                     \
    }
CAMERA_STATE(CCameraResetState, CCameraViewState, CameraResetState);
CAMERA_STATE(CCameraBattingState, CCameraViewState, CameraBattingState);
CAMERA_STATE(CCameraBowlingState, CCameraViewState, CameraBowlingState);
CAMERA_STATE(CCameraFieldingState, CCameraViewState, CameraFieldingState);
CAMERA_STATE(CCameraUserBattingState, CCameraViewState, CameraUserBattingState);
CAMERA_STATE(CCameraCupCeremonyState, CCameraScenicState, CameraCupCeremonyState);
CAMERA_STATE(CCameraCheerLeaderState, CCameraScenicState, CameraCheerLeaderState);

class CCameraIdleState : public CCameraViewState { // between balls
public:
    CCameraIdleState();
    void OnEnter() override;
    void OnExit() override;
};
class CCameraBowlerFollowState : public CCameraViewState { // along with the run-up
public:
    CCameraBowlerFollowState();
    void OnEnter() override;
    static float GetTransitionTimeByBolwerType();
};
class CCameraUmpireState : public CCameraViewState {
public:
    CCameraUmpireState();
    void OnEnter() override;
    void OnExit() override;
    void GameUpdate(float a_fDeltaTime) override;

private:
    std::vector<Ref<Renderer>> Hidden; // of those who would stand in his picture
};
class CCameraBatsmanEntry : public CCameraScenicState {
public:
    CCameraBatsmanEntry();
    void OnEnter() override;
};
class CCameraBatsmanExit : public CCameraScenicState {
public:
    CCameraBatsmanExit();
    void OnEnter() override;
};
class CCameraFielderEntry : public CCameraScenicState {
public:
    CCameraFielderEntry();
    void OnEnter() override;
};
class CCameraCinematicState : public CCameraState { // the running cinematic brings its own camera
public:
    void Initialize() override { m_StateEvent = StateEvents::CameraCinematicState; }
};
