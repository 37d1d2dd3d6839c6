#include "DelayedTouch.h"
#include "batting/CBatsman.h"
#include "batting/CHitRegionInUse.h"
#include "batting/CNewBattingControlPage.h"
#include "batting/StrokeNote.h"
#include "bowling/BallPath.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingStates.h"
#include "bowling/CThirdProjectileState.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CFieldingAIData.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/WholeMatch.h"
#include "platform/application/ScriptedInput.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "platform/core/Ref.h"
#include "platform/core/Time.h"
#include "presentation/CCommentary.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/CommentaryManager.h"
#include "scoring/ScoringEnums.h"

class PerfectStrokes : public WholeMatch {
protected:
    PerfectStrokes() { UserTeamId = 40009; } // India, because the speeds below are those of strong batsmen
    static CBallState_StateEvents BallState() { return CBallFSM::Instance()->CurrentState()->m_stateEvent; }
    static Vec3 BallPosition() { return CGameModuleHandler::Instance()->BallModuleHandler()->Ball()->Object().Position(); }
    static bool IsBallDue() {
        return Shown(Page::BATTING_CONTROL_PAGE) &&
               CGameModuleHandler::Instance()->BallModuleHandler()->CheckIfBallInBowlersHand();
    }
    // Plays the next ball in the middle of the perfect timing zone. Returns the speed in metres a second at which the ball leaves
    // the bat, or nothing if the ball was out of reach.
    std::optional<float> PlayPerfectStroke(Vec2 aim, bool isLofted = false) {
        const auto page = Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>();
        WaitUntil([] { return BallState() == CBallState_StateEvents::BowlingProjectile; });
        const float middle = CHitRegionInUse::Instance().m_RegionPerfect.Middle();
        WaitUntil([middle] { return BallPosition().z >= middle; });
        page->JoystickDirection = aim;
        isLofted ? page->OnLoftButtonClicked() : page->OnStrokeButtonClicked();
        if (CGameModuleHandler::Instance()->GetStriker()->m_Grid.starts_with('D')) return {};
        float speed = 0;
        Vec3 before = BallPosition();
        for (int frame = 0; frame < 60; ++frame) {
            AdvanceFrames(1);
            if (BallState() == CBallState_StateEvents::ThirdProjectile)
                speed = std::max(speed, glm::distance(BallPosition(), before) * 60);
            before = BallPosition();
        }
        EXPECT_NE(BallState(), CBallState_StateEvents::BallStumpsBowledState) << aim.x << " " << aim.y;
        return speed;
    }
};

TEST_F(PerfectStrokes, AreWorthSomethingWhereverTheyGo) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = static_cast<int16_t>(20 * S::m_ballsPerOver);
    Game->TossPlayerSelectedBattingCallback();
    constexpr int Directions = 36;
    for (int i = 0; i < Directions; ++i) {
        PlayUntil(IsBallDue);
        const float turn = glm::two_pi<float>() * static_cast<float>(i) / Directions;
        // a straight stroke (aim.y = -1) must be hard; to the side and behind the wicket, a light touch is enough
        const Vec2 aim(std::sin(turn), std::cos(turn));
        if (const auto speed = PlayPerfectStroke(aim))
            EXPECT_GT(*speed, aim.y < -0.5f ? 20 : 5)
                << aim.x << " " << aim.y << " " << CGameModuleHandler::Instance()->GetStriker()->m_Grid
                << NameOf(S::TimingFeedback) << NameOf(S::m_EBallType) << NameOf(BallState()) << S::BallCanBeHit;
        PlayUntil([] { return !Shown(Page::BATTING_CONTROL_PAGE); });
    }
}

