// Ranks and levels: another way for players to grow, which nothing follows yet. Its table is filled in on the scene.
#pragma once
#include "data/CPlayerAttributes.h"
#include "foundation/MenuRecords.h"

struct PlayerCard;

struct PlayerUpgradeConfig {
    std::vector<RankUpInfo> m_RankUpInfo;
    const RankUpInfo* GetRankDataFromCurrentRank(int rank) const; // null where there is none
    const LevelUpInfo* GetLevelData(int rank, int level) const;
};

class CPlayerUpgradeManager : public Behaviour {
public:
    static inline Ref<CPlayerUpgradeManager> Instance;
    PlayerUpgradeConfig m_PlayerUpgradeConfig;
    // How many percent of a rank's points an attribute gains with each level
    float m_PowerWeight = 0, m_RangeWeight = 0, m_ElevationWeight = 0, m_TimingWeight = 0, m_SpeedWeight = 0, m_SwingWeight = 0,
          m_PrecisionWeight = 0, m_AccuracyWeight = 0, m_AgilityWeight = 0, m_EnduranceWeight = 0;

    const LevelUpInfo& GetLevelUpInfo(int rank, int level) const; // by their places, from 1
    int GetRequiredCardToLevelUp(int rank, int level) const;      // these two throw for what the table does not have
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
    const RankUpInfo& RankOf(int rank) const;
};
