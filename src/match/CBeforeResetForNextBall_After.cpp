// What follows the presentation of a ball: a cut-scene, then a replay, a review or the next ball.
#include "batting/CBatsman.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/ModeInfo.h"
#include "match/CBeforeResetForNextBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/LegBeforeReview.h"
#include "match/SkipAhead.h"
#include "officials/CCinematicCutsceneState.h"
#include "officials/CFadeEffect.h"
#include "officials/UmpireStates.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/ScoringEnums.h"

namespace S = CGameSettings;
using Wicket = CGameSettings_EWicketType;
using Step = CGameSettings::AfterBallStep;
using Decision = CGameSettings::UmpireDecision;

// The cut-scene is another state of the match, but this routine goes on while it is shown.
Routine CBeforeResetForNextBall::ExecuteCutSceneState() {
    const auto& game = *CGameFSM::S_FSM;
    const auto hub = CGameModuleHandler::Instance();
    // waits until the ball is in the score; a dead ball never enters it
    if (game.IsMultiplayerOnlineGame() && S::m_EBallType != S::EBallType::DEAD_BALL)
        co_await Until([&game] { return game.MatchScoreManager->m_NewBallDataAdded; });
    S::CutSceneStateExecuted = false;
    hub->InGameChangeStateTo(StateEvents::CCutSceneState);
    co_await Until([] { return S::CutSceneStateExecuted; });
    if (S::m_userPlayedTutorial && !CurrentMode().IsPractice) {
        hub->InGameChangeStateTo(StateEvents::CinematicCutsceneState);
        if (const auto scene = m_fsm->GetCurrentState<CCinematicCutsceneState>())
            co_await Until([scene] { return !scene || scene->IsCinematicStopped; });
    }
    if (S::m_userPlayedTutorial)
        ShowReplay();
    else
        hub->ResetGamePlayBall();
}

void CBeforeResetForNextBall::StartReplay(EReplayFor what) {
    const auto hub = CGameModuleHandler::Instance();
    const auto phase = what == EReplayFor::RUNOUT ? StateEvents::DRSRunoutState : StateEvents::ReplayState;
    auto& step = S::AfterBall.Now;
    // Skipping leaves out replays, but not those that show a review or a decision of the third umpire.
    const bool isSkipped =
        SkipAhead::IsSkippingFollowingScenes() && step != Step::Reviewed && S::AfterBall.About != Decision::RunOut;
    if (isSkipped || !m_fsm->GetStateByTransitionEvent(phase)) return hub->ResetGamePlayBall();
    if (step != Step::Reviewed) step = Step::Replayed;
    S::ReplayFor = what;
    hub->StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    hub->NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    hub->InGameChangeStateTo(phase);
}
void CBeforeResetForNextBall::StartLegBeforeReview(bool isOut) {
    const auto hub = CGameModuleHandler::Instance();
    if (S::AfterBall.Now == Step::Reviewed || S::AfterBall.Now == Step::Replayed) return StartReplay(EReplayFor::LBW);
    if (!m_fsm->GetStateByTransitionEvent(StateEvents::DRSState)) return hub->ResetGamePlayBall();
    S::ReplayFor = EReplayFor::LBW;
    hub->StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    hub->NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    if (LegBeforeReview::WhoMayReview(*hub->m_matchdata->GetLastBallData()) == LegBeforeReview::Reviewer::Nobody)
        return hub->ResetGamePlayBall();
    S::AfterBall.Now = Step::Offered;
    S::AfterBall.About = Decision::LegBefore;
    S::AfterBall.IsOut = isOut;
    hub->InGameChangeStateTo(StateEvents::DRSState);
}

void CBeforeResetForNextBall::ShowReplay() {
    if (S::ReplayMode) return;
    const auto hub = CGameModuleHandler::Instance();
    if (CurrentMode().IsPractice) {
        const auto goOn = [hub] {
            if (!hub) return;
            hub->ResetGamePlayBall_ReplayState();
            hub->ResetGamePlayBall();
        };
        return CFadeEffect::Instance ? CFadeEffect::Instance->ChangeWhileDark(goOn) : goOn();
    }
    hub->ResetGamePlayBall_ReplayState();
    const auto ball = hub->m_matchdata ? hub->m_matchdata->GetLastBallData() : nullptr;
    if (!ball || S::IsLastBallStateDeadBall) {
        hub->ResetGamePlayBall();
        S::Islastballcancelled = true;
        S::IsLastBallStateDeadBall = false;
        return;
    }
    if (CurrentMode().IsOnline) return hub->ResetGamePlayBall();

    const bool isLegal = ball->m_BallType == S::EBallType::NORMAL_BALL,
               isBoundary = ball->m_BoundaryRunType != QB::BOUNDARY_RUN_TYPE::NONE;
    if (isLegal && isBoundary) return StartReplay(EReplayFor::BOUNDARY);
    switch (ball->m_Wicket) {
    case Wicket::RUNOUT: return StartReplay(EReplayFor::RUNOUT);
    case Wicket::STUMPING: return StartReplay(EReplayFor::STUMPING);
    case Wicket::CATCH:
        if (isLegal) return StartReplay(EReplayFor::CATCHOUT);
        break;
    case Wicket::BOWLED:
    case Wicket::HIT_WICKET:
        if (isLegal) return StartReplay(EReplayFor::BOWLED);
        break;
    case Wicket::LBW:
        if (isLegal) return StartLegBeforeReview(true);
        break;
    case Wicket::UMPIRE_NOT_OUT:
        if (!isLegal) break;
        return S::AfterBall.About == Decision::RunOut ? StartReplay(EReplayFor::RUNOUT) : StartLegBeforeReview(false);
    case Wicket::NOT_OUT: break;
    }
    if (isBoundary) return StartReplay(EReplayFor::BOUNDARY);
    hub->ResetGamePlayBall();
}

Routine CBeforeResetForNextBall::RunThirdUmpireReview() {
    S::AfterBall.Now = Step::Referred;
    if (const auto umpires = CUmpireFSM::Instance())
        if (const auto referral = umpires->GetCurrentState<CUmpireThirdUmpireState>()) co_await referral->ScanScenario();
    const bool isOut = S::AfterBall.IsOut && S::OutBatsman;
    S::WicketType = isOut ? Wicket::RUNOUT : Wicket::UMPIRE_NOT_OUT;
    if (isOut) S::OutBatsman->m_IsBatsmanOut = true;
    S::AfterBall.Now = Step::Booked;
    if (!S::ReplayMode) RecordBallAndSaveMatch();
    ShowReplay();
}
