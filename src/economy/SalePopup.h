// A sale that a popup announces, as the master table "salePopup" tells it.
#pragma once
#include "data/MasterBase.h"

struct Offer {
    bool OneTimePurchase = false;
    std::string ItemId, DiscountPercentageText;
    int DiscountPrice = 0;
    std::string OrignalPrice;
    int CardId = 0;
    std::string CardPackId;
    int NumberOfInventorySlots = 0;
    std::string ImageUrl, currencyType;
};
struct Modes {
    std::string ProductName, DiscountPercentageText;
    bool IsSaleOn = false;
};

class SalePopup : public MasterTable<SalePopup> {
public:
    std::vector<Modes> m_modes;
    std::vector<Offer> m_offers;
    std::string m_disclaimerText, m_starBurstTextOnTopBar;
    bool m_showPopupAtMainMenu = true;
    int m_number_of_items_supported_on_sales_ui = 3;
    bool m_showOnlyFirstItemAsImage = false;
    std::string m_startTime, m_endTime;
    int m_popupFrequencyInMS = 0;
    std::string m_subHeaderText, m_headerText;

    SalePopup();
    explicit SalePopup(const JSON& document); // throws for a broken one
    std::string ResourceName() const override { return "salePopup"; }
    void LoadData() override { PostLoadData(); }
    static bool IsSalesOn(); // from its first moment until just before its last
};
