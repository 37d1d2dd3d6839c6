#pragma once

enum class EAutoPlayType { Overs_5, Inning, Day };
enum class EReplayFor { NONE, STUMPING, BOWLED, CATCHOUT, BOUNDARY, RUNOUT, LBW };
enum class CBallDataVO_eBallBoundryType { none, six, four };
