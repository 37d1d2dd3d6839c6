#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;

namespace tAvmo::CricketGame {
namespace GameUI {
class UIInningsSummary;
}

// Shows who has won the one-over online match.
class MPResultScreenPanel : public VQ_UIPage {
public:
    Ref<Label> m_FirstTeamName, m_FirstTeamScoreText, m_SecondTeamName, m_SecondTeamScoreText, m_WinningTeamText;
    Ref<Picture> m_FirstTeamFlag, m_SecondTeamFlag, m_WinningTeamsFlag;
    void Setup(const std::string& nameOne, int scoreOne, int wicketsOne, int idOne, const std::string& nameTwo, int scoreTwo,
               int wicketsTwo, int idTwo);
    Ref<SceneObject> m_ScoreCard;
    std::vector<Ref<GameUI::UIInningsSummary>> m_Innings; // the two innings on the score card
    void OnClick_Next();
    void OnClick_ScoreCard();
    void OnClick_CloseScoreCard();

protected:
    void Awake() override;

private:
    void SetupFirstTeam(const std::string& name, int score, int wickets, int id);
    void SetupSecondTeam(const std::string& name, int score, int wickets, int id);
    // `number` is 1 for the first team, 2 for the second, 0 for a tie.
    void SetupWinningTeam(int number, const std::string& name, int scoreDifference, int wickets, int id);
};
} // namespace tAvmo::CricketGame
