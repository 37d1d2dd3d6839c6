// States of the match camera for the fixed moments of a match.
#pragma once
#include "officials/BystanderHider.h"
#include "officials/CCameraFSM.h"

// shows the view StartAt and moves to EndAt
class CCameraViewState : public CCameraState {
public:
    void OnEnter() override;
    void Initialize() override { m_StateEvent = Event; }

protected:
    explicit CCameraViewState(StateEvents event) : Event(event) {}

private:
    StateEvents Event;
};
class CCameraSkippableViewState : public CCameraViewState {
public:
    void OnEnter() override;
    void OnExit() override;

protected:
    using CCameraViewState::CCameraViewState;
    void UseStadiumViews();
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
CAMERA_STATE(CCameraCheerLeaderState, CCameraSkippableViewState, CameraCheerLeaderState);

// the view from behind the batsman, above a wicketkeeper who stands further back
class CCameraUserBattingState : public CCameraViewState {
public:
    CCameraUserBattingState() : CCameraViewState(StateEvents::CameraUserBattingState) {}
    void OnEnter() override;
    void OnExit() override;

private:
    // near clipping plane in metres: hides the head of the wicketkeeper, who stands closer to the camera, but not the grass
    static constexpr float NearPlane = 4.5f;
    float PreviousNearPlane = 0;
};

struct CameraShot {
    CCameraProperties From, To;
    float Seconds = 0;
};
// camera for the cup ceremony: shows several views one after the other, and stays at the last one
class CCameraCupCeremonyState : public CCameraSkippableViewState {
public:
    CCameraCupCeremonyState();
    std::vector<CameraShot> Shots;
    void OnEnter() override;
    void OnExit() override;

private:
    Routine PlayCameraShots();
};
// the view between two balls
class CCameraIdleState : public CCameraViewState {
public:
    CCameraIdleState();
    void OnEnter() override;
    void OnExit() override;
};
class CCameraBowlerFollowState : public CCameraViewState {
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
    BystanderHider Bystanders;
};
class CCameraBatsmanEntry : public CCameraSkippableViewState {
public:
    CCameraBatsmanEntry();
    void OnEnter() override;
};
class CCameraBatsmanExit : public CCameraSkippableViewState {
public:
    CCameraBatsmanExit();
    void OnEnter() override;
};
class CCameraFielderEntry : public CCameraSkippableViewState {
public:
    CCameraFielderEntry();
    void OnEnter() override;
};
// This state does not move the match camera, because cinematics have a camera of their own.
class CCameraCinematicState : public CCameraState {
public:
    void Initialize() override { m_StateEvent = StateEvents::CameraCinematicState; }
};
