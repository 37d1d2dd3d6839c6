/*
 * Covers and uncovers the screen with chains of tweens on the game clock. `InEffect` fades the
 * panel in while the arrows move, and then brings in the logo. `OutEffect` expects that state: it
 * takes the logo away, then fades the panel, and finally resets and switches off the object. The
 * caller's `done` is handed along each chain to the step that calls it.
 */
#include "match_screens/CScreenTransitionEffect.h"
#include "platform/core/Describe.h"

// Puts everything into the hidden state. It runs before the screen is covered and again after it
// has been uncovered.
void CScreenTransitionEffect::InitUI() {
    for (const auto& layer : {m_PanelCanvasGroup, m_LogoCanvasGroup})
        if (layer) layer->Alpha = 0;
    if (m_PanelCanvasGroup) m_PanelCanvasGroup->TakesTouches = false;
    if (m_Logo) m_Logo->Object().SetLocalScale(Vec3(0));
}
void CScreenTransitionEffect::InEffect(std::function<void()> done) {
    Object().SetActive(true);
    InitUI();
    // This has to follow `InitUI`, which has just turned touches off. From here the panel takes
    // them until the end of `OutEffect`.
    if (m_PanelCanvasGroup) m_PanelCanvasGroup->TakesTouches = true;
    Fade(m_PanelCanvasGroup, 0, 1, m_TransitionTime);
    const float far = OffScreenX();
    MoveArrow(m_ArrowTop, m_TopArrowInEffectScale, m_InEffectStartPos.x, -far);
    // Both arrows take the same time, so only the bottom one carries the next step. The tween runs
    // even if the arrow is missing, so the logo still follows.
    MoveArrow(m_ArrowBottom, m_BottomArrowInEffectScale, m_InEffectStartPos.x, far,
              [self = Ref<CScreenTransitionEffect>(this), done] {
                  if (!self) return;
                  self->Fade(self->m_LogoCanvasGroup, 0, 1, self->m_TransitionTime);
                  // `done` waits for the logo's size, not for its fade. With the default times it
                  // is called after 0.7 + 0.7 = 1.4 seconds, while the logo's fade lasts until
                  // 1.7.
                  self->ScaleLogo(0, 1, Ease::OutQuad, done);
              });
}
void CScreenTransitionEffect::OutEffect(std::function<void()> done) {
    Fade(m_LogoCanvasGroup, 1, 0, m_TransitionTime);
    MoveArrow(m_ArrowTop, m_TopArrowOutEffectScale, -m_OutEffectStartPos.x, OffScreenX());
    MoveArrow(m_ArrowBottom, m_BottomArrowOutEffectScale, m_OutEffectStartPos.x, -OffScreenX());
    ScaleLogo(1, 0, Ease::InQuad, [self = Ref<CScreenTransitionEffect>(this), done] {
        if (!self) return;
        // `done` is called right after this fade starts, so the caller goes on while the panel is
        // still fading. The object is switched off only when the fade has ended.
        self->Fade(self->m_PanelCanvasGroup, 1, 0, self->m_TransitionTimeForUIEffect, [self] {
            if (!self) return;
            self->InitUI();
            self->Object().SetActive(false);
        });
        if (done) done();
    });
}
// An arrow 800 units wide and a start position of 1920 give 2720. Without a top arrow the result
// is 0.
float CScreenTransitionEffect::OffScreenX() const { return m_ArrowTop ? m_ArrowTop->Extent().x + m_OutEffectStartPos.x : 0; }
void CScreenTransitionEffect::Fade(Ref<Group> group, float from, float to, float seconds, std::function<void()> done) {
    // Without a group, `done` is not called either. `MoveArrow` and `ScaleLogo` differ: they run
    // their tween and call `done` even if their widget is missing.
    if (!group) return;
    TweenValue(&Object(), from, to, seconds,
               [group](float alpha) {
                   if (group) group->Alpha = alpha;
               })
        .UsingClock(Clock::Game)
        .Then(std::move(done));
}
void CScreenTransitionEffect::MoveArrow(Ref<Rectangle> arrow, Vec3 scale, float from, float to, std::function<void()> done) {
    if (arrow) arrow->Object().SetLocalScale(scale);
    TweenValue(&Object(), from, to, m_TransitionTimeForUIEffect,
               [arrow](float x) {
                   if (arrow) arrow->Place.x = x;
               })
        .UsingClock(Clock::Game)
        .Then(std::move(done));
}
void CScreenTransitionEffect::ScaleLogo(float from, float to, Ease ease, std::function<void()> done) {
    TweenValue(&Object(), from, to, m_TransitionTimeForUIEffect,
               [logo = m_Logo](float size) {
                   if (logo) logo->Object().SetLocalScale({size, size, size});
               })
        .Eased(ease)
        .UsingClock(Clock::Game)
        .Then(std::move(done));
}

DESCRIBE(CScreenTransitionEffect, m_PanelCanvasGroup, m_LogoCanvasGroup, m_Logo, m_ArrowTop, m_ArrowBottom, m_TransitionTime,
         m_TransitionTimeForUIEffect)
