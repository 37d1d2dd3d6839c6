#pragma once
#include "foundation/MenuRecords.h"

class Scrollbar;

// Bullets below a paged scroll view: a tap jumps to a page, and the bullet of the page in view is lit.
class CBulletButton : public Behaviour {
public:
    std::vector<SliderScrollData> m_SliderButton;
    Ref<Scrollbar> m_Scrollbar;
    float m_ScrollValue = 0;
    Ref<SceneObject> firstSlide, SecondSlide, thirdSlide;
    void OnBulletButtonClicked(float value);
    void ScrollbalSpriteUpdate(float value);

protected:
    void Awake() override;
    void Start() override;
};

class CBulletToggle : public Behaviour { // for any number of pages
public:
    std::vector<SliderScrollData> m_SliderButton;
    Ref<Scrollbar> m_Scrollbar;
    float m_ScrollValue = 0;
    void OnBulletButtonClicked(float value);
    void ScrollbalSpriteUpdate(float value);

protected:
    void Awake() override;
    void Start() override;
};

class ScrollContent : public Behaviour { // a panel of a snapping list
public:
    Ref<Picture> m_Background, m_OverlayImage;
};

class CSwipeController : public Behaviour {
public:
    Vec3 m_vStartSwipePosition{0}, m_vEndSwipePosition{0}, m_vDirectionalSwipe{0}; // on the ground: up the screen is z
    bool m_doSwipeOnce = false;
    float m_fSwipeAngle = 0;
    void UpdateSwipe();

protected:
    void Update() override { UpdateSwipe(); }
};

class SafeArea : public Behaviour {
public:
    Rect safeArea;
    Vec2 minAnchor{0}, maxAnchor{1};
    void SetElementsInsideSafeArea();

protected:
    void Awake() override { SetElementsInsideSafeArea(); }
    void Update() override { SetElementsInsideSafeArea(); }
};
