#pragma once

// A bonus for batting or for bowling that the user can buy from the coach for gold during an event, once in each innings. No page
// sells it yet.
class CCoachBuff {
public:
    static bool IsCoachAvailable() { return _isCoachAvail; }
    // Prices of the batting and of the bowling bonus. They rise with every replay of the match.
    static int GetGoldCost(int replays) { return 50 + 50 * replays; }
    static int GetGoldCostBalling(int replays) { return 40 + 40 * replays; }
    // After buying either bonus, the coach is not available until the next innings.
    static void SetBuffBoughtBatting(bool isBought);
    static bool IsBuffBoughtBatting() { return IsBattingBonusBought; }
    static void SetBuffBoughtBowling(bool isBought);
    static bool IsBuffBoughtBowling() { return IsBowlingBonusBought; }
    static void Reset();

private:
    static inline bool _isCoachAvail = true, IsBattingBonusBought = false, IsBowlingBonusBought = false;
};
