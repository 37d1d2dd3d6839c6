#pragma once
#include "economy/CStoreItem.h"
#include "services/IServices.h"

struct PlatformProduct;

namespace Tavmo::Framework::PlatformServices::InAppPurchase {
using ::PlatformProduct;
struct StoreProduct : CStoreItem {};

// Sells items of the catalogue for real money, on platforms that have a store for this
class InAppPurchaseService : public IService, public std::enable_shared_from_this<InAppPurchaseService> {
public:
    using ProductCallback = std::function<void(std::string)>;
    static constexpr const char* StoreInitializedEvent = "InAppPurchaseEvents_StoreInitialized";
    static Signal<std::string, bool> OnPurchaseComplete;

    std::vector<StoreProduct> Catalog; // sorted by item id

    virtual void Initialize();
    virtual void FetchPurchaseableItems() = 0;
    bool IsInitialized() const;
    std::vector<PlatformProduct> Products() const; // empty before the platform's store has started
    // Calls exactly one of the two callbacks. After `failure` the user is told the reason here, where it is known whether he has
    // paid.
    void PurchaseItem(std::string productId, ProductCallback success, ProductCallback failure);
    void BuyProductID(std::string productId);

protected:
    void StartRealMoneyStore();
};
} // namespace Tavmo::Framework::PlatformServices::InAppPurchase
