// Animation clips and speeds of fielders, the target of a throw, and who waits for it at the stumps.
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Running.h"
#include "data/GameplayConstants.h"
#include "data/MatchTable.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CFieldingSetting.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FielderRecords.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "match/CGameModuleHandler.h"
#include "match/CurrentPlayers.h"
#include "multiplayer/CMultiplayerClientModuleHandler.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

using Area = CGameSettings::ENonStrikerStumpingBallHitArea;
using End = CGameSettings::EFielderThrowAtEnd;

namespace {
// Turns the frame numbers of the clip table into seconds: frame 15 is reached 0.5 s into a clip.
constexpr float AnimationFramesPerSecond = 30;
// Null when the stumps module or the wanted wicket is absent, so callers test the result before
// they use it.
Ref<SceneObject> Stumps(bool isStrikers) {
    const auto module = CGameModuleHandler::Instance()->StumpsModuleHandler();
    const auto wicket = !module ? Ref<CStumps>() : isStrikers ? module->StrikerStumps() : module->NonStrikerStumps();
    return wicket ? Ref<SceneObject>(&wicket->Object()) : Ref<SceneObject>();
}
// Prefers the place of the actual wicket and falls back to the crease position from the settings,
// so distance checks have a point to measure from even when there are no stumps.
Vec3 StumpsPosition(bool isStrikersEnd) {
    const auto stumps = Stumps(isStrikersEnd);
    return stumps          ? stumps->Position()
           : isStrikersEnd ? CGameSettings::m_StrikerEndCreasePosition
                           : CGameSettings::m_NonStrikerEndCreasePosition;
}
// Height counts here, since these are full 3D distances. A tie goes to the striker's end.
bool IsNearerToStrikersEnd(const CFielder& fielder, Vec3 strikersEnd, Vec3 nonStrikersEnd) {
    const Vec3 place = fielder.Object().Position();
    return glm::distance(place, strikersEnd) <= glm::distance(place, nonStrikersEnd);
}
// Added without rotation at both ends, so the waiting fielder is shifted the same way along z at
// either wicket: stumps at z = 10 put him at z = 11.4.
constexpr Vec3 FielderOffsetFromStumps{0, 0, 1.4f};
} // namespace

void CFieldingModuleHandler::LoadFielderAnimationsData() {
    MatchTable::LoadXmlTable(itemXMLFile, GameplayConstants::Resources_Path::FielderAnimFilePath, m_listOfFielderAnimations);
}
// Rows are matched by the text of the enumerator, so renaming one without changing the table loses
// its clip. The first of two equal names wins. The pointer leads into the list itself, so don't
// keep it across a reload.
const FielderAnimationsData* CFieldingModuleHandler::AnimationData(FielderAnimation animation) const {
    const auto found = std::ranges::find(m_listOfFielderAnimations, NameOf(animation), &FielderAnimationsData::m_animationName);
    return found == m_listOfFielderAnimations.end() ? nullptr : &*found;
}
// Without a row for the run clip the previous distance stays in force.
void CFieldingModuleHandler::SetRunAnimationTransform() {
    if (const auto* run = AnimationData(FielderAnimation::fielder_run)) m_TransformInRunAnimation = run->m_Distance;
}
// A missing clip gives frame 0, which DelayBeforeRunOutClip treats as hands meeting the ball at
// the very start.
int CFieldingModuleHandler::GetCatchFrame(FielderAnimation animation) const {
    const auto* clip = AnimationData(animation);
    return clip ? clip->m_CatchFrame : 0;
}
// A zero vector may mean a missing clip as well as a stored zero.
Vec3 CFieldingModuleHandler::GetCatchFramePosition(FielderAnimation animation) const {
    const auto* clip = AnimationData(animation);
    return clip ? clip->m_CatchFrameVector : Vec3(0);
}
void CFieldingModuleHandler::SetCatchTimeOfAnimationFromXML() {
    // Metres from the middle of the ground. The fielder throws underarm if the ball is picked up within this distance.
    constexpr float underarm = 30;
    // The fielding data must be set before this call, as it is dereferenced here without a test.
    const auto& decision = *m_FieldingAIData;
    // A catch takes precedence over distance. For a ball on the ground, exactly 30 still counts as
    // underarm and 30.1 selects the ordinary pick-up.
    const auto* clip =
        AnimationData(decision.ISBallCatched                             ? FielderAnimation::fielder_catch_1
                      : glm::length(decision.CollisionPoint) <= underarm ? FielderAnimation::fielder_underarm_throw_pick
                                                                         : FielderAnimation::fielder_pick_3);
    // Catch frame 12 gives 0.4 s. If the clip has no row, the time from the earlier call is kept.
    if (clip) m_CatchTime = static_cast<float>(clip->m_CatchFrame) / AnimationFramesPerSecond;
}
float CFieldingModuleHandler::GetNormalisedFielderRunningSpeed(float attribute) const {
    return CUtilities::NormaliseInRange(attribute, m_minimumRunningSpeedInStat, m_maximumRunningSpeedInStat,
                                        m_minimumRunningSpeed, m_maximumRunningSpeed);
}
// Expects a running speed, not a player's stat: its input range is the output range of
// GetNormalisedFielderRunningSpeed, so the two are applied in that order.
float CFieldingModuleHandler::GetNormalisedFielderRunningAnimationSpeed(float speed) const {
    return CUtilities::NormaliseInRange(speed, m_minimumRunningSpeed, m_maximumRunningSpeed,
                                        CFieldingSetting::m_FIELDER_RUN_ANIMATION_MIN_SPEED,
                                        CFieldingSetting::m_FIELDER_RUN_ANIMATION_MAX_SPEED);
}

