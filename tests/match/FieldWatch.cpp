#include "match/FieldWatch.h"
#include "Play.h"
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
struct Brought {
    int Runs = 0, OffTheBat = 0, Balls = 0, Out = -1, Faces = 0, Waits = 1;
    bool IsFreeHitNext = false;
    bool operator==(const Brought&) const = default;
    std::string Text() const {
        const char* men[]{"nobody", "the striker", "his partner", "the next man"};
        return fmt::format("{} runs, {} of them off the bat; {} balls; {} is out; then {} faces and {} waits{}", Runs, OffTheBat,
                           Balls, men[Out + 1], men[Faces + 1], men[Waits + 1], IsFreeHitNext ? ", with a free hit" : "");
    }
};

float Away(Vec3 place) { return glm::length(Vec2(place.x, place.z)); }
// Distance from the centre at which a struck ball first touched the ground. A ball in the air falls faster from step to step, so
// the first step that breaks this rule is the landing.
std::optional<float> Landing(const std::vector<Vec3>& way) {
    for (size_t i = 2; i < way.size(); ++i)
        if (way[i].y - way[i - 1].y >= way[i - 1].y - way[i - 2].y) return Away(way[i - 1]);
    return {};
}
float BatOf(const CBatsman& man) { return (man.m_BatBoneTip ? *man.m_BatBoneTip : man.Object()).Position().z; }
int IdOf(const Ref<CBatsman>& man) { return man->QBPlayer()->m_iID; }

struct Ball {
    // The score at the release
    std::shared_ptr<CMatchDataVO> In, Field;
    // total of the batting side, balls of the bowling side, runs of the striker, runs that would win the match
    int Total = 0, Bowled = 0, Own = 0, Needed = 0;
    std::array<Ref<CBatsman>, 2> Men;
    std::array<int, 2> Ids{};
    bool IsFreeHit = false;
    double Released = Time::Now();
    // What has happened since the release. `LastEnds`: the end that each bat has reached last (1 = the striker's);
    // `CompletedRuns`: how often a bat has reached the other end.
    std::array<int, 2> At{1, -1}, Runs{};
    double LastHome = 0;
    std::vector<Vec3> Way; // positions of the ball after the stroke
    Kind Type{};
    bool IsStruck = false, IsDead = false, IsBooked = false;
    int Boundary = 0;
    struct {
        int Who = -1, Runs = 0;
        bool HaveCrossed = false, IsBowlers = false;
    } Out;
    bool IsTooClose = false; // one frame or half a metre would change the outcome, so this ball is not compared
    std::string Story;
};

struct Sums {
    std::atomic<int> Seed, Balls, Close, Differ;
};
Sums& All = // in memory that all processes share
    *static_cast<Sums*>(mmap(nullptr, sizeof(Sums), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));

class Watcher {
public:
    std::function<void()> Released;
    void Look() {
        const auto hub = CGameModuleHandler::Instance();
        const auto ball = hub && hub->BallModuleHandler() ? hub->BallModuleHandler()->Ball() : Ref<CBall>();
        const auto flight = CBallFSM::Instance() ? CBallFSM::Instance()->CurrentState() : Ref<CBallState>();
        if (!ball || !flight || !hub->GetStriker() || !hub->GetNonStriker() || S::ReplayMode) return;
        const Flight does = flight->m_stateEvent, did = std::exchange(Was, does);
        if (S::isResultDeclaredForceFully || CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE))
            return Now.reset(); // the match was left during this ball
        if (BareMatch::Shown(VQ_UIPage_EUIPageId::RESULT_PAGE)) return Compare(false);
        if (does == Flight::BowlingProjectile && did != does) {
            Compare(true);
            Release();
        }
        if (!Now || Now->IsBooked) return;
        Now->IsBooked = Now->In->m_TotalScore != Now->Total || Now->Field->m_BallsBowled != Now->Bowled;
        // the batsmen must stand at different ends, even if one of them was turning when the ball ended
        if (Now->IsBooked && !IsAnybodyOut()) ExpectApart();
        // Bats are followed until the ball is booked, because a run that was under way still counts. It may be completed in the
        // frame that ends the ball.
        if (!Now->IsBooked) {
            FollowBats(); // a run that was under way counts
            Now->Type = S::m_EBallType;
        }
        if (Now->IsDead) return;
        FollowBall(did, does, ball->Object().Position());
        FollowWickets();
        Now->IsDead = IsJudged();
        if (Now->IsDead) End();
    }

