#include "data/CPlayerData.h"

#include "data/Upgrade.h"
#include "foundation/CUtilities_Chance.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/JSON.h"

using CUtilities::ParseInteger;

namespace {
std::string ReadText(const JSON& json, std::string_view key) {
    const JSON value = json[key];
    return value.Type() == JSONType::STRING ? value.AsString() : value.ToString();
}
int16_t ValueAtLevel(float factor, int level, int base) {
    return static_cast<int16_t>(factor * static_cast<float>(level) + static_cast<float>(base));
}
} // namespace

int CUtilities::Compare2(const CPlayerData& a, const CPlayerData& b) {
    const int left = a.CurrentLevel(), right = b.CurrentLevel();
    return left < right ? -1 : right < left ? 1 : 0;
}
std::string CUtilities::ConvertCPlayerDataToString(const CPlayerData* player) {
    return player ? TypeNameOf(typeid(*player)) : "";
}

CPlayerData::CPlayerData(const JSON& json) {
    const auto read = [&]<class T>(std::string_view key, T& into) {
        try {
            into = ParseInteger<T>(ReadText(json, key));
        } catch (const std::invalid_argument& problem) { throw std::invalid_argument(std::string(key) + ": " + problem.what()); }
    };
    const auto readIfThere = [&](std::string_view key, auto& into) {
        if (json.ContainsKey(key)) read(key, into);
    };
    read("pid", m_Id);
    m_PlayerName = ReadText(json, "pn");
    m_DisplayName = ReadText(json, "pdspn");
    read("tid", m_TeamId);
    readIfThere("btpown", m_BattingPower);
    readIfThere("btaccn", m_BattingAccuracy);
    readIfThere("btabi", m_BattingAbility);
    readIfThere("btelen", m_BattingElevation);
    readIfThere("bopown", m_BowlingPower);
    readIfThere("boaccn", m_BowlingAccuracy);
    readIfThere("boabin", m_BowlingAbility);
    readIfThere("fspdn", m_FieldingRunningSpeed);
    readIfThere("fdexn", m_FieldingDexterity);
    readIfThere("fctchn", m_FieldingCatching);
    readIfThere("fthrn", m_FieldingThrowing);
    read("ptyp", m_PlayerType);
    read("botyp", m_PlayerBowlerType);
    read("hnd", m_PlayerHand);
    read("bval", m_BuyValueBase);
    read("head", m_HeadModel);
    read("hair", m_HairModel);
    read("beard", m_BeardModel);
    read("bat", m_BatModel);
    read("body", m_BodyModel);
    read("glove", m_GlovesModel);
    read("pad", m_PadModel);
    read("shoe", m_ShoeModel);
    read("logo", m_LogoModel);
    read("pro", m_ProgressionModel);
    read("hel", m_HelmetModel);
    read("gog", m_GogglesModel);
    read("cap", m_CapModel);
    read("fhair", m_FielderHairModel);
    readIfThere("PerUPBat", PerUPBat);
    readIfThere("PerUPBowl", PerUPBowl);
    readIfThere("PerUPField", PerUPField);
    for (const auto& [key, type] : {std::pair{"battingupgrade", UpgradeType::Batting},
                                    {"bowlingupgrade", UpgradeType::Bowling},
                                    {"fieldingupgrade", UpgradeType::Fielding},
                                    {"shotsunlocked", UpgradeType::Shot}})
        if (json.ContainsKey(key)) UpgradeArraySpliter(ReadText(json, key), type);
}

CPlayerData::CPlayerData(const CPlayerData& a_Data, int a_level) : CPlayerData(a_Data) {
    m_CurrentBattingLevel = m_CurrentBowlingLevel = 0;
    const auto level = static_cast<int16_t>(a_level);
    if (level == -1) return;
    const int change = level - p_BaseLevel();
    m_BattingLevel = static_cast<int16_t>(m_BattingLevel + change);
    m_BowlingLevel = static_cast<int16_t>(m_BowlingLevel + change);
}

// Resets everything except the player's look, the upgrade steps with their prices, and the flags about the card.
void CPlayerData::Initialise() {
    CPlayerData fresh;
    for (const auto look :
         {&CPlayerData::m_HeadModel, &CPlayerData::m_HairModel, &CPlayerData::m_BeardModel, &CPlayerData::m_BatModel,
          &CPlayerData::m_BodyModel, &CPlayerData::m_GlovesModel, &CPlayerData::m_PadModel, &CPlayerData::m_ShoeModel,
          &CPlayerData::m_LogoModel, &CPlayerData::m_ProgressionModel, &CPlayerData::m_HelmetModel, &CPlayerData::m_GogglesModel,
          &CPlayerData::m_CapModel, &CPlayerData::m_FielderHairModel})
        fresh.*look = this->*look;
    for (const auto cost : {&CPlayerData::PerUPBat, &CPlayerData::PerUPBowl, &CPlayerData::PerUPField}) fresh.*cost = this->*cost;
    fresh.ListOfBattingUpgrade = std::move(ListOfBattingUpgrade);
    fresh.ListOfBowlingUpgrade = std::move(ListOfBowlingUpgrade);
    fresh.ListOfFieldingUpgrade = std::move(ListOfFieldingUpgrade);
    fresh.ListOfShotUnlockUpgrade = std::move(ListOfShotUnlockUpgrade);
    fresh.m_IsThisCardSelected = m_IsThisCardSelected;
    fresh.m_PartOfCatalog = m_PartOfCatalog;
    *this = std::move(fresh);
}