// A keeper who is fielding the ball himself can't also receive it, so his mere presence is not
// enough.
bool CFieldingModuleHandler::CanKeeperTakeThrow() const {
    const auto keepers = GameModuleHandler()->WicketKeeperModuleHandler();
    return keepers && keepers->m_WicketKeeperInstance && !keepers->m_bWicketKeeperFielding;
}
// Settles the shared m_eThrowAt in stages: first choice, replay value, then corrections for who
// can really take the ball. Call it before getThrowTargetTransform, which reads the result.
void CFieldingModuleHandler::setThrowPosition(Ref<CFielder> fielder) {
    auto& end = CGameSettings::m_eThrowAt;
    end = getThrowPosition(fielder);
    // The end is recorded before the corrections below, so a replay starts from the raw choice and
    // passes through the same corrections again.
    if (CGameSettings::ReplayMode)
        end = CGameSettings::replayThrowEnd;
    else
        CGameSettings::replayThrowEnd = end;
    const bool strikerEnd = CGameSettings::m_IsFielderAvailableAtStrikerEndForStumping,
               bowlerEnd = CGameSettings::m_IsFielderAvailableAtNonStrikerEndForStumping, keeper = CanKeeperTakeThrow();
    // Redirects to the bowler's end only if nobody can take the ball at the striker's end. Because
    // it demands bowlerEnd, the next test can't undo it.
    if (end == End::WicketkeeperInHand && !keeper && !strikerEnd && bowlerEnd) end = End::BowlerEndInHand;
    // Nobody is waiting at the bowler's end. With the batsmen running and the keeper busy
    // fielding, the throw goes at the stumps there; otherwise it goes to the keeper. Direct hits
    // already chosen pass through unchanged.
    if (end == End::BowlerEndInHand && !bowlerEnd)
        end = !keeper && CGameSettings::m_bBatsmanRunningStarted ? End::NonStrikerEndDirectHit : End::WicketkeeperInHand;
    // Comes after the other corrections because the step above may itself have picked the keeper.
    // It asks only whether he exists, not whether he is free.
    const auto keepers = GameModuleHandler()->WicketKeeperModuleHandler();
    // a practice drill may have no wicketkeeper
    if (end == End::WicketkeeperInHand && (!keepers || !keepers->m_WicketKeeperInstance)) end = End::BowlerEndInHand;
    // Placed last so that m_eThrowAt has its final value when the client module is called.
    if (CGameFSM::S_FSM->IsMultiplayerOnlineGame()) GameModuleHandler()->MultiplayerClientModuleHandler()->SynchroniseThrowEnd();
}
CFieldingModuleHandler::EFielderThrowAtEnd CFieldingModuleHandler::getThrowPosition(Ref<CFielder> fielder) const {
    // With no run under way there is no run-out to try, so the ball is simply returned in hand to
    // the nearer end, measured from the fixed creases rather than the stumps.
    if (!CGameSettings::m_bBatsmanRunningStarted)
        return !fielder || IsNearerToStrikersEnd(*fielder, CGameSettings::m_StrikerEndCreasePosition,
                                                 CGameSettings::m_NonStrikerEndCreasePosition)
                   ? End::WicketkeeperInHand
                   : End::BowlerEndInHand;
    const auto& match = GameModuleHandler()->m_matchdata;
    // A replay with a recorded ball returns here, before the direct-hit flag is worked out again
    // and without needing a fielder.
    if (const auto ball = CGameSettings::ReplayMode && match ? match->GetLastBallData() : nullptr) return ball->m_eThrowAt;
    if (!fielder) return End::WicketkeeperInHand;
    // Although the method is const, it writes this shared replay flag.
    const bool isDirect = CGameSettings::replayIsDirectHit = GetIsDirectHitThrow();
    if (IsNearerToStrikersEnd(*fielder, StumpsPosition(true), StumpsPosition(false)))
        return isDirect ? End::StrikerEndDirectHit : End::WicketkeeperInHand;
    return isDirect ? End::NonStrikerEndDirectHit : End::BowlerEndInHand;
}
// Measures where the ball was picked up from the origin, not from the stumps. The circle's edge
// counts as inside, and without fielding data the answer is false.
bool CFieldingModuleHandler::GetIsDirectHitThrow() const {
    return m_FieldingAIData && glm::length(m_FieldingAIData->CollisionPoint) <= CFieldingSetting::m_InnerCircleRadius;
}
// The keeper serves every end not named in the earlier branches. If the chosen target is absent,
// the module's own object stands in, so a missing bowler does not pass the throw on to the keeper.
Ref<SceneObject> CFieldingModuleHandler::getThrowTargetTransform() const {
    const auto keepers = GameModuleHandler()->WicketKeeperModuleHandler();
    const auto bowler = CurrentBowler();
    Ref<SceneObject> target;
    if (CGameSettings::m_eThrowAt == End::StrikerEndDirectHit)
        target = Stumps(true);
    else if (CGameSettings::m_eThrowAt == End::NonStrikerEndDirectHit)
        target = Stumps(false);
    else if (CGameSettings::m_eThrowAt == End::BowlerEndInHand)
        target = bowler ? Ref<SceneObject>(&bowler->Object()) : Ref<SceneObject>();
    else if (keepers && keepers->m_WicketKeeperInstance)
        target = &keepers->m_WicketKeeperInstance->Object();
    return target ? target : Ref<SceneObject>(&Object());
}