private:
    std::optional<Ball> Now;
    Flight Was{};
    std::array<Stumps, 2> Wickets{};

    static Ref<CMatchScoreManager> Score() { return CGameFSM::S_FSM->MatchScoreManager; }
    static bool IsJudged() { return CInGameFSM::InGameFSM()->IsCurrentState(CInGameState_StateEvents::BeforeResetForNextBall); }
    void Note(const char* what) {
        const Vec3 ball = CGameModuleHandler::Instance()->BallModuleHandler()->Ball()->Object().Position();
        Now->Story +=
            fmt::format("\n  {:.2f} s: {}; ball at {:.1f} {:.1f} {:.1f}, bats at {:.1f} and {:.1f}", Time::Now() - Now->Released,
                        what, ball.x, ball.y, ball.z, BatOf(*Now->Men[0]), BatOf(*Now->Men[1]));
    }
    void Release() {
        const auto hub = CGameModuleHandler::Instance();
        // online, the mirrored device may show the ball late, and the other device keeps the score
        const bool isMirrored = CGameFSM::S_FSM->IsMultiplayerPeerGame();
        if (isMirrored && IsJudged()) return;
        Ball ball;
        ball.In = Score()->BattingSide(), ball.Field = Score()->BowlingSide();
        ball.Men = {hub->GetStriker(), hub->GetNonStriker()};
        ball.Ids = {IdOf(ball.Men[0]), IdOf(ball.Men[1])};
        for (const int id : ball.Ids)
            EXPECT_EQ(ball.In->GetPlayerByID(id)->m_WicketType, Wicket::NOT_OUT) << "he is out, and bats on";
        ball.Total = ball.In->m_TotalScore, ball.Bowled = ball.Field->m_BallsBowled;
        ball.Own = ball.In->GetPlayerByID(ball.Ids[0])->m_RunsScored;
        ball.Needed = S::ECurrentInning == S::EMatchInnings::FirstInning ? 1000 : ball.Field->m_TotalScore + 1 - ball.Total;
        ball.IsFreeHit = S::m_bIsFreeHit;
        if (!isMirrored) {
            ++All.Balls;
            Now = std::move(ball);
        }
        if (Released) Released();
    }
    bool IsAnybodyOut() const {
        return std::ranges::any_of(Now->Ids, [&](int id) { return Now->In->GetPlayerByID(id)->m_WicketType != Wicket::NOT_OUT; });
    }
    int Completed() const { return std::min(Now->Runs[0], Now->Runs[1]); }
    void Fall(int who, bool isBowlers) {
        if (Now->Out.Who >= 0) return;
        const float ahead = Now->Men[0]->Feet().z - Now->Men[1]->Feet().z;
        const bool isOneHome = Now->Runs[0] != Now->Runs[1];
        Now->Out = {who, Completed(), isOneHome || (Completed() % 2 ? ahead > 0 : ahead < 0), isBowlers};
    }
    void FollowBats() {
        for (const size_t i : {0u, 1u}) {
            const float bat = BatOf(*Now->Men[i]);
            if (std::abs(bat) < Crease || (bat > 0) == (Now->At[i] > 0)) continue;
            Now->At[i] = -Now->At[i], ++Now->Runs[i];
            Now->LastHome = Time::Now();
            Note(i ? "the partner is home" : "the striker is home");
        }
    }
    void FollowBall(Flight did, Flight does, Vec3 place) {
        Now->IsStruck = Now->IsStruck || S::m_bBallHit;
        if (does == Flight::ThirdProjectile && (Now->Way.empty() || Now->Way.back() != place)) Now->Way.push_back(place);
        const auto landing = Landing(Now->Way);
        const float rope = S::m_BoundaryCheck;
        if (!Now->Boundary && Now->Out.Who < 0 && (Away(place) >= rope || does == Flight::RopeBounceState)) {
            const float down = landing ? *landing : place.y < 0.5f ? rope : 2 * rope;
            Now->Boundary = Now->IsStruck && down > rope ? 6 : 4;
            Now->IsTooClose = Now->IsTooClose || (Now->IsStruck && std::abs(down - rope) < 1);
            Note("over the rope");
        }
        const bool isHeld = does == Flight::FielderInHand || does == Flight::WicketKeeperInHandState;
        if (!isHeld || did != Flight::ThirdProjectile || !Now->IsStruck) return;
        Note(landing ? "picked up" : "caught");
        const std::vector before(Now->Way.begin(), Now->Way.end() - std::min<std::ptrdiff_t>(5, std::ssize(Now->Way)));
        Now->IsTooClose =
            // fielders' hands move once a frame, so a ball caught just above the grass may have touched it
            Now->IsTooClose || (landing && !Landing(before));
        if (!landing && !Now->Boundary) Fall(0, true);
    }
    void FollowWickets() {
        const Ref<CStumpsFSM> ends[]{CStumpsStrikerFSM::StumpsFSM(), CStumpsNonStrikerFSM::StumpsFSM()};
        for (const size_t i : {0u, 1u}) {
            const Stumps now = ends[i]->m_currentState ? ends[i]->m_currentState->m_stateEvent : Stumps::None;
            if (std::exchange(Wickets[i], now) == now) continue;
            if (now == Stumps::StrikerBowledState) Note("bowled"), Fall(0, true);
            if (now == Stumps::StrikerDirectHitState) Break(1);
            if (now == Stumps::NonStrikerDirectHitState) Break(-1);
        }
    }
    void Break(int end) { // a bat over the line at this end saves both batsmen
        Note("the wicket is broken");
        const auto shortBy = [&](size_t man) { return Crease - static_cast<float>(end) * BatOf(*Now->Men[man]); };
        const float striker = shortBy(0), partner = shortBy(1), least = std::min(striker, partner);
        const int nearer = striker < partner ? 0 : 1;
        // the batsman leans out of the crease, but does not run
        const bool leansOut = least > 0 && least < 1.2f && Now->At[static_cast<size_t>(nearer)] == end;
        Now->IsTooClose = Now->IsTooClose || leansOut || std::abs(least) < std::max(0.15f, 10 * Time::Delta()) ||
                          std::abs(striker - partner) < std::max(0.5f, 15 * Time::Delta()) || Time::Now() - Now->LastHome < 0.03;
        if (least > 0) Fall(nearer, false);
    }
    void End() {
        Note("dead");
        ExpectApart();
    }
    void ExpectApart() {
        if (!Now->Men[0] || !Now->Men[1]) return; // the innings is over, so the batsmen have left
        const float striker = BatOf(*Now->Men[0]), partner = BatOf(*Now->Men[1]);
        if (std::min(striker, partner) <= Crease && std::max(striker, partner) >= -Crease) return;
        ++All.Differ;
        ADD_FAILURE() << "both are at one end" << Now->Story;
    }
    Brought Reckon(bool isLegBefore) const { // leg before cannot be measured here, so the umpire's decision is passed in
        if (Now->Type == Kind::DEAD_BALL) return {.IsFreeHitNext = Now->IsFreeHit};
        const bool isLegal = Now->Type == Kind::NORMAL_BALL;
        auto out = Now->Out;
        if (isLegBefore) out = {0, 0, false, true};
        if (out.IsBowlers && (Now->IsFreeHit || !isLegal)) out = {};
        const int run = out.Who < 0 ? Completed() : out.Runs;
        const int runs = Now->Boundary ? Now->Boundary : out.IsBowlers ? 0 : std::min(run, std::max(0, Now->Needed - !isLegal));
        Brought ball{runs + !isLegal, Now->IsStruck ? runs : 0, isLegal, out.Who};
        if (out.Who >= 0) (out.Who ? ball.Waits : ball.Faces) = 2;
        const bool haveChanged = !Now->Boundary && (run % 2 != 0) != out.HaveCrossed;
        if (haveChanged != (isLegal && Overs::IsBetween(Now->Bowled + 1))) std::swap(ball.Faces, ball.Waits);
        ball.IsFreeHitNext = HasFreeHits() && (Now->Type == Kind::NO_BALL || (Now->IsFreeHit && !isLegal));
        return ball;
    }
    void Compare(bool goesOn) {
        if (!Now) return;
        const auto striker = Now->In->GetPlayerByID(Now->Ids[0]), partner = Now->In->GetPlayerByID(Now->Ids[1]);
        const Brought field = Reckon(striker->m_WicketType == Wicket::LBW);
        Brought book = field;
        book.Runs = Now->In->m_TotalScore - Now->Total;
        book.OffTheBat = striker->m_RunsScored - Now->Own;
        book.Balls = Now->Field->m_BallsBowled - Now->Bowled;
        book.Out = striker->m_WicketType != Wicket::NOT_OUT ? 0 : partner->m_WicketType != Wicket::NOT_OUT ? 1 : -1;
        if (goesOn && Now->In == Score()->BattingSide()) {
            const auto who = [&](const Ref<CBatsman>& man) {
                return static_cast<int>(std::ranges::find(Now->Ids, IdOf(man)) - Now->Ids.begin());
            };
            book.Faces = who(CGameModuleHandler::Instance()->GetStriker());
            book.Waits = who(CGameModuleHandler::Instance()->GetNonStriker());
            book.IsFreeHitNext = S::m_bIsFreeHit;
        }
        All.Close += Now->IsTooClose;
        if (!Now->IsTooClose && book != field) {
            ++All.Differ;
            ADD_FAILURE() << "the book:  " << book.Text() << "\n  the field: " << field.Text() << Now->Story;
        }
        Now.reset();
    }
};
} // namespace

