// Small records that layout files and configurations contain
#pragma once
#include "platform/maths/Maths.h"

class Button;
class Picture;
struct Sprite;

class SplashObject { // one group of objects in a splash sequence
public:
    std::vector<Ref<SceneObject>> m_lstOfObject;
    float m_WaitTime = 0; // seconds until the sequence continues with the next group
    bool m_completed = false;
    void showObject() { SetActive(true); }
    void hideObject() { SetActive(false); }

private:
    void SetActive(bool active) {
        for (const auto& object : m_lstOfObject) object->SetActive(active);
    }
};

struct SliderScrollData { // the button ("bullet") of one page in a paged scroll view
    Ref<Button> sliderButton;
    float scrollbarValue = 0; // position of the scroll bar when the button is tapped
    float min = 0, max = 0;   // range of scroll bar positions in which the bullet is highlighted
    Ref<SceneObject> slider;
    int id = 0; // the bullet with id 0 is highlighted at the start
};

struct ImageSelectionElements { // how a button's picture looks when it is selected, not selected, or in use
    Ref<Picture> m_Image;
    std::shared_ptr<const Sprite> m_SelectedSprite, m_UnselectedSprite, m_AppliedSprite;
    bool m_ChangeColor = true; // whether the picture changes its colour instead of its sprite
    Colour m_SelectedColor, m_UnSelectedColor;
};

struct ColorSet { // one colour of a scale: for values up to `m_MaxValue`
    float m_MaxValue = 0;
    Colour m_Color;
};

struct LevelUpInfo { // what a card needs to reach the next level
    int16_t m_Level = 0, m_RequiredCardToLevelUp = 0, m_RequredTokenToLevelup = 0, m_RequiredCoinsToLevelUp = 0;
};
struct RankUpInfo {
    int16_t m_Rank = 0, m_PointsOnLevelUp = 0, m_MaxAttributePoints = 0, m_MaxEneryBars = 0;
    std::vector<LevelUpInfo> m_LevelUpInfo;
};
struct CardsCountForRank { // how many cards of one rank a pack contains
    int16_t m_Rank = 0, m_CardsCount = 0;
};
