#include "bowling/CStumps.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"
#include "bowling/CStumpsModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "modes/CFTUEManager.h"
#include "multiplayer/CRPCManager.h"
#include "platform/animation/Animator.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/physics/Layers.h"
#include "platform/physics/Physics.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/Relay.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CAvatarController.h"
#include "presentation/CHashId.h"

void CStumpsGlow::Show(eState state) {
    m_State = state;
    m_timeIntervalPassed = 0;
    for (const auto& renderer : m_GlowingMeshRenderer)
        if (renderer) {
            // red, because bright wood would have the colour of the pitch: the stumps would seem to vanish
            renderer->UniqueMaterial().Set("_TintColor", state == eState::Glow ? Colour{1, 0.3f, 0.2f, 1} : Colour{1, 1, 1, 1});
            renderer->UniqueMaterial().Set("_Emission", state == eState::Glow ? 1.0f : 0.0f);
        }
}
void CStumpsGlow::OnStart() {
    CObjectBehaviour::OnStart();
    if (m_GlowingMeshRenderer.empty()) DebugUtils::Error("Mesh renderer for stumps not set");
    StopGlowing();
}
void CStumpsGlow::OnGameUpdate(float a_fDeltaTime) {
    CObjectBehaviour::OnGameUpdate(a_fDeltaTime);
    if (!m_GlowStumps) return;
    m_timeIntervalPassed += a_fDeltaTime;
    if (m_State == eState::Glow && m_timeIntervalPassed >= m_OnInterval)
        Show(eState::NoGlow);
    else if (m_State == eState::NoGlow && m_timeIntervalPassed >= m_OffInterval)
        Show(eState::Glow);
}
void CStumpsGlow::StartGlowing() {
    Show(eState::Glow);
    m_GlowStumps = true;
}
void CStumpsGlow::StopGlowing() {
    Show(eState::NoGlow);
    m_GlowStumps = false;
}

void CStumps::OnStart() {
    CObjectBehaviour::OnStart();
    if (!m_Animator) m_Animator = Object().Get<::Animator>();
    if (const auto rigs = FindByTag("AvatarController"); !rigs.empty())
        m_AvatarController = rigs.front()->Get<CAvatarController>();
    m_StrikerRunTimeAnimController = Load<AnimationController>("AnimationController/StumpsStrikerAnimController");
    m_NonStrikerRunTimeAnimController = Load<AnimationController>("AnimationController/StumpsNonStrikerAnimController");
    if (CGameFSM::S_FSM) m_Hash = &CGameFSM::S_FSM->AnimationHashIDs();
    if (m_GlowController) m_GlowController->DoStart();
}
void CStumps::OnGameUpdate(float a_fDeltaTime) {
    CObjectBehaviour::OnGameUpdate(a_fDeltaTime);
    if (m_GlowController) m_GlowController->GameUpdate(a_fDeltaTime);
}

void CStumps::AssignControllerAndAvatar(bool isStrikerEnd) {
    m_IsAtStrikerEnd = isStrikerEnd;
    if (m_Animator) m_Animator->SetController(isStrikerEnd ? m_StrikerRunTimeAnimController : m_NonStrikerRunTimeAnimController);
    m_RPCId = isStrikerEnd ? "RPC_StumpsOnTriggerEntered_Striker" : "RPC_StumpsOnTriggerEntered_NonStriker";
    CRPCManager::Listen(this, m_RPCId, &CStumps::RPC_StumpsOnTriggerEntered);
}
void CStumps::DetroyAnimationControllers(bool isStrikerEnd) {
    (isStrikerEnd ? m_StrikerRunTimeAnimController : m_NonStrikerRunTimeAnimController).reset();
}

void CStumps::PlayAnimation(StumpsAnimation animation, bool isStrikerEnd) {
    if (!m_Hash || !m_Animator) return;
    const auto& hash = *m_Hash;
    if (isStrikerEnd) m_Animator->SetBool(hash.ST_bStrikerBowled, false);
    const int directHit = isStrikerEnd ? hash.ST_bStrikerDirectHit : hash.ST_bNonStrikerDirectHit;
    const int stumping = isStrikerEnd ? hash.ST_bStrikerStumping : hash.ST_bNonStrikerStumping;
    m_Animator->SetBool(directHit, false);
    m_Animator->SetBool(stumping, false);
    switch (animation) {
    case StumpsAnimation::Idle:
        m_Animator->Play(isStrikerEnd ? hash.ST_StateStrikerIdle : hash.ST_StateNonStrikerIdle);
        if (m_GlowController) m_GlowController->StopGlowing();
        return;
    case StumpsAnimation::Bowled: m_Animator->SetBool(hash.ST_bStrikerBowled, true); break;
    case StumpsAnimation::Stumping: m_Animator->SetBool(stumping, true); break;
    case StumpsAnimation::DirectHit: m_Animator->SetBool(directHit, true); break;
    }
    if (m_GlowController) m_GlowController->StartGlowing();
}

void CStumps::OnTriggerEnter(Collider& other) {
    if (!m_Hash) return; // `OnStart` sets `m_Hash`, but only runs in a match
    const int layer = other.Object().Layer;
    const auto& game = *CGameFSM::S_FSM;
    if (!game.IsMultiplayerOnlineGame())
        CheckIfBowled(layer);
    else if (game.IsMultiplayerMasterGame())
        CRPCManager::Send(m_RPCId, RelayTarget::All, layer);
}
void CStumps::CheckIfBowled(int colliderLayer) {
    if (!m_IsAtStrikerEnd || colliderLayer != LayerNumber("Ball")) return;
    const auto lessons = CGameFSM::S_FSM->FTUEManager();
    if (lessons && lessons->GetStatus() == CFTUEManager::eFTUEStatus::Batting) return;
    const auto balls = CBallFSM::Instance();
    const auto ball = balls ? balls->CurrentState() : Ref<CBallState>();
    using enum CBallState_StateEvents;
    if (!ball || (ball->m_stateEvent != BowlingProjectile && ball->m_stateEvent != ThirdProjectile)) return;
    CGameModuleHandler::Instance()->StumpsModuleHandler()->ChangeStrikerStateTo(CStumpsState_StateEvents::StrikerBowledState);
}

DESCRIBE(CStumpsGlow, m_GlowingMeshRenderer, m_OnInterval, m_OffInterval)
DESCRIBE(CStumps, m_PositiveXMarker, m_NegativeXMarker, m_HeightMarker, m_GlowController, m_Animator)
