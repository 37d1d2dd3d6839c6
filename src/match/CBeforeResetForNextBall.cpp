// Determines what happened on a ball, and records the ball in the score.
#include "match/CBeforeResetForNextBall.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "batting/StrokeNote.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/LiveChallengeManager.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "modes/CGameAssistModuleHandler.h"
#include "multiplayer/CRPCManager.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/services/Relay.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/CHashId.h"
#include "presentation/Commentary.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchScoreManager.h"

namespace S = CGameSettings;
using Ball = CBeforeResetForNextBall::eBeforeBallState;
using Wicket = CGameSettings_EWicketType;
using Step = CGameSettings::AfterBallStep;
using Decision = CGameSettings::UmpireDecision;

DESCRIBE_ENUM(CBeforeResetForNextBall::eBeforeBallState, None, Normal, WideBall, WideBallWithFreeHit, WideBallWithFreeHitBye,
              WideBallWithFourHitFreeHit, WideBallWithRunOut, WideBallWithFour, NoBall, DeadBall, DeadBallWithFreeHit, OneRun,
              TwoRun, ThreeRun, FourHit, SixHit, NoBallWithFourFreeHit, NoBallWithFourFreeHitBye, NoBallWithSixWithFreeHit,
              NoBallWithRunOutFreeHit, NoBallWithCaught, WicketLBW, WicketCaught, WicketBowled, WicketNotOut, WicketStumping,
              WicketRunOut, NetsNormal, NetsDead, NetsNoBall, NetsWideBall, NormalBallByeRun, WideBallByeRun, NoBallByeRun,
              WideBallWithStumping, WideBallWithStumpingHatrick, WicketLBWHatrick, WicketCaughtHatrick, WicketBowledHatrick,
              WicketStumpingHatrick, ThirdUmpire)
DESCRIBE(CBeforeResetForNextBall::UmprireCameraSwitchBallStates, m_BallState, m_CameraSwitchProbability)
DESCRIBE(CBeforeResetForNextBall, m_UmprireCameraSwitchBallStates)

void CBeforeResetForNextBall::Initialize() {
    m_stateEvent = StateEvents::BeforeResetForNextBall;
    Run(RegisterBallOutcomeHandler());
}

void CBeforeResetForNextBall::OnEnter() {
    CInGameState::OnEnter();
    const auto hub = CGameModuleHandler::Instance();
    const auto& game = *CGameFSM::S_FSM;
    if (const auto coach = hub->GameAssistModuleHandler(); coach && coach->CanAssist())
        coach->ChangeStateTo(CGameAssistState_StateEvents::AssistNone);
    if (game.PauseGame) VQ_UIManager::Instance()->ShowPage(VQ_UIPage_EUIPageId::PAUSE_PAGE);
    hub->setBeforeResetForNextBall(this);
    S::m_canBatsmenRun = false;
    // The previous state alone does not tell whether a pause has interrupted this state: it is `PauseState`, too, if the user
    // paused in the frame in which the ball ended.
    const auto before = m_fsm->m_previousInGameState;
    auto& step = S::AfterBall.Now;
    m_IsPhaseReenteredAfterPause =
        (step == Step::Shown || step == Step::Referred) && before && before->m_stateEvent == StateEvents::PauseState;
    if (!m_IsPhaseReenteredAfterPause) game.MatchScoreManager->GameEventTesting();
    // This state is also entered after a declined review. By then the ball has been presented, and the score contains it.
    if (step == Step::Replayed) {
        if (S::m_userPlayedTutorial) {
            S::Islastballcancelled = false;
            ShowReplay();
        } else {
            hub->ResetGamePlayBall();
        }
        return;
    }
    step = Step::Shown;
    m_IsBeforeInResetForNextBallState = true;
    if (game.IsMultiplayerPeerGame()) return; // waits for the outcome that the master's device sends
    if (game.IsMultiplayerOnlineGame())
        CRPCManager::Send("RPC_SetBallStateForMultiplayer", RelayTarget::Others, S::m_EBallType, S::m_EMajorShot, S::WicketType,
                          S::TempWicketType, static_cast<int>(S::ScoreScored), S::m_bIsFreeHit, S::m_GotHatRick);
    PresentBallOutcome();
}
void CBeforeResetForNextBall::PresentBallOutcome() {
    DecideTheBallType();
    StrokeNote::ShowReasonIfFailed();
    // nobody knows yet whether the batsman is out, so the stroke explains nothing
    if (m_BallState == Ball::ThirdUmpire && StrokeNote::Instance) StrokeNote::Instance->Hide();
    SetSequenceToExecute();
    SaveMatchBeforePresentation();
    OnSkipPressed(); // the master's device may send another outcome while this device still presents the last one
    StartExecutionReference = Run(StartExecution());
}
void CBeforeResetForNextBall::SaveMatchBeforePresentation() {
    if (S::ReplayMode || S::m_EBallType == S::EBallType::DEAD_BALL || !IsMatchSavedAfterEachBall()) return;
    const auto& game = *CGameFSM::S_FSM;
    const bool isReferred = m_BallState == Ball::ThirdUmpire;
    // While the batsmen still run, the ball is not saved. If the user closes the game now, the ball is bowled again, because the
    // unfinished run would be lost.
    if (S::m_bBatsmanRunningStarted && !isReferred && !IsWicket(S::WicketType) && game.ShouldCountCompletedRun()) return;
    game.MatchScoreManager->SaveUnbookedBall(isReferred && S::AfterBall.IsOut ? S::OutBatsman : Ref<CBatsman>());
}
Routine CBeforeResetForNextBall::RegisterBallOutcomeHandler() {
    co_await Until([] { return static_cast<bool>(CRPCManager::Instance); });
    CRPCManager::Instance->RegisterCallBackForRPC("RPC_SetBallStateForMultiplayer", [this](const std::vector<RelayValue>& facts) {
        if (!ApplyReceivedBallOutcome(facts)) return DebugUtils::Error("The other device's ball cannot be read");
        Run(PresentOutcomeWhenBallIsOver(facts));
    });
}
bool CBeforeResetForNextBall::ApplyReceivedBallOutcome(const std::vector<RelayValue>& facts) {
    int runs = 0;
    if (!RelayFields::ReadAll(facts, S::m_EBallType, S::m_EMajorShot, S::WicketType, S::TempWicketType, runs, S::m_bIsFreeHit,
                              S::m_GotHatRick))
        return false;
    S::ScoreScored = static_cast<int16_t>(std::clamp(runs, 0, 7));
    return true;
}
bool CBeforeResetForNextBall::MarkBallOverOnThisDevice() {
    m_IsBallOverOnThisDevice = true;
    return m_HasReceivedBallOutcome;
}
Routine CBeforeResetForNextBall::PresentOutcomeWhenBallIsOver(std::vector<RelayValue> facts) {
    m_HasReceivedBallOutcome = true;
    // if the fielders on this device are still busy after 1.5 seconds, the ball ends all the same
    const double late = Time::Now() + 1.5;
    co_await Until([late] { return m_IsBallOverOnThisDevice || Time::Now() > late; });
    if (!m_IsBeforeInResetForNextBallState) CGameModuleHandler::Instance()->SetGameReadyForReset(false);
    co_await Until([this] { return m_IsBeforeInResetForNextBallState; });
    m_HasReceivedBallOutcome = m_IsBallOverOnThisDevice = false;
    ApplyReceivedBallOutcome(facts); // read again, because this device may have judged the ball differently in the meantime
    PresentBallOutcome();
}

