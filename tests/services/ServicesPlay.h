// A game without scenes, with the player's services.
#pragma once
#include "Play.h"
#include "economy/Catalog.h"
#include "economy/Inventory.h"
#include "economy/ZRTCurrency.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"

class ServicesPlay : public Play {
protected:
    Ref<SceneObject> Facade;
    void StartServices() { // as at a launch: nothing is known but what was saved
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
        Frames(1);
    }
};
