#pragma once
#include "match/CBaseModuleHandler.h"

class CMultiplayerClientModuleHandler : public CBaseModuleHandler {};
