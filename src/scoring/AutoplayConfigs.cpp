#include "scoring/AutoplayConfigs.h"
#include "foundation/CUtilities_Chance.h"
#include "platform/core/Describe.h"

namespace {
template <class T, class Fits> const T* FindOrRandom(const std::vector<T>& configs, const Fits& fits) {
    if (configs.empty()) return nullptr;
    const auto found = std::ranges::find_if(configs, fits);
    return found != configs.end() ? &*found : &configs[static_cast<size_t>(CUtilities::RandomIndex(configs.size()))];
}
} // namespace

void AutoplayOdds::Parse(Weights& balls, Weights& wickets, Weights& runs) const {
    const auto fill = [](Weights& odds, const auto& rows, auto key) {
        odds.clear();
        for (const auto& row : rows) odds.emplace_back(static_cast<int16_t>(row.*key), row.Probability);
    };
    fill(balls, ballTypeProbabilty, &BallType_KVP::BallType);
    fill(wickets, wicketTypeProbabilty, &WicketType_KVP::WicketType);
    fill(runs, runProbabilty, &Run_KVP::Run);
}

const AutoplayProbabilityConfig* AutoplayConfigs::GetAutoplayProbabilityConfig(int overs) const {
    return FindOrRandom(_probabilityConfigs, [&](const auto& config) { return config.overs == overs; });
}
const AutoplayProbabilityConfig_TestMatch* AutoplayConfigs::GetAutoplayProbabilityConfig_TestMatch(int attribute) const {
    return FindOrRandom(_probabilityConfigs_TestMatch,
                        [&](const auto& config) { return config.range.Min <= attribute && attribute < config.range.Max; });
}
const AutoplayCostConfig* AutoplayConfigs::GetAutoplayCostConfig(int overs) const {
    const auto found = std::ranges::find(_costConfigs, static_cast<int16_t>(overs), &AutoplayCostConfig::overs);
    return found == _costConfigs.end() ? nullptr : &*found;
}

DESCRIBE(AutoplayCostConfig, overs, GC_5_Overs_Cost, GC_Full_Inning_Cost, GC_Day_End_Cost)
DESCRIBE(BallType_KVP, BallType, Probability)
DESCRIBE(WicketType_KVP, WicketType, Probability)
DESCRIBE(Run_KVP, Run, Probability)
DESCRIBE(AutoplayProbabilityConfig, overs, ballTypeProbabilty, wicketTypeProbabilty, runProbabilty)
DESCRIBE(AutoplayProbabilityConfig_TestMatch, range, ballTypeProbabilty, wicketTypeProbabilty, runProbabilty)
DESCRIBE(AutoplayConfigs, _costConfigs, _probabilityConfigs, _probabilityConfigs_TestMatch)
