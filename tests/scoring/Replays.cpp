// A replay must show what was drawn when the ball was played.
#include "GameTest.h"
#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallBowlingProjectile.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/WholeMatch.h"
#include "platform/core/Engine.h"
#include "platform/core/StepInterpolation.h"
#include "platform/core/Time.h"
#include "platform/core/TransformRecording.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchScoreManager.h"

namespace {
struct DrawnMoment {
    double Time = 0; // seconds since the ball left the bowler's hand
    Vec3 Ball{0}, Striker{0};
};
std::function<void()> OnFrameDrawn;
[[maybe_unused]] const bool CallsOnFrameDrawn = OnFramePhase(FramePhase::FrameEnd, -1, [](float) {
    if (OnFrameDrawn) OnFrameDrawn();
});
} // namespace

class Replays : public WholeMatch {
protected:
    SimulatedPlayer Player;
    std::vector<DrawnMoment> Live;
    double ReleaseTime = 0;
    bool HasReplayBegun = false;
    int ReplayCount = 0;
    std::set<CGameSettings_EWicketType> Outcomes;
    void Bat() override { Player.Bat(); }
    void TearDown() override {
        OnFrameDrawn = {};
        WholeMatch::TearDown();
    }
    void CompareReplayWithLiveBall() {
        using enum CInGameState_StateEvents;
        const auto balls = CBallFSM::Instance();
        if (!balls || !balls->CurrentState()) return;
        if (const auto flight = balls->CurrentState().As<CBallBowlingProjectile>()) {
            if (flight->m_enumerator == 0) return;
            if (flight->m_enumerator < 4) {
                ReleaseTime = Engine::FixedStepTime() - Time::FixedStep * static_cast<double>(flight->m_enumerator - 1);
                if (!S::ReplayMode) Live.clear();
                if (S::ReplayMode && !std::exchange(HasReplayBegun, true)) ++ReplayCount;
            }
        } else if (balls->IsInState(CBallState_StateEvents::InHand) || balls->IsInState(CBallState_StateEvents::Idle)) {
            ReleaseTime = 0;
            HasReplayBegun = false;
        }
        if (ReleaseTime == 0) return;
        const ScopedInterpolation asDrawn;
        const auto hub = CGameModuleHandler::Instance();
        const DrawnMoment now{Time::Now() - ReleaseTime, hub->BallModuleHandler()->Ball()->Object().Position(),
                              hub->GetStriker()->Object().Find("Root/Hips")->Position()};
        if (!S::ReplayMode) {
            if (IsInPhase(BattingControlState) || IsInPhase(BowlingControlState)) Live.push_back(now);
            return;
        }
        Outcomes.insert(hub->m_matchdata->GetLastBallData()->m_Wicket);
        const auto next = std::ranges::upper_bound(Live, now.Time, {}, &DrawnMoment::Time);
        // at the release the replay may still be a little ahead or behind
        if (now.Time < 0.2 || next == Live.begin() || next == Live.end()) return;
        const DrawnMoment &before = next[-1], &after = *next;
        const float share = static_cast<float>((now.Time - before.Time) / (after.Time - before.Time));
        EXPECT_LT(glm::distance(now.Ball, Lerp(before.Ball, after.Ball, share)), 0.1f) << now.Time << " s after the release";
        EXPECT_LT(glm::distance(now.Striker, Lerp(before.Striker, after.Striker, share)), 0.1f) << now.Time;
    }
};

TEST_F(Replays, ShowWhatWasDrawnLive) {
    Player.StrokeStyle = SimulatedPlayer::Strokes::Loft;
    Player.TimingStandardDeviation = 0.1f;
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = 24;
    Game->TossPlayerSelectedBattingCallback();
    OnFrameDrawn = [this] { CompareReplayWithLiveBall(); };
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_GT(ReplayCount, 8);
    EXPECT_GE(Outcomes.size(), 3u) << "boundaries and two kinds of wickets";
}

TEST_F(GameTest, ObjectsAreDrawnAgainWhereTheyWereRecorded) {
    const auto thrower = SceneObject::Create("thrower"), hand = SceneObject::Create("hand", thrower),
               ball = SceneObject::Create("ball", hand), other = SceneObject::Create("other");
    hand->SetLocalPosition({0, 1, 0});
    TransformRecording recording;
    recording.Start({thrower, ball});
    const double start = Time::Now();
    const auto record = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            AdvanceFrames(1);
            thrower->SetPosition({static_cast<float>(Time::Now() - start), 0, 0}); // a metre a second
            recording.AddFrame();
        }
    };
    record(60);
    record(30); // this half a second is left out, as if the game had been paused
    recording.CutOut(start + 1, Time::Now());
    ball->SetParent(other); // caught by somebody else
    thrower->SetPosition({7, 0, 0});
    const Vec3 caught = ball->Position();
    recording.Show(start + 1.25);
    EXPECT_NEAR(thrower->Position().x, 0.75f, 0.02f);
    EXPECT_NEAR(glm::distance(ball->Position(), hand->Position()), 0, 1e-3f);
    hand->SetLocalPosition({0, 2, 0}); // the game moves it in the meantime
    recording.Hide();
    EXPECT_EQ(thrower->Position(), Vec3(7, 0, 0));
    EXPECT_EQ(ball->Position(), caught);
    EXPECT_EQ(hand->LocalPosition(), Vec3(0, 2, 0));
}
