// A game without a window whose clock the test advances by hand. What the engine caught fails the test unless it expects it.
#pragma once
#include <gtest/gtest.h>

std::string TestsFolder(); // where the sources of the tests lie, with their scenes and lists

class Play : public testing::Test {
protected:
    std::string Folder; // this test's own saves
    void SetUp() override;
    void TearDown() override;

    void Frames(int count, float seconds = 1.0f / 60);
    void Pass(float seconds);                                          // of game time, in frames of 1/60 s
    bool Wait(const std::function<bool()>& holds, float seconds = 30); // whether it came true in that time
    void Do(const std::string& steps);                                 // as platform/application/Hand.h tells them
    void ExpectCaught(int count = 1);                           // by the engine, since the test began or since the last such call
    void Open(const std::string& scene, bool added = false);    // of the game, or a folder under tests/
    void StartToMenu();                                         // the whole game, for a guest who comes for the first time
    static void UntilKilled(const std::function<void()>& play); // a run of the game by itself, which ends without a farewell
    std::vector<std::string> Logged;                            // "error: ..." and the like
    bool HasLogged(std::string_view text) const;                // in any line

private:
    int Caught = 0;
};
