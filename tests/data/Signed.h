// A game without scenes whose player is signed in.
#pragma once
#include "Play.h"
#include "data/CGameSettings.h"
#include "economy/Catalog.h"
#include "economy/Inventory.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"

class Signed : public Play {
protected:
    Ref<SceneObject> Facade;
    void SetUp() override {
        Play::SetUp();
        if (!CGameFSM::S_FSM) SceneObject::Create("Machine")->Add<CGameFSM>()->SetEnabled(false); // known, not running
    }
    void SignIn() { // again: as a later start would
        if (Facade) DestroyNow(Facade);
        Catalog::IsCatalogLoaded = Inventory::isLoaded = false;
        PlayfabManager::PlayfabId.clear();
        CGameSettings::m_CachedPlayerCards.clear();
        ServiceSlot<Backend>() = nullptr;
        Preferences::Flush();
        Facade = SceneObject::Create("Services");
        Facade->Add<Catalog>();
        Facade->Add<Inventory>();
        Facade->Add<ZRTCurrency>();
        Facade->Add<PlatformServices>();
        Frames(1);
        if (!PlatformServices::Instance()->IsUserLoggedIn()) PlatformServices::Instance()->LoginWithAuthService();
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
