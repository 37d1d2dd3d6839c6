#include "economy/CPromotionalPopupValues.h"

#include "economy/TableTexts.h"
#include "foundation/DebugUtils.h"
#include "foundation/JSON.h"

using namespace TableTexts;

bool PromoCampaign::IsFor(Regions region, float spending) const {
    using enum PromoCampaign_RegionCondition;
    const bool isNamed = std::ranges::find(m_regions, region) != m_regions.end();
    const bool isThere =
        m_conditionRegion == ALL || (m_conditionRegion == OnlyThese && isNamed) || (m_conditionRegion == AllButThese && !isNamed);
    return m_isenabled && isThere && m_minSpending < spending && spending < m_maxSpending;
}
const PromoCampaign* CPromotionalPopupValues::GetCampaign(PromoCampaign::Regions region, float spending) const {
    for (const PromoCampaign& campaign : m_lstCampaigns)
        if (campaign.IsFor(region, spending)) return &campaign;
    return nullptr;
}

namespace {
PromoCampaign CampaignFrom(const JSON& json) {
    PromoCampaign campaign;
    campaign.m_header = Text(json, "m_header");
    campaign.m_availableItems = Whole(json, "m_availableItems");
    campaign.m_buttonActionForStore = Member<PromoCampaign_StoreLink>(json, "m_buttonActionForStore");
    campaign.m_WhichStoreElement = Member<PromoCampaign_StoreElement>(json, "m_WhichStoreElement");
    campaign.m_buttonActionForWeb = Text(json, "m_buttonActionForWeb");
    campaign.m_buttonText = Text(json, "m_buttonText");
    campaign.m_conditionRegion = Member<PromoCampaign_RegionCondition>(json, "m_conditionRegion");
    campaign.m_description = Text(json, "m_description");
    campaign.m_discount = Decimal(json, "m_discount");
    campaign.m_endTime = Text(json, "m_endTime");
    campaign.m_isenabled = Truth(json, "m_isenabled");
    campaign.m_maxSpending = Decimal(json, "m_maxSpending");
    campaign.m_minSpending = Decimal(json, "m_minSpending");
    campaign.m_remainingItems = NeededWhole(json, "m_remainingItems");
    campaign.m_startTime = Text(json, "m_startTime");
    campaign.m_mainMenuStoreStickerText = Text(json, "m_mainMenuStoreStickerText");
    campaign.m_inStoreStickerHeaderText = Text(json, "m_inStoreStickerHeaderText");
    campaign.m_inStoreSticketDescriptionText = Text(json, "m_inStoreSticketDescriptionText");
    campaign.m_imageURLs.front() = Text(json, "m_imageURLs");
    const std::string regions = Text(json, "m_regions");
    for (size_t from = 0; from < regions.size();) {
        const size_t end = std::min(regions.find(',', from), regions.size());
        campaign.m_regions.push_back(Named<PromoCampaign_Regions>("m_regions", regions.substr(from, end - from)));
        from = end + 1;
    }
    campaign.m_featuredItem = NeededTruth(json, "m_featuredItem");
    campaign.m_WhichOfferType = Member<PromoCampaign_OfferType>(json, "m_WhichOfferType");
    return campaign;
}
} // namespace

void CPromotionalPopupValues::ReadFromJSONText(const JSON& document) {
    try {
        for (const JSON& json : List(document, "UpdatedInfoPopup"))
            m_updateInfoPopup = {Truth(json, "m_isenabled"), Text(json, "m_header"), Text(json, "m_description"),
                                 Text(json, "m_version"), Text(json, "m_imageURL")};
        for (const JSON& json : List(document, "GetSilverRewardPoints"))
            aGetSilverRewardPoints = {Text(json, "m_Currency"), Text(json, "m_TimeSpan")};
        m_lstCampaigns.clear();
        for (const JSON& json : List(document, "PromotionalCampaigns")) m_lstCampaigns.push_back(CampaignFrom(json));
    } catch (const std::exception& error) {
        DebugUtils::Error("CPromotionalPopupValues ReadFromJSONText: " + std::string(error.what()));
    }
}

DESCRIBE_ENUM(PromoCampaign_StoreLink, STORE_MAIN, STORE_CARDPACK, STORE_CARDS, STORE_INVENTORY, STORE_GOLD)
DESCRIBE_ENUM(PromoCampaign_StoreElement, NONE, CARDPACK_BRONZE, CARDPACK_SILVER, CARDPACK_GOLD, CARDPACK_PLATINUM,
              CARDPACK_LEGENDARY, GOLD_BOX, GOLD_BAG, GOLD_KIT, GOLD_POT, GOLD_STADIUM, GOLD_PLANET)
DESCRIBE_ENUM(PromoCampaign_RegionCondition, ALL, OnlyThese, AllButThese)
DESCRIBE_ENUM(PromoCampaign_Regions, USA, UK, IND, AUS, ETC)
DESCRIBE_ENUM(PromoCampaign_OfferType, GOLD, INVENTORY, CARDPACK)
