// The services of the store on the server: catalogues, the sale, the user's items and the balances
#include "economy/Owed.h"
#include "economy/StoreItem.h"
#include "foundation/DebugUtils.h"
#include "foundation/WaitingCover.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"

namespace Tavmo::Framework::PlatformServices {
using namespace InventoryAndStoreService;
Signal<> Currency::CurrencyUpdatedSignal::OnCurrencyUpdated;

namespace {
std::vector<StoreItem> ItemsFrom(const std::vector<CatalogueRecord>& records) {
    std::vector<StoreItem> items;
    for (const CatalogueRecord& record : records) items.push_back({record.ItemId, WriteJson(record), record.DisplayName});
    return items;
}
const StoreItem* FindItem(const std::vector<StoreItem>& items, std::string_view text, std::string StoreItem::* field) {
    const auto found = std::find_if(items.begin(), items.end(), [&](const StoreItem& item) { return item.*field == text; });
    return found == items.end() ? nullptr : &*found;
}

// Idempotency keys of purchases whose answer was lost. The purchase may have succeeded. If the user buys the same item again
// before the list of owned items has been reloaded, the same key is sent, so that the item is charged only once.
std::map<std::string, std::string>& UnansweredPurchaseIdempotencyKeys() {
    static std::map<std::string, std::string> purchases;
    return purchases;
}
bool IsFee(const StoreItem& item) {
    CatalogueRecord record;
    return ReadJson(item.JsonData, record) && record.Uses == 0 && record.Bundle.BundledItems.empty() &&
           record.Bundle.BundledVirtualCurrencies.empty();
}
// Repeats a request after five seconds. Otherwise one lost answer would leave the user without store, items or balance until the
// next start.
template <class T> Task<> RetryLater(std::weak_ptr<T> service, std::function<void(T&)> fetch) {
    co_await RealSeconds(5);
    if (const auto current = service.lock()) fetch(*current); // after another sign-in this service does not exist any more
}

// Stores the catalogue in `items` when it arrives, and reports the success with `isThere`.
template <class T> void StoreCatalogueOnArrival(Reply<std::vector<CatalogueRecord>> reply, std::shared_ptr<T> service,
                                                std::vector<StoreItem>& items, Signal<bool>& isThere, const char* name) {
    reply.Then([service, &items, &isThere, name](const Reply<std::vector<CatalogueRecord>>& task) {
        const auto answer = task.Result();
        if (answer) {
            items = ItemsFrom(answer.Value);
        } else {
            DebugUtils::Error(std::string(name) + " failed, errorCode: " + answer.Error + " msg: " + answer.Message);
            RetryLater<T>(service, [](T& again) { again.Initialize(); });
        }
        isThere.Dispatch(static_cast<bool>(answer));
    });
}

class PlayfabStoreService : public IStoreService, public std::enable_shared_from_this<PlayfabStoreService> {
public:
    void Initialize() override {
        StoreCatalogueOnArrival(Service<Backend>().Catalogue(PlayfabManager::StoreCatalogVersion), shared_from_this(), storeItems,
                                OnStoreInitializedCallback, "GetCatalogItems");
    }
    Signal<bool>& GetOnStoreInitializedCallback() override { return OnStoreInitializedCallback; }
    Signal<bool>& GetOnPurchaseCallback() override { return OnPurchaseCallback; }
    const std::vector<StoreItem>& GetStoreItems() const override { return storeItems; }
    const StoreItem* GetStoreItem(std::string_view itemId) const override {
        return FindItem(storeItems, itemId, &StoreItem::ItemId);
    }
    const StoreItem* GetStoreItemByDisplayName(std::string_view name) const override {
        return FindItem(storeItems, name, &StoreItem::DisplayName);
    }

