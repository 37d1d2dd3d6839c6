/*
 * Reads a sale from a JSON document, remembers which sale was loaded last and tells whether the
 * current sale is running. Both ways of loading hand the same factory function to the base class,
 * which needs it to turn a document into a table. The sale that ships with the game has the same
 * content type as the table, so a whole sale can be copied in either direction.
 */
#include "store/SalePopup.h"

#include "data/CGameSettings_Features.h"
#include "economy/TableTexts.h"
#include "flow/CGameFSM.h"
#include "loading/VersionData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Time.h"

using namespace TableTexts;

// The constructor for documents starts with this one and reads no version itself, so the version
// is -1 there too.
SalePopup::SalePopup() {
    m_masterType = EMasterType::SalesPopUp;
    m_iVersion = -1;
}
SalePopup::SalePopup(const JSON& document) : SalePopup() {
    m_disclaimerText = ReadText(document, "disclaimerText");
    m_starBurstTextOnTopBar = ReadText(document, "starBurstTextOnTopBar");
    m_startTime = ReadText(document, "startTime");
    m_endTime = ReadText(document, "endTime");
    m_subHeaderText = ReadText(document, "subHeaderText");
    m_headerText = ReadText(document, "headerText");
    m_showPopupAtMainMenu = RequireBool(document, "showPopupAtMainMenu");
    m_showOnlyFirstItemAsImage = RequireBool(document, "showOnlyFirstItemAsImage");
    m_popupFrequencyInMS = RequireInt(document, "popupFrequencyInMS");
    // A value of 0 keeps the default of 3, while a value of 5 replaces it.
    if (const int items = ReadInt(document, "number_of_items_supported_on_sales_ui"))
        m_number_of_items_supported_on_sales_ui = items;
    for (const JSON& json : ReadList(document, "offers")) {
        // The offer is filled in place. The reference is used only until the next `emplace_back`,
        // which may move the elements.
        Offer& offer = m_offers.emplace_back();
        offer.CardId = ReadInt(json, "cardId");
        offer.CardPackId = ReadText(json, "cardPackId");
        offer.currencyType = ReadText(json, "currencyType");
        offer.DiscountPercentageText = ReadText(json, "discountPercentageText");
        offer.DiscountPrice = ReadInt(json, "discountPrice");
        offer.OrignalPrice = ReadText(json, "originalPrice");
        offer.ImageUrl = ReadText(json, "image");
        offer.ItemId = ReadText(json, "itemId_india");
        offer.NumberOfInventorySlots = ReadInt(json, "numberOfInventorySlots");
        offer.OneTimePurchase = ReadBool(json, "oneTimePurchase");
    }
    for (const JSON& json : ReadList(document, "modes"))
        m_modes.push_back(
            {ReadText(json, "productName"), ReadText(json, "discountPercentageText"), RequireBool(json, "isSaleOn")});
    // Set last, so a document that fails on a required value doesn't count as loaded.
    CGameSettings::isSalePopupLoaded = true;
}

namespace {
// Starts as an empty sale, so `LastInstance` has something to refer to before the first
// `LoadData`.
std::shared_ptr<SalePopup> LatestSale = std::make_shared<SalePopup>();
std::shared_ptr<SalePopup> CreateFromJson(const JSON& document) { return std::make_shared<SalePopup>(document); }
} // namespace
const SalePopup& SalePopup::LastInstance() { return *LatestSale; }
void SalePopup::LoadData() {
    Load<SalePopup>(Shared(), VersionData::Instance().m_iSalePopupVersion, CreateFromJson);
    // This pointer shares ownership, so the sale stays alive even if `Shared` later returns
    // another one. The next `LoadData` replaces it, so callers should not keep the reference from
    // `LastInstance` beyond that.
    LatestSale = Shared();
}
void SalePopup::LoadDataCallBack(std::string_view a_StrData) { LoadCallBack<SalePopup>(a_StrData, Shared(), CreateFromJson); }

// The assignment copies the whole content part, including fields that are added to it later.
// Version and type lie outside that part and need their own lines.
void DefaultSalePopup::setStoreTabData(SalePopup& table) const {
    static_cast<SalePopupContent&>(table) = *this;
    table.m_iVersion = m_iVersion;
    table.m_masterType = m_masterType;
}
void DefaultSalePopup::setDefaultData(const SalePopup& table) {
    static_cast<SalePopupContent&>(*this) = table;
    m_iVersion = table.m_iVersion;
    m_masterType = table.m_masterType;
}

// Checks the sale of `Instance`, not that of `LastInstance`. If either time can't be parsed, there
// is no sale. For a sale from 10:00:00 to 12:00:00 the result is true at 11:59:59 and false at
// 12:00:00.
bool SalePopup::IsSalesOn() {
    constexpr const char* form = "dd-MM-yyyy HH:mm:ss";
    const auto start = DateTime::Parse(Instance().m_startTime, form), end = DateTime::Parse(Instance().m_endTime, form);
    // The server's time is preferred; UTC from `DateTime` stands in while the state machine
    // doesn't exist.
    const DateTime now = CGameFSM::S_FSM ? CGameFSM::S_FSM->GetCurrentServerTime() : DateTime::Utc();
    return start && end && *start <= now && now < *end;
}

DESCRIBE(Offer, OneTimePurchase, ItemId, DiscountPercentageText, DiscountPrice, OrignalPrice, CardId, CardPackId,
         NumberOfInventorySlots, ImageUrl, currencyType)
DESCRIBE(Modes, ProductName, DiscountPercentageText, IsSaleOn)
#define SALE_POPUP_FIELDS                                                                                                        \
    m_iVersion, m_masterType, m_modes, m_offers, m_disclaimerText, m_starBurstTextOnTopBar, m_showPopupAtMainMenu,               \
        m_number_of_items_supported_on_sales_ui, m_showOnlyFirstItemAsImage, m_startTime, m_endTime, m_popupFrequencyInMS,       \
        m_subHeaderText, m_headerText
DESCRIBE(SalePopup, SALE_POPUP_FIELDS)
DESCRIBE(DefaultSalePopup, SALE_POPUP_FIELDS)
