#pragma once
#include "netmatch/BallTrajectory.h"

namespace tAvmo::CricketGame::GameLogic {
struct KeeperBallInterceptResult {
    bool Success = false;
    int IntersectingArcIndex = 0;
    float IntersectingArcTime = 0;
    Vec3 CatchPosition{0};
    float CatchTime = 0; // seconds since the start of the ball's path
};

struct KeeperLogic {
    static constexpr float m_CatchDistance = 3.5f; // not used: the wicketkeeper reaches every ball that passes him
    bool EvaluateBallWillBeIntercepted(Vec3 keeperPosition, const BallTrajectory& ballTrajectory,
                                       KeeperBallInterceptResult& result) const;
};
} // namespace tAvmo::CricketGame::GameLogic
