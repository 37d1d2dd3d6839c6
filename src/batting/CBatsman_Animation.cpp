// Maps each of a batsman's animations to the parameters of the animation controller.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingData.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Shot.h"
#include "data/GameplayConstants.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "platform/animation/Animator.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CHashId.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

using enum CAnimationEnums::BatsmanAnimation;
using Ids = CHashId;
using Id = int CHashId::*;

namespace {
enum class AnimatorParameterKind { Flag, Trigger, State };
struct Move {
    CAnimationEnums::BatsmanAnimation Animation;
    Id Striker, NonStriker;
    AnimatorParameterKind Kind = AnimatorParameterKind::Flag;
    // A left-handed batsman may hold the bat in the right hand between two balls. If this flag is set, the animation begins with
    // the bat in the left hand again.
    bool StartsWithBatInBattingHand = false;
    float Speed = 1;
};
const Move NonStrokeAnimations[]{
    {batsman_alert_1, &Ids::BT_StateStart, &Ids::BT_StateStart, AnimatorParameterKind::State},
    {batsman_alert_2, nullptr, nullptr},
    {batsman_alert_transition_1_to_2, &Ids::BT_bTransitionFromIdleToAlert, &Ids::BT_bTransitionFromIdleToAlert},
    {batsman_non_striker_idle, &Ids::BT_StateNSStart, &Ids::BT_StateNSStart, AnimatorParameterKind::State},
    {batsman_non_striker_alert, &Ids::BT_bNSAlert, &Ids::BT_bNSAlert},
    {batsman_non_striker_alert_ready_to_walk, &Ids::BT_bNSReadyToRun, &Ids::BT_bNSReadyToRun},
    {batsman_non_striker_return_to_crease, &Ids::BT_bNSReturnBack, &Ids::BT_bNSReturnBack},
    {Run, &Ids::BT_bShotToRun, &Ids::BT_bNSRun, AnimatorParameterKind::Flag, true},
    {CompleteRun, &Ids::BT_bCompleteRun, &Ids::BT_bNSCompleteRun},
    {ConsecutiveRun, &Ids::BT_bConsecutiveRun, &Ids::BT_bNSConsecutiveRun, AnimatorParameterKind::Flag, false, 2},
    {CancelRun, &Ids::BT_bCancelRun, &Ids::BT_bNSCancelRun},
    {RunSlide, &Ids::BT_bRunSlide, &Ids::BT_bNSRunSlide, AnimatorParameterKind::Trigger},
    {Runout, &Ids::BT_bRunout, &Ids::BT_bNSRunout, AnimatorParameterKind::Flag, true},
    {OtherGotRunout, &Ids::BT_bOtherGotRunout, &Ids::BT_bNSOtherGotRunout},
    {MissedBall, &Ids::BT_bMissedBall, &Ids::BT_bMissedBall},
    {LeaveTheBall_B1, &Ids::BT_bLeaveTheBall_B1, &Ids::BT_bLeaveTheBall_B1, AnimatorParameterKind::Trigger},
    {LeaveTheBall_C1, &Ids::BT_bLeaveTheBall_C1, &Ids::BT_bLeaveTheBall_C1, AnimatorParameterKind::Trigger},
    {batsman_checking_crease, &Ids::BT_batsman_dance, &Ids::BT_batsman_dance, AnimatorParameterKind::Flag, true},
    {batsman_bat_idle, &Ids::BT_batsman_bat_idle, &Ids::BT_batsman_bat_idle, AnimatorParameterKind::Trigger, true},
    {batsman_bat_trial, &Ids::BT_batsman_bat_trial, &Ids::BT_batsman_bat_trial, AnimatorParameterKind::Flag, true},
    {batsman_taunt, &Ids::BT_batsman_taunt, &Ids::BT_batsman_taunt, AnimatorParameterKind::Flag, true},
    {batsman_communicating_distance, &Ids::BT_batsman_communicating_distance, &Ids::BT_batsman_communicating_distance,
     AnimatorParameterKind::Flag, true},
    {batsman_walk, &Ids::BT_batsman_walk, &Ids::BT_batsman_walk},
    {batsman_celebration1, &Ids::BT_batsman_celebration1, &Ids::BT_batsman_celebration1},
    {batsman_celebration2, &Ids::BT_batsman_celebration2, &Ids::BT_batsman_celebration2},
    {batsman_disappointment, &Ids::BT_batsman_disappointment, &Ids::BT_batsman_disappointment},
    {batsman_gloveSetting, &Ids::BT_batman_glove_setting, &Ids::BT_batman_glove_setting},
    {batsman_taunt_trim, &Ids::BT_batman_taunt_trim, &Ids::BT_batman_taunt_trim},
};

struct Stroke {
    CAnimationEnums::BatsmanAnimation Animation;
    Id Grounded, Lofted = nullptr; // if `Lofted` is null, a lofted stroke looks like the grounded one
};
const Stroke StrokeAnimations[]{
    {H3_CoverDrive, &Ids::BT_bGround_H3_CoverDriveBlending},
    {H3_StraightDrive, &Ids::BT_bGround_H3_StraightDriveBlending},
    {H3_OnDrive, &Ids::BT_bGround_H3_OnDriveBlending},
    {H3_FrontfootFlick, &Ids::BT_bGround_H3_FrontfootFlickBlending, &Ids::BT_bLoft_H3_FrontfootFlick},
    {H3_SquareCut, &Ids::BT_bGround_H3_OnKneeSquareCutBlending, &Ids::BT_bLoft_H3_SquareCut},
    {H3_ThirdMan, &Ids::BT_bGround_H3_ThirdManBlending, &Ids::BT_bLoft_H3_ThirdMan},
    {H3_LegGlance, &Ids::BT_bGround_H3_LegGlanceBlending, &Ids::BT_bLoft_H3_LegGlance},
    {H3_Sweep, &Ids::BT_bGround_H3_SweepShotBlending},
    {H2_BackfootStraightDrive, &Ids::BT_bGround_H2_BackfootStraightDriveBlending},
    {H2_Backfoot_CoverShot, &Ids::BT_Backfoot_Covershot},
    {H2_FrontfootSquareCut, &Ids::BT_bLoft_H2_FrontfootSquareCutBlending},
    {H2_LateCut, &Ids::BT_bGround_H2_LateCutBlending, &Ids::BT_bLoft_H2_LateCut},
    {H2_BackfootLegGlance, &Ids::BT_bGround_H2_BackfootLegGlanceBlending, &Ids::BT_bLoft_H2_BackfootLegGlance},
    {H2_FrontfootPull, &Ids::BT_bLoft_H2_FrontfootPullBlending},
    {H2_SlogShotOnDrive, &Ids::BT_bLoft_H2_SlogShotOnDriveBlending},
    {H1_FrontfootStraightDrive, &Ids::BT_bGround_H1_FrontfootStraightDriveBlending, &Ids::BT_bLoft_H1_FrontfootStraightDrive},
    {H1_BackfootStraightCoverDrive, &Ids::BT_bGround_H1_BackfootStraightCoverDriveBlending},
    {H1_FrontfootStraightSquareCut, &Ids::BT_bGround_H1_FrontfootStraightSquareCutBlending,
     &Ids::BT_bLoft_H1_FrontfootStraightSquareCut},
    {H1_Uppercut, &Ids::BT_bGround_H1_UpperCutBlending, &Ids::BT_bLoft_H1_UpperCut},
    {H1_FrontfootPull, &Ids::BT_bGround_H1_FrontfootPullBlending, &Ids::BT_bLoft_H1_FrontfootPull},
    {H1_BackfootPull, &Ids::BT_bGround_H1_BackfootPullBlending, &Ids::BT_bLoft_H1_BackfootPull},
    {H3_StraightShot_Loft, &Ids::BT_bLoft_H3_StraightShot_Loft},
    {H3_CoverShot_Loft, &Ids::BT_bLoft_H3_CoverShot_Loft},
    {H3_Sweep_Loft, &Ids::BT_bLoft_H3_Sweep_Loft},
    {H3_Paddlesweep_Ground, &Ids::BT_bGround_PaddleSweepGround},
    {H3_Slog_Onside_Loft, &Ids::BT_bLoft_H3_Slog_Onside_Loft},
    {H2_FrontFoot_StraightShot_Loft, &Ids::BT_bLoft_H2_FrontFoot_StraightShot_Loft},
    {H2_BackFoot_CoverDrive_Ground, &Ids::BT_bGround_H2_BackFoot_CoverDrive_Ground},
    {H2_Vintage_SquareDrive_Ground, &Ids::BT_bGround_H2_Vintage_SquareDrive_Ground},
    {H2_BackFoot_Pull_Ground, &Ids::BT_bGround_H2_BackFoot_Pull_Ground},
    {H2_BackFoot_OnDrive_Ground, &Ids::BT_bGround_H2_BackFoot_OnDrive_Ground},
    {H1_FrontFoot_CoverShot_Loft, &Ids::BT_bLoft_H1_FrontFoot_CoverShot_Loft},
    {H1_Uppercut_2, &Ids::BT_Uppercut_2},
    {H2_FrontFootOndrive, &Ids::BT_FrontFoot_Ondrive},
};
// Animator flags to clear besides those of the strokes. The flags for walking and for the second celebration are missing here,
// because ResetAnimatorBoolean clears them.
const Id StrikerAnimatorFlagsToReset[]{&Ids::BT_bIdle,
                                       &Ids::BT_bTransitionFromIdleToAlert,
                                       &Ids::BT_bLoft_H2_Backfoot_CoverShot,
                                       &Ids::BT_bShotToRun,
                                       &Ids::BT_bCancelRun,
                                       &Ids::BT_bCompleteRun,
                                       &Ids::BT_bConsecutiveRun,
                                       &Ids::BT_bRunout,
                                       &Ids::BT_bOtherGotRunout,
                                       &Ids::BT_bMissedBall,
                                       &Ids::BT_batsman_dance,
                                       &Ids::BT_batsman_bat_trial,
                                       &Ids::BT_batsman_taunt,
                                       &Ids::BT_batsman_communicating_distance,
                                       &Ids::BT_batsman_celebration1};
const Id StrikerAnimatorTriggersToReset[]{&Ids::BT_bLeaveTheBall_B1,    &Ids::BT_bLeaveTheBall_C1,
                                          &Ids::BT_bRunSlide,           &Ids::BT_bGround_ChargeLeft,
                                          &Ids::BT_bGround_ChargeRight, &Ids::BT_bGround_ChargeStraight,
                                          &Ids::BT_bGround_ChargeFlick, &Ids::BT_bGround_PaddleSweepGround};
const Id NonStrikerAnimatorFlagsToReset[]{
    &Ids::BT_bNSAlert,      &Ids::BT_bNSRun,           &Ids::BT_bNSReadyToRun,  &Ids::BT_bNSReadyToRun_RoundTheWicket,
    &Ids::BT_bNSReturnBack, &Ids::BT_bNSCancelRun,     &Ids::BT_bNSCompleteRun, &Ids::BT_bNSConsecutiveRun,
    &Ids::BT_bNSRunout,     &Ids::BT_bNSOtherGotRunout};
} // namespace

