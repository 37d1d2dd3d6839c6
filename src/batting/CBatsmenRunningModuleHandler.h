#pragma once
#include "match/CBaseModuleHandler.h"

class CBatsmenRunningModuleHandler : public CBaseModuleHandler {}; // runs between the wickets
