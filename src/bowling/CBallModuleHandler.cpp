#include "bowling/CBallModuleHandler.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BallPath.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallVisuals.h"
#include "bowling/CBowlingSimulation.h"
#include "bowling/CProjectile.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/GameplayConstants.h"
#include "data/MatchTable.h"
#include "fielding/CFieldingAI.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/WholeMatches.h"
#include "multiplayer/BallBatHitRPCModel.h"
#include "multiplayer/CMultiplayerClientModuleHandler.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/ScoringEnums.h"

CBallModuleHandler::CBallModuleHandler()
    : m_wicketOnLegX(CGameSettings::m_ballRadius + 0.12f), m_wicketOnOffX(-0.12f - CGameSettings::m_ballRadius) {}

Routine CBallModuleHandler::SetupAvatar() {
    if (CGameSettings::ECurrentInning == CGameSettings::EMatchInnings::FirstInning)
        co_await CreateBall(); // the same ball is used in both innings
}
Routine CBallModuleHandler::CreateBall() {
    DestroyBall();
    CGameSettings::LoadingText = "Creating Ball";
    if (const auto original = Load<SceneObject>("MainCharacters/Ball")) {
        m_ball = Instantiate(*original)->Get<CBall>();
        Reparent();
    }
    BallTimingPositionHandler = std::make_shared<CBallTimingPositionHandler>();
    co_await NextFrame();
    if (const auto original = Load<SceneObject>("MainCharacters/BallShadow"))
        BallShadow = Instantiate(*original)->Get<CBallShadow>();
    if (BallShadow && m_ball) BallShadow->SetBallReference(&m_ball->Object());
}
void CBallModuleHandler::DestroyBall() {
    if (m_ball) {
        m_ball->DoStop();
        if (m_ball->m_bowlingSimulation) m_ball->m_bowlingSimulation->SetEnabled(false);
        Destroy(&m_ball->Object());
    }
    if (BallShadow) {
        BallShadow->DoStop();
        Destroy(&BallShadow->Object());
    }
    m_ball = {};
    BallShadow = {};
    BallTimingPositionHandler = {};
}

void CBallModuleHandler::OnStart() {
    CBaseModuleHandler::OnStart();
    if (CGameSettings::ECurrentInning != CGameSettings::EMatchInnings::FirstInning && !CGameSettings::ResumeMatch) return;
    CGameSettings::LoadingText = "Initializing Ball";
    LoadProjectileData();
    if (m_ball) m_ball->DoStart();
    if (BallFSM) BallFSM->Init();
    if (BallShadow) BallShadow->DoStart();
}
void CBallModuleHandler::OnStop() {
    DestroyBall();
    CBaseModuleHandler::OnStop();
}

bool CBallModuleHandler::IsWaitingForBall() const { return !m_ball && CGameFSM::S_FSM && CGameFSM::S_FSM->IsMultiplayerGame(); }
void CBallModuleHandler::OnGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnGameUpdate(a_fDeltaTime);
    if (IsWaitingForBall()) return;
    if (m_ball) m_ball->GameUpdate(a_fDeltaTime);
    if (BallFSM) BallFSM->GameUpdate(a_fDeltaTime);
}
void CBallModuleHandler::OnLateGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnLateGameUpdate(a_fDeltaTime);
    if (IsWaitingForBall()) return;
    if (BallFSM) BallFSM->LateGameUpdate(a_fDeltaTime);
    if (BallShadow) BallShadow->LateGameUpdate(a_fDeltaTime);
}
void CBallModuleHandler::OnFixGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnFixGameUpdate(a_fDeltaTime);
    if (BallFSM && !IsWaitingForBall()) BallFSM->FixGameUpdate(a_fDeltaTime);
}

void CBallModuleHandler::ChangeStateTo(CBallState_StateEvents a_event) { BallFSM->TransitionTo(a_event); }
void CBallModuleHandler::ChangeStateTo(CBallState_StateEvents a_event, Ref<SceneObject> a_parent) {
    BallFSM->ChangeStateTo(a_event, a_parent);
}
bool CBallModuleHandler::IsBallInBowlingState() const {
    return BallFSM && BallFSM->IsInState(CBallState_StateEvents::BowlingProjectile);
}
bool CBallModuleHandler::CheckIfBallInBowlersHand() const {
    return BallFSM && (BallFSM->IsInState(CBallState_StateEvents::Idle) || BallFSM->IsInState(CBallState_StateEvents::InHand));
}
void CBallModuleHandler::Reparent() {
    if (!m_ball)
        DebugUtils::Log("Ball is null !!!");
    else if (!m_ballHolder)
        DebugUtils::Log("m_ballHolder is null !!!");
    else
        m_ball->Object().SetParent(m_ballHolder);
}

