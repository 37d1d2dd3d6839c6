/*
 * Describes the four kinds of upgrade for JSON and builds them from texts. Each constructor parses
 * the upgrade value for the shared base `Upgrade` first, then its own fields, so "12" becomes 12.
 */
#include "data/Upgrade.h"

#include "foundation/CUtilities_Text.h"
#include "platform/core/Describe.h"

DESCRIBE(BattingUpgrade, UpgradeValue, m_BattingPower, m_BattingAccuracy, m_BattingAbility, m_BattingElevation)
DESCRIBE(BowlingUpgrade, UpgradeValue, m_BowlingPower, m_BowlingAccuracy, m_BowlingAbility, m_BowlingPrecision)
DESCRIBE(FieldingUpgrade, UpgradeValue, m_FieldingRunningSpeed, m_FieldingDexterity, m_FieldingCatching, m_FieldingThrowing)
DESCRIBE(shotUnlockUpgrade, UpgradeValue, shotID)

using CUtilities::ParseInteger;

// The parameters are all texts, so the compiler does not notice swapped arguments; keep the order
// value, power, accuracy, ability, elevation. Each number is parsed as a 16-bit integer, whose
// range ends at 32767.
BattingUpgrade::BattingUpgrade(const std::string& value, const std::string& power, const std::string& accuracy,
                               const std::string& ability, const std::string& elevation)
    : Upgrade{ParseInteger<int16_t>(value)}, m_BattingPower(ParseInteger<int16_t>(power)),
      m_BattingAccuracy(ParseInteger<int16_t>(accuracy)), m_BattingAbility(ParseInteger<int16_t>(ability)),
      m_BattingElevation(ParseInteger<int16_t>(elevation)) {}

// Takes no precision, although the described record has `m_BowlingPrecision`; this constructor
// sets only the other four numbers.
BowlingUpgrade::BowlingUpgrade(const std::string& value, const std::string& power, const std::string& accuracy,
                               const std::string& ability)
    : Upgrade{ParseInteger<int16_t>(value)}, m_BowlingPower(ParseInteger<int16_t>(power)),
      m_BowlingAccuracy(ParseInteger<int16_t>(accuracy)), m_BowlingAbility(ParseInteger<int16_t>(ability)) {}

FieldingUpgrade::FieldingUpgrade(const std::string& value, const std::string& runningSpeed, const std::string& dexterity,
                                 const std::string& catching, const std::string& throwing)
    : Upgrade{ParseInteger<int16_t>(value)}, m_FieldingRunningSpeed(ParseInteger<int16_t>(runningSpeed)),
      m_FieldingDexterity(ParseInteger<int16_t>(dexterity)), m_FieldingCatching(ParseInteger<int16_t>(catching)),
      m_FieldingThrowing(ParseInteger<int16_t>(throwing)) {}

// Parses as int, unlike the other constructors, so a shot id may exceed 32767. The braces forbid
// narrowing, so the member of `Upgrade` must be able to hold an int.
shotUnlockUpgrade::shotUnlockUpgrade(const std::string& value, const std::string& shot)
    : Upgrade{ParseInteger<int>(value)}, shotID(ParseInteger<int>(shot)) {}
