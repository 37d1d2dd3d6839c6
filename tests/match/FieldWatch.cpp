#include "match/FieldWatch.h"
#include "GameTest.h"
#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CStumpsFSM.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Running.h"
#include "data/CQBModelPlayer.h"
#include "devtools/BareMatch.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match/Overs.h"
#include "platform/core/Engine.h"
#include "platform/core/Time.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

#include <fmt/format.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

namespace S = CGameSettings;

namespace {
using Kind = CGameSettings_EBallType;
using Wicket = CGameSettings_EWicketType;
using Flight = CBallState_StateEvents;
using Stumps = CStumpsState_StateEvents;
constexpr float Crease = 9;

// The outcome of a ball. Batsmen are numbered: 0 is the striker of this ball, 1 the non-striker, 2 the next batsman, and -1
// nobody.
struct BallOutcome {
    int Runs = 0, RunsOffTheBat = 0, Balls = 0, Out = -1, Striker = 0, NonStriker = 1;
    bool IsFreeHitNext = false;
    bool operator==(const BallOutcome&) const = default;
    std::string Text() const {
        const char* men[]{"nobody", "the striker", "his partner", "the next man"};
        return fmt::format("{} runs, {} of them off the bat; {} balls; {} is out; then {} faces and {} waits{}", Runs,
                           RunsOffTheBat, Balls, men[Out + 1], men[Striker + 1], men[NonStriker + 1],
                           IsFreeHitNext ? ", with a free hit" : "");
    }
};

float DistanceFromCentre(Vec3 place) { return glm::length(Vec2(place.x, place.z)); }
// Distance from the centre at which a struck ball first touched the ground. A ball in the air falls faster from step to step, so
// the first step that breaks this rule is the landing.
std::optional<float> LandingDistanceFromCentre(const std::vector<Vec3>& way) {
    for (size_t i = 2; i < way.size(); ++i)
        if (way[i].y - way[i - 1].y >= way[i - 1].y - way[i - 2].y) return DistanceFromCentre(way[i - 1]);
    return {};
}
float BatZ(const CBatsman& man) { return (man.m_BatBoneTip ? *man.m_BatBoneTip : man.Object()).Position().z; }
int IdOf(const Ref<CBatsman>& man) { return man->QBPlayer()->m_iID; }

struct ObservedBall {
    // The two teams, and their scores when the bowler released the ball. In the first innings no score wins, so `RunsToWin` is
    // 1000.
    std::shared_ptr<CMatchDataVO> BattingSide, BowlingSide;
    int TotalAtRelease = 0, BallsAtRelease = 0, StrikerRunsAtRelease = 0, RunsToWin = 0;
    std::array<Ref<CBatsman>, 2> Batsmen;
    std::array<int, 2> Ids{};
    bool IsFreeHit = false;
    double Released = Time::Now();
    // What has happened since the release. `LastReachedEnds`: the end that each bat has reached last (1 = the striker's);
    // `CompletedRuns`: how often a bat has reached the other end.
    std::array<int, 2> LastReachedEnds{1, -1}, CompletedRuns{};
    double LastRunCompletedTime = 0;
    std::vector<Vec3> Path; // positions of the ball after the stroke
    Kind Type{};
    bool IsStruck = false, IsDead = false, IsRecordedInScore = false;
    int Boundary = 0;
    struct {
        int Who = -1, Runs = 0;
        bool HaveCrossed = false, IsBowlersWicket = false;
    } Out;
    bool IsOutcomeTooCloseToCompare = false; // one frame or half a metre would change the outcome, so this ball is not compared
    std::string BallEventLog;
};

struct InterprocessBallCounts {
    std::atomic<int> NextSeed, Balls, BallsTooCloseToCompare, BallsWithWrongOutcome;
};
InterprocessBallCounts& BallCounts = // in shared memory, because each match runs in a process of its own
    *static_cast<InterprocessBallCounts*>(
        mmap(nullptr, sizeof(InterprocessBallCounts), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));

class BallOutcomeChecker {
public:
    std::function<void()> BallReleaseCallback;
    void Update() {
        const auto hub = CGameModuleHandler::Instance();
        const auto ball = hub && hub->BallModuleHandler() ? hub->BallModuleHandler()->Ball() : Ref<CBall>();
        const auto flight = CBallFSM::Instance() ? CBallFSM::Instance()->CurrentState() : Ref<CBallState>();
        if (!ball || !flight || !hub->GetStriker() || !hub->GetNonStriker() || S::ReplayMode) return;
        const Flight does = flight->m_stateEvent, did = std::exchange(BallStateInLastFrame, does);
        if (S::isResultDeclaredForceFully || CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE))
            return CurrentBall.reset(); // the user has left the match, so this ball has no final score
        if (BareMatch::FindOpenPage(VQ_UIPage_EUIPageId::RESULT_PAGE)) return ExpectScoreMatchesField(false);
        if (does == Flight::BowlingProjectile && did != does) {
            ExpectScoreMatchesField(true);
            StartObservingDelivery();
        }
        if (!CurrentBall || CurrentBall->IsRecordedInScore) return;
        CurrentBall->IsRecordedInScore = CurrentBall->BattingSide->m_TotalScore != CurrentBall->TotalAtRelease ||
                                         CurrentBall->BowlingSide->m_BallsBowled != CurrentBall->BallsAtRelease;
        // The batsmen must end up at different ends, even if one of them was turning back when the ball ended.
        if (CurrentBall->IsRecordedInScore && !IsAnybodyOut()) ExpectBatsmenAtDifferentEnds();
        // Runs are counted until the ball is in the score, because a run that is completed in the ball's last frame still counts.
        if (!CurrentBall->IsRecordedInScore) {
            CountCompletedRuns();
            CurrentBall->Type = S::m_EBallType;
        }
        if (CurrentBall->IsDead) return;
        DetectBoundaryOrCatch(did, does, ball->Object().Position());
        DetectBrokenWickets();
        CurrentBall->IsDead = IsBallOver();
        if (CurrentBall->IsDead) OnBallDead();
    }

private:
    std::optional<ObservedBall> CurrentBall;
    Flight BallStateInLastFrame{};
    std::array<Stumps, 2> Wickets{};

