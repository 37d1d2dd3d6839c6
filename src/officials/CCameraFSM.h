// Where the match camera stands: one state for each kind of view.
#pragma once
#include "foundation/CFSM.h"
#include "officials/CCameraSetting.h"
#include "officials/OfficialsEnums.h"
#include "presentation/CascadedShadowHandler.h"

class Camera;
class CCameraFSM;

class CCameraState : public CState {
public:
    using StateEvents = CCameraState_StateEvents;

    bool FadeIn = false, FadeOut = false; // from black when entered, to black when left
    float FadeTime = 1;
    CCameraProperties StartAt, EndAt; // it glides from one to the other
    float TransitionTime = 0;         // 0: it stays at the first
    Ref<Camera> CameraRef;
    Ref<CCameraState> m_ParentState;
    StateEvents m_StateEvent{};
    Ref<CCameraFSM> m_fsm;
    std::vector<ShadowSettings> m_ShadowSettings;
    std::optional<CascadedShadowSettings> m_CachedShadowSettings;
    std::vector<StadiumBasedCameraSettings> m_StadiumBasedCameraSettings;

    virtual void Initialize() {} // sets the id
    using CState::Init;
    void Init(CCameraFSM& a_fsm);
    void Init(CCameraFSM& a_fsm, StateEvents a_event); // binds it too
    void SetFSM(Ref<CCameraFSM> a_fsm);
    void OnEnter() override;
    void OnExit() override;
    virtual void SetProperties(const CCameraProperties& view);
    void MoveCamera();
    void StopCameraMovement();
    void TransitionTo(StateEvents a_event);
    bool HasParent() const { return static_cast<bool>(m_ParentState); }
    Ref<CCameraState> RevertBackToParent();

protected:
    void Awake() override { Initialize(); }
    void Start() override;
    void OnDestroy() override;
    void LookFrom(const CCameraProperties& view); // and on to EndAt, where there is time for it
};

// Stays between two views while the camera glides from where it is to the start of the next.
class CCameraTransitionState : public CCameraState {
public:
    void Initialize() override { m_StateEvent = StateEvents::CameraTransitionState; }
    void SetNextStateInTime(const CCameraState& next, float seconds);
    void OnEnter() override;
};

class CCameraFSM : public CFSM {
public:
    using StateEvents = CCameraState_StateEvents;
    static Ref<CCameraFSM> Instance;

    Ref<Camera> CameraRef;
    std::optional<CCameraBallHitData> m_BatBallHitData;
    std::vector<Ref<CCameraState>> ListOfCameraState;
    std::map<StateEvents, Ref<CCameraState>> m_DictCameraStates;
    Ref<CCameraState> m_CurrentState;
    Ref<CCameraTransitionState> m_TransitionState;

    static void AddState(Ref<CCameraState> a_state);
    void Init() override;
    void GameUpdate(float a_fDeltaTime) override;
    void LateGameUpdate(float a_fDeltaTime) override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void AddTransition(Ref<CCameraState> a_state, StateEvents a_event); // the first state keeps an id
    void TransitionTo(Ref<CCameraState> a_state, float smoothTransitionTime = 0);
    virtual void TransitionTo(StateEvents a_event, float smoothTransitionTime = 0);
    void ChangeStateTo(StateEvents a_event) { TransitionTo(a_event); }
    void CameraBallBatHit(std::optional<CCameraBallHitData> hit, StateEvents a_event);
    Ref<CCameraState> GetCurrentState() const { return m_CurrentState; }

protected:
    void Awake() override;
};
