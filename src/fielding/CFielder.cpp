#include "fielding/CFielder.h"
#include "data/CGameSettings_Innings.h"
#include "data/CQBModelPlayer.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "fielding/CFielderTrigger.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CFieldingSetting.h"
#include "fielding/FielderRecords.h"
#include "flow/CGameFSM.h"
#include "foundation/CActiveObject.h"
#include "foundation/CUtilities_Ranges.h"
#include "match/CGameModuleHandler.h"
#include "platform/animation/Animator.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CAvatarController.h"
#include "presentation/CHashId.h"

namespace {
// 0 for a clip without a trigger; `PlayAnimationWithSpeed` then sets the last trigger again.
int TriggerOf(CAnimationEnums::FielderAnimation animation) { return AnimationHashOf("FL_t" + NameOf(animation)); }
} // namespace

void CFielder::Awake() {
    CQBPlayer::Awake();
    m_currentHash = -1;
    if (!m_Animator) m_Animator = Object().Get<::Animator>();
    if (!m_FielderHandTransform) m_FielderHandTransform = Object().Find("RightPalm");
    if (!m_FielderLeftHandTransform) m_FielderLeftHandTransform = Object().Find("LeftPalm");
}
void CFielder::OnStart() {
    CQBPlayer::OnStart();
    m_currentHash = -1;
    CreateControllerAndAvatar();
    SetFielderAttributes();
    DisableAllAttemptTriggers();
}
void CFielder::CreateControllerAndAvatar() {
    if (const auto rigs = FindByTag("AvatarController"); !rigs.empty()) AvatarController = rigs.front()->Get<CAvatarController>();
    m_FielderRunTimeAnimController = Load<AnimationController>("AnimationController/FielderAnimationController_NewImpBowler");
    SetRuntimeAnimator(m_FielderRunTimeAnimController);
}
int CFielder::PlayerId() const { return m_QBPlayer ? m_QBPlayer->m_iID : 0; }

// While the user bats, the difficulty level changes the skills of the AI's fielders.
void CFielder::SetFielderAttributes() {
    using Fielding = CPlayerAttributes::Fielding;
    if (!m_QBPlayer) return;
    const auto& skills = m_QBPlayer->m_PlayerAttributes.m_Fielding;
    const auto machine = CGameFSM::S_FSM;
    const auto config = CGameSettings::IsPlayerBatting && machine ? machine->m_DifficultyConfig : nullptr;
    const int endurance = skills.Endurance + (config ? skills.Endurance * config->Endurance / 100 : 0);
    const int best = Fielding::Max + (config ? Fielding::Max * config->Agility / 100 : 0);
    SetFielderRunningSpeed(static_cast<float>(endurance));
    // in the tutorial nobody catches the user's shots
    const float agility = CGameSettings::m_userPlayedTutorial ? skills.Agility : 0;
    m_CatchProbability = CUtilities::NormaliseInRange(agility, Fielding::Min, static_cast<float>(best), 0, 100);
    m_Throwing = skills.Agility;
    m_OverAllFieldingAttribute = skills.GetOverAllFielding();
}
void CFielder::SetFielderRunningSpeed(float attribute) {
    const auto hub = CGameModuleHandler::Instance();
    const auto module = hub ? hub->FieldingModuleHandler() : Ref<CFieldingModuleHandler>();
    m_Dexterity = attribute;
    m_RunningSpeed = module ? module->GetNormalisedFielderRunningSpeed(attribute) : 0;
}
void CFielder::SetFieldingAIDataAndBallTransform(std::shared_ptr<QB::CFieldingAIData> decision, Ref<SceneObject> ball) {
    BallTransformRef = ball;
    m_FieldingAIData = decision;
    m_CollisionPoint = decision->CollisionPoint;
    m_IsGonnaCatchAfterProbability = decision->IsGonnaCatchAfterProbability;
}
void CFielder::ResetForNextBall() {
    m_amIFieldingTheBall = m_IsGonnaCatchAfterProbability = false;
    m_AnimatorSpeedToRestore.reset();
    m_MoveFielderToNonStrikerEndForStumping = false;
    ikActive = isHeadIKActive = false;
    ResetAnimBoolParameter();
    SetAnimatorSpeed(1);
}

void CFielder::OnGameUpdate(float a_fDeltaTime) {
    CQBPlayer::OnGameUpdate(a_fDeltaTime);
    if (!m_attemptEnabled || m_attemptSide == CFielderTrigger_eSide::None) return;
    if (m_MoveFielderToNonStrikerEndForStumping) return DisableAllAttemptTriggers(); // already runs to the stumps
    const CHashId& ids = CGameFSM::S_FSM->AnimationHashIDs();
    PlayAnimationInAnimator(m_attemptSide == CFielderTrigger_eSide::Right ? ids.FL_scatch_attempt_right
                                                                          : ids.FL_scatch_attempt_left);
    DisableAllAttemptTriggers();
    DelayRunToStumpsAfterDive();
}

