// A hand that plays as a person would: it taps, drags and types through the same path as a finger. One step a line:
//
//   wait Tabs/Controls               until that object can be seen; gone NAME until it cannot
//   tap Strokes/Loft                 by name or path, or by what stands on it: tap "QUICK MATCH"; scrolls there first
//   hold NAME 1.5                    for some seconds
//   drag NAME 300 0                  so far in layout units; swipe NAME 0 400 does it quickly
//   type Ada                         letters; key escape presses a key, key backspace 3 takes three letters away
//   pause 0.5                        seconds
//   expect NAME "25,000"             somewhere in it stands this text; expect "PLAY" anywhere
//   read NAME                        prints what stands in it
//   picture menu.png                 what is on the screen now
//   film ball 3                      from now on every third frame, as ball-NUMBER-SECOND.png; film alone ends it
//   film ball 1 36 38                the same between two seconds of the game only
//   until "COLLECT" 300              for so many seconds at most (600), the steps below that stand further in: always the first
//     tap "PLAY"                     whose aim can be touched
//     tap Stroke after 0.4           so long after that
//   # a remark
#pragma once
#include "platform/maths/Maths.h"

Task<std::optional<std::string>> CarryOut(std::string steps, std::string from = "steps"); // what went wrong, with its line
// For hands that reach in from outside, such as those of a browser's test: what has that name, if it can be seen.
struct Found {
    Vec2 At;                  // pixels, from below
    bool CanBeTouched = true; // nothing lies over it, and it takes touches
};
std::optional<Found> FindFor(const std::string& name);
// What stands outside the scene, such as tool windows: where a text can be tapped, and whether one is there.
extern std::function<std::optional<Vec2>(const std::string& text)> OtherSpots;
extern std::function<bool(const std::string& text)> OtherTexts;
