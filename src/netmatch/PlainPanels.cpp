#include "netmatch/PlainPanels.h"

#include <fmt/format.h>

#include "foundation/ListView.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/Signals.h"
#include "platform/core/Describe.h"

namespace tAvmo::CricketGame::GameUI {
DESCRIBE(UIMatchList, m_MatchList)
DESCRIBE_ACTIONS(UIMatchList, OnJoinClicked, OnCreateClicked)
DESCRIBE(UIMatchSetup, m_LocalUserId, m_LocalTeamShortName, m_OpponentUserId, m_OpponentTeamShortName, m_LocalStartButton,
         m_LocalTeamPrev, m_LocalTeamNext, m_LocalPlayersList, m_OpponentPlayersList, m_OpponentGO, m_OpponentReadyToggle)
DESCRIBE_ACTIONS(UIMatchSetup, OnPrevTeamClicked, OnNextTeamClicked, OnReadyToggled, SetOpponentReady, OnStartClick,
                 OnCancelClick)
DESCRIBE(UIPlayerLineup, m_Title, m_PlayerList)
DESCRIBE(UIScoreHUD, m_Score)
DESCRIBE(UIScoreHud, m_BattingTeam, m_Batsman_0, m_Batsman_1, m_Score, m_Overs, m_BowlingTeam, m_Bowler)

namespace {
const Data::Teams& AllTeams() { return *ProjectInstaller::Get().Teams; }
} // namespace

// --- Open matches

void UIMatchList::SetMatchList(const std::vector<std::string>& matchIds) {
    const int selection = m_MatchList->CurrentSelection();
    const std::string selected = selection >= 0 ? m_MatchIds.at(static_cast<size_t>(selection)) : "";
    m_MatchIds = matchIds;
    m_MatchList->ClearRows();
    for (const std::string& id : m_MatchIds) {
        const auto row = m_MatchList->AddRow();
        row->SetText(id);
        if (id == selected) row->Toggle()->Set(true); // keep the selection, though other matches have come or gone
    }
}
void UIMatchList::OnJoinClicked() {
    if (const int selected = m_MatchList->CurrentSelection(); selected >= 0)
        JoinRequested(m_MatchIds.at(static_cast<size_t>(selected)));
}

// --- The choice of sides

void UIMatchSetup::SetLocal(const std::string& userId, uint32_t teamId, bool isCreator) {
    int index = 0;
    while (index < AllTeams().NumTeams() && AllTeams().GetTeamByIndex(index).ID != teamId) ++index;
    const Data::TeamData team = AllTeams().GetTeam(teamId);
    m_TeamSelectionIndex = index;
    m_LocalUserId->Text = userId;
    m_LocalStartButton->Object().SetActive(isCreator);
    UpdateLocalTeamSelection(team);
    Refresh();
}
void UIMatchSetup::SelectTeam(int index) {
    const Data::TeamData team = AllTeams().GetTeamByIndex(index);
    m_TeamSelectionIndex = index;
    UpdateLocalTeamSelection(team);
}
void UIMatchSetup::UpdateLocalTeamSelection(const Data::TeamData& team) {
    m_LocalTeamPrev->IsUsable = m_TeamSelectionIndex > 0;
    m_LocalTeamNext->IsUsable = m_TeamSelectionIndex < AllTeams().NumTeams() - 1;
    m_LocalTeamShortName->Text = team.ShortName;
    UpdatePlayerList(*m_LocalPlayersList, team);
}
void UIMatchSetup::SetOpponentTeam(uint32_t teamId) {
    m_OpponentGO->SetActive(true);
    UpdateOpponentTeamSelection(teamId);
    Refresh();
}
void UIMatchSetup::UpdateOpponentTeamSelection(uint32_t teamId) {
    if (teamId == 0) return;
    const Data::TeamData team = AllTeams().GetTeam(teamId);
    m_OpponentTeamShortName->Text = team.ShortName;
    UpdatePlayerList(*m_OpponentPlayersList, team);
}
void UIMatchSetup::UpdatePlayerList(ListView& list, const Data::TeamData& team) {
    list.ClearRows();
    for (const uint32_t id : team.Players) list.AddRow()->SetText(AllTeams().GetPlayer(id).Player.NameAndRole());
}

void UIMatchSetup::SetOpponentReady(bool isReady) {
    m_OpponentReadyToggle->SetSilently(isReady);
    Refresh();
}
void UIMatchSetup::OpponentLeft() {
    m_OpponentGO->SetActive(false);
    Refresh();
}
void UIMatchSetup::OnReadyToggled(bool isReady) {
    m_LocalIsReady = isReady;
    Refresh();
}
bool UIMatchSetup::m_CanStartMatch() const {
    return m_OpponentGO->IsActive() && m_OpponentReadyToggle->Value() && m_LocalIsReady;
}
void UIMatchSetup::Refresh() { m_LocalStartButton->IsUsable = m_CanStartMatch(); }
uint32_t UIMatchSetup::LocalTeamId() const { return AllTeams().GetTeamByIndex(m_TeamSelectionIndex).ID; }
void UIMatchSetup::OnStartClick() {
    if (m_CanStartMatch()) ProjectInstaller::Get().Signals->Fire(StartMatchSignal{});
}
void UIMatchSetup::OnCancelClick() { ProjectInstaller::Get().Signals->Fire(RoomCancelledSignal{}); }

// --- Who plays, and the score

void UIPlayerLineup::Show(const char* title, const std::vector<Data::PlayerData>& players) {
    m_Title->Text = title;
    m_PlayerList->ClearRows();
    for (const Data::PlayerData& player : players) m_PlayerList->AddRow()->SetText(player.DisplayName);
    Object().SetActive(true);
}
void UIScoreHUD::SetScore(int runs) { m_Score->Text = fmt::format("runs scored={}", runs); }
void UIScoreHud::SetScore(uint32_t runs) { m_Score->Text = fmt::format("Score: {}", runs); }
} // namespace tAvmo::CricketGame::GameUI