    void PurchaseItem(const StoreItem& item, std::string currency, int price, bool isSale, ECatalogVersion version,
                      ResultCallback callback) override {
        if (version != ECatalogVersion::DefaultStore && version != ECatalogVersion::Rent) {
            DebugUtils::Error("Unknown catalog version");
            if (callback) callback(false);
            return;
        }
        const char* catalogue =
            version == ECatalogVersion::Rent ? PlayfabManager::RentCatalogVersion : PlayfabManager::StoreCatalogVersion;
        const auto buy = [=, id = item.ItemId](const PaymentKeyAndUserData& payment) {
            return Service<Backend>().Buy(catalogue, id, currency, price, isSale ? PlayfabManager::SaleStoreId : "",
                                          payment.IdempotencyKey);
        };
        const auto answered = [self = shared_from_this(), callback, cover = WaitingCover::Hold()](const Answer<Nothing>& answer) {
            // "AlreadyOwned" means that an earlier purchase has succeeded, though its answer was lost. The server only gives
            // this error for items that the user keeps for ever.
            const bool isBought = answer || answer.Error == "AlreadyOwned";
            if (!isBought) {
                DebugUtils::Error("PlayfabStoreService Item purchase Failed: " + answer.Message);
                if (const auto owned = PlatformServices::Current<IInventoryService>()) owned->UpdateInventory();
                if (answer.Error == "WrongPrice" || answer.Error == "ItemNotFound") PlatformServices::Instance()->ReloadPrices();
            }
            Currency::CurrencyUpdatedSignal::OnCurrencyUpdated.Dispatch();
            self->OnPurchaseCallback.Dispatch(isBought);
            if (callback) callback(isBought);
        };
        if (price > 0 && IsFee(item)) return void(Owed::MakePayment(currency, price, {}, buy, answered));

        const std::string kind = catalogue + item.ItemId + currency + std::to_string(price);
        const auto earlier = UnansweredPurchaseIdempotencyKeys().extract(kind);
        const std::string once = earlier ? earlier.mapped() : Md5(RandomBytes(16));
        const auto reply = Owed::SendUnlessDiskIsFull([&] { return buy({once, {}}); });
        reply.Then([answered, kind, once](const Task<Answer<Nothing>>& task) {
            const auto answer = task.Result();
            PlayfabManager::RecordLastError(answer.Error, answer.Message);
            if (!answer && answer.Error != "AlreadyOwned") UnansweredPurchaseIdempotencyKeys()[kind] = once;
            answered(answer);
        });
    }

private:
    std::vector<StoreItem> storeItems;
    Signal<bool> OnStoreInitializedCallback, OnPurchaseCallback;
};

class PlayfabStoreRentService : public IStoreRentService, public std::enable_shared_from_this<PlayfabStoreRentService> {
public:
    void Initialize() override {
        StoreCatalogueOnArrival(Service<Backend>().Catalogue(PlayfabManager::RentCatalogVersion), shared_from_this(), storeItems,
                                OnStoreInitializedCallback, "GetCatalogItems of the rentals");
    }
    Signal<bool>& GetOnStoreInitializedCallback() override { return OnStoreInitializedCallback; }
    const std::vector<StoreItem>& GetStoreItems() const override { return storeItems; }
    const StoreItem* GetStoreItem(std::string_view itemId) const override {
        return FindItem(storeItems, itemId, &StoreItem::ItemId);
    }

private:
    std::vector<StoreItem> storeItems;
    Signal<bool> OnStoreInitializedCallback;
};

class PlayfabSaleService : public ISaleService, public std::enable_shared_from_this<PlayfabSaleService> {
public:
    void Initialize() override {
        StoreCatalogueOnArrival(Service<Backend>().Store(PlayfabManager::SaleStoreId, PlayfabManager::StoreCatalogVersion),
                                shared_from_this(), SaleItemList, OnInitializedSignal, "GetStoreItems of the sale");
    }
    Signal<bool>& GetOnInitializedSignal() override { return OnInitializedSignal; }
    const std::vector<StoreItem>& GetSaleItems() const override { return SaleItemList; }

private:
    std::vector<StoreItem> SaleItemList;
    Signal<bool> OnInitializedSignal;
};

class PlayfabInventoryService : public IInventoryService, public std::enable_shared_from_this<PlayfabInventoryService> {
public:
    void Initialize() override { Fetch(OnInventoryInitialized, {}); }
    void UpdateInventory() override { Fetch(OnInventoryUpdatedSignal, {}); }
    Signal<bool>& GetOnInventoryInitializedCallback() override { return OnInventoryInitialized; }
    Signal<bool>& OnInventoryUpdated() override { return OnInventoryUpdatedSignal; }
    const std::vector<StoreItem>& GetInventoryItems() const override { return StoreItems; }
    const InventoryItemInstance* GetConsumableInventoryItem(std::string_view itemId) const override {
        return Find(itemId, &InventoryItemInstance::IsConsumable);
    }
    const InventoryItemInstance* GetDurableInventoryItem(std::string_view itemId) const override {
        return Find(itemId, &InventoryItemInstance::IsDurable);
    }

