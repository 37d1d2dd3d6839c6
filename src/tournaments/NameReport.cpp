/*
 * Shows a dialog with one row per leaderboard player; choosing a row hands that player's name and
 * id to CGameFSM for the report mail and closes the dialog.
 */
#include "tournaments/NameReport.h"
#include "flow/CGameFSM.h"
#include "foundation/CGenericDB.h"
#include "match_screens/MatchPages.h"
#include "menus/CSendEmail.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"

void NameReport::Open(std::vector<Rank> players) {
    MenuSounds::PlayClick();
    const auto report = Instantiate(*Load<SceneObject>("templates/NameReport"))->Get<NameReport>();
    for (const Rank& player : players)
        MatchPages::AddRow(report->m_Name, report->m_Names)->Find("Text")->Get<Label>()->Text = player.DisplayName;
    // Moved only after the loop, which still reads the names from players.
    report->Players = std::move(players);
}
void NameReport::Choose(Ref<SceneObject> name) {
    if (IsDialogClosed) return;
    // The row's place among its siblings is used as the index into Players, so m_Names must hold
    // nothing but the rows, in the order in which Open added them.
    const Rank& player = Players.at(static_cast<size_t>(name->SiblingIndex()));
    // The report contains the player's id, because names can change and several players can have the same one.
    CGameFSM::S_FSM->OnLeaderBoardReportTeamNameClicked(0, player.DisplayName, "offensive, of player " + player.PlayerId);
    Close();
    CGenericDB::ShowMessage("REPORT BY MAIL",
                            std::string("Please send the mail that opens now. If none opens on this device, write to ") +
                                Links::Support + " and tell us the name.");
}
void NameReport::Close() {
    // exchange sets the flag and returns its old value, so a second call neither plays the sound
    // nor destroys again.
    if (std::exchange(IsDialogClosed, true)) return;
    MenuSounds::PlayClick();
    Destroy(&Object());
}

DESCRIBE(NameReport, m_Name, m_Names)
DESCRIBE_ACTIONS(NameReport, Choose, Close)
