#include "older/CPerfectRegionSlider.h"

#include "platform/core/Describe.h"
#include "platform/input/Input.h"

void CPerfectRegionSlider::Update() {
    if (m_DragUp) m_DragObject->SetLocalPosition({Pointer::Pixel().x, 0, 0});
}

DESCRIBE(CPerfectRegionSlider, m_EventListner, m_DragObject, leftMaxWidth, rightMaxWidth, pitchingHeight)
DESCRIBE_ACTIONS(CPerfectRegionSlider, SliderPressed, SliderReleased)
