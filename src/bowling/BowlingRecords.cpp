#include "bowling/BowlingRecords.h"

#include "platform/core/Describe.h"

DESCRIBE(CBowlingAnimData, m_Animation, m_StartPositionOverWicket, m_ReleasePostionOverWicket, m_StartPositionAroundWicket,
         m_ReleasePostionAroundWicket, m_PercentRegionDeadZone, m_Total_No_VeryShort, m_Total_No_Short, m_Total_No_Good,
         m_Total_No_Full, m_Total_No_Yorker, m_Total_No_FullToss, m_Total_No_PitchGrid, m_MinimumPitchPositionForBallDelivery,
         m_MaximumPitchPositionForBallDelivery)
DESCRIBE(AiOversPaceProbabilityInfo, name, fastBowlerProbabilities)
DESCRIBE(PitchInfo, Hard_Bounce_Pct, Dry_Spin_Pct, Green_Swing_Pct)
DESCRIBE(CBowlerGridData, m_isRegionAvailable)
DESCRIBE(CBowlerGridDataRowContainer, m_listOfGridData)
DESCRIBE_ELEMENT(CBowlerGridDataRowContainer, m_listOfGridData, "Column")
DESCRIBE(CBowlerCategory, m_eBowlerType, m_listOfGridRowData)
DESCRIBE_ELEMENT(CBowlerCategory, m_eBowlerType, "bowlerType")
DESCRIBE_ELEMENT(CBowlerCategory, m_listOfGridRowData, "Row")
DESCRIBE(CBowlingAIData, m_bowlerCategory, m_listOfBowlerCategories)
DESCRIBE_ELEMENT(CBowlingAIData, m_bowlerCategory, "category")
DESCRIBE_ELEMENT(CBowlingAIData, m_listOfBowlerCategories, "CBowlerCategory")
DESCRIBE(CBowlingAIBallPitchingRegionData, m_region)
DESCRIBE(CBowlingAIBallPitchingRegionDataRowContainer, m_lisOfBallPitchingRegion)
DESCRIBE(CBowlingAIBallPitchingData, m_pointFrom, m_pointTo, m_pointSpinFrom, m_pointSpinTo, m_numberOfRows, m_numberOfColumns,
         m_lisOfBallPitchingRegionContainer)
DESCRIBE_ELEMENT(CBowlingAIBallPitchingData, m_lisOfBallPitchingRegionContainer, "Row")
DESCRIBE_ELEMENT(CBowlingAIBallPitchingRegionDataRowContainer, m_lisOfBallPitchingRegion, "Region")
