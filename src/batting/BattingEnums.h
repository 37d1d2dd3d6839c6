// Small types of the batting side that others hold without knowing its classes.
#pragma once
#include "data/CGameSettingsEnums.h"

enum class BattingControlType { Touch, D_Pad };
enum class BatsmenInputEnum { None, Run, CancelRun, Dive };

struct BatsmenInput { // a running input and its time on the running clock
    BatsmenInputEnum action = BatsmenInputEnum::None;
    float time = 0;
};

struct CHitRegionInUse_ShotData {
    CGameSettings_BattingShotTimingRegion type = CGameSettings_BattingShotTimingRegion::None;
    float pyramidTime = 0; // 1 is perfect
};
