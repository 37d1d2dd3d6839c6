#pragma once
#include "match/CBaseModuleHandler.h"

class CUmpireModuleHandler : public CBaseModuleHandler {};
