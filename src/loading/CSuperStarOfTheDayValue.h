#pragma once
#include "loading/MasterBase.h"

struct SuperStarOfTheDayCardsDetails {
    int discountPrice = 0, originalPrice = 0;
    std::string country;
    int playerId = 0;
    std::string tier;
};

// the featured players of the day, with their discounts
class CSuperStarOfTheDayValue : public MasterTable<CSuperStarOfTheDayValue> {
public:
    std::vector<std::shared_ptr<SuperStarOfTheDayCardsDetails>> m_cardsDetails;
    std::string m_headerText, m_subHeaderText, m_disclaimerText, m_refreshTime, m_tier;
    CSuperStarOfTheDayValue() { m_masterType = EMasterType::featuredPlayersData; }
    explicit CSuperStarOfTheDayValue(const JSON& document); // throws an exception if the document is invalid
    static bool GetPopPopUpTimimg(); // true if the offer's popup was never shown, or not in the last 12 hours
    std::string ResourceName() const override { return "featuredPlayersData"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
};