// Compares player ids rather than objects, and a null on either side never matches. Both the
// current fielder and those running for the ball count as involved.
bool CFieldingModuleHandler::IsFielderInvolvedInFielding(const Ref<CFielder>& fielder) const {
    const auto is = [&](const Ref<CFielder>& other) { return other && fielder && other->PlayerId() == fielder->PlayerId(); };
    if (CGameSettings::CurrentFielderId != -1 && is(GetFielderByiID(CGameSettings::CurrentFielderId))) return true;
    const auto runners = m_FieldingAIData ? m_FieldingAIData->RunningFielders : nullptr;
    return runners && std::ranges::any_of(*runners, [&](const auto& runner) { return is(FielderAt(runner.second)); });
}
void CFieldingModuleHandler::SendBowlerToNonStrikerStumps(const QB::CFieldingAIData&) {
    const Ref<CFielder> bowler = CurrentBowler();
    // A bowler who is chasing the ball can't wait at the stumps. This exit leaves the stored
    // fielder as it was, whereas having no bowler at all clears him.
    if (bowler && IsFielderInvolvedInFielding(bowler)) return;
    m_FielderGoingToNonStrikerStumpsForStumping = bowler;
    if (!bowler) return;
    CFieldingSetting::m_FielderNonStrikerEndStumpingPosition = StumpsPosition(false) + FielderOffsetFromStumps;
    bowler->SendFielderToStumpsForStumping(EStumpingPosition::NON_STRIKER_END);
}
void CFieldingModuleHandler::SendFielderToStrikerStumps(const QB::CFieldingAIData&) {
    const auto fielder = GetFielderNearToStrikerStumps();
    // With no candidate, the fielder stored earlier is kept.
    if (!fielder) return;
    m_FielderGoingToStrikerStumpsForStumping = fielder;
    CFieldingSetting::m_FielderStrikerEndStumpingPosition = StumpsPosition(true) + FielderOffsetFromStumps;
    fielder->SendFielderToStumpsForStumping(EStumpingPosition::STRIKER_END);
}
// Gives the closest fielder who is free to leave his place, or null if all are ruled out.
Ref<CFielder> CFieldingModuleHandler::GetFielderNearToStrikerStumps() const {
    const Vec3 stumps = StumpsPosition(true);
    const auto bowler = CurrentBowler();
    const auto keepers = GameModuleHandler()->WicketKeeperModuleHandler();
    const Ref<CFielder> keeper = keepers ? keepers->m_WicketKeeperInstance : Ref<CWicketKeeper>();
    Ref<CFielder> nearest;
    float least = 0;
    for (const auto& fielder : m_listOfFielders) {
        // The keeper and bowler have their own parts in taking throws, and anyone going for the
        // ball must stay with it.
        if (!fielder || fielder == keeper || (bowler && fielder->PlayerId() == bowler->PlayerId()) ||
            IsFielderInvolvedInFielding(fielder))
            continue;
        // Height is dropped, so only distance along the ground decides.
        const float away = glm::length(VectorUtils::xz(fielder->Object().Position() - stumps));
        // Testing nearest first lets the first candidate in while least is still 0. With distances
        // 12, 9 and 9 the second fielder wins, as a tie keeps the earlier one.
        if (nearest && away >= least) continue;
        nearest = fielder;
        least = away;
    }
    return nearest;
}

