// How a ball is told: what is heard at once, who is glad, and the signals, banners and pauses that follow one after the other.
#include <variant>

#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "flow/ModePlan.h"
#include "foundation/CDebugSettings.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/BookedBall.h"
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
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CPartnership.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/ScoringEnums.h"

namespace S = CGameSettings;
using Spoken = CGameSoundManager_CommentaryType;
using Fielders = CFieldingState_StateEvents;
using Keeper = CWicketKeeperState_EStateEvents;
using Signal = CUmpireState_StateEvents;
using Banner = CNewIngameEventPopups_eInGamePopUp;

namespace {
using Ball = CBeforeResetForNextBall::eBeforeBallState;
using Step = std::variant<float, Signal, Banner>; // a pause in seconds, what the umpire shows, what the picture shows

struct Mood { // of the side in the field; whoever has none goes on with what he does
    std::optional<Fielders> Others;
    std::optional<Keeper> Behind;
};
constexpr Mood KeeperRests{{}, Keeper::WicketKeeperRelaxIdleState}, FieldersCelebrate{Fielders::FielderCelebrationState, {}},
    AllRest{Fielders::FielderIdleState, Keeper::WicketKeeperRelaxIdleState},
    AllCelebrate{Fielders::FielderCelebrationState, Keeper::WicketKeeperCelebrationState},
    AllAppeal{Fielders::FielderAppealState, Keeper::WicketKeeperAppealState};

struct Telling {
    std::vector<Step> Steps{};
    Mood Side{};
    std::optional<Spoken> Line{};
    void (*Noise)() = nullptr; // of the crowd
    bool IsFreeHitNext = false;
};

constexpr float Gap = Umpire_Constants::Config::Delay_BetweenConsecutiveAnimations;
void Roar() { Crowd::CheerWicket(); }
void SighAtWide() { Crowd::Cheer(CSFX_Type::sfx_cricket_inGame_wideball_01); }

// What everybody has seen is said at once, and the umpire confirms it. What he decides is said after he has.
const std::map<Ball, Telling>& Tellings() {
    using enum Ball;
    static const std::map<Ball, Telling> all{
        {NormalBallByeRun, {.Steps = {Signal::Bye}}},
        {FourHit, {.Steps = {Banner::FourRuns, Signal::Four}, .Side = KeeperRests}},
        {SixHit, {.Steps = {0.9f, Banner::SixRuns, Signal::Six}, .Side = KeeperRests}}, // once it has come down

        {WideBall, {.Steps = {Banner::Wide, Signal::WideBall}, .Line = Spoken::wideball}},
        {WideBallByeRun, {.Steps = {Signal::WideBall, Gap, Signal::Bye}, .Line = Spoken::byerun}},
        {WideBallWithFour,
         {.Steps = {Banner::FourRuns, Signal::WideBall, Gap, Signal::Bye, Gap, Signal::Four},
          .Line = Spoken::byerun,
          .Noise = SighAtWide}},
        {WideBallWithFreeHit, {.Steps = {Signal::WideBall}, .Line = Spoken::wideball, .IsFreeHitNext = true}},
        {WideBallWithFreeHitBye, {.Steps = {Signal::WideBall, Gap, Signal::Bye}, .Line = Spoken::byerun, .IsFreeHitNext = true}},
        {WideBallWithFourHitFreeHit,
         {.Steps = {Banner::FourRuns, Signal::WideBall, Gap, Signal::Bye, Gap, Signal::Four},
          .Line = Spoken::byerun,
          .IsFreeHitNext = true}},
        {WideBallWithRunOut, {.Steps = {0.5f, Banner::RunOut, Signal::Out, Gap, Signal::WideBall}, .Noise = SighAtWide}},
        {WideBallWithStumping,
         {.Steps = {Signal::Out, Banner::Out, Gap, Signal::WideBall}, .Side = FieldersCelebrate, .Noise = Roar}},
        {WideBallWithStumpingHatrick,
         {.Steps = {Signal::Out, Banner::Hattrick, Gap, Signal::WideBall}, .Side = FieldersCelebrate, .Line = Spoken::hattrick}},

        {NoBall, {.Steps = {Banner::NoBall, Signal::NoBall}, .Line = Spoken::noball, .IsFreeHitNext = true}},
        {NoBallByeRun, {.Steps = {Signal::NoBall, Gap, Signal::Bye}, .Line = Spoken::byerun, .IsFreeHitNext = true}},
        {NoBallWithFourFreeHit, {.Steps = {Banner::FourRuns, Signal::NoBall, Gap, Signal::Four}, .IsFreeHitNext = true}},
        {NoBallWithFourFreeHitBye,
         {.Steps = {Banner::FourRuns, Signal::NoBall, Gap, Signal::Bye, Gap, Signal::Four},
          .Side = AllRest,
          .Line = Spoken::byerun,
          .IsFreeHitNext = true}},
        {NoBallWithSixWithFreeHit,
         {.Steps = {0.9f, Banner::SixRuns, Signal::NoBall, Gap, Signal::Six}, .Side = AllRest, .IsFreeHitNext = true}},
        {NoBallWithRunOutFreeHit,
         {.Steps = {0.5f, Banner::RunOut, Signal::Out, Gap, Signal::NoBall}, .Line = Spoken::runout, .IsFreeHitNext = true}},
        {NoBallWithCaught,
         {.Steps = {1.5f, Signal::NoBall}, .Side = FieldersCelebrate, .Line = Spoken::noball, .IsFreeHitNext = true}},

        {DeadBall, {.Steps = {0.5f, Signal::DeadBall}, .Side = AllRest}},
        {DeadBallWithFreeHit, {.Steps = {0.5f, Signal::DeadBall}}},

        {WicketLBW, {.Steps = {1.3f, Signal::Out, Banner::Lbw}, .Line = Spoken::lbw}},
        {WicketCaught, {.Steps = {0.2f, Banner::Caught, Signal::Out}, .Side = FieldersCelebrate}},
        {WicketBowled,
         {.Steps = {0.5f, Banner::Bowled, Signal::Out},
          .Side = AllCelebrate,
          .Line = Spoken::bowled}}, // they roar since the stumps fell
        {WicketNotOut, {.Steps = {1.0f, Signal::NotOut, Banner::NotOut}}},
        {WicketStumping, {.Steps = {0.7f, Signal::Out, Banner::Out}, .Noise = Roar}},
        {WicketRunOut, {.Steps = {0.5f, Banner::RunOut, Signal::Out}, .Side = AllCelebrate, .Line = Spoken::runout}},
        {WicketLBWHatrick, {.Steps = {0.5f, Signal::Out, Banner::Hattrick}, .Line = Spoken::hattrick}},
        {WicketCaughtHatrick, {.Steps = {0.2f, Banner::Hattrick, Signal::Out}, .Side = AllCelebrate, .Line = Spoken::hattrick}},
        {WicketBowledHatrick, {.Steps = {0.5f, Banner::Hattrick, Signal::Out}, .Side = AllCelebrate, .Line = Spoken::hattrick}},
        {WicketStumpingHatrick, {.Steps = {0.5f, Signal::Out, Banner::Hattrick}, .Side = AllCelebrate, .Line = Spoken::hattrick}},
        {ThirdUmpire, {.Steps = {2.0f, Signal::ThirdUmpire, Banner::ThirdUmpire}, .Side = AllAppeal}},

        {NetsNoBall, {.Steps = {1.5f}}},
        {NetsWideBall, {.Steps = {1.5f}}},
    };
    return all;
}

// One has seen the ball over the rope, and reads what that is.
std::vector<Step> StepsOfNets() {
    const auto career = CCareerModeManager::Instance;
    if (!career) return {0.0f};
    using Boundary = CBallDataVO_eBallBoundryType;
    if (career->AllowCameraMovement && S::NetsModeBoundryType == Boundary::six) return {0.9f, Banner::SixRuns};
    if (career->AllowCameraMovement && S::NetsModeBoundryType == Boundary::four) return {Banner::FourRuns};
    return {career->SecondsToNextBall()};
}
void React(const Mood& mood) {
    const auto hub = CGameModuleHandler::Instance();
    if (mood.Behind) hub->WicketKeeperModuleHandler()->ChangeStateTo(*mood.Behind);
    if (mood.Others) hub->FieldingChangeStateTo(*mood.Others);
}
void AddFreeHit(std::vector<Step>& steps) {
    const int wickets = CGameFSM::S_FSM->MatchScoreManager->GetTotalWickets();
    if (S::WicketType == CGameSettings_EWicketType::RUNOUT && wickets + 1 >= S::m_MaxWickets) return; // nobody is left
    steps.insert(steps.end(), {Gap, Signal::FreeHit, Banner::FreeHit});
}
// Whoever is still on his way may win the match while the ball is told. Then there is none.
void Leave(const UmpireAnimationStep& step) { step.aCallBack(step.a_StateEvents); }
void Leave(const EventPopupStep& step) { step.a_OnNextStepExecuteCallBack(step.a_PopupToShow); }
template <class T> class UnlessWon : public T {
public:
    using T::T;
    void ExecuteStep() override {
        if (IsMatchWonByThisBall())
            Leave(*this);
        else
            T::ExecuteStep();
    }
};
// Does this ball, which counts as one of the over, bring the result?
bool EndsMatch() {
    if (Playing().HasDays || S::ECurrentInning != S::EMatchInnings::SecondInning) return false;
    const auto side = CGameFSM::S_FSM->MatchScoreManager->BowlingSide();
    return CBeforeResetForNextBall::CheckGameEnd(S::ScoreScored) || (side && side->m_BallsBowled + 1 >= S::MaxBallToLoopAGame);
}
// What the ball, which is not booked yet, makes of the striker's score, or of what the two have made together.
void AddMilestone(std::vector<Step>& steps) {
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    const auto side = score ? score->BattingSide() : nullptr;
    const auto striker =
        side && S::WicketType == CGameSettings_EWicketType::NOT_OUT ? side->GetPlayerByID(side->m_CurrentStrikerId) : nullptr;
    if (!striker || Playing().IsPractice) return;
    const int own = S::m_bBallHit ? S::ScoreScored : 0, all = S::ScoreScored + PenaltyOf(S::m_EBallType);
    const auto reaches = [](int before, int runs, int goal) { return before < goal && before + runs >= goal; };
    int together = 0;
    if (score->m_lstOfPartnership)
        for (const auto& pair : *score->m_lstOfPartnership)
            if (pair && pair->CheckForPartnershipObject(side->m_CurrentStrikerId, side->m_CurrentNonStrikerId))
                together = pair->GetpartnershipRun();
    if (reaches(striker->m_RunsScored, own, 50)) return steps.push_back(Banner::Runs50);
    if (reaches(striker->m_RunsScored, own, 100)) return steps.push_back(Banner::Runs100);
    if (reaches(together, all, 50)) return steps.push_back(Banner::Runs50PartnerShip);
    if (reaches(together, all, 100)) return steps.push_back(Banner::Runs100PartnerShip);
}
std::shared_ptr<BaseExecutionStep> Make(const Step& step, CBeforeResetForNextBall& told) { // reports to whoever tells it
    if (const auto* seconds = std::get_if<float>(&step))
        return std::make_shared<DelayStep>(*seconds, [&told](float time) { told.DelayCoroutineCreater(time); });
    if (const auto* signal = std::get_if<Signal>(&step)) {
        const auto given = [&told](Signal shown) { told.UmpireAnimationCompleted(shown); };
        if (*signal == Signal::FreeHit) return std::make_shared<UnlessWon<UmpireAnimationStep>>(*signal, given);
        return std::make_shared<UmpireAnimationStep>(*signal, given);
    }
    const auto over = [&told](Banner shown) { told.OnVFXCompletedCallBack(shown); };
    const auto next = [&told](Banner shown) { told.OnNextStepExecuteCallBack(shown); };
    const Banner banner = std::get<Banner>(step);
    if (banner == Banner::FreeHit) return std::make_shared<UnlessWon<EventPopupStep>>(banner, over, next);
    return std::make_shared<EventPopupStep>(banner, over, next);
}
} // namespace