    static Ref<CMatchScoreManager> Score() { return CGameFSM::S_FSM->MatchScoreManager; }
    static bool IsBallOver() { return CInGameFSM::InGameFSM()->IsCurrentState(CInGameState_StateEvents::BeforeResetForNextBall); }
    void LogEvent(const char* what) {
        const Vec3 ball = CGameModuleHandler::Instance()->BallModuleHandler()->Ball()->Object().Position();
        CurrentBall->BallEventLog += fmt::format("\n  {:.2f} s: {}; ball at {:.1f} {:.1f} {:.1f}, bats at {:.1f} and {:.1f}",
                                                 Time::Now() - CurrentBall->Released, what, ball.x, ball.y, ball.z,
                                                 BatZ(*CurrentBall->Batsmen[0]), BatZ(*CurrentBall->Batsmen[1]));
    }
    void StartObservingDelivery() {
        const auto hub = CGameModuleHandler::Instance();
        // online, the device that is not the master may show the ball late, and does not decide the score
        const bool isMirrored = CGameFSM::S_FSM->IsMultiplayerPeerGame();
        if (isMirrored && IsBallOver()) return;
        ObservedBall ball;
        ball.BattingSide = Score()->BattingSide(), ball.BowlingSide = Score()->BowlingSide();
        ball.Batsmen = {hub->GetStriker(), hub->GetNonStriker()};
        ball.Ids = {IdOf(ball.Batsmen[0]), IdOf(ball.Batsmen[1])};
        for (const int id : ball.Ids)
            EXPECT_EQ(ball.BattingSide->GetPlayerByID(id)->m_WicketType, Wicket::NOT_OUT) << "he is out, and bats on";
        ball.TotalAtRelease = ball.BattingSide->m_TotalScore, ball.BallsAtRelease = ball.BowlingSide->m_BallsBowled;
        ball.StrikerRunsAtRelease = ball.BattingSide->GetPlayerByID(ball.Ids[0])->m_RunsScored;
        ball.RunsToWin =
            S::ECurrentInning == S::EMatchInnings::FirstInning ? 1000 : ball.BowlingSide->m_TotalScore + 1 - ball.TotalAtRelease;
        ball.IsFreeHit = S::m_bIsFreeHit;
        if (!isMirrored) {
            ++BallCounts.Balls;
            CurrentBall = std::move(ball);
        }
        if (BallReleaseCallback) BallReleaseCallback();
    }
    bool IsAnybodyOut() const {
        return std::ranges::any_of(CurrentBall->Ids, [&](int id) {
            return CurrentBall->BattingSide->GetPlayerByID(id)->m_WicketType != Wicket::NOT_OUT;
        });
    }
    int Completed() const { return std::min(CurrentBall->CompletedRuns[0], CurrentBall->CompletedRuns[1]); }
    void RecordDismissal(int who, bool isBowlers) {
        if (CurrentBall->Out.Who >= 0) return;
        const float ahead = CurrentBall->Batsmen[0]->FeetPosition().z - CurrentBall->Batsmen[1]->FeetPosition().z;
        const bool isOneHome = CurrentBall->CompletedRuns[0] != CurrentBall->CompletedRuns[1];
        CurrentBall->Out = {who, Completed(), isOneHome || (Completed() % 2 ? ahead > 0 : ahead < 0), isBowlers};
    }
    void CountCompletedRuns() {
        for (const size_t i : {0u, 1u}) {
            const float bat = BatZ(*CurrentBall->Batsmen[i]);
            if (std::abs(bat) < Crease || (bat > 0) == (CurrentBall->LastReachedEnds[i] > 0)) continue;
            CurrentBall->LastReachedEnds[i] = -CurrentBall->LastReachedEnds[i], ++CurrentBall->CompletedRuns[i];
            CurrentBall->LastRunCompletedTime = Time::Now();
            LogEvent(i ? "the partner is home" : "the striker is home");
        }
    }
    void DetectBoundaryOrCatch(Flight previousState, Flight currentState, Vec3 place) {
        CurrentBall->IsStruck = CurrentBall->IsStruck || S::m_bBallHit;
        if (currentState == Flight::ThirdProjectile && (CurrentBall->Path.empty() || CurrentBall->Path.back() != place))
            CurrentBall->Path.push_back(place);
        const auto landing = LandingDistanceFromCentre(CurrentBall->Path);
        const float rope = S::m_BoundaryCheck;
        if (!CurrentBall->Boundary && CurrentBall->Out.Who < 0 &&
            (DistanceFromCentre(place) >= rope || currentState == Flight::RopeBounceState)) {
            const float down = landing ? *landing : place.y < 0.5f ? rope : 2 * rope;
            CurrentBall->Boundary = CurrentBall->IsStruck && down > rope ? 6 : 4;
            CurrentBall->IsOutcomeTooCloseToCompare =
                CurrentBall->IsOutcomeTooCloseToCompare || (CurrentBall->IsStruck && std::abs(down - rope) < 1);
            LogEvent("over the rope");
        }
        const bool isHeld = currentState == Flight::FielderInHand || currentState == Flight::WicketKeeperInHandState;
        if (!isHeld || previousState != Flight::ThirdProjectile || !CurrentBall->IsStruck) return;
        LogEvent(landing ? "picked up" : "caught");
        const std::vector before(CurrentBall->Path.begin(),
                                 CurrentBall->Path.end() - std::min<std::ptrdiff_t>(5, std::ssize(CurrentBall->Path)));
        CurrentBall->IsOutcomeTooCloseToCompare =
            // fielders' hands move once a frame, so a ball caught just above the grass may have touched it
            CurrentBall->IsOutcomeTooCloseToCompare || (landing && !LandingDistanceFromCentre(before));
        if (!landing && !CurrentBall->Boundary) RecordDismissal(0, true);
    }
    void DetectBrokenWickets() {
        const Ref<CStumpsFSM> ends[]{CStumpsStrikerFSM::StumpsFSM(), CStumpsNonStrikerFSM::StumpsFSM()};
        for (const size_t i : {0u, 1u}) {
            const Stumps now = ends[i]->m_currentState ? ends[i]->m_currentState->m_stateEvent : Stumps::None;
            if (std::exchange(Wickets[i], now) == now) continue;
            if (now == Stumps::StrikerBowledState) LogEvent("bowled"), RecordDismissal(0, true);
            if (now == Stumps::StrikerDirectHitState) RecordRunOutIfShort(1);
            if (now == Stumps::NonStrikerDirectHitState) RecordRunOutIfShort(-1);
        }
    }
    void RecordRunOutIfShort(int end) { // nobody is run out while a bat is grounded behind the crease at this end
        LogEvent("the wicket is broken");
        const auto shortBy = [&](size_t man) { return Crease - static_cast<float>(end) * BatZ(*CurrentBall->Batsmen[man]); };
        const float striker = shortBy(0), partner = shortBy(1), least = std::min(striker, partner);
        const int nearer = striker < partner ? 0 : 1;
        // A batsman who leans out of the crease without running may or may not be out. Such a ball is too close to judge.
        const bool leansOut = least > 0 && least < 1.2f && CurrentBall->LastReachedEnds[static_cast<size_t>(nearer)] == end;
        CurrentBall->IsOutcomeTooCloseToCompare = CurrentBall->IsOutcomeTooCloseToCompare || leansOut ||
                                                  std::abs(least) < std::max(0.15f, 10 * Time::Delta()) ||
                                                  std::abs(striker - partner) < std::max(0.5f, 15 * Time::Delta()) ||
                                                  Time::Now() - CurrentBall->LastRunCompletedTime < 0.03;
        if (least > 0) RecordDismissal(nearer, false);
    }
    void OnBallDead() {
        LogEvent("dead");
        ExpectBatsmenAtDifferentEnds();
    }
    void ExpectBatsmenAtDifferentEnds() {
        if (!CurrentBall->Batsmen[0] || !CurrentBall->Batsmen[1]) return; // the innings is over, so the batsmen have left
        const float striker = BatZ(*CurrentBall->Batsmen[0]), partner = BatZ(*CurrentBall->Batsmen[1]);
        if (std::min(striker, partner) <= Crease && std::max(striker, partner) >= -Crease) return;
        ++BallCounts.BallsWithWrongOutcome;
        ADD_FAILURE() << "both are at one end" << CurrentBall->BallEventLog;
    }
    BallOutcome
    ComputeObservedOutcome(bool isLegBefore) const { // leg before cannot be measured here, so the umpire's decision is passed in
        if (CurrentBall->Type == Kind::DEAD_BALL) return {.IsFreeHitNext = CurrentBall->IsFreeHit};
        const bool isLegal = CurrentBall->Type == Kind::NORMAL_BALL;
        auto out = CurrentBall->Out;
        if (isLegBefore) out = {0, 0, false, true};
        if (out.IsBowlersWicket && (CurrentBall->IsFreeHit || !isLegal)) out = {};
        const int run = out.Who < 0 ? Completed() : out.Runs;
        const int runs = CurrentBall->Boundary ? CurrentBall->Boundary
                         : out.IsBowlersWicket ? 0
                                               : std::min(run, std::max(0, CurrentBall->RunsToWin - !isLegal));
        BallOutcome ball{runs + !isLegal, CurrentBall->IsStruck ? runs : 0, isLegal, out.Who};
        if (out.Who >= 0) (out.Who ? ball.NonStriker : ball.Striker) = 2;
        const bool haveChanged = !CurrentBall->Boundary && (run % 2 != 0) != out.HaveCrossed;
        if (haveChanged != (isLegal && Overs::IsBetweenOvers(CurrentBall->BallsAtRelease + 1)))
            std::swap(ball.Striker, ball.NonStriker);
        ball.IsFreeHitNext = HasFreeHits() && (CurrentBall->Type == Kind::NO_BALL || (CurrentBall->IsFreeHit && !isLegal));
        return ball;
    }
    void ExpectScoreMatchesField(bool doesMatchGoOn) {
        if (!CurrentBall) return;
        const auto striker = CurrentBall->BattingSide->GetPlayerByID(CurrentBall->Ids[0]),
                   partner = CurrentBall->BattingSide->GetPlayerByID(CurrentBall->Ids[1]);
        const BallOutcome field = ComputeObservedOutcome(striker->m_WicketType == Wicket::LBW);
        BallOutcome book = field;
        book.Runs = CurrentBall->BattingSide->m_TotalScore - CurrentBall->TotalAtRelease;
        book.RunsOffTheBat = striker->m_RunsScored - CurrentBall->StrikerRunsAtRelease;
        book.Balls = CurrentBall->BowlingSide->m_BallsBowled - CurrentBall->BallsAtRelease;
        book.Out = striker->m_WicketType != Wicket::NOT_OUT ? 0 : partner->m_WicketType != Wicket::NOT_OUT ? 1 : -1;
        if (doesMatchGoOn && CurrentBall->BattingSide == Score()->BattingSide()) {
            const auto who = [&](const Ref<CBatsman>& man) {
                return static_cast<int>(std::ranges::find(CurrentBall->Ids, IdOf(man)) - CurrentBall->Ids.begin());
            };
            book.Striker = who(CGameModuleHandler::Instance()->GetStriker());
            book.NonStriker = who(CGameModuleHandler::Instance()->GetNonStriker());
            book.IsFreeHitNext = S::m_bIsFreeHit;
        }
        BallCounts.BallsTooCloseToCompare += CurrentBall->IsOutcomeTooCloseToCompare;
        if (!CurrentBall->IsOutcomeTooCloseToCompare && book != field) {
            ++BallCounts.BallsWithWrongOutcome;
            ADD_FAILURE() << "the book:  " << book.Text() << "\n  the field: " << field.Text() << CurrentBall->BallEventLog;
        }
        CurrentBall.reset();
    }
};
} // namespace

