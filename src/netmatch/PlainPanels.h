// Simple panels for the one-over online match: open matches, choice of teams, line-ups, score. The match itself only uses
// `UIMatchList`. To see them all: ./play --scene tests/scenes/NetPanels
#pragma once
#include "netmatch/Teams.h"
#include "platform/core/Listeners.h"

class Button;
class Label;
class Toggle;
namespace tAvmo::Foundation::UI {
class ListView;
}

namespace tAvmo::CricketGame::GameUI {
using Foundation::UI::ListView;

class UIMatchList : public Behaviour {
public:
    Ref<ListView> m_MatchList;
    Listeners<std::string> JoinRequested; // receives the name of the selected match
    Listeners<> MatchCreationRequested;
    void SetMatchList(const std::vector<std::string>& matchIds);
    void OnJoinClicked();
    void OnCreateClicked() { MatchCreationRequested(); }

private:
    std::vector<std::string> m_MatchIds;
};

// Both users choose a team, and the one who opened the match starts it.
class UIMatchSetup : public Behaviour {
public:
    Ref<Label> m_LocalUserId, m_LocalTeamShortName, m_OpponentUserId, m_OpponentTeamShortName;
    Ref<Button> m_LocalStartButton, m_LocalTeamPrev, m_LocalTeamNext;
    Ref<ListView> m_LocalPlayersList, m_OpponentPlayersList;
    Ref<SceneObject> m_OpponentGO;
    Ref<Toggle> m_OpponentReadyToggle;

    void SetLocal(const std::string& userId, uint32_t teamId, bool isCreator);
    void SetOpponentTeam(uint32_t teamId);
    void UpdateOpponentTeamSelection(uint32_t teamId); // `teamId` is 0 if the opponent has not chosen a team yet
    void SetOpponentReady(bool isReady);
    void OpponentLeft();
    uint32_t LocalTeamId() const;
    bool m_CanStartMatch() const;
    void OnPrevTeamClicked() { SelectTeam(m_TeamSelectionIndex - 1); }
    void OnNextTeamClicked() { SelectTeam(m_TeamSelectionIndex + 1); }
    void OnReadyToggled(bool isReady);
    void OnStartClick();
    void OnCancelClick();

private:
    void SelectTeam(int index);
    void UpdateLocalTeamSelection(const Data::TeamData& team);
    static void UpdatePlayerList(ListView& list, const Data::TeamData& team);
    void Refresh();
    int m_TeamSelectionIndex = 0;
    bool m_LocalIsReady = false;
};

class UIPlayerLineup : public Behaviour {
public:
    Ref<Label> m_Title;
    Ref<ListView> m_PlayerList;
    void ShowBattingLineup(const std::vector<Data::PlayerData>& players) { Show("Batting Lineup", players); }
    void ShowBowlingLineup(const std::vector<Data::PlayerData>& players) { Show("Bowling Lineup", players); }

private:
    void Show(const char* title, const std::vector<Data::PlayerData>& players);
};

class UIScoreHUD : public Behaviour {
public:
    Ref<Label> m_Score;
    void SetScore(int runs);
};
class UIScoreHud : public Behaviour {
public:
    Ref<Label> m_BattingTeam, m_Batsman_0, m_Batsman_1, m_Score, m_Overs, m_BowlingTeam, m_Bowler;
    void SetScore(uint32_t runs);
};
} // namespace tAvmo::CricketGame::GameUI
