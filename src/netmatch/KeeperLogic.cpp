#include "netmatch/KeeperLogic.h"

namespace tAvmo::CricketGame::GameLogic {
bool KeeperLogic::EvaluateBallWillBeIntercepted(Vec3 keeperPosition, const BallTrajectory& ballTrajectory,
                                                KeeperBallInterceptResult& result) const {
    result = {};
    int index = 0;
    float time = 0, fromStart = 0;
    if (!ballTrajectory.TryFindArcThatIntesectsZPlane(keeperPosition.z, index, time, fromStart)) return false;
    // The ball stops short of the wicketkeeper. He fetches it where it lies, because the delivery would otherwise never end.
    if (!std::isfinite(time)) {
        time = fromStart = 0;
        for (int i = 0; i < index; ++i) fromStart += ballTrajectory[i].Duration;
    }
    result = {true, index, time, ballTrajectory[index].CalcPosition(time), fromStart};
    return true;
}
} // namespace tAvmo::CricketGame::GameLogic
