#include "bowling/BowlingRecords.h"

#include "platform/core/Describe.h"

DESCRIBE(CBowlingAnimData, m_Animation, m_StartPositionOverWicket, m_ReleasePostionOverWicket, m_StartPositionAroundWicket,
         m_ReleasePostionAroundWicket, m_PercentRegionDeadZone, m_Total_No_VeryShort, m_Total_No_Short, m_Total_No_Good,
         m_Total_No_Full, m_Total_No_Yorker, m_Total_No_FullToss, m_Total_No_PitchGrid, m_MinimumPitchPositionForBallDelivery,
         m_MaximumPitchPositionForBallDelivery)
DESCRIBE(AiOversPaceProbabilityInfo, name, fastBowlerProbabilities)
DESCRIBE(PitchInfo, Hard_Bounce_Pct, Dry_Spin_Pct, Green_Swing_Pct)
