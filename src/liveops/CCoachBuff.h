#pragma once

struct CCoachBuff { // what the coach of an event adds to a side, for an innings
    static void Reset() { NOT_BUILT(); }
};
