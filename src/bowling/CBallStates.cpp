#include "bowling/CBallStates.h"
#include "bowling/BallSight.h"
#include "bowling/CBall.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CProjectile.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Running.h"
#include "data/GameplayConstants.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CurrentPlayers.h"
#include "platform/core/Describe.h"
#include "platform/physics/Physics.h"
#include "presentation/CGameSoundManager.h"

void CBallIdle::OnEnter() {
    CBallState::OnEnter();
    const auto ball = GetBall();
    if (!ball) return;
    const auto bowler = CurrentBowler();
    ball->AttachToHand(bowler ? bowler->GetBowlersHandTransform() : Ref<SceneObject>());
    ball->m_collider->SetEnabled(false);
    ball->m_ElevationAngle = ball->m_Magnitude = 0;
}

void CBallInHand::OnEnter() {
    CBallState::OnEnter();
    const auto ball = GetBall();
    if (!ball) return;
    ball->SetTrailRenderer(false);
    ball->m_projectile->SetEnabled(false);
    SnapBallToBowlerHand();
}
void CBallInHand::SnapBallToBowlerHand() {
    const auto bowler = CurrentBowler();
    if (!bowler) return;
    GetBall()->AttachToHand(CGameSettings::m_SetBallPositionInRightHand ? bowler->m_FielderHandTransform
                                                                        : bowler->GetBowlersHandTransform());
}

void CBallFielderInHandState::OnEnter() {
    CBallState::OnEnter();
    CGameSettings::IsBallFieldedAndThrown = true;
    const auto ball = GetBall();
    if (!ball) return;
    ball->SetTrailRenderer(false);
    ball->m_projectile->SetEnabled(false);
    ball->AttachToHand(m_fsm->m_ParentTransform, m_BallPositionOffset);
    ball->m_collider->SetEnabled(false);
}

void CBallWicketKeeperInHandState::OnEnter() {
    CBallState::OnEnter();
    const auto ball = GetBall();
    if (!ball) return;
    ball->SetTrailRenderer(false);
    ball->m_projectile->SetEnabled(false);
    SnapBallToWicketKeeperInHand();
    ball->m_collider->SetEnabled(true);
    if (VQ_UIManager::Instance()) VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::RUNNING_CONTROL_PAGE);
}
void CBallWicketKeeperInHandState::SnapBallToWicketKeeperInHand() {
    const auto module = CGameModuleHandler::Instance()->WicketKeeperModuleHandler();
    if (module && module->m_WicketKeeperInstance) GetBall()->AttachToHand(module->m_WicketKeeperInstance->HandTransform());
}
void CBallWicketKeeperInHandState::GameUpdate(float a_fDeltaTime) {
    CBallState::GameUpdate(a_fDeltaTime);
    const auto ball = GetBall();
    if (!ball) return;
    ball->Object().SetLocalPosition(Vec3(0));
    ball->Object().SetLocalRotation(Quat(1, 0, 0, 0));
}

void CBallMissCatchState::OnEnter() {
    CBallState::OnEnter();
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlayRandomDemotivatedCrowdCheer(false);
    const auto ball = GetBall();
    if (!ball) return;
    ball->SetTrailRenderer(false);
    ball->Object().SetParent({});
    setBallPositionAsPerFielderPOsition();
    ball->EnablePhysics();
}
void CBallMissCatchState::FixGameUpdate(float a_fDeltaTime) {
    CBallState::FixGameUpdate(a_fDeltaTime);
    setBallPositionAsPerFielderPOsition();
}
void CBallMissCatchState::OnExit() {
    CBallState::OnExit();
    CGameSettings::isCatchMiss = false;
}
void CBallMissCatchState::setBallPositionAsPerFielderPOsition() {
    const auto hub = CGameModuleHandler::Instance();
    const auto decision = hub->GetFieldingAIData();
    const auto fielders = hub->GetFieldersList();
    const bool usesRight = std::exchange(SwitchRightHand, !SwitchRightHand);
    if (!decision || decision->FielderID < 0 || static_cast<size_t>(decision->FielderID) >= fielders.size()) return;
    const auto& fielder = fielders[static_cast<size_t>(decision->FielderID)];
    if (!fielder || CGameSettings::isCatchMiss) return;
    if (const auto hand = usesRight ? fielder->m_FielderHandTransform : fielder->m_FielderLeftHandTransform)
        GetBall()->Object().SetPosition(hand->Position());
}

void CBallBodyHitState::OnEnter() {
    CBallState::OnEnter();
    CGameFSM::S_FSM->PlayIngameEventSounds(CSFX_Type::sfx_cricket_inGame_ball_hit_batsman_01, 1,
                                           CGameSettings::IsDRSReplay() ? 0.1f : 1);
    if (CGameSettings::m_EBallType == CGameSettings::EBallType::WIDE_BALL)
        CGameSettings::m_EBallType = CGameSettings::EBallType::NORMAL_BALL;
    CGameSettings::m_FieldingAIData = std::make_shared<QB::CFieldingAIData>();
    if (const auto ball = GetBall()) ball->EnablePhysics();
}

