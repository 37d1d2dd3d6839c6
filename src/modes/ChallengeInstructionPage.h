#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;
struct CCareerModeMatchObjective;

// Where a scripted match stands and what it asks for. The match waits until the player has read it.
class ChallengeInstructionPage : public VQ_UIPage {
public:
    Ref<Label> m_TxtMatchTitle, m_TxtMatchDescription, m_TxtMatchObjective;
    Ref<Picture> m_UserTeamIcon, m_OpponentTeamIcon; // of the side that bats and of the one that bowls
    Ref<Label> m_TxtOversFaced, m_TxtScore, m_TxtCurrentRunRate;
    Ref<Label> m_TxtStrikerName, m_TxtStrikerScore, m_TxtStrikerBallsFaced;
    Ref<Label> m_TxtNonStrikerName, m_TxtNonStrikerScore, m_TxtNonStrikerBallsFaced;
    Ref<Label> m_TxtBattingTeamName, m_TxtBowlingTeamName, m_TxtBowlerName, m_TxtBowlerWickets_Runs, m_TxtBowlerOver;
    std::vector<Ref<SceneObject>> m_Standing; // of a match under way
    Ref<SceneObject> m_Sides;                 // in its place before one that begins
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
    template <class Objective> void Fill(const Objective& objective, const std::string& batting, const std::string& bowling,
                                         std::optional<int> overs, std::optional<int> score, std::optional<int> wickets);
};
