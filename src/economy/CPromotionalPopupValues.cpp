/*
 * Reads promotional campaigns, the update notice and the silver reward texts from a JSON table and
 * picks the campaign that suits a user. ReadFromJSONText fills the fields of
 * CPromotionalPopupValues, and ReadCampaign turns one JSON entry into one PromoCampaign.
 * GetCampaign then tries the stored campaigns with AppliesTo, so it finds nothing until campaigns
 * have been read.
 */
#include "economy/CPromotionalPopupValues.h"

#include "economy/TableTexts.h"
#include "foundation/DebugUtils.h"
#include "foundation/JSON.h"

using namespace TableTexts;

// Both limits are exclusive: with m_minSpending 0 and m_maxSpending 10, a spending of 5 fits, but
// 0 and 10 do not. The default limits 0 and 0 fit nobody. Under ALL the region list has no effect.
bool PromoCampaign::AppliesTo(Regions region, float spending) const {
    using enum PromoCampaign_RegionCondition;
    const bool isNamed = std::ranges::find(m_regions, region) != m_regions.end();
    const bool isThere =
        m_conditionRegion == ALL || (m_conditionRegion == OnlyThese && isNamed) || (m_conditionRegion == AllButThese && !isNamed);
    return m_isenabled && isThere && m_minSpending < spending && spending < m_maxSpending;
}
// The order of the table decides when several campaigns fit. The pointer refers into
// m_lstCampaigns, so it must not be kept across another ReadFromJSONText.
const PromoCampaign* CPromotionalPopupValues::GetCampaign(PromoCampaign::Regions region, float spending) const {
    for (const PromoCampaign& campaign : m_lstCampaigns)
        if (campaign.AppliesTo(region, spending)) return &campaign;
    return nullptr;
}

namespace {
PromoCampaign ReadCampaign(const JSON& json) {
    PromoCampaign campaign;
    campaign.m_header = ReadText(json, "m_header");
    campaign.m_availableItems = ReadInt(json, "m_availableItems");
    campaign.m_buttonActionForStore = ReadEnum<PromoCampaign_StoreLink>(json, "m_buttonActionForStore");
    campaign.m_WhichStoreElement = ReadEnum<PromoCampaign_StoreElement>(json, "m_WhichStoreElement");
    campaign.m_buttonActionForWeb = ReadText(json, "m_buttonActionForWeb");
    campaign.m_buttonText = ReadText(json, "m_buttonText");
    campaign.m_conditionRegion = ReadEnum<PromoCampaign_RegionCondition>(json, "m_conditionRegion");
    campaign.m_description = ReadText(json, "m_description");
    campaign.m_discount = ReadFloat(json, "m_discount");
    campaign.m_endTime = ReadText(json, "m_endTime");
    campaign.m_isenabled = ReadBool(json, "m_isenabled");
    campaign.m_maxSpending = ReadFloat(json, "m_maxSpending");
    campaign.m_minSpending = ReadFloat(json, "m_minSpending");
    campaign.m_remainingItems = RequireInt(json, "m_remainingItems");
    campaign.m_startTime = ReadText(json, "m_startTime");
    campaign.m_mainMenuStoreStickerText = ReadText(json, "m_mainMenuStoreStickerText");
    campaign.m_inStoreStickerHeaderText = ReadText(json, "m_inStoreStickerHeaderText");
    campaign.m_inStoreSticketDescriptionText = ReadText(json, "m_inStoreSticketDescriptionText");
    // front() is valid because a new campaign starts with one empty URL. The whole text becomes
    // that single entry.
    campaign.m_imageURLs.front() = ReadText(json, "m_imageURLs");
    const std::string regions = ReadText(json, "m_regions");
    // For "USA,UK" the first pass takes positions 0 to 3. The second starts at 4, finds no comma,
    // and min limits the end to 6; from is then 7 and the loop ends. Blanks are not removed here,
    // and an empty text skips the loop.
    for (size_t from = 0; from < regions.size();) {
        const size_t end = std::min(regions.find(',', from), regions.size());
        campaign.m_regions.push_back(ParseEnum<PromoCampaign_Regions>("m_regions", regions.substr(from, end - from)));
        from = end + 1;
    }
    campaign.m_featuredItem = RequireBool(json, "m_featuredItem");
    campaign.m_WhichOfferType = ReadEnum<PromoCampaign_OfferType>(json, "m_WhichOfferType");
    return campaign;
}
} // namespace

void CPromotionalPopupValues::ReadFromJSONText(const JSON& document) {
    try {
        // Each entry overwrites the one before, so the last one counts. An empty list keeps the
        // old notice.
        for (const JSON& json : ReadList(document, "UpdatedInfoPopup"))
            m_updateInfoPopup = {ReadBool(json, "m_isenabled"), ReadText(json, "m_header"), ReadText(json, "m_description"),
                                 ReadText(json, "m_version"), ReadText(json, "m_imageURL")};
        for (const JSON& json : ReadList(document, "GetSilverRewardPoints"))
            aGetSilverRewardPoints = {ReadText(json, "m_Currency"), ReadText(json, "m_TimeSpan")};
        // An exception further up leaves the old campaigns in place, because they are cleared only
        // here. If the third campaign throws, the first two stay in the list.
        m_lstCampaigns.clear();
        for (const JSON& json : ReadList(document, "PromotionalCampaigns")) m_lstCampaigns.push_back(ReadCampaign(json));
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
