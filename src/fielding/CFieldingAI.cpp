#include "fielding/CFieldingAI.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CFieldingSetting.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Chance.h"
#include "foundation/CUtilities_Ranges.h"
#include "match/Boundary.h"
#include "match/CGameModuleHandler.h"
#include "match/CurrentPlayers.h"
#include "officials/CUmpireModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "presentation/CHashId.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

using Setting = CFieldingSetting;
using VectorUtils::OnGround;
using VectorUtils::xz;

namespace {
// Seconds of the ball's predicted path. The search ends there if no fielder can ever reach the ball.
constexpr float MaxPredictionTime = 60;
// The bowler is still in the follow-through after the release: a drive past the bowler cannot be stopped, unless it comes
// straight at the bowler's feet.
constexpr float BowlerFollowThroughSeconds = 0.6f, ReachDuringFollowThrough = 0.4f; // in seconds and in metres
Ref<CFieldingModuleHandler> Module() { return CGameModuleHandler::Instance()->FieldingModuleHandler(); }
float HorizontalDistance(Vec3 a, Vec3 b) { return glm::length(xz(a - b)); }
} // namespace

void CFieldingAI::StartAICalculations(const CProjectileDataWithDirectionElevation* shot, float delay, bool keeperMissed) {
    m_WKMissedBall = keeperMissed;
    if (shot) m_Shot = *shot;
    ResetAIParameters();
    m_AIFieldingDelay = delay;
    GetFielderAttributes();
    Setting::m_IsFieldingAiCalculationDone = false;
    if ((CGameSettings::m_bIsShotHit || keeperMissed) && !a_arrFielderAttributes.empty()) FindNearestFielder();
    CGameSettings::m_bIsShotHit = false;
}
void CFieldingAI::ResetAIParameters() {
    m_Time = m_BallFielderDistance = 0;
    m_vecBallPositionAtT = Vec3(0);
    m_PreviousPosition = Vec3(1);
    m_CanBallBeFielded = isBallRested = m_ISGroundShot = false;
    m_IsBallCatched = m_IsBallComingInHand = m_IsSkid = m_IsJumpcatch = m_IsCatchProbability = false;
    m_dictFieldingFielders.clear();
}
void CFieldingAI::GetFielderAttributes() {
    const bool holdsAll = CGameSettings::ReplayMode || CGameFSM::S_FSM->IsMultiplayerOnlineGame();
    const auto bowler = CurrentBowler();
    a_arrFielderAttributes.clear();
    for (const auto& fielder : Module()->ListOfFielder()) {
        auto& one = a_arrFielderAttributes.emplace_back();
        if (!fielder) continue; // the empty entry stays, so that indices match the list of fielders
        one = {&fielder->Object(), fielder->m_Dexterity, fielder->m_RunningSpeed, fielder->m_CatchProbability, false, 0};
        one.isBowler = fielder == bowler;
        one.IsCatch = CUtilities::IsProbabilityOfNumberLiesInRange(one.catchProbability, 1, 100, one.catchRandomNo) || holdsAll;
    }
}

void CFieldingAI::FindNearestFielder() {
    const bool isBoundary = FindFielderOrDetectBoundary();
    if (!m_WKMissedBall) MoveUmpiresFromBallPath();
    SendFieldersToBall(isBoundary);
}
void CFieldingAI::MoveUmpiresFromBallPath() {
    // A ball higher than `head` metres flies over the umpires. After `soon` seconds the umpires have seen the ball and need no
    // help.
    constexpr float head = 2, soon = 3;
    const auto umpires = CGameModuleHandler::Instance()->UmpireModuleHandler();
    if (!umpires) return;
    CPredictProjectile flight; // a second prediction, because `m_PredictProjectile` cannot go back in time
    flight.SetPredictionParameters(m_Shot);
    Vec3 from = m_Shot.m_vecStartPos;
    for (float time = Time::FixedStep; time < std::min(soon, m_Time); time += Time::FixedStep) {
        const Vec3 ball = flight.GetBallPositionByTime(time);
        if (ball.y < head) umpires->MoveUmpiresAside(from, ball);
        from = ball;
    }
    const Vec3 end = m_vecBallPositionAtT;
    if ((m_IsBallCatched || m_IsJumpcatch) && glm::length(xz(end)) < Setting::m_InnerCircleRadius)
        umpires->MoveUmpiresAside(m_Shot.m_vecStartPos, end); // an umpire in front of the catch would hide the fielder
}
bool CFieldingAI::WouldBeCaught(const CProjectileDataWithDirectionElevation& shot) {
    m_WKMissedBall = false;
    m_Shot = shot;
    ResetAIParameters();
    m_AIFieldingDelay = 0;
    GetFielderAttributes();
    FindFielderOrDetectBoundary();
    return m_IsBallCatched || m_IsJumpcatch;
}
// Follows the ball until a fielder can reach it. Returns true if the ball reaches the rope first.
bool CFieldingAI::FindFielderOrDetectBoundary() {
    const auto bowling = CGameModuleHandler::Instance()->BowlingModuleHandler();
    const float sinceRelease = static_cast<float>(Time::SinceSceneLoad() - CGameSettings::m_TimeBallDetachedFromBowlerHand);
    if (!m_WKMissedBall) m_PredictProjectile.SetPredictionParameters(m_Shot);
    while (true) {
        m_Time += Time::FixedStep;
        Vec3& ball = m_vecBallPositionAtT;
        ball = m_WKMissedBall ? bowling->GetBallPointInTrajectoryForTime(sinceRelease + m_Time).m_position
                              : m_PredictProjectile.GetBallPositionByTime(m_Time);
        if (m_Time <= m_AIFieldingDelay) continue;
        if (glm::distance(ball, m_PreviousPosition) < 0.01f) isBallRested = true;
        if (m_WKMissedBall ? ball.y <= CGameSettings::m_ballRadius : m_PredictProjectile.bounceCount > 0) m_ISGroundShot = true;
        for (size_t i = 0; i < a_arrFielderAttributes.size(); ++i)
            if (a_arrFielderAttributes[i].m_Transform) AddFielderIfInReach(i);
        if (glm::length(xz(ball)) >= CGameSettings::m_BoundaryCheck) return true;
        if (!m_dictFieldingFielders.empty() || m_Time > MaxPredictionTime) return false;
        m_PreviousPosition = ball;
    }
}

