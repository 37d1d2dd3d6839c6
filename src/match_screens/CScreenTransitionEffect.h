#pragma once
#include "platform/interface/Interface.h"

// covers the screen while the stadium of the toss loads: a panel, two arrows that sweep across, and the logo
class CScreenTransitionEffect : public Behaviour {
public:
    Ref<Group> m_PanelCanvasGroup, m_LogoCanvasGroup;
    Ref<Rectangle> m_Logo, m_ArrowTop, m_ArrowBottom;
    float m_TransitionTime = 1, m_TransitionTimeForUIEffect = 0.7f; // seconds for a fade, and seconds for a movement
    Vec3 m_TopArrowInEffectScale{-1, 1, 1}, m_TopArrowOutEffectScale{1}, m_BottomArrowInEffectScale{1},
        m_BottomArrowOutEffectScale{-1, 1, 1};
    Vec3 m_InEffectStartPos{0}, m_OutEffectStartPos{1920, 0, 0};

    void InEffect(std::function<void()> done = {});  // covers the screen, then calls `done`
    void OutEffect(std::function<void()> done = {}); // uncovers the screen, then calls `done`
    void InitUI();

private:
    void Fade(Ref<Group> group, float from, float to, float seconds, std::function<void()> done = {});
    void MoveArrow(Ref<Rectangle> arrow, Vec3 scale, float from, float to, std::function<void()> done = {});
    void ScaleLogo(float from, float to, Ease ease, std::function<void()> done);
    float OffScreenX() const; // an x position outside the screen
};