    void ConsumeInventoryItem(std::string itemId, ResultCallback callback) override {
        const InventoryItemInstance* item = GetConsumableInventoryItem(itemId);
        if (!item) {
            DebugUtils::Error("No valid item found for consume " + itemId);
            if (callback) callback(false);
            return;
        }
        Service<Backend>()
            .ConsumeItem(item->ItemInstanceId)
            .Then([self = shared_from_this(), callback](const Task<Answer<Nothing>>& task) {
                const auto answer = task.Result();
                if (answer) return self->Fetch(self->OnInventoryUpdatedSignal, callback);
                DebugUtils::Error("ConsumeItem failed, errorCode: " + answer.Error + " msg: " + answer.Message);
                if (callback) callback(false);
                self->UpdateInventory(); // the item may be used up although the answer was lost
            });
    }

private:
    std::vector<StoreItem> StoreItems;
    std::vector<InventoryItemInstance> _inventoryItems;
    Signal<bool> OnInventoryInitialized, OnInventoryUpdatedSignal;

    const InventoryItemInstance* Find(std::string_view itemId, bool (InventoryItemInstance::*is)() const) const {
        for (const InventoryItemInstance& item : _inventoryItems)
            if (item.ItemId == itemId && (item.*is)()) return &item;
        return nullptr;
    }

    void Fetch(Signal<bool>& signal, ResultCallback callback) {
        Service<Backend>().Inventory().Then(
            [self = shared_from_this(), signal = &signal, callback](const Task<Answer<Belongings>>& task) {
                const auto answer = task.Result();
                if (answer) {
                    UnansweredPurchaseIdempotencyKeys().clear();
                    self->_inventoryItems.clear();
                    for (const OwnedItem& item : answer.Value.Items) {
                        const std::string json = WriteJson(item);
                        ReadJson(json, self->_inventoryItems.emplace_back());
                        if (!FindItem(self->StoreItems, item.ItemId, &StoreItem::ItemId))
                            self->StoreItems.push_back({item.ItemId, json, {}});
                    }
                } else {
                    DebugUtils::Error("GetUserInventory failed, errorCode: " + answer.Error + " msg: " + answer.Message);
                    RetryLater<PlayfabInventoryService>(self, [signal](auto& service) { service.Fetch(*signal, {}); });
                }
                signal->Dispatch(static_cast<bool>(answer));
                if (callback) callback(true); // true even if the new inventory is not loaded: the item has been consumed
            });
    }
};

// The balances that the server has reported last
class PlayFabCurrencyService : public Currency::ICurrencyService, public std::enable_shared_from_this<PlayFabCurrencyService> {
public:
    void Initialize() override {
        Refresh();
        Currency::CurrencyUpdatedSignal::OnCurrencyUpdated.Connect([weak = weak_from_this()] {
            if (const auto self = weak.lock()) self->Refresh();
        });
    }
    Signal<bool>& GetOnInitialisedCallback() override { return OnInitialisedCallback; }
    Signal<>& GetOnCurrencyUpdatedCallback() override { return OnCurrencyUpdatedCallback; }
    const std::vector<Currency::Currency>& GetCurrentCurrencies() const override { return currencies; }
    void GiveCurrencyToUser(Currency::Currency currency, ResultCallback callback) override {
        Owed::AddAndPay({.Currency = currency.Type, .Amount = currency.Value}).Then([callback](const Task<bool>& paid) {
            if (callback) callback(paid.Result());
        });
    }
    void DeductCurrencyFromUser(Currency::Currency currency, ResultCallback callback, const Texts& bought) override {
        const auto send = [currency, account = PlayfabManager::PlayfabId](const PaymentKeyAndUserData& payment) {
            return PlayfabManager::SendWithRetries(
                [=] { return Service<Backend>().ChangeCurrency(currency.Type, -currency.Value, payment); }, account);
        };
        const auto answered = [self = shared_from_this(), callback, cover = WaitingCover::Hold()](const Answer<Nothing>& answer) {
            answer ? self->Refresh() : DebugUtils::Error("PlayfabCurrencyService : Currency Substract failed, " + answer.Message);
            if (callback) callback(static_cast<bool>(answer));
        };
        Owed::MakePayment(currency.Type, currency.Value, bought, send, answered);
    }

private:
    std::vector<Currency::Currency> currencies;
    Signal<bool> OnInitialisedCallback;
    Signal<> OnCurrencyUpdatedCallback;
    bool IsInitialised = false;

