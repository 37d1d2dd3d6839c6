#pragma once
#include "data/FloatMinMax.h"
#include "foundation/CUtilities_Chance.h"

enum class CGameSettings_EBallType;
enum class CGameSettings_EWicketType;

// Probabilities and prices for the part of a match that the user has simulated.
struct AutoplayCostConfig {
    int16_t overs = 0, GC_5_Overs_Cost = 0, GC_Full_Inning_Cost = 0, GC_Day_End_Cost = 0;
};
struct BallType_KVP {
    CGameSettings_EBallType BallType{};
    int16_t Probability = 0;
};
struct WicketType_KVP {
    CGameSettings_EWicketType WicketType{};
    int16_t Probability = 0;
};
struct Run_KVP {
    int16_t Run = 0, Probability = 0;
};
struct AutoplayOdds {
    using Weights = CUtilities::Weights<int16_t>;
    std::vector<BallType_KVP> ballTypeProbabilty;
    std::vector<WicketType_KVP> wicketTypeProbabilty;
    std::vector<Run_KVP> runProbabilty;
    void Parse(Weights& balls, Weights& wickets, Weights& runs) const; // replaces the contents of the three lists
};
struct AutoplayProbabilityConfig : AutoplayOdds {
    int16_t overs = 0;
};
struct AutoplayProbabilityConfig_TestMatch : AutoplayOdds {
    IntMinMax range; // the striker's batting rating; `Max` itself is excluded
};
struct AutoplayConfigs {
    std::vector<AutoplayCostConfig> _costConfigs;
    std::vector<AutoplayProbabilityConfig> _probabilityConfigs;
    std::vector<AutoplayProbabilityConfig_TestMatch> _probabilityConfigs_TestMatch;
    // If no entry fits, the first two functions return a random one, and the third returns null. All return null for an empty
    // list.
    const AutoplayProbabilityConfig* GetAutoplayProbabilityConfig(int overs) const;
    const AutoplayProbabilityConfig_TestMatch* GetAutoplayProbabilityConfig_TestMatch(int attribute) const;
    const AutoplayCostConfig* GetAutoplayCostConfig(int overs) const;
};
