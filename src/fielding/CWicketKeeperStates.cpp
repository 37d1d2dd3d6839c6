#include "fielding/CWicketKeeperStates.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Running.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "platform/animation/AnimatorPause.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/RunAcceleration.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

using Clips = CAnimationEnums::WicketKeeperAnimation;
namespace S = CGameSettings;

namespace {
Vec3 StrikersWicketPosition() {
    const auto wickets = CGameModuleHandler::Instance()->StumpsModuleHandler();
    const auto wicket = wickets ? wickets->StrikerStumps() : Ref<CStumps>();
    return wicket ? wicket->Object().Position() : Vec3(0, 0, 10);
}
// turns the wicketkeeper by `part` (0 to 1) of the way towards the middle of the pitch
void TurnToPitch(SceneObject& keeper, float part) {
    keeper.SetRotation(Slerp(keeper.Rotation(), LookRotation(-StrikersWicketPosition()), part));
}
} // namespace

void CWicketKeeperIdleState::OnEnter() {
    CWicketKeeperState::OnEnter();
    const auto keeper = Keeper();
    if (keeper->m_Animator) keeper->m_Animator->Play("WK_Idle");
    keeper->SetAnimatorSpeed(1);
    keeper->m_IsWKLerp = false; // after a skipped replay the wicketkeeper may still slide towards its ball
    keeper->SetDefaultPosition();
}
void CWicketKeeperAlertState::OnEnter() {
    CWicketKeeperState::OnEnter();
    Keeper()->PlayAnimation(Clips::wicket_keeper_stand_alert);
}

void CWicketKeeperRunningState::OnEnter() {
    CWicketKeeperState::OnEnter();
    const auto keeper = Keeper();
    UpdateState = true;
    switch (S::m_eWKBallHitArea) {
        using enum CGameSettings_EWKBallHitArea;
    case FrontRightArea: m_WaitingPosition = {0.16f, -0.047f, 10.7f}; break;
    case FrontLeftArea: m_WaitingPosition = {-0.16f, -0.047f, 10.7f}; break;
    case BackLeftArea: m_WaitingPosition = {0.8f, -0.047f, 11.3f}; break;
    case LeftSideArea: m_WaitingPosition = {0.6f, -0.047f, 10.7f}; break;
    case RightSideArea: m_WaitingPosition = {-0.6f, -0.047f, 10.7f}; break;
    case BackRightArea: m_WaitingPosition = {-0.8f, -0.047f, 11.3f}; break;
    default: m_WaitingPosition = {-0.009f, -0.047f, 10.06f};
    }
    Vec3 way = m_WaitingPosition - keeper->Object().Position();
    way.y = 0;
    m_vecDirection = Normalised(way);
    m_RunElapsed = 0;
    m_RunDuration = glm::length(way) / std::max(m_RunningSpeed, 1.0f);
    keeper->CanMove(false);
    keeper->PlayAnimation(Clips::wicketkeeper_run);
}
void CWicketKeeperRunningState::FixGameUpdate(float a_fDeltaTime) {
    CWicketKeeperState::FixGameUpdate(a_fDeltaTime);
    if (!UpdateState) return;
    SceneObject& keeper = Keeper()->Object();
    const Vec3 place = keeper.Position();
    if (glm::dot(m_WaitingPosition - place, m_vecDirection) > 0.15f) {
        const float pace = m_RunningSpeed * RunAcceleration::SpeedFactor(m_RunElapsed, m_RunDuration);
        m_RunElapsed += a_fDeltaTime;
        keeper.SetPosition(place + m_vecDirection * pace * a_fDeltaTime);
        if (glm::length(m_vecDirection) > 0.5f) keeper.SetRotation(Slerp(keeper.Rotation(), LookRotation(m_vecDirection), 0.1f));
        return;
    }
    UpdateState = false;
    Module()->ChangeStateTo(EStateEvents::WicketKeeperWaitForThrowState);
}

