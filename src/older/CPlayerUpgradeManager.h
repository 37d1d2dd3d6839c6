// An unused alternative system of upgrades, in which players rise through ranks and levels. Its table is set in the scene.
#pragma once
#include "data/CPlayerAttributes.h"
#include "foundation/MenuRecords.h"

struct PlayerCard;

struct PlayerUpgradeConfig {
    std::vector<RankUpInfo> m_RankUpInfo;
    const RankUpInfo* GetRankDataFromCurrentRank(int rank) const; // null if there is no such rank
    const LevelUpInfo* GetLevelData(int rank, int level) const;
};

class CPlayerUpgradeManager : public Behaviour {
public:
    static inline Ref<CPlayerUpgradeManager> Instance;
    PlayerUpgradeConfig m_PlayerUpgradeConfig;
    // The percentage of the rank's `m_PointsOnLevelUp` that an attribute gains with each new level. `m_PowerWeight` also applies
    // to speed and agility; `m_SpeedWeight` and all weights after it are unused.
    float m_PowerWeight = 0, m_RangeWeight = 0, m_ElevationWeight = 0, m_TimingWeight = 0, m_SpeedWeight = 0, m_SwingWeight = 0,
          m_PrecisionWeight = 0, m_AccuracyWeight = 0, m_AgilityWeight = 0, m_EnduranceWeight = 0;

    // `rank` and `level` are positions in the table, beginning with 1.
    const LevelUpInfo& GetLevelUpInfo(int rank, int level) const;
    // the next functions throw `std::out_of_range` if the table has no such rank or level
    int GetRequiredCardToLevelUp(int rank, int level) const;
    int GetMaxEnergyFromRank(int rank) const;
    CPlayerAttributes::Batting GetUpgradedBattingAttributes(const CPlayerAttributes::Batting& batting, int rank) const;
    CPlayerAttributes::Bowling GetUpgradedBowlingAttributes(const CPlayerAttributes::Bowling& bowling, int rank) const;
    CPlayerAttributes::Fielding GetUpgradedFieldingAttributes(const CPlayerAttributes::Fielding& fielding, int rank) const;
    CPlayerAttributes::Batting GetBattingAtrributes(int rank, int level) const;
    bool IsPlayerReadyForUpgrade(const PlayerCard&) const { return false; }
    int GetOvearAllAttributeScore(const PlayerCard&) const { return 0; }
    std::pair<int16_t, int16_t> GetNextRankAndLevel(const PlayerCard&) const { return {0, 0}; }
    void UpgradePlayerCard(const PlayerCard&, int /*rank*/, int /*level*/) {}

protected:
    void Awake() override { Instance = this; }

private:
    const RankUpInfo& FindRank(int rank) const;
};
