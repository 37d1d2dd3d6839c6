#include "scoring/ScoringEnums.h"

#include "platform/core/Describe.h"

DESCRIBE_ENUM(EAutoPlayType, Overs_5, Inning, Day)
DESCRIBE_ENUM(EReplayFor, NONE, STUMPING, BOWLED, CATCHOUT, BOUNDARY, RUNOUT, LBW)
DESCRIBE_ENUM(CBallDataVO_eBallBoundryType, none, six, four)
