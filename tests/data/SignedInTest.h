// Base class of tests that need a signed-in user, but no scenes.
#pragma once
#include "data/CGameSettings_Cards.h"
#include "flow/GameProgram.h"
#include "services/ServicesTest.h"

class SignedInTest : public ServicesTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        // The code under test reads the game mode from this object, which must not run.
        if (!CGameFSM::S_FSM) SceneObject::Create("Machine")->Add<GameProgram>()->SetEnabled(false);
    }
    void SignIn() { // can be called again to simulate a later start of the game
        CGameSettings::m_CachedPlayerCards.clear();
        RestartServices();
        if (!PlatformServices::Instance()->IsUserLoggedIn()) PlatformServices::Instance()->LoginWithAuthService();
        ASSERT_TRUE(WaitUntil([] { return Inventory::isLoaded && PlatformServices::Instance()->IsUserDataLoaded(); }, 5));
        AdvanceTime(0.2f);
    }
    template <class T> T Get(const Task<T>& task) {
        EXPECT_TRUE(WaitUntil([&] { return task.IsDone(); }, 5));
        return task.Result();
    }
    int CountLogLinesWith(std::string_view part) {
        return static_cast<int>(
            std::ranges::count_if(LogLines, [&](const std::string& line) { return line.find(part) != std::string::npos; }));
    }
};