void FieldWatch::Begin(std::function<void()> released) {
    static Watcher watcher;
    static bool isWatching = false;
    watcher.Released = std::move(released);
    if (std::exchange(isWatching, true)) return;
    for (const Turn turn : {Turn::FixedStep, Turn::FrameEnd}) // also at each fixed step, because some frames are not drawn
        OnTurn(turn, 1000, [](float) { watcher.Look(); });
}

void FieldWatch::PlayMatches(int count, const std::function<void(int seed)>& play) {
    const auto number = [](const char* name, int otherwise) {
        return std::getenv(name) ? std::atoi(std::getenv(name)) : otherwise;
    };
    const int seconds = number("SECONDS", 0);
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
    All.Seed = number("SEED", 1);
    const int last = All.Seed + count - 1;
    // processes instead of threads: a match that starts while another thread holds a lock would wait forever
    std::vector<pid_t> jobs;
    for (int i = number("JOBS", 1); i > 0; --i) {
        jobs.push_back(fork());
        if (jobs.back() != 0) continue;
        bool hasFailed = false;
        for (int own = All.Seed++; seconds ? std::chrono::steady_clock::now() < end : own <= last; own = All.Seed++) {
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
    std::cout << All.Balls << " balls, " << All.Differ << " differ, " << All.Close << " were too close to tell" << std::endl;
}
