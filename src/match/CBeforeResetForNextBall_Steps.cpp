// Presents the outcome of a ball: commentary, crowd and fielders react at once, then signals, banners and pauses follow one after
// the other.
#include <variant>

#include "bowling/CBallModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/BookedBall.h"
#include "match/CBeforeResetForNextBall.h"
#include "match/CGameModuleHandler.h"
#include "modes/CCareerModeManager.h"
#include "officials/CCameraFSM.h"
#include "officials/CCameraStaticBallBatHitState.h"
#include "officials/CFadeEffect.h"
#include "officials/CUmpire.h"
#include "officials/UmpireSignals.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Commentary.h"
#include "presentation/Crowd.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CPartnership.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/ScoringEnums.h"

namespace S = CGameSettings;
using CommentaryKind = CGameSoundManager_CommentaryType;
using Fielders = CFieldingState_StateEvents;
using Keeper = CWicketKeeperState_EStateEvents;
using Signal = CUmpireState_StateEvents;
using Banner = CNewIngameEventPopups_eInGamePopUp;

namespace {
using Ball = CBeforeResetForNextBall::eBeforeBallState;
using Step = std::variant<float, Signal, Banner>; // a pause in seconds, a signal of the umpire, or a banner on the screen

struct FieldingSideReaction { // animation states for the fielding side after a ball; those without a value do not change
    std::optional<Fielders> NewFieldersState;
    std::optional<Keeper> NewKeeperState;
};
constexpr FieldingSideReaction OnlyKeeperRests{{}, Keeper::WicketKeeperRelaxIdleState},
    OnlyFieldersCelebrate{Fielders::FielderCelebrationState, {}},
    FieldingSideRests{Fielders::FielderIdleState, Keeper::WicketKeeperRelaxIdleState},
    FieldingSideCelebrates{Fielders::FielderCelebrationState, Keeper::WicketKeeperCelebrationState},
    FieldingSideAppeals{Fielders::FielderAppealState, Keeper::WicketKeeperAppealState};

struct Presentation {
    std::vector<Step> Steps{};
    FieldingSideReaction FieldersReactionToResult{};
    std::optional<CommentaryKind> CommentaryLine{};
    void (*PlayCrowdSound)() = nullptr; // null if the crowd does not react
    bool IsFreeHitNext = false;
};

constexpr float PauseBetweenSignals = Umpire_Constants::Config::Delay_BetweenConsecutiveAnimations;
void PlayWicketCheer() { Crowd::CheerWicket(); }
void PlayWideSigh() { Crowd::CheerLoudly(CSFX_Type::sfx_cricket_inGame_wideball_01); }

// A dismissal or boundary that everybody has seen is commented at once, and the umpire's signal follows. Where the umpire has to
// decide, the commentary waits for the signal.
const std::map<Ball, Presentation>& PresentationByOutcome() {
    using enum Ball;
    static const std::map<Ball, Presentation> all{
        {NormalBallByeRun, {.Steps = {Signal::Bye}}},
        {FourHit, {.Steps = {Banner::FourRuns, Signal::Four}, .FieldersReactionToResult = OnlyKeeperRests}},
        // the banner waits until the ball has landed
        {SixHit, {.Steps = {0.9f, Banner::SixRuns, Signal::Six}, .FieldersReactionToResult = OnlyKeeperRests}},

        {WideBall, {.Steps = {Banner::Wide, Signal::WideBall}, .CommentaryLine = CommentaryKind::wideball}},
        {WideBallByeRun,
         {.Steps = {Signal::WideBall, PauseBetweenSignals, Signal::Bye}, .CommentaryLine = CommentaryKind::byerun}},
        {WideBallWithFour,
         {.Steps = {Banner::FourRuns, Signal::WideBall, PauseBetweenSignals, Signal::Bye, PauseBetweenSignals, Signal::Four},
          .CommentaryLine = CommentaryKind::byerun,
          .PlayCrowdSound = PlayWideSigh}},
        {WideBallWithFreeHit, {.Steps = {Signal::WideBall}, .CommentaryLine = CommentaryKind::wideball, .IsFreeHitNext = true}},
        {WideBallWithFreeHitBye,
         {.Steps = {Signal::WideBall, PauseBetweenSignals, Signal::Bye},
          .CommentaryLine = CommentaryKind::byerun,
          .IsFreeHitNext = true}},
        {WideBallWithFourHitFreeHit,
         {.Steps = {Banner::FourRuns, Signal::WideBall, PauseBetweenSignals, Signal::Bye, PauseBetweenSignals, Signal::Four},
          .CommentaryLine = CommentaryKind::byerun,
          .IsFreeHitNext = true}},
        {WideBallWithRunOut,
         {.Steps = {0.5f, Banner::RunOut, Signal::Out, PauseBetweenSignals, Signal::WideBall}, .PlayCrowdSound = PlayWideSigh}},
        {WideBallWithStumping,
         {.Steps = {Signal::Out, Banner::Out, PauseBetweenSignals, Signal::WideBall},
          .FieldersReactionToResult = OnlyFieldersCelebrate,
          .PlayCrowdSound = PlayWicketCheer}},
        {WideBallWithStumpingHatrick,
         {.Steps = {Signal::Out, Banner::Hattrick, PauseBetweenSignals, Signal::WideBall},
          .FieldersReactionToResult = OnlyFieldersCelebrate,
          .CommentaryLine = CommentaryKind::hattrick}},

        {NoBall, {.Steps = {Banner::NoBall, Signal::NoBall}, .CommentaryLine = CommentaryKind::noball, .IsFreeHitNext = true}},
        {NoBallByeRun,
         {.Steps = {Signal::NoBall, PauseBetweenSignals, Signal::Bye},
          .CommentaryLine = CommentaryKind::byerun,
          .IsFreeHitNext = true}},
        {NoBallWithFourFreeHit,
         {.Steps = {Banner::FourRuns, Signal::NoBall, PauseBetweenSignals, Signal::Four}, .IsFreeHitNext = true}},
        {NoBallWithFourFreeHitBye,
         {.Steps = {Banner::FourRuns, Signal::NoBall, PauseBetweenSignals, Signal::Bye, PauseBetweenSignals, Signal::Four},
          .FieldersReactionToResult = FieldingSideRests,
          .CommentaryLine = CommentaryKind::byerun,
          .IsFreeHitNext = true}},
        {NoBallWithSixWithFreeHit,
         {.Steps = {0.9f, Banner::SixRuns, Signal::NoBall, PauseBetweenSignals, Signal::Six},
          .FieldersReactionToResult = FieldingSideRests,
          .IsFreeHitNext = true}},
        {NoBallWithRunOutFreeHit,
         {.Steps = {0.5f, Banner::RunOut, Signal::Out, PauseBetweenSignals, Signal::NoBall},
          .CommentaryLine = CommentaryKind::runout,
          .IsFreeHitNext = true}},
        {NoBallWithCaught,
         {.Steps = {1.5f, Signal::NoBall},
          .FieldersReactionToResult = OnlyFieldersCelebrate,
          .CommentaryLine = CommentaryKind::noball,
          .IsFreeHitNext = true}},

        {DeadBall, {.Steps = {0.5f, Signal::DeadBall}, .FieldersReactionToResult = FieldingSideRests}},
        {DeadBallWithFreeHit, {.Steps = {0.5f, Signal::DeadBall}}},

        {WicketLBW, {.Steps = {1.3f, Signal::Out, Banner::Lbw}, .CommentaryLine = CommentaryKind::lbw}},
        {WicketCaught, {.Steps = {0.2f, Banner::Caught, Signal::Out}, .FieldersReactionToResult = OnlyFieldersCelebrate}},
        // `WicketBowled` has no `PlayCrowdSound`, because the crowd has cheered since the ball hit the stumps.
        {WicketBowled,
         {.Steps = {0.5f, Banner::Bowled, Signal::Out},
          .FieldersReactionToResult = FieldingSideCelebrates,
          .CommentaryLine = CommentaryKind::bowled}},
        {WicketNotOut, {.Steps = {1.0f, Signal::NotOut, Banner::NotOut}}},
        {WicketStumping, {.Steps = {0.7f, Signal::Out, Banner::Out}, .PlayCrowdSound = PlayWicketCheer}},
        {WicketRunOut,
         {.Steps = {0.5f, Banner::RunOut, Signal::Out},
          .FieldersReactionToResult = FieldingSideCelebrates,
          .CommentaryLine = CommentaryKind::runout}},
        {WicketLBWHatrick, {.Steps = {0.5f, Signal::Out, Banner::Hattrick}, .CommentaryLine = CommentaryKind::hattrick}},
        {WicketCaughtHatrick,
         {.Steps = {0.2f, Banner::Hattrick, Signal::Out},
          .FieldersReactionToResult = FieldingSideCelebrates,
          .CommentaryLine = CommentaryKind::hattrick}},
        {WicketBowledHatrick,
         {.Steps = {0.5f, Banner::Hattrick, Signal::Out},
          .FieldersReactionToResult = FieldingSideCelebrates,
          .CommentaryLine = CommentaryKind::hattrick}},
        {WicketStumpingHatrick,
         {.Steps = {0.5f, Signal::Out, Banner::Hattrick},
          .FieldersReactionToResult = FieldingSideCelebrates,
          .CommentaryLine = CommentaryKind::hattrick}},
        {ThirdUmpire,
         {.Steps = {2.0f, Signal::ThirdUmpire, Banner::ThirdUmpire}, .FieldersReactionToResult = FieldingSideAppeals}},

        {NetsNoBall, {.Steps = {1.5f}}},
        {NetsWideBall, {.Steps = {1.5f}}},
    };
    return all;
}

// In the nets the banner for a boundary appears only after the ball has crossed the rope on the screen.
std::vector<Step> PresentationStepsInNets() {
    const auto career = CCareerModeManager::Instance;
    if (!career) return {0.0f};
    using Boundary = CBallDataVO_eBallBoundryType;
    if (career->AllowCameraMovement && S::NetsModeBoundryType == Boundary::six) return {0.9f, Banner::SixRuns};
    if (career->AllowCameraMovement && S::NetsModeBoundryType == Boundary::four) return {Banner::FourRuns};
    return {career->SecondsToNextBall()};
}
void SetFieldersReaction(const FieldingSideReaction& mood) {
    const auto hub = CGameModuleHandler::Instance();
    if (mood.NewKeeperState) hub->WicketKeeperModuleHandler()->ChangeStateTo(*mood.NewKeeperState);
    if (mood.NewFieldersState) hub->FieldingChangeStateTo(*mood.NewFieldersState);
}
void AddFreeHitAnnouncement(std::vector<Step>& steps) {
    const int wickets = CGameFSM::S_FSM->MatchScoreManager->GetTotalWickets();
    // no free hit is announced if this run-out ends the innings
    if (S::WicketType == CGameSettings_EWicketType::RUNOUT && wickets + 1 >= S::m_MaxWickets) return;
    steps.insert(steps.end(), {PauseBetweenSignals, Signal::FreeHit, Banner::FreeHit});
}
// `SkipStep` reports a step as finished without showing it. `StepSkippedIfMatchWon` is for announcing a free hit: there is none
// if the batsmen complete the winning run in the meantime.
void SkipStep(const UmpireAnimationStep& step) { step.aCallBack(step.a_StateEvents); }
void SkipStep(const EventPopupStep& step) { step.a_OnNextStepExecuteCallBack(step.a_PopupToShow); }
template <class T> class StepSkippedIfMatchWon : public T {
public:
    using T::T;
    void ExecuteStep() override {
        if (IsMatchWonByThisBall())
            SkipStep(*this);
        else
            T::ExecuteStep();
    }
};
// A banner about the batsmen, such as FIFTY or FREE HIT, which is shown with them, wherever the ball has gone.
class BannerWithBatsmenStep : public EventPopupStep {
public:
    using EventPopupStep::EventPopupStep;
    void ExecuteStep() override {
        if (const auto cameras = CCameraFSM::Instance)
            if (const auto view = cameras->GetCurrentState<CCameraStaticBallBatHitState>()) view->ShowPitch();
        EventPopupStep::ExecuteStep();
    }
};
// Whether the match is over after this legal ball, which the score does not contain yet.
bool IsMatchOverAfterThisBall() {
    if (CurrentMode().IsTestMatch || S::ECurrentInning != S::EMatchInnings::SecondInning) return false;
    const auto side = CGameFSM::S_FSM->MatchScoreManager->BowlingSide();
    return CBeforeResetForNextBall::CheckGameEnd(S::ScoreScored) || (side && side->m_BallsBowled + 1 >= S::MaxBallToLoopAGame);
}
// Adds a banner if the striker or the partnership reaches 50 or 100 with this ball, which the score does not contain yet.
void AddMilestoneBanner(std::vector<Step>& steps) {
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    const auto side = score ? score->BattingSide() : nullptr;
    const auto striker =
        side && S::WicketType == CGameSettings_EWicketType::NOT_OUT ? side->GetPlayerByID(side->m_CurrentStrikerId) : nullptr;
    if (!striker || CurrentMode().IsPractice) return;
    const int own = S::m_bBallHit ? S::ScoreScored : 0, all = S::ScoreScored + PenaltyRunsOf(S::m_EBallType);
    const auto reaches = [](int before, int runs, int goal) { return before < goal && before + runs >= goal; };
    int together = 0;
    if (score->m_lstOfPartnership)
        for (const auto& pair : *score->m_lstOfPartnership)
            if (pair && pair->CheckForPartnershipObject(side->m_CurrentStrikerId, side->m_CurrentNonStrikerId))
                together = pair->GetpartnershipRun();
    const auto milestone = reaches(striker->m_RunsScored, own, 50)    ? Banner::Runs50
                           : reaches(striker->m_RunsScored, own, 100) ? Banner::Runs100
                           : reaches(together, all, 50)               ? Banner::Runs50PartnerShip
                           : reaches(together, all, 100)              ? Banner::Runs100PartnerShip
                                                                      : Banner::None;
    if (milestone == Banner::None) return;
    // After a boundary it comes before the umpire's signal, because then the picture shows only him.
    const auto boundary = std::ranges::find_if(
        steps, [](const Step& step) { return step == Step(Banner::FourRuns) || step == Step(Banner::SixRuns); });
    steps.insert(boundary == steps.end() ? boundary : boundary + 1, milestone);
}
// Makes a step that reports its end to `told`.
std::shared_ptr<BaseExecutionStep> MakeStep(const Step& step, CBeforeResetForNextBall& told) {
    if (const auto* seconds = std::get_if<float>(&step))
        return std::make_shared<DelayStep>(*seconds, [&told](float time) { told.DelayCoroutineCreater(time); });
    if (const auto* signal = std::get_if<Signal>(&step)) {
        const auto given = [&told](Signal shown) { told.UmpireAnimationCompleted(shown); };
        if (*signal == Signal::FreeHit) return std::make_shared<StepSkippedIfMatchWon<UmpireAnimationStep>>(*signal, given);
        return std::make_shared<UmpireAnimationStep>(*signal, given);
    }
    const auto over = [&told](Banner shown) { told.OnVFXCompletedCallBack(shown); };
    const auto next = [&told](Banner shown) { told.OnNextStepExecuteCallBack(shown); };
    const Banner banner = std::get<Banner>(step);
    for (const auto milestone : {Banner::Runs50, Banner::Runs100, Banner::Runs50PartnerShip, Banner::Runs100PartnerShip})
        if (banner == milestone) return std::make_shared<BannerWithBatsmenStep>(banner, over, next);
    if (banner == Banner::FreeHit) return std::make_shared<StepSkippedIfMatchWon<BannerWithBatsmenStep>>(banner, over, next);
    return std::make_shared<EventPopupStep>(banner, over, next);
}
} // namespace

