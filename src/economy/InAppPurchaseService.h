#pragma once
#include "economy/CStoreItem.h"
#include "services/IServices.h"

struct PlatformProduct;

namespace Tavmo::Framework::PlatformServices::InAppPurchase {
using ::PlatformProduct;
struct StoreProduct : CStoreItem {};

// Sells the catalogue's items for real money, where the platform has a store for it.
class InAppPurchaseService : public IService, public std::enable_shared_from_this<InAppPurchaseService> {
public:
    using ProductCallback = std::function<void(std::string)>;
    static constexpr const char* StoreInitializedEvent = "InAppPurchaseEvents_StoreInitialized";
    static Signal<std::string, bool> OnPurchaseComplete;

    std::vector<StoreProduct> Catalog; // by rising item id

    virtual void Initialize();
    virtual void FetchPurchaseableItems() = 0;
    bool IsInitialized() const;
    std::vector<PlatformProduct> Products() const; // none before the platform's store has started
    void PurchaseItem(std::string productId, ProductCallback success, ProductCallback failure); // exactly one of them is called
    void BuyProductID(std::string productId);

protected:
    void StartStore();
};
} // namespace Tavmo::Framework::PlatformServices::InAppPurchase
