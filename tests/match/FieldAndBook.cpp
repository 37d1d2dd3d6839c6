// The score book beside the real field. Where ball, bats and wickets are in each frame says what a ball has brought. Before the
// next one the book must say the same. All kinds of hands bat, bowl, run and turn back; they skip scenes and pause.
// SECONDS=600 [SEED=1] [JOBS=4] build/tests --gtest_filter=FieldAndBook.* watches for so long, in as many processes. SECONDS=1
// with the SEED of a ball that differs brings its match again.
#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingInput_DPad.h"
#include "bowling/CStumpsFSM.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Running.h"
#include "data/CQBModelPlayer.h"
#include "devtools/BareMatch.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/Overs.h"
#include "match/WholeMatch.h"
#include "platform/application/Application.h"
#include "platform/core/Chance.h"
#include "platform/core/Engine.h"
#include "platform/core/Time.h"
#include "platform/interface/Layout.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

#include <fmt/format.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {
using Kind = CGameSettings_EBallType;
using Wicket = CGameSettings_EWicketType;
using Flight = CBallState_StateEvents;
using Stumps = CStumpsState_StateEvents;
constexpr float Crease = 9;

// What a ball has brought. Who faced it is 0, his partner 1, whoever comes in for one of them 2.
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
// Where a struck ball came down first. In the air it falls faster from step to step.
std::optional<float> Landing(const std::vector<Vec3>& way) {
    for (size_t i = 2; i < way.size(); ++i)
        if (way[i].y - way[i - 1].y >= way[i - 1].y - way[i - 2].y) return Away(way[i - 1]);
    return {};
}
float BatOf(const CBatsman& man) { return (man.m_BatBoneTip ? *man.m_BatBoneTip : man.Object()).Position().z; }
int IdOf(const Ref<CBatsman>& man) { return man->QBPlayer()->m_iID; }
float Any(float from, float to) { return Chance::Shared().Between(from, to); }
bool Whim(float chance) { return Any(0, 1) < chance; }

struct Ball {
    // At its release
    std::shared_ptr<CMatchDataVO> In, Field;
    int Total = 0, Bowled = 0, Own = 0, Needed = 0; // by the side, at it, by the striker; to win
    std::array<Ref<CBatsman>, 2> Men;
    std::array<int, 2> Ids{};
    bool IsFreeHit = false;
    double Released = Time::Now();
    // Since then
    std::array<int, 2> At{1, -1}, Runs{}; // the end that their bats have reached last, and how often that was another one
    double LastHome = 0;
    std::vector<Vec3> Way; // off the bat
    Kind Type{};
    bool IsStruck = false, IsDead = false, IsBooked = false;
    int Boundary = 0;
    struct {
        int Who = -1, Runs = 0;
        bool HaveCrossed = false, IsBowlers = false;
    } Out;
    bool IsTooClose = false; // a frame or half a metre decides
    std::string Story;
};

