// Small records that layouts and configurations are made of.
#pragma once
#include "platform/maths/Maths.h"

class Button;
class Picture;
struct Sprite;

class SplashObject { // a group of a splash sequence
public:
    std::vector<Ref<SceneObject>> m_lstOfObject;
    float m_WaitTime = 0; // seconds before the sequence moves on
    bool m_completed = false;
    void showObject() { SetActive(true); }
    void hideObject() { SetActive(false); }

private:
    void SetActive(bool active) {
        for (const auto& object : m_lstOfObject) object->SetActive(active);
    }
};

struct SliderScrollData { // one page of a paged scroll view
    Ref<Button> sliderButton;
    float scrollbarValue = 0; // where the button jumps to
    float min = 0, max = 0;   // where the bullet is lit
    Ref<SceneObject> slider;
    int id = 0; // 0: lit at the start
};

struct ImageSelectionElements { // one picture of a selectable button
    Ref<Picture> m_Image;
    std::shared_ptr<const Sprite> m_SelectedSprite, m_UnselectedSprite, m_AppliedSprite;
    bool m_ChangeColor = true; // colours in place of sprites
    Colour m_SelectedColor, m_UnSelectedColor;
};

struct ColorSet { // one stop of a colour scale
    float m_MaxValue = 0;
    Colour m_Color;
};

struct LevelUpInfo { // what leads from this level to the next
    int16_t m_Level = 0, m_RequiredCardToLevelUp = 0, m_RequredTokenToLevelup = 0, m_RequiredCoinsToLevelUp = 0;
};
struct RankUpInfo {
    int16_t m_Rank = 0, m_PointsOnLevelUp = 0, m_MaxAttributePoints = 0, m_MaxEneryBars = 0;
    std::vector<LevelUpInfo> m_LevelUpInfo;
};
struct CardsCountForRank { // of a star pack
    int16_t m_Rank = 0, m_CardsCount = 0;
};
