#pragma once
#include "foundation/VQ_UIPage.h"

class CCustomFieldProjectionUI;
class CCustomizableFielder;
class CFielder;
class CFieldingModuleHandler;
class CRankedFielderStrip;
class Picture;
class Rectangle;
enum class CFielderSetting_EFieldingPositionName;
enum class ECustomFieldingSectors;
struct CFieldingPreset;

// The field editor: the user picks a fielder on the ground or in the table, and then a free position that the fielding rules
// allow, or another fielder to swap positions with.
class CCustomFieldingPage : public VQ_UIPage {
public:
    using EFieldingPositionName = CFielderSetting_EFieldingPositionName;
    using Dots = std::vector<Ref<CCustomizableFielder>>;

    Ref<SceneObject> m_FielderDot, m_TableRow; // templates, copied for each fielder and each free position
    Ref<SceneObject> m_FielderContainer, m_AvailableSlots, m_TableRows, ContinueBtn, CancelBtn;
    Ref<Rectangle> m_MiniPitchGround;
    Ref<Picture> m_Bowler, m_Wicketkeeper;
    Ref<CCustomFieldProjectionUI> projectionUI;
    // For the tutorial: each layer darkens everything except what its step explains.
    Ref<SceneObject> m_TransparentLayer_01, m_TransparentLayer_02, m_TransparentLayer_03, m_TransparentLayer_04;
    Ref<SceneObject> m_Instruction_01, m_Instruction_02, m_Instruction_03, m_Instruction_04, m_Instruction_05;
    bool m_IsTutorialBeingShown = false;
    float groundProjectionAdjuster = 2.13f;

    Dots m_SpawnedFieldersFromPreset, m_AvailableFielderSlotsForSwapping;
    std::vector<Ref<CFielder>> m_SortedListOfFielders; // by overall fielding rating, best first
    Ref<CCustomizableFielder> m_FielderSelectedFromPreset;
    bool IsBatsmanLeftHanded = false;
    const std::shared_ptr<CFieldingPreset>& PresetBeforeEditing() const { return m_PresetBeforeEditing; }

    void SetPresetBeforeEditing(); // remembers the field, to restore it if the user's time for editing runs out online
    void SetFielderSpritePosition(const CFieldingPreset& preset, bool useCustomPreset);
    void TableRowClicked(const CRankedFielderStrip& row);
    void OnFielderClicked(Ref<CCustomizableFielder> dot, bool isEmptySlot);
    void SwapFielderPopUpConfirmed(Ref<CCustomizableFielder> other);
    void Reset();
    void OnClickContinue();
    void StartTutorial() { GoToNextInstructionPage(1); }
    void GoToNextInstructionPage(int step); // `step`: 1 to 5 are pages of the tutorial, 6 marks the tutorial as seen, 0 hides it
    void NextInstruction() { GoToNextInstructionPage(m_FieldEditorTutorialStep + 1); }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    static Ref<CFieldingModuleHandler> Fielding();
    Vec2 ToMapPosition(Vec3 place) const;
    Ref<CCustomizableFielder> AddFielderDot(EFieldingPositionName place, const Ref<SceneObject>& container);
    void RefreshMiniGroundUI(const CFieldingPreset& preset);
    void FillFielderTable();
    void SelectFielder(Ref<CCustomizableFielder> dot);
    void FindAvailablePositionsInField(const CCustomizableFielder& dot);
    void CreateNewCustomPreset();
    static void PlayCaptainSettingFielding();
    int m_FieldEditorTutorialStep = 0;
    bool IsAskingToSwap = false;
    std::shared_ptr<CFieldingPreset> m_PresetBeforeEditing;
};

// Positions of the enlarged ground map, in layout units. Each one brings a quarter of the ground into view.
struct MinifieldProjectionSO {
    Vec2 sectorA{0}, sectorB{0}, sectorC{0}, sectorD{0}, Reset{0};
    Vec2 GetSectorTransitionVector(ECustomFieldingSectors sector) const;
};
