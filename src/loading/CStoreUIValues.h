// The store's tabs and offers from the master table "StoreTabData". The current store page ignores them: it lists the catalogue
// instead.
#pragma once

class JSON;

enum class CTabValues_TabType { Disabled, CardPack, Card, Inventory, Gold, HotDeals, Silver, RemoveAds };
enum class CTabContentValue_BuyCurrency { Gold, Silver, InApp };

struct CTabContentValue { // an offer in a tab of the store
    using BuyCurrency = CTabContentValue_BuyCurrency;
    bool Foldout = false, FlagForRemoval = false; // only for the editor that writes the table; the game ignores them
    int m_ItemOrderNo = 0;
    std::string m_Name, m_Discription;
    int m_QuantityYouGet = 0;
    float m_Price = 0;
    BuyCurrency m_Currency{};
    std::string m_InAppIdAndroid, m_InAppIdIos;
    int m_UnlocksAtLevel = 0;
    bool m_IsOfferAvailable = false;
    std::string m_OfferSticker1Text, m_OfferSticker2Text;
    float m_OfferPrice = 0;
    int m_OfferQuantity = 0;
    std::string m_OfferEndTime = "00/00/00,00:00:00";
    int m_AvailableItems = 0;
};
struct CTabValues {
    using TabType = CTabValues_TabType;
    bool Foldout = false;
    int m_TabOrderNo = 0;
    std::string m_Name = "Tab";
    TabType m_Type{};
    std::vector<CTabContentValue> m_Contents;
    void AddTabContentValue() { m_Contents.emplace_back(); }
};
struct CStoreUIValues {
    std::vector<CTabValues> m_TabList;
    void Init() { m_TabList.resize(m_TabList.size() + 6); }
    // ignores the path and reads the copy that comes with the game
    const std::vector<CTabValues>& ReadFromFile(std::string_view path = {});
    const std::vector<CTabValues>& ReadFromJSONText(const JSON& document); // an invalid document leaves the tabs unchanged
    std::string WriteToJson() const;
};
