// Base class of tests that run the game without a window, on a clock that the test advances. A test fails if the engine catches
// an exception that the test did not announce with `ExpectCaughtExceptions`.
#pragma once
#include <gtest/gtest.h>

std::string TestsFolder(); // the folder tests/ of the sources, with its test scenes

class GameTest : public testing::Test {
protected:
    std::string Folder; // a temporary folder for this test's saves
    void SetUp() override;
    void TearDown() override;

    void AdvanceFrames(int count, float seconds = 1.0f / 60);
    void AdvanceTime(float seconds); // advances the game by so many seconds, in frames of 1/60 s
    // advances the game until `holds` is true; false if that takes longer than `seconds`
    bool WaitUntil(const std::function<bool()>& holds, float seconds = 30);
    void CarryOutSteps(const std::string& steps); // taps, drags and types; platform/application/ScriptedInput.h lists the steps
    // checks how many exceptions the engine has caught since the test began, or since this function was last called
    void ExpectCaughtExceptions(int count = 1);
    // loads one of the game's scenes, or a test scene by its path below tests/
    void OpenScene(const std::string& scene, bool added = false);
    static void TapWithTwoFingers(const Behaviour& element); // in the next frame, both at the same time
    void StartGameToMenu();                                  // starts the whole game as a new guest and waits for the main menu
    // runs `play` in a child process that ends without any clean-up, as when the system kills the game
    static void RunInKilledProcess(const std::function<void()>& play);
    std::vector<std::string> LogLines; // each line of the log, with "error: " or "warning: " before it
    bool HasLogged(std::string_view text) const;

private:
    int ExceptionsCaughtBefore = 0;
};
