// The ten skills of a player, from 30 to 100; only fielding skills may be lower
#pragma once

enum class CQBModelPlayer_EPlayerLevel;

class CPlayerAttributes {
public:
    static constexpr int16_t defaultValue = 50;

    struct Batting {
        static constexpr int16_t Min = 30, Max = 100;
        int16_t Power = defaultValue, Range = defaultValue, Elevation = defaultValue, Timing = defaultValue;
        Batting() = default;
        Batting(int power, int range, int elevation, int timing);
        int16_t GetOverAllBatting() const;
    };
    struct Bowling {
        static inline int16_t Min = 30, Max = 100; // not constant, because the developers' balancing panel changes them
        int16_t Speed = defaultValue, Swing = defaultValue, Precision = defaultValue, Accuracy = defaultValue;
        Bowling() = default;
        Bowling(int speed, int swing, int precision, int accuracy);
        int16_t GetOverAllBowling() const;
    };
    struct Fielding {
        static inline int16_t Min = 30, Max = 100; // not constant, because the developers' balancing panel changes them
        int16_t Agility = defaultValue, Endurance = defaultValue;
        Fielding() = default;
        Fielding(int agility, int endurance);
        int16_t GetOverAllFielding() const;
    };

    Batting m_Batting;
    Bowling m_Bowling;
    Fielding m_Fielding;
    float overallScore = 0; // average of all skills; 0 at first, then calculated by every setter and in every copy

    CPlayerAttributes() = default;
    CPlayerAttributes(const CPlayerAttributes& playerAttributes);
    CPlayerAttributes(const CPlayerAttributes& playerAttributes, int percentage);
    CPlayerAttributes(CPlayerAttributes&&) = default;
    CPlayerAttributes& operator=(const CPlayerAttributes& playerAttributes);
    CPlayerAttributes& operator=(CPlayerAttributes&&) = default;

    void Init();
    // The parameters after the first are ignored.
    void SetPlayerAttributes(const CPlayerAttributes& playerAttributes, int playerId, bool isUserTeam,
                             bool isForMultiplayerBattingTeam);
    void SetPlayerAttributesByTier(CQBModelPlayer_EPlayerLevel playerLevel);
    int SumOfSkills() const;
    float CalculateOverallScore();
    float NormalizedRunningSpeedWhileBatting() const; // in metres a second
};
