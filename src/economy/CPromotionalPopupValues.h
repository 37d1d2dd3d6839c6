// Promotional campaigns, the notice about an update and the rewards in silver, as the master table "PromotionData" defines them
#pragma once

class JSON;

enum class PromoCampaign_StoreLink { STORE_MAIN, STORE_CARDPACK, STORE_CARDS, STORE_INVENTORY, STORE_GOLD };
enum class PromoCampaign_StoreElement {
    NONE,
    CARDPACK_BRONZE,
    CARDPACK_SILVER,
    CARDPACK_GOLD,
    CARDPACK_PLATINUM,
    CARDPACK_LEGENDARY,
    GOLD_BOX,
    GOLD_BAG,
    GOLD_KIT,
    GOLD_POT,
    GOLD_STADIUM,
    GOLD_PLANET
};
enum class PromoCampaign_RegionCondition { ALL, OnlyThese, AllButThese };
enum class PromoCampaign_Regions { USA, UK, IND, AUS, ETC };
enum class PromoCampaign_OfferType { GOLD, INVENTORY, CARDPACK };

struct PromoCampaign {
    using Regions = PromoCampaign_Regions;
    bool FlagForRemoval = false, Foldout = false; // only for the editor that writes the table; the game ignores them
    bool m_isenabled = false;
    std::string m_header = "Header", m_description = "Description";
    float m_discount = 0;
    int m_availableItems = 0, m_remainingItems = 0;
    std::string m_startTime = "00/00/00,00:00:00", m_endTime = "00/00/00,00:00:00";
    PromoCampaign_StoreLink m_buttonActionForStore{};
    PromoCampaign_StoreElement m_WhichStoreElement{};
    std::string m_buttonActionForWeb, m_buttonText = "OK";
    std::string m_mainMenuStoreStickerText = "Promo Offer", m_inStoreStickerHeaderText = "OFFER",
                m_inStoreSticketDescriptionText = "0% OFF!";
    std::vector<std::string> m_imageURLs{""};
    float m_minSpending = 0, m_maxSpending = 0; // the user must have spent more than the first and less than the second amount
    PromoCampaign_RegionCondition m_conditionRegion{};
    std::vector<Regions> m_regions{Regions::AUS};
    bool m_featuredItem = false;
    PromoCampaign_OfferType m_WhichOfferType{};
    bool AppliesTo(Regions region, float spending) const;
};
struct UpdateInfoPopup {
    bool m_isenabled = false;
    std::string m_header, m_description, m_version, m_imageURL;
};
struct GetSilverRewardPoints {
    std::string m_Currency, m_TimeSpan;
};
struct CPromotionalPopupValues {
    UpdateInfoPopup m_updateInfoPopup;
    GetSilverRewardPoints aGetSilverRewardPoints;
    std::vector<PromoCampaign> m_lstCampaigns;
    void ReadFromJSONText(const JSON& document); // stops at the first error and keeps what was read before
    // the first campaign that fits; null if there is none
    const PromoCampaign* GetCampaign(PromoCampaign::Regions region, float spending) const;
};
