// Where the ball of this delivery will be. Ball, batsman, keeper and fielders ask many times a frame.
#include "bowling/CBowlingModuleHandler.h"

namespace {
CBallPositionNTime PointFrom(const CBowlingModuleHandler::BallPath& path, float key) {
    if (path.empty()) return {};
    const auto found = path.lower_bound(key);
    return found == path.end() ? path.rbegin()->second : found->second;
}
} // namespace

void CBowlingModuleHandler::SetBowlingTrajectoryPointsList(std::shared_ptr<BallPath> path) {
    m_listOfBowlingTrajectoryPoints = path ? std::move(path) : std::make_shared<BallPath>();
    BowlingTrajectoryPointsEnumerator = m_listOfBowlingTrajectoryPoints->begin();
    m_listOfBowlingTrajectoryPointsWithTime.clear();
    for (const auto& [z, point] : *m_listOfBowlingTrajectoryPoints)
        m_listOfBowlingTrajectoryPointsWithTime.emplace(point.m_time, point); // the first of each time
}
CBallPositionNTime CBowlingModuleHandler::GetBallPointInTrajectoryForZ(float z) const {
    return PointFrom(*m_listOfBowlingTrajectoryPoints, z);
}
CBallPositionNTime CBowlingModuleHandler::GetBallPointInTrajectoryForTime(float time) const {
    return PointFrom(m_listOfBowlingTrajectoryPointsWithTime, time);
}
Vec3 CBowlingModuleHandler::BallPlaceAt(float time) const {
    const auto& path = m_listOfBowlingTrajectoryPointsWithTime;
    const auto next = path.lower_bound(time);
    if (next == path.begin() || next == path.end()) return GetBallPointInTrajectoryForTime(time).m_position;
    const auto& [before, point] = *std::prev(next);
    return Lerp(point.m_position, next->second.m_position, (time - before) / (next->first - before));
}
