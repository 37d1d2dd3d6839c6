// Who goes for the ball, and where it is thrown.
#pragma once
#include "netmatch/BallTrajectory.h"
#include "netmatch/GroundConfigs.h"

namespace tAvmo::CricketGame::GameLogic {
struct FielderIntercept {
    float TimeToReachCatchPosSinceStart = 0; // his run
    float TimeToCatchSinceStart = 0;         // until the ball is there
    int CatchArcIndex = 0;
    float CatchTimeIntoArc = 0;
};
template <class T> struct FielderInterceptResult : FielderIntercept {
    T Fielder{};
};

class FieldingLogic {
public:
    using Sampler = StateTimelineSampler<BallTrajectoryArc>;
    explicit FieldingLogic(std::shared_ptr<const Data::Scriptables::PitchConfig> pitch) : m_PitchConfig(std::move(pitch)) {}
    FieldingLogic(float catchHeight, float runningSpeed, float catchDelaySeconds,
                  std::shared_ptr<const Data::Scriptables::PitchConfig> pitch)
        : m_CatchHeight(catchHeight), m_RunningSpeed(runningSpeed), m_CatchDelaySeconds(catchDelaySeconds),
          m_PitchConfig(std::move(pitch)) {}

    // The shortest run first, whoever would have the ball earlier.
    template <class Fielders, class T>
    void CalcFieldingIntercepts(const BallTrajectory& ballTrajectory, float catchCalculationStartTime, const Fielders& fielders,
                                const std::function<Vec3(const T&)>& positionGetter,
                                std::vector<FielderInterceptResult<T>>& outResults, bool debugDraw = false) const {
        Sampler sampler(ballTrajectory);
        sampler.Advance(catchCalculationStartTime);
        outResults.clear();
        for (const T& fielder : fielders)
            outResults.push_back({CalcFielderIntercept(sampler, positionGetter(fielder), m_RunningSpeed, debugDraw), fielder});
        std::sort(outResults.begin(), outResults.end(),
                  [](const auto& a, const auto& b) { return a.TimeToReachCatchPosSinceStart < b.TimeToReachCatchPosSinceStart; });
    }
    FielderIntercept CalcFielderIntercept(const Sampler& sampler, Vec3 fielderPosition, float fielderSpeed,
                                          bool debugDraw = false) const;
    Vec3 CalcFielderThrowToAfterBallIsIntercepted(Vec3 fielderPosition) const; // the nearer stumps

private:
    float m_CatchHeight = 1;           // he takes no ball above it
    float m_RunningSpeed = 6.9444447f; // 25 km/h
    float m_CatchDelaySeconds = 0.2f;  // that he stands there before the ball comes
    std::shared_ptr<const Data::Scriptables::PitchConfig> m_PitchConfig;
};
} // namespace tAvmo::CricketGame::GameLogic
