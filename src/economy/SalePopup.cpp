#include "economy/SalePopup.h"

#include "data/CGameSettings_Features.h"
#include "economy/TableTexts.h"
#include "flow/CGameFSM.h"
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

bool SalePopup::IsSalesOn() {
    constexpr const char* form = "dd-MM-yyyy HH:mm:ss";
    const auto start = DateTime::Read(Instance().m_startTime, form), end = DateTime::Read(Instance().m_endTime, form);
    const DateTime now = CGameFSM::S_FSM ? CGameFSM::S_FSM->GetCurrentServerTime() : DateTime::Utc();
    return start && end && *start <= now && now < *end;
}
