// Decides when a card with a player's statistics is shown, for example when a batsman comes in.
#pragma once
#include "foundation/Singletons.h"

class CUIPage;

class CPlayerStatsOnCardAtActionOrIdle : public MBSingleton<CPlayerStatsOnCardAtActionOrIdle> {
public:
    enum class EConditionAtWhichStatsCardsShown {
        NONE,
        OPENING_BATSMAN_ENTRY,
        NEXT_BATSMAN_ENTRY,
        BATSMAN_EXIT,
        FIELDER_TAKES_CATCH,
        BATSMAN_IDLE_ALERT_STATE,
        BOWLER_IDLE_ALERT_STATE
    };
    using Condition = EConditionAtWhichStatsCardsShown;
    Ref<SceneObject> m_Card1, m_Card2;
    Ref<CUIPage> m_Card1Page, m_Card2Page;
    int m_IdleTime = 6; // seconds without action until a card is shown
    float m_CardShowTime = 3.5f, m_duration = 0.8f;
    bool m_IsHideAnimatioCalled = false, batsmanEntryStateforCards = false;

    void Initialize() { SetConditionAtWhichStatsCardsShown(Condition::NONE); }
    Condition ConditionAtWhichStatsCardsShown() const { return m_ConditionAtWhichStatsCardsShown; }
    void SetConditionAtWhichStatsCardsShown(Condition condition); // also shows the cards of this condition at once
    void SetPageVariables();
    void FillCardData(int firstPlayer, int secondPlayer = -1);
    virtual void FillDatainCard(Ref<SceneObject>, Ref<CUIPage>, int) {} // empty, because no class fills in the cards any more
    virtual void RemovePage() {}
    void HideAnimation() { batsmanEntryStateforCards = false; }
    void CheckBatsmanIsIdleOrBowler(bool batsman);
    void StopCouroutineForIdleState(bool IsBatsman);

private:
    Routine OnstrikeBatsmanIsIdle();
    Routine OnStrikerBowlerIsIdle();
    Routine WaitTillCardIsShown();
    Condition m_ConditionAtWhichStatsCardsShown = Condition::NONE;
    RoutineHandle BatsmanIdleCardRoutine, BowlerIdleCardRoutine, HideCardRoutine;
};