void CFielder::PlayAnimationWithSpeed(FielderAnimation animation, float speed) {
    if (!m_Animator) return;
    if (m_currentHash != -1) ResetTriggerInAnimator(m_currentHash);
    SetAnimatorSpeed(speed);
    if (const int trigger = TriggerOf(animation)) m_currentHash = trigger;
    if (animation >= FielderAnimation::fielder_BoundaryAction1) CFieldingSetting::m_IsBoundaryAnimationSelected = true;
    if (m_currentHash != -1) SetAnimatorTrigger(m_currentHash);
}
void CFielder::PlayAnimationInAnimator(int a_StateHash) {
    if (!m_Animator) return;
    if (m_currentHash != -1) ResetTriggerInAnimator(m_currentHash);
    m_Animator->FadeTo(a_StateHash);
}
void CFielder::SetClipSpeedToMeetBall(float seconds, FielderAnimation clip) {
    constexpr float framesASecond = 30;
    const int frame = CGameModuleHandler::Instance()->GetCatchFrame(clip);
    if (!m_Animator || frame <= 0) return;
    m_AnimatorSpeedToRestore = m_Animator->Speed;
    SetAnimatorSpeed(static_cast<float>(frame) / framesASecond / std::max(seconds, 0.1f));
}
void CFielder::SetAnimBoolParameter(const std::string& name, bool value) {
    m_CurrentBoolParameter = name;
    SetAnimatorParameter(name, value);
}
void CFielder::ResetAnimBoolParameter() {
    if (!m_CurrentBoolParameter.empty()) SetAnimatorParameter(m_CurrentBoolParameter, false);
}
void CFielder::PlayTimepassAnimation(int index, bool firstCall) {
    if (!m_Animator) return;
    m_Animator->SetInt("Timepass", index);
    if (firstCall) m_Animator->SetBool("FL_Timepass", true);
}
void CFielder::StopTimepassAnimation() {
    CancelInvoke(&CFielder::PlayAnotherTimepassAnim);
    SetAnimatorParameter("FL_Timepass", false);
}
void CFielder::OnTimepassAnimComplete() { Invoke(&CFielder::PlayAnotherTimepassAnim, 0.5f); }
void CFielder::PlayAnotherTimepassAnim() {
    if (m_Animator && m_Animator->GetBool("FL_Timepass")) PlayTimepassAnimation(Random::Shared().Between(0, 6), false);
}
void CFielder::PlayFielderWalkbackAnimation() {
    if (!m_Animator) return;
    m_Animator->SetInt("Walkback", 0);
    m_Animator->SetTrigger("FL_Walkback");
}
void CFielder::PlayAppealAnimationAfterTime(float seconds) { Invoke(&CFielder::InvokePlayAppealAnimation, seconds); }
void CFielder::InvokePlayAppealAnimation() {
    PlayAnimationInAnimator(CGameFSM::S_FSM->AnimationHashIDs().FL_fielder_appeal_op_1_StateHash);
}

void CFielder::EnableAllAttemptTriggers() {
    for (const auto& zone : {m_RightTrigger, m_LeftTrigger})
        if (zone) zone->EnableCollider();
    m_IsCollidersEnabled = true;
}
void CFielder::EnableTestingForAttempts() { m_attemptEnabled = true; }
void CFielder::DisableAllAttemptTriggers() {
    m_attemptEnabled = m_IsCollidersEnabled = false;
    m_attemptSide = CFielderTrigger_eSide::None;
    for (const auto& zone : {m_RightTrigger, m_LeftTrigger})
        if (zone) zone->DisableCollider();
}

DESCRIBE(CFielder, m_FielderHandTransform, m_FielderLeftHandTransform, m_RightTrigger, m_LeftTrigger)
DESCRIBE_ACTIONS(CFielder, AnimEventCatchBallInAir, AnimEventCatchBall, AnimEventCatchMissedBall, AnimEventThrowBall,
                 AnimEventCatchBallForStumping, AnimEventHandReachesToStumpsOnStumping, AnimEventMissCatch,
                 AnimEventActivateIKForballTransform, AnimEventFielderCupCeremonyCompleted, AnimEventWaitForDRSInput,
                 AnimEventOnDRSActionComplete, AnimEventEndDiscussion, AnimEventOnDRSDecisionMade, OnTimepassAnimComplete,
                 AnimEventCatchCelebration, AnimEventStartCoroutine, AnimEventPrintWeight, AnimEventFielderGameEntry)
