// State machine of the match camera, with one state for each kind of view.
#pragma once
#include "foundation/CMatchStateMachine.h"
#include "officials/CCameraSetting.h"
#include "officials/OfficialsEnums.h"
#include "presentation/CascadedShadowHandler.h"

class Camera;
class CCameraFSM;

class CCameraState : public CMachineState<CCameraState, CCameraFSM, CCameraState_StateEvents> {
public:
    bool FadeIn = false, FadeOut = false; // fade in from black on entering, fade out to black on leaving
    float FadeTime = 1;
    CCameraProperties StartAt, EndAt; // the camera moves from StartAt to EndAt
    float TransitionTime = 0;         // seconds; with 0 the camera stays at StartAt
    Ref<Camera> CameraRef;
    Ref<CCameraState>& m_ParentState = m_parentState;
    StateEvents& m_StateEvent = m_stateEvent;
    std::vector<ShadowSettings> m_ShadowSettings;
    std::optional<CascadedShadowSettings> m_CachedShadowSettings;
    std::vector<StadiumBasedCameraSettings> m_StadiumBasedCameraSettings;

    void OnEnter() override;
    void OnExit() override;
    virtual void SetProperties(const CCameraProperties& view);
    void MoveCamera();
    void StopCameraMovement();

protected:
    void Awake() override { Initialize(); }
    void Start() override;
    void OnDestroy() override;
    // sets this view, and starts to move towards EndAt if TransitionTime is not 0
    void StartFromView(const CCameraProperties& view);
    static void LightFaces(float intensity); // a lamp at the camera, for faces that look away from the sun; 0 switches it off
};

// Moves the camera from its current view to the first view of the next state.
class CCameraTransitionState : public CCameraState {
public:
    void Initialize() override { m_StateEvent = StateEvents::CameraTransitionState; }
    void SetNextStateInTime(const CCameraState& next, float seconds);
    void OnEnter() override;
};

extern template class CStateMachine<CCameraState>;

class CCameraFSM : public CMatchStateMachine<CCameraFSM, CCameraState> {
public:
    static Ref<CCameraFSM> Instance;

    Ref<Camera> CameraRef;
    std::optional<CCameraBallHitData> m_BatBallHitData;
    std::vector<Ref<CCameraState>> ListOfCameraState;
    std::map<StateEvents, Ref<CCameraState>>& m_DictCameraStates = m_dicOfStates;
    Ref<CCameraState>& m_CurrentState = m_currentState;
    Ref<CCameraTransitionState> m_TransitionState;

    CCameraFSM() : CMatchStateMachine(Reentry::Restart) {}
    static void AddState(Ref<CCameraState> a_state);
    void Init() override;
    // if several states have the same event, the first one is used
    void AddTransition(Ref<CCameraState> a_state, StateEvents a_event);
    using CMatchStateMachine::TransitionTo;
    void TransitionTo(Ref<CCameraState> a_state, float smoothTransitionTime);
    void TransitionTo(StateEvents a_event, float smoothTransitionTime) { TransitionTo(GetState(a_event), smoothTransitionTime); }
    void CameraBallBatHit(std::optional<CCameraBallHitData> hit, StateEvents a_event);

protected:
    void Awake() override;
};