// A perfectly timed lofted shot should carry far. Where the ball's position makes that impossible, a note must tell the user the
// reason, even if the batsmen have scored runs.
TEST_F(PerfectStrokes, LoftsCarryOrTellWhyNot) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = static_cast<int16_t>(20 * S::m_ballsPerOver);
    Game->TossPlayerSelectedBattingCallback();
    constexpr int Directions = 24;
    constexpr float Near = 25; // metres; a lofted shot that lands nearer must be explained to the user
    SimulatedPlayer runner;
    int dropped = 0;
    for (int i = 0; i < Directions; ++i) {
        PlayUntil(IsBallDue);
        const float turn = glm::two_pi<float>() * static_cast<float>(i) / Directions;
        const Vec2 aim(std::sin(turn), std::cos(turn));
        const bool isHit =
            PlayPerfectStroke(aim, true) && S::m_bBallHit && S::TimingFeedback == S::ETimingFeedback::Perfectly_Timed;
        const auto flown =
            CBallFSM::Instance()->GetStateByTransitionEvent<CThirdProjectileState>(CBallState_StateEvents::ThirdProjectile);
        const float carry = glm::distance(flown->PredictedFlight.FirstLandingPoint, S::m_vecShotStartPos);
        const std::string cell = CGameModuleHandler::Instance()->GetStriker()->m_Grid;
        const bool hasDropped = isHit && carry < Near;
        bool isTold = false, isBoundary = false;
        PlayUntil([&] {
            runner.CallRuns();
            isTold |= StrokeNote::Instance->m_Panel->IsActive();
            isBoundary |= S::m_EMajorShot != S::EMajorShot::None;
            return IsBallDue();
        });
        if (!hasDropped || isBoundary) continue;
        EXPECT_TRUE(isTold) << aim.x << " " << aim.y << " " << cell << " " << carry << " metres";
        ++dropped;
    }
    EXPECT_GT(dropped, 0);
}

// A slow phone reports touches late. The timing must be judged by the ball's position when the finger came down, and the bat must
// still hit the ball.
TEST_F(PerfectStrokes, ArePerfectWhenHeardOfLate) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    const auto& green = CHitRegionInUse::Instance().m_RegionPerfect;
    const auto hub = CGameModuleHandler::Instance();
    const auto timeAt = [&](float z) { return hub->GetBallPointInTrajectoryForZ(z).m_time; };
    constexpr float late = 0.1f, frame = 1.0f / 60;
    for (const char* button : {"Strokes/Stroke", "Strokes/Loft"}) {
        PlayUntil(IsBallDue);
        WaitUntil([] { return BallState() == CBallState_StateEvents::BowlingProjectile; });
        WaitUntil([&] { return timeAt(BallPosition().z) >= timeAt(green.Middle()) + late - 2 * frame; });
        EXPECT_GT(BallPosition().z, green.m_ZMax);
        SendDelayedTouch(FindTouchTargetPosition(button)->Position,
                         late / Time::Scale()); // `late` is in game time, which the coach slows down for the first balls
        AdvanceFrames(1);
        EXPECT_EQ(S::TimingFeedback, S::ETimingFeedback::Perfectly_Timed) << button;
        EXPECT_TRUE(WaitUntil([] { return S::m_bBallHit; }, 1)) << button;
        PlayUntil([] { return !Shown(Page::BATTING_CONTROL_PAGE); });
    }
}

// The bowler must not keep a ready batsman waiting.
TEST_F(PerfectStrokes, FollowSoonAfterTheBatsmanIsReady) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil(IsBallDue);
    CarryOutSteps("wait \"I AM READY\"\ntap \"I AM READY\"");
    EXPECT_TRUE(WaitUntil([] { return BallState() == CBallState_StateEvents::BowlingProjectile; }, 4.5f));
}

