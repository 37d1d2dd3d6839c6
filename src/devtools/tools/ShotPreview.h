// Lists which animation belongs to which swipe, and plays it on a batsman.
#pragma once

struct AnimationChecker {
    const char *AnimName, *Name; // the animation state, and a readable name
};

namespace PlayBatsmanAnimation {
enum class Tier { Bronze, Silver, Gold, Platinum, Legendary };
const std::vector<AnimationChecker>& List();
int SwipeRegionOf(float angle);                            // returns 0 to 11 for an angle in degrees; 180 is a swipe straight up
std::string AnimatorStateOf(const std::string& animation); // the state's name in the striker's animator
std::string GetAnimation(float angle, int grid, bool isLofted, Tier tier); // `grid` is the row of the batting grid, from 1 to 3
} // namespace PlayBatsmanAnimation
