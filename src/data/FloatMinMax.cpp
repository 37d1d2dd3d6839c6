#include "data/FloatMinMax.h"

#include "platform/core/Describe.h"

DESCRIBE(FloatMinMax, Min, Max)
DESCRIBE(IntMinMax, Min, Max)
