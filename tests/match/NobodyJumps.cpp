// While a ball is played, no character may jump from one frame to the next, and neither may its hands.
#include "batting/CBatsman.h"
#include "batting/CNewBattingControlPage.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Innings.h"
#include "devtools/BareMatch.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/WholeMatch.h"
#include "platform/application/Application.h"
#include "platform/core/StepInterpolation.h"
#include "platform/core/Time.h"
#include "platform/input/Input.h"
#include "platform/rendering/Rendering.h"
#include "scoring/CMatchScoreManager.h"

class SmoothMovement : public WholeMatch {
protected:
    struct Pose {
        Vec3 Place, Hand; // metres; the hand's position is relative to the hips
    };
    std::map<const CQBPlayer*, Pose> PosesInPreviousFrame;
    // whether the strikers so far were left-handed: the test must have seen left- and right-handers
    std::set<bool> StrikersWereLeftHanded;
    Vec3 CameraPosition{0};
    int FramesSinceCameraCut = 0;

    void ExpectNoCharacterJumps() {
        using enum CInGameState_StateEvents;
        // Characters keep their positions during a pause. Only a bowler who has just released the ball stands elsewhere
        // afterwards, because the ball is bowled again.
        if (IsInPhase(PauseState)) {
            if (CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile))
                PosesInPreviousFrame.erase(CGameModuleHandler::Instance()->BowlingModuleHandler()->Bowler().Get());
            return;
        }
        const auto cameras = FindAllInScenes<Camera>(Search::Active); // a cinematic uses a camera of its own
        const Vec3 eye = std::ranges::max(cameras, {}, [](const auto& camera) { return camera->Order; })->Object().Position();
        FramesSinceCameraCut = glm::distance(std::exchange(CameraPosition, eye), eye) > 2 ? 0 : FramesSinceCameraCut + 1;
        std::map<const CQBPlayer*, Pose> now;
        if (!S::ReplayMode && FramesSinceCameraCut > 1 && (IsInPhase(BattingControlState) || IsInPhase(BowlingControlState)))
            for (const auto& man : FindAllInScenes<CQBPlayer>(Search::Active)) {
                const auto hips = man->Object().Find("Root/Hips");
                const Vec3 place = hips->Position(), hand = man->Object().Find("LeftHand")->Position();
                now[man.Get()] = {place, glm::conjugate(hips->Rotation()) * (hand - place)};
            }
        for (const auto& [man, figure] : now)
            if (const auto before = PosesInPreviousFrame.find(man); before != PosesInPreviousFrame.end()) {
                EXPECT_LT(glm::distance(figure.Place, before->second.Place), 1) << man->Object().Name << " at " << Time::Now();
                EXPECT_LT(glm::distance(figure.Hand, before->second.Hand), 0.6f) << man->Object().Name << " at " << Time::Now();
            }
        PosesInPreviousFrame = std::move(now);
        if (!PosesInPreviousFrame.empty())
            StrikersWereLeftHanded.insert(CGameModuleHandler::Instance()->GetStriker()->IsLeftHanded());
    }
};

TEST_F(SmoothMovement, WhileABallIsPlayed) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = 12;
    Game->TossPlayerSelectedBattingCallback();
    const Vec2 grass = Device::ScreenSize() * Vec2(0.5f, 0.6f);
    int frame = 0;
    PlayUntil([&] {
        ExpectNoCharacterJumps();
        // the user pauses at changing moments, and puts a finger on the field after resuming
        const int since = ++frame % 331;
        if (since == 0) BareMatch::PressButton(Page::PAUSE_BUTTON_PAGE, "Pause");
        if (since == 30) BareMatch::PressButton(Page::PAUSE_PAGE, "Panel/Resume");
        if (since == 230) QueueTouch({TouchEvent::Phase::Pressed, 0, grass});
        if (since == 234) QueueTouch({TouchEvent::Phase::Released, 0, grass});
        return static_cast<bool>(Shown(Page::RESULT_PAGE));
    });
    EXPECT_EQ(StrikersWereLeftHanded.size(), 2u) << "bowlers and partners change sides between the two";
}

