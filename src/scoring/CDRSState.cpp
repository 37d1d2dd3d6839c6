#include "scoring/CDRSState.h"
#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Innings.h"
#include "fielding/CFielder.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CBeforeResetForNextBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CHawkEye.h"
#include "match/CHawkEyeState.h"
#include "match/CInGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "officials/CCameraDRSState.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CUmpireFSM.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/UmpireSignals.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/DRSPages.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;
using Batsman = CBatsmanState_StateEvents;

namespace {
// Seconds after which the match goes on, even if an animation clip never ends.
constexpr float ReviewDiscussionTimeout = 4, ReviewBallPathTimeout = 24;
Ref<CGameModuleHandler> Hub() { return CGameModuleHandler::Instance(); }
template <class T> void SetSpeed(const T& person, float speed) {
    if (person && person->m_Animator) person->m_Animator->Speed = speed;
}
// Sets the speed of the animation clips of the players who discuss the review; 0 stops the clips.
void SetDiscussingPlayersAnimationSpeed(float speed) {
    if (S::IsDRSPromptForBattingSide) {
        SetSpeed(Hub()->GetStriker(), speed);
        SetSpeed(Hub()->GetNonStriker(), speed);
        return;
    }
    SetSpeed(S::DRSDiscussingFielder, speed);
    SetSpeed(Hub()->BowlingModuleHandler()->Bowler(), speed);
    SetSpeed(Hub()->WicketKeeperModuleHandler()->m_WicketKeeperInstance, speed);
}
} // namespace

Ref<CDRSState> CDRSState::Instance() {
    const auto phases = CInGameFSM::InGameFSM();
    return phases ? phases->GetStateByTransitionEvent<CDRSState>(StateEvents::DRSState) : Ref<CDRSState>();
}

void CDRSState::OnEnter() {
    CInGameState::OnEnter();
    DRSDecisionMade = IsReviewPhaseOver = EnableLineDetection = HawkeyeStated = mHawkeyeCamera = false;
    if (!S::IsDRSReplay()) return AskWhetherToReview();
    S::AfterBall.Now = S::AfterBallStep::Done;
    ShowLineDetection();
}
void CDRSState::AskWhetherToReview() {
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    const auto &user = *score.m_UserMatchData, &other = *score.m_OpponentMatchData;
    const auto pages = VQ_UIManager::Instance();
    pages->HidePage(Page::PAUSE_BUTTON_PAGE); // the countdown for the answer cannot be paused
    if (const auto prompt = pages->GetPage<CDRSPopup>(Page::DRS_POPUP)) {
        prompt->OnDRS_SetText(user.m_TeamName, S::IsPlayerBatting ? user.BattingReview : user.BowlingReview, other.m_TeamName,
                              S::IsPlayerBatting ? other.BowlingReview : other.BattingReview);
        prompt->RunTimer();
        pages->ShowPage(Page::DRS_POPUP);
    } else {
        S::AfterBall.IsReviewTaken = false;
        Invoke(&CDRSState::AnimEventOnDRSActionComplete, ReviewDiscussionTimeout);
    }
    Hub()->UmpireModuleHandler()->ChangeState(CUmpireState_StateEvents::Alert);
    if (S::IsDRSPromptForBattingSide)
        PlayBattingSideCutscene();
    else
        PlayBowlingSideCutscene();
}
void CDRSState::PlayBattingSideCutscene() {
    Hub()->FieldingChangeStateTo(CFieldingState_StateEvents::FielderCutSceneState);
    Hub()->StrikerChangeStateTo(Batsman::StrikerCutSceneState);
    Hub()->NonStrikerChangeStateTo(Batsman::StrikerCutSceneState);
    if (const auto cameras = Hub()->CameraModuleHandler()) cameras->SetCameraForCutScene();
}
void CDRSState::PlayBowlingSideCutscene() {
    Hub()->FieldingChangeStateTo(CFieldingState_StateEvents::FielderCutSceneState);
    Hub()->BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlerCutSceneState);
    Hub()->WicketKeeperModuleHandler()->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperCutSceneState);
    if (const auto cameras = Hub()->CameraModuleHandler()) cameras->SetCameraForCutScene();
}

void CDRSState::AnimEventWaitForDRSInput() {
    const auto prompt = VQ_UIManager::Instance()->GetPage<CDRSPopup>(Page::DRS_POPUP);
    if (!m_fsm->IsCurrentState(m_stateEvent) || !prompt || EnableLineDetection) return;
    SetDiscussingPlayersAnimationSpeed(0);
    if (prompt->IsInputReceived) OnReviewAnswered();
}
void CDRSState::OnReviewAnswered() {
    SetDiscussingPlayersAnimationSpeed(1);
    if (S::IsDRSPromptForBattingSide) {
        if (const auto striker = Hub()->GetStriker(); striker && striker->m_Animator)
            striker->m_Animator->SetBool("BT_DRS_Call", S::TakeDRS());
        if (const auto other = Hub()->GetNonStriker(); other && other->m_Animator) other->m_Animator->SetTrigger("BT_DRS_Call");
    } else if (const auto bowler = Hub()->BowlingModuleHandler()->Bowler(); bowler && bowler->m_Animator) {
        bowler->m_Animator->SetBool("FL_Take_DRS", S::TakeDRS());
    }
    CancelInvoke(&CDRSState::AnimEventOnDRSActionComplete);
    Invoke(&CDRSState::AnimEventOnDRSActionComplete, ReviewDiscussionTimeout);
}
// Each player's clip sends this event. Only the first one counts.
void CDRSState::AnimEventOnDRSActionComplete() {
    const auto prompt = VQ_UIManager::Instance()->GetPage<CDRSPopup>(Page::DRS_POPUP);
    if (!m_fsm->IsCurrentState(m_stateEvent) || EnableLineDetection || (prompt && !prompt->IsInputReceived) ||
        std::exchange(IsReviewPhaseOver, true))
        return;
    DRSDecisionMade = true; // in case no animation clip has called `AnimEventOnDRSDecisionMade`
    CancelInvoke(&CDRSState::AnimEventOnDRSActionComplete);
    if (!S::TakeDRS()) return GameplayManager::Instance()->ShowReplay();
    if (const auto cameras = Hub()->CameraModuleHandler()) cameras->SetCameraForUmpire();
    Hub()->UmpireModuleHandler()->ChangeState(CUmpireState_StateEvents::ThirdUmpire,
                                              [self = Ref(this)](CUmpireState_StateEvents) {
                                                  if (self) self->ShowReplay();
                                              });
}
void CDRSState::ShowReplay() {
    S::AfterBall.Now = S::AfterBallStep::Reviewed;
    Hub()->InGameModuleHandler()->BeforeResetForNextBallstate()->ShowReplay();
}