// Checks whether the fielder can reach the ball within `m_Time`, and how: with a jump, a slide, a catch or a normal pick-up.
void CFieldingAI::AddFielderIfInReach(size_t index) {
    const auto& fielder = a_arrFielderAttributes[index];
    const Vec3 ball = m_vecBallPositionAtT, ground = OnGround(ball), place = fielder.m_Transform->Position();
    const float away = m_BallFielderDistance = HorizontalDistance(place, ball);
    const float reaction = Setting::m_UniformPickAnimationTime + (fielder.isBowler ? BowlerFollowThroughSeconds : 0),
                stretch = Setting::m_AvgTransformInAnimation;
    const float atOnce = fielder.isBowler ? ReachDuringFollowThrough : 0;
    const float reach = m_Time < reaction ? atOnce : (m_Time - reaction) * fielder.runningspeed + stretch;
    const float slides = Setting::m_MaxTransformInSkid - stretch; // metres that a slide reaches farther than a normal pick-up
    if (away > reach + slides) return;
    const bool isAtRope = glm::length(ball) >= CGameSettings::m_BoundaryCheck - Setting::m_FieldExceptionInFrontofBoundaryLine;
    if (isAtRope && !isBallRested) return; // a moving ball near the rope will cross it, but a resting one must be fetched

    const float fromRoot = glm::distance(ground, place);
    if (ball.y > Setting::m_MaxHeightInCatch) {
        const Vec3 looks = fielder.m_Transform->Rotation() * Vec3(0, 0, 1);
        const float leaps = fielder.isBowler ? reaction : Setting::m_TimeForJumpcatch;
        if (m_ISGroundShot || ball.y > Setting::m_maxHeightInJumpCatch || m_Time <= leaps ||
            fromRoot > Setting::m_JumpCatchDistanceFromRoot ||
            Angle(ground - place, looks) >= Setting::m_maxAngleToCompareInjumpCatch)
            return;
        m_IsJumpcatch = true;
        m_IsCatchProbability = fielder.IsCatch;
        m_dictFieldingFielders.emplace_back(static_cast<int>(index), fromRoot);
    } else if (m_ISGroundShot) {
        const bool canSkid =
            m_Time > Setting::m_TimeBufferForSkid && !isBallRested && IsBallAheadOfMe(ball, place) && IsBallInRangeForSlide(ball);
        if (reach < away && !canSkid) return;
        if (reach < away) m_IsSkid = true;
        m_dictFieldingFielders.emplace_back(static_cast<int>(index), away);
    } else {
        if (away > (ball.y > Setting::m_MinHeightInCatch ? reach - stretch : reach)) return;
        m_IsBallCatched = true;
        m_IsCatchProbability = fielder.IsCatch;
        if (fromRoot <= 1) m_IsBallComingInHand = true;
        m_dictFieldingFielders.emplace_back(static_cast<int>(index), away);
    }
}
// True if the fielder must run after the ball, away from the striker.
bool CFieldingAI::IsBallAheadOfMe(Vec3 ball, Vec3 fielder) {
    const Vec3 striker = CGameSettings::m_StrikerEndCreasePosition;
    return HorizontalDistance(ball, striker) > HorizontalDistance(fielder, striker);
}
bool CFieldingAI::IsBallInRangeForSlide(Vec3 ball) {
    const float away = glm::length(xz(ball));
    return away > Setting::m_InnerCircleRadius && away < AsNearToRope(Setting::m_MaximumDistanceForSkid);
}

