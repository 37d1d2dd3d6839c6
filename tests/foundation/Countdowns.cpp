#include "GameTest.h"
#include "older/CCountDown.h"
#include "platform/core/Describe.h"

namespace {
class CallbackCounter : public Behaviour {
public:
    int CallCount = 0;
    void Ring() { ++CallCount; }
};
} // namespace
DESCRIBE(CallbackCounter)
DESCRIBE_ACTIONS(CallbackCounter, Ring)

class Countdowns : public GameTest {};

TEST_F(Countdowns, TellTheTimeThatIsLeft) {
    constexpr int64_t day = 24 * 3600;
    const DateTime now{day * 365};
    CCountDown countdown;
    int finished = 0;
    countdown.m_Callback = [&] {
        ++finished;
        countdown.StartTimer({now.Seconds + 5}, now); // starts the next countdown as soon as this one has ended
    };
    countdown.StartTimer({now.Seconds + 120 * day}, now);
    EXPECT_EQ(countdown.Output(), "120:00:00:00");
    countdown.StartTimer({now.Seconds + day + 2 * 3600 + 3 * 60 + 4}, now);
    EXPECT_EQ(countdown.Output(), "01:02:03:04");
    AdvanceTime(1.1f);
    EXPECT_EQ(countdown.Output(), "01:02:03:03");
    countdown.StartTimer(now, now);
    EXPECT_EQ(countdown.Output(), "00:00:00:00");
    AdvanceTime(1.1f);
    EXPECT_EQ(countdown.Output(), "00:00:00:05");
    AdvanceTime(6);
    EXPECT_EQ(countdown.Output(), "00:00:00:00");
    EXPECT_FALSE(countdown.IsEnabled());
    EXPECT_EQ(finished, 1);
}

TEST_F(Countdowns, SendTheirMessageOnceOrAgainAndAgain) {
    for (const bool isRepeated : {false, true}) {
        const auto object = SceneObject::Create("bell");
        const auto bell = object->Add<CallbackCounter>();
        const auto timer = object->Add<CCountDownTimer>();
        timer->m_MaxTime = 3;
        timer->m_callbackFunctionName = "Ring";
        timer->m_AutoStart = true;
        timer->m_AutoReset = isRepeated;
        AdvanceTime(7);
        EXPECT_EQ(bell->CallCount, isRepeated ? 2 : 1);
        EXPECT_EQ(timer->m_IsStarted, isRepeated);
    }
}
