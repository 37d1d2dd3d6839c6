#include "liveops/LiveScenarios.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Progress.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/NumberAndNoun.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/CQPLMatchData.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "platform/accounts/Records.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"

using MatchPages::Show, MatchPages::WriteText;

namespace {
std::string OverTitle(int over) {
    if (over > 40) return over == 41 ? "1st - Super Over" : "2nd - Super Over";
    if (over > 20) over -= 20;
    const bool isTeen = over >= 11 && over <= 13;
    const char* ending = isTeen ? "th" : over % 10 == 1 ? "st" : over % 10 == 2 ? "nd" : over % 10 == 3 ? "rd" : "th";
    return std::to_string(over) + ending + " Over";
}
} // namespace

// --- Reading the overs

void CLiveScenarioMatchData::SetData() {
    m_lstOfMatchData.clear();
    const auto& fields = TypeOf<CLiveScenarioMatchData>().Fields;
    for (int number = 1; number <= totalOvers; ++number) {
        const std::string name = "overs_" + std::to_string(number);
        const auto slot = std::ranges::find(fields, name, &ReflectedFieldInfo::Name);
        if (slot == fields.end()) return; // there are no members for further overs
        const auto& text = *static_cast<const std::string*>(slot->GetFieldAddress(this));
        const auto over = text.empty() ? nullptr : CQPLMatchData::Read(text);
        if (!over) continue;
        over->m_overTitle = OverTitle(number);
        over->m_overNumber = name;
        m_lstOfMatchData.push_back(over);
    }
}

// --- The page with all overs

void CLiveScenarios::DeInit() {
    VQ_UIPage::DeInit();
    for (const auto& object : std::exchange(m_lstofGameobject, {}))
        if (object) DestroyNow(object);
}
void CLiveScenarios::SetData() {
    WriteText(m_OpponentTeamText, m_OpponentTeamName);
    MatchPages::ShowFlag(m_OpponentTeamIcon, m_OpponentTeamID);
    for (const auto& strip : Object().InChildren<COverStrip>()) strip->Refresh();
}
void CLiveScenarios::OnLiveScenariosQuickMatchClick() { MenuSounds::PlayClick(); }
void CLiveScenarios::onClickBack() { MenuSounds::PlayClick(); }
bool CLiveScenarios::ispartOfUserTeam(int playerId) {
    const auto sides = CGameFSM::S_FSM->m_TeamData;
    const auto side = sides ? sides->GetTeamByPlayerID(playerId) : nullptr;
    return side && side->ID() == CGameFSM::S_FSM->UserTeamID();
}

// --- The row for one over

void COverStrip::SetCurrentBowlerAndBatsman(const CQPLMatchData& over) {
    CQPLMatchData marked;
    over.FirstInningData.SetCurrentBowlerAndBatsman(marked);
    over.SecondInningData.SetCurrentBowlerAndBatsman(marked);
    const auto take = [](int& own, int id) {
        if (id) own = id;
    };
    take(m_currentStrikerBatsmanID, marked.currentStrikerID);
    take(m_currentNonStrikerBatsmanID, marked.currentNonStrikerID);
    take(m_currentBowlerID, marked.currentBolwerID);
}
void COverStrip::Refresh() {
    const struct {
        int Id;
        const Ref<Label>&First, &Last, &Level, &FullName;
        const Ref<Picture>&PlayerPhoto, &OverseasIcon, &NotOwnedShade;
        const Ref<SceneObject>& Owned;
    } batsmen[]{{m_currentStrikerBatsmanID, m_strikerName, m_strikerSurname, m_strikerOverAll, m_strikerFullName, m_strikerPic,
                 m_strikerFlight, m_strikerFade, m_strikerOwned},
                {m_currentNonStrikerBatsmanID, m_NonstrikerName, m_NonstrikerSurname, m_NonstrikerOverAll, m_NonstrikerFullName,
                 m_NonstrikerPic, m_NonstrikerFlight, m_NonstrikerFade, m_NonstrikerOwned}};
    const auto missing = FindUnownedPlayers();
    for (const auto& who : batsmen) {
        const auto player = SquadPages::FindPlayer(who.Id);
        const std::string name = SquadPages::NameOf(who.Id);
        const bool isMissing = std::ranges::find(missing, who.Id) != missing.end();
        SquadPages::WriteName(who.First, who.Last, name);
        WriteText(who.FullName, name);
        WriteText(who.Level, player ? std::to_string(player->CurrentBattingLevel()) : "");
        SquadPages::ShowPhoto(who.PlayerPhoto, who.Id);
        if (who.OverseasIcon) who.OverseasIcon->Object().SetActive(CGameFSM::S_FSM->IsPlayerOverSeas(who.Id));
        if (who.NotOwnedShade) who.NotOwnedShade->Object().SetActive(isMissing);
        Show(who.Owned, ispartOfUserTeam(who.Id) && !isMissing);
    }
    WriteText(m_scenarioText, ispartOfUserTeam(m_currentStrikerBatsmanID) ? "YOU BAT" : "YOU BOWL");
    if (matchdata) {
        const CInningData& left = matchdata->MatchData;
        WriteText(m_overText, matchdata->m_overTitle);
        WriteText(m_overDesription, NumberAndNoun(left.totalRunsRemaining, "run") + " from " +
                                        NumberAndNoun(left.totalBallsRemaining, "ball") + ", " +
                                        NumberAndNoun(left.totalWicketsRemaining, "wicket") + " in hand");
    }
    WriteText(m_PlayersNeeded, missing.empty() ? "" : NumberAndNoun(static_cast<int>(missing.size()), "PLAYER"));
    WriteText(StoreButtonText, std::to_string(TotalCost));
    Show(StoreButton, !missing.empty());
}
void COverStrip::OnPlayButtonClick() { MenuSounds::PlayClick(); }
void COverStrip::OnAdButtonClick() { MenuSounds::PlayClick(); }
void COverStrip::OnStoreButtonClick() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeToStore();
}