int CPlayerData::GetIntValue(std::string_view text) {
    try {
        return ParseInteger<int>(text);
    } catch (const std::invalid_argument& problem) {
        DebugUtils::Log(std::string("******** Error = ") + problem.what());
        return -99;
    }
}

// the format is {100,5,5,5,5}{200,8,8,8,8}, one pair of braces for each upgrade step
void CPlayerData::UpgradeArraySpliter(std::string_view text, UpgradeType type) {
    while (!text.empty()) {
        const size_t end = std::min(text.find('}'), text.size());
        const std::string_view step = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        const size_t open = step.find('{');
        if (open == std::string_view::npos) continue;

        std::vector<std::string> numbers(1);
        for (const char c : step.substr(open + 1, step.find('{', open + 1) - open - 1))
            if (c == ',')
                numbers.emplace_back();
            else
                numbers.back() += c;
        const auto number = [&](size_t index) -> const std::string& { return numbers.at(index); };
        switch (type) {
        case UpgradeType::Batting:
            ListOfBattingUpgrade.emplace_back(number(0), number(1), number(2), number(3), number(4));
            break;
        case UpgradeType::Bowling: ListOfBowlingUpgrade.emplace_back(number(0), number(1), number(2), number(3)); break;
        case UpgradeType::Fielding:
            ListOfFieldingUpgrade.emplace_back(number(0), number(1), number(2), number(3), number(4));
            break;
        case UpgradeType::Shot: ListOfShotUnlockUpgrade.emplace_back(number(0), number(1)); break;
        }
    }
}

int16_t CPlayerData::p_BaseLevel() const { return std::max(m_BattingLevel, m_BowlingLevel); }
int16_t CPlayerData::m_Tier() const { return static_cast<int16_t>(p_BaseLevel() / 3); }

int16_t CPlayerData::p_CurrentBattingPower() const {
    return ValueAtLevel(m_BattingPowerGrowthPerLevel, p_BaseLevel(), m_BattingPower);
}
int16_t CPlayerData::p_CurrentBattingAccuracy() const {
    return ValueAtLevel(m_BattingAccuracyGrowthPerLevel, p_BaseLevel(), m_BattingAccuracy);
}
int16_t CPlayerData::p_CurrentBattingAbility() const {
    return ValueAtLevel(m_BattingAbilityGrowthPerLevel, p_BaseLevel(), m_BattingAbility);
}
int16_t CPlayerData::p_CurrentBattingElevation() const {
    return ValueAtLevel(m_BattingElevationGrowthPerLevel, p_BaseLevel(), m_BattingElevation);
}
int16_t CPlayerData::p_CurrentBowlingPower() const {
    return ValueAtLevel(m_BowlingPowerGrowthPerLevel, p_BaseLevel(), m_BowlingPower);
}
int16_t CPlayerData::p_CurrentBowlingAccuracy() const {
    return ValueAtLevel(m_BowlingAccuracyGrowthPerLevel, p_BaseLevel(), m_BowlingAccuracy);
}
int16_t CPlayerData::p_CurrentBowlingAbility() const {
    return ValueAtLevel(m_BowlingAbilityGrowthPerLevel, p_BaseLevel(), m_BowlingAbility);
}
int16_t CPlayerData::p_CurrentFieldingRunningSpeed() const {
    return ValueAtLevel(m_FieldingRunningSpeedGrowthPerLevel, p_BaseLevel(), m_FieldingRunningSpeed);
}
int16_t CPlayerData::p_CurrentFieldingDexterity() const {
    return ValueAtLevel(m_FieldingDexterityGrowthPerLevel, p_BaseLevel(), m_FieldingDexterity);
}
int16_t CPlayerData::p_CurrentFieldingCatching() const {
    return ValueAtLevel(m_FieldingCatchingGrowthPerLevel, p_BaseLevel(), m_FieldingCatching);
}
int16_t CPlayerData::p_CurrentFieldingThrowing() const {
    return ValueAtLevel(m_FieldingThrowingGrowthPerLevel, p_BaseLevel(), m_FieldingThrowing);
}

int16_t CPlayerData::CurrentLevel() const { return m_PlayerType == 1 ? m_BowlingLevel : m_BattingLevel; }
int16_t CPlayerData::CurrentPower() const {
    return m_PlayerType == 1 ? ValueAtLevel(m_BowlingPowerGrowthPerLevel, CurrentLevel(), m_BowlingPower)
                             : ValueAtLevel(m_BattingPowerGrowthPerLevel, CurrentLevel(), m_BattingPower);
}
int16_t CPlayerData::CurrentAccuracy() const {
    return m_PlayerType == 1 ? ValueAtLevel(m_BowlingAccuracyGrowthPerLevel, CurrentLevel(), m_BowlingAccuracy)
                             : ValueAtLevel(m_BattingAccuracyGrowthPerLevel, CurrentLevel(), m_BattingAccuracy);
}
int16_t CPlayerData::CurrentAbility() const {
    return m_PlayerType == 1 ? ValueAtLevel(m_BowlingAbilityGrowthPerLevel, CurrentLevel(), m_BowlingAbility)
                             : ValueAtLevel(m_BattingAbilityGrowthPerLevel, CurrentLevel(), m_BattingAbility);
}
int16_t CPlayerData::CurrentDexterity() const { return p_CurrentFieldingDexterity(); }