// Seconds to wait before the clip begins, so that its hands meet the ball.
static float DelayBeforeRunOutClip(const CFieldingModuleHandler& module, float seconds, Area comesFrom) {
    using enum CAnimationEnums::FielderAnimation;
    const int frame = module.GetCatchFrame(comesFrom == Area::BackArea ? fielder_stumping_back : fielder_stumping_front);
    // With 0.9 s of flight and catch frame 15 the wait is 0.4 s. With 0.3 s it is -0.2, which
    // callers take as a signal to start at once.
    return seconds - static_cast<float>(frame) / AnimationFramesPerSecond;
}
// Call this after SendBowlerToNonStrikerStumps and once the hit area is set, since both shape the
// delay. The time is stored even if nobody is going to the stumps.
void CFieldingModuleHandler::SetBallThrowTimeToReachNonStrikerEndFielder(float seconds) {
    m_TimeForBallToReachNonStrikerEndFielder = seconds;
    if (!m_FielderGoingToNonStrikerStumpsForStumping) return;
    const float lead = DelayBeforeRunOutClip(*this, seconds, CGameSettings::m_NonStrikerStumpingBallHitArea);
    if (lead <= 0)
        InvokePlayFielderNonStrikerStumpingAnimation();
    else
        Invoke(&CFieldingModuleHandler::InvokePlayFielderNonStrikerStumpingAnimation, lead);
}
// Striker's end counterpart, which relies on SendFielderToStrikerStumps having stored a fielder
// first.
void CFieldingModuleHandler::SetBallThrowTimeToReachStrikerEndFielder(float seconds) {
    m_TimeForBallToReachStrikerEndFielder = seconds;
    if (!m_FielderGoingToStrikerStumpsForStumping) return;
    const float lead = DelayBeforeRunOutClip(*this, seconds, CGameSettings::m_StrikerStumpingBallHitArea);
    if (lead <= 0)
        InvokePlayFielderStrikerEndStumpingAnimation();
    else
        Invoke(&CFieldingModuleHandler::InvokePlayFielderStrikerEndStumpingAnimation, lead);
}
void CFieldingModuleHandler::InvokePlayFielderNonStrikerStumpingAnimation() {
    // Tested again because the fielder may have been cleared between scheduling and this call.
    if (m_FielderGoingToNonStrikerStumpsForStumping) m_FielderGoingToNonStrikerStumpsForStumping->StartStumping();
}
void CFieldingModuleHandler::InvokePlayFielderStrikerEndStumpingAnimation() {
    if (m_FielderGoingToStrikerStumpsForStumping) m_FielderGoingToStrikerStumpsForStumping->StartStumping();
}
// Called when the ball is over.
void CFieldingModuleHandler::CancelNonStrikerStumpingInvokes() {
    // Drops the pending clip starts of both ends, not just the non-striker's.
    CancelInvokes();
    // The direct-hit calls are scheduled on this other object, so the module's own CancelInvokes
    // doesn't reach them.
    const auto hub = GameModuleHandler();
    hub->CancelInvoke(&CGameModuleHandler::InvokeSetStumpsStrikerEndDirectHitState); // a late call would end the next ball
    hub->CancelInvoke(&CGameModuleHandler::InvokeSetStumpsNonStrikerEndDirectHitState);
    // The exchange empties the stored reference before the fielder is handled, so a second call
    // finds nobody and does nothing. A fielder already at the stumps goes idle, while one still on
    // his way slows down first.
    const auto end = [](Ref<CFielder>& goes, bool isThere) {
        if (const auto fielder = std::exchange(goes, {})) {
            fielder->m_MoveFielderToNonStrikerEndForStumping = false;
            fielder->CancelInvokes();
            fielder->PlayAnimation(isThere ? FielderAnimation::fielder_idle : FielderAnimation::fielder_run_slow_down);
        }
    };
    end(m_FielderGoingToNonStrikerStumpsForStumping, CGameSettings::m_IsFielderAvailableAtNonStrikerEndForStumping);
    end(m_FielderGoingToStrikerStumpsForStumping, CGameSettings::m_IsFielderAvailableAtStrikerEndForStumping);
}
// Changes only the clip: the fielder stays stored and pending calls remain, unlike in
// CancelNonStrikerStumpingInvokes.
void CFieldingModuleHandler::SendStumpingFielderToIdle() {
    if (m_FielderGoingToNonStrikerStumpsForStumping)
        m_FielderGoingToNonStrikerStumpsForStumping->PlayAnimation(FielderAnimation::fielder_idle);
}
