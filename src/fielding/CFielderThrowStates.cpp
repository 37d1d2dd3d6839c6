#include "fielding/CFielderThrowStates.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CFieldingSetting.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "match/CGameModuleHandler.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/OfficialsEnums.h"
#include "officials/UmpireSignals.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CHashId.h"
#include "presentation/CSFX.h"

using Anim = CAnimationEnums::FielderAnimation;
using Setting = CFieldingSetting;
using End = CGameSettings::EFielderThrowAtEnd;

namespace {
// Seconds after the expected bounce. A ball picked up any earlier would be a catch.
constexpr float PickUpDelayAfterBounce = 0.04f;
Ref<CGameModuleHandler> Hub() { return CGameModuleHandler::Instance(); }
const CHashId& Ids() { return CGameFSM::S_FSM->AnimationHashIDs(); }
bool IsThrowToBowlersEnd() {
    return CGameSettings::m_eThrowAt == End::BowlerEndInHand || CGameSettings::m_eThrowAt == End::NonStrikerEndDirectHit;
}
} // namespace

void CFielderThrowingState::OnEnter() {
    CFielderChaseState::OnEnter();
    m_AngleBetweenThrowTarget = m_ResetGameTimer = 0;
    m_ReverseLerpTime = 0.2f;
    m_StartResetGameTimer = false;
    if (!StartChase()) return;
    FielderIDs = {m_FieldingAIData->FielderID};
    Hub()->setThrowPosition(newFielder);
    MoveUmpire();
    Invoke(&CFielderThrowingState::SwitchStateIdleForNonRecievingEnd, 1.5f);
    m_IsPreviousMissCatchState = Hub()->GetPreviousFieldingState() == StateEvents::FielderMissCatchState;
    if (m_IsPreviousMissCatchState) m_FieldingAIData->CollisionPoint.y = 0.2f;
    m_AngleBetweenThrowTarget = newFielder->GiveMeAngleWithDirection(Hub()->getThrowTargetTransform()->Position());
    PickUpBall();
    StopSecondFielder();
}
// The umpire steps out of the path of the throw, and of the batsman who runs to the same end.
void CFielderThrowingState::MoveUmpire() {
    const auto batting = Hub()->BatsmanModuleHandler();
    if (IsThrowToBowlersEnd() && CGameSettings::IsPlayerBatting && batting && batting->m_ProvisionalRuns % 2 == 0 &&
        !m_FieldingAIData->IsFour && !m_FieldingAIData->IsSix && Hub()->UmpireModuleHandler())
        Hub()->UmpireModuleHandler()->ChangeState(CUmpireState_StateEvents::Move, {});
}