void CWicketKeeperCollectMissBallState::OnEnter() {
    CWicketKeeperState::OnEnter();
    CGameFSM::S_FSM->OnWicketKeeperCollectMissedBallState();
}
void CWicketKeeperCollectMissBallState::OnExit() {
    CWicketKeeperState::OnExit();
    if (const auto keeper = Keeper()) keeper->m_IsWKLerp = false;
}

bool CWicketKeeperCollectFromFielderState::IsRunOutPossible() {
    const auto hub = CGameModuleHandler::Instance();
    const auto striker = hub->GetStriker(), nonStriker = hub->GetNonStriker();
    using enum CBatsmanState_StateEvents;
    if (S::m_bBatsmanRunningStarted && (hub->GetStrikerFSMCurrentState() == Run || hub->GetNonStrikerFSMCurrentState() == Run))
        return true;
    // Between the creases, where a batsman can be run out.
    const auto isOut = [](const Ref<CBatsman>& batsman) {
        return batsman && batsman->Object().Position().z >= -8 && batsman->Object().Position().z < 9;
    };
    return isOut(striker) && isOut(nonStriker);
}
void CWicketKeeperCollectFromFielderState::OnEnter() {
    CWicketKeeperState::OnEnter();
    const auto keeper = Keeper();
    const auto hub = CGameModuleHandler::Instance();
    if (IsRunOutPossible()) {
        keeper->PlayAnimation(keeper->m_RunoutCatchAnimation.m_Animation);
    } else if (S::ReplayMode) {
        const auto ball = hub->m_matchdata ? hub->m_matchdata->GetLastBallData() : nullptr;
        if (ball && (ball->m_Wicket == S::EWicketType::STUMPING || ball->m_Wicket == S::EWicketType::RUNOUT)) {
            DebugUtils::Log("Replay - Collect and hit the stump");
            keeper->PlayAnimation(keeper->m_RunoutCatchAnimation.m_Animation);
        }
    } else {
        if (const auto ball = hub->BallModuleHandler()->Ball()) keeper->TurnTo(ball->Object().Position(), 0.2f);
        if (keeper->m_Animator) keeper->m_Animator->FadeTo("fielder_casual_catch");
        Invoke(&CWicketKeeperCollectFromFielderState::InvokeResetGameAfterFielderCasualCatch, 1.3f);
    }
}
void CWicketKeeperCollectFromFielderState::InvokeResetGameAfterFielderCasualCatch() {
    DebugUtils::Log("Resetting Game on CFielder.ResetGameAfterFielderCasualCatch()");
    CGameModuleHandler::Instance()->SetGameReadyForReset(false);
}

void CWicketKeeperAppealState::OnEnter() {
    CWicketKeeperState::OnEnter();
    Keeper()->PlayAnimation(Clips::wicketkeeper_appeal);
}

void CWicketKeeperWaitForThrowState::OnEnter() {
    CWicketKeeperState::OnEnter();
    UpdateState = true;
    m_KeeperPositionAtStumps = StrikersWicketPosition();
    switch (S::m_eWKBallHitArea) {
        using enum CGameSettings_EWKBallHitArea;
    case FrontRightArea: m_KeeperPositionAtStumps += Vec3(0.2f, 0, 0.7f); break;
    case FrontLeftArea: m_KeeperPositionAtStumps += Vec3(-0.2f, 0, 0.7f); break;
    case BackLeftArea: m_KeeperPositionAtStumps += Vec3(0.5f, 0, 1.2f); break;
    case LeftSideArea: m_KeeperPositionAtStumps += Vec3(0.5f, 0, 0.6f); break;
    case RightSideArea: m_KeeperPositionAtStumps += Vec3(-0.5f, 0, 0.6f); break;
    case BackRightArea: m_KeeperPositionAtStumps += Vec3(-0.5f, 0, 1.2f); break;
    default: break;
    }
    Module()->OnWicketKeeperWaitForThrowState();
}
void CWicketKeeperWaitForThrowState::FixGameUpdate(float a_fDeltaTime) {
    CWicketKeeperState::FixGameUpdate(a_fDeltaTime);
    if (!UpdateState) return;
    constexpr float pace = 2.5f; // metres per second
    SceneObject& keeper = Keeper()->Object();
    const Vec3 left = m_KeeperPositionAtStumps - keeper.Position();
    keeper.SetPosition(keeper.Position() + left * std::min(1.0f, pace * a_fDeltaTime / std::max(glm::length(left), 0.001f)));
    using enum CGameSettings_EFielderThrowAtEnd;
    if (S::m_eThrowAt == StrikerEndDirectHit || S::m_eThrowAt == NonStrikerEndDirectHit) TurnToPitch(keeper, 0.1f);
}
void CWicketKeeperRelaxIdleState::OnEnter() {
    CWicketKeeperState::OnEnter();
    Keeper()->PlayAnimation(Clips::wicket_keeper_relax_idle);
}

