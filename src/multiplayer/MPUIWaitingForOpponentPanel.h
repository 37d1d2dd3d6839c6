#pragma once
#include "foundation/VQ_UIPage.h"
#include "platform/maths/Maths.h"

class Label;
class Rectangle;

class MPUIWaitingForOpponentPanel : public VQ_UIPage { // slides in while the other device decides
public:
    Ref<SceneObject> m_LoaderTransform;
    Ref<Rectangle> m_Panel;
    Vec2 m_StartPosition{0}; // out of sight
    float m_SlidingSpeed = 0;
    Ref<Label> m_WaitingText;

    void SetText(const std::string& text);
    void HideWaitingPage() { isBeingHidden = true; } // slides out first

protected:
    void OnEnable() override;
    void Update() override;

private:
    bool isBeingHidden = false;
};
