// Where the match camera stands: one state for each kind of view.
#pragma once
#include "foundation/CMatchMachine.h"
#include "officials/CCameraSetting.h"
#include "officials/OfficialsEnums.h"
#include "presentation/CascadedShadowHandler.h"

class Camera;
class CCameraFSM;

class CCameraState : public CMachineState<CCameraState, CCameraFSM, CCameraState_StateEvents> {
public:
    bool FadeIn = false, FadeOut = false; // from black when entered, to black when left
    float FadeTime = 1;
    CCameraProperties StartAt, EndAt; // it glides from one to the other
    float TransitionTime = 0;         // 0: it stays at the first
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
    void LookFrom(const CCameraProperties& view); // and on to EndAt, where there is time for it
    static void LightFaces(float intensity);      // of whom it looks at; 0 for no light
};

// Stays between two views while the camera glides from where it is to the start of the next.
class CCameraTransitionState : public CCameraState {
public:
    void Initialize() override { m_StateEvent = StateEvents::CameraTransitionState; }
    void SetNextStateInTime(const CCameraState& next, float seconds);
    void OnEnter() override;
};

extern template class CStateMachine<CCameraState>;

class CCameraFSM : public CMatchMachine<CCameraFSM, CCameraState> {
public:
    static Ref<CCameraFSM> Instance;

    Ref<Camera> CameraRef;
    std::optional<CCameraBallHitData> m_BatBallHitData;
    std::vector<Ref<CCameraState>> ListOfCameraState;
    std::map<StateEvents, Ref<CCameraState>>& m_DictCameraStates = m_dicOfStates;
    Ref<CCameraState>& m_CurrentState = m_currentState;
    Ref<CCameraTransitionState> m_TransitionState;

    CCameraFSM() : CMatchMachine(Again::BeginsAnew) {}
    static void AddState(Ref<CCameraState> a_state);
    void Init() override;
    void AddTransition(Ref<CCameraState> a_state, StateEvents a_event); // the first state keeps an id
    using CMatchMachine::TransitionTo;
    void TransitionTo(Ref<CCameraState> a_state, float smoothTransitionTime);
    void TransitionTo(StateEvents a_event, float smoothTransitionTime) { TransitionTo(GetState(a_event), smoothTransitionTime); }
    void CameraBallBatHit(std::optional<CCameraBallHitData> hit, StateEvents a_event);

protected:
    void Awake() override;
};
