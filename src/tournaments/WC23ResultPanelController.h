// The result page after a match of the daily world cup: who has won, and the user's new rank.
#pragma once

class Label;
class WCLeaderboardUIManager;

// InitializeResultPage must be called with the outcome of the match. The Onclick_ actions
// afterwards change the visible panel through SwitchPanel and do not fetch the ranks again.
class WC23ResultPanelController : public Behaviour {
public:
    enum class ResultPanels { ResultPanel, StasPanel, LeaderboardPanel };
    Ref<SceneObject> panel_ResultPage, panel_Stats, panel_Leadrboard, go_Loading_Rank, go_Loading_WorldCupRank, m_tournamentRank;
    Ref<WCLeaderboardUIManager> wcLeaderboardController;
    Ref<Label> txt_Rank, txt_WorlcupRank, lbl_WinStatusDiscription, lbl_TournamentStatusDiscription;
    // A tie has no field here, because InitializeResultPage holds that text itself.
    std::string winDiscription = "Congratulations, you won the match.", lostDiscription = "Better luck next time!";

    void InitializeResultPage(bool isWon);
    void SwitchPanel(ResultPanels panel);
    void OnClick_Home();
    void Onclick_Stats() { SwitchPanel(ResultPanels::StasPanel); }
    void Onclick_Leaderboard() { SwitchPanel(ResultPanels::LeaderboardPanel); }
    void Onclick_Back() { SwitchPanel(ResultPanels::ResultPanel); }

private:
    static bool HasWonAllMatches();
    // The label and the loading object are parameters so that the match rank and the cup rank
    // share the same code.
    void FetchRank(const std::string& name, bool isWholeCup, Ref<Label> text, Ref<SceneObject> loading);
    void UpdateAllMatchesWonText();
};
