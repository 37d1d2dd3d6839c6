/*
 * Shows the statistics of one or two players for a few seconds when a condition is set. Setting a
 * condition picks the players from the current game at once, hands their ids to the cards and
 * starts a countdown, after which the page's removal is called and the condition goes back to
 * NONE. The two idle checks reach the same path later: they wait, test whether the player is still
 * idle and only then set their condition.
 */
#include "older/CPlayerStatsOnCardAtActionOrIdle.h"
#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "foundation/CUIPage.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"

void CPlayerStatsOnCardAtActionOrIdle::SetConditionAtWhichStatsCardsShown(Condition condition) {
    m_ConditionAtWhichStatsCardsShown = condition;
    SetPageVariables();
}
void CPlayerStatsOnCardAtActionOrIdle::SetPageVariables() {
    // Without a game state machine both batsmen stay empty, so NONE can be set before a match
    // exists.
    const auto striker = CGameFSM::S_FSM ? CGameFSM::S_FSM->GetStriker() : Ref<CBatsman>();
    const auto nonStriker = CGameFSM::S_FSM ? CGameFSM::S_FSM->GetNonStriker() : Ref<CBatsman>();
    const auto show = [this](const Ref<CBatsman>& who, const Ref<CBatsman>& other = {}) {
        // An empty `who` shows nothing. A missing partner becomes -1, which `FillCardData` takes
        // as no second card.
        if (who) FillCardData(who->QBPlayer()->m_iID, other ? other->QBPlayer()->m_iID : -1);
    };
    switch (m_ConditionAtWhichStatsCardsShown) {
    case Condition::NONE: m_IsHideAnimatioCalled = false; return;
    case Condition::OPENING_BATSMAN_ENTRY: show(striker, nonStriker); break;
    case Condition::NEXT_BATSMAN_ENTRY: show(striker && striker->m_IsBatsmanOut ? striker : nonStriker); break;
    case Condition::BATSMAN_EXIT:
        // If both are out, the striker's card is shown; if neither is, the empty reference shows
        // none.
        show(striker && striker->m_IsBatsmanOut         ? striker
             : nonStriker && nonStriker->m_IsBatsmanOut ? nonStriker
                                                        : Ref<CBatsman>());
        break;
    case Condition::BATSMAN_IDLE_ALERT_STATE: show(striker); break;
    case Condition::BOWLER_IDLE_ALERT_STATE:
        if (const auto bowler = CGameModuleHandler::Instance()->BowlingModuleHandler()->Bowler())
            FillCardData(bowler->QBPlayer()->m_iID);
        break;
    // FIELDER_TAKES_CATCH ends up here and shows no card.
    default: return;
    }
    batsmanEntryStateforCards = false;
}
void CPlayerStatsOnCardAtActionOrIdle::FillCardData(int firstPlayer, int secondPlayer) {
    DebugUtils::Log("Opening Batsman Entry");
    FillDatainCard(m_Card1, m_Card1Page, firstPlayer);
    if (secondPlayer >= 0) FillDatainCard(m_Card2, m_Card2Page, secondPlayer);
    HideCardRoutine = Run(WaitTillCardIsShown());
}
Routine CPlayerStatsOnCardAtActionOrIdle::WaitTillCardIsShown() {
    // With the default show time this waits 3.5 + 1 + 0.5 = 5 seconds.
    co_await Seconds(m_CardShowTime + 1 + 0.5f);
    RemovePage();
    // NONE returns before `FillCardData`, so this reset does not start another countdown.
    SetConditionAtWhichStatsCardsShown(Condition::NONE);
}
// Batsman and bowler have separate handles, so one wait can be stopped while the other goes on.
void CPlayerStatsOnCardAtActionOrIdle::CheckBatsmanIsIdleOrBowler(bool batsman) {
    (batsman ? BatsmanIdleCardRoutine : BowlerIdleCardRoutine) = Run(batsman ? OnstrikeBatsmanIsIdle() : OnStrikerBowlerIsIdle());
}
void CPlayerStatsOnCardAtActionOrIdle::StopCouroutineForIdleState(bool IsBatsman) {
    Stop(IsBatsman ? BatsmanIdleCardRoutine : BowlerIdleCardRoutine);
}
Routine CPlayerStatsOnCardAtActionOrIdle::OnstrikeBatsmanIsIdle() {
    co_await Seconds(static_cast<float>(m_IdleTime));
    // Fetched after the wait, so the batsman who is on strike by then counts. He is idle if his
    // running status is the enum's zero value.
    const auto striker = CGameFSM::S_FSM->GetStriker();
    if (striker && striker->ERunningStatus == CBatsman::m_eRunningStatus{})
        SetConditionAtWhichStatsCardsShown(Condition::BATSMAN_IDLE_ALERT_STATE);
}
Routine CPlayerStatsOnCardAtActionOrIdle::OnStrikerBowlerIsIdle() {
    co_await Seconds(static_cast<float>(m_IdleTime));
    const auto bowling = CBowlingFSM::Instance();
    if (bowling && bowling->m_currentState &&
        bowling->m_currentState->m_stateEvent == CBowlingState_EStateEvents::BowlingIdleState)
        SetConditionAtWhichStatsCardsShown(Condition::BOWLER_IDLE_ALERT_STATE);
}

DESCRIBE(CPlayerStatsOnCardAtActionOrIdle, m_Card1, m_Card2, m_Card1Page, m_Card2Page, m_IdleTime, m_CardShowTime, m_duration)
