#pragma once
#include "platform/maths/Maths.h"

struct ColorSet { // the colour for values up to `m_MaxValue`
    float m_MaxValue = 0;
    Colour m_Color;
};
// maps a value, such as how far a ball has come down the pitch, to a colour; no code calls it at present
class CColorValueGiver : public Behaviour {
public:
    std::vector<ColorSet> m_ColorsToConsider;
    Colour GetColorFor(float value) const; // values beyond the last entry get the first colour

protected:
    void Awake() override;
};