void CBallModuleHandler::BallHit() {
    if (m_ball->m_projectile) m_ball->m_projectile->SetEnabled(false);
    if (CGameSettings::IsPlayerBatting || CGameFSM::S_FSM->IsMultiplayerOnlineGame())
        GameModuleHandler()->BatsmanModuleHandler()->CalculateRunningBetweenWicketsTime();
    if (CurrentMode().IsPractice)
        m_ball->SetTrailRenderer(true);
    else
        Invoke(&CBallModuleHandler::InvokeSetTrailRenderer, 0.1f);
    if (m_ball->m_bowlingSimulation) m_ball->m_bowlingSimulation->SetEnabled(false);
    ChangeStateTo(CBallState_StateEvents::BatHit);
}
// For net practice, where nobody fields the ball. True once the ball has crossed the rope, or has moved less than a metre from
// `previousPosition`, its place at the last check. A ball close to the rope must almost have stopped, because it may still cross
// the rope.
bool CBallModuleHandler::IsPracticeHitFinished(Vec3& previousPosition) const {
    const Vec3 place = m_ball ? m_ball->Object().Position() : Vec3(0);
    const bool isNearRope = glm::length(place) > CGameSettings::m_BoundaryCheck - 2;
    return CGameSettings::NetsModeBoundryType != CBallDataVO_eBallBoundryType::none ||
           glm::distance(std::exchange(previousPosition, place), place) < (isNearRope ? 0.05f : 1.0f);
}
void CBallModuleHandler::InvokeSetTrailRenderer() {
    if (m_ball) m_ball->SetTrailRenderer(false);
}
void CBallModuleHandler::BallTrailWhileBowling(bool isOn) {
    if (m_ball) m_ball->BallTrailWhileBowling(isOn);
}
void CBallModuleHandler::EnableShadow() { // replaces the shadow from the sun by a round one below the ball
    if (const auto renderer = m_ball ? m_ball->Object().Get<Renderer>() : Ref<Renderer>()) renderer->CastsShadows = false;
    if (BallShadow) BallShadow->EnableShadow();
}
void CBallModuleHandler::DisableShadow() {
    if (const auto renderer = m_ball ? m_ball->Object().Get<Renderer>() : Ref<Renderer>()) renderer->CastsShadows = true;
    if (BallShadow) BallShadow->DisableShadow();
}
void CBallModuleHandler::ShotSelected() {
    if (m_ball) m_ball->DisableColorChange();
}

