#pragma once
#include "netmatch/BallTrajectory.h"

namespace tAvmo::CricketGame::GameLogic {
struct KeeperBallInterceptResult {
    bool Success = false;
    int IntersectingArcIndex = 0;
    float IntersectingArcTime = 0;
    Vec3 CatchPosition{0};
    float CatchTime = 0; // from the start of the trajectory
};

struct KeeperLogic {
    static constexpr float m_CatchDistance = 3.5f; // not asked: whatever passes him is his
    bool EvaluateBallWillBeIntercepted(Vec3 keeperPosition, const BallTrajectory& ballTrajectory,
                                       KeeperBallInterceptResult& result) const;
};
} // namespace tAvmo::CricketGame::GameLogic
