/*
 * Prepares a world cup match: shows both teams with their ratings, lets the user swap sides and
 * choose the overs, and starts the game. InitData must run first, as it stores the match that
 * swapping and starting read. Changes of side go through ShowTeams, which draws names and pictures
 * at once and fills in the ratings when they have loaded. Play and the end of an advert meet in
 * OnPlayAudioAfterAdComplete, where clickPlay decides whether StartGame may run.
 */
#include "tournaments/WorldCup2023TeamSelectionPanel.h"

#include "data/CGameSettings_Progress.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "data/DataManager.h"
#include "data/QWTeamData.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "match_screens/MatchPages.h"
#include "menus/CTeamSelection_UIPage.h"
#include "menus/FigurePicture.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "presentation/MenuSounds.h"
#include "services/AnalyticsController.h"
#include "services/IronSourceMediationHelper.h"
#include "tournaments/CWorldCup2023.h"
#include "tournaments/WorldCupRows.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;

void WorldCup2023TeamSelectionPanel::InitData(std::shared_ptr<WorldCup::ScheduleData> match) {
    if (!match) return;
    scheduleData = match;
    // Each match opens with team1 as the user's side, even if the sides were swapped for the
    // previous one.
    m_swapdata = false;
    myTeamID = match->team1;
    oppoTeamId = match->team2;
    // Highlights the number of overs that will be played, not the one that the user chose for the previous match.
    const auto length = std::ranges::find(availabelOversData, static_cast<int>(SO_WorldCup23Data::Shared().GetMaxOvers()));
    // If the number is not among the choices the index is -1, which equals no tab's place, so none
    // is highlighted.
    selectedOverIndex = length == availabelOversData.end() ? -1 : static_cast<int>(length - availabelOversData.begin());
    Object().SetActive(true);
    HighlightSelectedOvers();
    ShowTeams();
    Show(adicon, S::GetAdsRemovalStatus() != "OWN" && Service<Adverts>().IsReady(Advert::Interstitial));
}
void WorldCup2023TeamSelectionPanel::OnEnable() {
    clickPlay = false;
    DebugUtils::Log("On Enable called for WorldCup2023TeamSelectionPanel");
    if (const auto adverts = FindFirstInScenes<IronSourceMediationHelper>())
        AdCompletedListenerId = adverts->OnPlayAudioAfterAdComplete.Add(this, [this] { OnPlayAudioAfterAdComplete(); });
}
void WorldCup2023TeamSelectionPanel::OnDisable() {
    if (const auto adverts = FindFirstInScenes<IronSourceMediationHelper>())
        adverts->OnPlayAudioAfterAdComplete.Remove(AdCompletedListenerId);
}

// --- The two teams

void WorldCup2023TeamSelectionPanel::ShowTeams() {
    ShowTeam(true);
    ShowTeam(false);
    // This task is not awaited, so the names and pictures appear without waiting for the ratings.
    ShowTeamRatings();
}
void WorldCup2023TeamSelectionPanel::ShowTeam(bool isUser) {
    const int id = isUser ? myTeamID : oppoTeamId;
    const auto data = DataManager::Instance();
    const auto team = CQBTeamManagement::FindTeam(id);
    WriteText(isUser ? My_Team_Text : Opponent_Team_Text, team ? CUtilities::ToUpper(team->ScroeBoardName()) : "");
    if (const auto icon = isUser ? My_Team_Image : Opponent_Team_Image) icon->Shown = data->GetTeamIconByID(id);
    if (const auto banner = isUser ? m_MyTeamBanner : m_OpponentTeamBanner) {
        const auto row = std::ranges::find(m_TeamBannersInfo, id, &TeamBannersData::TeamID);
        // A team without an entry gets no picture, which also clears the banner of the team that
        // was on this side before a swap.
        banner->Shown = row == m_TeamBannersInfo.end() ? nullptr : row->TeamBannerImg;
    }
    if (const auto figure = isUser ? m_MyFigure : m_OpponentFigure; figure && team)
        figure->Show(id, MatchPages::KitNameOf(id, isUser ? -1 : myTeamID) + "_2023", false);
}
Task<> WorldCup2023TeamSelectionPanel::ShowTeamRatings() {
    const Ref<WorldCup2023TeamSelectionPanel> self(this);
    // The ids are copied before the first wait, so that each result can be compared with the teams
    // shown when it arrives.
    const int own = myTeamID, other = oppoTeamId;
    const auto user = co_await GetTeamAttribute(own);
    if (!self || self->myTeamID != own) co_return; // the user has swapped the teams while the ratings were loading
    self->SetPlayerTeamAttributes(user.m_OverAll, user.m_Batting, user.m_Bowling, user.m_Fielding);
    const auto opponent = co_await self->GetTeamAttribute(other);
    // Checked again because the second wait gives the user another chance to swap or close the
    // panel. Ratings for team 7 must not be written once team 3 is the opponent; the swap has
    // started a task of its own.
    if (!self || self->oppoTeamId != other) co_return;
    self->SetOpponentTeamAttributes(opponent.m_OverAll, opponent.m_Batting, opponent.m_Bowling, opponent.m_Fielding);
}
Task<TeamAttribute> WorldCup2023TeamSelectionPanel::GetTeamAttribute(int teamId) const {
    // Whether the team counts as the user's is decided at the moment of the call. ShowTeamRatings
    // has confirmed just before the second call that myTeamID is unchanged.
    return RateTeam(teamId, m_TotalPlayerInTeam, teamId == myTeamID);
}
// The first value, the overall rating, is accepted but not shown.
void WorldCup2023TeamSelectionPanel::SetPlayerTeamAttributes(float, float batting, float bowling, float fielding) {
    WriteText(User_TeamBattingLevel_Text, Describing::NumberToText(batting));
    WriteText(User_TeamBowlingLevel_Text, Describing::NumberToText(bowling));
    WriteText(User_TeamFieldingLevel_Text, Describing::NumberToText(fielding));
}
void WorldCup2023TeamSelectionPanel::SetOpponentTeamAttributes(float, float batting, float bowling, float fielding) {
    WriteText(Opponent_TeamBattingLevel_Text, Describing::NumberToText(batting));
    WriteText(Opponent_TeamBowlingLevel_Text, Describing::NumberToText(bowling));
    WriteText(Opponent_TeamFieldingLevel_Text, Describing::NumberToText(fielding));
}
void WorldCup2023TeamSelectionPanel::OnClickSwap() {
    if (!scheduleData) return;
    MenuSounds::PlayClick();
    m_swapdata = !m_swapdata;
    // Both ids are taken from the match instead of being exchanged, so they cannot drift away from
    // m_swapdata.
    myTeamID = m_swapdata ? scheduleData->team2 : scheduleData->team1;
    oppoTeamId = m_swapdata ? scheduleData->team1 : scheduleData->team2;
    ShowTeams();
}

