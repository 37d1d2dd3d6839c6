// The blackboard's enums by themselves, for who needs both parts.
#pragma once
#include "data/BallEnums.h"
#include "foundation/ModeEnums.h"