namespace {
Ball OutcomeOfWicket(Wicket wicket, bool isHattrick) {
    switch (wicket) {
    case Wicket::CATCH: return isHattrick ? Ball::WicketCaughtHatrick : Ball::WicketCaught;
    case Wicket::BOWLED: return isHattrick ? Ball::WicketBowledHatrick : Ball::WicketBowled;
    case Wicket::STUMPING: return isHattrick ? Ball::WicketStumpingHatrick : Ball::WicketStumping;
    case Wicket::LBW: return isHattrick ? Ball::WicketLBWHatrick : Ball::WicketLBW;
    case Wicket::RUNOUT: return Ball::WicketRunOut;
    case Wicket::UMPIRE_NOT_OUT: return Ball::WicketNotOut;
    default: return Ball::None;
    }
}
Ball ClassifyLegalBall() {
    if (S::m_EMajorShot == S::EMajorShot::FourHit) return Ball::FourHit;
    if (S::m_EMajorShot == S::EMajorShot::SixHit) return Ball::SixHit;
    const Wicket wicket = S::m_bIsFreeHit ? S::TempWicketType : S::WicketType;
    Ball ball = OutcomeOfWicket(wicket, S::m_GotHatRick && !S::m_bIsFreeHit);
    // a free hit saves the batsman from every dismissal but a run out
    if (S::m_bIsFreeHit && ball != Ball::None && ball != Ball::WicketRunOut) ball = Ball::WicketNotOut;
    if (ball != Ball::None) return ball;
    return S::m_bBallHit || S::ScoreScored == 0 ? Ball::Normal : Ball::NormalBallByeRun;
}
Ball ClassifyWide() {
    const bool isFour = S::m_EMajorShot == S::EMajorShot::FourHit, hasRuns = S::ScoreScored > 0;
    if (S::m_bIsFreeHit)
        return isFour ? Ball::WideBallWithFourHitFreeHit : hasRuns ? Ball::WideBallWithFreeHitBye : Ball::WideBallWithFreeHit;
    if (S::WicketType == Wicket::RUNOUT) return Ball::WideBallWithRunOut;
    if (isFour) return Ball::WideBallWithFour;
    if (hasRuns) return Ball::WideBallByeRun;
    if (S::WicketType != Wicket::STUMPING) return Ball::WideBall;
    return S::m_GotHatRick ? Ball::WideBallWithStumpingHatrick : Ball::WideBallWithStumping;
}
Ball ClassifyNoBall() {
    if (S::m_EMajorShot == S::EMajorShot::FourHit)
        return S::m_bBallHit ? Ball::NoBallWithFourFreeHit : Ball::NoBallWithFourFreeHitBye;
    if (S::m_EMajorShot == S::EMajorShot::SixHit) return Ball::NoBallWithSixWithFreeHit;
    if (S::TempWicketType == Wicket::CATCH || S::TempWicketType == Wicket::BOWLED) return Ball::NoBallWithCaught;
    if (S::TempWicketType == Wicket::RUNOUT) return Ball::NoBallWithRunOutFreeHit;
    return S::ScoreScored > 0 && !S::m_bBallHit ? Ball::NoBallByeRun : Ball::NoBall;
}
} // namespace

