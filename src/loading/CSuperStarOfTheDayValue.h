#pragma once
#include "loading/MasterBase.h"

struct SuperStarOfTheDayCardsDetails {
    int discountPrice = 0, originalPrice = 0;
    std::string country;
    int playerId = 0;
    std::string tier;
};

class CSuperStarOfTheDayValue : public MasterTable<CSuperStarOfTheDayValue> { // the day's featured players
public:
    std::vector<std::shared_ptr<SuperStarOfTheDayCardsDetails>> m_cardsDetails;
    std::string m_headerText, m_subHeaderText, m_disclaimerText, m_refreshTime, m_tier;
    CSuperStarOfTheDayValue() { m_masterType = EMasterType::featuredPlayersData; }
    explicit CSuperStarOfTheDayValue(const JSON& document); // throws for a broken one
    static bool GetPopPopUpTimimg();                        // whether its popup was shown 12 hours ago, or never
    std::string ResourceName() const override { return "featuredPlayersData"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
};
