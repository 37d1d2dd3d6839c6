#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;
struct CCareerModeMatchObjective;

// Shows the score and the objective of a scripted match. The match is paused until the user closes the page.
class ChallengeInstructionPage : public VQ_UIPage {
public:
    Ref<Label> m_TxtMatchTitle, m_TxtMatchDescription, m_TxtMatchObjective;
    Ref<Picture> m_UserTeamIcon, m_OpponentTeamIcon; // in spite of their names: flags of the batting team and of the bowling team
    Ref<Label> m_TxtOversFaced, m_TxtScore, m_TxtCurrentRunRate;
    Ref<Label> m_TxtStrikerName, m_TxtStrikerScore, m_TxtStrikerBallsFaced;
    Ref<Label> m_TxtNonStrikerName, m_TxtNonStrikerScore, m_TxtNonStrikerBallsFaced;
    Ref<Label> m_TxtBattingTeamName, m_TxtBowlingTeamName, m_TxtBowlerName, m_TxtBowlerWickets_Runs, m_TxtBowlerOver;
    std::vector<Ref<SceneObject>> m_Standing; // parts that show the score of a match in progress
    Ref<SceneObject> m_Sides;                 // contains both teams; shown before a new match, which has no score yet
    Ref<Picture> m_LeftSideFlag, m_RightSideFlag;
    Ref<Label> m_LeftSideName, m_RightSideName;
    Ref<SceneObject> m_PowerPlayObject;
    Ref<Label> m_PowerPlay;

    virtual void SetData(std::shared_ptr<const CCareerModeMatchObjective> objective);
    virtual void OnOkClick();
    void DeInit() override;

protected:
    void Update() override;
    void SetPowerPlay();

private:
    template <class Objective> void ShowScore(const Objective& objective, const std::string& batting, const std::string& bowling,
                                              std::optional<int> overs, std::optional<int> score, std::optional<int> wickets);
};
