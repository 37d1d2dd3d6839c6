#pragma once
#include "platform/core/Tween.h"
#include "platform/maths/Maths.h"

class Rectangle;
enum class VQ_UIPage_EUIPageId;

// Short animations for interface objects. Looped ones end when the object is destroyed or its tweens are cancelled.
class UIEffects {
public:
    static void squashElement(Ref<SceneObject> element, Vec3 startScale, float scaleFactor, float squashTime, bool shouldLoop);
    static void acquireTarget(Ref<SceneObject> element, Vec3 startScale, float scaleFactor, float squashTime, bool shouldLoop);
    static constexpr auto acquireTarget1 = &acquireTarget, acquireTarget2 = &acquireTarget, acquireTarget3 = &acquireTarget,
                          acquireTarget4 = &acquireTarget, acquireTarget5 = &acquireTarget;
    static void interpolateColor(Ref<Rectangle> element, Colour startColor, Colour endColor, float time);
    static void scaleElementToZero(Ref<SceneObject> element, Vec3 startScale, Vec3 endScale, float time, float delay);
    static void scaleElementFromZero(Ref<SceneObject> element, Vec3 startScale, Vec3 endScale, float time, float delay);
    static void moveElementFrom(Ref<SceneObject> element, Vec3 startPosition, Vec3 endPosition, float time, float delay);
    static void highlightElement(Ref<SceneObject> element, Vec3 scaleUp, float time);
};

class Shine : public Behaviour { // moves a highlight across a button
public:
    Ref<SceneObject> mask;
    Vec3 maskStartPosition{0}, maskEndPosition{0};
    float shineTime = 0.5f;
    void makeItShine();
};

class RotateAnimator : public Behaviour {
public:
    int speed = 30, targetRotationZ = 360; // `speed` is in degrees per second, `targetRotationZ` in full turns
    Ease easeType = Ease::Linear;
    Loop loopType = Loop::Once;
    void Rotate_Logo();

protected:
    void Awake() override { Rotate_Logo(); }
};

class CAnimDisplay : public Behaviour { // blinks twice per second
public:
    Ref<Behaviour> m_Graphic; // an image or a label

protected:
    void Start() override;
    void Update() override;
};

class CAnimateUIItem : public Behaviour { // a marker that moves up and down on a page
public:
    Ref<Rectangle> m_UIItem;
    float m_MovementUpTo = 30, m_AnimationTime = 0.44f;
    Ease m_AnimationType = Ease::Linear;
    void Initialize(VQ_UIPage_EUIPageId pageId, Vec3 position, Vec3 rotation);
    void Animate();
};
