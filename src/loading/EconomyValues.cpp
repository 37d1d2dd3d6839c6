/*
 * Builds the economy table, either with built-in values or from a JSON document, and answers
 * questions about prices, chances and levels from it. Loading goes through the helpers of the base
 * class, which pick the cache or the bundled text, swap the shared instance and then call
 * `PostLoadData` to notify listeners. Training times are given in minutes and kept in seconds, so
 * both constructors convert them. The price methods of `CPlayerData` are defined here as well,
 * because they are lookups in the shared table.
 */
#include "loading/EconomyValues.h"
#include "data/CPlayerData.h"
#include "foundation/DebugUtils.h"
#include "loading/VersionData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

EconomyValues::EconomyValues() {
    m_masterType = EMasterType::Economy;
    m_iVersion = 1;
    // The list is in minutes and is stored in seconds: 10 becomes 600 and 40 becomes 2400. The
    // last entry is 0.
    for (const int minutes : {10, 40, 120, 210, 360, 720, 1050, 1500, 2400, 3000, 3600, 4500, 5400, 6000, 0})
        m_trainTime.push_back(minutes * 60);
}
EconomyValues::EconomyValues(const JSON& document) {
    m_masterType = EMasterType::Economy;
    m_iVersion = ReadInteger(document, "ver");
    // Each list is replaced as a whole. A missing key or a malformed number throws out of the
    // constructor, and the loading code then keeps the table that was in use.
    for (const auto& [key, list] :
         std::initializer_list<std::pair<const char*, std::vector<int>*>>{{"inAppGold", &m_inAppGold},
                                                                          {"inAppSilver", &m_inAppSilver},
                                                                          {"cardPackCost", &m_cardPackCost},
                                                                          {"probSilverCardPack", &m_probSilverCardPack},
                                                                          {"probGoldCardPack", &m_probGoldCardPack},
                                                                          {"probPlatinumCardPack", &m_probPlatinumCardPack},
                                                                          {"probLegendaryCardPack", &m_probLegendaryCardPack},
                                                                          {"trainTime", &m_trainTime},
                                                                          {"cardBuyValue", &m_cardBuyValue},
                                                                          {"cardSellValue", &m_cardSellValue},
                                                                          {"costToTrain", &m_costToTrain},
                                                                          {"invSlotCosts", &m_invSlotCosts},
                                                                          {"cardPackUnlockLevel", &m_CardPackUnlockLevel},
                                                                          {"objReward", &m_objReward}})
        *list = ReadCommaSeparatedIntegers(document, key);
    m_xpPts = ReadCommaSeparatedNumbers(document, "xpPts");
    m_devGoldCost = ReadCommaSeparatedNumbers(document, "devGoldCost");
    m_initInvSlots = ReadInteger(document, "initInvSlots");
    m_initialGoldValue = ReadInteger(document, "initGold");
    m_initialDustValue = ReadInteger(document, "initDust");
    // Unlike the other lists this one is optional: if the key is missing or its text is empty, the
    // list ends up empty and the built-in IDs are not used.
    m_FirstElevenIDS.clear();
    if (document.ContainsKey("firstEleven") && !document["firstEleven"].AsString().empty())
        m_FirstElevenIDS = ReadCommaSeparatedIntegers(document, "firstEleven");
    // Must run once, after the list has been read. A table taken from the cache does not pass
    // through `ConstructorMethod_JSON`, so it is not converted by this step.
    for (int& minutes : m_trainTime) minutes *= 60;
}
void EconomyValues::LoadData() {
    // The version to compare with comes from `VersionData`, so that table should be loaded before
    // this one.
    Load<EconomyValues>(Shared(), VersionData::Instance().m_iEconomyDataVersion, ConstructorMethod_JSON);
}
void EconomyValues::LoadDataCallBack(std::string_view a_StrData) {
    // Parses the text, saves the new table to the cache and calls `PostLoadData`. Unreadable text
    // is logged and leaves the current table in place.
    LoadCallBack<EconomyValues>(a_StrData, Shared(), ConstructorMethod_JSON);
}
void EconomyValues::PostLoadData() {
    DebugUtils::Log("PostEconomyDataLoad");
    // `Instance()` is needed here because loading may have replaced the shared table while this
    // method still runs on the old one, which holds the listeners.
    UpdateAllUpToDateFlag(VersionData::Instance().m_iEconomyDataVersion, Instance().m_iVersion);
    // Iterates over a copy, so a listener may add or remove listeners without breaking the loop.
    for (const auto& listener : std::vector(EconomyLoaded)) listener();
    DebugUtils::Log("EconomyData version: " + std::to_string(m_iVersion));
    MasterBase::PostLoadData();
}

// Types 1 to 3 select silver, gold and platinum, and any other number gives the legendary list.
// The reference points into this table, so it should not be kept across a load that may replace
// the table.
const std::vector<int>& EconomyValues::ProbabilityForCardPack(int packType) const {
    return packType == 1   ? m_probSilverCardPack
           : packType == 2 ? m_probGoldCardPack
           : packType == 3 ? m_probPlatinumCardPack
                           : m_probLegendaryCardPack;
}
float EconomyValues::GetPlayerLevel(int xp) const {
    // Computes a * xp^b. With the built-in values, 10000 xp gives about 0.1096 * 138.3, or 15.2;
    // the fraction is left to the caller.
    return static_cast<float>(m_xpPts.at(0) * std::pow(static_cast<float>(xp), static_cast<float>(m_xpPts.at(1))));
}
int EconomyValues::GetGoldDeviation(int64_t minutesLeft) const {
    const float t = static_cast<float>(minutesLeft);
    // A polynomial whose coefficients run from the fifth power down to the constant, so six are
    // required and `at` throws if there are fewer. With the built-in values, 60 minutes give about
    // 38.3, which is cut to 38, and 0 minutes give 20.
    const double value = m_devGoldCost.at(0) * std::pow(t, 5.0f) + m_devGoldCost.at(1) * std::pow(t, 4.0f) +
                         m_devGoldCost.at(2) * std::pow(t, 3.0f) + m_devGoldCost.at(3) * (t * t) + m_devGoldCost.at(4) * t +
                         m_devGoldCost.at(5);
    return static_cast<int>(value);
}

// The tier is the index, so tier 2 costs 2000 with the built-in list. A tier beyond the list
// throws.
int CPlayerData::CurrentBuyPrice() const { return EconomyValues::Instance().m_cardBuyValue.at(static_cast<size_t>(m_Tier())); }
// Selling goes by level and not by tier: level 3 brings 120 with the built-in list.
int CPlayerData::CurrentSellPrice() const {
    return EconomyValues::Instance().m_cardSellValue.at(static_cast<size_t>(CurrentLevel()));
}

// `EconomyLoaded` is not listed, as it holds callbacks and not values of the table.
DESCRIBE(EconomyValues, m_iVersion, m_inAppGold, m_inAppSilver, m_cardPackCost, m_probSilverCardPack, m_probGoldCardPack,
         m_probPlatinumCardPack, m_probLegendaryCardPack, m_FirstElevenIDS, m_xpPts, m_trainTime, m_devGoldCost, m_cardBuyValue,
         m_cardSellValue, m_costToTrain, m_initialDustValue, m_initialGoldValue, m_objReward, m_initInvSlots, m_invSlotCosts,
         m_CardPackUnlockLevel, m_multiplayerRandomWaitValue, m_maxTeams)
