#include "fielding/CWicketKeeper.h"
#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/Upgrade.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/CActiveObject.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "match/GameplayManager.h"
#include "match/SkipAhead.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/CHashId.h"

namespace {
namespace S = CGameSettings;
// The animator parameter that starts a clip; 0 for clips that are only parts of a blend.
int AnimatorParameterOf(const std::string& clip) { return AnimationHashOf(clip.starts_with("WK_") ? clip : "WK_" + clip); }
const std::vector<int>& WicketKeeperAnimatorParameters() {
    static const auto all = [] {
        std::vector<int> known;
        for (const std::string& clip : Types::EnumNames(typeid(CAnimationEnums::WicketKeeperAnimation)))
            if (const int parameter = AnimatorParameterOf(clip)) known.push_back(parameter);
        return known;
    }();
    return all;
}
Ref<CGameModuleHandler> Hub() { return CGameModuleHandler::Instance(); }
} // namespace

CWicketKeeper::CWicketKeeper() : m_RunoutCatchAnimation{WicketKeeperAnimation::wicketkeeper_stumping_frontside_n_rightside} {}
void CWicketKeeper::Awake() {
    CFielder::Awake();
    if (!m_RightHandTransform) m_RightHandTransform = m_FielderHandTransform;
    if (!m_LeftHandTransform) m_LeftHandTransform = m_FielderLeftHandTransform;
    if (!m_QBPlayer) m_QBPlayer = std::make_shared<CQBModelPlayer>();
}
void CWicketKeeper::OnStart() {
    CFielder::OnStart();
    m_AnimationTargetSpeed = 1;
}

void CWicketKeeper::PlayAnimation(WicketKeeperAnimation animation) {
    using enum WicketKeeperAnimation;
    if (!m_Animator) return;
    ResetAllAnimations();
    SetAnimatorSpeed(m_AnimationTargetSpeed);
    switch (animation) {
    case wicket_keeper_idle:
        m_Animator->Play("WK_Idle");
        if (S::m_eThrowAt != S::EFielderThrowAtEnd::StrikerEndDirectHit) SetDefaultPosition();
        SetAnimatorSpeed(1);
        return;
    case wicketkeeper_run:
        m_Animator->SetTrigger("WK_Run");
        SetAnimatorSpeed(1);
        return;
    case wicket_keeper_stand_alert: m_ShotAnimationWeight = m_SpinnerPosition ? 1 : 0; [[fallthrough]];
    case wicket_keeper_relax_idle:
    case wicket_keeper_celebration:
    case wicket_keeper_moving:
    case wicket_keeper_SettingFielderPosition: SetAnimatorSpeed(1); break;
    case wicket_keeper_catch_right_and_stump:
    case wicketkeeper_stumping_backleftside:
    case wicketkeeper_stumping_frontside_n_rightside:
    case wicketkeeper_stumping_backrightside:
    case wicketkeeper_stumping_leftside:
        SetSpeed();
        m_StumpingPostion = EStumpingPosition::STRIKER_END;
        Run(BringBallToStumps());
        break;
    default: break;
    }
    m_Animator->SetFloat("WK_WaitingForThrowWeight", m_WicketkeeperWaitingForThrowWeight);
    m_Animator->SetFloat("WK_BlendTreeMovementWeight", m_MovementWeight);
    if (const int parameter = AnimatorParameterOf(NameOf(animation))) SetWicketkeeperAnimation(parameter);
}
void CWicketKeeper::ResetAllAnimations() {
    if (!m_Animator) return;
    for (const int parameter : WicketKeeperAnimatorParameters()) m_Animator->SetBool(parameter, false);
    m_Animator->SetBool("WK_bCatchRightAndStump", false);
    m_Animator->SetBool("WK_bRunExit", false);
    m_Animator->SetFloat("WK_BlendTreeWeight", m_ShotAnimationWeight);
}
void CWicketKeeper::SetWicketkeeperAnimation(int a_Hash) {
    if (!m_Animator) return;
    m_Animator->SetFloat("WK_BlendTreeWeight", m_ShotAnimationWeight);
    m_Animator->SetBool(a_Hash, true);
}
void CWicketKeeper::SetSpeed() { SetAnimatorSpeed(std::max(S::m_WicketkeeperAnimationTargetSpeed, 1.0f)); }
void CWicketKeeper::Reset_WicketKeeperState() {
    if (m_Animator) m_Animator->Play("WK_Idle");
}