class LateStrokes : public WholeMatch {
protected:
    float BallPositionAtStroke = 8.5f; // its z; by default it has nearly reached the stumps
    void Bat() override {
        if (!CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile)) HasPlayedStroke = false;
        if (HasPlayedStroke ||
            CGameModuleHandler::Instance()->BallModuleHandler()->Ball()->Object().Position().z < BallPositionAtStroke)
            return;
        HasPlayedStroke = true;
        Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>()->OnStrokeButtonClicked();
    }
};
TEST_F(LateStrokes, MissABallThatFliesOnEvenly) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = 12;
    Game->TossPlayerSelectedBattingCallback();
    std::optional<Vec3> before;
    int past = 0;
    PlayUntil([&] {
        if (!CBallFSM::Instance() || !CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile)) {
            before.reset();
            return Score->GetTotalBalls() == 7;
        }
        const ScopedInterpolation asDrawn;
        const Vec3 place = CGameModuleHandler::Instance()->BallModuleHandler()->Ball()->Object().Position();
        if (before) EXPECT_LT(glm::distance(*before, place), 1) << "at " << place.z << (S::ReplayMode ? " in a replay" : "");
        before = place;
        past += place.z > 10;
        return false;
    });
    EXPECT_GT(past, 0);
}

TEST_F(LateStrokes, DrawTheBallWithoutALeap) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = 30;
    Game->TossPlayerSelectedBattingCallback();
    std::vector<Vec3> places; // of the ball, in each frame
    int hits = 0;
    PlayUntil([&] {
        BallPositionAtStroke = 4 + static_cast<float>(Score->GetTotalBalls() % 8) / 2;
        using enum CBallState_StateEvents;
        const auto balls = CBallFSM::Instance();
        if (!balls || (!balls->IsInState(BowlingProjectile) && !balls->IsInState(ThirdProjectile))) {
            places.clear();
            return Score->GetTotalBalls() == 30 || Shown(Page::RESULT_PAGE);
        }
        const ScopedInterpolation asDrawn;
        places.push_back(CGameModuleHandler::Instance()->BallModuleHandler()->Ball()->Object().Position());
        if (places.size() < 4) return false;
        const auto way = [last = places.end()](int back) { return glm::distance(*(last - back), *(last - back - 1)); };
        EXPECT_LT(way(2) - std::max(way(1), way(3)), 0.5f) << "in one frame, at " << places.back().z << ", " << Time::Now();
        hits += balls->IsInState(ThirdProjectile);
        return false;
    });
    EXPECT_GT(hits, 0);
}

TEST_F(WholeMatch, TheBallFliesIntoTheHandsThatTakeIt) {
    using enum CBallState_StateEvents;
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = 12;
    Game->TossPlayerSelectedBattingCallback();
    std::optional<Vec3> before;
    std::map<CBallState_StateEvents, int> taken; // by the ball's state until then
    auto did = Idle;
    PlayUntil([&] {
        const auto state = CBallFSM::Instance() ? CBallFSM::Instance()->CurrentState() : Ref<CBallState>();
        if (!state) return false;
        const auto does = state->m_stateEvent, last = std::exchange(did, does);
        const bool isTaken = does == FielderInHand || does == WicketKeeperInHandState;
        if (does != Throw && does != ThirdProjectile && !isTaken) return static_cast<bool>(Shown(Page::RESULT_PAGE));
        const ScopedInterpolation asDrawn;
        const Vec3 place = CGameModuleHandler::Instance()->BallModuleHandler()->Ball()->Object().Position();
        if (isTaken && (last == Throw || last == ThirdProjectile) && before) {
            ++taken[last];
            EXPECT_LT(glm::distance(*before, place), 0.8f) << "metres in one frame, at " << Time::Now();
        }
        before = place;
        return false;
    });
    EXPECT_GT(taken[Throw], 0);
    EXPECT_GT(taken[ThirdProjectile], 0);
}
