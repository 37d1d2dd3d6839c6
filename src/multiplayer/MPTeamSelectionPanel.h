#pragma once
#include "menus/CTeamSelection_UIPage.h"
#include "platform/maths/Maths.h"

class RingList;
class SnapScrollingController;

class MPTeamSelectionPanel : public CTeamSelection_UIPage { // the side with which the player looks for an opponent
public:
    Ref<RingList> m_CircularList;         // a flag in each box
    Ref<SnapScrollingController> m_Flags; // all sides at a glance; goes with the ring
    Colour m_SelectedColor;
    std::vector<std::string> TeamNames;
    int m_SelectedTeamID = 0;
    Ref<SceneObject> m_PreviousSelectedBox;

    void Init() override;
    void DeInit() override;
    void OnFixGameUpdate(float a_fDeltaTime) override;
    void SetDataForSelectedTeam(Ref<SceneObject> box);
    void SetAttributes(float overall, float batting, float bowling, float fielding);
    void OnConfirmButtonClicked();
    void OnCloseClicked();

protected:
    void Awake() override;

private:
    int Proposed = 0; // the side that was there without his doing
    int Proposal() const;
    int TeamOf(int content) const;
    void Fill(Ref<SceneObject> box, int content);
    Task<> ShowLevels(int teamId);
};
