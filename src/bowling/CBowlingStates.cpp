#include "bowling/CBowlingStates.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Objects.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/GameplayManager.h"
#include "match_screens/CNewInGameScoreHud.h"
#include "officials/CCameraFSM.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CCameraSetting.h"
#include "officials/CinematicHandler.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/core/Tween.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/CHashId.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/ReplayRecording.h"

namespace {
const CHashId& AnimationIds() { return CGameFSM::S_FSM->AnimationHashIDs(); }
Ref<CGameModuleHandler> Hub() { return CGameModuleHandler::Instance(); }
} // namespace

void CBowlingIdleState::OnEnter() {
    CBowlingState::OnEnter();
    const auto bowler = Bowler();
    if (!bowler) {
        // Happens while a match is being closed, because the bowler is destroyed first.
        DebugUtils::Log("Bowler instance is null");
        OnExit();
        return;
    }
    CGameSettings::m_IsBallDetached = false;
    bowler->DisableAllAttemptTriggers();
    const auto player = bowler->QBPlayer();
    const bool isLeft =
        player && player->PlayerModelDetail && player->PlayerModelDetail->BowlingHand == CPlayerModel::EPlayerHandness::Left;
    const auto& ids = AnimationIds();
    bowler->SetAnimatorParameter(ids.BL_fLefty, isLeft ? 1.0f : 0.0f);
    for (const int trigger : {ids.BL_bRun, ids.BL_bStandAlert, ids.BL_bCatchingAndStumping, ids.FL_tfielder_celebration,
                              ids.FL_tfielder_catch_celebration_1, ids.BL_BowlerReturnAfterBowling})
        bowler->ReSetAnimatorTrigger(trigger);
    bowler->PlayAnimationInAnimator(ids.BL_IdleStateHash);
    Module()->SetBowlerPosition();
    Run(PlaceBowlerAgain());
    Hub()->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::InHand);
}
// Places the bowler again in the next frame, because the clip that ends moves the bowler once more.
Routine CBowlingIdleState::PlaceBowlerAgain() {
    co_await NextFrame();
    // in a cut-scene, which may have begun meanwhile, the bowler stands elsewhere
    if (CBowlingFSM::Instance()->IsInState(StateEvents::BowlingIdleState)) Module()->SetBowlerPosition();
}
void CBowlingIdleState::FixGameUpdate(float a_fDeltaTime) {
    CBowlingState::FixGameUpdate(a_fDeltaTime);
    const auto cameras = Hub()->CameraModuleHandler();
    // during a cinematic the bowler may face another direction
    if (cameras && cameras->CinematicHandler_ && cameras->CinematicHandler_->IsVisible()) return;
    if (const auto bowler = Bowler()) bowler->Object().SetRotation(Quat(1, 0, 0, 0));
}