std::shared_ptr<const AnimationController> CBatsman::GetAnimationController(const std::string& path) {
    return Load<AnimationController>(path);
}
void CBatsman::AssignControllerAndAvatar(bool isStriker) {
    using Path = Batsman_Constants::Resources_Path;
    m_bIsStriker = isStriker;
    const bool isLeft = IsLeftHanded();
    m_RunTimeAnimController = GetAnimationController(
        isStriker ? (isLeft ? Path::Striker_Left_AnimationController : Path::Striker_AnimationController)
                  : (isLeft ? Path::NonStriker_Left_AnimationController : Path::NonStriker_AnimationController));
    SetRuntimeAnimator(m_RunTimeAnimController);
    ERunningStatus = m_eRunningStatus::Idle;
}
void CBatsman::DetroyAnimationControllers(bool) { m_RunTimeAnimController = nullptr; }

void CBatsman::PlayAnimation(BatsmanAnimation animation, bool isStriker) {
    if (!m_Hash) return;
    animationName = NameOf(animation);
    ResetAllAnimations(isStriker);
    SetAnimatorSpeed(CGameSettings::m_BatsmanAnimationTargetSpeed);
    const bool isFromStand = animation < H3_CoverDrive,
               isFromRunning = animation >= BatsmanAnimation::Run && animation <= LeaveTheBall_C1;
    if (CGameSettings::ReplayMode && !isFromStand && !isFromRunning) animation = CGameSettings::CurrentBatsmanAnimation;

    if (const auto stroke = std::ranges::find(StrokeAnimations, animation, &Stroke::Animation);
        stroke != std::end(StrokeAnimations)) {
        const bool isLofted = CGameSettings::ShotType == CGameSettings::EShotType::Lofted;
        return SetBatsmanAnimation(m_Hash->*(isLofted && stroke->Lofted ? stroke->Lofted : stroke->Grounded));
    }
    const auto move = std::ranges::find(NonStrokeAnimations, animation, &Move::Animation);
    if (move == std::end(NonStrokeAnimations)) return DebugUtils::Error("Playing unknown animation");
    float speed = move->Speed;
    Id parameter = isStriker ? move->Striker : move->NonStriker;
    if (animation == BatsmanAnimation::Run) {
        const auto& limits = GameplayConstants::Config::Batting::RunningSpeed;
        // A tired batsman runs more slowly than the slowest fresh one, so the clip is slowed down further.
        const float slower = std::min(NormalizedRunningSpeed / limits.Min, 1.0f);
        speed = slower * CUtilities::NormaliseInRange(NormalizedRunningSpeed, limits.Min, limits.Max, 0.7f, 1);
    }
    if (animation == batsman_non_striker_alert_ready_to_walk) {
        const auto hub = GameModuleHandler();
        const auto delivery = hub ? hub->BowlingData() : nullptr;
        if (delivery && delivery->bowlingSide == CBowlingData::EBowlingSide::RoundTheWicket)
            parameter = &Ids::BT_bNSReadyToRun_RoundTheWicket;
    }
    SetAnimatorSpeed(speed);
    if (parameter) switch (move->Kind) {
        case AnimatorParameterKind::Flag: SetAnimatorParameter(m_Hash->*parameter, true); break;
        case AnimatorParameterKind::Trigger: SetAnimatorTrigger(m_Hash->*parameter); break;
        case AnimatorParameterKind::State: PlayAnimationInAnimator(m_Hash->*parameter); break;
        }
    const auto batsmen = BatsmanModuleHandler();
    const bool hasOwnHand =
        // a non-striker runs with the bat in the hand that already holds it
        isStriker || (animation != BatsmanAnimation::Run && animation != Runout);
    if (move->StartsWithBatInBattingHand && hasOwnHand && IsLeftHanded() && batsmen) batsmen->AttachBat(this);
}

