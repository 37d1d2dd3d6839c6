#pragma once
#include "foundation/VQ_UIPage.h"

class CScoreCardStrip;
class Label;
class Picture;
enum class CGameSettings_EMatchInnings;
struct CMatchDataVO;
struct CTeamDataVO;

// The score card of one innings: its batsmen or its bowlers, the total, and buttons that lead to the match's other innings.
class CInningsCard : public VQ_UIPage {
public:
    using EMatchInnings = CGameSettings_EMatchInnings;
    using Side = std::shared_ptr<CMatchDataVO>;

    Ref<SceneObject> m_HeaderPanel; // holds the buttons to the other innings; hidden in online matches
    Ref<SceneObject> m_ScoreCardBattingStrips, m_ScoreCardBowlingStrips; // templates of a batsman's and a bowler's row
    Ref<SceneObject> m_Content, m_BattingHeader, m_BowlingHeader;
    std::vector<Ref<CScoreCardStrip>> m_lstOfBatsmanStrips, m_lstOfBowlerStrips;
    // the players of both teams, one list in batting order, the other in the order of bowling
    std::vector<std::shared_ptr<CTeamDataVO>> m_BattingTeamData, m_BowlingTeamData;
    Ref<Label> m_ExtraText, m_OverText, m_Total;
    Side battingTeam, bowlingTeam; // the teams in the innings that is shown
    bool showBatting = true;
    // despite its name, true makes `ResetData` show the current innings, and false the first innings
    bool m_showFirstInning = false;
    int index = 2; // number of the innings that is shown, 1 or 2; not used in test matches
    Ref<Label> m_InningText;
    Ref<Picture> battingTeamIcon, bowlingTeamIcon, battingIconBG, bowlingIconBG;
    Ref<Label> battingTeamName, bowlingTeamName;
    Colour selectedColor, nonSelectedColor;
    EMatchInnings innningShown{};
    // `m_Arrows` switch between the two innings; `m_InningsSwitch` leads through the four innings of a test match
    Ref<SceneObject> m_Arrows, m_InningsSwitch;

    void Init() override;
    void DeInit() override;
    void OnBattingButtonSelected() { SelectTab(true); }
    void OnBowlingButtonSelected() { SelectTab(false); }
    void OnLeftArrowClick() { ShowOtherInnings(); }
    void OnRightArrowClick() { ShowOtherInnings(); }
    void SwitchInning_TestMatch();
    void ClearAllHeader();

protected:
    virtual void SetData();
    virtual std::pair<Side, Side> TestMatchSides() const; // batting and bowling side in the current innings
    void ShowDataInUI();
    void ResetData();
    void ShowTotals();

private:
    void SetSides(std::pair<Side, Side> sides);
    void ShowPlayerRows();
    void SelectTab(bool batting);
    void ShowOtherInnings();
    static std::pair<Side, Side> BattingAndBowlingSides(bool isOtherInnings);
};
