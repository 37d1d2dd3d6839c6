#pragma once
#include "platform/maths/Maths.h"

// A handle on the developers' panel for shot timing. It follows the pointer while it is pressed.
class CPerfectRegionSlider : public Behaviour {
public:
    Ref<SceneObject> m_EventListner, m_DragObject;
    Ref<SceneObject> m_DragLocalTransform;
    Vec3 m_DragLocalPosition{0};
    int leftMaxWidth = 0, rightMaxWidth = 0, pitchingHeight = 0;
    bool m_DragUp = false;

    void Initialise() { m_DragUp = true; }
    void StartAnimation() { m_DragUp = true; }
    void SliderPressed() { m_DragUp = true; }
    void SliderReleased() { m_DragUp = false; }
    void GetStartPosition() {}

protected:
    void Update() override;
};
