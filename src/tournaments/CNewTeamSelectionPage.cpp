/*
 * Builds one button per team of the current tournament and records the user's choice. Init clears
 * the page, creates the tiles and gives each button a UserTeam, which comes back to
 * OnTeamButtonClicked. A choice is saved at once, and only then can the user continue. ChosenTeam
 * remembers the highlighted tile, so it must be reset whenever the tiles are destroyed.
 */
#include "tournaments/CNewTeamSelectionPage.h"
#include "data/CGameSettings_Match.h"
#include "data/DataManager.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/Choices.h"
#include "foundation/ModeEnums.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"

namespace S = CGameSettings;

void CNewTeamSelectionPage::Init() {
    CTeamSelection_UIPage::Init();
    m_BtnContinue->IsUsable = false;
    const auto* cup = Tournaments::CurrentCup();
    // The cup's last entry in Overs decides: 20 gives a match of 2 overs, 50 gives 5. Without a
    // cup it is 5.
    m_Overs = cup && cup->Overs.back() < 50 ? 2 : 5;
    MatchPages::WriteText(OversText, std::to_string(m_Overs) + " OVERS MATCH");
    // This must precede the next line because it also empties TeamIds. It removes the tiles of an
    // earlier visit as well.
    ClearALLTeams();
    TeamIds = Tournaments::Sides(S::m_CurrentTournamentMode);
    for (const int id : TeamIds) {
        const auto team = DataManager::Instance()->GetTeamDataByID(id, S::TeamIdMode::DefaultMode);
        if (!team) continue;
        const auto tile = Instantiate(*TeamTemplate, Container);
        tile->Name = std::to_string(id);
        // The template needs children called "Tab", "Name" and "Flag", and a CUiButton on the tile
        // itself.
        const UserTeam data{id, tile->Find("Tab"), tile->Find("Name")->Get<Label>()};
        data.m_TxtTeamName->Text = CUtilities::ToUpper(team->Name);
        MatchPages::ShowFlag(tile->Find("Flag")->Get<Picture>(), id);
        tile->SetActive(true);
        const auto button = tile->Get<CUiButton>();
        button->Data = data;
        // The cast must name the same type as the stored data, or std::any_cast throws.
        button->OnClickCallback = [this](const std::any& chosen) { OnTeamButtonClicked(std::any_cast<const UserTeam&>(chosen)); };
    }
}
void CNewTeamSelectionPage::OnTeamButtonClicked(const UserTeam& team) {
    m_SelectedTeamID = team.m_TeamID;
    SaveTeamAndOvers();
    // The old tile has to be reset before ChosenTeam is overwritten, as Highlight works on that
    // member.
    Highlight(false);
    ChosenTeam = team;
    Highlight(true);
    m_BtnContinue->IsUsable = true;
}
void CNewTeamSelectionPage::Highlight(bool isChosen) {
    // Before the first choice ChosenTeam is empty, so both references are tested.
    if (ChosenTeam.m_Tab) ChosenTeam.m_Tab->SetActive(isChosen);
    if (ChosenTeam.m_TxtTeamName) ChosenTeam.m_TxtTeamName->Tint = ThemeColour(isChosen ? "accent" : "text");
}
void CNewTeamSelectionPage::OnContinueClick() {
    OnPlayButtonClicked();
    ClearALLTeams();
}
void CNewTeamSelectionPage::ClearALLTeams() {
    TeamIds.clear();
    ChosenTeam = {};
    // Everything in Container is destroyed, so TeamTemplate must be kept outside it.
    for (const auto& tile : Container->Children()) Destroy(tile);
}

DESCRIBE(CNewTeamSelectionPage, TeamTemplate, Container, OversText, m_BtnContinue)
DESCRIBE_ACTIONS(CNewTeamSelectionPage, OnContinueClick)
