#pragma once
#include "economy/CStoreItem.h"
#include "services/IServices.h"

struct CatalogItem : CStoreItem {};

// The items of the store. All purchases, rentals and free grants of items use this class.
class Catalog : public Behaviour {
public:
    template <class... A> using Signal = Tavmo::Framework::Events::Signal<A...>;
    using ItemCallback = std::function<void(bool, std::string, const CatalogItem&)>;

    static bool IsCatalogLoaded;
    static Signal<> CatalogLoaded;
    static Signal<const CatalogItem&> CatalogItemPurchased;

    std::vector<CatalogItem> m_CatalogItems, m_RentableItems; // sorted by item id
    static Ref<Catalog> Current(); // the catalogue of the signed-in user; null before anybody has signed in
    static const CatalogItem* Find(std::string_view a_itemId); // searches the current catalogue; null if there is no such item
    const std::vector<CatalogItem>& CatalogItems() const { return m_CatalogItems; }
    const std::vector<CatalogItem>& RentableItems() const { return m_RentableItems; }

    void InitPlatformStore();
    const CatalogItem* GetCatalogItemByItemID(std::string_view a_itemId) const;
    const CatalogItem* GetRentableItemByItemID(std::string_view a_itemId) const;
    bool IsItemInInventory(const CatalogItem& a_item) const { return IsItemInInventory(a_item.ItemId); }
    bool IsItemInInventory(std::string_view a_itemId) const;

    // Each of these functions calls exactly one callback, once and in a later frame.
    void TryItemPurchase(std::string_view a_itemId, std::function<void()> a_success, std::function<void()> a_failure,
                         bool a_isPremium = false);
    // grants the content of the item without payment
    void TryFakeItemPurchase(const CatalogItem& a_item, ItemCallback a_callback = {});
    void TryRentStoreItem(std::string_view a_itemId, std::string a_currency, int a_price,
                          std::function<void(const CatalogItem*)> a_callback);

protected:
    void OnEnable() override;

private:
    void SubscribeToLogin();
    void OnLoginSuccess();
    void OnStoreInitialized(bool success);
    void OnRentStoreInitialized(bool success);
    void ApplySalePrices();
    void Purchase(const CatalogItem& item, std::string currency, int price, bool isSale,
                  Tavmo::Framework::PlatformServices::ECatalogVersion version, std::function<void(bool)> callback);
};
