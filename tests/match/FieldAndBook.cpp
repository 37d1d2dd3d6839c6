// Compares the score with the real field. The positions of ball, bats and wickets in each frame tell the outcome of a ball, and
// the score must agree before the next one. Simulated players of many kinds bat, bowl, run, turn back, skip scenes and pause.
// `SECONDS=600 [SEED=1] [JOBS=4] build/tests --gtest_filter=ScoreMatchesField.*` runs for 600 seconds in four processes. To
// repeat a match that failed, set SECONDS=1 and its SEED.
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
#include "match/RandomPlayer.h"
#include "match/WholeMatch.h"
#include "platform/application/Application.h"
#include "platform/core/Random.h"
#include "platform/interface/Layout.h"

namespace {
float RandomBetween(float from, float to) { return Random::Shared().Between(from, to); }
bool HappensWithProbability(float chance) { return RandomBetween(0, 1) < chance; }

class ScoreMatchesField : public WholeMatch {
protected:
    RandomPlayer RandomUser;
    float SkipButtonPressProbability = 0;
    void Bat() override { RandomUser.Bat(); }
    void CallRuns() override { RandomUser.CallRuns(); }
    void Bowl() override {
        if (!CBowlingFSM::Instance()->IsInState(CBowlingState_EStateEvents::BowlingIdleState)) return;
        if (HappensWithProbability(0.8f)) return RandomUser.Player.Bowl();
        // a random ball, which may be a wide or a no-ball
        CBowlingInput_DPad::OnInputComplete({RandomBetween(-1.5f, 1.5f), 0, RandomBetween(2, 9)}, RandomBetween(-1, 1),
                                            RandomBetween(0.3f, 1));
    }
    void SkipOrPauseAtRandom() {
        if (Shown(Page::SKIP_PAGE) && HappensWithProbability(SkipButtonPressProbability)) Game->OnSkipButtonClick();
        if (HappensWithProbability(0.0005f)) BareMatch::PressButton(Page::PAUSE_BUTTON_PAGE, "Pause");
        if (HappensWithProbability(0.1f)) BareMatch::PressButton(Page::PAUSE_PAGE, "Panel/Resume");
    }

    // Empty, because `PlayMatch` sets up each match in a process of its own. So the seed alone reproduces a match.
    void SetUp() override {}
    void TearDown() override {}
    void PlayMatch(int seed) {
        WholeMatch::SetUp();
        Random::Shared().Seed(static_cast<uint64_t>(seed));
        Layout::UndrawnFramesPerLayoutUpdate = 30;
        SetUpQuickMatch();
        Log::IsEnabled = false;
        S::SetShouldAssistGame(false);
        S::MaxBallToLoopAGame = static_cast<int16_t>(5 * S::m_ballsPerOver);
        S::PowerPlayOvers = 2;
        seed % 2 ? Game->TossPlayerSelectedBattingCallback() : Game->TossPlayerSelectedBowlingCallback();
        FieldWatch::StartCheckingScore([this] {
            RandomUser.ChooseRandomStyle();
            SkipButtonPressProbability = 1 / RandomBetween(1, 200);
        });
        PlayUntil([this] {
            SkipOrPauseAtRandom();
            return static_cast<bool>(Shown(Page::RESULT_PAGE));
        });
        WholeMatch::TearDown();
    }
};
} // namespace

TEST_F(ScoreMatchesField, Agree) {
    FieldWatch::PlayMatches(8, [this](int seed) { RunInKilledProcess([&] { PlayMatch(seed); }); });
}
