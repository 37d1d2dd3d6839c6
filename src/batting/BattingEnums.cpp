#include "batting/BattingEnums.h"

#include "platform/core/Describe.h"

DESCRIBE_ENUM(BattingControlType, Touch, D_Pad)
DESCRIBE_ENUM(BatsmenInputEnum, None, Run, CancelRun, Dive)
DESCRIBE(BatsmenInput, action, time)
DESCRIBE(CHitRegionInUse_ShotData, type, pyramidTime)
