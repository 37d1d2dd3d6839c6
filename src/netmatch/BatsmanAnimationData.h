// Maps a batsman's state in the one-over online match to one of the main game's batting animations.
#pragma once
#include "presentation/CAnimationEnums.h"

struct BattingAnimationData {
    std::string animationStateName;
    CAnimationEnums::BatsmanAnimation batsmanAnimation{};
};
struct BatsmanAnimationData {
    std::vector<BattingAnimationData> animationDatas;
    // Returns the enumeration's first animation if the state is not listed.
    CAnimationEnums::BatsmanAnimation GetAnimation(std::string_view stateName) const;
};
