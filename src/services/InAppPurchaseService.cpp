#include "services/InAppPurchaseService.h"

#include "foundation/DebugUtils.h"
#include "platform/services/Services.h"
#include "services/PlatformServices.h"

namespace Tavmo::Framework::PlatformServices {
namespace InAppPurchase {
Signal<std::string, bool> InAppPurchaseService::OnPurchaseComplete;

void InAppPurchaseService::Initialize() {
    if (IsInitialized()) return;
    Catalog.clear();
    FetchPurchaseableItems();
}

bool InAppPurchaseService::IsInitialized() const { return Service<RealMoneyStore>().HasStarted(); }

void InAppPurchaseService::StartStore() {
    if (Catalog.empty() || !IsInitialized()) return;
    if (const auto services = PlatformServices::Instance()) services->SetStoreInitialized(true);
    Events::EventManager::Dispatch(StoreInitializedEvent);
}

void InAppPurchaseService::PurchaseItem(std::string productId, ProductCallback success, ProductCallback failure) {
    Service<RealMoneyStore>().Buy(productId).Then([self = shared_from_this(), productId, success,
                                                   failure](const Task<Answer<Nothing>>& task) {
        const auto answer = task.Result();
        if (!answer)
            DebugUtils::Log("PlatformServices :: InAppPurchaseService : OnPurchaseFailed : " + answer.Error + " " + productId);
        const auto& callback = answer ? success : failure;
        if (callback) callback(productId);
        if (answer) OnPurchaseComplete.Dispatch(productId, true);
    });
}

void InAppPurchaseService::BuyProductID(std::string productId) {
    if (!IsInitialized()) return DebugUtils::Log("BuyProductID FAIL. Not initialized.");
    const bool isKnown =
        std::any_of(Catalog.begin(), Catalog.end(), [&](const StoreProduct& product) { return product.ItemId == productId; });
    if (!isKnown)
        return DebugUtils::Log("BuyProductID: FAIL. Not purchasing " + productId +
                               ", either is not found or is not available for purchase");
    DebugUtils::Log("Purchasing product asynchronously: '" + productId + "'");
    PurchaseItem(std::move(productId), {}, {});
}

namespace {
class PlayFabInAppPurchaseService : public InAppPurchaseService {
public:
    void FetchPurchaseableItems() override {
        Service<Backend>().Catalogue().Then([self = shared_from_this(),
                                             this](const Task<Answer<std::vector<CatalogueRecord>>>& task) {
            const auto answer = task.Result();
            if (!answer) return DebugUtils::Error("PlatformServices :: PlayFabInAppPurchaseService : " + answer.Message);
            Catalog.clear();
            for (const CatalogueRecord& record : answer.Value) {
                StoreProduct& product = Catalog.emplace_back();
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

std::shared_ptr<InAppPurchase::InAppPurchaseService> PlatformServiceBinder::GetInAppPurchaseService() {
    return std::make_shared<InAppPurchase::PlayFabInAppPurchaseService>();
}
} // namespace Tavmo::Framework::PlatformServices
