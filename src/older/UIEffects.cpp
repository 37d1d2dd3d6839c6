#include "older/UIEffects.h"
#include "foundation/VQ_UIManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

namespace {
Tween ScaleTo(Ref<SceneObject> element, Vec3 scale, float time) {
    return TweenValue(element, element->LocalScale(), scale, time, [element](Vec3 now) { element->SetLocalScale(now); });
}
void ScaleBackAndForth(Ref<SceneObject> element, Vec3 first, Vec3 second, float time, bool shouldLoop) {
    ScaleTo(element, first, time).Eased(Ease::InOutQuad).Then([=] {
        ScaleTo(element, second, time).Eased(Ease::InOutQuad).Then([=] {
            if (shouldLoop) ScaleBackAndForth(element, first, second, time, true);
        });
    });
}
} // namespace

void UIEffects::squashElement(Ref<SceneObject> element, Vec3 startScale, float scaleFactor, float squashTime, bool shouldLoop) {
    ScaleBackAndForth(element, startScale * Vec3(1, scaleFactor, 1), startScale * Vec3(scaleFactor, 1, 1), squashTime,
                      shouldLoop);
}
void UIEffects::acquireTarget(Ref<SceneObject> element, Vec3 startScale, float scaleFactor, float squashTime, bool shouldLoop) {
    ScaleBackAndForth(element, startScale * Vec3(1, scaleFactor, 1), startScale * Vec3(1, 0.5f, 1), squashTime, shouldLoop);
}
void UIEffects::interpolateColor(Ref<Rectangle> element, Colour startColor, Colour endColor, float time) {
    const auto picture = element->Object().Get<Picture>();
    const auto label = element->Object().Get<Label>();
    TweenValue(Ref<SceneObject>(&element->Object()), startColor, endColor, time, [picture, label](Colour now) {
        if (picture) picture->Tint = now;
        if (label) label->Tint = now;
    }).Looped(Loop::PingPong);
}
void UIEffects::scaleElementToZero(Ref<SceneObject> element, Vec3 startScale, Vec3 endScale, float time, float) {
    element->SetLocalScale(startScale);
    ScaleTo(element, endScale, time);
}
void UIEffects::scaleElementFromZero(Ref<SceneObject> element, Vec3 startScale, Vec3 endScale, float time, float delay) {
    element->SetLocalScale(startScale);
    ScaleTo(element, endScale, time).DelayedBy(delay).Eased(Ease::OutBack);
}
void UIEffects::moveElementFrom(Ref<SceneObject> element, Vec3 startPosition, Vec3 endPosition, float time, float delay) {
    element->SetLocalPosition(startPosition);
    TweenValue(element, element->Position(), endPosition, time, [element](Vec3 now) { element->SetPosition(now); })
        .DelayedBy(delay)
        .Eased(Ease::InQuad);
}
void UIEffects::highlightElement(Ref<SceneObject> element, Vec3 scaleUp, float time) {
    ScaleTo(element, scaleUp, time * 0.2f).Eased(Ease::OutBack).Then([=] {
        ScaleTo(element, Vec3(1), time * 0.8f).Eased(Ease::OutBack);
    });
}

void Shine::makeItShine() {
    mask->SetLocalPosition(maskStartPosition);
    TweenValue(mask, maskStartPosition, maskEndPosition, shineTime, [this](Vec3 now) {
        mask->SetLocalPosition(now);
    }).Then([this] { mask->SetLocalPosition(maskStartPosition); });
}

void RotateAnimator::Rotate_Logo() {
    if (speed == 0) return;
    const float angle = 360.0f * static_cast<float>(targetRotationZ);
    const Quat start = Object().LocalRotation();
    TweenValue(Ref<SceneObject>(&Object()), 0.0f, angle, std::abs(angle / static_cast<float>(speed)),
               [this, start](float now) { Object().SetLocalRotation(start * FromEuler({0, 0, std::fmod(now, 360.0f)})); })
        .Eased(easeType)
        .Looped(loopType);
}

void CAnimDisplay::Start() {
    m_Graphic = Object().Get<Picture>();
    if (!m_Graphic) m_Graphic = Object().Get<Label>();
}
void CAnimDisplay::Update() {
    if (m_Graphic) m_Graphic->SetEnabled(std::fmod(Time::Now(), 0.5) >= 0.3);
}

void CAnimateUIItem::Initialize(VQ_UIPage_EUIPageId pageId, Vec3 position, Vec3 rotation) {
    const auto page = VQ_UIManager::Instance()->GetPagebyID(pageId);
    if (!page) return;
    Object().SetParent(&page->Object(), KeepTransform::Local);
    m_UIItem->Place = Vec2(position);
    m_UIItem->Object().SetRotation(FromEuler(rotation));
    Animate();
}
void CAnimateUIItem::Animate() {
    const auto item = m_UIItem;
    TweenValue(Ref<SceneObject>(&item->Object()), item->Place.y, item->Place.y + m_MovementUpTo, m_AnimationTime,
               [item](float y) { item->Place.y = y; })
        .Eased(m_AnimationType)
        .Looped(Loop::PingPong)
        .UsingClock(Clock::Real);
}

DESCRIBE(Shine, mask, maskStartPosition, maskEndPosition, shineTime)
DESCRIBE_ACTIONS(Shine, makeItShine)
DESCRIBE(RotateAnimator, speed, targetRotationZ, easeType, loopType)
DESCRIBE(CAnimDisplay)
DESCRIBE(CAnimateUIItem, m_UIItem, m_MovementUpTo, m_AnimationTime, m_AnimationType)
