#include "bowling/CBall.h"
#include "batting/CHitRegionInUse.h"
#include "bowling/CBallBowlingProjectile.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBowlingSimulation.h"
#include "bowling/CProjectile.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CFieldingSetting.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "modes/CGameAssistModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/physics/Physics.h"
#include "platform/rendering/Rendering.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

Listeners<> CBall::OnTriggeredByInnerCircle;

void CBall::Awake() {
    m_projectile = Object().Get<CProjectile>();
    m_bowlingSimulation = Object().Get<CBowlingSimulation>();
    TrailRenderer = Object().Get<Trail>();
    ShowTrail(false, m_TrailTime);
    DisableCircle();
}
void CBall::OnStart() {
    CObjectBehaviour::OnStart();
    if (m_collider) CGameSettings::m_ballRadius = m_collider->Radius;
}
void CBall::OnGameUpdate(float a_fDeltaTime) {
    CObjectBehaviour::OnGameUpdate(a_fDeltaTime);
    Vec3 place = Object().Position();
    if (place.y < CGameSettings::m_ballRadius) {
        place.y = CGameSettings::m_ballRadius;
        Object().SetPosition(place);
    }
    m_vecPreviousPosition = place;
    if (CGameSettings::ReplayMode) SpeedUpBoundaryReplay(a_fDeltaTime);
}
void CBall::SpeedUpBoundaryReplay(float frameSeconds) const {
    const auto& match = CGameModuleHandler::Instance()->m_matchdata;
    const auto ball = match ? match->GetLastBallData() : nullptr;
    const bool isBoundary = ball && ball->m_BoundaryRunType != QB::BOUNDARY_RUN_TYPE::NONE;
    if (!isBoundary || glm::length(Object().Position()) <= CGameSettings::m_BoundaryCheck / 5) return;
    constexpr float goal = 1.25f;
    const float step = 3 * frameSeconds, left = goal - Time::Scale();
    Time::SetScale(std::abs(left) <= step ? goal : Time::Scale() + std::copysign(step, left));
}

void CBall::StartSimulation() {
    m_bowlingSimulation = Object().Get<CBowlingSimulation>();
    if (!m_bowlingSimulation) return;
    m_rigidBody->HasGravity = false;
    // the master's device computes the path and shares it before the ball moves
    if (CGameFSM::S_FSM->IsMultiplayerOnlineGame()) return;
    m_bowlingSimulation->PredictProjectileMotionPath(CGameModuleHandler::Instance()->BowlingData());
}

void CBall::PlayShotInitiated() {
    m_bBallHitAI = true;
    CGameModuleHandler::Instance()->OnShotTappedForBatting(Object().Position(), Vec3(0), true);
}
void CBall::PlayShot(Vec3 ballPosition) {
    if (const auto replayed = CMatchData::ReplayedBall()) {
        CGameSettings::TimingFeedback = replayed->replayTimingFeedback;
        m_ShotData = replayed->m_shotData;
    } else {
        m_ShotData = CGameSettings::m_shotData = CHitRegionInUse::Instance().GetHitRegionTiming(ballPosition.z);
    }
    CGameSettings::m_StopBallOnRegion = true;
    CBallBowlingProjectile::UpdateBallSlider(ballPosition.z);
    SetHitRegionOutputValueForEdgesMissedShotsAndShots();
    CGameModuleHandler::Instance()->ChangeBatsmanAttributes();
}
void CBall::SetShotDirection(Vec3 direction) { CGameSettings::m_vDirectionalSwipe = m_SwipeDirection = direction; }
void CBall::SetHitRegionOutputValueForEdgesMissedShotsAndShots() {
    using Region = CGameSettings::BattingShotTimingRegion;
    using Edge = CGameSettings::EdgeType;
    const auto& [type, timing] = CGameSettings::m_shotData;
    if (timing <= 0)
        CGameSettings::BallCanBeHit = false;
    else
        CGameSettings::m_eEdgeParam = type == Region::TooEarly  ? Edge::ElevatedMistimedShot
                                      : type == Region::TooLate ? Edge::OutsideEdge
                                                                : Edge::NoEdge;
}

void CBall::ShowTrail(bool isOn, float seconds) {
    if (!TrailRenderer) return;
    TrailRenderer->Seconds = seconds;
    TrailRenderer->Tint = IsPerfectlyHit ? Colour{1, 0.78f, 0.25f, 0.6f} : Colour{1, 1, 1, 0.5f};
    TrailRenderer->SetEnabled(isOn);
}
void CBall::BallTrailWhileBowling(bool isOn) {
    IsPerfectlyHit = false;
    ShowTrail(isOn, isOn ? 2 : m_TrailTime);
}
void CBall::SetTrailRenderer(bool isOn) { ShowTrail(isOn, isOn ? m_TrailTime * (IsPerfectlyHit ? 1.6f : 1.0f) : 0); }

void CBall::EnableCircle() {
    if (m_circle) m_circle->SetActive(true);
    AllowColorChange = true;
    RotateCircleToFaceCamera();
}
void CBall::DisableCircle() {
    AllowColorChange = false;
    if (m_circle) m_circle->SetActive(false);
}
void CBall::RotateCircleToFaceCamera() {
    const auto camera = CGameFSM::S_FSM ? CGameFSM::S_FSM->MainCamera() : Ref<Camera>();
    if (!m_circle || !camera) return;
    m_circle->SetLocalPosition(Vec3(0));
    m_circle->SetRotation(LookRotation(camera->Object().Position() - m_circle->Position()));
}
void CBall::SetCircleColor(Colour colour) {
    if (m_CircleRenderer) m_CircleRenderer->UniqueMaterial().Set("_TintColor", colour);
}
void CBall::DisableColorChange() {
    const auto coach = CGameModuleHandler::Instance()->GameAssistModuleHandler();
    AllowColorChange = coach && coach->CanAssist();
}
void CBall::StartProjectileToReachWicketKeeper(const CProjectileDataWithDirectionElevation& shot) {
    m_projectile->StartProjectile(shot);
}
void CBall::StartProjectileToReachWicketKeeper(const CProjectileDataWithDirectionForce& ballThrow) {
    m_projectile->StartProjectile(ballThrow);
}

void CBall::AttachToHand(Ref<SceneObject> hand, Vec3 offset) {
    m_rigidBody->HasGravity = false;
    m_rigidBody->SetKinematic(true);
    if (!hand) return;
    Object().SetParent(hand, KeepTransform::Local);
    Object().SetLocalPosition(offset);
    Object().SetLocalRotation(Quat(1, 0, 0, 0));
    // undoes the scale of the hand, because character models differ in size
    Object().SetLocalScale(Vec3(1 / std::max(glm::length(Vec3(hand->LocalToWorld()[0])), 0.01f)));
}
void CBall::EnablePhysics() {
    m_rigidBody->SetKinematic(false);
    m_rigidBody->HasGravity = true;
    m_collider->SetEnabled(true);
}

void CBall::OnTriggerEnter(Collider& other) {
    if (const auto states = CBallFSM::Instance()) states->TriggerEnter(other);
}
void CBall::OnTriggerExit(Collider& other) {
    const auto states = CBallFSM::Instance();
    if (!states) return;
    states->TriggerExit(other);
    if (states->IsInState(CBallState_StateEvents::ThirdProjectile) && other.Object().Name == "InnerCircle" &&
        glm::length(Object().Position()) > CFieldingSetting::m_InnerCircleRadius)
        OnTriggeredByInnerCircle();
}

DESCRIBE(CBall, m_rigidBody, m_collider, m_TrailTime, m_circle, m_CircleRenderer)
