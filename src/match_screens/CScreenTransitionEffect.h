#pragma once
#include "platform/interface/Interface.h"

class CScreenTransitionEffect : public Behaviour { // the curtain around the toss: a panel, two arrows that sweep across, the logo
public:
    Ref<Group> m_PanelCanvasGroup, m_LogoCanvasGroup;
    Ref<Rectangle> m_Logo, m_ArrowTop, m_ArrowBottom;
    float m_TransitionTime = 1, m_TransitionTimeForUIEffect = 0.7f; // of panel and logo; of what moves
    Vec3 m_TopArrowInEffectScale{-1, 1, 1}, m_TopArrowOutEffectScale{1}, m_BottomArrowInEffectScale{1},
        m_BottomArrowOutEffectScale{-1, 1, 1};
    Vec3 m_InEffectStartPos{0}, m_OutEffectStartPos{1920, 0, 0};

    void InEffect(std::function<void()> done = {});  // covers the screen
    void OutEffect(std::function<void()> done = {}); // and uncovers it
    void InitUI();

private:
    void Fade(Ref<Group> group, float from, float to, float seconds, std::function<void()> done = {});
    void Sweep(Ref<Rectangle> arrow, Vec3 scale, float from, float to, std::function<void()> done = {});
    void Grow(float from, float to, Ease ease, std::function<void()> done);
    float Far() const; // beyond the edge of the screen
};
