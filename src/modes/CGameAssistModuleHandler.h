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

class CGameAssistModuleHandler : public CBaseModuleHandler { // the coach who gives hints during a match
public:
    enum class AssistAnalytics { // where his help was switched
        AssistAnalytics_Toggle_From_GameScreen,
        AssistAnalytics_Toggle_From_Settings,
        AssistAnalytics_Toggle_From_CoachPrompt
    };
    Ref<CGameAssistFSM> m_GameAssistFSM;

    void Initialize() override;
    void OnStart() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    void OnStop() override;
    void RevokeAllInvokes() override;
    void ChangeStateTo(CGameAssistState_StateEvents a_event);
    void ShowAssistGuidePopups(); // as play starts: he introduces himself, or asks whether he is still wanted
    bool IsSpeaking() const;      // meanwhile time stands still
    static bool HasShownBowlingIntro();
    static void SetHasShownBowlingIntro(bool shown);
    bool CanAssist() const;  // in a quick match, while the player bats and wants it
    bool IsIntroDue() const; // has he not told everything yet, in the match for it?
    static void LogBattingAssistToggleEvent(AssistAnalytics source, bool from, bool to);
    static void LogBattingAssistToggleAutoOffEvent(AssistAnalytics source, bool from, bool to);

private:
    bool IsBowlingIntroDue() const;
};
