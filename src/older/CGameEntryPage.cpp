#include "older/CGameEntryPage.h"
#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "foundation/CUIPage.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

using MatchPages::Write;
namespace S = CGameSettings;

void CGameEntryPage::Init() {
    VQ_UIPage::Init();
    Fill(this);
}
void CGameEntryPage::SetSilloutSprite(const Ref<Picture>& picture, bool isRightHanded) const {
    if (picture) picture->Shown = isRightHanded ? m_RightHandedSilloute : m_LeftHandedSilloute;
}
std::string CGameEntryPage::Name(std::string_view name) {
    const auto parts = CUtilities::GetPlayerFullName(name);
    if (parts.size() == 1) return "<b>" + parts[0] + "</b>";
    std::string text;
    for (const auto& part : parts) text += text.empty() ? part + " " : "<b>" + part + "</b> ";
    return text;
}
Task<> CGameEntryPage::Fill(Ref<CGameEntryPage> page) {
    const int team = S::IsPlayerBatting ? S::UserTeamID() : S::OppoTeamID();
    co_await S::GetPlayerCardsFromServer(team);
    const struct {
        Ref<CBatsman> Who;
        Ref<Label> CGameEntryPage::*Name, CGameEntryPage::*Hand, CGameEntryPage::*Level;
        Ref<Picture> CGameEntryPage::*Flag, CGameEntryPage::*Figure, CGameEntryPage::*Bat, CGameEntryPage::*Plane;
        float Right, Left; // how the bat lies
    } batsmen[] = {{CGameFSM::S_FSM->GetStriker(), &CGameEntryPage::StrikerFname, &CGameEntryPage::StrikerBattingHand,
                    &CGameEntryPage::StrikerOverAll, &CGameEntryPage::StrikerTeamFlag, &CGameEntryPage::m_StrikerSilloute,
                    &CGameEntryPage::m_StrikerBatIcon, &CGameEntryPage::AirPlaneStrikerImage, 0, 90},
                   {CGameFSM::S_FSM->GetNonStriker(), &CGameEntryPage::NonStrikerFname, &CGameEntryPage::NonStrikerBattingHand,
                    &CGameEntryPage::NonStrikerOverAll, &CGameEntryPage::NonStrikerTeamFlag,
                    &CGameEntryPage::m_NonStrikerSilloute, &CGameEntryPage::m_NonStrikerBatIcon,
                    &CGameEntryPage::AirPlaneNonStrikerImage, -90, 0}};
    for (const auto& batsman : batsmen) {
        if (!page || !batsman.Who || !batsman.Who->QBPlayer()) co_return;
        auto& cards = *page;
        const auto player = batsman.Who->QBPlayer();
        const bool isRight = player->PlayerModelDetail->BattingHand == CPlayerModel::EPlayerHandness::Right;
        Write(cards.*batsman.Name, Name(player->m_strPlayerName));
        Write(cards.*batsman.Hand, isRight ? "RIGHT HAND BATTER" : "LEFT HAND BATTER");
        MatchPages::ShowFlag(cards.*batsman.Flag, team);
        cards.SetSilloutSprite(cards.*batsman.Figure, isRight);
        if (const auto& bat = cards.*batsman.Bat)
            bat->Object().SetLocalRotation(FromEuler({0, 0, isRight ? batsman.Right : batsman.Left}));
        if (const auto& plane = cards.*batsman.Plane) plane->Object().SetActive(false);
        const float level = co_await S::GetPlayerBattingCurrentLevel(player->m_iID);
        if (page) Write((*page).*batsman.Level, static_cast<int>(Round(level)));
    }
}

