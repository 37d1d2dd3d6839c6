#pragma once

struct CCoachBuff { // what the coach of an event adds to a side, for an innings
    static inline bool IsAvailable = true;
    static inline int BattingBuff = 0, BowlingBuff = 0;
    static void Reset();
};