void FieldWatch::StartCheckingScore(std::function<void()> onBallReleased) {
    static BallOutcomeChecker watcher;
    static bool isWatching = false;
    watcher.BallReleaseCallback = std::move(onBallReleased);
    if (std::exchange(isWatching, true)) return;
    // Observes fixed steps, too, because one frame may contain several of them.
    for (const FramePhase turn : {FramePhase::FixedStep, FramePhase::FrameEnd})
        OnFramePhase(turn, 1000, [](float) { watcher.Update(); });
}

void FieldWatch::PlayMatches(int count, const std::function<void(int seed)>& play) {
    const auto number = [](const char* name, int otherwise) {
        return std::getenv(name) ? std::atoi(std::getenv(name)) : otherwise;
    };
    const int seconds = number("SECONDS", 0);
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
    BallCounts.NextSeed = number("SEED", 1);
    const int last = BallCounts.NextSeed + count - 1;
    // Jobs are processes, because they fork: a lock that another thread held during the fork would never be released.
    std::vector<pid_t> jobs;
    for (int i = number("JOBS", 1); i > 0; --i) {
        jobs.push_back(fork());
        if (jobs.back() != 0) continue;
        bool hasFailed = false;
        for (int own = BallCounts.NextSeed++; seconds ? std::chrono::steady_clock::now() < end : own <= last;
             own = BallCounts.NextSeed++) {
            // a process for each match, because the first failure would mark all later matches as failed, too
            const pid_t match = fork();
            if (match == 0) {
                SCOPED_TRACE(fmt::format("SEED={}", own));
                play(own);
                std::cout.flush();
                _exit(testing::Test::HasFailure());
            }
            int state = 1;
            waitpid(match, &state, 0);
            hasFailed |= state != 0;
        }
        _exit(hasFailed);
    }
    for (const pid_t job : jobs) {
        int state = 1;
        waitpid(job, &state, 0);
        EXPECT_EQ(state, 0);
    }
    std::cout << BallCounts.Balls << " balls, " << BallCounts.BallsWithWrongOutcome << " differ, "
              << BallCounts.BallsTooCloseToCompare << " were too close to tell" << std::endl;
}
