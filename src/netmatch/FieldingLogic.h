// Decides which fielders run for the ball, and at which stumps it is thrown.
#pragma once
#include "netmatch/BallTrajectory.h"
#include "netmatch/GroundConfigs.h"

namespace tAvmo::CricketGame::GameLogic {
struct FielderIntercept {
    float TimeToReachCatchPosSinceStart = 0; // seconds that the fielder needs to run to the ball
    float TimeToCatchSinceStart = 0;         // seconds until the ball arrives where the fielder meets it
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

    // Sorts the results by how long each fielder has to run, not by who reaches the ball first.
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
    Vec3 CalcFielderThrowToAfterBallIsIntercepted(Vec3 fielderPosition) const; // returns the position of the nearer stumps

private:
    float m_CatchHeight = 1;           // metres; no fielder can catch a ball above this height
    float m_RunningSpeed = 6.9444447f; // m/s, which is 25 km/h
    float m_CatchDelaySeconds = 0.2f;  // the fielder must be in position this long before the ball arrives
    std::shared_ptr<const Data::Scriptables::PitchConfig> m_PitchConfig;
};
} // namespace tAvmo::CricketGame::GameLogic
