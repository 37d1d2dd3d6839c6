#include "fielding/FielderRecords.h"
#include "fielding/CFielder.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"

void FielderBoundaryAnimation::PlayFielderAnimationOnProbability(const Ref<CFielder>& fielder) const {
    if (!fielder || m_boundaryAnimationProbability.empty()) return;
    const int drawn = Random::Shared().Between(1, 101);
    const auto band = std::ranges::find_if(m_boundaryAnimationProbability, [drawn](const auto& band) {
        return band.m_minProbability < drawn && drawn <= band.m_maxProbability;
    });
    if (band != m_boundaryAnimationProbability.end()) fielder->PlayAnimation(band->m_fielderAnimation);
}

DESCRIBE(FielderAnimationsData, m_animationName, m_CatchFrame, m_ThrowFrame, m_CatchFrameVector, m_ThrowFrameVector, m_Distance)
DESCRIBE(BoundaryAnimationProbability, m_fielderAnimation, m_minProbability, m_maxProbability)
DESCRIBE(FielderBoundaryAnimation, m_name, m_isEnable, m_minBallPos, m_maxDistBetweenBallFielder, m_boundaryAnimationProbability)
DESCRIBE_ENUM(CFieldingModuleHandler_EStumpingPosition, NONE, STRIKER_END, NON_STRIKER_END)
DESCRIBE_ENUM(CFielderTrigger_eSide, None, Left, Right)
