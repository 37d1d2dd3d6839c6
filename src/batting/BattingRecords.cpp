#include "batting/BattingRecords.h"

#include "data/GameplayConstants.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"

void CBatsmanAnimationData::InitializeList() {
    std::vector<CBatsmanRegionData> regions;
    if (const auto text = Load<std::string>(GameplayConstants::Resources_Path::BatsmanRegionFilePath)) ReadXml(*text, regions);
    m_LstRegion.assign(regions.size(), false);
    m_LstShotType.assign(2, false);
}
void CBatsmanBattingAIHitRegionData::InitializeList() { m_BatsmanTypeRegions.assign(5, {{}, std::vector<bool>(12)}); }

DESCRIBE(CBatsmanRegionData, m_RegionId, m_RegionName, m_MinAngle, m_MaxAngle)
DESCRIBE(CBatsmanAnimationData, m_Animation, m_eShotAnimationType, m_HitFrameNumber, m_HitPosition, m_vShotDirection,
         m_GridRegion, m_LstRegion, m_LstShotType)
DESCRIBE(CBatsnmanDifficultyData, m_DifficultyLevel, m_DifficultyValue)
DESCRIBE(CBatsmanBattingHitRegionData, m_GridType, m_RegionType, m_DifficultyLevel)
DESCRIBE(CBatsmanAITypeRegions, m_eBatsmanType, m_RegionType)
DESCRIBE(CBatsmanBattingAIHitRegionData, m_GridType, m_BatsmanTypeRegions)
DESCRIBE(CBattingAIData, m_eBowlerType, m_eBatsmanType, m_PerfectHit, m_ImperfectHit, m_Missed, m_Edged, m_LoftedShot,
         m_GroundedShot)
PerfectRegionAnimationElement::PerfectRegionAnimationElement()
    : m_BatsmanAnimations(CAnimationEnums_BatsmanAnimation::H1_BackfootPull) {}
DESCRIBE(PerfectRegionAnimationElement, m_BatsmanAnimations, m_EarlyEdge, m_Early, m_Perfect, m_Late, m_LateEdge, m_LateMiss)
DESCRIBE(CPerfectRegionAnimationValues, m_lstAnimations)
DESCRIBE_ELEMENT(CPerfectRegionAnimationValues, m_lstAnimations, "PerfectRegionAnimations")
DESCRIBE(CBatsmanRangeScriptableObject::AngleLimit, m_MinAngle, m_MaxAngle)
DESCRIBE(CBatsmanRangeScriptableObject::GridData, m_GridName, m_InLineShotAngleLimit)
DESCRIBE(CBatsmanRangeScriptableObject, m_GridData)
