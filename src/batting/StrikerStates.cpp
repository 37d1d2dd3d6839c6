#include "batting/StrikerStates.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBattingPrecisionMeter.h"
#include "batting/CHitRegionInUse.h"
#include "batting/CQW_InputSystem.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Objects.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/GameplayManager.h"
#include "multiplayer/CMultiplayerClientModuleHandler.h"
#include "officials/CCameraSetting.h"
#include "officials/OfficialsEnums.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

using enum CAnimationEnums::BatsmanAnimation;
using Page = VQ_UIPage_EUIPageId;
namespace S = CGameSettings;

namespace {
Ref<CBattingPrecisionMeter> Meter() {
    const auto pages = VQ_UIManager::Instance();
    return pages ? pages->GetPage<CBattingPrecisionMeter>(Page::BATTING_PRECISION_TIMER_PAGE) : Ref<CBattingPrecisionMeter>();
}
} // namespace

void CStrikerNone::Initialize() {
    CStrikerState::Initialize();
    m_stateEvent = StateEvents::None;
}
void CStrikerNone::OnEnter() { GameFSM()->OnStrikerNoneStateInitialization(); }

void CStrikerAlert::Initialize() {
    CStrikerState::Initialize();
    m_stateEvent = StateEvents::Alert;
}
void CStrikerAlert::OnEnter() {
    const auto striker = Striker();
    if (!striker) return;
    const auto hub = GameModuleHandler();
    if (GameFSM()->IsMultiplayerMasterGame()) hub->BatsmanModuleHandler()->SetStrikerStateToAlert();
    inputValue = currentInputValue = 0;
    striker->SetAnimatorSpeed(1);
    if (!S::m_userPlayedTutorial && striker->m_Animator)
        striker->m_Animator->Play("Alert");
    else if (S::ReplayMode && striker->m_Animator)
        striker->m_Animator->Play("Transition_Idle_To_Alert");
    else
        striker->PlayAnimation(batsman_alert_transition_1_to_2, true);
    striker->SetBasicValues();
    battingInput = std::make_shared<CQW_InputSystem>();
    _strikerNewPosition = striker->Object().Position();
    lastballdata = CMatchData::ReplayedBall();
    if (lastballdata) _strikerNewPosition.x = lastballdata->strikersXPositionAlongCrease;
    CHitRegionInUse::Instance().SetShotTimeRegionsBy(striker->GetStrikerTiming());
    if (const auto meter = Meter()) {
        const bool isShown = CBattingPrecisionMeter::CanShowThePage();
        if (isShown) meter->ResetBallSliderAndHidePointer();
        isShown ? VQ_UIManager::Instance()->ShowPage(Page::BATTING_PRECISION_TIMER_PAGE)
                : VQ_UIManager::Instance()->HidePage(Page::BATTING_PRECISION_TIMER_PAGE);
    }
}
void CStrikerAlert::GameUpdate(float a_fDeltaTime) {
    const auto striker = Striker();
    if (!striker) return;
    if (!S::ReplayMode) return MoveAlongCrease();
    const Vec3 place = striker->Object().Position();
    striker->Object().SetPosition(Lerp(place, _strikerNewPosition, std::clamp(0.5f * a_fDeltaTime, 0.0f, 1.0f)));
}
// An animation clip moves the striker sideways: towards -x for a positive `inputValue`, towards +x for a negative one. The sign
// is reversed for the view from the bowler's end, so that the controls match the screen.
void CStrikerAlert::MoveAlongCrease() {
    const float x = Striker()->Object().Position().x;
    if (S::IsPlayerBatting) {
        if (battingInput)
            inputValue = battingInput->StrikerCreaseMovement() * (CCameraSetting::m_SwitchInGameCamera ? -1.0f : 1.0f);
    } else if (GameFSM()->IsMultiplayerOnlineGame()) {
        // Online, the other user's striker moves to the position that he has on the other device.
        constexpr float eager = 5, close = 0.02f;
        const float away =
            x - GameModuleHandler()->MultiplayerClientModuleHandler()->Positions().StrikerXOnMaster(*Striker()).value_or(x);
        inputValue = std::abs(away) > close ? std::clamp(away * eager, -1.0f, 1.0f) : 0;
    }
    const bool hasRoom = (inputValue > 0 && x > leftMaxCreaseMovement) || (inputValue < 0 && x < rightMaxCreaseMovement);
    currentInputValue = hasRoom ? inputValue : 0;
    const auto animator = Striker()->m_Animator;
    const auto* move = animator ? animator->State() : nullptr;
    if (currentInputValue != 0 && move && move->Name == "Transition_Idle_To_Alert")
        // starts the sidestep at once, without waiting for the end of the clip of taking guard
        animator->SetTrigger("BT_Step");
    Striker()->SetAnimatorParameter("BT_Striker_Move", currentInputValue);
}
void CStrikerAlert::OnExit() {
    battingInput = nullptr;
    const auto striker = Striker();
    if (!striker) return;
    S::StrikersXPositionAlongCrease = striker->Object().Position().x;
    striker->SetAnimatorParameter("BT_Striker_Move", 0.0f); // ends a sidestep
}

void CStrikerHit::Initialize() {
    CStrikerState::Initialize();
    m_stateEvent = StateEvents::ShotHit;
}
void CStrikerHit::OnEnter() {
    if (const auto striker = Striker()) striker->PlayShotAnimation();
}

void CStrikerHit::GameUpdate(float a_fDeltaTime) {
    CStrikerState::GameUpdate(a_fDeltaTime);
    if (const auto striker = Striker()) striker->SynchroniseStrokeWithBall();
}

