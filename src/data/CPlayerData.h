// A player card in the older format, which the game reads from its own JSON documents. The card's values grow with its level.
#pragma once
#include "data/Upgrade.h"

class JSON;

class CPlayerData {
public:
    enum class UpgradeType { Batting, Bowling, Fielding, Shot };

    int m_Id = 0;
    int16_t m_CurrentBattingLevel = 0, m_CurrentBowlingLevel = 0;
    int16_t m_BattingLevel = 0, m_BowlingLevel = 0, m_WCBattingLevel = 0, m_WCBowlingLevel = 0;
    std::string m_PlayerName, m_DisplayName, m_PlayerImageSmall, m_PlayerImageLarge;
    int m_TeamId = 0;
    std::string m_TeamName;
    int16_t m_BattingPower = 0, m_BattingAccuracy = 0, m_BattingAbility = 0, m_BattingElevation = 0;
    int16_t m_BowlingPower = 0, m_BowlingAccuracy = 0, m_BowlingAbility = 0;
    int16_t m_FieldingRunningSpeed = 0, m_FieldingDexterity = 0, m_FieldingCatching = 0, m_FieldingThrowing = 0;
    // Each factor is the growth of one of the values above per level of the card.
    float m_BattingPowerGrowthPerLevel = 0, m_BattingAccuracyGrowthPerLevel = 0, m_BattingAbilityGrowthPerLevel = 0,
          m_BattingElevationGrowthPerLevel = 0;
    float m_BowlingPowerGrowthPerLevel = 0, m_BowlingAccuracyGrowthPerLevel = 0, m_BowlingAbilityGrowthPerLevel = 0;
    float m_FieldingRunningSpeedGrowthPerLevel = 0, m_FieldingDexterityGrowthPerLevel = 0, m_FieldingCatchingGrowthPerLevel = 0,
          m_FieldingThrowingGrowthPerLevel = 0;
    std::string SpecialPower;
    int m_PlayerType = 0; // 1 means bowler
    std::string m_PlayerTypeIcon;
    int m_PlayerBowlerType = 0, m_PlayerHand = 0;
    int m_BuyValueBase = 0;
    float m_BuyValueFactor = 0;
    int m_BuyCurrencyType = 0, m_SellValueBase = 0;
    float m_SellValueFactor = 0;
    int m_SellCurrencyType = 0;
    int16_t m_HeadModel = 0, m_HairModel = 0, m_BeardModel = 0, m_BatModel = 0, m_BodyModel = 0, m_GlovesModel = 0,
            m_PadModel = 0, m_ShoeModel = 0, m_LogoModel = 0, m_ProgressionModel = 0, m_HelmetModel = 0, m_GogglesModel = 0,
            m_CapModel = 0, m_FielderHairModel = 0;
    int PerUPBat = 0, PerUPBowl = 0, PerUPField = 0;
    std::vector<BattingUpgrade> ListOfBattingUpgrade;
    std::vector<BowlingUpgrade> ListOfBowlingUpgrade;
    std::vector<FieldingUpgrade> ListOfFieldingUpgrade;
    std::vector<shotUnlockUpgrade> ListOfShotUnlockUpgrade;

    CPlayerData() = default;
    explicit CPlayerData(const JSON& json); // throws `std::invalid_argument` if a required number is missing or malformed
    // Copies a card and shifts its batting and bowling levels equally, so that the higher one becomes `a_level`. -1 keeps both.
    CPlayerData(const CPlayerData& a_Data, int a_level);
    void Initialise();
    static int GetIntValue(std::string_view text); // returns -99 if the text is not a number
    void UpgradeArraySpliter(std::string_view text, UpgradeType type);

    int16_t m_Tier() const;
    int16_t p_BaseLevel() const;
    int16_t p_CurrentBattingPower() const;
    int16_t p_CurrentBattingAccuracy() const;
    int16_t p_CurrentBattingAbility() const;
    int16_t p_CurrentBattingElevation() const;
    int16_t p_CurrentBowlingPower() const;
    int16_t p_CurrentBowlingAccuracy() const;
    int16_t p_CurrentBowlingAbility() const;
    int16_t p_CurrentFieldingRunningSpeed() const;
    int16_t p_CurrentFieldingDexterity() const;
    int16_t p_CurrentFieldingCatching() const;
    int16_t p_CurrentFieldingThrowing() const;
    // For a bowler these functions return the bowling values, for all other players the batting values.
    int16_t CurrentLevel() const;
    int16_t CurrentPower() const;
    int16_t CurrentAccuracy() const;
    int16_t CurrentAbility() const;
    int16_t CurrentDexterity() const;
    int CurrentBuyPrice() const;
    int CurrentSellPrice() const;

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    bool IsThisCardSelected() const { return m_IsThisCardSelected; }
    void SetIsThisCardSelected(bool selected) { m_IsThisCardSelected = selected; }
    bool IsPartOfCatalog() const { return m_PartOfCatalog; }
    void SetIsPartOfCatalog(bool part) { m_PartOfCatalog = part; }
    int16_t p_CurrentBattingLevel() const;
    int16_t p_CurrentBowlingLevel() const;
    int16_t CurrentBattingStrength() const;
    int16_t CurrentBowlingStrength() const;
    int16_t CurrentFieldingStrength() const;
    int16_t CurrentTotal() const;
    int CurrentPlayerType() const { return m_PlayerType; }

private:
    bool m_IsThisCardSelected = false, m_PartOfCatalog = false;
};

struct PlayerDataKeys {
    static constexpr const char* PlayerXp = "PlayerXp";
};
