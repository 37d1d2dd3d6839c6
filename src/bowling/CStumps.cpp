#include "bowling/CStumps.h"
#include "bowling/BallSight.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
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
#include "presentation/CQBPlayer.h"

static constexpr std::array PartNames{"OffStump", "MiddleStump", "LegStump", "OffBail", "LegBail"};
static constexpr size_t Stumps = 3, OffStump = 0, MiddleStump = 1, LegStump = 2, OffBail = 3, LegBail = 4;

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
    for (size_t i = 0; i < Parts.size(); ++i)
        if (const auto part = Object().Find(PartNames[i])) Parts[i] = {part, part->LocalPosition(), {}, {}};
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
        IsBroken = false;
        return;
    case StumpsAnimation::Bowled: m_Animator->SetBool(hash.ST_bStrikerBowled, true); break;
    case StumpsAnimation::Stumping: m_Animator->SetBool(stumping, true); break;
    case StumpsAnimation::DirectHit: m_Animator->SetBool(directHit, true); break;
    }
    if (m_GlowController) m_GlowController->StartGlowing();
    BreakAsHitByMatchBall();
}

void CStumps::BreakAsHitByMatchBall() {
    const auto hub = CGameModuleHandler::Instance();
    const auto balls = hub ? hub->BallModuleHandler() : Ref<CBallModuleHandler>();
    const auto ball = balls ? balls->Ball() : Ref<CBall>();
    if (!ball) return BreakAsHitBy(Object().Position(), {0, 0, 1});
    const Vec3 place = ball->Object().Position();
    if (const auto man = ball->Object().InParents<CQBPlayer>()) // he holds the ball, and strikes the wicket away from himself
        return BreakAsHitBy(place, Object().Position() - man->Object().Position());
    // the game moves a bowled or struck ball, the physics a thrown one
    const bool isThrown = balls->BallFSM && balls->BallFSM->IsInState(CBallState_StateEvents::Throw);
    BreakAsHitBy(place, isThrown ? ball->m_rigidBody->Velocity : place - ball->m_vecPreviousPosition);
}
void CStumps::BreakAsHitBy(Vec3 ball, Vec3 way) {
    constexpr float stumpRadius = 0.0185f, reach = stumpRadius + BallSight::RealBallWidth / 2, height = 0.711f; // metres
    constexpr float depthOfFirst = 0.04f; // a stump that is so much further behind another one is not hit itself
    IsBroken = true;
    const float speed = glm::length(Vec2(way.x, way.z));
    const Vec3 ahead = speed > 0.01f ? Vec3(way.x, 0, way.z) / speed : Vec3(0, 0, 1), right(ahead.z, 0, -ahead.x);
    const auto from = [&](const Part& part) { return part.Place + Object().Position() - ball; };
    const auto depth = [&](const Part& part) { return glm::dot(from(part), ahead); };
    const auto side = [&](const Part& part) { return glm::dot(from(part), right); };
    const std::span stumps(Parts.data(), Stumps);
    const auto nearest = std::ranges::min(stumps, {}, [&](const Part& stump) { return std::abs(side(stump)); });
    const float width = std::max(reach, std::abs(side(nearest)) + 0.001f); // at least one stump is in the ball's way
    const auto isInWay = [&](const Part& stump) { return std::abs(side(stump)) < width; };
    float first = std::numeric_limits<float>::max();
    for (const Part& stump : stumps)
        if (isInWay(stump)) first = std::min(first, depth(stump));
    const bool hitsOnlyBails = speed > 0.01f && ball.y + way.y / speed * first > height;
    std::array<bool, Stumps> isHit{};
    for (size_t i = 0; i < Stumps && !hitsOnlyBails; ++i)
        isHit[i] = isInWay(stumps[i]) && depth(stumps[i]) < first + depthOfFirst;

    // from the side, the stump falls past its neighbours, not through them
    const float yaw = glm::degrees(std::atan2(ahead.x, std::copysign(std::max(std::abs(ahead.z), 0.8f), ahead.z)));
    for (size_t i = 0; i < Parts.size(); ++i) {
        Part& part = Parts[i];
        const bool isOnRight = side(part) > 0;
        part.Copies.reset();
        part.Turn = FromEuler({0, yaw, 0});
        if (i >= Stumps) {
            part.Copies = isOnRight ? LegBail : OffBail;
        } else if (isHit[i]) { // hit on its left, it falls to the right
            part.Copies = MiddleStump;
            part.Turn = FromEuler({0, yaw + 20 * std::clamp(side(part) / reach, -1.0f, 1.0f), 0});
        } else if ((i > 0 && isHit[i - 1]) || (i + 1 < Stumps && isHit[i + 1])) { // its neighbour only leans
            part.Copies = isOnRight ? LegStump : OffStump;
        }
    }
}
void CStumps::OnPose(Animator&) {
    if (!IsBroken) return;
    std::array<std::pair<Vec3, Quat>, 5> clip;
    for (size_t i = 0; i < Parts.size(); ++i)
        if (const auto& part = Parts[i]; part.Object)
            clip[i] = {part.Object->LocalPosition() - part.Place, part.Object->LocalRotation()};
    for (const Part& part : Parts) {
        if (!part.Object) continue;
        const auto [way, turn] = part.Copies ? clip[*part.Copies] : std::pair(Vec3(0), Quat(1, 0, 0, 0));
        part.Object->SetLocalPosition(part.Place + part.Turn * way);
        part.Object->SetLocalRotation(part.Turn * turn * glm::conjugate(part.Turn));
    }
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