void CBowlerBowlingState::OnEnter() {
    CBowlingState::OnEnter();
    ReplayRecording::Start();
    GameplayManager::Instance()->isBowlerBowlling = true;
    const auto& game = *CGameFSM::S_FSM;
    if (!CGameSettings::IsPlayerBatting || game.IsMultiplayerOnlineGame()) {
        StartBowling();
        return;
    }
    WaitsForBatsman = true;
    Invoke(&CBowlerBowlingState::StartBowling, 2);
    // Moving the fielders here is off by default: they would move at random after the batsman has looked for gaps, and tests
    // showed no effect on who wins.
    if (game.m_IsDynamicFieldingEnable) Module()->BowlingAI()->SetFielding();
}
CBowlerBowlingState::Action CBowlerBowlingState::GetBowlingAction(CQBModelPlayer_EBowlerType type, EBowlingStyle style) {
    const auto& ids = AnimationIds();
    const auto pick = [style](int plain, std::initializer_list<int> own) {
        const auto number = static_cast<size_t>(style);
        return number >= 1 && number <= own.size() ? own.begin()[number - 1] : plain;
    };
    constexpr Vec3 rightFast(-0.049f, -0.083f, 0.056f), leftFast(-0.042f, -0.017f, 0.045f), rightMedium(-0.034f, -0.012f, 0.035f);
    constexpr Vec3 rightSpin(-0.053f, -0.02f, 0.027f), left(-0.0308f, 0.0125f, -0.0198f);
    using enum CQBModelPlayer_EBowlerType;
    switch (type) {
    case LegSpin_RH: return {pick(ids.BL_tLegSpinBowlerHash_Right, {ids.BL_ZorvUnique, ids.BL_PekkarUnique}), rightSpin};
    case LegSpin_LH: return {ids.BL_tLegSpinBowlerHash_Left, left};
    case OffSpin_RH:
        return {pick(ids.BL_tOffSpinBowlerHash_Right, {ids.BL_HalvekUnique, ids.BL_GlenvoUnique, ids.BL_OmerkeshUnique}),
                rightSpin};
    case OffSpin_LH: return {pick(ids.BL_tOffSpinBowlerHash_Left, {ids.BL_HalvekUnique_Left, ids.BL_GlenvoUnique_Left}), left};
    case Fast_RH:
        return {pick(ids.BL_tFastBowlerHash_Right,
                     {ids.BL_tFastBowlerHash_Right1, ids.BL_tFastBowlerHash_Right2, ids.BL_FastPace_Brantel,
                      ids.BL_FastPace_Dovik, ids.BL_FastPace_VodeshMolund, ids.BL_FastPace_LongRun_Right}),
                rightFast};
    case Fast_LH:
        return {pick(ids.BL_tFastBowlerHash_Left,
                     {ids.BL_tFastBowlerHash_Left1, ids.BL_tFastBowler_Left2, ids.BL_FastPace_LongRun_Left}),
                leftFast};
    case Medium_RH:
        return {pick(ids.BL_tMediumBowlerHash_Right, {ids.BL_tMediumBowler_Right_1, ids.BL_tMediumBowler_Right_2,
                                                      ids.BL_tMediumBowler_Right_3, ids.BL_MidPace_Dunvil}),
                rightMedium};
    case Medium_LH:
        return {pick(ids.BL_tMediumBowlerHash_Left,
                     {ids.BL_tMediumBowler_Left_1, ids.BL_tMediumBowler_Left_2, ids.BL_tMediumBowler_Left_3}),
                left};
    default: return {};
    }
}
void CBowlerBowlingState::SkipWaiting() {
    if (!WaitsForBatsman) return;
    CancelInvoke(&CBowlerBowlingState::StartBowling);
    StartBowling();
}
void CBowlerBowlingState::GameUpdate(float a_fDeltaTime) {
    CBowlingState::GameUpdate(a_fDeltaTime);
    if (!WaitsForBatsman && !CGameSettings::m_IsBallDetached) PlayFootsteps();
}
void CBowlerBowlingState::PlayFootsteps() { // each footstep of the run-up is a little louder than the last
    const auto bowler = Bowler();
    const auto sounds = CGameSoundManager::Instance;
    if (!bowler || !sounds) return;
    constexpr float up = 0.2f, down = 0.13f; // metres above the ground: an ankle above `up` is lifted, below `down` it has landed
    for (size_t i = 0; i < m_IsFootUp.size(); ++i) {
        const auto foot = i ? bowler->m_OtherFoot : bowler->m_FootStepTransform;
        const float height = foot ? foot->Position().y : 0;
        if (height > up) m_IsFootUp[i] = true;
        if (height < down && std::exchange(m_IsFootUp[i], false))
            sounds->PlaySound(CSFX_Type::sfx_Spin_landing,
                              std::min(0.8f, 0.2f + 0.05f * static_cast<float>(m_RunUpFootstepCount++)));
    }
}
void CBowlerBowlingState::StartBowling() {
    WaitsForBatsman = false;
    m_IsFootUp = {};
    m_RunUpFootstepCount = 0;
    const auto bowler = Bowler();
    const auto player = bowler ? bowler->QBPlayer() : nullptr;
    const auto balls = Hub()->BallModuleHandler();
    if (!player) return;
    balls->ChangeStateTo(CBallState_StateEvents::InHand);
    // after a cut-scene at the end of an over the ball is in the right hand, even of a left-arm bowler
    if (const auto ball = balls->Ball()) ball->AttachToHand(bowler->GetBowlersHandTransform());
    const auto [trigger, ballInHand] = GetBowlingAction(player->m_PlayerBowlerType, player->BowlingStyle());
    if (trigger && balls->Ball()) balls->Ball()->Object().SetLocalPosition(ballInHand);
    bowler->SetAnimatorTrigger(trigger);
    if (!CGameSettings::ReplayMode && CGameFSM::S_FSM->ShouldPlayBowlingStartCrowdCheer() && CGameSoundManager::Instance)
        CGameSoundManager::Instance->PlayRandomBowlerRunnerUpCrowdCheer(false);
    // In the view from the bowler's end, the camera follows the bowler for the whole run-up.
    if (CCameraSetting::m_SwitchInGameCamera && !CGameSettings::ReplayMode)
        if (const auto cameras = Hub()->CameraModuleHandler())
            cameras->ChangeStateTo(CCameraState_StateEvents::CameraBowlerFollowState);
    if (const auto pages = VQ_UIManager::Instance())
        if (const auto score = pages->GetPage<CNewInGameScoreHud>(VQ_UIPage_EUIPageId::INGAME_SCORE_HUD_PAGE))
            score->SlideDownScoreHUD();
    const auto scores = CGameFSM::S_FSM->MatchScoreManager;
    if (!CGameSettings::m_userPlayedTutorial && CGameSettings::IsPlayerBatting && scores && scores->GetTotalBalls() != 1) {
        // the flag lets the tutorial show its next step while the game is paused
        GameplayManager::Instance()->bowlerRunupStartedForTutorial = true;
        Time::SetScale(0);
    }
}
void CBowlerBowlingState::OnExit() {
    WaitsForBatsman = false;
    CBowlingState::OnExit();
    if (const auto bowler = Bowler(); bowler && bowler->m_Animator)
        ExtensionMethods::ResetAllAnimatorTriggers(*bowler->m_Animator);
    CancelInvoke(&CBowlerBowlingState::StartBowling);
}