void CBallStumpsDirectHitState::OnEnter() {
    CBallState::OnEnter();
    const auto ball = GetBall();
    if (!ball) return;
    const Vec3 velocity = ball->m_rigidBody->Velocity, spin = ball->m_rigidBody->Spin;
    ball->m_rigidBody->SetKinematic(false);
    ball->m_rigidBody->Velocity = velocity / 5.0f;
    ball->m_rigidBody->Spin = spin / 5.0f;
    // A thrown ball falls into the grass. One with which a fielder has broken the wicket stays in his hand.
    if (!ball->Object().Parent()) ball->m_collider->SetEnabled(true);
}
void CBallStumpsBowledState::OnEnter() {
    CBallState::OnEnter();
    const auto ball = GetBall();
    if (!ball) return;
    ball->m_rigidBody->SetKinematic(false);
    constexpr float force = 5;
    Vec3 place = ball->Object().Position();
    // The step in which it hits the wicket may end half a metre behind it. A ball that bounces back does so from the stumps, and
    // one without a direction, because nobody has struck it yet, falls in front of them.
    if (ball->m_SwipeDirection.z <= 0) {
        const float wicket = CGameModuleHandler::Instance()->StumpsModuleHandler()->StrikerStumps()->Object().Position().z;
        place.z = std::min(place.z, wicket - BallSight::RealBallWidth);
    }
    ball->StartProjectileToReachWicketKeeper({place, ball->m_SwipeDirection, ball->m_ElevationAngle, force});
}

void CRopeBounceState::SetValues(Vec3 velocity) {
    const Vec3 way = Normalised(velocity);
    const float speed = glm::length(velocity);
    m_force = Vec3(0.7f * way.x, 0.3f, 0.7f * way.z) * speed;
}
void CRopeBounceState::OnEnter() {
    CBallState::OnEnter();
    const auto ball = GetBall();
    if (!ball) return;
    ball->EnablePhysics();
    ball->m_rigidBody->AddVelocity(m_force);
}
void CRopeBounceState::FixGameUpdate(float a_fDeltaTime) {
    CBallState::FixGameUpdate(a_fDeltaTime);
    const auto ball = GetBall();
    if (!ball) return;
    const Vec3 place = ball->Object().Position();
    const float away = glm::length(place), boards = GameplayConstants::Config::BoundaryBannerDistance;
    if (place.y >= 1.45f || away <= boards || away >= boards + 1) return;
    if (const auto next = m_fsm->GetStateByTransitionEvent<CBoundaryBannerBounceState>(StateEvents::BoundaryBannerBounceState))
        next->SetValuesForBannerBounce(ball->m_rigidBody->Velocity);
    TransitionTo(StateEvents::BoundaryBannerBounceState);
}

void CBoundaryBannerBounceState::SetValuesForBannerBounce(Vec3 velocity) {
    const float speed = glm::length(velocity);
    const Vec3 way = Normalised(velocity);
    const auto back = [&](float along) {
        const float force = -1.1f * speed * along;
        return std::abs(force) >= 10 ? force / 2 : force;
    };
    m_force = {back(way.x), 0.2f * speed, back(way.z)};
}
void CBoundaryBannerBounceState::OnEnter() {
    CBallState::OnEnter();
    const auto ball = GetBall();
    if (!ball) return;
    ball->EnablePhysics();
    // A ball that comes off the rope still flies outwards. Only above the boards may it go on.
    if (ball->Object().Position().y < GameplayConstants::Config::BoundaryBannerHeight) ball->m_rigidBody->Velocity = Vec3(0);
    ball->m_rigidBody->AddImpulse(m_force);
}
void CBallIdle::Initialize() { m_stateEvent = StateEvents::Idle; }
void CBallInHand::Initialize() { m_stateEvent = StateEvents::InHand; }
void CBallFielderInHandState::Initialize() { m_stateEvent = StateEvents::FielderInHand; }
void CBallWicketKeeperInHandState::Initialize() { m_stateEvent = StateEvents::WicketKeeperInHandState; }
void CBallMissCatchState::Initialize() { m_stateEvent = StateEvents::BallMissCatch; }
void CBallBodyHitState::Initialize() { m_stateEvent = StateEvents::BallBodyHit; }
void CBallStumpsDirectHitState::Initialize() { m_stateEvent = StateEvents::BallStumpsDirectHitState; }
void CBallStumpsBowledState::Initialize() { m_stateEvent = StateEvents::BallStumpsBowledState; }
void CRopeBounceState::Initialize() { m_stateEvent = StateEvents::RopeBounceState; }
void CBoundaryBannerBounceState::Initialize() { m_stateEvent = StateEvents::BoundaryBannerBounceState; }

DESCRIBE(CBallIdle)
DESCRIBE(CBallInHand)
DESCRIBE(CBallFielderInHandState, m_BallPositionOffset)
DESCRIBE(CBallWicketKeeperInHandState)
DESCRIBE(CBallMissCatchState)
DESCRIBE(CBallBodyHitState)
DESCRIBE(CBallStumpsDirectHitState)
DESCRIBE(CBallStumpsBowledState)
DESCRIBE(CRopeBounceState)
DESCRIBE(CBoundaryBannerBounceState)
