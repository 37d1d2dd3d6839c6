#pragma once

class Label;

namespace tAvmo::CricketGame {
struct InningsSummary;
}
namespace tAvmo::CricketGame::GameUI {
// The batting and bowling figures of one innings in the one-over online match.
class UIInningsSummary : public Behaviour {
public:
    Ref<Label> m_Title, m_Subtitle, m_BatsmenList, m_BowlersList;
    void ShowBattingTeamSummary(const InningsSummary& innings); // for the user whose team has batted
    void ShowBowlingTeamSummary(const InningsSummary& innings);
    void OnClose();

private:
    void FillLists(const InningsSummary& innings);
};
} // namespace tAvmo::CricketGame::GameUI
