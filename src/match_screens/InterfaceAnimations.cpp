/*
 * Two animations that start when their object is enabled. In `FlipAnimationScript`, a routine
 * waits for the delay, `Update` then scrolls the texts each frame until the rolling time is over,
 * and `StartDeccelerating` brings them to rest and may start a second round. In `MoveInAnimation`,
 * the end of each panel's slide starts the next one.
 */
#include "match_screens/InterfaceAnimations.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "presentation/CAnimationEnums.h"

void FlipAnimationScript::OnEnable() {
    // The copy is used up by the first round, while the setting stays as it is, so the second
    // round happens again the next time the object is enabled.
    m_ShouldRotateForSecondaryRotation = ShouldRotateForSecondaryRotation;
    StartFlippingEffect(startTime, StopTime, false);
}
void FlipAnimationScript::StartFlippingEffect(float delay, float rolling, bool isSecond) {
    // `Update` does nothing while this is false, so the texts rest until the routine's delay is
    // over.
    m_StartFlipping = false;
    m_CurrentTime = 0;
    m_CurrentSpeed = Speed;
    m_CurrentStopTime = rolling;
    Run(StartScrollingAfterDelay(delay, isSecond));
}
Routine FlipAnimationScript::StartScrollingAfterDelay(float delay, bool isSecond) {
    if (delay > 0) co_await Seconds(delay);
    m_StartFlipping = true;
    if (!isSecond) co_return;
    co_await Seconds(0.25f); // the text changes while it still scrolls too fast to be read
    if (MiddleText) MiddleText->Text = SecondaryRotationString;
}
void FlipAnimationScript::Update() {
    // A speed of 0 means that the texts have come to rest.
    if (!m_StartFlipping || m_CurrentSpeed == 0) return;
    for (const auto& text : TextsArray) {
        // The step is per frame, not per second: a speed of 5 moves the texts 300 units a second
        // at 60 frames. Only the rolling time is counted in seconds.
        text->Place.y += m_CurrentSpeed;
        if (text->Place.y > upperPosMax) text->Place.y = LowerShiftPos;
    }
    if (m_CurrentTime < m_CurrentStopTime)
        m_CurrentTime += Time::Delta();
    else
        StartDeccelerating();
}
// Runs every frame once the rolling time is over, and sets the slow speed whatever `Speed` was.
void FlipAnimationScript::StartDeccelerating() {
    m_CurrentSpeed = 5;
    const float off = MiddleTextRectTransform ? MiddleTextRectTransform->Place.y : 0;
    // Steps of 5 cannot jump over a window of 2.5 on each side of the centre. From -7 the text
    // moves to -2, which is near enough, and the loop below then shifts all texts up by the last
    // 2.
    if (std::abs(off) > m_CurrentSpeed / 2) return;
    const auto texts = TextsArray;
    // removes the last distance, so that the text stops exactly in the centre
    for (const auto& text : texts) text->Place.y -= off;
    m_CurrentSpeed = 0;
    // The flag is cleared before the restart, so there is no third round. With a `startTime` of 0,
    // the second round begins after 3 seconds and rolls for 1.
    if (std::exchange(m_ShouldRotateForSecondaryRotation, false)) StartFlippingEffect(startTime + 3, 1, true);
}
// The rolling time counts as over, so the next active `Update` slows the texts down. A second
// round that has not started yet is dropped, and its text is shown at once.
void FlipAnimationScript::SkipFlipping() {
    m_CurrentTime = m_CurrentStopTime;
    if (std::exchange(m_ShouldRotateForSecondaryRotation, false) && MiddleText) MiddleText->Text = SecondaryRotationString;
}

// All panels are made transparent first, so that those still waiting for their turn do not show at
// their final places.
void MoveInAnimation::OnEnable() {
    height = 0;
    for (const auto& panel : {ProfilePanel, PerformmancePanel, ViewMoreButton})
        if (const auto group = panel ? panel->Get<Group>() : Ref<Group>()) group->Alpha = 0;
    SlideInPanelsFrom(0);
}
void MoveInAnimation::SlideInPanelsFrom(size_t index) {
    const Ref<SceneObject> panels[]{ProfilePanel, PerformmancePanel, ViewMoreButton};
    // This ends the chain after the last panel. A missing panel ends it too, so the ones after it
    // are not started.
    if (index >= std::size(panels) || !panels[index]) return;
    const auto panel = panels[index];
    const auto rectangle = panel->Get<Rectangle>();
    if (!rectangle) return;
    // Dividing by the canvas scale turns pixels into layout units: 1920 pixels at scale 2 are 960
    // units. `height` is 0 for the first panel.
    const Vec2 original = rectangle->Place,
               target{original.x, original.y + height + Device::ScreenSize().y / Canvas::ScreenScale()};
    // Set only after `target` was worked out, so it affects the next panel: after one 300 units
    // tall, the next starts 500 units further up.
    height = rectangle->Extent().y + 200;
    rectangle->Place = target;
    TweenValue(panel, target.y, original.y, animationSpeed,
               [rectangle](float y) {
                   if (rectangle) rectangle->Place.y = y;
               })
        .Eased(Ease::OutSine)
        .Then([self = Ref<MoveInAnimation>(this), index] {
            if (self) self->SlideInPanelsFrom(index + 1);
        });
    if (const auto group = panel->Get<Group>())
        TweenValue(panel, 0.0f, 1.0f, animationSpeed, [group](float alpha) {
            if (group) group->Alpha = alpha;
        });
}

DESCRIBE(FlipAnimationScript, TextsArray, MiddleTextRectTransform, MiddleText, startTime, StopTime, upperPosMax, LowerShiftPos,
         Speed, ShouldRotateForSecondaryRotation, SecondaryRotationString)
DESCRIBE(MoveInAnimation, ProfilePanel, PerformmancePanel, ViewMoreButton, animationSpeed)
