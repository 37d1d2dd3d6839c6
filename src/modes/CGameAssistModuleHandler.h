#pragma once
#include "match/CBaseModuleHandler.h"

class CGameAssistModuleHandler : public CBaseModuleHandler { // the coach who gives hints during a match
public:
    enum class AssistAnalytics { // where his help was switched
        AssistAnalytics_Toggle_From_GameScreen,
        AssistAnalytics_Toggle_From_Settings,
        AssistAnalytics_Toggle_From_CoachPrompt
    };
    void Initialize() override { m_eModuleHandler = EModuleHandler::GameAssistModule; }
    void LogBattingAssistToggleEvent(AssistAnalytics source, bool from, bool to);
};