void CBowlingCancelState::OnEnter() {
    CBowlingState::OnEnter();
    Hub()->NonStrikerChangeStateTo(CBatsmanState_StateEvents::Idle);
    Hub()->StrikerChangeStateTo(CBatsmanState_StateEvents::MissedOrDeadBallState);
    StartCancel();
    // The camera stays behind the bowler. Otherwise it would finish the run-up without him.
    if (const auto cameras = CCameraFSM::Instance; cameras && cameras->CameraRef) CancelTweens(&cameras->CameraRef->Object());
    m_currentTime = 0;
    m_doOnce = false;
}
void CBowlingCancelState::StartCancel() {
    if (const auto bowler = Bowler()) bowler->SetAnimatorTrigger(AnimationIds().BL_tTriggerDeadBall);
}
void CBowlingCancelState::CancelComplete() {
    if (const auto bowler = Bowler()) bowler->SetAnimatorTrigger(AnimationIds().BL_tCancelComplete);
}
void CBowlingCancelState::GameUpdate(float a_fDeltaTime) {
    CBowlingState::GameUpdate(a_fDeltaTime);
    if (m_doOnce || (m_currentTime += a_fDeltaTime) <= m_waitTime) return;
    m_doOnce = true;
    CGameSettings::m_EBallType = CGameSettings::EBallType::DEAD_BALL;
    Hub()->SetGameReadyForReset(false);
}

void CBowlingRunningState::OnEnter() {
    CBowlingState::OnEnter();
    const auto bowler = Bowler();
    if (!bowler) return;
    if (const auto stumps = Hub()->StumpsModuleHandler()->NonStrikerStumps()) m_StumpsPosition = stumps->Object().Position();
    bowler->SetAnimatorTrigger(AnimationIds().BL_bRun);
    Vec3 way = m_StumpsPosition - Hub()->GetBowlerFootPosition();
    way.y = 0;
    m_vecDirection = Normalised(way);
    m_RunningTime = m_RemainingTime = (glm::length(way) + 1) / m_RunningSpeed;
}
void CBowlingRunningState::FixGameUpdate(float a_fDeltaTime) {
    CBowlingState::FixGameUpdate(a_fDeltaTime);
    if (m_RemainingTime <= 0) {
        Module()->ChangeStateTo(StateEvents::BowlingWaitForThrowState);
        return;
    }
    if (const auto bowler = Bowler())
        bowler->Object().SetPosition(bowler->Object().Position() + m_vecDirection * m_RunningSpeed * a_fDeltaTime);
    m_RemainingTime -= a_fDeltaTime;
}
void CBowlingWaitForThrowState::OnEnter() {
    CBowlingState::OnEnter();
    if (const auto bowler = Bowler()) bowler->SetAnimatorTrigger(AnimationIds().BL_bStandAlert);
}
void CBowlingAppealState::OnEnter() {
    CBowlingState::OnEnter();
    if (const auto bowler = Bowler()) bowler->PlayAnimationInAnimator(AnimationIds().BL_Appeal);
    CGameFSM::S_FSM->PlayIngameEventSounds(CGameSoundManager::random.Between(0, 10) < 4
                                               ? CSFX_Type::sfx_cricket_inGame_howzat_01
                                               : CSFX_Type::sfx_cricket_inGame_howzat_03);
    if (CGameSoundManager::Instance)
        CGameSoundManager::Instance->PlayCrowdSound(CSFX_Type::sfx_Crowd_Applause_Of_About_30_40_People_With_Cheers_And_Hoots,
                                                    false);
}
void CBowlerReturnAfterBowling::OnEnter() {
    CBowlingState::OnEnter();
    if (const auto bowler = Bowler()) bowler->SetAnimatorTrigger(AnimationIds().BL_BowlerReturnAfterBowling);
}
void CBowlingIdleState::Initialize() { m_stateEvent = StateEvents::BowlingIdleState; }
void CBowlerBowlingState::Initialize() { m_stateEvent = StateEvents::BowlingRunupState; }
void CBowlingCancelState::Initialize() { m_stateEvent = StateEvents::BowlingCancelState; }
void CBowlingRunningState::Initialize() { m_stateEvent = StateEvents::BowlingRunningState; }
void CBowlingWaitForThrowState::Initialize() { m_stateEvent = StateEvents::BowlingWaitForThrowState; }
void CBowlingAppealState::Initialize() { m_stateEvent = StateEvents::BowlingAppealState; }
void CBowlerReturnAfterBowling::Initialize() { m_stateEvent = StateEvents::BowlerReturnAfterBowling; }

DESCRIBE(CBowlingNoneState)
DESCRIBE(CBowlingAgonyState)
DESCRIBE(CBowlingThrowCatchState)
DESCRIBE(CBowlingIdleState)
DESCRIBE(CBowlerBowlingState)
DESCRIBE(CBowlingCancelState, m_waitTime)
DESCRIBE(CBowlingRunningState, m_RunningSpeed)
DESCRIBE(CBowlingWaitForThrowState)
DESCRIBE(CBowlingAppealState)
DESCRIBE(CBowlerReturnAfterBowling)