class FieldAndBook : public WholeMatch {
protected:
    struct Sums {
        std::atomic<int> Seed, Balls, Close, Differ;
    };
    Sums& All = *static_cast<Sums*>(mmap(nullptr, sizeof(Sums), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    std::optional<Ball> Now;
    bool IsWatching = false;
    Flight Was{};
    std::array<Stumps, 2> Wickets{};

    // The hands are others for each ball.
    PersonsHand Hand;
    bool Leaves = false;
    std::array<float, 3> Taps{}; // RUN, GO BACK and DIVE: how likely in a frame. Without any he runs with sense
    float Skips = 0;
    void TakeOtherHands() {
        static constexpr std::array<float, 3> taps[]{
            {}, {}, {}, {}, {1}, {0.1f}, {0.02f}, {1, 0.01f}, {1, 0, 0.05f}, {0.05f, 0.02f, 0.02f}};
        Taps = taps[Chance::Shared().Between(0, std::size(taps))];
        Hand.Strikes = static_cast<PersonsHand::Strokes>(Chance::Shared().Between(0, 7));
        Hand.Bowls = static_cast<PersonsHand::Balls>(Chance::Shared().Between(0, 3));
        Hand.Off = Whim(0.3f) ? 0.12f : 0.05f;
        Leaves = Whim(0.1f);
        Skips = 1 / Any(1, 200);
    }
    void Bat() override {
        if (!Leaves) Hand.Bat();
    }
    void Bowl() override {
        if (!CBowlingFSM::Instance()->IsIn(CBowlingState_EStateEvents::BowlingIdleState)) return;
        if (Whim(0.8f)) return Hand.Bowl();
        CBowlingInput_DPad::OnInputComplete({Any(-1.5f, 1.5f), 0, Any(2, 9)}, Any(-1, 1),
                                            Any(0.3f, 1)); // also wides and no-balls
    }
    void CallRuns() override {
        if (Taps == std::array<float, 3>{}) return Hand.CallRuns();
        for (const auto& [button, often] : {std::pair("Run", Taps[0]), {"Cancel", Taps[1]}, {"Dive", Taps[2]}})
            if (Whim(often)) BareMatch::Press(Page::RUNNING_CONTROL_PAGE, button);
    }
    void SkipAndPause() {
        if (Shown(Page::SKIP_PAGE) && Whim(Skips)) Game->OnSkipButtonClick();
        if (Whim(0.0005f)) BareMatch::Press(Page::PAUSE_BUTTON_PAGE, "Pause");
        if (Whim(0.1f)) BareMatch::Press(Page::PAUSE_PAGE, "Panel/Resume");
    }

    // What can be seen
    void Note(const char* what) {
        const Vec3 ball = CGameModuleHandler::Instance()->BallModuleHandler()->Ball()->Object().Position();
        Now->Story +=
            fmt::format("\n  {:.2f} s: {}; ball at {:.1f} {:.1f} {:.1f}, bats at {:.1f} and {:.1f}", Time::Now() - Now->Released,
                        what, ball.x, ball.y, ball.z, BatOf(*Now->Men[0]), BatOf(*Now->Men[1]));
    }
    void Release() {
        const auto hub = CGameModuleHandler::Instance();
        Now.emplace();
        Now->In = Score->BattingSide(), Now->Field = Score->BowlingSide();
        Now->Men = {hub->GetStriker(), hub->GetNonStriker()};
        Now->Ids = {IdOf(Now->Men[0]), IdOf(Now->Men[1])};
        Now->Total = Now->In->m_TotalScore, Now->Bowled = Now->Field->m_BallsBowled;
        Now->Own = Now->In->GetPlayerByID(Now->Ids[0])->m_RunsScored;
        Now->Needed = S::ECurrentInning == S::EMatchInnings::FirstInning ? 1000 : Now->Field->m_TotalScore + 1 - Now->Total;
        Now->IsFreeHit = S::m_bIsFreeHit;
        ++All.Balls;
        TakeOtherHands();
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
    void FollowBall(Flight does, Vec3 place) {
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
        if (!isHeld || Was != Flight::ThirdProjectile || !Now->IsStruck) return;
        Note(landing ? "picked up" : "caught");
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
    void Break(int end) { // whoever has his bat over the line there saves both
        Note("the wicket is broken");
        const auto shortBy = [&](size_t man) { return Crease - static_cast<float>(end) * BatOf(*Now->Men[man]); };
        const float striker = shortBy(0), partner = shortBy(1), least = std::min(striker, partner);
        const int nearer = striker < partner ? 0 : 1;
        const bool leansOut = least > 0 && least < 1.2f && Now->At[static_cast<size_t>(nearer)] == end; // he does not run
        Now->IsTooClose = Now->IsTooClose || leansOut || std::abs(least) < 0.15f || std::abs(striker - partner) < 0.5f ||
                          Time::Now() - Now->LastHome < 0.03;
        if (least > 0) Fall(nearer, false);
    }
    void End() {
        Note("dead");
        const float striker = BatOf(*Now->Men[0]), partner = BatOf(*Now->Men[1]);
        if (std::min(striker, partner) <= Crease && std::max(striker, partner) >= -Crease) return;
        ++All.Differ;
        ADD_FAILURE() << "both are at one end" << Now->Story;
    }
    void Watch() {
        const auto hub = CGameModuleHandler::Instance();
        const auto ball = hub && hub->BallModuleHandler() ? hub->BallModuleHandler()->Ball() : Ref<CBall>();
        const auto flight = CBallFSM::Instance() ? CBallFSM::Instance()->CurrentState() : Ref<CBallState>();
        if (!ball || !flight || S::ReplayMode) return;
        const Flight does = flight->m_stateEvent;
        if (does == Flight::BowlingProjectile && Was != does) {
            Compare(true);
            Release();
        }
        if (Now && !Now->IsBooked) {
            Now->IsBooked = Now->In->m_TotalScore != Now->Total || Now->Field->m_BallsBowled != Now->Bowled;
            if (Now->IsBooked && Time::Now() - Now->LastHome < 0.05) Now->IsTooClose = true; // whether that run still counts
            if (!Now->IsBooked) { // which may happen in the frame that ends the ball
                FollowBats();     // a run that was under way counts
                Now->Type = S::m_EBallType;
            }
            if (!Now->IsDead) {
                FollowBall(does, ball->Object().Position());
                FollowWickets();
                Now->IsDead = IsIn(CInGameState_StateEvents::BeforeResetForNextBall);
                if (Now->IsDead) End();
            }
        }
        Was = does;
    }

    Brought Reckon(bool isLegBefore) const { // which is a matter of opinion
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
        ball.IsFreeHitNext = Now->Type == Kind::NO_BALL || (Now->IsFreeHit && !isLegal);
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
        if (goesOn && Now->In == Score->BattingSide()) {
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

    // Each match is a run of the game by itself: its seed brings it again, whatever came before.
    void SetUp() override {}
    void TearDown() override {}
    void PlayMatch(int seed) {
        WholeMatch::SetUp();
        Chance::Shared().Seed(static_cast<uint64_t>(seed));
        Layout::UnseenEvery = 30;
        Prepare();
        Log::IsOn = false;
        S::SetShouldAssistGame(false);
        S::MaxBallToLoopAGame = static_cast<int16_t>(5 * S::m_ballsPerOver);
        S::PowerPlayOvers = 2;
        seed % 2 ? Game->TossPlayerSelectedBattingCallback() : Game->TossPlayerSelectedBowlingCallback();
        IsWatching = true;
        for (const Turn turn : {Turn::FixedStep, Turn::FrameEnd}) // each step of the ball, and also frames that are not drawn
            OnTurn(turn, 1000, [this](float) {
                if (IsWatching) Watch();
            });
        PlayUntil([this] {
            SkipAndPause();
            return static_cast<bool>(Shown(Page::RESULT_PAGE));
        });
        IsWatching = false;
        Compare(false);
        WholeMatch::TearDown();
    }
};
} // namespace

TEST_F(FieldAndBook, Agree) {
    const auto number = [](const char* name, int otherwise) {
        return std::getenv(name) ? std::atoi(std::getenv(name)) : otherwise;
    };
    const int seconds = number("SECONDS", 0);
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
    All.Seed = number("SEED", 1);
    const int last = All.Seed + 7;
    const auto play = [&] {
        for (int own = All.Seed++; seconds ? std::chrono::steady_clock::now() < end : own <= last; own = All.Seed++) {
            SCOPED_TRACE(fmt::format("SEED={}", own));
            UntilKilled([&] { PlayMatch(own); });
        }
    };
    std::vector<pid_t> jobs; // no threads: a match that begins while another one holds a lock would wait for it for ever
    for (int i = number("JOBS", 1); i > 0; --i) {
        jobs.push_back(fork());
        if (jobs.back() != 0) continue;
        play();
        std::cout.flush();
        _exit(HasFailure());
    }
    for (const pid_t job : jobs) {
        int state = 1;
        waitpid(job, &state, 0);
        EXPECT_EQ(state, 0);
    }
    std::cout << All.Balls << " balls, " << All.Differ << " differ, " << All.Close << " were too close to tell" << std::endl;
}