void CBeforeResetForNextBall::SetSequenceToExecute() {
    CheckForCameraSwitch();
    const auto& known = Tellings();
    const auto found = known.find(m_BallState);
    Telling telling = found == known.end() ? Telling() : found->second;
    using enum eBeforeBallState;
    switch (m_BallState) { // what the match adds to it
    case Normal:
        if (!m_IsAfterPause && !S::IsPlayerBatting) S::AddXpLocally(1);
        telling.Steps = {CDebugSettings::IsOn(&CDebugSettings::UseOnceForFieldingCheat) ? 1.0f : 0.5f};
        break;
    case NoBallWithFourFreeHit:
        if (CheckGameEnd(4 + PenaltyOf(S::m_EBallType))) telling.Steps = {Signal::Four, Banner::FourRuns};
        break;
    case DeadBallWithFreeHit: CGameFSM::S_FSM->KeepBowlerAwayFromUmpire(); [[fallthrough]];
    case DeadBall: S::IsLastBallStateDeadBall = true; break;
    case WicketLBW: Run(PlayCelebrationAfterDelay(2.5f)); break;
    case WicketLBWHatrick: Run(PlayCelebrationAfterDelay(0.5f)); break;
    case WicketRunOut:
        if (S::m_CloseCallRange) telling.Side = AllAppeal;
        break;
    case NetsNormal: telling.Steps = StepsOfNets(); break;
    case NetsDead: S::IsLastBallStateDeadBallNetsMode = true; break;
    case NetsNoBall: S::IsLastBallStateNoBallNetsMode = true; break;
    case NetsWideBall: S::IsLastBallStateWideBallNetsMode = true; break;
    default: break;
    }
    React(telling.Side);
    if (telling.Line && !m_IsAfterPause) Commentary::Say(*telling.Line); // or he goes on with what he was saying
    if (telling.Noise) telling.Noise();
    AddMilestone(telling.Steps);
    if (telling.IsFreeHitNext && HasFreeHits()) AddFreeHit(telling.Steps);
    m_arrayOfStepsToExecute.clear();
    for (const Step& step : telling.Steps) m_arrayOfStepsToExecute.push_back(Make(step, *this));
}

