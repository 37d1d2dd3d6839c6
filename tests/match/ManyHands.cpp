#include "match/ManyHands.h"
#include "devtools/BareMatch.h"
#include "foundation/EUIPageId.h"
#include "platform/core/Random.h"

namespace {
bool Whim(float chance) { return Random::Shared().Between(0.0f, 1.0f) < chance; }
} // namespace

void ManyHands::Change() {
    static constexpr std::array<float, 3> taps[]{
        {}, {}, {}, {}, {1}, {0.1f}, {0.02f}, {1, 0.01f}, {1, 0, 0.05f}, {0.05f, 0.02f, 0.02f}};
    Taps = taps[Random::Shared().Between(0, std::size(taps))];
    Hand.Strikes = static_cast<SimulatedPlayer::Strokes>(Random::Shared().Between(0, 7));
    Hand.Bowls = static_cast<SimulatedPlayer::Balls>(Random::Shared().Between(0, 3));
    Hand.TimingError = Whim(0.3f) ? 0.12f : 0.05f;
    Leaves = Whim(0.1f);
}
void ManyHands::Bat() {
    if (!Leaves) Hand.Bat();
}
void ManyHands::CallRuns() {
    if (Taps == std::array<float, 3>{}) return Hand.CallRuns();
    for (const auto& [button, often] : {std::pair("Run", Taps[0]), {"Cancel", Taps[1]}, {"Dive", Taps[2]}})
        if (Whim(often)) BareMatch::Press(VQ_UIPage_EUIPageId::RUNNING_CONTROL_PAGE, button);
}