void CBeforeResetForNextBall::SetSequenceToExecute() {
    CheckForCameraSwitch();
    const auto& known = PresentationByOutcome();
    const auto found = known.find(m_BallState);
    Presentation telling = found == known.end() ? Presentation() : found->second;
    using enum eBeforeBallState;
    switch (m_BallState) {
    case Normal:
        if (!m_IsPhaseReenteredAfterPause && !S::IsPlayerBatting) S::AddXpLocally(1);
        telling.Steps = {CDebugSettings::IsOn(&CDebugSettings::UseOnceForFieldingCheat) ? 1.0f : 0.5f};
        break;
    case NoBallWithFourFreeHit:
        if (CheckGameEnd(4 + PenaltyRunsOf(S::m_EBallType))) telling.Steps = {Signal::Four, Banner::FourRuns};
        break;
    case DeadBallWithFreeHit:
    case DeadBall: S::IsLastBallStateDeadBall = true; break;
    case WicketLBW: Run(PlayCelebrationAfterDelay(2.5f)); break;
    case WicketLBWHatrick: Run(PlayCelebrationAfterDelay(0.5f)); break;
    case WicketRunOut:
        if (S::m_CloseCallRange) telling.FieldersReactionToResult = FieldingSideAppeals;
        break;
    case NetsNormal: telling.Steps = PresentationStepsInNets(); break;
    case NetsDead: S::IsLastBallStateDeadBallNetsMode = true; break;
    case NetsNoBall: S::IsLastBallStateNoBallNetsMode = true; break;
    case NetsWideBall: S::IsLastBallStateWideBallNetsMode = true; break;
    default: break;
    }
    SetFieldersReaction(telling.FieldersReactionToResult);
    // After a pause the commentator finishes the interrupted sentence instead of starting again.
    if (telling.CommentaryLine && !m_IsPhaseReenteredAfterPause) Commentary::Say(*telling.CommentaryLine);
    if (telling.PlayCrowdSound) telling.PlayCrowdSound();
    AddMilestoneBanner(telling.Steps);
    if (telling.IsFreeHitNext && HasFreeHits()) AddFreeHitAnnouncement(telling.Steps);
    m_arrayOfStepsToExecute.clear();
    for (const Step& step : telling.Steps) m_arrayOfStepsToExecute.push_back(MakeStep(step, *this));
}

