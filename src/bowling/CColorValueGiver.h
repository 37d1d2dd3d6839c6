#pragma once
#include "platform/maths/Maths.h"

struct ColorSet { // the colour for values up to `m_MaxValue`
    float m_MaxValue = 0;
    Colour m_Color;
};
class CColorValueGiver : public Behaviour { // gives the colour of the circle around the ball by how far the ball has come
public:
    std::vector<ColorSet> m_ColorsToConsider;
    Colour GetColorFor(float value) const; // values beyond the last entry get the first colour

protected:
    void Awake() override;
};
