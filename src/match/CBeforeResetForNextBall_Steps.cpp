// How a ball is told: what is heard at once, who is glad, and the signals, banners and pauses that follow one after the other.
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "devtools/CDebugSettings.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CBeforeResetForNextBall.h"
#include "match/CGameModuleHandler.h"
#include "modes/CCareerModeManager.h"
#include "officials/CFadeEffect.h"
#include "officials/CUmpire.h"
#include "officials/OfficialsEnums.h"
#include "officials/UmpireSignals.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "presentation/Crowd.h"

namespace S = CGameSettings;
using Spoken = CGameSoundManager_CommentaryType;
using Fielders = CFieldingState_StateEvents;
using Keeper = CWicketKeeperState_EStateEvents;
using Signal = CUmpireState_StateEvents;
using Banner = CNewIngameEventPopups_eInGamePopUp;

namespace {
void React(std::optional<Fielders> fielders, std::optional<Keeper> keeper) {
    const auto hub = CGameModuleHandler::Instance();
    if (keeper) hub->WicketKeeperModuleHandler()->ChangeStateTo(*keeper);
    if (fielders) hub->FieldingChangeStateTo(*fielders);
}
} // namespace

void CBeforeResetForNextBall::SetSequenceToExecute() {
    CheckForCameraSwitch();
    const auto pause = [this](float seconds) {
        return std::make_shared<DelayStep>(seconds, [this](float time) { DelayCoroutineCreater(time); });
    };
    const auto gap = [&] { return pause(Umpire_Constants::Config::Delay_BetweenConsecutiveAnimations); };
    const auto signal = [this](Signal what) {
        return std::make_shared<UmpireAnimationStep>(what, [this](Signal given) { UmpireAnimationCompleted(given); });
    };
    const auto banner = [this](Banner what) {
        return std::make_shared<EventPopupStep>(
            what, [this](Banner shown) { OnVFXCompletedCallBack(shown); },
            [this](Banner shown) { OnNextStepExecuteCallBack(shown); });
    };
    // What everybody has seen is said at once, and the umpire confirms it. What he decides is said after he has.
    ExecutionSteps steps;
    const auto tell = [&](auto... what) { (steps.push_back(what), ...); };
    // A ball that wins the match is followed by no free hit.
    const auto freeHitUnless = [&](bool isWon, bool hasBanner = true) {
        if (isWon) return;
        tell(gap(), signal(Signal::FreeHit));
        if (hasBanner) tell(banner(Banner::FreeHit));
    };
    const int runs = S::ScoreScored;
    using enum eBeforeBallState;
    switch (m_BallState) {
    case None:
    case OneRun:
    case TwoRun:
    case ThreeRun: break;
    case Normal:
        if (!m_IsAfterPause) {
            CGameModuleHandler::Instance()->PlayRunCommentary();
            if (!S::IsPlayerBatting) S::AddXpLocally(1);
        }
        tell(pause(CDebugSettings::IsOn(&CDebugSettings::UseOnceForFieldingCheat) ? 1 : 0.5f));
        break;
    case NormalBallByeRun: tell(signal(Signal::Bye)); break;
    case FourHit:
        React({}, Keeper::WicketKeeperRelaxIdleState);
        tell(banner(Banner::FourRuns), signal(Signal::Four));
        break;
    case SixHit:
        React({}, Keeper::WicketKeeperRelaxIdleState);
        tell(pause(0.9f), banner(Banner::SixRuns), signal(Signal::Six)); // once it has come down
        break;

    case WideBall:
        Commentary::Say(Spoken::wideball);
        tell(banner(Banner::Wide), signal(Signal::WideBall));
        break;
    case WideBallByeRun:
        Commentary::Say(Spoken::byerun);
        tell(signal(Signal::WideBall), gap(), signal(Signal::Bye));
        break;
    case WideBallWithFour:
        Crowd::Cheer(CSFX_Type::sfx_cricket_inGame_wideball_01);
        tell(pause(0.5f), signal(Signal::WideBall), gap(), signal(Signal::Bye), gap(), signal(Signal::Four),
             banner(Banner::FourRuns));
        break;
    case WideBallWithFreeHit:
        tell(signal(Signal::WideBall));
        freeHitUnless(CheckGameEnd(1));
        break;
    case WideBallWithFreeHitBye:
        tell(signal(Signal::WideBall), gap(), signal(Signal::Bye));
        freeHitUnless(CheckGameEnd(runs + 1));
        break;
    case WideBallWithFourHitFreeHit:
        tell(pause(0.5f), signal(Signal::WideBall), gap(), signal(Signal::Bye), gap(), signal(Signal::Four),
             banner(Banner::FourRuns));
        freeHitUnless(CheckGameEnd(5), false);
        break;
    case WideBallWithRunOut:
        Crowd::Cheer(CSFX_Type::sfx_cricket_inGame_wideball_01);
        tell(signal(Signal::Out), banner(Banner::RunOut), signal(Signal::WideBall));
        break;
    case WideBallWithStumping:
        React(Fielders::FielderCelebrationState, {});
        Crowd::Cheer();
        tell(signal(Signal::Out), banner(Banner::Out), gap(), signal(Signal::WideBall));
        break;
    case WideBallWithStumpingHatrick:
        React(Fielders::FielderCelebrationState, {});
        Commentary::Say(Spoken::hattrick);
        tell(signal(Signal::Out), banner(Banner::Hattrick), gap(), signal(Signal::WideBall));
        break;

    case NoBall:
        Commentary::Say(Spoken::noball);
        tell(banner(Banner::NoBall), signal(Signal::NoBall));
        freeHitUnless(CheckGameEnd(1));
        break;
    case NoBallByeRun:
        Commentary::Say(Spoken::byerun);
        tell(signal(Signal::NoBall), gap(), signal(Signal::Bye));
        freeHitUnless(CheckGameEnd(runs + 1));
        break;
    case NoBallWithFourFreeHit: {
        const bool isWon = CheckGameEnd(5);
        if (!isWon) tell(signal(Signal::NoBall), gap());
        tell(signal(Signal::Four), banner(Banner::FourRuns));
        freeHitUnless(isWon, false);
        break;
    }
    case NoBallWithFourFreeHitBye:
        React(Fielders::FielderIdleState, Keeper::WicketKeeperRelaxIdleState);
        tell(signal(Signal::NoBall), gap(), signal(Signal::Bye), gap(), signal(Signal::Four), banner(Banner::FourRuns));
        freeHitUnless(CheckGameEnd(5), false);
        break;
    case NoBallWithSixWithFreeHit:
        React(Fielders::FielderIdleState, Keeper::WicketKeeperRelaxIdleState);
        tell(pause(0.5f), signal(Signal::NoBall), gap(), signal(Signal::Six), banner(Banner::SixRuns));
        freeHitUnless(CheckGameEnd(7), false);
        break;
    case NoBallWithRunOutFreeHit:
        Commentary::Say(Spoken::runout);
        tell(signal(Signal::Out), banner(Banner::RunOut), gap(), signal(Signal::NoBall));
        freeHitUnless(CheckGameEnd(runs + 1), false);
        break;
    case NoBallWithCaught:
        React(Fielders::FielderCelebrationState, {});
        tell(pause(1.5f), signal(Signal::NoBall));
        freeHitUnless(CheckGameEnd(1));
        break;

    case DeadBall:
        React(Fielders::FielderIdleState, Keeper::WicketKeeperRelaxIdleState);
        S::IsLastBallStateDeadBall = true;
        tell(pause(0.5f), signal(Signal::DeadBall));
        break;
    case DeadBallWithFreeHit:
        S::IsLastBallStateDeadBall = true;
        CGameFSM::S_FSM->KeepBowlerAwayFromUmpire();
        tell(pause(0.5f), signal(Signal::DeadBall));
        break;

    case WicketLBW:
        Commentary::Say(Spoken::lbw);
        Run(PlayCelebrationAfterDelay(2.5f));
        tell(pause(1.3f), signal(Signal::Out), banner(Banner::Lbw));
        break;
    case WicketCaught:
        React(Fielders::FielderCelebrationState, {});
        tell(pause(0.2f), banner(Banner::Caught), signal(Signal::Out));
        break;
    case WicketBowled:
        React(Fielders::FielderCelebrationState, Keeper::WicketKeeperCelebrationState);
        Commentary::Say(Spoken::bowled);
        Crowd::Cheer([](CGameSoundManager& sounds) { sounds.PlayCrowdSound(CSFX_Type::CROWD_7, false); });
        tell(pause(0.5f), banner(Banner::Bowled), signal(Signal::Out));
        break;
    case WicketNotOut: tell(pause(1), signal(Signal::NotOut)); break;
    case WicketStumping:
        Crowd::Cheer();
        tell(pause(0.7f), signal(Signal::Out), banner(Banner::Out));
        break;
    case WicketRunOut:
        if (S::m_CloseCallRange)
            React(Fielders::FielderAppealState, Keeper::WicketKeeperAppealState);
        else
            React(Fielders::FielderCelebrationState, Keeper::WicketKeeperCelebrationState);
        Commentary::Say(Spoken::runout);
        tell(pause(1), signal(Signal::Out), banner(Banner::RunOut));
        break;
    case WicketLBWHatrick:
        Run(PlayCelebrationAfterDelay(0.5f));
        Crowd::Cheer([](CGameSoundManager&) {});
        Commentary::Say(Spoken::hattrick);
        tell(pause(0.5f), signal(Signal::Out), banner(Banner::Hattrick));
        break;
    case WicketCaughtHatrick:
    case WicketBowledHatrick:
    case WicketStumpingHatrick:
        React(Fielders::FielderCelebrationState, Keeper::WicketKeeperCelebrationState);
        Commentary::Say(Spoken::hattrick);
        if (m_BallState != WicketCaughtHatrick) tell(pause(0.5f));
        tell(signal(Signal::Out), banner(Banner::Hattrick));
        break;
    case ThirdUmpire:
        React(Fielders::FielderAppealState, Keeper::WicketKeeperAppealState);
        tell(pause(2), signal(Signal::ThirdUmpire), banner(Banner::ThirdUmpire));
        break;

    case NetsNormal:
        tell(pause(CCareerModeManager::Instance ? CCareerModeManager::Instance->SecondsToNextBall() : 0));
        break;
    case NetsDead: S::IsLastBallStateDeadBallNetsMode = true; break;
    case NetsNoBall:
        S::IsLastBallStateNoBallNetsMode = true;
        tell(pause(1.5f));
        break;
    case NetsWideBall:
        S::IsLastBallStateWideBallNetsMode = true;
        tell(pause(1.5f));
        break;
    }
    m_arrayOfStepsToExecute = std::move(steps);
}

