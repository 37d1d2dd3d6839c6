/*
 * Sells catalogue products for real money. The catalogue is fetched from the backend, its ids are
 * handed to the platform's store, and `StoreInitializedEvent` is raised once that store has
 * started. A purchase then runs as a coroutine: it takes the payment, saves the item as owed, has
 * the server deliver it, and reports through a callback, a signal and, if something went wrong, a
 * message. Whether the store has started is asked of the store itself, so separate instances of
 * the class agree on it, while each has its own `Catalog`.
 */
#include "economy/InAppPurchaseService.h"

#include "economy/Catalog.h"
#include "economy/Owed.h"
#include "foundation/CGenericDB.h"
#include "foundation/DebugUtils.h"
#include "foundation/EventManager.h"
#include "foundation/WaitingCover.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"

namespace Tavmo::Framework::PlatformServices {
namespace InAppPurchase {
Signal<std::string, bool> InAppPurchaseService::OnPurchaseComplete;

void InAppPurchaseService::Initialize() {
    Catalog.clear();
    FetchPurchaseableItems();
}

bool InAppPurchaseService::IsInitialized() const { return Service<RealMoneyStore>().HasStarted(); }

std::vector<PlatformProduct> InAppPurchaseService::Products() const { return Service<RealMoneyStore>().Products(); }

void InAppPurchaseService::StartRealMoneyStore() {
    // An empty catalogue gives the store no ids to start with, and a running store is not started
    // again. So once it runs, a later fetch renews `Catalog` but passes no new ids on.
    if (Catalog.empty() || IsInitialized()) return;
    std::vector<std::string> ids;
    for (const StoreProduct& product : Catalog) ids.push_back(product.ItemId);
    Service<RealMoneyStore>().Start(std::move(ids)).Then([](const Task<Answer<Nothing>>& task) {
        const auto answer = task.Result();
        if (!answer)
            return DebugUtils::Error("PlatformServices :: InAppPurchaseService : the store does not open : " + answer.Message);
        // The flag is set before the event, so that listeners already find it set. The lambda does
        // not capture the service object and so does not depend on its lifetime.
        if (const auto services = PlatformServices::Instance()) services->SetStoreInitialized(true);
        Events::EventManager::Dispatch(StoreInitializedEvent);
    });
}

namespace {
bool IsKeptForever(const std::string& productId) {
    const auto* item = ::Catalog::Find(productId);
    CatalogueRecord record;
    // A product that is not in the catalogue, or whose record cannot be read, counts as not kept
    // and gets a new key for each purchase.
    return item && ReadJson(item->JsonData, record) && !record.Uses;
}
Task<> Buy(std::string productId, InAppPurchaseService::ProductCallback success, InAppPurchaseService::ProductCallback failure) {
    const auto cover = WaitingCover::Hold();
    // Another account may sign in while the store is open. The item must stay owed to the one that
    // paid.
    const std::string account = PlayfabManager::PlayfabId;
    // What the user keeps for ever is paid once, even if the page still sells it because it was delivered late.
    const bool isKept = IsKeptForever(productId);
    // A kept item has a fixed key, such as "Bought hat" for the id "hat", so a second attempt
    // finds the debt of the first. Other items get a random key, so that two purchases count as
    // two.
    const OwedReward bought{.Once = isKept ? "Bought " + productId : Md5(RandomBytes(16)), .Item = productId, .IsBought = true};
    const bool isPaid = Owed::Has(bought.Once) || (isKept && ::Catalog::Current()->IsItemInInventory(productId));
    const std::function<Reply<>()> pay = [&] { return Service<RealMoneyStore>().Buy(productId); };
    // If the item is paid already, the store is skipped: the empty answer counts as success, and
    // only the delivery is requested.
    const Answer<Nothing> answer = isPaid ? Answer<Nothing>() : co_await Owed::SendUnlessDiskIsFull(pay);
    if (!answer)
        DebugUtils::Log("PlatformServices :: InAppPurchaseService : OnPurchaseFailed : " + answer.Error + " " + productId);
    else
        Owed::Add(bought, account); // saved to disk first, so that a crash cannot lose an item that has been paid for
    // `AddAndPay` finds the key in the list, so the item is not owed twice. If the account has
    // changed, nothing is requested here and the debt stays saved under the old one.
    const bool isDelivered = answer && account == PlayfabManager::PlayfabId && co_await Owed::AddAndPay(bought);
    if (const auto& callback = isDelivered ? success : failure) callback(productId);
    if (isDelivered) InAppPurchaseService::OnPurchaseComplete.Dispatch(productId, true);
    if (!answer)
        CGenericDB::ShowMessage("NOT BOUGHT", "Your purchase did not go through." +
                                                  (answer.Error == "NoRoom" ? " " + answer.Message + "." : std::string()));
    else if (!isDelivered)
        CGenericDB::ShowMessage("PURCHASE",
                                "Your purchase is paid and is not lost: it will be handed over when the game starts again.");
}
} // namespace
void InAppPurchaseService::PurchaseItem(std::string productId, ProductCallback success, ProductCallback failure) {
    Buy(std::move(productId), std::move(success), std::move(failure));
}

void InAppPurchaseService::BuyProductID(std::string productId) {
    if (!IsInitialized()) return DebugUtils::Log("BuyProductID FAIL. Not initialized.");
    const auto products = Products();
    // The search is in the store's own products, because the catalogue may list items that the
    // store does not offer.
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
        using Records = std::vector<CatalogueRecord>;
        // repeated, because one lost answer would leave the store without cash until the next start
        PlayfabManager::RepeatUntilSuccess<Records>([] { return Service<Backend>().Catalogue(); },
                                                    "PlatformServices :: PlayFabInAppPurchaseService : ")
            .Then([self = shared_from_this(), this](const Task<Records>& task) {
                // If two fetches overlap, the later answer replaces the list instead of adding its
                // products a second time.
                Catalog.clear();
                for (const CatalogueRecord& record : task.Result()) {
                    StoreProduct& product = Catalog.emplace_back();
                    // This overwrites the whole base part of the product, so `ItemType` must be
                    // set after it.
                    static_cast<CStoreItem&>(product) = StoreItemFrom(record);
                    product.ItemType = ProductTypeFrom(record.ItemClass);
                }
                std::ranges::stable_sort(Catalog, {}, &StoreProduct::ItemId);
                StartRealMoneyStore();
            });
    }
};
} // namespace
} // namespace InAppPurchase

std::shared_ptr<InAppPurchase::InAppPurchaseService> PlatformServiceBinder::GetInAppPurchaseService() {
    // It must be owned by a `shared_ptr`, because `FetchPurchaseableItems` calls
    // `shared_from_this` to stay alive until the answer comes.
    return std::make_shared<InAppPurchase::PlayFabInAppPurchaseService>();
}
} // namespace Tavmo::Framework::PlatformServices
