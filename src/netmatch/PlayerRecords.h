// The cricketers of the one-over online match, which has its own teams and players.
#pragma once
#include "foundation/CUtilities_Ranges.h"

namespace tAvmo::CricketGame::Data {
enum class PlayerType : uint8_t { Batsman, Bowler, AllRounder, WicketKeeper };
enum class BatsmanType { Striker, NonStriker };
enum class BowlerType : uint8_t { None, LegSpin, OffSpin, Fast, Medium };
enum class PlayerHand : uint8_t { Right, Left };

struct PlayerData {
    uint32_t ID = 0, TeamID = 0;
    std::string Name, DisplayName;
    Data::PlayerType PlayerType{};
    Data::BatsmanType BatsmanType{};
    Data::BowlerType BowlerType{};
    PlayerHand BowlingHand{}, BattingHand{};
    uint32_t BuyValue = 0;
    bool IsOverseas = false;
    uint32_t PerUPBat = 0, PerUPBowl = 0, PerUPField = 0;
    uint32_t Key() const { return ID; }
    std::string NameAndRole() const; // for lists, such as "P Sabnis (wicketkeeper)"
};

struct PlayerAttributes {
    static constexpr uint32_t Min = 30, Max = 100; // the range of every skill
    static constexpr float Minf = 30, Maxf = 100;

    uint32_t ID = 0;
    uint16_t BattingPower = 0, BattingRange = 0, BattingElevation = 0, BattingTiming = 0;
    uint16_t BowlingSpeed = 0, BowlingSwing = 0, BowlingPrecision = 0, BowlingAccuracy = 0;
    uint16_t FieldingAgility = 0, FieldingEndurance = 0, OverallScore = 0;
    uint32_t Key() const { return ID; }
    int BatsmanRating() const { return BattingPower + BattingRange + BattingElevation + BattingTiming; }
    int BowlerRating() const { return BowlingSpeed + BowlingSwing + BowlingPrecision + BowlingAccuracy; }

    static Tavmo::Foundation::Math::MinMaxRange<float> Rangef() { return {Minf, Maxf}; }
    static uint16_t PercentScaleClamped(uint16_t attribute, uint16_t percent); // throws if `percent` is above 100
};

struct PlayerAndAttributes {
    PlayerData Player;
    PlayerAttributes Attributes;
    // Specialists first, then all-rounders, then the others; within each group by rating.
    int BatsmanSortOrder() const;
    int BowlerSortOrder() const;
    std::string ToString() const;
};
} // namespace tAvmo::CricketGame::Data
