// The upgrade steps of players. A player who has reached the `UpgradeValue` of a step has the skills that the step contains.
#pragma once

struct Upgrade {
    int UpgradeValue = 0; // number of points, up to 100, at which a player reaches this step
};
struct BattingUpgrade : Upgrade {
    int16_t m_BattingPower = 0, m_BattingAccuracy = 0, m_BattingAbility = 0, m_BattingElevation = 0;
    BattingUpgrade() = default;
    BattingUpgrade(const std::string& value, const std::string& power, const std::string& accuracy, const std::string& ability,
                   const std::string& elevation);
};
struct BowlingUpgrade : Upgrade {
    int16_t m_BowlingPower = 0, m_BowlingAccuracy = 0, m_BowlingAbility = 0, m_BowlingPrecision = 0;
    BowlingUpgrade() = default;
    BowlingUpgrade(const std::string& value, const std::string& power, const std::string& accuracy, const std::string& ability);
};
struct FieldingUpgrade : Upgrade {
    int16_t m_FieldingRunningSpeed = 0, m_FieldingDexterity = 0, m_FieldingCatching = 0, m_FieldingThrowing = 0;
    FieldingUpgrade() = default;
    FieldingUpgrade(const std::string& value, const std::string& runningSpeed, const std::string& dexterity,
                    const std::string& catching, const std::string& throwing);
};
struct shotUnlockUpgrade : Upgrade {
    int shotID = 0;
    shotUnlockUpgrade() = default;
    shotUnlockUpgrade(const std::string& value, const std::string& shot);
};
