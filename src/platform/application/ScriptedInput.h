// Scripted input for tests and screenshots: taps, drags and types through the same code as a real finger.
// Each line is one step, which waits up to 15 seconds for its target:
//
//   wait Tabs/Controls        waits until this object is visible; gone NAME waits until it is not
//   tap Strokes/Loft          taps an object by its name or path, or by its text: tap "QUICK MATCH". Scrolls to it first
//   hold NAME 1.5             presses an object for 1.5 seconds
//   drag NAME 300 0           drags an object by so many layout units; swipe NAME 0 400 does the same quickly
//   type Ada                  types letters and Enter; key escape presses a key, key backspace 3 deletes three letters
//   pause 0.5                 waits for half a second
//   expect NAME "25,000"      fails if no text in NAME contains this; expect "PLAY" looks on the whole screen
//   read NAME                 prints all texts in NAME
//   picture menu.png          saves a screenshot
//   film ball 3               saves every third frame from now on, as ball-NUMBER-SECOND.png; film without a name ends this
//   film ball 1 36 38         saves every frame between these two seconds of game time
//   until "COLLECT" 300       repeats the indented steps until this text is visible, for at most 300 seconds (default 600).
//     tap "PLAY"              Each time it carries out the first step whose target can be touched
//     tap Stroke after 0.4    waits for 0.4 seconds before the tap
//   # a remark
#pragma once
#include "platform/maths/Maths.h"

// Carries out the steps one after the other. Returns an error message that names the failed step's line, or nothing.
Task<std::optional<std::string>> RunInputSteps(std::string steps, std::string fileName = "steps");
// Where a visible element can be touched. Tests that touch the game from outside need it, such as those in a browser.
struct TouchTargetPosition {
    Vec2 Position;            // in pixels, from the bottom left
    bool CanBeTouched = true; // on the screen, enabled, and not covered by another element
};
std::optional<TouchTargetPosition> FindTouchTargetPosition(const std::string& name);
// Set by the developers' tool windows, which are not part of the scene: the first function finds the position of a label that can
// be tapped, the second tells whether a text is shown.
extern std::function<std::optional<Vec2>(const std::string& text)> FindTextInToolWindows;
extern std::function<bool(const std::string& text)> IsTextInToolWindows;
