#include "bowling/CBallThrowState.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "fielding/CFielderThrowProjectileSimulation.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CFieldingSetting.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "match/SkipAhead.h"
#include "platform/core/Describe.h"
#include "platform/physics/Physics.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CAnimationEnums.h"

using End = CGameSettings::EFielderThrowAtEnd;

void CBallThrowState::OnEnter() { // skips `CBallState::OnEnter`, so `OnStateEnter` is not raised for a throw
    if (!GetBall()) {
        DebugUtils::Error("Ball instance is null");
        OnExit();
        return;
    }
    SecondsSinceThrowBecamePointless = 0;
    IsCutShort = false;
    try {
        DetachBall();
        ChooseTarget();
        Launch();
        ReportThrowArrivalTime();
    } catch (const std::exception& failure) {
        // The fielder or bowler at the target may be missing. The ball must still end, or the match would hang.
        DebugUtils::Error(std::string("The throw failed: ") + failure.what());
        Invoke(&CBallThrowState::InvokeResetGameAfterBallReachesToStumpsOnOverThrow, thresholdValueToResetGame);
    }
    const auto ball = GetBall();
    const Vec3 place = ball->Object().Position();
    if (ball->TrailRenderer && !ball->TrailRenderer->IsEnabled() &&
        glm::length(Vec2(place.x, place.z)) > CFieldingSetting::m_InnerCircleRadius)
        ball->SetTrailRenderer(true);
}
void CBallThrowState::OnExit() {
    CancelInvokes();
    if (const auto ball = GetBall(); ball && ball->TrailRenderer && ball->TrailRenderer->IsEnabled())
        ball->SetTrailRenderer(false);
    CBallState::OnExit();
}

void CBallThrowState::DetachBall() {
    const auto hub = CGameModuleHandler::Instance();
    const auto ball = GetBall();
    ball->SetTrailRenderer(false);
    ball->Object().SetParent({});
    ball->m_rigidBody->SetKinematic(false);
    m_ProjectileData = {};
    m_ProjectileData.m_vecStartPos = ball->Object().Position();
    a_CatchPos = a_Dir = Vec3(0);
    const auto fielding = hub->FieldingModuleHandler();
    if (CGameSettings::m_eThrowAt == End::WicketkeeperInHand && fielding->IsWicketKeeperFielding() &&
        !fielding->m_FielderGoingToStrikerStumpsForStumping)
        CGameSettings::m_eThrowAt = End::StrikerEndDirectHit; // nobody stands at the striker's stumps to catch the ball
}

void CBallThrowState::ChooseTarget() {
    constexpr float stumpsHeight = 0.2f;
    const auto hub = CGameModuleHandler::Instance();
    const auto fielding = hub->FieldingModuleHandler();
    const auto stumps = hub->StumpsModuleHandler();
    const auto at = [&](const Ref<CStumps>& wicket) {
        const Vec3 place = wicket->Object().Position();
        a_TargetPos = {place.x, stumpsHeight, place.z};
    };
    const auto catches = [&](const SceneObject& catcher) {
        a_CatchPos = hub->GetCatchFramePosition(CAnimationEnums::FielderAnimation::fielder_stumping_front);
        AimInFrontOf(catcher);
    };
    switch (CGameSettings::m_eThrowAt) {
    case End::WicketkeeperInHand:
        if (fielding->IsWicketKeeperFielding())
            catches(fielding->m_FielderGoingToStrikerStumpsForStumping->Object());
        else
            a_TargetPos = hub->WicketKeeperModuleHandler()->GetWicketKeeperThrowCatchPosition();
        break;
    case End::BowlerEndInHand: catches(hub->BowlingModuleHandler()->Bowler()->Object()); break;
    case End::StrikerEndDirectHit: at(stumps->StrikerStumps()); break;
    case End::NonStrikerEndDirectHit: at(stumps->NonStrikerStumps()); break;
    default: break;
    }
}
void CBallThrowState::AimInFrontOf(const SceneObject& catcher) {
    const Vec3 place = catcher.Position(), thrower = CGameModuleHandler::Instance()->GetFieldingAIData()->CollisionPoint;
    a_Dir = Normalised(Vec3(thrower.x - place.x, 0, thrower.z - place.z));
    const Vec3 hands = place + a_Dir * glm::length(a_CatchPos);
    a_TargetPos = {hands.x, 1, hands.z};
}

