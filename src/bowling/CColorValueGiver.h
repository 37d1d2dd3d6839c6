#pragma once
#include "platform/maths/Maths.h"

struct ColorSet { // up to this value
    float m_MaxValue = 0;
    Colour m_Color;
};
class CColorValueGiver : public Behaviour { // a colour for how far down the pitch a ball is
public:
    std::vector<ColorSet> m_ColorsToConsider;
    Colour GetColorFor(float value) const; // the first one beyond the last stop

protected:
    void Awake() override;
};