void CPlayerStatsOnCardAtActionOrIdle::SetConditionAtWhichStatsCardsShown(Condition condition) {
    m_ConditionAtWhichStatsCardsShown = condition;
    SetPageVariables();
}
void CPlayerStatsOnCardAtActionOrIdle::SetPageVariables() {
    const auto striker = CGameFSM::S_FSM ? CGameFSM::S_FSM->GetStriker() : Ref<CBatsman>();
    const auto nonStriker = CGameFSM::S_FSM ? CGameFSM::S_FSM->GetNonStriker() : Ref<CBatsman>();
    const auto show = [this](const Ref<CBatsman>& who, const Ref<CBatsman>& other = {}) {
        if (who) FillCardData(who->QBPlayer()->m_iID, other ? other->QBPlayer()->m_iID : -1);
    };
    switch (m_ConditionAtWhichStatsCardsShown) {
    case Condition::NONE: m_IsHideAnimatioCalled = false; return;
    case Condition::OPENING_BATSMAN_ENTRY: show(striker, nonStriker); break;
    case Condition::NEXT_BATSMAN_ENTRY: show(striker && striker->m_IsBatsmanOut ? striker : nonStriker); break;
    case Condition::BATSMAN_EXIT:
        show(striker && striker->m_IsBatsmanOut         ? striker
             : nonStriker && nonStriker->m_IsBatsmanOut ? nonStriker
                                                        : Ref<CBatsman>());
        break;
    case Condition::BATSMAN_IDLE_ALERT_STATE: show(striker); break;
    case Condition::BOWLER_IDLE_ALERT_STATE:
        if (const auto bowler = CGameModuleHandler::Instance()->BowlingModuleHandler()->Bowler())
            FillCardData(bowler->QBPlayer()->m_iID);
        break;
    default: return;
    }
    batsmanEntryStateforCards = false;
}
void CPlayerStatsOnCardAtActionOrIdle::FillCardData(int firstPlayer, int secondPlayer) {
    DebugUtils::Log("Opening Batsman Entry");
    FillDatainCard(m_Card1, m_Card1Page, firstPlayer);
    if (secondPlayer >= 0) FillDatainCard(m_Card2, m_Card2Page, secondPlayer);
    Card = Run(WaitTillCardIsShown());
}
Routine CPlayerStatsOnCardAtActionOrIdle::WaitTillCardIsShown() {
    co_await Seconds(m_CardShowTime + 1 + 0.5f);
    RemovePage();
    SetConditionAtWhichStatsCardsShown(Condition::NONE);
}
void CPlayerStatsOnCardAtActionOrIdle::CheckBatsmanIsIdleOrBowler(bool batsman) {
    (batsman ? BatsmanWatch : BowlerWatch) = Run(batsman ? OnstrikeBatsmanIsIdle() : OnStrikerBowlerIsIdle());
}
void CPlayerStatsOnCardAtActionOrIdle::StopCouroutineForIdleState(bool IsBatsman) {
    Stop(IsBatsman ? BatsmanWatch : BowlerWatch);
}
Routine CPlayerStatsOnCardAtActionOrIdle::OnstrikeBatsmanIsIdle() {
    co_await Seconds(static_cast<float>(m_IdleTime));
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

DESCRIBE(CGameEntryPage, StrikerFname, StrikerBattingHand, StrikerOverAll, NonStrikerFname, NonStrikerBattingHand,
         NonStrikerOverAll, StrikerTeamFlag, m_StrikerSilloute, m_StrikerBatIcon, AirPlaneStrikerImage, StrikerImage,
         NonStrikerTeamFlag, m_NonStrikerSilloute, m_NonStrikerBatIcon, AirPlaneNonStrikerImage, NonStrikerImage,
         m_RightHandedSilloute, m_LeftHandedSilloute, m_SrikerTotalMatches, m_StrikerTotalRuns, m_StrikerFiftyPlusCount,
         m_StrikerStrikeRate, m_NonSrikerTotalMatches, m_NonStrikerTotalRuns, m_NonStrikerFiftyPlusCount, m_NonStrikerStrikeRate)
DESCRIBE(CPlayerStatsOnCardAtActionOrIdle, m_Card1, m_Card2, m_Card1Page, m_Card2Page, m_IdleTime, m_CardShowTime, m_duration)
