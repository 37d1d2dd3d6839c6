// Which animation answers which swipe, and a batsman who shows it.
#pragma once

struct AnimationChecker {
    const char *AnimName, *Name; // the state, and what people call it
};

namespace PlayBatsmanAnimation {
enum class Tier { Bronze, Silver, Gold, Platinum, Legendary };
const std::vector<AnimationChecker>& List();
int RegionOf(float angle);                                                 // 0 to 11; degrees, 180 for a swipe straight up
std::string StateOf(const std::string& animation);                         // of the striker's controller
std::string GetAnimation(float angle, int grid, bool isLofted, Tier tier); // the grid's row: 1 to 3
} // namespace PlayBatsmanAnimation
