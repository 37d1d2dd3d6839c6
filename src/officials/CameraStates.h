// The views that a match takes at its fixed moments.
#pragma once
#include "officials/Bystanders.h"
#include "officials/CCameraFSM.h"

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
CAMERA_STATE(CCameraCheerLeaderState, CCameraScenicState, CameraCheerLeaderState);

class CCameraUserBattingState : public CCameraViewState { // from behind the batsman, over a keeper who stands back
public:
    CCameraUserBattingState() : CCameraViewState(StateEvents::CameraUserBattingState) {}
    void OnEnter() override;
    void OnExit() override;

private:
    static constexpr float Near = 4.5f; // the top of the keeper's head is nearer, and the grass further away
    float NearBefore = 0;
};

struct GlidingShot {
    CCameraProperties From, To;
    float Seconds = 0;
};
class CCameraCupCeremonyState : public CCameraScenicState { // one shot after the other, the last one stays
public:
    CCameraCupCeremonyState();
    std::vector<GlidingShot> Shots;
    void OnEnter() override;
    void OnExit() override;

private:
    Routine Film();
};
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
    Bystanders Others;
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
