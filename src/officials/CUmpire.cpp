#include "officials/CUmpire.h"
#include "data/CQBModelPlayerEnums.h"
#include "match/CGameModuleHandler.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/UmpireSignals.h"
#include "platform/animation/Animator.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "presentation/CAvatarController.h"

using enum CUmpireState_StateEvents;

void CUmpire::Awake() {
    CQBPlayer::Awake();
    constexpr auto tier = CQBModelPlayer_EPlayerTier{};
    SetBodyPart(m_BodyModel, "AssetsUmpireBodybody_01" + (m_Clothes.empty() ? "" : "_" + m_Clothes), tier);
    SetBodyPart(m_HeadModel, "AssetsUmpireHead" + m_Head, tier);
    SetBodyPart(m_CapModel, "AssetsUmpireCap", tier);
    setActiveMesh(m_CapModel, m_Clothes.empty());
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
    using enum UmpireAnimation;
    if (m_currentHash != -1) ResetTriggerInAnimator(m_currentHash);
    SetAnimatorSpeed(1);
    const bool isForBoth = a_anim == UM_tumpire_alert || a_anim == UM_tumpire_move_left || a_anim == UM_tumpire_move_right ||
                           a_anim == UM_tumpire_walk;
    // all other animations are signals, which only the umpire behind the stumps gives
    if (isMainUmp || isForBoth) m_currentHash = AnimationHashOf(NameOf(a_anim));
    if (m_currentHash != -1) SetAnimatorTrigger(m_currentHash); // the other umpire keeps his animation during a signal
}
void CUmpire::ShowWalkieTalkie(bool isShown) {
    if (WalkieTalkie) WalkieTalkie->SetActive(isShown);
}

void CUmpire::NotifySignalEnd(CUmpireState_StateEvents signal) {
    if (m_umpireModuleHandler) m_umpireModuleHandler->AnimationCompleted(signal);
}
void CUmpire::AnimEventWideBallAnimationCompleted() { NotifySignalEnd(WideBall); }
void CUmpire::AnimEventNoBallAnimationCompleted() { NotifySignalEnd(NoBall); }
void CUmpire::AnimEventFreeHitAnimationCompleted() { NotifySignalEnd(FreeHit); }
void CUmpire::AnimEventFourAnimationCompleted() { NotifySignalEnd(Four); }
void CUmpire::AnimEventSixAnimationCompleted() { NotifySignalEnd(Six); }
void CUmpire::AnimEventOutAnimationCompleted() { NotifySignalEnd(Out); }
void CUmpire::AnimEventNotOutAnimationCompleted() { NotifySignalEnd(NotOut); }
void CUmpire::AnimEventDeadBallAnimationCompleted() { NotifySignalEnd(DeadBall); }
void CUmpire::AnimEventByeAnimationCompleted() { NotifySignalEnd(Bye); }
void CUmpire::AnimEventThirdUmpireAnimationCompleted() { NotifySignalEnd(ThirdUmpire); }
void CUmpire::AnimEventUmpireWalkieTalkieCompleted() { NotifySignalEnd(UmpireWalkieTalkie); }
void CUmpire::AnimEventUmpireRevokeLastDecisionCompleted() { NotifySignalEnd(RevokeLastDecision); }

DESCRIBE(CUmpire, SkinnedMesh, WalkieTalkie, m_Head, m_Clothes)
DESCRIBE_ACTIONS(CUmpire, AnimEventWideBallAnimationCompleted, AnimEventNoBallAnimationCompleted,
                 AnimEventNoBallWithFreeHitAnimationCompleted, AnimEventFreeHitAnimationCompleted,
                 AnimEventFourAnimationCompleted, AnimEventSixAnimationCompleted, AnimEventOutAnimationCompleted,
                 AnimEventNotOutAnimationCompleted, AnimEventDeadBallAnimationCompleted, AnimEventByeAnimationCompleted,
                 AnimEventLegByeAnimationCompleted, AnimEventThirdUmpireAnimationCompleted, AnimEventUmpireWalkieTalkieCompleted,
                 AnimEventUmpireRevokeLastDecisionCompleted, AnimEventShowWalkieTalkie, AnimEventHideWalkieTalkie)