void CBallThrowState::Launch() {
    auto& flight = m_ProjectileData;
    flight.m_vecEndPos = a_TargetPos;
    flight.m_DistanceOfBall = glm::length(flight.m_vecStartPos);
    flight.m_Time = m_Time;
    flight.useBounceForThrowing = flight.m_DistanceOfBall > CFieldingSetting::m_BallMagnitudeForBounce;
    if (flight.useBounceForThrowing) {
        endPosForbounce = Lerp(flight.m_vecStartPos, flight.m_vecEndPos, CGameSettings::m_BounceAt / 100);
        endPosForbounce.y = CGameSettings::m_ballRadius;
        flight.m_vecBouncePos = endPosForbounce;
    }
    Balls()->GetProjectileSpeedAndGravity(flight.m_DistanceOfBall, false, flight.m_forceMagnitude, flight.m_Gravity);
    GetBall()->StartProjectileToReachWicketKeeper(flight);
    if (!flight.useBounceForThrowing) return;
    const Vec3 velocity = CProjectile::CalculateVelocityBySpeedAndGravity(flight.m_vecStartPos, flight.m_vecBouncePos,
                                                                          flight.m_forceMagnitude, flight.m_Gravity);
    const Vec3 way = flight.m_vecBouncePos - flight.m_vecStartPos;
    Run(InvokeChangeVelocityAfterBounce(glm::length(Vec2(way.x, way.z)) /
                                        std::max(glm::length(Vec2(velocity.x, velocity.z)), 0.1f)));
}
Routine CBallThrowState::InvokeChangeVelocityAfterBounce(float seconds) {
    co_await Seconds(seconds);
    auto& flight = m_ProjectileData;
    const auto ball = GetBall();
    // nothing to do if the ball was caught before it bounced
    if (!flight.useBounceForThrowing || !ball || m_fsm->m_currentState != this) co_return;
    flight.m_vecStartPos = flight.m_vecBouncePos;
    flight.m_forceMagnitude *= CGameSettings::m_FrictionFactor;
    flight.m_RigidBodyVelocityAtBouce = ball->m_rigidBody->Velocity;
    flight.m_Time = m_Time;
    flight.useBounceForThrowing = false;
    flight.isBounced = true;
    ball->m_rigidBody->SetKinematic(false);
    ball->m_rigidBody->Velocity = Vec3(0);
    ball->StartProjectileToReachWicketKeeper(flight);
    ball->m_rigidBody->HasGravity = true;
}

void CBallThrowState::ReportThrowArrivalTime() {
    const auto hub = CGameModuleHandler::Instance();
    const float seconds = CFielderThrowProjectileSimulation(m_ProjectileData).CalculateTimeAndEndPosition();
    switch (CGameSettings::m_eThrowAt) {
    case End::NonStrikerEndDirectHit: hub->SetBallNonStrikerEndStumpsReachTime(seconds); break;
    case End::BowlerEndInHand: hub->SetBallNonStrikerEndFielderReachTime(seconds); break;
    case End::StrikerEndDirectHit: hub->SetBallStrikerEndStumpsReachTime(seconds); break;
    case End::WicketkeeperInHand:
        if (hub->FieldingModuleHandler()->IsWicketKeeperFielding())
            hub->SetBallStrikerEndFielderReachTime(seconds);
        else
            hub->WicketKeeperModuleHandler()->SetBallThrowTime(seconds);
        break;
    default: break;
    }
    // ends the ball a second after the throw arrives, unless somebody has caught it
    Invoke(&CBallThrowState::InvokeResetGameAfterBallReachesToStumpsOnOverThrow, seconds + 1);
}
void CBallThrowState::InvokeResetGameAfterBallReachesToStumpsOnOverThrow() {
    CGameModuleHandler::Instance()->SetGameReadyForReset(false);
}

// True if the batsmen are safe and do not run again, so that the throw no longer matters and can be cut short.
bool CBallThrowState::IsThrowPointless() const {
    constexpr float fromWicket = 15; // metres; a closer throw is always shown, because the catcher already moves
    const auto hub = CGameModuleHandler::Instance();
    const auto striker = hub->GetStriker(), nonStriker = hub->GetNonStriker();
    const auto ball = GetBall();
    if (!striker || !nonStriker || !ball || CGameSettings::m_bBatsmanRunningStarted || CGameSettings::IsRunout) return false;
    const auto rests = [](const Ref<CBatsman>& batsman) {
        return batsman->CurrentAction() == BatsmenInputEnum::None && batsman->PendingInput().empty();
    };
    const bool wantsMore =
        !CGameSettings::IsPlayerBatting && hub->BatsmanModuleHandler()->m_ProvisionalRuns < CGameSettings::m_BattingAIRuns;
    return rests(striker) && rests(nonStriker) && !wantsMore &&
           glm::distance(ball->Object().Position(), m_ProjectileData.m_vecEndPos) > fromWicket;
}
void CBallThrowState::GameUpdate(float a_fDeltaTime) {
    CBallState::GameUpdate(a_fDeltaTime);
    constexpr float patience = 0.8f; // seconds in which the user can still call for a run before the throw is cut short
    SecondsSinceThrowBecamePointless =
        SkipAhead::IsAllowed() && IsThrowPointless() ? SecondsSinceThrowBecamePointless + a_fDeltaTime : 0;
    if (!IsCutShort && (SecondsSinceThrowBecamePointless > patience ||
                        (SecondsSinceThrowBecamePointless > 0 && SkipAhead::IsTappedOutsideButtons()))) {
        IsCutShort = true; // the ball flies on until the next one is due, but nobody has to catch it any more
        CancelInvokes();
        return CGameModuleHandler::Instance()->SetGameReadyForReset(false);
    }
    constexpr float reach = 2; // metres
    if (IsCutShort && CGameSettings::m_eThrowAt == End::BowlerEndInHand && GetBall() &&
        glm::distance(GetBall()->Object().Position(), m_ProjectileData.m_vecEndPos) < reach)
        Balls()->ChangeStateTo(CBallState_StateEvents::InHand);
}
// The ball is turned here and not in `GameUpdate`, because a ball that is turned between two steps is not interpolated: it would
// fly in jerks.
void CBallThrowState::FixGameUpdate(float a_fDeltaTime) {
    CBallState::FixGameUpdate(a_fDeltaTime);
    constexpr float turns = 1440; // spin of the ball in degrees a second, for display only
    if (const auto ball = GetBall())
        ball->Object().SetLocalRotation(ball->Object().LocalRotation() * FromEuler(a_Dir * a_fDeltaTime * turns));
}
void CBallThrowState::Initialize() { m_stateEvent = StateEvents::Throw; }

DESCRIBE(CBallThrowState, m_Time, thresholdValueToResetGame)
