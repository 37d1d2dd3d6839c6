#include "bowling/BowlingEnums.h"

#include "platform/core/Describe.h"

DESCRIBE_ENUM(BowlingControlType, Touch_BowlingPitch, Touch_MiniPitch, D_Pad)
DESCRIBE_ENUM(BowlingPrecisionRegion, Cancel, Early, Perfect, Late, NoBall, None)
DESCRIBE_ENUM(EBowlingSpeed, Thunder_Bolt, Lightning_Fast, Fast, Medium_Fast, Slow)
DESCRIBE_ENUM(CBowlingData_EBowlingSide, OverTheWicket, RoundTheWicket)
