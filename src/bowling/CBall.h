#pragma once
#include "foundation/CObjectBehaviour.h"

class CBall : public CObjectBehaviour {
public:
    float m_Magnitude = 0, m_ElevationAngle = 0; // of the last hit, in degrees the second
};
