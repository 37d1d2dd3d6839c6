// Which of the main game's batting clips the other device shows for a state of the batsman.
#pragma once
#include "presentation/CAnimationEnums.h"

struct BattingAnimationData {
    std::string animationStateName;
    CAnimationEnums::BatsmanAnimation batsmanAnimation{};
};
struct BatsmanAnimationData {
    std::vector<BattingAnimationData> animationDatas;
    CAnimationEnums::BatsmanAnimation GetAnimation(std::string_view stateName) const; // the first stance for a name not listed
};
