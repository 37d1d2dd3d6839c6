#pragma once
#include "match/CBaseModuleHandler.h"

enum class CGameAssistState_StateEvents {
    AssistNone,
    AssistBowlerRunUpState,
    AssistBattingTimingState,
    AssistShotHitState,
    AssistShotMissState,
    AssistShotNotAttemptedState,
    AssistReminderState,
    AssistIntroDisplayState
};

class CGameAssistModuleHandler : public CBaseModuleHandler { // the coach who gives hints during a match
public:
    enum class AssistAnalytics { // where his help was switched
        AssistAnalytics_Toggle_From_GameScreen,
        AssistAnalytics_Toggle_From_Settings,
        AssistAnalytics_Toggle_From_CoachPrompt
    };
    void Initialize() override { m_eModuleHandler = EModuleHandler::GameAssistModule; }
    void ChangeStateTo(CGameAssistState_StateEvents a_event);
    void ShowAssistGuidePopups();
    bool CanAssist() const; // in a quick match, while the player bats and wants it
    static void LogBattingAssistToggleEvent(AssistAnalytics source, bool from, bool to);
    static void LogBattingAssistToggleAutoOffEvent(AssistAnalytics source, bool from, bool to);
};