Routine CBeforeResetForNextBall::PlayCelebrationAfterDelay(float seconds) {
    co_await Seconds(seconds);
    React(Fielders::FielderCelebrationState, Keeper::WicketKeeperCelebrationState);
}

Routine CBeforeResetForNextBall::StartExecution() {
    if (S::m_SkipCutscenesExecution) co_return;
    co_await ExecuteSteps(m_arrayOfStepsToExecute, m_StepsRemaingToDo);
    InvokeResetBall();
}
void CBeforeResetForNextBall::OnSkipPressed() {
    Stop(std::exchange(StartExecutionReference, {}));
    Stop(std::exchange(DelayExecutionReference, {}));
}
void CBeforeResetForNextBall::SkipButtonCalled() {
    if (m_IsThirdUmpireAsked) return; // he is about to answer: another press would let him begin anew
    OnSkipPressed();
    if (m_BallState == eBeforeBallState::ThirdUmpire)
        DelayExecutionReference = Run(AskThirdUmpire()); // who books the ball as he decides
    else
        InvokeResetBall();
}

void CBeforeResetForNextBall::DelayCoroutineCreater(float seconds) { DelayExecutionReference = Run(DelayHandler(seconds)); }
Routine CBeforeResetForNextBall::DelayHandler(float seconds) {
    co_await Seconds(seconds);
    --m_StepsRemaingToDo;
}
void CBeforeResetForNextBall::DelayWithBlackScreenCoroutineCreator(float seconds) {
    DelayExecutionReference = Run(DelayWithBlackScreenHandler(seconds));
}
Routine CBeforeResetForNextBall::DelayWithBlackScreenHandler(float seconds) {
    CFadeEffect::Instance->FadeIn(0.5f);
    co_await Seconds(seconds);
    CFadeEffect::Instance->FadeOut(0.5f);
    --m_StepsRemaingToDo;
}
void CBeforeResetForNextBall::OnVFXCompletedCallBack(Banner) {
    VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::INGAME_EVENT_POPUPS_PAGE);
}
void CBeforeResetForNextBall::UmpireAnimationCompleted(Signal) {
    if (m_BallState != eBeforeBallState::ThirdUmpire)
        --m_StepsRemaingToDo;
    else if (calledThirdUmpireFor == CGameSettings_EWicketType::RUNOUT && !m_IsThirdUmpireAsked)
        DelayExecutionReference = Run(AskThirdUmpire());
}
