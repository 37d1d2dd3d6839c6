#pragma once
#include "match/CBaseModuleHandler.h"

class CGameAssistFSM;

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

class CGameAssistModuleHandler : public CBaseModuleHandler { // the coach, who gives hints during a match
public:
    enum class AssistAnalytics { // where the user has switched the coach's help on or off
        AssistAnalytics_Toggle_From_GameScreen,
        AssistAnalytics_Toggle_From_Settings,
        AssistAnalytics_Toggle_From_CoachPrompt
    };
    Ref<CGameAssistFSM> m_GameAssistFSM;
    // how many matches the user had finished when he last asked the coach to stay
    static constexpr const char* LastReminderAnsweredKey = "CoachAskedToStayAt";

    void Initialize() override;
    void OnStart() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    void ChangeStateTo(CGameAssistState_StateEvents a_event);
    void ShowAssistGuidePopups();  // at the start of play: the coach introduces himself, or asks whether his help is still wanted
    bool IsShowingMessage() const; // a page of the coach is open, and the game is paused
    static bool HasShownBowlingIntro();
    static void SetHasShownBowlingIntro(bool shown);
    bool CanAssist() const;       // true while the user bats with the coach switched on, except in replays and in the tutorial
    bool IsCoachIntroDue() const; // the coach introduces himself in this match, and some of his hints have not been shown
    static void LogBattingAssistToggleEvent(AssistAnalytics source, bool from, bool to);
    static void LogBattingAssistToggleAutoOffEvent(AssistAnalytics source, bool from, bool to);

private:
    bool IsBowlingIntroDue() const;
};
