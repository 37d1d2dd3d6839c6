/*
 * After a shot the ball is moved along a precomputed path instead of by the physics engine.
 * OnEnter computes the path, and each fixed step advances the clock, asks the path for the
 * position at that time, places and turns the ball, and then looks for the rope or the banner.
 * Outside practice, the step ends with commentary and crowd sounds, which depend on the fielding
 * decision and on flags that OnEnter clears. A replay uses the start point and landing time that
 * were stored when the shot was first played.
 */
#include "bowling/CThirdProjectileState.h"
#include "bowling/BallPath.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBallStates.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Shot.h"
#include "data/GameplayConstants.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingSetting.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "foundation/ModeInfo.h"
#include "match/Boundary.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/physics/Physics.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "presentation/Crowd.h"
#include "scoring/ScoringEnums.h"

namespace {
constexpr float Turns = 1440; // spin in degrees a second for each metre from the last bounce; for display only
// Metres from the middle of the field. The crowd begins to cheer for a boundary when the ball gets this far.
float BoundaryCheerDistance() { return AsNearToRope(80); }
// Metres from the middle of the field, beyond the last fielder. The crowd cheers for a fast ground shot that gets this far, even
// if it stops inside the rope.
float BeyondLastFielderDistance() { return AsNearToRope(70); }
// True for an ordinary shot, with neither a boundary nor a catch in the decision. One set flag is
// enough to make it false.
bool IsNeitherBoundaryNorCatch(const QB::CFieldingAIData& decision) {
    return !decision.IsSix && !decision.IsFour && !decision.IsGonnaCatchAfterProbability && !decision.ISBallCatched &&
           !decision.StraightInHand;
}
} // namespace

void CThirdProjectileState::OnEnter() {
    CBallState::OnEnter();
    const auto ball = GetBall();
    // This is a copy, so the new start position below does not change the shared shot.
    auto shot = CGameModuleHandler::m_shot;
    const bool isReplay = CGameSettings::ReplayMode;
    shot.m_vecStartPos = isReplay ? _tempStartPos : ball->Object().Position();
    // The prediction sets its own times, so a replay must overwrite them after this call. If the
    // shot first landed after 1.2 seconds, the replay sets all four times to 1.2. A live shot
    // stores its start and time instead.
    PredictedFlight.SetPredictionParameters(shot);
    if (isReplay)
        PredictedFlight.m_FirstProjectileTime = PredictedFlight.m_CumulativeTrajectoriesTime =
            PredictedFlight.m_previousTrajectoryTime = PredictedFlight.m_CurrentProjectileTime = _tempTime;
    else
        std::tie(_tempStartPos, _tempTime) = std::tuple(shot.m_vecStartPos, PredictedFlight.m_FirstProjectileTime);
    // RecordBoundaryInNets later reads this to tell a six from a four, when the ball itself may be
    // far beyond its landing point.
    CGameSettings::IsFirstBounceOutOfBoundry = IsSix(PredictedFlight.FirstLandingPoint);
    // A kinematic body is not moved by forces or gravity, which would work against the positions
    // set in FixGameUpdate. The collider is enabled so that contacts can still be noticed.
    ball->m_rigidBody->SetKinematic(true);
    ball->m_collider->SetEnabled(true);
    startFixUpdate = true;
    m_CumTime = 0;
    m_IsOnLofShotCheerSoundPlayed = m_IsOutFieldSoundPlayed = m_IsOutFieldCommentaryPlayed = false;
    m_IsBoundaryHitSfxPlayed = m_CatchVocalPlayed = false;
    Invoke(&CThirdProjectileState::InvokeTriggerTimingPopup, 1);
}
void CThirdProjectileState::OnExit() {
    CBallState::OnExit();
    m_CumTime = 0;
}
void CThirdProjectileState::InvokeTriggerTimingPopup() { CGameModuleHandler::Instance()->TriggerTimingPopup(); }

