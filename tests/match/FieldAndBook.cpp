// Compares the score with the real field. The positions of ball, bats and wickets in each frame tell the outcome of a ball, and
// the score must agree before the next one. Simulated players of many kinds bat, bowl, run, turn back, skip scenes and pause.
// `SECONDS=600 [SEED=1] [JOBS=4] build/tests --gtest_filter=FieldAndBook.*` runs for 600 seconds in four processes. To repeat a
// match that failed, set SECONDS=1 and its SEED.
#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingInput_DPad.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "devtools/BareMatch.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "match/FieldWatch.h"
#include "match/ManyHands.h"
#include "match/WholeMatch.h"
#include "platform/application/Application.h"
#include "platform/core/Random.h"
#include "platform/interface/Layout.h"

namespace {
float Any(float from, float to) { return Random::Shared().Between(from, to); }
bool Whim(float chance) { return Any(0, 1) < chance; }

class FieldAndBook : public WholeMatch {
protected:
    ManyHands Hands;
    float Skips = 0;
    void Bat() override { Hands.Bat(); }
    void CallRuns() override { Hands.CallRuns(); }
    void Bowl() override {
        if (!CBowlingFSM::Instance()->IsIn(CBowlingState_EStateEvents::BowlingIdleState)) return;
        if (Whim(0.8f)) return Hands.Hand.Bowl();
        // the ranges include wides and no-balls
        CBowlingInput_DPad::OnInputComplete({Any(-1.5f, 1.5f), 0, Any(2, 9)}, Any(-1, 1), Any(0.3f, 1));
    }
    void SkipAndPause() {
        if (Shown(Page::SKIP_PAGE) && Whim(Skips)) Game->OnSkipButtonClick();
        if (Whim(0.0005f)) BareMatch::Press(Page::PAUSE_BUTTON_PAGE, "Pause");
        if (Whim(0.1f)) BareMatch::Press(Page::PAUSE_PAGE, "Panel/Resume");
    }

    // Each match runs in a process of its own, so that its seed alone reproduces it.
    void SetUp() override {}
    void TearDown() override {}
    void PlayMatch(int seed) {
        WholeMatch::SetUp();
        Random::Shared().Seed(static_cast<uint64_t>(seed));
        Layout::UnseenEvery = 30;
        Prepare();
        Log::IsOn = false;
        S::SetShouldAssistGame(false);
        S::MaxBallToLoopAGame = static_cast<int16_t>(5 * S::m_ballsPerOver);
        S::PowerPlayOvers = 2;
        seed % 2 ? Game->TossPlayerSelectedBattingCallback() : Game->TossPlayerSelectedBowlingCallback();
        FieldWatch::Begin([this] {
            Hands.Change();
            Skips = 1 / Any(1, 200);
        });
        PlayUntil([this] {
            SkipAndPause();
            return static_cast<bool>(Shown(Page::RESULT_PAGE));
        });
        WholeMatch::TearDown();
    }
};
} // namespace

TEST_F(FieldAndBook, Agree) {
    FieldWatch::PlayMatches(8, [this](int seed) { UntilKilled([&] { PlayMatch(seed); }); });
}
