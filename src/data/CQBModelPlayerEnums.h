// Roles, bowling types, tiers and levels of players
#pragma once

enum class CQBModelPlayer_EPlayerType { Batsman, Bowler, AllRounder, WicketKeeper, Fielder, None };
// the first five values are those of `CQWBowlerType`; the others also tell the bowling hand
enum class CQBModelPlayer_EBowlerType {
    None,
    LegSpin,
    OffSpin,
    Fast,
    Medium,
    LegSpin_RH = 25,
    LegSpin_LH,
    OffSpin_RH,
    OffSpin_LH,
    Fast_RH,
    Fast_LH,
    Medium_RH,
    Medium_LH,
};
enum class CQBModelPlayer_EPlayerTier { Bronze, Silver, Gold, Platinum, Legend, None };
enum class CQBModelPlayer_EPlayerLevel {
    Level1,
    Level2,
    Level3,
    Level4,
    Level5,
    Level6,
    Level7,
    Level8,
    Level9,
    Level10,
    Level11,
    Level12,
    Level13,
    Level14,
    Level15,
};
enum class CQWBowlerType { None, LegSpin, OffSpin, Fast, Medium };
// selects the animation of run-up and release
enum class EBowlingStyle { Default, Style01, Style02, Style03, Style04, Style05, Style06 };
