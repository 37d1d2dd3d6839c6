#include "scoring/CReplayState.h"
#include "bowling/BowlingMarker.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CBowlingStates.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Shot.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/UIManager.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match/SkipAhead.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/UmpireSignals.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/ReplayRecording.h"
#include "services/IronSourceMediationHelper.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;

namespace {
constexpr float MaxReplaySecondsBeyondRope = 1.5f;
constexpr float MaxReplayTime = 30; // seconds after which any replay ends
void Hide(Page page) { VQ_UIManager::Instance()->HidePage(page); }
} // namespace

void CReplayState::OnEnter() {
    CInGameState::OnEnter();
    const auto hub = CGameModuleHandler::Instance();
    lastballdata = hub->m_matchdata ? hub->m_matchdata->GetLastBallData() : nullptr;
    if (!lastballdata) return hub->ResetGamePlayBall();
    S::ReplayMode = true;
    if (m_stateEvent == StateEvents::ReplayState && CGameSoundManager::Instance)
        CGameSoundManager::Instance->PlayRandomPitchingUpCrowdCheerBG(false);
    if (IronSourceMediationHelper::Instance) IronSourceMediationHelper::Instance->ShowBannerAd("Loading_new_screen");
    S::CurrentBatsmanAnimation = lastballdata->BatsmanAnimation;
    for (const Page page : {Page::BATTING_CONTROL_PAGE, Page::BATTING_PRECISION_TIMER_PAGE, Page::PAUSE_BUTTON_PAGE,
                            CurrentMode().ScoreDisplayPage})
        Hide(page);
    GameplayManager::Instance()->isBowlerBowlling = false;
    if (S::IsPlayerBatting && !CurrentMode().IsPractice) hub->BowlingModuleHandler()->TestFieldingChangeForAI(false);
    ReplayRecording::BeginReplay();
    PrepareForNextDelivery();
    hub->UmpireModuleHandler()->ChangeState(CUmpireState_StateEvents::Alert);
    const auto cameras = hub->CameraModuleHandler();
    Invoke(&CReplayState::AddSkipPage, 0.5f);
    Invoke(&CReplayState::StartRunUp, 0.1f); // delayed a little, until all players stand in their positions
    if (IsLegBeforeReview()) {
        if (cameras) cameras->SetCameraForDRS();
        return;
    }
    if (cameras) cameras->SetCameraForReplay();
    VQ_UIManager::Instance()->HideAllpages();
    ShowActionReplayLabel(true);
}
bool CReplayState::IsLegBeforeReview() const { return S::IsDRSReplay(); }
void CReplayState::AddSkipPage() { CGameFSM::S_FSM->AddSkipPage(); }
void CReplayState::ShowActionReplayLabel(bool isShown) {
    const auto shared = UIManager::Instance();
    if (shared && shared->actionReplayText) shared->actionReplayText->Object().SetActive(isShown);
}

