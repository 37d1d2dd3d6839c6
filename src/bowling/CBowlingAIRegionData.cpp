#include "bowling/CBowlingAIRegionData.h"

#include "platform/core/Describe.h"

DESCRIBE(CBowlingAIRegionData, m_pointFrom, m_pointTo, m_pointFrom_ForSpinBowler, m_pointTo_ForSpinBowler, m_rows, m_cols,
         m_cellWidth, m_cellHeight)
