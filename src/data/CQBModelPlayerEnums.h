// What a player is and how good.
#pragma once

enum class CQBModelPlayer_EPlayerType { Batsman, Bowler, AllRounder, WicketKeeper, Fielder, None };
enum class CQBModelPlayer_EBowlerType { // records hold the first five; players in use know the hand as well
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
enum class EBowlingStyle { Default, Style01, Style02, Style03, Style04, Style05, Style06 }; // which run-up and action
