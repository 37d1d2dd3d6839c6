#include "GameTest.h"
#include "data/CGameSettings_Cards.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "platform/application/Application.h"
#include "platform/core/Random.h"
#include "platform/core/Time.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

// Simulates a user who taps, drags and presses at random. Nothing may break.
class RandomTaps : public GameTest, public testing::WithParamInterface<int> {};

TEST_P(RandomTaps, FindsNothingThatBreaks) {
    using Phase = TouchEvent::Phase;
    Random chance(static_cast<uint64_t>(GetParam()));
    Preferences::Set("IsGDPRTermsAccepted", true);
    OpenScene("SplashScene");
    CarryOutSteps("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"");
    ASSERT_TRUE(
        WaitUntil([] { return CGameFSM::S_FSM && CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE); }));
    Log::IsEnabled = true; // the game switches the log off, but this test needs its errors
    LogLines.clear();      // ignores messages from the start of the program
    const auto anywhere = [&] { return Vec2(chance.Between(0.0f, 1.0f), chance.Between(0.0f, 1.0f)) * Device::ScreenSize(); };
    for (int step = 0; step < 2000; ++step) {
        const int what = chance.Between(0, 12);
        if (what == 0) {
            QueueKey("escape", true);
            AdvanceFrames(1);
            QueueKey("escape", false);
        } else {
            const Vec2 from = anywhere(), to = what < 3 ? anywhere() : from;
            QueueTouch({Phase::Pressed, 0, from});
            AdvanceFrames(chance.Between(1, 8));
            QueueTouch({Phase::Moved, 0, to});
            AdvanceFrames(1);
            QueueTouch({Phase::Released, 0, to});
        }
        AdvanceFrames(chance.Between(1, 40));
    }
}
INSTANTIATE_TEST_SUITE_P(Hands, RandomTaps, testing::Range(0, 4));

// Plays at random for a given time: MINUTES=60 SEED=7 build/tests --gtest_filter=RandomTappingTest.*
// Each error names the frame and the button that was pressed last.
class RandomTappingTest : public GameTest {
protected:
    Random RandomNumbers{1};
    std::map<std::string, int> PressCounts; // how often each button was pressed: frequent ones become less likely
    struct TapTarget {
        Vec2 Position;
        std::string Name;
    };
    static std::string PathOf(const SceneObject& object) {
        return object.Parent() ? PathOf(*object.Parent()) + "/" + object.Name : object.Name;
    }
    std::optional<TapTarget> ChooseTapTarget() {
        static const std::map<std::string, float> taste{{"/Home", 0.05f},       {"/Back", 0.2f},
                                                        {"Header/", 0.1f},      {"Shop/", 0.05f},
                                                        {"Settings", 0.05f},    {"Pause button", 0.1f},
                                                        {"Pause/Panel/", 0.1f}, {"Quit/Panel/Yes", 0.1f},
                                                        {"Resume", 20},         {"/Strokes/", 6},
                                                        {"controls/Go", 6},     {"/Play", 6},
                                                        {"/Next", 3},           {"/Skip", 3}};
        std::vector<std::pair<float, TapTarget>> spots;
        float all = 0;
        for (const auto& widget : FindAllInScenes<Touchable>(Search::Active)) {
            const auto rectangle = widget->Object().Get<Rectangle>();
            if (!rectangle || !widget->CanBeUsed() || widget.As<ScrollView>()) continue;
            const Rect area = rectangle->ScreenArea();
            const Vec2 at(area.X + area.Width / 2, area.Y + area.Height / 2);
            const auto touched = TouchedElementAt(at);
            if (!touched || touched->InParents<Touchable>() != widget) continue;
            const std::string name = PathOf(widget->Object());
            float weight = 1 / std::sqrt(1.0f + static_cast<float>(PressCounts[name]));
            for (const auto& [part, liking] : taste)
                if (name.find(part) != std::string::npos) weight *= liking;
            all += weight;
            spots.push_back({weight, {at, name}});
        }
        float lot = RandomNumbers.Between(0.0f, all);
        for (const auto& [weight, spot] : spots)
            if ((lot -= weight) <= 0) return spot;
        return {};
    }
};
TEST_F(RandomTappingTest, FindsNothingThatBreaks) {
    const char *minutes = std::getenv("MINUTES"), *seed = std::getenv("SEED");
    if (!minutes) GTEST_SKIP() << "only when somebody asks";
    RandomNumbers = Random(static_cast<uint64_t>(seed ? std::atol(seed) : 1));
    StartGameToMenu();
    LogLines.clear();
    const int last = std::atoi(minutes) * 3600;
    std::string pressed;
    for (int frame = 0, still = 0; frame < last;) {
        Log::IsEnabled = true; // the game switches the log off, but this test needs its errors
        const int what = RandomNumbers.Between(0, 20);
        const auto spot = what < 17 ? ChooseTapTarget() : std::nullopt;
        const Vec2 from = spot
                              ? spot->Position
                              : Vec2(RandomNumbers.Between(0.0f, 1.0f), RandomNumbers.Between(0.0f, 1.0f)) * Device::ScreenSize();
        const Vec2 to = spot ? from : from + Vec2(RandomNumbers.Between(-300.0f, 300.0f), RandomNumbers.Between(-300.0f, 300.0f));
        if (spot) ++PressCounts[pressed = spot->Name];
        if (what == 19) QueueKey("escape", true);
        QueueTouch({TouchEvent::Phase::Pressed, 0, from});
        AdvanceFrames(2);
        QueueTouch({TouchEvent::Phase::Moved, 0, to});
        QueueTouch({TouchEvent::Phase::Released, 0, to});
        if (what == 19) QueueKey("escape", false);
        const int rest = RandomNumbers.Between(1, 40);
        AdvanceFrames(rest);
        frame += rest + 2;
        const auto score = CGameFSM::S_FSM->MatchScoreManager;
        for (const auto& side : {score->m_UserMatchData, score->m_OpponentMatchData})
            if (side) ASSERT_LE(side->m_TotalWickets, 10) << frame << " " << pressed;
        ASSERT_GE(CGameSettings::GetUserCurrency(), 0) << frame << " " << pressed;
        for (const auto& line : std::exchange(LogLines, {}))
            if (line.starts_with("error: ") && line.find("eyword") == std::string::npos &&
                line.find("GC clear") == std::string::npos)
                ADD_FAILURE() << frame << " " << pressed << ": " << line;
        still = CGameFSM::S_FSM->PauseGame || Time::Scale() > 0 ? 0 : still + 1;
        ASSERT_LT(still, 300) << frame << " " << pressed << ": time stands still";
    }
}
