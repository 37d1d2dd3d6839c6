#pragma once
#include "match/CBaseModuleHandler.h"

class CGameAssistModuleHandler : public CBaseModuleHandler { // the coach who gives hints during a match
public:
    void Initialize() override { m_eModuleHandler = EModuleHandler::GameAssistModule; }
};
