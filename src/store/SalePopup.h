// A sale that a popup announces; loaded from the master table "salePopup".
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

struct SalePopupContent {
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

class SalePopup : public MasterTable<SalePopup>, public SalePopupContent {
public:
    SalePopup();
    explicit SalePopup(const JSON& document); // throws if a required value is missing or has the wrong type
    static const SalePopup& LastInstance();   // the sale whose `LoadData` was called last; it may still be loading
    std::string ResourceName() const override { return "salePopup"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
    static bool IsSalesOn(); // true from the start time of the sale until just before its end time
};

class DefaultSalePopup : public Behaviour,
                         public SalePopupContent { // the sale that is part of the game, used until one is downloaded
public:
    int m_iVersion = 0;
    MasterBase_EMasterType m_masterType = MasterBase_EMasterType::Abusive;
    void setStoreTabData(SalePopup& table) const;
    void setDefaultData(const SalePopup& table);
};
