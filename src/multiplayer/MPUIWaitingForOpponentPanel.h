#pragma once
#include "foundation/VQ_UIPage.h"
#include "platform/maths/Maths.h"

class Label;
class Rectangle;

// Slides in while this user has to wait for the opponent's decision.
class MPUIWaitingForOpponentPanel : public VQ_UIPage {
public:
    Ref<SceneObject> m_LoaderTransform;
    Ref<Rectangle> m_Panel;
    Vec2 m_StartPosition{0}; // outside the screen, from where the panel slides in
    float m_SlidingSpeed = 0;
    Ref<Label> m_WaitingText;

    void SetText(const std::string& text);
    void HideWaitingPage() { isBeingHidden = true; } // the panel slides out before it is hidden

protected:
    void OnEnable() override;
    void Update() override;

private:
    bool isBeingHidden = false;
};
