// Includes all enums of `CGameSettings`: those about a ball and those about game modes
#pragma once
#include "data/BallEnums.h"
#include "foundation/ModeEnums.h"