void CStrikerLeaveTheBallState::Initialize() {
    CStrikerState::Initialize();
    m_stateEvent = StateEvents::LeaveTheBall;
}
void CStrikerLeaveTheBallState::OnEnter() {
    const auto striker = Striker();
    if (striker && striker->m_Grid == "B1") striker->PlayAnimation(LeaveTheBall_B1, true);
    if (striker && striker->m_Grid == "C1") striker->PlayAnimation(LeaveTheBall_C1, true);
}

void CStrikerMissedOrDeadBallState::Initialize() {
    CStrikerState::Initialize();
    m_stateEvent = StateEvents::MissedOrDeadBallState;
}
void CStrikerMissedOrDeadBallState::OnEnter() {
    if (const auto striker = Striker()) striker->PlayAnimation(MissedBall, true);
    const auto meter = Meter();
    if (!meter || !CBattingPrecisionMeter::CanShowThePage()) return;
    if (S::m_EBallType == S::EBallType::DEAD_BALL)
        meter->ShowDeadBall();
    else
        meter->DisplayTimingFeedback(S::ETimingFeedback::Missed);
}

void CStrikerCutSceneState::Initialize() {
    CStrikerState::Initialize();
    m_stateEvent = StateEvents::StrikerCutSceneState;
}
void CStrikerCutSceneState::OnEnter() {
    const auto striker = Striker();
    if (!striker) return;
    const auto hub = GameModuleHandler();
    animationCutscene = S::strikerAnimations;
    hub->StumpsModuleHandler()->ResetStumps();
    if (S::IsDRSCutscene()) {
        VQ_UIManager::Instance()->HidePage(Page::INGAME_SCORE_HUD_PAGE);
        Run(PlayReviewDiscussion({0, 0, 1.5f}));
        return;
    }
    if (const auto keepers = hub->WicketKeeperModuleHandler(); keepers && keepers->m_WicketKeeperInstance)
        keepers->m_WicketKeeperInstance->PlayAnimation(
            CAnimationEnums::WicketKeeperAnimation::wicket_keeper_SettingFielderPosition);
    hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::InHand);
    switch (S::currentExecutingcutscene) {
    case CutSceneState::FirstInningsEnded:
    case CutSceneState::DayEnded:
        striker->PlayAnimation(batsman_alert_1, true);
        MoveToSceneMarker("StrikerInningsEndTransfrom", false);
        striker->PlayAnimation(batsman_walk, true);
        return;
    case CutSceneState::BattingTeamWins:
        hub->BatsmanModuleHandler()->MoveBatToHand(striker, striker->m_RightHandBone);
        MoveToSceneMarker("BattingTeamWinStrikerTransform", true);
        striker->PlayAnimation(batsman_celebration1, true);
        return;
    case CutSceneState::FieldingTeamWins:
        striker->Object().SetPosition({0, 0, 9});
        striker->PlayAnimation(batsman_disappointment, true);
        return;
    default: PreparePlayersForScene(); striker->PlayAnimation(animationCutscene, true);
    }
}
void CStrikerCutSceneState::PreparePlayersForScene() {
    const auto striker = Striker();
    const auto hub = GameModuleHandler();
    const auto batsmen = hub->BatsmanModuleHandler();
    SceneObject& object = striker->Object();
    if (animationCutscene == batsman_bat_idle) {
        if (striker->m_Animator) striker->m_Animator->Rebind();
        if (const auto stumps = hub->StumpsModuleHandler()->NonStrikerStumps())
            object.SetRotation(CUtilities::GetRotationForLookAt(stumps->Object().Position(), object));
        object.SetPosition({striker->IsLeftHanded() ? 0 : 0.35f, 0, 9});
    } else if (animationCutscene == batsman_bat_trial) {
        object.SetPosition({0, 0, 9});
    } else if (animationCutscene == batsman_communicating_distance) {
        const auto partner = hub->GetNonStriker();
        if (partner) batsmen->MoveBatToHand(partner, partner->m_RightHandBone);
        if (const auto bowler = hub->BowlingModuleHandler()->Bowler()) bowler->Object().SetPosition({0, 0, 1});
        if (partner) partner->PlayAnimation(batsman_communicating_distance, true);
    } else if (animationCutscene == batsman_gloveSetting) {
        object.SetPosition({0, 0, 9});
        GameplayManager::Instance()->EnableBowlingMarker(false);
        batsmen->MoveBatToHand(striker, striker->m_LeftHandBone);
        Invoke(&CStrikerCutSceneState::MoveBatToRightHand, 0.6f);
    }
}
void CStrikerCutSceneState::MoveBatToRightHand() {
    if (const auto striker = Striker())
        GameModuleHandler()->BatsmanModuleHandler()->MoveBatToHand(striker, striker->m_RightHandBone);
}
void CStrikerCutSceneState::OnExit() {
    const auto striker = Striker();
    if (!striker) return;
    for (const auto animation : {batsman_walk, batsman_celebration1, batsman_celebration2})
        striker->ResetAnimatorBoolean(animation);
}

DESCRIBE(CStrikerNone)
DESCRIBE(CStrikerAlert, leftMaxCreaseMovement, rightMaxCreaseMovement)
DESCRIBE(CStrikerHit)
DESCRIBE(CStrikerLeaveTheBallState)
DESCRIBE(CStrikerMissedOrDeadBallState)
DESCRIBE(CStrikerCutSceneState)
