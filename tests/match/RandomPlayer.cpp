#include "match/RandomPlayer.h"
#include "devtools/BareMatch.h"
#include "foundation/EUIPageId.h"
#include "platform/core/Random.h"

namespace {
bool HappensWithProbability(float chance) { return Random::Shared().Between(0.0f, 1.0f) < chance; }
} // namespace

void RandomPlayer::ChooseRandomStyle() {
    static constexpr std::array<float, 3> taps[]{
        {}, {}, {}, {}, {1}, {0.1f}, {0.02f}, {1, 0.01f}, {1, 0, 0.05f}, {0.05f, 0.02f, 0.02f}};
    RunningButtonPressProbabilities = taps[Random::Shared().Between(0, std::size(taps))];
    Player.StrokeStyle = static_cast<SimulatedPlayer::Strokes>(Random::Shared().Between(0, 7));
    Player.BowlingStyle = static_cast<SimulatedPlayer::Balls>(Random::Shared().Between(0, 3));
    Player.TimingStandardDeviation = HappensWithProbability(0.3f) ? 0.12f : 0.05f;
    ShouldLeaveBallAlone = HappensWithProbability(0.1f);
}
void RandomPlayer::Bat() {
    if (!ShouldLeaveBallAlone) Player.Bat();
}
void RandomPlayer::CallRuns() {
    if (RunningButtonPressProbabilities == std::array<float, 3>{}) return Player.CallRuns();
    for (const auto& [button, often] : {std::pair("Run", RunningButtonPressProbabilities[0]),
                                        {"Cancel", RunningButtonPressProbabilities[1]},
                                        {"Dive", RunningButtonPressProbabilities[2]}})
        if (HappensWithProbability(often)) BareMatch::PressButton(VQ_UIPage_EUIPageId::RUNNING_CONTROL_PAGE, button);
}