// A well-timed shot that is aimed straight behind the batsman is turned aside, so that it passes the stumps.
static Vec3 SteerPastStumps(Vec3 ball, Vec3 way, float stumps) {
    constexpr float Clear = 0.34f; // metres from the middle stump at which the ball passes
    if (way.z <= 0 || ball.z >= stumps) return way;
    const float depth = stumps - ball.z, there = ball.x + way.x / way.z * depth;
    if (std::abs(there) >= Clear) return way;
    const float side = std::abs(way.x) > 0.05f ? way.x : ball.x;
    return Normalised(Vec3((std::copysign(Clear, side) - ball.x) / depth, way.y / way.z, 1));
}
// Lowers a well-timed ground shot that a fielder would otherwise catch in the air. For the AI's batsmen only in whole matches,
// because drills and challenges were tuned without this.
static void LowerCatchableGroundShot(BallBatHitRPCModel& moment, float timing) {
    const auto fielding = CGameModuleHandler::Instance()->FieldingModuleHandler();
    if (CGameSettings::ShotType != CGameSettings::EShotType::Grounded || (AIControl::IsBatting() && !IsWholeMatch()) ||
        !fielding->FieldingAI())
        return;
    if (fielding->FieldingAI()->WouldBeCaught(
            {moment.m_BallPos, moment.m_SwipeDirection, moment.m_ElevationAngle, moment.m_StrikerStrength}))
        moment.m_ElevationAngle *= 1 - 0.9f * timing;
}
void CBallModuleHandler::BallInBatZone() {
    const auto& game = *CGameFSM::S_FSM;
    if (!game.IsOfflineGame() && !game.IsMultiplayerMasterGame() && !game.IsMultiplayerOfflineGame()) return;
    const auto hub = CGameModuleHandler::Instance();
    const Vec3 ball = m_ball->Object().Position(), batsman = hub->GetBatsmanPosition();
    const float stumps = hub->StumpsModuleHandler()->StrikerStumps()->Object().Position().z;
    if (ball.z > stumps && !CGameSettings::ReplayMode) { // the stroke came so late that the ball has passed him
        CGameSettings::BallCanBeHit = false;
        return;
    }
    const Vec3 atStumps = hub->GetBallPointInTrajectoryForZ(stumps).m_position;
    auto moment = std::make_shared<BallBatHitRPCModel>();
    moment->m_BallPos = ball;
    moment->m_BatsmanPos = batsman;
    moment->m_BallPosAtStumps = atStumps;
    moment->m_StrikerStrength = hub->GetStrikerStrength();
    moment->m_ElevationAngle = hub->GetStrikerElevationAngle();
    moment->m_bIsBallInBowlingState = IsBallInBowlingState();
    moment->m_SwipeDirection = m_ball->m_SwipeDirection;
    if (CGameSettings::IsPlayerBatting && m_ball->m_ShotData.type == CGameSettings::BattingShotTimingRegion::Perfect)
        moment->m_SwipeDirection = SteerPastStumps(ball, moment->m_SwipeDirection, stumps);
    if (CGameSettings::BallCanBeHit && !CGameSettings::ReplayMode)
        LowerCatchableGroundShot(*moment, m_ball->m_ShotData.pyramidTime);
    CGameSettings::m_ShotModelData = moment;
    if (game.IsMultiplayerOnlineGame()) {
        hub->MultiplayerClientModuleHandler()->SendBatContactToPeer();
        hub->MultiplayerClientModuleHandler()->SendData_Others(*moment);
    }
    ProcessBallInBatZone(moment->m_bIsBallInBowlingState, ball, batsman, atStumps);
}
void CBallModuleHandler::ProcessBallInBatZone(bool isBallInBowlingState, Vec3 ball, Vec3 batsman, Vec3 ballAtStumps) {
    if (!isBallInBowlingState) {
        if (VQ_UIManager::Instance()) VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::RUNNING_CONTROL_PAGE);
        return;
    }
    CheckIfWideBall(ball, batsman, ballAtStumps);
    CheckIfBouncerBall();
    if (const auto replayed = CMatchData::ReplayedBall()) {
        CGameSettings::m_EBallType = replayed->m_BallType;
        CGameSettings::BallCanBeHit = replayed->BallCanBeHit;
    }
    if (!CGameSettings::BallCanBeHit) return;
    BallHit();
    CGameSettings::m_bBallHit = true;
}

void CBallModuleHandler::LoadProjectileData() {
    MatchTable::LoadXmlTable(itemXMLFile, GameplayConstants::Resources_Path::ProjectileFilePath, m_listOfProjectileData);
}
void CBallModuleHandler::GetProjectileSpeedAndGravity(float distance, bool isRunOut, float& speed, float& gravity) const {
    speed = gravity = 0;
    const auto row =
        std::ranges::find_if(m_listOfProjectileData, [&](auto& row) { return distance >= row.m_From && distance <= row.m_To; });
    if (row == m_listOfProjectileData.end()) return;
    speed = isRunOut ? row->m_RunOutThrowSpeed : row->m_NormalThrowSpeed;
    gravity = isRunOut ? row->m_RunOutGravity : row->m_NormalGravity;
}
Vec3 CBallModuleHandler::CalculateShotDirection(float x, float z, float elevation) {
    return Normalised(Vec3(x, glm::length(Vec2(x, z)) * std::tan(glm::radians(elevation)), z));
}

DESCRIBE(CProjectileXMLData, m_RunOutGravity, m_NormalGravity, m_RunOutThrowSpeed, m_NormalThrowSpeed, m_From, m_To)
DESCRIBE(CBallModuleHandler, BallFSM, m_ballHolder, m_BounceFactorThirdProjectile, m_SpeedFactorThirdProjectile, m_wideX,
         m_wicketOnLegX, m_wicketOnOffX, m_decentDistance)
