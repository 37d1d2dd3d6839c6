/*
 * Declares the master table of the featured players, with their cards and the texts shown around
 * them.
 */
#pragma once
#include "data/MasterBase.h"

// The forward declaration suffices, because a shared_ptr member accepts an incomplete type.
struct SuperStarOfTheDayCardsDetails;

class CSuperStarOfTheDayValue : public MasterTable<CSuperStarOfTheDayValue> { // the day's featured players
public:
    std::vector<std::shared_ptr<SuperStarOfTheDayCardsDetails>> m_cardsDetails;
    std::string m_headerText, m_subHeaderText, m_disclaimerText, m_refreshTime, m_tier;
    CSuperStarOfTheDayValue() { m_masterType = EMasterType::featuredPlayersData; }
    std::string ResourceName() const override { return "featuredPlayersData"; }
    void LoadData() override { PostLoadData(); }
};
