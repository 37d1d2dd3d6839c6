// Cards of the two who bat, and the clock for cards at telling moments.
#pragma once
#include "foundation/Singletons.h"
#include "foundation/VQ_UIPage.h"

class CUIPage;
class Label;
class Picture;
struct Sprite;

class CGameEntryPage : public VQ_UIPage {
public:
    Ref<Label> StrikerFname, StrikerBattingHand, StrikerOverAll, NonStrikerFname, NonStrikerBattingHand, NonStrikerOverAll;
    Ref<Picture> StrikerTeamFlag, m_StrikerSilloute, m_StrikerBatIcon, AirPlaneStrikerImage, StrikerImage;
    Ref<Picture> NonStrikerTeamFlag, m_NonStrikerSilloute, m_NonStrikerBatIcon, AirPlaneNonStrikerImage, NonStrikerImage;
    std::shared_ptr<const Sprite> m_RightHandedSilloute, m_LeftHandedSilloute;
    // Of their careers; whoever shows the page fills them.
    Ref<Label> m_SrikerTotalMatches, m_StrikerTotalRuns, m_StrikerFiftyPlusCount, m_StrikerStrikeRate;
    Ref<Label> m_NonSrikerTotalMatches, m_NonStrikerTotalRuns, m_NonStrikerFiftyPlusCount, m_NonStrikerStrikeRate;

    void Init() override;
    void SetSilloutSprite(const Ref<Picture>& picture, bool isRightHanded) const;
    static std::string Name(std::string_view name); // "A <b>B</b> "

private:
    static Task<> Fill(Ref<CGameEntryPage> page);
};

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
    int m_IdleTime = 6; // seconds
    float m_CardShowTime = 3.5f, m_duration = 0.8f;
    bool m_IsHideAnimatioCalled = false, batsmanEntryStateforCards = false;

    void Initialize() { SetConditionAtWhichStatsCardsShown(Condition::NONE); }
    Condition ConditionAtWhichStatsCardsShown() const { return m_ConditionAtWhichStatsCardsShown; }
    void SetConditionAtWhichStatsCardsShown(Condition condition); // acts at once
    void SetPageVariables();
    void FillCardData(int firstPlayer, int secondPlayer = -1);
    virtual void FillDatainCard(Ref<SceneObject>, Ref<CUIPage>, int) {} // for whoever has cards to show
    virtual void RemovePage() {}
    void HideAnimation() { batsmanEntryStateforCards = false; }
    void CheckBatsmanIsIdleOrBowler(bool batsman);
    void StopCouroutineForIdleState(bool IsBatsman);

private:
    Routine OnstrikeBatsmanIsIdle();
    Routine OnStrikerBowlerIsIdle();
    Routine WaitTillCardIsShown();
    Condition m_ConditionAtWhichStatsCardsShown = Condition::NONE;
    RoutineHandle BatsmanWatch, BowlerWatch, Card;
};
