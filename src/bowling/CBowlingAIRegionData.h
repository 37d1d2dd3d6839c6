#pragma once
#include "foundation/CObjectBehaviour.h"

class CBowlingAIRegionData : public CObjectBehaviour { // the AI bowler's grid as a scene defines it
public:
    Vec3 m_pointFrom{0}, m_pointTo{0}, m_pointFrom_ForSpinBowler{0}, m_pointTo_ForSpinBowler{0};
    int m_rows = 0, m_cols = 0;
    float m_cellWidth = 0, m_cellHeight = 0;
};