void CFielderThrowingState::PlayPickUpClip(int stateHash, Anim clip) {
    m_CatchPositionInAnimation = Hub()->GetCatchFramePosition(clip);
    Hub()->PlayFielderAnimationInAnimator(stateHash, FielderIDs);
    newFielder->SetClipSpeedToMeetBall(TimeUntilContact() + PickUpDelayAfterBounce, clip);
}
void CFielderThrowingState::PickUpBall() {
    const Vec3 point = m_FieldingAIData->CollisionPoint;
    const auto reachForBall = [&] {
        newFielder->ActivateIKAfterThisTimeForRightHandAndBallTransform(0, 0.3f, m_ReverseLerpTime);
    };
    const float toTarget = glm::length(VectorUtils::xz(point - Hub()->getThrowTargetTransform()->Position()));
    if (!m_IsPreviousMissCatchState && toTarget <= Setting::m_UnderarmThrowMaxDistance) {
        PickUpForUnderarmThrow();
        reachForBall();
    } else if (m_IsPreviousMissCatchState) {
        newFielder->SetAnimBoolParameter(IsThrowTargetBehind() ? "pick_front_throw_back" : "pick_front_throw", true);
        Hub()->PlayFielderAnimation(IsThrowTargetBehind() ? Anim::fielder_pick_front_throw_back : Anim::fielder_pick_front_throw,
                                    FielderIDs);
        reachForBall();
    } else if (IsThrowTargetBehind()) {
        PlayPickUpClip(Ids().FL_sfielder_throw_back_2_pick, Anim::fielder_throw_back_2_pick);
        newFielder->SetFielderPositionAsPerAnimationForThrowBackNew(point, m_CatchPositionInAnimation);
        reachForBall();
    } else if (point.y > Setting::m_HeightCutOffForBall) {
        PlayPickUpClip(Ids().FL_sfielder_bounce_catch_middle, Anim::fielder_bounce_catch_middle);
        newFielder->SetFielderPositionAsPerAnimationForBouncedBall(point, m_CatchPositionInAnimation);
        reachForBall();
    } else {
        PlayPickUpClip(Ids().FL_sfielder_pick_3, Anim::fielder_pick_3);
        newFielder->SetFielderPositionAsPerAnimation(point, m_CatchPositionInAnimation);
        newFielder->ActivateIKAfterThisTime(0.4f, 0.1f, m_ReverseLerpTime);
    }
}
void CFielderThrowingState::PickUpForUnderarmThrow() {
    const bool isRight = m_AngleBetweenThrowTarget >= 0;
    PlayPickUpClip(isRight                 ? IsThrowTargetBehind() ? Ids().FL_sfielder_underarm_throw_back_pick_right
                                                                   : Ids().FL_sfielder_underarm_throw_pick_right
                   : IsThrowTargetBehind() ? Ids().FL_sfielder_underarm_throw_back_pick_left
                                           : Ids().FL_sfielder_underarm_throw_pick_left,
                   Anim::fielder_underarm_throw_pick);
    newFielder->SetFielderPositionAsPerAnimationForunderArmThrow(m_FieldingAIData->CollisionPoint, m_CatchPositionInAnimation);
    Run(ThrowUnderarmIfBatsmenRun());
}
// The fielder throws only if a batsman runs.
Routine CFielderThrowingState::ThrowUnderarmIfBatsmenRun() {
    co_await Seconds(TimeUntilContact() + PickUpDelayAfterBounce);
    if (!startFixedupdate || !newFielder) co_return;
    if (const auto ball = CBallFSM::Instance(); ball && !ball->IsInState(CBallState_StateEvents::FielderInHand))
        newFielder->AnimEventCatchBall(); // takes the ball now, because the clip has not reached its catch frame yet
    const bool isRight = m_AngleBetweenThrowTarget >= 0;
    if (CGameSettings::m_bBatsmanRunningStarted) {
        newFielder->PlayAnimation(isRight ? Anim::fielder_underarm_throw_right : Anim::fielder_underarm_throw_left);
        co_return;
    }
    newFielder->PlayAnimation(isRight ? Anim::fielder_underarm_throw_pick_right_to_idle
                                      : Anim::fielder_underarm_throw_pick_left_to_idle);
    m_ResetGameTimer = Setting::m_ResetTimeForFielderUnderarmToIdleState;
    m_StartResetGameTimer = true;
}
void CFielderThrowingState::FixGameUpdate(float a_fDeltaTime) {
    CFielderChaseState::FixGameUpdate(a_fDeltaTime);
    ScoreBoundaryReachedBeforeThrow();
}
void CFielderThrowingState::GameUpdate(float a_fDeltaTime) {
    CFielderChaseState::GameUpdate(a_fDeltaTime);
    ReturnStrikerToStance();
    if (!m_StartResetGameTimer) return;
    m_ResetGameTimer -= a_fDeltaTime;
    if (m_ResetGameTimer <= 0) {
        m_StartResetGameTimer = false;
        newFielder->m_amIFieldingTheBall = false;
        Hub()->SetGameReadyForReset(false);
        if (const auto keepers = Hub()->WicketKeeperModuleHandler())
            keepers->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperRelaxIdleState);
    } else if (CGameSettings::m_bBatsmanRunningStarted) {
        m_StartResetGameTimer = false;
        if (newFielder->m_amIFieldingTheBall) ThrowOnLateRun(); // otherwise the ball is already on its way
    }
}
void CFielderThrowingState::ThrowOnLateRun() {
    Hub()->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::FielderInHand, newFielder->m_FielderHandTransform);
    newFielder->PlayAnimation(IsThrowTargetBehind() ? Anim::fielder_pick_front_throw_back : Anim::fielder_pick_front_throw);
}
void CFielderThrowingState::SwitchStateIdleForNonRecievingEnd() {
    const auto module = Module();
    // Leaves out a fielder who still runs to the stumps, because the run ends by itself.
    const auto relax = [](const Ref<CFielder>& man) {
        if (man && !man->m_MoveFielderToNonStrikerEndForStumping) man->PlayAnimation(Anim::fielder_alert);
    };
    if (IsThrowToBowlersEnd()) {
        relax(module->m_FielderGoingToStrikerStumpsForStumping);
        if (const auto keepers = Hub()->WicketKeeperModuleHandler())
            keepers->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperRelaxIdleState);
        return;
    }
    const Ref<CFielder> covers = module->m_FielderGoingToNonStrikerStumpsForStumping,
                        bowler = Hub()->BowlingModuleHandler()->Bowler();
    relax(covers);
    if (bowler != covers && bowler != newFielder) relax(bowler);
}
void CFielderThrowingState::OnExit() {
    CFielderChaseState::OnExit();
    FielderIDs.clear();
    m_StartResetGameTimer = false;
    CGameSettings::isFrontFootAnimation = false;
}

