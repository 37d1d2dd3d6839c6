// The decision of `CFieldingAI` who fields a hit ball, where and how. It is made as the ball leaves the bat.
#pragma once
#include "platform/maths/Maths.h"

namespace QB {
enum class BOUNDARY_RUN_TYPE;

class CFieldingAIData {
public:
    // for each distance in metres: the fielder's index in `m_listOfFielders`
    using FielderIndicesByDistance = std::shared_ptr<std::map<float, int>>;

    BOUNDARY_RUN_TYPE m_BoundaryRunType{};
    float BallFielderDistance = 0;
    Vec3 CollisionPoint{0}; // where the fielder meets the ball
    bool CanBallBeFielded = false;
    float CollisionTime = 0; // seconds after the shot
    int FielderID = 0;       // an index in `m_listOfFielders`, not a player's id
    bool IsFour = false, IsSix = false;
    FielderIndicesByDistance RunningFielders;
    bool StraightInHand = false, ISBallCatched = false, IsGonnaCatchAfterProbability = false;
    bool IsSkidField = false, IsJumpCatch = false, IsBallRested = false;

    CFieldingAIData() = default;
    CFieldingAIData(int fielder, bool canBeFielded, FielderIndicesByDistance running, BOUNDARY_RUN_TYPE boundary, bool isCaught,
                    bool isInHand, bool isHeld, Vec3 point, float time, float distance, bool isSkid, bool isJump, bool isRested);
    BOUNDARY_RUN_TYPE BoundaryRunType() const { return m_BoundaryRunType; }
    void SetBoundaryRunType(BOUNDARY_RUN_TYPE type) { m_BoundaryRunType = type; }
    const FielderIndicesByDistance& NearestFieldersList() const { return RunningFielders; }
};
} // namespace QB