void CWicketKeeperCelebrationState::OnEnter() {
    CWicketKeeperState::OnEnter();
    UpdateState = true;
    if (S::WicketType != S::EWicketType::LBW) return;
    const auto hub = CGameModuleHandler::Instance();
    hub->StrikerChangeStateTo(CBatsmanState_StateEvents::Runout);
    hub->NonStrikerChangeStateTo(CBatsmanState_StateEvents::OtherGotRunOut);
}
void CWicketKeeperCelebrationState::FixGameUpdate(float a_fDeltaTime) {
    CWicketKeeperState::FixGameUpdate(a_fDeltaTime);
    if (!UpdateState) return;
    const auto keeper = Keeper();
    TurnToPitch(keeper->Object(), 0.05f);
    if (IsSameRotation(keeper->Object().Rotation(), LookRotation(-StrikersWicketPosition())))
        keeper->PlayAnimation(Clips::wicket_keeper_celebration);
}

void CWicketKeeperCutSceneState::OnEnter() {
    CWicketKeeperState::OnEnter();
    const auto keeper = Keeper();
    CGameModuleHandler::Instance()->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::InHand);
    animationCutscene = S::wicketkeeperAnimations;
    if (animationCutscene == Clips::wicket_keeper_SettingFielderPosition) {
        keeper->PlayAnimation(Clips::wicket_keeper_relax_idle);
        keeper->Object().SetPosition({0, 0, 20});
        keeper->Object().SetRotation(FromEuler({0, 180, 0}));
        keeper->PlayAnimation(animationCutscene);
    } else if (S::IsDRSCutscene()) {
        Run(SetWKForDRS());
    }
}
// Stops the animator while the wicketkeeper is placed, because the last clip would move the wicketkeeper away again.
Routine CWicketKeeperCutSceneState::SetWKForDRS() {
    const auto keeper = Keeper();
    if (!keeper || !keeper->m_Animator) co_return;
    {
        const AnimatorPause pause(keeper->m_Animator);
        co_await Seconds(0.05f);
        if (!keeper) co_return;
        keeper->Object().SetPosition({-0.32f, 0, 0});
        keeper->Object().SetRotation(FromEuler({0, 140, 0}));
        co_await Seconds(0.05f);
    }
    if (!keeper) co_return;
    keeper->m_Animator->SetTrigger("FL_DRS_Discussion_WK");
    keeper->m_Animator->SetBool("WK_DRS_DecisionTaken", false);
}

DESCRIBE(CWicketKeeperIdleState)
DESCRIBE(CWicketKeeperAlertState)
DESCRIBE(CWicketKeeperRunningState, m_RunningSpeed)
DESCRIBE(CWicketKeeperCollectMissBallState)
DESCRIBE(CWicketKeeperCollectFromFielderState)
DESCRIBE(CWicketKeeperAppealState)
DESCRIBE(CWicketKeeperWaitForThrowState)
DESCRIBE(CWicketKeeperRelaxIdleState)
DESCRIBE(CWicketKeeperCelebrationState)
DESCRIBE(CWicketKeeperCutSceneState)