std::vector<int> COverStrip::FindUnownedPlayers() const {
    std::vector<int> players;
    for (const int id : {m_currentStrikerBatsmanID, m_currentNonStrikerBatsmanID, m_currentBowlerID})
        if (ispartOfUserTeam(id) && !CGameSettings::GetPlayerOwn(id)) players.push_back(id);
    return players;
}
void COverStrip::onClickBuy() {
    if (CGameSettings::GetUserCurrency() < TotalCost)
        return VQ_UIManager::Instance()->ShowPage(VQ_UIPage_EUIPageId::INSUFFICIENT_COINS);
    const auto players = FindUnownedPlayers();
    if (players.empty()) return;
    std::map<std::string, std::string> bought;
    for (const int id : players) bought[std::to_string(id) + "_Owned"] = "True";
    const auto paid = [self = Ref<COverStrip>(this), players](bool isPaid) {
        if (isPaid) std::ranges::for_each(players, EventCallForSwrve);
        if (self && self->m_parentPage) self->m_parentPage->SetData();
    };
    CGameSettings::DeductUserCurrency(TotalCost, paid, bought);
}
void COverStrip::EventCallForSwrve(int playerId) {
    CGameSettings::SetPlayerOwn(playerId, true);
    for (int slot = 0; slot < 8; ++slot)
        if (Preferences::Get("StorePlayerId" + std::to_string(slot), 0) == playerId)
            Preferences::Set("StorePlayerBought" + std::to_string(slot), 1);
    SquadPages::ShowFloatingText("PURCHASED SUCCESSFULLY");
}

DESCRIBE(CLiveScenarioMatchData, matchID, totalOvers, overs_1, overs_2, overs_3, overs_4, overs_5, overs_6, overs_7, overs_8,
         overs_9, overs_10, overs_11, overs_12, overs_13, overs_14, overs_15, overs_16, overs_17, overs_18, overs_19, overs_20,
         overs_21, overs_22, overs_23, overs_24, overs_25, overs_26, overs_27, overs_28, overs_29, overs_30, overs_31, overs_32,
         overs_33, overs_34, overs_35, overs_36, overs_37, overs_38, overs_39, overs_40, overs_41, overs_42, lastOver)
DESCRIBE(CLiveScenarios, m_PageId, m_Content, m_Innigstrips, m_OverStrips, m_eventdata, m_OpponentTeamID, m_OpponentTeamName,
         m_OpponentTeamText, m_OpponentTeamIcon, m_Currency, scenarioMatchDate, m_FreePlayerGamobject, m_FreePlayerText)
DESCRIBE_ACTIONS(CLiveScenarios, OnLiveScenariosQuickMatchClick, onClickBack)
DESCRIBE(COverStrip, m_scenarioText, m_overText, m_overDesription, m_PlayerReqDesription, m_PlayersNeeded, StoreButtonText, json,
         PlayButton, StoreButton, AdButton, m_player1, m_player2, m_toggleCompleted, m_strikerName, m_strikerSurname,
         m_strikerOverAll, m_strikerFullName, m_NonstrikerName, m_NonstrikerSurname, m_NonstrikerOverAll, m_NonstrikerFullName,
         m_strikerPic, m_strikerFlight, m_strikerFade, m_NonstrikerPic, m_NonstrikerFlight, m_NonstrikerFade, m_strikerOwned,
         m_NonstrikerOwned, TotalCost, m_parentPage)
DESCRIBE_ACTIONS(COverStrip, OnPlayButtonClick, OnAdButtonClick, OnStoreButtonClick, onClickBuy)
DESCRIBE_PAGE_STATE(LiveScenarioState, LIVE_SCENARIO_STATE, LIVE_SCENARIO)
