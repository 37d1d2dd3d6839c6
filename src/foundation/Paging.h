#pragma once
#include "foundation/MenuRecords.h"

class Scrollbar;

// Buttons ("bullets") below a scroll view with three pages: a tap scrolls to a page, and the bullet of the visible page is
// highlighted.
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

class CBulletToggle : public Behaviour { // the same as `CBulletButton`, but for any number of pages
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

class ScrollContent : public Behaviour { // an item of a `HorizontalScrollSnap` list
public:
    Ref<Picture> m_Background, m_OverlayImage;
};

class CSwipeController : public Behaviour {
public:
    // `m_vDirectionalSwipe` lies on the ground: up on the screen is +z.
    Vec3 m_vStartSwipePosition{0}, m_vEndSwipePosition{0}, m_vDirectionalSwipe{0};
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
