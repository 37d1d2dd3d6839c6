#include "data/CQBModelPlayerEnums.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "officials/CUmpire.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/OfficialsEnums.h"
#include "officials/UmpireSignals.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CAvatarController.h"
#include "presentation/CHashId.h"

using enum CUmpireState_StateEvents;

void CUmpire::Awake() {
    CQBPlayer::Awake();
    constexpr auto tier = CQBModelPlayer_EPlayerTier{};
    SetBodyPart(m_BodyModel, "AssetsUmpireBodybody_01", tier);
    SetBodyPart(m_HeadModel, "AssetsUmpireHead" + m_Head, tier);
    SetBodyPart(m_CapModel, "AssetsUmpireCap", tier);
    SetBodyPart(m_ShoeModel, "AssetsUmpireShoesshoes_01", tier);
}
void CUmpire::OnStart() {
    CQBPlayer::OnStart();
    if (!m_Animator) m_Animator = Object().Get<::Animator>();
    m_currentHash = -1;
    CreateControllerAndAvatar();
    if (const auto hub = CGameModuleHandler::Instance()) m_umpireModuleHandler = hub->UmpireModuleHandler();
}
void CUmpire::CreateControllerAndAvatar() {
    if (const auto rigs = FindByTag(Umpire_Constants::AvatarController); !rigs.empty())
        AvatarController = rigs.front()->Get<CAvatarController>();
    m_RunTimeAnimController = Load<AnimationController>(Umpire_Constants::AnimationController);
    SetRuntimeAnimator(m_RunTimeAnimController);
}

void CUmpire::PlayAnimation(UmpireAnimation a_anim) {
    using enum CAnimationEnums::UmpireAnimation;
    const CHashId& ids = CGameFSM::S_FSM->AnimationHashIDs();
    const std::map<UmpireAnimation, int> triggers{
        {UM_tumpire_alert, ids.UM_Umpire_alert},
        {UM_tumpire_wide_ball, ids.UM_tumpire_wide_ball},
        {UM_tumpire_no_ball, ids.UM_tumpire_no_ball},
        {UM_tumpire_out, ids.UM_tumpire_out},
        {UM_tumpire_not_out, ids.UM_tumpire_not_out},
        {UM_tumpire_four, ids.UM_tumpire_four},
        {UM_tumpire_six, ids.UM_tumpire_six},
        {UM_tumpire_dead_ball, ids.UM_tumpire_dead_ball},
        {UM_tumpire_free_hit, ids.UM_tumpire_free_hit},
        {UM_tumpire_bye, ids.UM_tumpire_bye},
        {UM_tumpire_third_umpire_required, ids.UM_tumpire_third_umpire_required},
        {UM_tumpire_third_umpire_call_on_walkie_talkie, ids.UM_tumpire_third_umpire_call_on_walkie_talkie},
        {UM_tumpire_revoke_last_decision, ids.UM_tumpire_revoke_last_decision},
        {UM_tumpire_move_left, ids.UM_tumpire_move_left},
        {UM_tumpire_move_right, ids.UM_tumpire_move_right},
        {UM_tumpire_walk, ids.UM_tumpire_walk}};
    if (m_currentHash != -1) ResetTriggerInAnimator(m_currentHash);
    SetAnimatorSpeed(1);
    const bool isSignal = a_anim >= UM_tumpire_wide_ball && a_anim <= UM_tumpire_revoke_last_decision;
    const auto trigger = triggers.find(a_anim);
    if (trigger != triggers.end() && (isMainUmp || !isSignal)) m_currentHash = trigger->second;
    if (m_currentHash != -1) SetAnimatorTrigger(m_currentHash); // the other one stays as he is
}
void CUmpire::ShowWalkieTalkie(bool isShown) {
    if (WalkieTalkie) WalkieTalkie->SetActive(isShown);
}

void CUmpire::Report(CUmpireState_StateEvents signal) {
    if (m_umpireModuleHandler) m_umpireModuleHandler->AnimationCompleted(signal);
}
void CUmpire::AnimEventWideBallAnimationCompleted() { Report(WideBall); }
void CUmpire::AnimEventNoBallAnimationCompleted() { Report(NoBall); }
void CUmpire::AnimEventFreeHitAnimationCompleted() { Report(FreeHit); }
void CUmpire::AnimEventFourAnimationCompleted() { Report(Four); }
void CUmpire::AnimEventSixAnimationCompleted() { Report(Six); }
void CUmpire::AnimEventOutAnimationCompleted() { Report(Out); }
void CUmpire::AnimEventNotOutAnimationCompleted() { Report(NotOut); }
void CUmpire::AnimEventDeadBallAnimationCompleted() { Report(DeadBall); }
void CUmpire::AnimEventByeAnimationCompleted() { Report(Bye); }
void CUmpire::AnimEventThirdUmpireAnimationCompleted() { Report(ThirdUmpire); }
void CUmpire::AnimEventUmpireWalkieTalkieCompleted() { Report(UmpireWalkieTalkie); }
void CUmpire::AnimEventUmpireRevokeLastDecisionCompleted() { Report(RevokeLastDecision); }

DESCRIBE(CUmpire, SkinnedMesh, WalkieTalkie, m_Head)
DESCRIBE_ACTIONS(CUmpire, AnimEventWideBallAnimationCompleted, AnimEventNoBallAnimationCompleted,
                 AnimEventNoBallWithFreeHitAnimationCompleted, AnimEventFreeHitAnimationCompleted,
                 AnimEventFourAnimationCompleted, AnimEventSixAnimationCompleted, AnimEventOutAnimationCompleted,
                 AnimEventNotOutAnimationCompleted, AnimEventDeadBallAnimationCompleted, AnimEventByeAnimationCompleted,
                 AnimEventLegByeAnimationCompleted, AnimEventThirdUmpireAnimationCompleted, AnimEventUmpireWalkieTalkieCompleted,
                 AnimEventUmpireRevokeLastDecisionCompleted, AnimEventShowWalkieTalkie, AnimEventHideWalkieTalkie)
