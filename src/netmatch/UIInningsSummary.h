#pragma once

class Label;

namespace tAvmo::CricketGame {
struct InningsSummary;
}
namespace tAvmo::CricketGame::GameUI {
class UIInningsSummary : public Behaviour { // who scored and who bowled in an innings of the match between two devices
public:
    Ref<Label> m_Title, m_Subtitle, m_BatsmenList, m_BowlersList;
    void ShowBattingTeamSummary(const InningsSummary& innings); // to those who batted
    void ShowBowlingTeamSummary(const InningsSummary& innings);
    void OnClose();

private:
    void FillLists(const InningsSummary& innings);
};
} // namespace tAvmo::CricketGame::GameUI
