#pragma once
#include "menus/CTeamSelection_UIPage.h"
#include "platform/maths/Maths.h"

class RingList;
class SnapScrollingController;

// The user chooses the team to play an online match with.
class MPTeamSelectionPanel : public CTeamSelection_UIPage {
public:
    Ref<RingList> m_CircularList;         // a ring of boxes with one flag each
    Ref<SnapScrollingController> m_Flags; // a row with the flags of all teams; it follows the ring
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
    // The team that was selected when the page opened. If the user keeps it, it is not stored as the user's choice.
    int PreselectedTeamId = 0;
    int FindPreselectedTeamIndex() const;
    int TeamIdAt(int teamIndex) const;
    void ShowFlagInBox(Ref<SceneObject> box, int content);
    Task<> ShowTeamSkillLevels(int teamId);
};
