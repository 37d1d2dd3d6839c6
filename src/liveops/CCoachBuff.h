#pragma once

class CCoachBuff { // what the coach of an event adds to a side: once an innings, for gold
public:
    static bool IsCoachAvailable() { return _isCoachAvail; }
    static int GetGoldCost(int replays) { return 50 + 50 * replays; } // of the batting buff
    static int GetGoldCostBalling(int replays) { return 40 + 40 * replays; }
    static void SetBuffBoughtBatting(bool isBought); // these two use him up
    static bool IsBuffBoughtBatting() { return BuffBatting; }
    static void SetBuffBoughtBowling(bool isBought);
    static bool IsBuffBoughtBowling() { return BuffBowling; }
    static void Reset();

private:
    static inline bool _isCoachAvail = true, BuffBatting = false, BuffBowling = false;
};