int CFieldingAI::GetClosestFielder() const {
    const auto closest = std::ranges::min_element(m_dictFieldingFielders, {}, &std::pair<int, float>::second);
    return closest == m_dictFieldingFielders.end() ? 0 : closest->first;
}
int CFieldingAI::NearestOutfielderExcept(Vec3 ball, int chosen) const {
    const Ref<CFielder> bowler = CurrentBowler(), keeper = CurrentWicketKeeper();
    const auto& fielders = Module()->ListOfFielder();
    int nearest = -1;
    float least = 0;
    for (int i = 0; i < static_cast<int>(fielders.size()); ++i) {
        const auto& fielder = fielders[static_cast<size_t>(i)];
        if (i == chosen || !fielder || fielder == bowler || fielder == keeper) continue;
        const float away = HorizontalDistance(fielder->Object().Position(), ball);
        if (nearest >= 0 && away >= least) continue;
        nearest = i;
        least = away;
    }
    return std::max(nearest, 0);
}
int CFieldingAI::FindSecondNearestFielder(Vec3 ball, int chosen) const { return NearestOutfielderExcept(ball, chosen); }
int CFieldingAI::FindNearestBoundaryFielder(Vec3 ball) const { return NearestOutfielderExcept(ball, -1); }

void CFieldingAI::SendFieldersToBall(bool isBoundary) {
    const Vec3 ball = m_vecBallPositionAtT;
    const int chosen = GetClosestFielder();
    const int second = isBoundary ? FindNearestBoundaryFielder(ball) : FindSecondNearestFielder(ball, chosen);
    using enum QB::BOUNDARY_RUN_TYPE;
    auto decision = std::make_shared<QB::CFieldingAIData>(
        chosen, !isBoundary, std::make_shared<std::map<float, int>>(std::map<float, int>{{0.0f, second}}),
        !isBoundary                                                       ? NONE
        : !m_WKMissedBall && IsSix(m_PredictProjectile.FirstLandingPoint) ? SIX
                                                                          : FOUR,
        m_IsBallCatched, m_IsBallComingInHand, m_IsCatchProbability, ball, m_Time, m_BallFielderDistance, m_IsSkid, m_IsJumpcatch,
        isBallRested);
    const auto& match = CGameModuleHandler::Instance()->m_matchdata;
    if (const auto replayed = CGameSettings::ReplayMode && match ? match->GetLastBallData() : nullptr)
        if (const auto kept = replayed->getFieldingAIData()) {
            decision = kept;
            // A boundary stays a boundary in its replay, even if a fielder now stands nearer to the ball's path.
            isBoundary = isBoundary || kept->IsFour || kept->IsSix;
        }
    m_CanBallBeFielded = true;

    StateEvents state = StateEvents::None;
    if (decision->IsJumpCatch)
        state = StateEvents::FielderJumpCatchState;
    else if (decision->ISBallCatched)
        state = decision->StraightInHand ? StateEvents::FielderCatchingState : StateEvents::FielderRunCatchState;
    else if (isBoundary)
        state = decision->CanBallBeFielded ? StateEvents::FielderRunningState : StateEvents::FielderFourSixState;
    else if (decision->IsSkidField)
        state = StateEvents::FielderSkidRunState;
    else if (decision->CanBallBeFielded)
        state = StateEvents::FielderNormalFieldingState;
    if (state != StateEvents::None) FieldingChangeStateToAfterFilderFound(state, decision);
}

void CFieldingAI::FieldingChangeStateToAfterFilderFound(StateEvents state, Decision decision) {
    const auto hub = CGameModuleHandler::Instance();
    CGameSettings::m_FieldingAIData = decision;
    const auto keeper = CurrentWicketKeeper();
    const auto chosen = Module()->FielderAt(decision->FielderID);
    if (keeper && chosen && chosen->PlayerId() == keeper->PlayerId()) {
        keeper->PlayAnimationInAnimator(CGameFSM::S_FSM->AnimationHashIDs().FL_sfielder_idle);
        keeper->CanMove(false); // ends the wicketkeeper's slide towards the delivery
        hub->WicketKeeperModuleHandler()->m_bWicketKeeperFielding = true;
    } else if (keeper) {
        hub->RemoveWicketKeeperFromFielderList();
    }
    Setting::m_IsFieldingAiCalculationDone = true;
    Setting::m_AICalculationTime = Time::SinceSceneLoad() - Setting::m_AICalculationTime;
    decision->CollisionTime = std::max(decision->CollisionTime - static_cast<float>(Setting::m_AICalculationTime), 0.0f);
    hub->FieldingChangeStateTo(state, decision);
}

DESCRIBE(CFieldingAI)
