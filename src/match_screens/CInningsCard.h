#pragma once
#include "foundation/VQ_UIPage.h"

class CScoreCardStrip;
class Label;
class Picture;
enum class CGameSettings_EMatchInnings;
struct CMatchDataVO;
struct CTeamDataVO;

// The card of one innings: its batsmen or its bowlers, the total, and a way to the match's other innings.
class CInningsCard : public VQ_UIPage {
public:
    using EMatchInnings = CGameSettings_EMatchInnings;
    using Side = std::shared_ptr<CMatchDataVO>;

    Ref<SceneObject> m_HeaderPanel;                                      // the way to the other innings: offline only
    Ref<SceneObject> m_ScoreCardBattingStrips, m_ScoreCardBowlingStrips; // originals of the rows
    Ref<SceneObject> m_Content, m_BattingHeader, m_BowlingHeader;
    std::vector<Ref<CScoreCardStrip>> m_lstOfBatsmanStrips, m_lstOfBowlerStrips;
    std::vector<std::shared_ptr<CTeamDataVO>> m_BattingTeamData, m_BowlingTeamData; // in the order of play
    Ref<Label> m_ExtraText, m_OverText, m_Total;
    Side battingTeam, bowlingTeam; // of the innings shown
    bool showBatting = true;       // or the bowlers
    bool m_showFirstInning = false;
    int index = 2; // of the innings shown, 1 or 2, where a match has no more
    Ref<Label> m_InningText;
    Ref<Picture> battingTeamIcon, bowlingTeamIcon, battingIconBG, bowlingIconBG;
    Ref<Label> battingTeamName, bowlingTeamName;
    Colour selectedColor, nonSelectedColor;
    EMatchInnings innningShown{};
    Ref<SceneObject> m_Arrows, m_InningsSwitch; // between two innings, and round the four of a test match

    void Init() override;
    void DeInit() override;
    void OnBattingButtonSelected() { Select(true); }
    void OnBowlingButtonSelected() { Select(false); }
    void OnLeftArrowClick() { SwitchInnings(); }
    void OnRightArrowClick() { SwitchInnings(); }
    void SwitchInning_TestMatch();
    void ClearAllHeader();

protected:
    virtual void SetData();
    virtual std::pair<Side, Side> TestMatchSides() const; // batting and bowling in the current innings
    void ShowDataInUI();
    void ResetData();
    void ShowTotals();

private:
    void TakeSides(std::pair<Side, Side> sides);
    void ShowRows();
    void Select(bool batting);
    void SwitchInnings();
    static std::pair<Side, Side> SidesOf(bool isFirstSeenFromSecond);
};