void CBatsman::ResetAllAnimations(bool isStriker) {
    if (!m_Hash) return;
    if (!isStriker) {
        for (const Id flag : NonStrikerAnimatorFlagsToReset) SetAnimatorParameter(m_Hash->*flag, false);
        return ResetTriggerInAnimator(m_Hash->BT_bNSRunSlide);
    }
    for (const Id flag : StrikerAnimatorFlagsToReset) SetAnimatorParameter(m_Hash->*flag, false);
    for (const Stroke& stroke : StrokeAnimations)
        for (const Id flag : {stroke.Grounded, stroke.Lofted})
            if (flag) SetAnimatorParameter(m_Hash->*flag, false);
    for (const Id trigger : StrikerAnimatorTriggersToReset) ResetTriggerInAnimator(m_Hash->*trigger);
    SetAnimatorParameter(m_Hash->BT_BlendTreeWeight, 0.0f);
}

void CBatsman::SetBatsmanAnimation(int shot) {
    const auto batsmen = BatsmanModuleHandler();
    if (GetRandomBatsmanIdleAnimation() == 2 && batsmen) batsmen->SwipeBatHandForLeftyRelaxAnimation(this);
    if (!CGameSettings::ReplayMode) {
        CGameSettings::BlendTreeWeight = m_Hash->BT_BlendTreeWeight;
        CGameSettings::ShotAnimationWeight = m_ShotAnimationWeight;
        CGameSettings::AnimationHash = shot;
    } else if (const auto match = GameModuleHandler()->m_matchdata) {
        // The saved ball names its stroke by a hash. If the save comes from another build, the hash may be unknown; then the
        // stroke that was just chosen for this shot is played.
        if (const auto ball = match->GetLastBallData()) {
            m_ShotAnimationWeight = ball->m_ShotAnimationWeight;
            const bool isKnown = std::ranges::any_of(StrokeAnimations, [&](const Stroke& stroke) {
                return ball->a_AnimationHash && (m_Hash->*stroke.Grounded == ball->a_AnimationHash ||
                                                 (stroke.Lofted && m_Hash->*stroke.Lofted == ball->a_AnimationHash));
            });
            if (isKnown) shot = ball->a_AnimationHash;
        }
    }
    SetAnimatorParameter(m_Hash->BT_BlendTreeWeight, m_ShotAnimationWeight);
    SetAnimatorParameter(shot, true);
}

int CBatsman::GetRandomBatsmanIdleAnimation() {
    const auto batsmen = BatsmanModuleHandler();
    const int range = (batsmen ? batsmen->m_batsmanIdleAnimRandomRange : 4) - (IsLeftHanded() ? 1 : 0);
    const int idle = range > 1 ? Random::Shared().Between(0, range) : 0;
    if (m_Hash) SetAnimatorParameter(m_Hash->BT_Batsman_Relax_Idle_weight, static_cast<float>(idle));
    return idle;
}
void CBatsman::ResetAnimatorBoolean(BatsmanAnimation animation) {
    if (animation != batsman_walk && animation != batsman_celebration1 && animation != batsman_celebration2) return;
    const auto move = std::ranges::find(NonStrokeAnimations, animation, &Move::Animation);
    if (m_Hash) SetAnimatorParameter(m_Hash->*move->Striker, false);
}
float CBatsman::GetAnimationClipLength() {
    const float speed = CGameSettings::m_BatsmanAnimationTargetSpeed; // may be 0 in the replay of a ball without a shot
    return GetCurrentAnimationClipLength() / (speed > 0 ? speed : 1);
}
