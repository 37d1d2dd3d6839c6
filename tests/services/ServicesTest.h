// A test fixture with the player's services, but without scenes.
#pragma once
#include "GameTest.h"
#include "economy/Catalog.h"
#include "economy/Inventory.h"
#include "economy/ZRTCurrency.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"

class ServicesTest : public GameTest {
protected:
    Ref<SceneObject> Facade;
    // Starts the services as when the game is opened: only saved data is left from before.
    void RestartServices() {
        if (Facade) DestroyNow(Facade);
        Catalog::IsCatalogLoaded = Inventory::isLoaded = false;
        PlayfabManager::PlayfabId.clear();
        ServiceSlot<Backend>() = nullptr;
        Preferences::Flush();
        Facade = SceneObject::Create("Services");
        Facade->Add<Catalog>();
        Facade->Add<Inventory>();
        Facade->Add<ZRTCurrency>();
        Facade->Add<PlatformServices>();
        AdvanceFrames(1);
    }
};
