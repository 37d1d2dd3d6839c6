/*
 * Works out what a rank or level gives a player: the cards needed, the energy limit and the raised
 * attributes. Everything comes from one table of ranks, which is read in two ways: by searching
 * for the stored rank or level number, and by position. The two agree only if rank 1 is the first
 * entry, rank 2 the second and so on, and the same holds for the levels within a rank. The
 * attribute methods return new values and leave their input unchanged.
 */
#include "older/CPlayerUpgradeManager.h"
#include "foundation/MenuRecords.h"
#include "platform/core/Describe.h"

namespace {
// The gain is cut to a whole number before it is added. With weight 25 and 50 points, 12.5 becomes
// 12; an attribute of 95 with a maximum of 100 would reach 107 and stays at 100. The sum is an
// `int`, so the cap applies before the value is narrowed to 16 bits. A value already above the
// maximum is lowered to it.
void AddLevelPoints(int16_t& attribute, float weight, const RankUpInfo& rank) {
    const int gain = static_cast<int>(weight * static_cast<float>(rank.m_PointsOnLevelUp) / 100);
    attribute = static_cast<int16_t>(std::min<int>(attribute + gain, rank.m_MaxAttributePoints));
}
} // namespace

// The pointer leads into the table, so it must not be kept while ranks are added or removed. If a
// number occurs twice, the first entry counts.
const RankUpInfo* PlayerUpgradeConfig::GetRankDataFromCurrentRank(int rank) const {
    const auto found = std::ranges::find(m_RankUpInfo, rank, &RankUpInfo::m_Rank);
    return found != m_RankUpInfo.end() ? &*found : nullptr;
}
const LevelUpInfo* PlayerUpgradeConfig::GetLevelData(int rank, int level) const {
    const auto* data = GetRankDataFromCurrentRank(rank);
    if (!data) return nullptr;
    const auto found = std::ranges::find(data->m_LevelUpInfo, level, &LevelUpInfo::m_Level);
    return found != data->m_LevelUpInfo.end() ? &*found : nullptr;
}

// Turns the null of a failed search into an exception, so the callers can use the reference
// without a test.
const RankUpInfo& CPlayerUpgradeManager::FindRank(int rank) const {
    const auto* data = m_PlayerUpgradeConfig.GetRankDataFromCurrentRank(rank);
    if (!data) throw std::out_of_range("There is no rank " + std::to_string(rank));
    return *data;
}
const LevelUpInfo& CPlayerUpgradeManager::GetLevelUpInfo(int rank, int level) const {
    // A rank or level of 0 wraps to the largest `size_t`, which `at` rejects with
    // `std::out_of_range`.
    return m_PlayerUpgradeConfig.m_RankUpInfo.at(static_cast<size_t>(rank - 1)).m_LevelUpInfo.at(static_cast<size_t>(level - 1));
}
int CPlayerUpgradeManager::GetRequiredCardToLevelUp(int rank, int level) const {
    const auto* data = m_PlayerUpgradeConfig.GetLevelData(rank, level);
    if (!data) throw std::out_of_range("Rank " + std::to_string(rank) + " has no level " + std::to_string(level));
    return data->m_RequiredCardToLevelUp;
}
int CPlayerUpgradeManager::GetMaxEnergyFromRank(int rank) const { return FindRank(rank).m_MaxEneryBars; }

CPlayerAttributes::Batting CPlayerUpgradeManager::GetUpgradedBattingAttributes(const CPlayerAttributes::Batting& batting,
                                                                               int rank) const {
    const RankUpInfo& data = FindRank(rank);
    CPlayerAttributes::Batting grown(batting.Power, batting.Range, batting.Elevation, batting.Timing);
    AddLevelPoints(grown.Power, m_PowerWeight, data);
    AddLevelPoints(grown.Elevation, m_ElevationWeight, data);
    AddLevelPoints(grown.Range, m_RangeWeight, data);
    AddLevelPoints(grown.Timing, m_TimingWeight, data);
    return grown;
}
CPlayerAttributes::Bowling CPlayerUpgradeManager::GetUpgradedBowlingAttributes(const CPlayerAttributes::Bowling& bowling,
                                                                               int rank) const {
    const RankUpInfo& data = FindRank(rank);
    CPlayerAttributes::Bowling grown(bowling.Speed, bowling.Swing, bowling.Precision, bowling.Accuracy);
    AddLevelPoints(grown.Speed, m_PowerWeight, data);
    // A weight of 0 adds nothing, so for these three only the rank's maximum has an effect.
    for (int16_t* attribute : {&grown.Swing, &grown.Accuracy, &grown.Precision}) AddLevelPoints(*attribute, 0, data);
    return grown;
}
CPlayerAttributes::Fielding CPlayerUpgradeManager::GetUpgradedFieldingAttributes(const CPlayerAttributes::Fielding& fielding,
                                                                                 int rank) const {
    const RankUpInfo& data = FindRank(rank);
    CPlayerAttributes::Fielding grown(fielding.Agility, fielding.Endurance);
    AddLevelPoints(grown.Agility, m_PowerWeight, data);
    AddLevelPoints(grown.Endurance, 0, data);
    return grown;
}
CPlayerAttributes::Batting CPlayerUpgradeManager::GetBattingAtrributes(int rank, int level) const {
    CPlayerAttributes::Batting grown;
    const auto& ranks = m_PlayerUpgradeConfig.m_RankUpInfo;
    // Ranks below the wanted one add their power first, each capped by its own maximum, so the
    // order from low to high affects the result. The inner loop runs once more than the rank has
    // levels. For rank 3, level 2, with four levels in ranks 1 and 2, power grows 5 + 5 times
    // here, twice in the next loop and once at the end: 13 gains.
    for (int i = 0; i + 1 < rank; ++i) {
        const RankUpInfo& passed = ranks.at(static_cast<size_t>(i));
        for (size_t levels = 0; levels <= passed.m_LevelUpInfo.size(); ++levels)
            AddLevelPoints(grown.Power, m_PowerWeight, passed);
    }
    for (int i = 0; i < level; ++i) AddLevelPoints(grown.Power, m_PowerWeight, ranks.at(static_cast<size_t>(rank - 1)));
    // The search goes by the stored rank number, while the loops above go by position.
    const RankUpInfo& data = FindRank(rank);
    AddLevelPoints(grown.Power, m_PowerWeight, data);
    AddLevelPoints(grown.Range, m_RangeWeight, data);
    AddLevelPoints(grown.Elevation, m_RangeWeight, data);
    AddLevelPoints(grown.Timing, m_TimingWeight, data);
    return grown;
}

DESCRIBE(PlayerUpgradeConfig, m_RankUpInfo)
DESCRIBE(CPlayerUpgradeManager, m_PlayerUpgradeConfig, m_PowerWeight, m_RangeWeight, m_ElevationWeight, m_TimingWeight,
         m_SpeedWeight, m_SwingWeight, m_PrecisionWeight, m_AccuracyWeight, m_AgilityWeight, m_EnduranceWeight)
