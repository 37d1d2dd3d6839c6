/*
 * Fills the page shown after a match and moves between its result, stats and leaderboard panels.
 * InitializeResultPage writes the outcome, opens the result panel through SwitchPanel and then
 * requests the rank, which arrives later in a callback that replaces a loading object with text.
 * The buttons go through SwitchPanel too, which hands the current match's leaderboard to
 * wcLeaderboardController when that panel opens. A stored preference links
 * UpdateAllMatchesWonText, which reads it, to OnClick_Home, which sets it.
 */
#include "tournaments/WC23ResultPanelController.h"

#include "flow/GameProgram.h"
#include "match_screens/MatchPages.h"
#include "platform/accounts/Records.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchScoreManager.h"
#include "services/AnalyticsController.h"
#include "tournaments/LeaderboardHandler.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/WCLeaderboards.h"

using MatchPages::Show, MatchPages::WriteText;

namespace {
constexpr const char* AllMatchesWonShownKey = "showtournamentover";
constexpr int MatchesInWorldCup = 48;
} // namespace

void WC23ResultPanelController::InitializeResultPage(bool isWon) {
    const auto& game = *GameProgram::Instance();
    const bool isTied = game.MatchScoreManager->MatchResult == CWorldTourTeam_EMatchStatus::DRAW;
    // A win is tested first, so the tie text can appear only when isWon is false.
    WriteText(lbl_WinStatusDiscription, isWon ? winDiscription : isTied ? "The match is tied." : lostDiscription);
    SwitchPanel(ResultPanels::ResultPanel);
    // Without match data there is no leaderboard id to ask for and no match id to log, but the
    // outcome is already on the page.
    if (!game.currentMatchData) return;
    FetchRank(game.currentMatchData->LeaderboardId, false, txt_Rank, go_Loading_Rank);
    if (game.WC2023TournamentIsOver)
        FetchRank(SO_WorldCup23Data::Shared().WorldCupLeaderboardId(), true, txt_WorlcupRank, go_Loading_WorldCupRank);
    AnalyticsController::LogEvents("CWC2023_EndMatch", {{"CWC_MatchID", std::to_string(game.currentMatchData->matchId)}});
}
void WC23ResultPanelController::FetchRank(const std::string& name, bool isWholeCup, Ref<Label> text, Ref<SceneObject> loading) {
    const auto show = [text, loading](bool isKnown) {
        if (text) text->Object().SetActive(isKnown);
        Show(loading, !isKnown);
    };
    show(false);
    const auto told = [text, show](const Rank* row) {
        // Positions count from 0 and -1 means no rank: position 0 is shown as "1", while -1 or a
        // null row is shown as "-".
        WriteText(text, row && row->Position != -1 ? std::to_string(row->Position + 1) : "-");
        show(true);
    };
    const auto ranks = CGameFSM::S_FSM->leaderboardHandler;
    // The callback is run here with no row, so that the loading object is hidden and "-" appears
    // instead of a wait that never ends.
    if (!ranks) return told(nullptr);
    ranks->FetchRank(name, isWholeCup, told);
}
void WC23ResultPanelController::SwitchPanel(ResultPanels panel) {
    const auto& game = *GameProgram::Instance();
    Show(panel_ResultPage, panel == ResultPanels::ResultPanel);
    Show(panel_Stats, panel == ResultPanels::StasPanel);
    Show(panel_Leadrboard, panel == ResultPanels::LeaderboardPanel);
    Show(m_tournamentRank, !game.WC2023TournamentIsOver);
    if (panel == ResultPanels::ResultPanel) UpdateAllMatchesWonText();
    if (panel == ResultPanels::LeaderboardPanel && wcLeaderboardController && game.currentMatchData)
        wcLeaderboardController->SetLeaderboard(game.currentMatchData->LeaderboardId);
}
bool WC23ResultPanelController::HasWonAllMatches() {
    const auto ranks = CGameFSM::S_FSM->leaderboardHandler;
    return ranks && ranks->MatchesWonInCurrentCup() >= MatchesInWorldCup;
}
void WC23ResultPanelController::UpdateAllMatchesWonText() {
    if (!lbl_TournamentStatusDiscription || !HasWonAllMatches()) return;
    lbl_TournamentStatusDiscription->Object().SetActive(!Preferences::Has(AllMatchesWonShownKey) &&
                                                        !GameProgram::Instance()->WC2023TournamentIsOver);
}
void WC23ResultPanelController::OnClick_Home() {
    // The key is stored on leaving, not when the message appears. SwitchPanel evaluates the
    // message again on each return to the result panel, so storing the key earlier would hide it
    // after a look at the stats.
    if (HasWonAllMatches()) Preferences::Set(AllMatchesWonShownKey, 1);
    CGameFSM::S_FSM->ScoreClickSkipCallback();
}

DESCRIBE(WC23ResultPanelController, panel_ResultPage, panel_Stats, panel_Leadrboard, go_Loading_Rank, go_Loading_WorldCupRank,
         m_tournamentRank, wcLeaderboardController, txt_Rank, txt_WorlcupRank, lbl_WinStatusDiscription,
         lbl_TournamentStatusDiscription)
DESCRIBE_ACTIONS(WC23ResultPanelController, OnClick_Home, Onclick_Stats, Onclick_Leaderboard, Onclick_Back)
