/*
 * Finds the batting animation for a state name by searching a configured list.
 */
#include "netmatch/BatsmanAnimationData.h"

#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"

DESCRIBE(BattingAnimationData, animationStateName, batsmanAnimation)
DESCRIBE(BatsmanAnimationData, animationDatas)

CAnimationEnums::BatsmanAnimation BatsmanAnimationData::GetAnimation(std::string_view stateName) const {
    // The name must match exactly, including case; if it is listed twice, the first entry wins.
    for (const BattingAnimationData& data : animationDatas)
        if (data.animationStateName == stateName) return data.batsmanAnimation;
    DebugUtils::Warning("No batsman animation is listed for the state " + std::string(stateName));
    return {};
}