void CDRSState::ShowLineDetection() {
    EnableLineDetection = true;
    SecondsInReviewPhase = 0;
    const auto balls = Hub()->BallModuleHandler();
    balls->Reparent();
    CHawkEyeState::SetPlayersVisible(false);
    Hub()->UmpireModuleHandler()->UmpiresVisibility(false);
    const auto reviewed = Hub()->m_matchdata->GetLastBallData();
    if (m_Crease) {
        m_CreaseObj = Instantiate(*m_Crease);
        m_CreaseObj->SetActive(true);
    }
    const auto pages = VQ_UIManager::Instance();
    pages->ShowPage(Page::DRS_InfoPage);
    if (const auto page = pages->GetPage<CDRSInfoPage>(Page::DRS_InfoPage)) page->lastballdata = reviewed;
    const auto ball = Instantiate(*m_Ball);
    ball->Name = "DRSBall_0";
    ball->SetActive(true);
    HawkeyeBall = ball->Get<CHawkEye>();
    HawkeyeBall->Init(ball, *reviewed);
    if (const auto cameras = Hub()->CameraModuleHandler()) cameras->SetCameraForDRS();
    for (const Page page : {Page::INGAME_SCORE_HUD_PAGE, Page::PAUSE_BUTTON_PAGE, Page::PAUSE_PAGE}) pages->HidePage(page);
    Hub()->UmpireModuleHandler()->ChangeState(CUmpireState_StateEvents::Alert);
}
void CDRSState::GameUpdate(float a_fDeltaTime) {
    CInGameState::GameUpdate(a_fDeltaTime);
    if (!EnableLineDetection || !HawkeyeBall) return;
    if (!std::exchange(HawkeyeStated, true)) CHawkEyeState::StartHawkeye(HawkeyeBall);
    if (HawkeyeBall->m_Hawkeyestate == CHawkEye::Hawkeyestate::Completed && !mHawkeyeCamera) {
        const auto cameras = Hub()->CameraModuleHandler();
        const auto view = cameras && cameras->m_CameraFSM ? cameras->m_CameraFSM->GetCurrentState().As<CCameraDRSState>()
                                                          : Ref<CCameraDRSState>();
        if (view) view->SwitchToHawkeyeMode();
        mHawkeyeCamera = true;
    }
    SecondsInReviewPhase += a_fDeltaTime;
    const auto page = VQ_UIManager::Instance()->GetPagebyID(Page::DRS_InfoPage);
    // The seconds start again from 0 when the page is closed, to limit the time for the umpire's signal.
    if (!(page && page->Active) && !std::exchange(IsReviewPhaseOver, true)) SecondsInReviewPhase = 0;
    if (SecondsInReviewPhase < ReviewBallPathTimeout) return;
    SecondsInReviewPhase = 0;
    if (IsReviewPhaseOver)
        Hub()->ResetGamePlayBall();
    else
        OnSkip();
}
void CDRSState::OnSkip() {
    const auto page = VQ_UIManager::Instance()->GetPage<CDRSInfoPage>(Page::DRS_InfoPage);
    if (EnableLineDetection && page && page->Active) return page->SkipButtonClick();
    const auto umpire = CUmpireFSM::Instance() ? CUmpireFSM::Instance()->m_currentState : Ref<CUmpireState>();
    if (IsReviewPhaseOver && umpire && umpire->m_stateEvent != CUmpireState_StateEvents::Alert)
        Hub()->UmpireModuleHandler()->AnimationCompleted(umpire->m_stateEvent); // a skip also ends the umpire's signal
}
void CDRSState::OnExit() {
    CInGameState::OnExit();
    CancelInvoke(&CDRSState::AnimEventOnDRSActionComplete);
    SetDiscussingPlayersAnimationSpeed(1);
    const auto pages = VQ_UIManager::Instance();
    for (const Page page : {Page::DRS_POPUP, Page::DRS_InfoPage, Page::SKIP_PAGE}) pages->HidePage(page);
    if (!std::exchange(EnableLineDetection, false)) return;
    if (S::m_userPlayedTutorial) pages->ShowPage(Page::INGAME_SCORE_HUD_PAGE);
    CHawkEyeState::SetPlayersVisible(true);
    CHawkEyeState::ResetKeeperAndBowler();
    Hub()->UmpireModuleHandler()->UmpiresVisibility(true);
    if (HawkeyeBall) Destroy(&HawkeyeBall->Object());
    if (m_CreaseObj) Destroy(m_CreaseObj);
}
void CDRSState::Initialize() { m_stateEvent = StateEvents::DRSState; }

DESCRIBE(CDRSState, m_Ball, m_Crease)
