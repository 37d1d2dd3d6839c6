#include "Play.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "platform/application/Application.h"
#include "platform/core/Chance.h"
#include "platform/input/Input.h"
#include "platform/storage/Storage.h"

// Somebody who taps, drags and presses whatever comes first finds nothing that breaks.
class Restless : public Play, public testing::WithParamInterface<int> {};

TEST_P(Restless, FindsNothingThatBreaks) {
    using Phase = TouchEvent::Phase;
    Chance chance(static_cast<uint64_t>(GetParam()));
    Preferences::Set("IsGDPRTermsAccepted", true);
    Open("SplashScene");
    Do("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"");
    ASSERT_TRUE(Wait([] { return CGameFSM::S_FSM && CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE); }));
    Log::IsOn = true; // the game silences it
    Logged.clear();   // what the start had to say
    const auto anywhere = [&] { return Vec2(chance.Between(0.0f, 1.0f), chance.Between(0.0f, 1.0f)) * Device::ScreenSize(); };
    for (int step = 0; step < 2000; ++step) {
        const int what = chance.Between(0, 12);
        if (what == 0) {
            FeedKey("escape", true);
            Frames(1);
            FeedKey("escape", false);
        } else {
            const Vec2 from = anywhere(), to = what < 3 ? anywhere() : from;
            Feed({Phase::Pressed, 0, from});
            Frames(chance.Between(1, 8));
            Feed({Phase::Moved, 0, to});
            Frames(1);
            Feed({Phase::Released, 0, to});
        }
        Frames(chance.Between(1, 40));
    }
    for (const auto& line : Logged) // the coach has not come yet
        EXPECT_TRUE(line.find("not built") == std::string::npos || line.find("CGameAssistModuleHandler") != std::string::npos) << line;
}
INSTANTIATE_TEST_SUITE_P(Hands, Restless, testing::Range(0, 4));
