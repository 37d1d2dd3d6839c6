// Continues the match after a replay or a review.
#include "batting/CBatsman.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayer.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CHawkEye.h"
#include "match/CInGameStateEnums.h"
#include "match/ExecutionSteps.h"
#include "match/LegBeforeReview.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/UmpireSignals.h"
#include "platform/core/Random.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "presentation/Crowd.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/ScoringEnums.h"
#include "services/IronSourceMediationHelper.h"

namespace S = CGameSettings;
using Phase = CInGameState_StateEvents;
using Signal = CUmpireState_StateEvents;
using Wicket = CGameSettings_EWicketType;
using Step = CGameSettings::AfterBallStep;
using Decision = CGameSettings::UmpireDecision;

void CGameModuleHandler::ShowReplay() {
    S::AfterBall.Now = Step::Replayed;
    InGameChangeStateTo(Phase::BeforeResetForNextBall);
}
void CGameModuleHandler::AfterReplayCompleted() {
    // the third umpire's decision is announced once, after the replay
    if (S::AfterBall.About != Decision::RunOut) return ContinueAfterReplay();
    if (std::exchange(S::AfterBall.Now, Step::Done) != Step::Done) AnnounceThirdUmpireVerdict();
}
void CGameModuleHandler::ContinueAfterReplay() {
    EndTimersOfBall();
    IronSourceMediationHelper::Instance->HideBannerAd();
    if (S::AfterBall.Now == Step::Reviewed) {
        // Ends the replayed ball. If the user has skipped the replay, the ball would otherwise go on as a new one.
        AfterEveryBallBowlerRest();
        AfterEveryBall_BallRest();
        S::ReplayMode = false;
        return InGameChangeStateTo(Phase::DRSState);
    }
    S::ReplayMode = false;
    if (S::ReplayFor == EReplayFor::BOUNDARY) {
        if (S::MajorShot == "Six") S::m_EMajorShot = S::EMajorShot::SixHit;
        if (S::MajorShot == "Four") S::m_EMajorShot = S::EMajorShot::FourHit;
    }
    ShowCheerLeader(); // `ShowCheerLeader` also starts the next ball
}
void CGameModuleHandler::AnnounceThirdUmpireVerdict() {
    using Banner = CNewIngameEventPopups_eInGamePopUp;
    const auto ball = m_matchdata ? m_matchdata->GetLastBallData() : nullptr;
    const bool isOut = ball && ball->m_Wicket == Wicket::RUNOUT;
    // The replay is still on the screen, and the user may have skipped it. Both flags are off for a moment, so that
    // crowd, commentator and banner react to the decision as usual.
    const bool wasReplay = std::exchange(S::ReplayMode, false),
               wasSkipped = std::exchange(CGameFSM::S_FSM->SkipButtonPress, false);
    if (isOut)
        Crowd::CheerWicket();
    else if (CGameSoundManager::Instance)
        CGameSoundManager::Instance->PlayRandomBatterEntryCrowdCheer(false);
    Commentary::Say(isOut ? CGameSoundManager_CommentaryType::runout : CGameSoundManager_CommentaryType::notout);
    const CNewIngameEventPopups::IngamePopupDelegate
        hide = [](Banner) { VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::INGAME_EVENT_POPUPS_PAGE); },
        goOn =
            [self = Ref<CGameModuleHandler>(this)](Banner) {
                if (self && S::AfterBall.Now == Step::Done) self->ContinueAfterReplay();
            },
        goOnWithFreeHit = [self = Ref<CGameModuleHandler>(this), hide, goOn](Banner) {
            if (self && S::AfterBall.Now == Step::Done) EventPopupStep(Banner::FreeHit, hide, goOn).ExecuteStep();
        };
    // the ball is in the score already, so `m_bIsFreeHit` is about the next one
    const bool isFreeHitNext =
        S::m_bIsFreeHit && !MatchScoreManager()->isInningsCompleted() && !IsMatchOver(*MatchScoreManager());
    EventPopupStep(isOut ? Banner::RunOut : Banner::NotOut, hide, isFreeHitNext ? goOnWithFreeHit : goOn).ExecuteStep();
    S::ReplayMode = wasReplay;
    CGameFSM::S_FSM->SkipButtonPress = wasSkipped;
}
void CGameModuleHandler::ShowCheerLeader() {
    ResetGamePlayBall_ReplayState();
    ResetGamePlayBall();
}

