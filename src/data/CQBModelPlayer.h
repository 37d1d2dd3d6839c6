// A player as matches and pages use it, created from a `QWPlayerData` record. Copies share the appearance but nothing else.
#pragma once
#include "data/CPlayerAttributes.h"
#include "data/Upgrade.h"

class CPlayerModel;
enum class CQBModelPlayer_EBowlerType;
enum class CQBModelPlayer_EPlayerLevel;
enum class CQBModelPlayer_EPlayerTier;
enum class CQBModelPlayer_EPlayerType;
enum class EBowlingStyle;

class CQBModelPlayer {
public:
    using EPlayerType = CQBModelPlayer_EPlayerType;
    using EBowlerType = CQBModelPlayer_EBowlerType;
    using EPlayerTier = CQBModelPlayer_EPlayerTier;
    using EPlayerLevel = CQBModelPlayer_EPlayerLevel;

    int m_iID = 0;
    std::string m_strPlayerName, m_strPlayerDisplayName;
    int PlayerOrder = 0;
    CPlayerAttributes m_PlayerAttributes;
    EBowlerType m_PlayerBowlerType{};
    EPlayerTier m_eBattingTier{}, m_eBowlingTier{};
    EBowlingStyle m_BowlingStyle{};
    EPlayerType PlayerType{};
    int PerUPBat = 0, PerUPBowl = 0, PerUPField = 0;
    std::vector<BattingUpgrade> ListOfBattingUpgrade;
    std::vector<BowlingUpgrade> ListOfBowlingUpgrade;
    std::vector<FieldingUpgrade> ListOfFieldingUpgrade;
    std::shared_ptr<CPlayerModel> PlayerModelDetail = std::make_shared<CPlayerModel>();

    CQBModelPlayer() = default;
    CQBModelPlayer(const CQBModelPlayer& aPlayer); // uses the name that the user has given to the player, if there is one
    CQBModelPlayer& operator=(const CQBModelPlayer&) = default;

    EBowlingStyle BowlingStyle() const { return m_BowlingStyle; }
    void SetBowlingStyle(EBowlingStyle style) { m_BowlingStyle = style; }
    // The tier follows from the level, except in the nets and in career matches, where the user chooses it.
    EPlayerTier BattingTier();
    void SetBattingTier(EPlayerTier tier) { m_eBattingTier = tier; }
    EPlayerTier BowlingTier();
    void SetBowlingTier(EPlayerTier tier) { m_eBowlingTier = tier; }
    EPlayerLevel BattingLevelType() const { return m_eBattingLevel; }
    void SetBattingLevelType(EPlayerLevel level);
    EPlayerLevel BowlingLevelType() const { return m_eBowlingLevel; }
    void SetBowlingLevelType(EPlayerLevel level);
    int CurrentBattingLevel() const;
    int CurrentBowlingLevel() const;

    void SetTierData(const CQBModelPlayer& player);
    void SetPlayerAttributes(const CPlayerAttributes& attributes, int playerId, bool isUserTeam,
                             bool isForMultiplayerBattingTeam);
    void SetPlayerAttributeByTier();
    void SetBodyEnums(std::shared_ptr<CPlayerModel> model);
    // Index of the last upgrade step that a player with `value` points has reached
    int GetIndex_Batting(int value) const;
    int GetIndex_Bowling(int value) const;
    int GetIndex_Fielding(int value) const;

    // Set these with `SetBattingLevelType` and `SetBowlingLevelType`, which also update the tiers.
    EPlayerLevel m_eBattingLevel{}, m_eBowlingLevel{};
};
