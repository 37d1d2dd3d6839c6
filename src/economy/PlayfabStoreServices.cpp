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
// What is bought, or a note of its payment, is stored on the device. On a full disk it would be lost when the game is closed, so
// nothing is paid.
template <class Payment> Reply<> PayUnlessDiskIsFull(const Payment& pay) {
    return Preferences::HasLastWriteSucceeded()
               ? pay()
               : ServiceRequestQueue::ReplyWithError<Nothing>("NoRoom", "There is no room left on this device");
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
        const bool isFee = price > 0 && IsFee(item);
        const std::string kind = catalogue + item.ItemId + currency + std::to_string(price);
        const auto earlier = UnansweredPurchaseIdempotencyKeys().extract(kind);
        const std::string once = isFee     ? Owed::BeginPayment(currency, price).IdempotencyKey
                                 : earlier ? earlier.mapped()
                                           : Md5(RandomBytes(16));
        const auto buy = [&] {
            return Service<Backend>().Buy(catalogue, item.ItemId, std::move(currency), price,
                                          isSale ? PlayfabManager::SaleStoreId : "", once);
        };
        PayUnlessDiskIsFull(buy).Then([self = shared_from_this(), callback, isFee, kind, once,
                                       cover = WaitingCover::Hold()](const Task<Answer<Nothing>>& task) {
            const auto answer = task.Result();
            PlayfabManager::RecordLastError(answer.Error, answer.Message);
            // "AlreadyOwned" means that an earlier purchase has succeeded, though its answer was lost. The server only gives
            // this error for items that the user keeps for ever.
            const bool isBought = answer || answer.Error == "AlreadyOwned";
            if (!isBought) {
                DebugUtils::Error("PlayfabStoreService Item purchase Failed: " + answer.Message);
                if (!isFee) UnansweredPurchaseIdempotencyKeys()[kind] = once;
                if (const auto owned = PlatformServices::Current<IInventoryService>()) owned->UpdateInventory();
            }
            Currency::CurrencyUpdatedSignal::OnCurrencyUpdated.Dispatch();
            self->OnPurchaseCallback.Dispatch(isBought);
            const auto callBack = [&] {
                if (callback) callback(isBought);
            };
            isFee ? Owed::EndPayment({once, {}}, answer.Error, callBack) : callBack();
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
        Deduct(shared_from_this(), std::move(currency), std::move(callback), bought);
    }

private:
    std::vector<Currency::Currency> currencies;
    Signal<bool> OnInitialisedCallback;
    Signal<> OnCurrencyUpdatedCallback;
    bool IsInitialised = false;

    static Task<> Deduct(std::shared_ptr<PlayFabCurrencyService> self, Currency::Currency price, ResultCallback callback,
                         Texts bought) {
        const auto cover = WaitingCover::Hold();
        const std::string account = PlayfabManager::PlayfabId;
        const PaymentKeyAndUserData payment = Owed::BeginPayment(price.Type, price.Value, bought);
        // An earlier failed save of the same data is repeated first. After the payment, it would undo the purchase. If that takes
        // long, the server is silent, and the payment is not sent: its answer would come when the user no longer waits for it.
        const double start = Time::RealNow();
        if (const auto older = PlatformServices::Current<IUserDataService>(); older && !bought.empty())
            co_await older->ResendFailedSaves(bought);
        const auto request = [price, payment, isSilent = Time::RealNow() > start + 10] {
            if (isSilent) return ServiceRequestQueue::ReplyWithError<Nothing>("Unavailable", "the service does not answer");
            return PayUnlessDiskIsFull([&] { return Service<Backend>().ChangeCurrency(price.Type, -price.Value, payment); });
        };
        const auto answer = co_await PlayfabManager::SendWithRetries(request, account);
        if (answer) {
            if (const auto data = PlatformServices::Current<IUserDataService>()) data->ResendDataSavedWithPayment(bought);
            self->Refresh();
        } else
            DebugUtils::Error("PlayfabCurrencyService : Currency Substract failed, " + answer.Message);
        Owed::EndPayment(payment, answer.Error, [&] {
            if (callback) callback(static_cast<bool>(answer));
        });
    }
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
