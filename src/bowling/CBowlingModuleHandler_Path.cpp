// Positions of the ball during the current delivery. They are looked up many times a frame, for the ball, the batsman, the
// wicketkeeper and the fielders.
#include "bowling/CBowlingModuleHandler.h"

namespace {
CBallPositionNTime FirstPointAtOrAfter(const CBowlingModuleHandler::BallPathByZ& path, float zOrTime) {
    if (path.empty()) return {};
    const auto found = path.lower_bound(zOrTime);
    return found == path.end() ? path.rbegin()->second : found->second;
}
} // namespace

void CBowlingModuleHandler::SetBowlingTrajectoryPointsList(std::shared_ptr<BallPathByZ> path) {
    m_listOfBowlingTrajectoryPoints = path ? std::move(path) : std::make_shared<BallPathByZ>();
    BowlingTrajectoryPointsEnumerator = m_listOfBowlingTrajectoryPoints->begin();
    m_listOfBowlingTrajectoryPointsWithTime.clear();
    for (const auto& [z, point] : *m_listOfBowlingTrajectoryPoints)
        // `emplace` keeps the first of several points with the same time
        m_listOfBowlingTrajectoryPointsWithTime.emplace(point.m_time, point);
}
CBallPositionNTime CBowlingModuleHandler::GetBallPointInTrajectoryForZ(float z) const {
    return FirstPointAtOrAfter(*m_listOfBowlingTrajectoryPoints, z);
}
CBallPositionNTime CBowlingModuleHandler::GetBallPointInTrajectoryForTime(float time) const {
    return FirstPointAtOrAfter(m_listOfBowlingTrajectoryPointsWithTime, time);
}
Vec3 CBowlingModuleHandler::BallPositionAt(float time) const {
    const auto& path = m_listOfBowlingTrajectoryPointsWithTime;
    const auto next = path.lower_bound(time);
    if (next == path.begin() || next == path.end()) return GetBallPointInTrajectoryForTime(time).m_position;
    const auto& [before, point] = *std::prev(next);
    return Lerp(point.m_position, next->second.m_position, (time - before) / (next->first - before));
}
