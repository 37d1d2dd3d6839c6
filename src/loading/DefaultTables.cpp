/*
 * Copies values between the default components and the tables that the game works with. The
 * setters named after the data write a component's values into a table, and `setDefaultData` goes
 * the other way and makes a table's current values the new defaults. Most of these copies are
 * plain assignments, but version data, economy values, config data and the player table have rules
 * of their own about what is reset, kept or fetched from elsewhere. Vectors of shared pointers are
 * copied as pointers, so a table and its component then refer to the same objects.
 */
#include "loading/DefaultTables.h"
#include "data/CGameSettings_Online.h"
#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "liveops/CEventBase.h"
#include "loading/AbusiveData.h"
#include "loading/CMasterTables.h"
#include "loading/CSuperStarOfTheDayValue.h"
#include "loading/ConfigData.h"
#include "loading/EventsData.h"
#include "loading/PromotionData.h"
#include "loading/ShowAdsData.h"
#include "loading/StoreTabData.h"
#include "modes/WorldTourMatchInfoData.h"
#include "platform/core/Describe.h"

void DefaultVersionData::setVersionData(VersionData& data) const {
    data = m_Values;
    // This has to follow the assignment above, which would otherwise bring back the indexes stored
    // in `m_Values`. The stored defaults themselves stay unchanged.
    data.m_iCurrentAssetBundleIndex = data.m_iCurrentEssAssetBundleIndex = data.m_iCurrentOtherAssetBundleIndex = 0;
}

void DefaultEconomyValues::setEconomyValuesData(EconomyValues& table) const {
    // Works on a copy, because `m_Values` must survive for the next call. The fields that belong
    // to the running game are put back into the copy before it replaces the table: if the table
    // has 300 as its initial gold and the defaults have 0, it still has 300 afterwards.
    EconomyValues filled = m_Values;
    filled.m_initialDustValue = table.m_initialDustValue;
    filled.m_initialGoldValue = table.m_initialGoldValue;
    filled.m_multiplayerRandomWaitValue = table.m_multiplayerRandomWaitValue;
    filled.m_maxTeams = table.m_maxTeams;
    // Without this line the move below would replace the table's registered listeners with those
    // of the default values, and the old ones would no longer be notified.
    filled.EconomyLoaded = table.EconomyLoaded;
    table = std::move(filled);
}

void DefaultAbusiveData::setAbusiveData(AbusiveData& table) const {
    // Fields are copied one by one, so whatever else the table holds, such as its master type, is
    // left alone.
    table.m_iVersion = m_iVersion;
    table.m_strAbusiveDataArray = m_strAbusiveDataArray;
}
void DefaultAbusiveData::setDefaultData(const AbusiveData& table) {
    m_iVersion = table.m_iVersion;
    m_strAbusiveDataArray = table.m_strAbusiveDataArray;
}

// Pairs each integer member with the global setting that it stands for. Both copy directions walk
// this one list, so a new setting needs a member and one pair here to be copied both ways.
const std::initializer_list<std::pair<int DefaultConfigData::*, int*>>& DefaultConfigData::Settings() {
    using D = DefaultConfigData;
    namespace S = CGameSettings;
    // The list is static, and so is the array behind it, which is why a reference to it can be
    // returned.
    static const std::initializer_list<std::pair<int D::*, int*>> settings{
        {&D::MultiplayerInitialScore, &S::MultiplayerInitialScore},
        {&D::LeaderboardMaxRecordToShow, &S::LeaderboardMaxRecordToShow},
        {&D::LeaderboardChallangersMaxRecordToShow, &S::LeaderboardChallangersMaxRecordToShow},
        {&D::TIME_TO_NOT_ACCESS_LEAGUE, &S::TIME_TO_NOT_ACCESS_LEAGUE},
        {&D::REWARD_PRICE_WINNER, &S::REWARD_PRICE_WINNER},
        {&D::REWARD_PRICE_RUNNER_UP, &S::REWARD_PRICE_RUNNER_UP},
        {&D::REWARD_PRICE_3_TO_10, &S::REWARD_PRICE_3_TO_10},
        {&D::REWARD_PRICE_TOP_20_PERCENT, &S::REWARD_PRICE_TOP_20_PERCENT},
        {&D::REWARD_PRICE_TOP_50_PERCENT, &S::REWARD_PRICE_TOP_50_PERCENT}};
    return settings;
}
void DefaultConfigData::setStoreTabData(ConfigData& table) const {
    table.m_iVersion = m_iVersion;
    table.m_SOTDVisible = m_SOTDVisible;
    // Writes to the global settings and not to `table`, so the call affects all code that reads
    // them. With the initial values, `REWARD_PRICE_WINNER` becomes 10000.
    for (const auto& [own, setting] : Settings()) *setting = this->*own;
}
void DefaultConfigData::setDefaultData(const ConfigData& table) {
    m_iVersion = table.m_iVersion;
    m_SOTDVisible = table.m_SOTDVisible;
    // Reads the global settings as they are now, not `table`, so they must already hold the wanted
    // values when this is called.
    for (const auto& [own, setting] : Settings()) this->*own = *setting;
}