static void ApplyReviewToScorecard(CMatchScoreManager& score, CBallDataVO& ball, bool isOut) {
    LegBeforeReview::ApplyReviewVerdictToScore(
        {*score.BattingSide(), *score.BowlingSide(), *score.m_CurrentOverData, score.m_WicketsInARowBeforeLastBall}, ball, isOut);
}
bool CGameModuleHandler::DoesAIReview(CBallDataVO& ball) {
    if (LegBeforeReview::WhoMayReview(ball) != LegBeforeReview::Reviewer::AI) return false;
    auto& isTaken = S::AfterBall.IsReviewTaken;
    if (!isTaken) isTaken = Random::Shared().Between(0, 2) == 1;
    return *isTaken;
}
bool CGameModuleHandler::DRSCompleted() {
    return S::AfterBall.Now == Step::Replayed && S::AfterBall.About == Decision::LegBefore;
}
bool CGameModuleHandler::IsFirstReplay() { return S::AfterBall.Now != Step::InPlay && !DRSCompleted(); }
int CGameModuleHandler::ReplayRemaining() { return S::AfterBall.Now == Step::Replayed; }
void CGameModuleHandler::ApplyAIReview(CBallDataVO& ball) {
    if (DoesAIReview(ball)) ApplyReviewToScorecard(*MatchScoreManager(), ball, CHawkEye::IsOut(ball));
}
// Stores the result of a review as soon as the review is taken, before it is shown. So closing the game in the meantime neither
// avoids the result nor loses it.
void CGameModuleHandler::SaveReviewVerdict() {
    const auto ball = m_matchdata ? m_matchdata->GetLastBallData() : nullptr;
    if (!ball || S::AfterBall.FoundOut) return;
    const auto score = MatchScoreManager();
    const Wicket called = ball->m_Wicket;
    const bool isOut = CHawkEye::IsOut(*ball);
    S::AfterBall.FoundOut = isOut;
    score->AddReviewedWicketsToProfile(isOut - IsWicket(called));
    score->SaveAsIfBallScored([&] { ApplyReviewToScorecard(*score, *ball, isOut); });
    ball->m_Wicket = called;
}
void CGameModuleHandler::AfterDRSCompleted(std::shared_ptr<CBallDataVO> ball, const std::string& verdict) {
    const auto score = MatchScoreManager();
    const bool isOut = verdict == "OUT", wasOut = ball->m_Wicket == Wicket::LBW;
    if (IsWicket(ball->m_Wicket) && !wasOut) { // the batsman is out in another way, so there is no leg-before decision to review
        if (!score->m_CurrentOverData->empty()) score->m_CurrentOverData->back() = "0";
        return AfterDRSCallback();
    }
    if (!S::AfterBall.FoundOut) score->AddReviewedWicketsToProfile(isOut - wasOut);
    ApplyReviewToScorecard(*score, *ball, isOut);
    if (isOut != wasOut && GetStriker()) GetStriker()->m_IsBatsmanOut = isOut;
    SaveMatchAfterBall(*this);
    UmpireAfterDRS(isOut ? Signal::Out : Signal::NotOut, [this](Signal given) { AfterDRS_Out(given); });
}
void CGameModuleHandler::UmpireAfterDRS(Signal signal, UmpireSignalFinishedCallback callback) {
    AfterDRSEvent = signal;
    CallBack = std::move(callback);
    UmpireModuleHandler()->UmpiresVisibility(true);
    if (CameraModuleHandler()) CameraModuleHandler()->SetCameraForUmpire();
    UmpireWalkieTalkieCompletedCallback(signal);
}
void CGameModuleHandler::UmpireWalkieTalkieCompletedCallback(Signal) {
    if (S::AfterBall.IsOut == (AfterDRSEvent == Signal::Out)) return UmpireAfterDRSFinalDecision();
    UmpireModuleHandler()->ChangeState(Signal::RevokeLastDecision,
                                       [this](Signal given) { UmpireRevokeLastDecisionCompletedCallback(given); });
    // called after `ChangeState`, which hides the skip button: this call shows it again
    if (CameraModuleHandler()) CameraModuleHandler()->SetCameraForUmpire();
}
void CGameModuleHandler::UmpireRevokeLastDecisionCompletedCallback(Signal) { UmpireAfterDRSFinalDecision(); }
void CGameModuleHandler::UmpireAfterDRSFinalDecision() {
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->PlayRandomAvailableLoudCrowdCheer(false);
    UmpireModuleHandler()->ChangeState(AfterDRSEvent, CallBack);
    if (CameraModuleHandler()) CameraModuleHandler()->SetCameraForUmpire();
}
void CGameModuleHandler::BattingTeamRefuseDRSCall() {} // does nothing, because the score already contains the wicket
