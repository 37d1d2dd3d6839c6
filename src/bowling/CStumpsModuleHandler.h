#pragma once
#include "match/CBaseModuleHandler.h"

class CStumpsModuleHandler : public CBaseModuleHandler {};