void DefaultEventBase::setEventData(EventsData& table) const {
    table.m_iVersion = m_iVersion;
    // Replaces the whole list. The pointers are shared, so a change to an event is seen through
    // the table and through this component.
    table.m_lstEvents = m_lstEvents;
}
void DefaultEventBase::setDefaultData(const EventsData& table) {
    m_iVersion = table.m_iVersion;
    m_lstEvents = table.m_lstEvents;
}
void DefaultMasterTableData::SetMasterTableData(MasterTableData& table) const {
    table.m_iVersion = m_iVersion;
    // Without a data manager the table keeps its previous players, although its version has
    // already been set.
    if (DataManager::Instance()) table.m_PlayerData = DataManager::Instance()->playersData;
}
// For promotions and store tabs only the version number is carried over, and the rest of the table
// stays as it was.
void DefaultPromotionData::setPromotionData(PromotionData& table) const { table.m_iVersion = m_iVersion; }
void DefaultPromotionData::setDefaultData(const PromotionData& table) { m_iVersion = table.m_iVersion; }
void DefaultStoreTabData::setStoreTabData(StoreTabData& table) const { table.m_iVersion = m_iVersion; }
void DefaultStoreTabData::setDefaultData(const StoreTabData& table) { m_iVersion = table.m_iVersion; }

namespace {
// Serves both directions, which works because the component and the table use the same member
// names. A member added here must exist in both types, or one of the two calls below no longer
// compiles.
template <class From, class To> void CopySuperStarOfTheDay(const From& from, To& to) {
    to.m_iVersion = from.m_iVersion;
    // Copies the pointers, so both sides share the card details.
    to.m_cardsDetails = from.m_cardsDetails;
    to.m_headerText = from.m_headerText;
    to.m_subHeaderText = from.m_subHeaderText;
    to.m_disclaimerText = from.m_disclaimerText;
    to.m_refreshTime = from.m_refreshTime;
    to.m_tier = from.m_tier;
}
} // namespace
void DefaultSuperStarOfTheDayValue::setStoreTabData(CSuperStarOfTheDayValue& table) const { CopySuperStarOfTheDay(*this, table); }
void DefaultSuperStarOfTheDayValue::setDefaultData(const CSuperStarOfTheDayValue& table) { CopySuperStarOfTheDay(table, *this); }

void DefaultWorldTourMatchInfoData::setWorldTourInfoData(WorldTourMatchInfoData& table) const {
    table.m_iVersion = m_iVersion;
    // The matches are held by value, so the table gets its own list of elements and later changes
    // to it do not reach the defaults.
    table.m_Matches = m_Matches;
}
void DefaultWorldTourMatchInfoData::setDefaultData(const WorldTourMatchInfoData& table) {
    m_iVersion = table.m_iVersion;
    m_Matches = table.m_Matches;
}
void DefaultShowAdsData::setStoreTabData(ShowAdsData& table) const {
    table.m_iVersion = m_iVersion;
    // The vector is copied but its elements are shared, as with the events above.
    table.m_AdsDetails = m_AdsDetails;
}
void DefaultShowAdsData::setDefaultData(const ShowAdsData& table) {
    m_iVersion = table.m_iVersion;
    m_AdsDetails = table.m_AdsDetails;
}

DESCRIBE(DefaultVersionData, m_Values)
DESCRIBE(DefaultEconomyValues, m_Values)
DESCRIBE(DefaultAbusiveData, m_iVersion, m_strAbusiveDataArray)
DESCRIBE(DefaultConfigData, m_iVersion, m_SOTDVisible, MultiplayerInitialScore, LeaderboardMaxRecordToShow,
         LeaderboardChallangersMaxRecordToShow, TIME_TO_NOT_ACCESS_LEAGUE, REWARD_PRICE_WINNER, REWARD_PRICE_RUNNER_UP,
         REWARD_PRICE_3_TO_10, REWARD_PRICE_TOP_20_PERCENT, REWARD_PRICE_TOP_50_PERCENT)
DESCRIBE(DefaultEventBase, m_iVersion, m_lstEvents)
DESCRIBE(DefaultMasterTableData, m_iVersion)
DESCRIBE(DefaultPromotionData, m_iVersion)
DESCRIBE(DefaultStoreTabData, m_iVersion)
DESCRIBE(DefaultSuperStarOfTheDayValue, m_iVersion, m_headerText, m_subHeaderText, m_disclaimerText, m_refreshTime, m_tier)
DESCRIBE(WorldTourInfo, m_CountryName, m_MatchId, m_Overs, m_MatchDifficulty, m_CountryId, m_NumberOfPlayerRequire)
DESCRIBE(DefaultWorldTourMatchInfoData, m_iVersion, m_Matches)
DESCRIBE(DefaultShowAdsData, m_iVersion, m_AdsDetails)
