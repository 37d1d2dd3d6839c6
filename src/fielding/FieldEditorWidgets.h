// Parts of the field editor, `CCustomFieldingPage`.
#pragma once
#include "fielding/CCustomFieldingPage.h"
#include "platform/interface/Interface.h"

enum class CFielderSetting_EFieldingPositionName;
enum class ECustomFieldingSectors;

class CCustomizableFielder : public Behaviour { // a dot on the ground: a fielder or a free position
public:
    Ref<Button> m_Button;
    Ref<Picture> m_FielderDotImage;
    Ref<Label> RankText;
    Colour m_Plain, m_Chosen, m_Free;
    CFielderSetting_EFieldingPositionName m_FieldingPositionName{};
    Ref<CFielder> m_FielderObj; // empty if the position is free
    int m_Rank = 0;

    void Setup(CFielderSetting_EFieldingPositionName place, Ref<CFielder> fielder, int rank);
    void Highlight(bool isChosen);
};

class CRankedFielderStrip : public Behaviour { // a row in the table of fielders
public:
    Ref<Label> rankText, ratingText, nameText;
    Ref<SceneObject> highlight;
    Ref<Button> btnClick;
    Ref<CFielder> m_Fielder;
    int16_t rank = 0;

    void SetupFielder(Ref<CFielder> fielder, int a_Rank);
    void Highlight(bool isOn);
};

class CustomFieldingSector : public Behaviour { // a button that covers a quarter of the ground
public:
    ECustomFieldingSectors sectorName{};
    Ref<Button> btn;
    Ref<SceneObject> m_Selected;
};

// Moves the tutorial's pointing hand to and fro.
class CustomFieldingTutorialHandOscillation : public Behaviour {
public:
    float m_Speed = 1, m_Limit = 50; // in layout units: the movement in each frame, and the distance between both ends
    bool m_Mirror = false;
    Vec2 m_PositionUpdate{0}, m_OriginalPosition{0};

protected:
    void Start() override;
    void Update() override;
};

// Enlarges the ground so that one of its quarters fills the view.
class CCustomFieldProjectionUI : public Behaviour {
public:
    std::vector<Ref<CustomFieldingSector>> sectorButtons;
    Ref<Rectangle> groundUI;
    Ref<Rectangle> m_MiniPitchGround; // a small map of the whole ground
    Ref<SceneObject> fielderDot;      // template, copied for each dot on the small map
    MinifieldProjectionSO minifieldProjectionSO;
    Ref<CustomFieldingSector> selectedSector;
    float sizeOnZoom = 1.8f;

    void SectorSelection(ECustomFieldingSectors sector, bool isLeftHanded);
    void OnSectorClicked(Ref<CustomFieldingSector> sector);
    void ShowWholeGround();
    void GenerateAvailableSlotsOnMiniFieldSectors(const CCustomFieldingPage::Dots& free,
                                                  const CCustomFieldingPage::Dots& fielders);
    static ECustomFieldingSectors GetFlippeddSector(ECustomFieldingSectors sector);

protected:
    void Awake() override;

private:
    void ZoomFieldMapTo(Vec2 place, float size);
    Tween ZoomTween;
};
