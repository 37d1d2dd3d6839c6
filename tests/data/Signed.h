// A game without scenes whose player is signed in.
#pragma once
#include "data/CGameSettings_Cards.h"
#include "flow/GameProgram.h"
#include "services/ServicesPlay.h"

// SetUp only provides the game object; a test has to call SignIn before it uses the account.
class Signed : public ServicesPlay {
protected:
    void SetUp() override {
        Play::SetUp();
        if (!CGameFSM::S_FSM) SceneObject::Create("Machine")->Add<GameProgram>()->SetEnabled(false); // known, not running
    }
    void SignIn() { // again: as a later start would
        // The cached cards are static and would otherwise survive the simulated restart.
        CGameSettings::m_CachedPlayerCards.clear();
        StartServices();
        if (!PlatformServices::Instance()->IsUserLoggedIn()) PlatformServices::Instance()->LoginWithAuthService();
        // The inventory and the user's data must both have arrived. On a timeout the ASSERT leaves
        // only SignIn, and the test goes on with a failure recorded.
        ASSERT_TRUE(Wait([] { return Inventory::isLoaded && PlatformServices::Instance()->HasUserData(); }, 5));
        Pass(0.2f);
    }
    template <class T> T Get(const Task<T>& task) {
        EXPECT_TRUE(Wait([&] { return task.IsDone(); }, 5));
        return task.Result();
    }
    int Logs(std::string_view part) {
        return static_cast<int>(
            std::ranges::count_if(Logged, [&](const std::string& line) { return line.find(part) != std::string::npos; }));
    }
};