// --- The number of overs

void WorldCup2023TeamSelectionPanel::OnOversTab(Ref<Toggle> tab) {
    // Ignores a tab that is being switched off, which would otherwise select its own number of
    // overs.
    if (tab->Value()) OnClick_Over(tab->Object().SiblingIndex());
}
void WorldCup2023TeamSelectionPanel::OnClick_Over(int index) {
    if (availabelOversData.empty()) return DebugUtils::Log("No Data found for overs list, plz fix it first");
    // A tab's place among its siblings is the index in availabelOversData, so both must keep the
    // same order. With three choices, a fourth tab is limited to index 2.
    selectedOverIndex = std::clamp(index, 0, static_cast<int>(availabelOversData.size()) - 1);
    const int overs = availabelOversData[static_cast<size_t>(selectedOverIndex)];
    // Kept in the shared cup data, from which InitData finds the highlighted choice when the panel
    // opens again.
    SO_WorldCup23Data::Shared().SetMaxOvers(overs);
    HighlightSelectedOvers();
    DebugUtils::Log("Max over Changed : " + std::to_string(overs));
}
void WorldCup2023TeamSelectionPanel::HighlightSelectedOvers() {
    // Without img_OverHighlight the loop runs over an empty list.
    for (const auto& tab : img_OverHighlight ? img_OverHighlight->Children() : std::vector<Ref<SceneObject>>())
        if (const auto toggle = tab->Get<Toggle>()) toggle->SetSilently(tab->SiblingIndex() == selectedOverIndex);
}

// --- Leaving the panel

void WorldCup2023TeamSelectionPanel::OnClick_Back() {
    MenuSounds::PlayClick();
    Object().SetActive(false);
}
void WorldCup2023TeamSelectionPanel::OnClick_Play() {
    if (clickPlay) return; // a second tap must not start a second match
    MenuSounds::PlayClick();
    // Must be set before the call below, which starts nothing while clickPlay is false.
    clickPlay = true;
    OnPlayAudioAfterAdComplete();
}
void WorldCup2023TeamSelectionPanel::OnPlayAudioAfterAdComplete() {
    const auto& game = *CGameFSM::S_FSM;
    DebugUtils::Log("CGameFSM.Instance.CurrentGameMode: " + NameOf(game.CurrentGameMode));
    DebugUtils::Log(std::string("WorldCup2023TeamSelectionPanel OnPlayAudioAfterAdComplete Called : ") +
                    (clickPlay ? "True" : "False"));
    if (!game.IsCurrentState(CGameState_StateEvents::WORLD_CUP_2023)) return;
    // The end of an advert also arrives here. Without this test, an advert that finishes while the
    // user is still choosing teams would start the match.
    if (!clickPlay) return DebugUtils::Log("trying to start world cup game but not click on playbutton ");
    DebugUtils::Log("start World cup 2023 game Called");
    Run(StartGame());
}
Routine WorldCup2023TeamSelectionPanel::StartGame() {
    co_await Seconds(0.5f);
    // Cleared before the tests below, so that Play works again if the match does not start.
    clickPlay = false;
    const auto page = WorldCupRows::FindPage();
    // The state is tested a second time because the user may have left the world cup during the
    // half second.
    if (!page || !CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::WORLD_CUP_2023)) co_return;
    // The id is copied before the game starts, so the event logged afterwards does not have to
    // read scheduleData.
    const std::string match = std::to_string(scheduleData->matchId);
    page->StartTheGame(myTeamID, oppoTeamId);
    AnalyticsController::LogEvents("CWC2023_StartMatch", {{"CWC_MatchID", match}});
}

DESCRIBE(WorldCup2023TeamSelectionPanel, availabelOversData, img_OverHighlight, My_Team_Text, Opponent_Team_Text,
         User_TeamBattingLevel_Text, User_TeamBowlingLevel_Text, User_TeamFieldingLevel_Text, Opponent_TeamBattingLevel_Text,
         Opponent_TeamBowlingLevel_Text, Opponent_TeamFieldingLevel_Text, My_Team_Image, Opponent_Team_Image, m_MyTeamBanner,
         m_OpponentTeamBanner, m_MyFigure, m_OpponentFigure, m_TeamBannersInfo, m_TotalPlayerInTeam, adicon)
DESCRIBE_ACTIONS(WorldCup2023TeamSelectionPanel, OnOversTab, OnClickSwap, OnClick_Back, OnClick_Play)
