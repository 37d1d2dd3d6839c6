#pragma once
#include "economy/InAppPurchaseService.h"

struct PlatformProduct;

// Lists and sells the products that the platform's store offers for real money.
class IAPController : public Behaviour {
public:
    using Product = Tavmo::Framework::PlatformServices::InAppPurchase::PlatformProduct;
    static Ref<IAPController> S_Instance;
    static Ref<IAPController> Instance() { return S_Instance; }

    std::vector<Product> productsList; // empty until the platform's store is ready
    void BuyProduct(std::string a_productId, std::function<void(std::string)> a_success,
                    std::function<void(std::string)> a_failure);
    const Product* GetProductByID(std::string_view a_productId) const;
    std::string GetCostOfProduct(std::string_view a_productId) const; // "" if the product is not listed
    std::string GetCurrencyCode(std::string_view a_productId) const;

protected:
    void Awake() override { S_Instance = this; }
    void Start() override;

private:
    void OnIAPInitialised();
    void onStoreInitialized();
    Routine LoadProducts();
};

class StoreCoinsTile;
// Purchases of coin packs on the former store page.
class CQWIAPHandler : public Behaviour {
public:
    Ref<StoreCoinsTile> m_CoinsTile; // the parent object's tile, which shows the pack
    void OnPurchaseComplete(const IAPController::Product& a_product);
    void OnPurchaseFailure(const IAPController::Product& a_product, std::string_view a_reason);

protected:
    void Awake() override;
};