Routine CBeforeResetForNextBall::PlayCelebrationAfterDelay(float seconds) {
    co_await Seconds(seconds); // waits until the umpire has raised a finger
    PlayWicketCheer();
    SetFieldersReaction(FieldingSideCelebrates);
}

Routine CBeforeResetForNextBall::StartExecution() {
    if (S::m_SkipCutscenesExecution) co_return;
    co_await ExecuteSteps(m_arrayOfStepsToExecute, m_StepsRemaingToDo);
    ContinueAfterSignalsAndBanners();
}
void CBeforeResetForNextBall::OnSkipPressed() {
    Stop(std::exchange(StartExecutionReference, {}));
    Stop(std::exchange(DelayExecutionReference, {}));
}
void CBeforeResetForNextBall::SkipButtonCalled() {
    // a second press of the skip button would start the third umpire's decision again
    if (S::AfterBall.Now == S::AfterBallStep::Referred) return;
    OnSkipPressed();
    // Skipping leaves out the umpire's signals, but still shows the banners, so that the user learns the decision.
    ExecutionSteps banners;
    const auto& all = m_arrayOfStepsToExecute;
    const auto left = std::clamp<std::ptrdiff_t>(m_StepsRemaingToDo - 1, 0, std::ssize(all));
    std::copy_if(all.end() - left, all.end(), std::back_inserter(banners),
                 [](const auto& step) { return std::dynamic_pointer_cast<EventPopupStep>(step) != nullptr; });
    if (banners.empty()) return ContinueAfterSignalsAndBanners();
    // This new state removes the callback of the umpire's current signal, which would otherwise report the end of a banner.
    CGameModuleHandler::Instance()->UmpireModuleHandler()->ChangeState(Signal::Alert);
    m_arrayOfStepsToExecute = std::move(banners);
    StartExecutionReference = Run(StartExecution());
}
void CBeforeResetForNextBall::ContinueAfterSignalsAndBanners() {
    if (m_BallState == eBeforeBallState::ThirdUmpire) {
        DelayExecutionReference = Run(RunThirdUmpireReview()); // this review also records the ball in the score
        return;
    }
    // Runs are commented only now, because until here the batsmen may still have been running. They also count after a dismissal
    // on a free hit (`isSaved`). The end of the match has its own commentary.
    const bool isSaved = m_BallState == eBeforeBallState::WicketNotOut && S::m_bIsFreeHit;
    if ((m_BallState == eBeforeBallState::Normal || isSaved) && !IsMatchOverAfterThisBall())
        CGameModuleHandler::Instance()->PlayRunCommentary();
    InvokeResetBall();
}

void CBeforeResetForNextBall::DelayCoroutineCreater(float seconds) { DelayExecutionReference = Run(DelayHandler(seconds)); }
Routine CBeforeResetForNextBall::DelayHandler(float seconds) {
    constexpr float Seen = 1.5f, Look = 0.25f;
    Vec3 ball(99);
    for (; m_BallState == eBeforeBallState::NetsNormal && seconds > Seen + Look; seconds -= Look) {
        if (CGameModuleHandler::Instance()->BallModuleHandler()->IsPracticeHitFinished(ball)) seconds = Seen;
        co_await Seconds(Look);
    }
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