void CWicketKeeper::SetDefaultPosition() {
    const auto hub = Hub();
    const auto bowling = hub ? hub->BowlingModuleHandler() : Ref<CBowlingModuleHandler>();
    const auto bowler = bowling ? bowling->Bowler() : Ref<CBowler>();
    if (bowler && bowler->QBPlayer()) {
        const auto type = bowler->QBPlayer()->m_PlayerBowlerType;
        const bool isSpinner = CBowlingModuleHandler::IsSpinnerBowler(type), isFast = CBowlingModuleHandler::IsFastBowler(type);
        if (isSpinner || isFast || CBowlingModuleHandler::IsMediumBowler(type)) {
            m_SpinnerPosition = isSpinner;
            Object().SetPosition(isSpinner ? m_SpinnerBowlerWicketKeeperPos
                                 : isFast  ? m_FastBowlerWicketKeeperPos
                                           : m_MediumBowlerWicketKeeperPos);
        }
    }
    Vec3 place = Object().Position();
    if (const auto striker = hub ? hub->GetStriker() : Ref<CBatsman>(); striker && striker->IsLeftHanded()) place.x = -place.x;
    Object().SetPosition(place);
    Object().SetRotation(CUtilities::GetRotationForLookAt(Vec3(0), Object()));
}
Ref<SceneObject> CWicketKeeper::HandTransform() const {
    using enum CGameSettings_EWicketkeeperMovement;
    return S::m_eWKSideMovement == RightSideMovement || S::m_eWKSideMovement == DiveRightSide ? m_RightHandTransform
                                                                                              : m_LeftHandTransform;
}
void CWicketKeeper::SetWicketKeeperAngle() {
    m_WicketkeeperWaitingForThrowWeight = glm::degrees(std::atan2(S::m_vecShotDirection.x, S::m_vecShotDirection.z)) + 180;
}
void CWicketKeeper::CanMove(bool canMove) {
    SetRootMotionInAnimator(!canMove);
    m_IsWKLerp = canMove;
}
Routine CWicketKeeper::SlideWicketkeeperXDirection(float seconds, float x) {
    const float from = Object().Position().x;
    for (float time = 0; m_IsWKLerp && time < seconds; time += Time::FixedStep) {
        Vec3 place = Object().Position();
        place.x = Lerp(from, x, time / seconds);
        Object().SetPosition(place);
        co_await NextFixedStep();
    }
}

