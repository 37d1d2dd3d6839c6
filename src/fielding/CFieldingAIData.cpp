#include "fielding/CFieldingAIData.h"
#include "fielding/FieldingEnums.h"

QB::CFieldingAIData::CFieldingAIData(int fielder, bool canBeFielded, FielderIndicesByDistance running, BOUNDARY_RUN_TYPE boundary,
                                     bool isCaught, bool isInHand, bool isHeld, Vec3 point, float time, float distance,
                                     bool isSkid, bool isJump, bool isRested)
    : m_BoundaryRunType(boundary), BallFielderDistance(distance), CollisionPoint(point), CanBallBeFielded(canBeFielded),
      CollisionTime(time), FielderID(fielder), IsFour(boundary == BOUNDARY_RUN_TYPE::FOUR),
      IsSix(boundary == BOUNDARY_RUN_TYPE::SIX), RunningFielders(std::move(running)), StraightInHand(isInHand),
      ISBallCatched(isCaught), IsGonnaCatchAfterProbability(isHeld), IsSkidField(isSkid), IsJumpCatch(isJump),
      IsBallRested(isRested) {}