// The replay of a four begins shortly before the release of the ball and contains the stroke. One press of SKIP leads from the
// replay to the next ball.
TEST_F(PerfectStrokes, AreShownAgainAndSkippedAtOnce) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = static_cast<int16_t>(20 * S::m_ballsPerOver);
    Game->TossPlayerSelectedBattingCallback();
    const auto isReplay = [] { return IsInPhase(CInGameState_StateEvents::ReplayState); };
    const auto toTheRope = [&] {
        for (int i = 0; i < 60 && !isReplay(); ++i) {
            PlayUntil(IsBallDue);
            const float turn = 0.5f + 0.37f * static_cast<float>(i);
            const Vec2 aim(std::sin(turn), std::cos(turn));
            PlayPerfectStroke(aim);
            PlayUntil([&] { return isReplay() || !Shown(Page::BATTING_CONTROL_PAGE); });
            PlayUntil([&] { return isReplay() || IsBallDue(); });
            if (isReplay() && S::ReplayFor != EReplayFor::BOUNDARY) PlayUntil(IsBallDue);
        }
    };
    toTheRope();
    ASSERT_TRUE(isReplay());
    EXPECT_TRUE(WaitUntil([] { return BallState() == CBallState_StateEvents::BowlingProjectile; }, 4));
    // the replay is in slow motion, so the ball needs some seconds to reach the bat
    EXPECT_TRUE(WaitUntil([] { return BallState() == CBallState_StateEvents::ThirdProjectile; }, 8));
    PlayUntil(IsBallDue);
    toTheRope();
    ASSERT_TRUE(isReplay());
    CarryOutSteps("wait \"SKIP\"\ntap \"SKIP\"");
    EXPECT_TRUE(WaitUntil([] { return IsBallDue() || IsInPhase(CInGameState_StateEvents::OverCompleteIndicator); }, 3));
}

// The commentator must not announce a boundary, and the crowd must not cheer for it, before the ball reaches the rope.
TEST_F(PerfectStrokes, AreCalledAndCheeredAtTheRope) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = static_cast<int16_t>(20 * S::m_ballsPerOver);
    Game->TossPlayerSelectedBattingCallback();
    const auto isCalled = [] {
        const auto line = CommentaryManager::lastplayed;
        return line && (line->Object().Parent()->Name == "four" || line->Object().Parent()->Name == "six");
    };
    int boundaries = 0;
    for (int i = 0; i < 60 && boundaries < 2; ++i) {
        PlayUntil(IsBallDue);
        const float rope = S::m_BoundaryCheck = boundaries ? 70 : 99; // the second one on a small ground
        CommentaryManager::lastplayed = {};
        const float turn = 0.5f + 0.37f * static_cast<float>(i);
        PlayPerfectStroke({std::sin(turn), std::cos(turn)});
        const auto decision = CGameModuleHandler::Instance()->GetFieldingAIData();
        if (BallState() == CBallState_StateEvents::ThirdProjectile && decision && (decision->IsFour || decision->IsSix)) {
            ASSERT_TRUE(WaitUntil(isCalled, 8));
            EXPECT_GT(glm::length(BallPosition()), rope - 20);
            EXPECT_LT(glm::length(BallPosition()), rope);
            const auto cheer = CGameSoundManager::Instance->GetCrowdSound(CSFX_Type::sfx_cricket_inGame_pitching_crowd_cheer);
            EXPECT_TRUE(cheer->GetAudioSource()->IsPlaying());
            ++boundaries;
        }
        PlayUntil([] { return !Shown(Page::BATTING_CONTROL_PAGE); });
    }
    EXPECT_EQ(boundaries, 2);
}

// The settings open above the running match: switching the sound effects off and on again there must bring the crowd's noise
// back.
TEST_F(PerfectStrokes, AreNotPlayedBeforeASilentCrowd) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil(IsBallDue);
    const auto hum = CGameSoundManager::Instance->GetCrowdSound(CSFX_Type::sfx_Crowd_Hum)->GetAudioSource();
    CarryOutSteps(
        "tap Pause\nwait \"SETTINGS\"\npause 0.3\ntap \"SETTINGS\"\nwait \"CONTROLS\"\ntap \"SOUND\"\nwait Tabs/Audio/On\ntap "
        "Effects/Switch\npause 0.3");
    EXPECT_FALSE(hum->IsPlaying());
    CarryOutSteps("tap Effects/Switch\npause 0.3\nkey escape\nwait \"RESUME\"\npause 0.3\ntap \"RESUME\"\ngone \"RESUME\"");
    EXPECT_TRUE(hum->IsPlaying() && !hum->IsMuted);
}
