// A sale that a popup announces, as the master table "salePopup" tells it.
#pragma once
#include "loading/MasterBase.h"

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

struct SaleTerms {
    std::vector<Modes> m_modes;
    std::vector<Offer> m_offers;
    std::string m_disclaimerText, m_starBurstTextOnTopBar;
    bool m_showPopupAtMainMenu = true;
    int m_number_of_items_supported_on_sales_ui = 3;
    bool m_showOnlyFirstItemAsImage = false;
    std::string m_startTime, m_endTime;
    int m_popupFrequencyInMS = 0;
    std::string m_subHeaderText, m_headerText;
};

class SalePopup : public MasterTable<SalePopup>, public SaleTerms {
public:
    SalePopup();
    explicit SalePopup(const JSON& document); // throws for a broken one
    static const SalePopup& LastInstance();   // as it was when it was last loaded
    std::string ResourceName() const override { return "salePopup"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
    static bool IsSalesOn(); // from its first moment until just before its last
};

class DefaultSalePopup : public Behaviour, public SaleTerms { // the sale that comes with the game
public:
    int m_iVersion = 0;
    MasterBase_EMasterType m_masterType = MasterBase_EMasterType::Abusive;
    void setStoreTabData(SalePopup& table) const;
    void setDefaultData(const SalePopup& table);
};