void CReplayState::PrepareForNextDelivery() {
    starttime = SecondsBeyondRope = 0;
    playShot = true;
    const auto hub = CGameModuleHandler::Instance();
    hub->LoadBattingAttributesIfTweaked();
    hub->OnBatsmanReadyEvent();
    const auto& marker = GameplayManager::Instance()->NewBowlingMarker;
    if (const auto& place = lastballdata->m_bouncePos; marker && place)
        marker->Object().SetPosition({place->m_Position_X, place->m_Position_Y, place->m_Position_Z});
}
// The run-up plays faster behind a transition, so that the visible replay begins shortly before the ball is released.
void CReplayState::StartRunUp() {
    const auto hub = CGameModuleHandler::Instance();
    hub->CancelInvoke_StartBowling();
    hub->StartBowling();
    if (const auto bowler = CBowlingFSM::Instance())
        if (const auto runUp = bowler->m_currentState.As<CBowlerBowlingState>()) runUp->SkipWaiting();
    if (IsLegBeforeReview()) return; // the review's camera needs the run-up at normal speed
    TimeScaleBeforeRunUp = Time::Scale();
    IsRunUpSpedUp = true;
}
void CReplayState::SpeedUpRunUp() {
    // The run-up plays `Fast` times as fast, up to the part `ShownFrom` of the bowler's animation. The ball is released at two
    // thirds of the animation.
    constexpr float Fast = 8, ShownFrom = 0.42f;
    const auto hub = CGameModuleHandler::Instance();
    const auto bowler = hub->BowlingModuleHandler()->Bowler();
    const auto animator = bowler ? bowler->m_Animator : Ref<Animator>();
    const auto* action = animator ? animator->State() : nullptr;
    const bool runs = action && action->Name.starts_with("Bowl ");
    if ((runs && animator->Progress() >= ShownFrom) || !hub->BallModuleHandler()->CheckIfBallInBowlersHand()) {
        IsRunUpSpedUp = false;
        return Time::SetScale(TimeScaleBeforeRunUp);
    }
    if (runs) Time::SetScale(Fast);
}
// In the user's innings the ball's position decides, because the seconds before the shot can differ from the recorded ones.
bool CReplayState::IsShotDue() const {
    if (!S::IsPlayerBatting) return starttime >= lastballdata->m_fShotTime;
    const auto hub = CGameModuleHandler::Instance();
    const auto ball = hub->BallModuleHandler()->Ball();
    if (!ball || !hub->BallModuleHandler()->IsBallInBowlingState()) return false;
    return ball->Object().Position().z >=
           hub->BowlingModuleHandler()->GetBallPointInTrajectoryForTime(lastballdata->batsamn_ballTime).m_position.z;
}
void CReplayState::GameUpdate(float a_fDeltaTime) {
    CInGameState::GameUpdate(a_fDeltaTime);
    if (!lastballdata) return;
    // The third umpire's verdict is shown at normal speed, even if the user has skipped a fast or slow part of the replay.
    if (S::AfterBall.Now == S::AfterBallStep::Done)
        Time::SetScale(1);
    else if (IsRunUpSpedUp)
        SpeedUpRunUp();
    starttime += a_fDeltaTime;
    if (playShot && IsShotDue()) {
        playShot = false;
        PlayShot();
    }
    const auto ball = CGameModuleHandler::Instance()->BallModuleHandler()->Ball();
    if (!playShot && ball && glm::length(ball->Object().Position()) > S::m_BoundaryCheck) SecondsBeyondRope += a_fDeltaTime;
    // At these time limits the replay ends in any case, because the replayed fielders may never end it.
    if (starttime < MaxReplayTime && SecondsBeyondRope < MaxReplaySecondsBeyondRope) return;
    starttime = SecondsBeyondRope = 0;
    CGameModuleHandler::Instance()->AfterReplayCompleted();
}
void CReplayState::PlayShot() {
    const auto hub = CGameModuleHandler::Instance();
    if (hub->BallModuleHandler()->CheckIfBallInBowlersHand()) return;
    if (S::IsPlayerBatting && lastballdata->batsamn_ballTime <= 0) return; // the user played no stroke
    const auto& way = lastballdata->m_vecDirection;
    hub->SetGroundShot(lastballdata->m_ShotType == S::EShotType::Grounded);
    hub->OnShotTappedForBatting(way ? Vec3(way->m_Position_X, way->m_Position_Y, way->m_Position_Z) : Vec3(0), Vec3(0), true);
}
void CReplayState::OnExit() {
    CInGameState::OnExit();
    CancelInvoke(&CReplayState::AddSkipPage);
    CancelInvoke(&CReplayState::StartRunUp);
    ReplayRecording::EndReplay();
    IsRunUpSpedUp = false;
    Time::SetScale(1);
    CGameModuleHandler::Instance()->CancelInvoke_StartBowling();
    Hide(Page::SKIP_PAGE);
    ShowActionReplayLabel(false);
    GameplayManager::Instance()->EnableBowlingMarker(false);
}

void CDRSRunoutState::OnEnter() {
    CReplayState::OnEnter();
    if (lastballdata && !SkipAhead::IsSkippingFollowingScenes()) VQ_UIManager::Instance()->ShowPage(Page::SKIP_PAGE);
}
void CDRSRunoutState::PlayShot() {
    CReplayState::PlayShot();
    VQ_UIManager::Instance()->ShowPage(Page::RUNNING_CONTROL_PAGE); // the recorded runs are replayed through this page
}
void CDRSRunoutState::OnExit() {
    CReplayState::OnExit();
    Hide(Page::RUNNING_CONTROL_PAGE);
}
void CReplayState::Initialize() { m_stateEvent = StateEvents::ReplayState; }
void CDRSRunoutState::Initialize() { m_stateEvent = StateEvents::DRSRunoutState; }

DESCRIBE(CReplayState)
DESCRIBE(CDRSRunoutState)