    void Refresh() {
        Service<Backend>().Inventory().Then([self = shared_from_this()](const Task<Answer<Belongings>>& task) {
            const auto answer = task.Result();
            if (!answer) {
                DebugUtils::Error("PlayfabCurrencyService : Could not fetch Inventory for user, errorCode: " + answer.Error +
                                  " msg: " + answer.Message);
                RetryLater<PlayFabCurrencyService>(self, [](auto& service) { service.Refresh(); });
                return self->OnInitialisedCallback.Dispatch(false);
            }
            if (!std::exchange(self->IsInitialised, true)) self->OnInitialisedCallback.Dispatch(true);
            self->OnInitialisedCallback.Dispatch(true);
            for (const auto& [code, amount] : answer.Value.Currencies) {
                const auto known = std::find_if(self->currencies.begin(), self->currencies.end(),
                                                [&](const auto& entry) { return entry.Type == code; });
                if (known == self->currencies.end())
                    self->currencies.push_back({code, amount});
                else
                    known->Value = amount;
            }
            self->OnCurrencyUpdatedCallback.Dispatch();
        });
    }
};
} // namespace

std::shared_ptr<IStoreService> PlatformServiceBinder::GetStoreService() { return std::make_shared<PlayfabStoreService>(); }
std::shared_ptr<IStoreRentService> PlatformServiceBinder::GetRentService() { return std::make_shared<PlayfabStoreRentService>(); }
std::shared_ptr<ISaleService> PlatformServiceBinder::GetSaleService() { return std::make_shared<PlayfabSaleService>(); }
std::shared_ptr<IInventoryService> PlatformServiceBinder::GetInventoryService() {
    return std::make_shared<PlayfabInventoryService>();
}
std::shared_ptr<Currency::ICurrencyService> PlatformServiceBinder::GetCurrencyService() {
    return std::make_shared<PlayFabCurrencyService>();
}
} // namespace Tavmo::Framework::PlatformServices

using Tavmo::Framework::PlatformServices::InventoryAndStoreService::InventoryItemInstance;
DESCRIBE(InventoryItemInstance, Annotation, BundleContents, BundleParent, CatalogVersion, CustomData, DisplayName, Expiration,
         ItemClass, ItemId, ItemInstanceId, PurchaseDate, RemainingUses, UnitCurrency, UnitPrice, UsesIncrementedBy)