void CBeforeResetForNextBall::DecideTheBallType() {
    if (S::AfterBall.About == Decision::RunOut) {
        m_BallState = Ball::ThirdUmpire;
        if (!m_IsPhaseReenteredAfterPause) Commentary::Say(CGameSoundManager_CommentaryType::runOutAppeal);
        if (const auto sounds = CGameSoundManager::Instance)
            // a noise of the crowd, softer than the applause that follows the appeal
            sounds->PlaySound(CSFX_Type::CROWD_19);
        return;
    }
    const bool isNets = CurrentMode().IsPractice;
    switch (S::m_EBallType) {
    case S::EBallType::NORMAL_BALL: m_BallState = isNets ? Ball::NetsNormal : ClassifyLegalBall(); break;
    case S::EBallType::WIDE_BALL: m_BallState = isNets ? Ball::NetsWideBall : ClassifyWide(); break;
    case S::EBallType::NO_BALL: m_BallState = isNets ? Ball::NetsNoBall : ClassifyNoBall(); break;
    case S::EBallType::DEAD_BALL:
        m_BallState = isNets ? Ball::NetsDead : S::m_bIsFreeHit ? Ball::DeadBallWithFreeHit : Ball::DeadBall;
        break;
    default:
        DebugUtils::Log("CGameSettings.m_EBallType = " + std::to_string(static_cast<int>(S::m_EBallType)) +
                        " BALL STATE : " + NameOf(m_BallState));
    }
}

bool CBeforeResetForNextBall::CheckGameEnd(int runs) { return WouldWinMatch(runs); }

void CBeforeResetForNextBall::CheckForCameraSwitch() {
    const auto found =
        std::ranges::find(m_UmprireCameraSwitchBallStates, m_BallState, &UmprireCameraSwitchBallStates::m_BallState);
    const int drawn = Random::Shared().Between(0, 101);
    S::m_SwitchCameraToUmpire = CGameFSM::S_FSM->IsMultiplayerGame() ||
                                (found != m_UmprireCameraSwitchBallStates.end() && found->m_CameraSwitchProbability >= drawn);
}

void CBeforeResetForNextBall::RecordBallAndSaveMatch() {
    const auto& game = *CGameFSM::S_FSM;
    if (CurrentMode().IsTestMatch && S::m_EBallType == S::EBallType::NORMAL_BALL) ++S::t_DayBallsPlayedCount_TestMatch;
    if (const auto running = CGameModuleHandler::Instance()->BatsmenRunningModuleHandler()) running->UpdateRunStatesNow();
    game.MatchScoreManager->SetCurrentBallData();
    const auto hub = CGameModuleHandler::Instance();
    SaveMatchAfterBall(*hub);
    const auto ball = hub->m_matchdata->GetLastBallData();
    if (ball && hub->DoesAIReview(*ball)) hub->SaveReviewVerdict();
    S::Islastballcancelled = false;
    if (CurrentMode().HasScriptedBalls && S::IsPlayerBatting)
        if (const auto challenge = game.m_CurrentLiveOpsChallengeManager.As<LiveChallengeManager>())
            challenge->ResetAIBallDataList();
}
void CBeforeResetForNextBall::InvokeResetBall() {
    if (S::AfterBall.Now != Step::Shown) return;
    S::AfterBall.Now = Step::Booked;
    const auto hub = CGameModuleHandler::Instance();
    const auto& game = *CGameFSM::S_FSM;
    hub->UmpireModuleHandler()->PlayInAnimatiorUmpire(game.AnimationHashIDs().UM_Umpire_State_Alert);
    if (!S::ReplayMode) {
        if (S::m_EBallType == S::EBallType::DEAD_BALL)
            game.MatchScoreManager->TriggerLastBallEventWithCommanParameters("c_ball_cancel", 0);
        else
            RecordBallAndSaveMatch();
    }
    Run(ExecuteCutSceneState());
}

void CBeforeResetForNextBall::OnExit() {
    m_arrayOfStepsToExecute.clear();
    OnSkipPressed();
    m_BallState = Ball::None;
    m_IsBeforeInResetForNextBallState = false;
    CInGameState::OnExit();
}
