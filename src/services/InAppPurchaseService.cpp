/*
 * Sells products for real money in two steps: the platform store takes the payment, then the
 * backend grants the item at no further price. `Initialize` has the catalogue fetched from the
 * backend, and its item ids start the store; success is announced by a flag and an event. A
 * purchase then runs as a coroutine that ends in one of two callbacks and, if the item was
 * granted, a signal.
 */
#include "services/InAppPurchaseService.h"

#include "foundation/DebugUtils.h"
#include "platform/services/Services.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"

namespace Tavmo::Framework::PlatformServices {
namespace InAppPurchase {
Signal<std::string, bool> InAppPurchaseService::OnPurchaseComplete;

// Does nothing once the store has started. Before that, a repeated call fetches again, which is
// the way to recover from a failed fetch.
void InAppPurchaseService::Initialize() {
    if (IsInitialized()) return;
    Catalog.clear();
    FetchPurchaseableItems();
}

bool InAppPurchaseService::IsInitialized() const { return Service<RealMoneyStore>().HasStarted(); }

std::vector<PlatformProduct> InAppPurchaseService::Products() const { return Service<RealMoneyStore>().Products(); }

void InAppPurchaseService::StartStore() {
    // With an empty catalogue the store is not started, and listeners get no event.
    if (Catalog.empty()) return;
    std::vector<std::string> ids;
    for (const StoreProduct& product : Catalog) ids.push_back(product.ItemId);
    Service<RealMoneyStore>().Start(std::move(ids)).Then([](const Task<Answer<Nothing>>& task) {
        if (!task.Result()) return;
        // The flag is set before the event, so that a listener asking for the state already finds
        // the store ready.
        if (const auto services = PlatformServices::Instance()) services->SetStoreInitialized(true);
        Events::EventManager::Dispatch(StoreInitializedEvent);
    });
}

namespace {
// The arguments are taken by value because the coroutine outlives its caller; references could
// dangle after the first wait.
Task<> Buy(std::string productId, InAppPurchaseService::ProductCallback success, InAppPurchaseService::ProductCallback failure) {
    Answer<Nothing> answer = co_await Service<RealMoneyStore>().Buy(productId);
    // Remembered separately because `answer` is overwritten by the backend's replies below.
    const bool isPaid = static_cast<bool>(answer);
    // Up to five attempts, with waits of 1, 2, 3 and 4 seconds between them, ten in all. Without
    // payment the loop is skipped and `answer` keeps the store's error.
    for (int tries = 0; isPaid && tries < 5; ++tries) { // what is paid for is not lost to one bad moment
        if (tries > 0) co_await RealSeconds(static_cast<float>(tries));
        answer = co_await Service<Backend>().Buy(PlayfabManager::StoreCatalogVersion, productId, "FA", 0);
        if (answer) break;
    }
    if (!answer)
        DebugUtils::Log("PlatformServices :: InAppPurchaseService : OnPurchaseFailed : " + answer.Error + " " + productId);
    const auto& callback = answer ? success : failure;
    if (callback) callback(productId);
    if (answer) InAppPurchaseService::OnPurchaseComplete.Dispatch(productId, true);
}
} // namespace
void InAppPurchaseService::PurchaseItem(std::string productId, ProductCallback success, ProductCallback failure) {
    Buy(std::move(productId), std::move(success), std::move(failure));
}

void InAppPurchaseService::BuyProductID(std::string productId) {
    if (!IsInitialized()) return DebugUtils::Log("BuyProductID FAIL. Not initialized.");
    const auto products = Products();
    // `Products` returns a new vector on each call, so the local copy is needed for both iterators
    // to belong to the same one.
    if (std::ranges::find(products, productId, &PlatformProduct::Id) == products.end())
        return DebugUtils::Log("BuyProductID: FAIL. Not purchasing " + productId +
                               ", either is not found or is not available for purchase");
    DebugUtils::Log("Purchasing product asynchronously: '" + productId + "'");
    PurchaseItem(std::move(productId), {}, {});
}

namespace {
class PlayFabInAppPurchaseService : public InAppPurchaseService {
public:
    void FetchPurchaseableItems() override {
        // `self` keeps the service alive until the backend has answered; `this` alone would not.
        Service<Backend>().Catalogue().Then([self = shared_from_this(),
                                             this](const Task<Answer<std::vector<CatalogueRecord>>>& task) {
            const auto answer = task.Result();
            if (!answer) return DebugUtils::Error("PlatformServices :: PlayFabInAppPurchaseService : " + answer.Message);
            // Two overlapping fetches would otherwise list each product twice.
            Catalog.clear();
            for (const CatalogueRecord& record : answer.Value) {
                StoreProduct& product = Catalog.emplace_back();
                // Assigns the base part only; the item type belongs to the derived product and is
                // set next.
                static_cast<CStoreItem&>(product) = StoreItemFrom(record);
                product.ItemType = ProductTypeFrom(record.ItemClass);
            }
            std::stable_sort(Catalog.begin(), Catalog.end(), [](const auto& a, const auto& b) { return a.ItemId < b.ItemId; });
            StartStore();
        });
    }
};
} // namespace
} // namespace InAppPurchase

// Each call creates a separate service with its own catalogue. It has to be owned by a shared
// pointer, as the fetch uses `shared_from_this`.
std::shared_ptr<InAppPurchase::InAppPurchaseService> PlatformServiceBinder::GetInAppPurchaseService() {
    return std::make_shared<InAppPurchase::PlayFabInAppPurchaseService>();
}
} // namespace Tavmo::Framework::PlatformServices
