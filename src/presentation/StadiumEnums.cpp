#include "presentation/StadiumEnums.h"

#include "platform/core/Describe.h"

DESCRIBE_ENUM(DayMode, Morning, Afternoon, Evening, Night)
DESCRIBE_ENUM(PitchType, None, Hard, Dusty, Green)
DESCRIBE_ENUM(OutfieldType, None, Dry, Wet)