std::optional<CFielder::ComingCatch> CWicketKeeper::FindComingCatch() const {
    const auto balls = CBallFSM::Instance();
    if (balls->IsInState(CBallState_StateEvents::BowlingProjectile))
        return m_CatchBallCount > 0 || S::m_bWicketkeeperMissTheBall ? std::nullopt
                                                                     : CatchAtEvent("AnimEventCatchTheBall", HandTransform());
    if (balls->IsInState(CBallState_StateEvents::Throw))
        if (const auto atWicket = CatchAtEvent("AnimEventCatchTheThrow", HandTransform())) return atWicket;
    return CFielder::FindComingCatch();
}
void CWicketKeeper::AnimEventCatchTheBall() {
    if (++m_CatchBallCount > 1) return;
    DebugUtils::Log("OnWicketKeeperMissTheBall + SendFieldersToIdleStateAfterMissBall");
    const auto hub = Hub();
    if (hub->BallModuleHandler()->IsBallInBowlingState() && S::WicketType == S::EWicketType::NOT_OUT) {
        if (S::m_bWicketkeeperMissTheBall) {
            CGameFSM::S_FSM->OnWicketKeeperMissTheBall();
        } else {
            if (CGameFSM::S_FSM->IsMultiplayerOnlineGame() && !S::IsPlayerBatting)
                // waits, because the batsman's device may still report that the bat touched the ball
                Invoke(&CWicketKeeper::PlayGloveSound, 0.3f);
            else
                PlayGloveSound();
            S::m_FieldingAIData = std::make_shared<QB::CFieldingAIData>();
            S::m_FieldingAIData->m_BoundaryRunType = QB::BOUNDARY_RUN_TYPE::NONE;
            hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::WicketKeeperInHandState);
            hub->FieldingModuleHandler()->SendFieldersToIdleStateAfterMissBall();
        }
    }
    SetAnimatorSpeed(1);
}
void CWicketKeeper::PlayGloveSound() {
    if (!S::m_bBallHit && CGameSoundManager::Instance)
        CGameSoundManager::Instance->PlaySound(CSFX_Type::sfx_ball_keeper_contact_direct, Object().Position());
}
void CWicketKeeper::AnimEventCatchTheThrow() {
    const auto balls = Hub()->BallModuleHandler();
    if (balls->BallFSM->IsInState(CBallState_StateEvents::Throw)) {
        balls->ChangeStateTo(CBallState_StateEvents::WicketKeeperInHandState);
        PlayCatchSound();
    }
    SetAnimatorSpeed(1);
}
void CWicketKeeper::AnimEventOnRunoutStumpingCompleted() {
    S::m_bOnWKStumped = true;
    Hub()->StumpsModuleHandler()->ChangeStrikerStateTo(CStumpsState_StateEvents::StrikerDirectHitState);
}
void CWicketKeeper::AnimEventOnStumpingCompleted() {
    if (++m_StumpingCompletedCount > 1 || S::m_bBallHit || S::m_bBallBodyHit) return;
    if (S::m_bWicketkeeperMissTheBall) return GameplayManager::Instance()->OnWicketkeeperRunState();
    const auto hub = Hub();
    const auto& game = *CGameFSM::S_FSM;
    if (S::WicketType != S::EWicketType::BOWLED)
        hub->WicketKeeperModuleHandler()->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperRelaxIdleState);
    // in the nets, the drill itself ends a wide
    const bool isWideInNets = CurrentMode().IsPractice && S::m_EBallType == S::EBallType::WIDE_BALL;
    // bowled off a no-ball or a free hit: the batsman stays, but the ball has ended at the wicket
    const bool isForgiven = S::TempWicketType == S::EWicketType::BOWLED;
    if (isWideInNets || isForgiven || S::WicketType != S::EWicketType::NOT_OUT) return;
    if (!S::IsPlayerBatting || !game.IsOfflineGame()) return InvokeDelayResetThisBall();
    Invoke(&CWicketKeeper::InvokeDelayResetThisBall, 3);
    Run(EndBallOnTap());
}
// A tap without a run means that the user does not want a bye, but the next ball.
Routine CWicketKeeper::EndBallOnTap() {
    const auto isHeld = [] {
        return Hub()->BallModuleHandler()->BallFSM->IsInState(CBallState_StateEvents::WicketKeeperInHandState);
    };
    const double end = Time::Now() + 2.9;
    co_await Seconds(0.4f); // a tap in this time was a stroke that came too late, and must not end the ball
    for (; isHeld() && Time::Now() < end; co_await NextFrame()) {
        if (!SkipAhead::IsTappedOutsideButtons() || S::m_bBatsmanRunningStarted) continue;
        CancelInvoke(&CWicketKeeper::InvokeDelayResetThisBall);
        co_return InvokeDelayResetThisBall();
    }
}
void CWicketKeeper::InvokeDelayResetThisBall() { Hub()->SetGameReadyForReset(false); }

DESCRIBE(CWicketKeeper, m_FastBowlerWicketKeeperPos, m_MediumBowlerWicketKeeperPos, m_SpinnerBowlerWicketKeeperPos,
         m_RightHandTransform, m_LeftHandTransform)
DESCRIBE_ACTIONS(CWicketKeeper, AnimEventCatchTheBall, AnimEventCatchTheThrow, AnimEventOnStumpingCompleted,
                 AnimEventOnRunoutStumpingCompleted)
