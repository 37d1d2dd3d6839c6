#include "data/Upgrade.h"

#include "foundation/CUtilities_Text.h"
#include "platform/core/Describe.h"

DESCRIBE(BattingUpgrade, UpgradeValue, m_BattingPower, m_BattingAccuracy, m_BattingAbility, m_BattingElevation)
DESCRIBE(BowlingUpgrade, UpgradeValue, m_BowlingPower, m_BowlingAccuracy, m_BowlingAbility, m_BowlingPrecision)
DESCRIBE(FieldingUpgrade, UpgradeValue, m_FieldingRunningSpeed, m_FieldingDexterity, m_FieldingCatching, m_FieldingThrowing)
DESCRIBE(shotUnlockUpgrade, UpgradeValue, shotID)

using CUtilities::ParseWhole;

BattingUpgrade::BattingUpgrade(const std::string& value, const std::string& power, const std::string& accuracy,
                               const std::string& ability, const std::string& elevation)
    : Upgrade{ParseWhole<int16_t>(value)}, m_BattingPower(ParseWhole<int16_t>(power)),
      m_BattingAccuracy(ParseWhole<int16_t>(accuracy)), m_BattingAbility(ParseWhole<int16_t>(ability)),
      m_BattingElevation(ParseWhole<int16_t>(elevation)) {}

BowlingUpgrade::BowlingUpgrade(const std::string& value, const std::string& power, const std::string& accuracy,
                               const std::string& ability)
    : Upgrade{ParseWhole<int16_t>(value)}, m_BowlingPower(ParseWhole<int16_t>(power)),
      m_BowlingAccuracy(ParseWhole<int16_t>(accuracy)), m_BowlingAbility(ParseWhole<int16_t>(ability)) {}

FieldingUpgrade::FieldingUpgrade(const std::string& value, const std::string& runningSpeed, const std::string& dexterity,
                                 const std::string& catching, const std::string& throwing)
    : Upgrade{ParseWhole<int16_t>(value)}, m_FieldingRunningSpeed(ParseWhole<int16_t>(runningSpeed)),
      m_FieldingDexterity(ParseWhole<int16_t>(dexterity)), m_FieldingCatching(ParseWhole<int16_t>(catching)),
      m_FieldingThrowing(ParseWhole<int16_t>(throwing)) {}

shotUnlockUpgrade::shotUnlockUpgrade(const std::string& value, const std::string& shot)
    : Upgrade{ParseWhole<int>(value)}, shotID(ParseWhole<int>(shot)) {}