Routine CBeforeResetForNextBall::PlayCelebrationAfterDelay(float seconds) {
    co_await Seconds(seconds); // until the finger goes up
    Roar();
    React(AllCelebrate);
}

Routine CBeforeResetForNextBall::StartExecution() {
    if (S::m_SkipCutscenesExecution) co_return;
    co_await ExecuteSteps(m_arrayOfStepsToExecute, m_StepsRemaingToDo);
    End();
}
void CBeforeResetForNextBall::OnSkipPressed() {
    Stop(std::exchange(StartExecutionReference, {}));
    Stop(std::exchange(DelayExecutionReference, {}));
}
void CBeforeResetForNextBall::SkipButtonCalled() {
    if (m_IsThirdUmpireAsked) return; // he is about to answer: another press would let him begin anew
    OnSkipPressed();
    // Whoever is tired of umpires still hears what they have decided.
    ExecutionSteps banners;
    const auto& all = m_arrayOfStepsToExecute;
    const auto left = std::clamp<std::ptrdiff_t>(m_StepsRemaingToDo - 1, 0, std::ssize(all));
    std::copy_if(all.end() - left, all.end(), std::back_inserter(banners),
                 [](const auto& step) { return std::dynamic_pointer_cast<EventPopupStep>(step) != nullptr; });
    if (banners.empty()) return End();
    CGameModuleHandler::Instance()->UmpireModuleHandler()->ChangeState(Signal::Alert); // he reports no more
    m_arrayOfStepsToExecute = std::move(banners);
    StartExecutionReference = Run(StartExecution());
}
void CBeforeResetForNextBall::End() {
    if (m_BallState == eBeforeBallState::ThirdUmpire) {
        DelayExecutionReference = Run(AskThirdUmpire()); // who books the ball as he decides
        return;
    }
    // Only now is nobody on his way any more. That the match is over is told by itself.
    const bool isSaved = m_BallState == eBeforeBallState::WicketNotOut && S::m_bIsFreeHit; // the run counts all the same
    if ((m_BallState == eBeforeBallState::Normal || isSaved) && !EndsMatch()) CGameModuleHandler::Instance()->PlayRunCommentary();
    InvokeResetBall();
}

void CBeforeResetForNextBall::DelayCoroutineCreater(float seconds) { DelayExecutionReference = Run(DelayHandler(seconds)); }
Routine CBeforeResetForNextBall::DelayHandler(float seconds) {
    constexpr float Seen = 1.5f, Look = 0.25f;
    Vec3 ball(99);
    for (; m_BallState == eBeforeBallState::NetsNormal && seconds > Seen + Look; seconds -= Look) {
        if (CGameModuleHandler::Instance()->BallModuleHandler()->HasHitBallEnded(ball)) seconds = Seen;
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
