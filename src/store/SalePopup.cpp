#include "store/SalePopup.h"

#include "data/CGameSettings_Features.h"
#include "economy/TableTexts.h"
#include "flow/CGameFSM.h"
#include "loading/VersionData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Time.h"

using namespace TableTexts;

SalePopup::SalePopup() {
    m_masterType = EMasterType::SalesPopUp;
    m_iVersion = -1;
}
SalePopup::SalePopup(const JSON& document) : SalePopup() {
    m_disclaimerText = Text(document, "disclaimerText");
    m_starBurstTextOnTopBar = Text(document, "starBurstTextOnTopBar");
    m_startTime = Text(document, "startTime");
    m_endTime = Text(document, "endTime");
    m_subHeaderText = Text(document, "subHeaderText");
    m_headerText = Text(document, "headerText");
    m_showPopupAtMainMenu = NeededTruth(document, "showPopupAtMainMenu");
    m_showOnlyFirstItemAsImage = NeededTruth(document, "showOnlyFirstItemAsImage");
    m_popupFrequencyInMS = NeededWhole(document, "popupFrequencyInMS");
    if (const int items = Whole(document, "number_of_items_supported_on_sales_ui"))
        m_number_of_items_supported_on_sales_ui = items;
    for (const JSON& json : List(document, "offers")) {
        Offer& offer = m_offers.emplace_back();
        offer.CardId = Whole(json, "cardId");
        offer.CardPackId = Text(json, "cardPackId");
        offer.currencyType = Text(json, "currencyType");
        offer.DiscountPercentageText = Text(json, "discountPercentageText");
        offer.DiscountPrice = Whole(json, "discountPrice");
        offer.OrignalPrice = Text(json, "originalPrice");
        offer.ImageUrl = Text(json, "image");
        offer.ItemId = Text(json, "itemId_india");
        offer.NumberOfInventorySlots = Whole(json, "numberOfInventorySlots");
        offer.OneTimePurchase = Truth(json, "oneTimePurchase");
    }
    for (const JSON& json : List(document, "modes"))
        m_modes.push_back({Text(json, "productName"), Text(json, "discountPercentageText"), NeededTruth(json, "isSaleOn")});
    CGameSettings::isSalePopupLoaded = true;
}

namespace {
std::shared_ptr<SalePopup> Last = std::make_shared<SalePopup>();
std::shared_ptr<SalePopup> FromDocument(const JSON& document) { return std::make_shared<SalePopup>(document); }
} // namespace
const SalePopup& SalePopup::LastInstance() { return *Last; }
void SalePopup::LoadData() {
    Load<SalePopup>(Shared(), VersionData::Instance().m_iSalePopupVersion, FromDocument);
    Last = Shared();
}
void SalePopup::LoadDataCallBack(std::string_view a_StrData) { LoadCallBack<SalePopup>(a_StrData, Shared(), FromDocument); }

void DefaultSalePopup::setStoreTabData(SalePopup& table) const {
    static_cast<SaleTerms&>(table) = *this;
    table.m_iVersion = m_iVersion;
    table.m_masterType = m_masterType;
}
void DefaultSalePopup::setDefaultData(const SalePopup& table) {
    static_cast<SaleTerms&>(*this) = table;
    m_iVersion = table.m_iVersion;
    m_masterType = table.m_masterType;
}

bool SalePopup::IsSalesOn() {
    constexpr const char* form = "dd-MM-yyyy HH:mm:ss";
    const auto start = DateTime::Read(Instance().m_startTime, form), end = DateTime::Read(Instance().m_endTime, form);
    const DateTime now = CGameFSM::S_FSM ? CGameFSM::S_FSM->GetCurrentServerTime() : DateTime::Utc();
    return start && end && *start <= now && now < *end;
}

DESCRIBE(Offer, OneTimePurchase, ItemId, DiscountPercentageText, DiscountPrice, OrignalPrice, CardId, CardPackId,
         NumberOfInventorySlots, ImageUrl, currencyType)
DESCRIBE(Modes, ProductName, DiscountPercentageText, IsSaleOn)
#define SALE_TERMS                                                                                                               \
    m_iVersion, m_masterType, m_modes, m_offers, m_disclaimerText, m_starBurstTextOnTopBar, m_showPopupAtMainMenu,               \
        m_number_of_items_supported_on_sales_ui, m_showOnlyFirstItemAsImage, m_startTime, m_endTime, m_popupFrequencyInMS,       \
        m_subHeaderText, m_headerText
DESCRIBE(SalePopup, SALE_TERMS)
DESCRIBE(DefaultSalePopup, SALE_TERMS)