void CFielderSkidThrowState::OnEnter() {
    CFielderChaseState::OnEnter();
    if (!StartChase()) return;
    Hub()->setThrowPosition(newFielder);
    const Vec3 toBall = m_BallTransform->Position() - newFielder->Object().Position();
    m_ISBallOnRightSide = glm::dot(newFielder->Object().Rotation() * Vec3(1, 0, 0), toBall) >= 0;
    newFielder->LootAtCollisionPoint(m_FieldingAIData->CollisionPoint);
    newFielder->PlayAnimationInAnimator(m_ISBallOnRightSide ? Ids().FL_sfielder_skidding_throw_back_pick_left
                                                            : Ids().FL_sfielder_skidding_throw_back_pick_right);
    newFielder->SetClipSpeedToMeetBall(TimeUntilContact() + PickUpDelayAfterBounce, Anim::fielder_skidding_throw_back_pick);
    if (m_ISBallOnRightSide)
        newFielder->ActivateIKAfterThisTimeForLeftHand(0.3f, 0.2f, m_ReverseLerpTime);
    else
        newFielder->ActivateIKAfterThisTimeForRightHand(0.3f, 0.2f, m_ReverseLerpTime);
    StopSecondFielder();
    const Vec3 place = newFielder->Object().Position();
    CGameFSM::S_FSM->PlayIngameEventSounds(CSFX_Type::sfx_cricket_inGame_player_slide_grass_02, place.x, place.y, place.z);
}
void CFielderSkidThrowState::FixGameUpdate(float a_fDeltaTime) {
    CFielderChaseState::FixGameUpdate(a_fDeltaTime);
    ScoreBoundaryReachedBeforeThrow();
}
void CFielderSkidThrowState::GameUpdate(float a_fDeltaTime) {
    CFielderChaseState::GameUpdate(a_fDeltaTime);
    ReturnStrikerToStance();
}

void CFielderSlowDownState::OnEnter() {
    CFieldingState::OnEnter();
    // nobody runs after a ball that went straight into the stumps; the decision is still that of an earlier ball
    if (!CGameSettings::m_bBallHit && !CGameSettings::m_bWicketkeeperMissTheBall) return;
    m_FieldingAIData = Hub()->GetFieldingAIData();
    if (!m_FieldingAIData) return;
    FielderIDs = {m_FieldingAIData->FielderID};
    if (m_FieldingAIData->RunningFielders)
        for (const auto& [distance, index] : *m_FieldingAIData->RunningFielders) FielderIDs.push_back(index);
    Hub()->PlayFielderAnimation(Anim::fielder_run_slow_down, FielderIDs);
}
void CFielderSlowDownState::OnExit() {
    CFieldingState::OnExit();
    FielderIDs.clear();
    m_FieldingAIData = nullptr;
}
void CFielderThrowingState::Initialize() { m_stateEvent = StateEvents::FielderThrowingState; }
void CFielderSkidThrowState::Initialize() { m_stateEvent = StateEvents::FielderSkidThrowState; }
void CFielderSlowDownState::Initialize() { m_stateEvent = StateEvents::FielderSlowDownState; }

DESCRIBE(CFielderThrowingState)
DESCRIBE(CFielderSkidThrowState)
DESCRIBE(CFielderSlowDownState)