// Only the first boundary of a delivery is kept, because a later call finds the type already set.
// The distance is measured along the ground and is updated at each call: a ball at x 30, height 5
// and z 40 has travelled 50 metres.
void CThirdProjectileState::RecordBoundaryInNets(bool hitsRope) {
    const Vec3 place = GetBall()->Object().Position();
    CGameSettings::DistanceTravelled = glm::length(Vec2(place.x, place.z));
    using Boundary = CBallDataVO_eBallBoundryType;
    if ((hitsRope || CGameSettings::DistanceTravelled >= CGameSettings::m_BoundaryCheck) &&
        CGameSettings::NetsModeBoundryType == Boundary::none)
        CGameSettings::NetsModeBoundryType = CGameSettings::IsFirstBounceOutOfBoundry ? Boundary::six : Boundary::four;
}
// Takes a time, in spite of its name, and does more than look up a position, so call it once for
// each step. It also notes the first bounce and, in practice, a boundary. The boundary test sees
// the ball where the previous step left it, because the caller moves it afterwards.
Vec3 CThirdProjectileState::GetBallPositionByHeight(float seconds) {
    if (CurrentMode().IsPractice) RecordBoundaryInNets(false);
    if (seconds > PredictedFlight.m_FirstProjectileTime) CGameSettings::IsFirstBounce = true;
    // Must be read before the path is asked for the position, because a bounce shows up as a
    // change of this count from 0 to 1 during that call.
    const int bounces = PredictedFlight.bounceCount;
    const Vec3 place = PredictedFlight.GetBallPositionByTime(seconds);
    const auto decision = CGameModuleHandler::Instance()->GetFieldingAIData();
    const bool isLofted = CGameSettings::ShotType == CGameSettings::EShotType::Lofted;
    // A high shot may have started a cheer in the hope of more. Once it lands as an ordinary shot,
    // that sound is stopped.
    if (bounces == 0 && PredictedFlight.bounceCount == 1 && isLofted && decision && IsNeitherBoundaryNorCatch(*decision) &&
        CGameSoundManager::Instance)
        CGameSoundManager::Instance->StopLastPlayedCrowdSound(false);
    return place;
}

void CThirdProjectileState::FixGameUpdate(float a_fDeltaTime) {
    CBallState::FixGameUpdate(a_fDeltaTime);
    // Nothing moves until OnEnter has prepared a path.
    if (!startFixUpdate) return;
    const auto ball = GetBall();
    m_CumTime += a_fDeltaTime;
    const Vec3 place = GetBallPositionByHeight(m_CumTime);
    ball->Object().SetPosition(place);
    Vec3 way = Normalised(place - PredictedFlight.m_startPos);
    // A quarter turn of the direction of flight. A ball that flies along z, (0, 0, 1), turns
    // around the x axis, (1, 0, 0), and so appears to roll forwards.
    way = {way.z, 0, -way.x}; // the horizontal axis around which the ball turns
    const float faster = glm::distance(PredictedFlight.finalPosition, PredictedFlight.m_CurrentPos);
    // The angle for this step is distance times time times Turns: 0.5 metres and a step of 0.02
    // seconds give 14.4 degrees. The new turn is multiplied from the left, so it acts around the
    // world's axes, not the ball's own.
    ball->Object().SetRotation(FromEuler(way * faster * a_fDeltaTime * Turns) * ball->Object().Rotation());
    const bool isNets = CurrentMode().IsPractice;
    if (!isNets && ball->TrailRenderer && !ball->TrailRenderer->IsEnabled()) ball->SetTrailRenderer(true);
    // The rest of the step still runs if this asks for another state, so sounds that are due at
    // the rope are not lost.
    BounceOffRopeOrBanner(place);
    if (isNets) return;
    if (const auto decision = CGameModuleHandler::Instance()->GetFieldingAIData()) {
        PlayCommentary(place, *decision);
        PlayCrowdReaction(place, *decision);
    }
}

void CThirdProjectileState::BounceOff(Vec3 place, Vec3 normal) {
    constexpr float Keeps = 0.5f; // the share of speed that the ball keeps
    PredictedFlight.BounceOff(place, normal, Keeps);
    // The path begins again at `place`, so its clock must restart too. Otherwise the next step
    // would ask for a point far along the new path and the ball would jump.
    m_CumTime = 0;
    GetBall()->Object().SetPosition(place);
}

void CThirdProjectileState::BounceOffRopeOrBanner(Vec3 place) {
    // The distance includes the height, unlike in RecordBoundaryInNets, but for a ball low enough
    // to touch the rope the difference is tiny.
    const float away = glm::length(place), rope = CGameSettings::m_BoundaryCheck;
    using Config = GameplayConstants::Config;
    // The test on the next line covers a band of one metre around the rope. With a rope at 75
    // metres, a low ball between 74.5 and 75.5 touches it. A rolling ball that has already passed
    // the rope counts as well, even outside the band, and a high ball flies over.
    const bool rollsOver = away > rope && PredictedFlight.StartRollingTheBall;
    if (rollsOver || (std::abs(away - rope) < 0.5f && place.y < CGameSettings::m_MinBounceRoll)) {
        if (CurrentMode().IsPractice) RecordBoundaryInNets(true);
        // The next state gets the speed before the transition, so that it is there when that state
        // begins.
        if (const auto next = m_fsm->GetStateByTransitionEvent<CRopeBounceState>(StateEvents::RopeBounceState))
            next->SetValues(PredictedFlight.m_CurrentVelocity);
        TransitionTo(StateEvents::RopeBounceState);
    }
    // The ball meets the banner only within one metre behind its front and below its top. Beyond
    // that metre it has passed.
    if (place.y < Config::BoundaryBannerHeight && away > Config::BoundaryBannerDistance &&
        away < Config::BoundaryBannerDistance + 1) {
        if (const auto next =
                m_fsm->GetStateByTransitionEvent<CBoundaryBannerBounceState>(StateEvents::BoundaryBannerBounceState))
            next->SetValuesForBannerBounce(PredictedFlight.m_CurrentVelocity);
        TransitionTo(StateEvents::BoundaryBannerBounceState);
    }
}

