#include "officials/CCameraFSM.h"
#include "data/CGameSettings_Decisions.h"
#include "foundation/CStateMachine.h"
#include "officials/CFadeEffect.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/rendering/Rendering.h"

template class CStateMachine<CCameraState>;

Ref<CCameraFSM> CCameraFSM::Instance;

void CCameraState::Start() { CCameraFSM::AddState(this); }
void CCameraState::OnDestroy() {
    if (CCameraFSM::Instance) std::erase(CCameraFSM::Instance->ListOfCameraState, Ref<CCameraState>(this));
}

void CCameraState::OnEnter() {
    CState::OnEnter();
    if (m_CachedShadowSettings && CascadedShadowHandler::Instance())
        CascadedShadowHandler::Instance()->SetShadowSettings(m_CachedShadowSettings->m_Cascade1ShadowDistance,
                                                             m_CachedShadowSettings->m_Cascade2ShadowDistance);
    if (CCameraFSM::Instance) CameraRef = CCameraFSM::Instance->CameraRef;
    if (!CFadeEffect::Instance) return;
    CFadeEffect::Instance->StopAllEffects();
    if (FadeIn) CFadeEffect::Instance->FadeIn(FadeTime);
}
void CCameraState::OnExit() {
    CState::OnExit();
    if (CascadedShadowHandler::Instance()) CascadedShadowHandler::Instance()->Reset();
    if (FadeOut && CFadeEffect::Instance) CFadeEffect::Instance->FadeOut(FadeTime);
    StopCameraMovement();
}
void CCameraState::SetProperties(const CCameraProperties& view) {
    if (!CameraRef) return;
    CameraRef->Object().SetPosition(view.Position);
    CameraRef->Object().SetRotation(FromEuler(view.Rotation));
    CameraRef->FieldOfView = view.FOV;
}
void CCameraState::MoveCamera() {
    if (!CameraRef) return;
    // Angles are interpolated as plain numbers, not the shorter way round: from 350 to 10 degrees the camera turns by 340
    // degrees.
    const auto show = [camera = CameraRef, from = StartAt, to = EndAt](float done) {
        if (!camera) return;
        camera->Object().SetPosition(Lerp(from.Position, to.Position, done));
        camera->Object().SetRotation(FromEuler(Lerp(from.Rotation, to.Rotation, done)));
        camera->FieldOfView = Lerp(from.FOV, to.FOV, done);
    };
    StartTween(&CameraRef->Object(), TransitionTime, show);
}
void CCameraState::StopCameraMovement() {
    if (CameraRef) CancelTweens(&CameraRef->Object(), true); // the camera jumps to the end of its movement
}
void CCameraState::StartFromView(const CCameraProperties& view) {
    SetProperties(view);
    if (TransitionTime > 0) MoveCamera();
}
void CCameraState::LightFaces(float intensity) {
    const auto camera = CCameraFSM::Instance ? CCameraFSM::Instance->CameraRef : Ref<Camera>();
    if (!camera) return;
    auto lamp = camera->Object().Get<Light>();
    if (!lamp && intensity > 0) {
        lamp = camera->Object().Add<Light>();
        lamp->CastsShadows = false;
    }
    if (!lamp) return;
    lamp->Intensity = intensity;
    lamp->SetEnabled(intensity > 0);
}

void CCameraTransitionState::SetNextStateInTime(const CCameraState& next, float seconds) {
    if (const auto camera = CCameraFSM::Instance->CameraRef)
        StartAt = {camera->Object().Position(), ToEuler(camera->Object().Rotation()), camera->FieldOfView};
    EndAt = next.StartAt;
    TransitionTime = seconds;
}
void CCameraTransitionState::OnEnter() {
    CCameraState::OnEnter();
    StartFromView(StartAt);
}

void CCameraFSM::Awake() {
    Instance = this;
    CameraRef = Camera::Main();
}
void CCameraFSM::AddState(Ref<CCameraState> a_state) {
    if (Instance && a_state) Instance->ListOfCameraState.push_back(a_state);
}
void CCameraFSM::Init() {
    if (!CameraRef) CameraRef = Camera::Main(); // the main camera may not have been active yet in Awake
    Bind(ListOfCameraState);
}
void CCameraFSM::AddTransition(Ref<CCameraState> a_state, StateEvents a_event) {
    QB::CUtility::NullAssert(a_state, "Provided state for adding transition is null for FSM: '" + Object().Name + "'");
    a_state->m_StateEvent = a_event;
    if (a_event == StateEvents::CameraTransitionState)
        m_TransitionState = a_state.As<CCameraTransitionState>();
    else
        m_DictCameraStates.emplace(a_event, a_state);
}
void CCameraFSM::TransitionTo(Ref<CCameraState> a_state, float smoothTransitionTime) {
    QB::CUtility::NullAssert(a_state, "Nul state provided to fsm: " + Object().Name);
    if (smoothTransitionTime > 0 && m_TransitionState) {
        m_TransitionState->SetNextStateInTime(*a_state, smoothTransitionTime);
        a_state = m_TransitionState;
    }
    TransitionTo(a_state);
}
void CCameraFSM::CameraBallBatHit(std::optional<CCameraBallHitData> hit, StateEvents a_event) {
    m_BatBallHitData = hit;
    if (!CGameSettings::ReplayMode) TransitionTo(a_event);
}

DESCRIBE(CascadedShadowSettings, m_Cascade1ShadowDistance, m_Cascade2ShadowDistance)
DESCRIBE(CCameraState, FadeIn, FadeOut, FadeTime, StartAt, EndAt, TransitionTime, m_ShadowSettings, m_CachedShadowSettings,
         m_StadiumBasedCameraSettings)
DESCRIBE(CCameraTransitionState)
DESCRIBE(CCameraFSM)