void CThirdProjectileState::PlayCommentary(Vec3 place, const QB::CFieldingAIData& decision) {
    const auto sounds = CGameSoundManager::Instance;
    // a boundary is announced only when the ball has almost reached the rope
    const bool isBoundary = decision.IsSix || decision.IsFour;
    // The flag stays clear while any of these conditions holds the commentary back, so the next
    // step tries again. This matters because the fielding decision may be finished only after the
    // ball has gone 30 metres.
    if (m_IsOutFieldCommentaryPlayed || CGameSettings::ReplayMode ||
        glm::length(place) <= (isBoundary ? BoundaryCheerDistance() : 30) || !CFieldingSetting::m_IsFieldingAiCalculationDone ||
        !sounds)
        return;
    // The shot counts as dealt with from here, even if nothing is said. That is the case for a
    // lofted shot without a boundary.
    m_IsOutFieldCommentaryPlayed = true;
    const bool isGrounded = CGameSettings::ShotType == CGameSettings::EShotType::Grounded;
    if (isBoundary) {
        Commentary::Say(decision.IsSix ? CGameSoundManager_CommentaryType::six : CGameSoundManager_CommentaryType::four);
    } else if (isGrounded && !decision.ISBallCatched) {
        sounds->PlaySound(CSFX_Type::CROWD_8);
    }
}
void CThirdProjectileState::PlayCrowdReaction(Vec3 place, const QB::CFieldingAIData& decision) {
    const auto sounds = CGameSoundManager::Instance;
    if (!sounds) return;
    // True the first time that `isDue` is true, and false from then on. While it is not due, the
    // flag is left alone.
    const auto once = [](bool& done, bool isDue) { return isDue && !std::exchange(done, true); };
    const float away = glm::length(place);
    const bool isBoundary = decision.IsSix || decision.IsFour;
    const bool isLofted = CGameSettings::ShotType == CGameSettings::EShotType::Lofted, isHigh = isLofted && place.y > 8;
    if (away > BoundaryCheerDistance() && isBoundary && !m_IsBoundaryHitSfxPlayed) {
        m_IsBoundaryHitSfxPlayed = true;
        Crowd::CheerBoundary(decision.IsSix);
    }
    if (IsNeitherBoundaryNorCatch(decision)) {
        // A ground shot needs both distance and speed: at 72 metres a ball that still moves faster
        // than 10 metres a second can earn a cheer, while a slow one does not.
        const bool races = !isLofted && away > BeyondLastFielderDistance() && glm::length(PredictedFlight.m_CurrentVelocity) > 10;
        if (races && !m_IsOutFieldSoundPlayed) {
            m_IsOutFieldSoundPlayed = true;
            Crowd::CheerShot(false);
        }
        if (once(m_IsOnLofShotCheerSoundPlayed, isHigh)) Crowd::CheerShot(true);
    }
    const auto keepers = CGameModuleHandler::Instance()->WicketKeeperModuleHandler();
    // A lofted ball above 8 metres raises hope of a catch unless it will be a boundary. A ball
    // straight to a fielder does so at any height.
    const bool canBeCaught = isLofted && ((isHigh && !isBoundary) || decision.StraightInHand);
    // The flag is tested last, so it is not used up while there is no wicketkeeper from whose
    // place the call can sound.
    if (keepers && keepers->m_WicketKeeperInstance && once(m_CatchVocalPlayed, canBeCaught))
        sounds->PlayPlayerVocal(CSFX_Type::sfx_player_vo_fielder_catch_it, keepers->m_WicketKeeperInstance->Object().Position());
}
void CThirdProjectileState::Initialize() { m_stateEvent = StateEvents::ThirdProjectile; }

DESCRIBE(CThirdProjectileState)
