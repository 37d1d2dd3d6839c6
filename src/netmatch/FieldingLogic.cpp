/*
 * Finds where a fielder can first meet the ball by stepping along its trajectory, and picks the
 * stumps for the throw that follows.
 */
#include "netmatch/FieldingLogic.h"

#include "foundation/CUtilities_Ranges.h"
#include "foundation/DebugUtils.h"

namespace tAvmo::CricketGame::GameLogic {
using VectorUtils::xz;

FielderIntercept FieldingLogic::CalcFielderIntercept(const Sampler& sampler, Vec3 fielderPosition, float fielderSpeed,
                                                     bool debugDraw) const {
    // Steps a copy, so that `sampler` keeps marking the start from which `passed` is measured.
    Sampler ahead = sampler.Clone();
    const auto run = [&](Vec3 ball) { return glm::distance(xz(fielderPosition), xz(ball)) / fielderSpeed; };
    while (std::isfinite(ahead.CurrentState().Duration)) { // the ball rests in the last arc, whose duration is infinite
        const Vec3 ball = ahead.CurrentState().CalcPosition(ahead.ElapsedSecondsInState);
        const float passed = ahead.ElapsedSeconds - sampler.ElapsedSeconds;
        if (debugDraw) DebugUtils::DrawLine(fielderPosition, ball, {}, 1);
        // With the default speed and delay, a fielder 10 m away runs 1.44 s, so this point counts
        // only from 1.64 s after the start.
        if (ball.y < m_CatchHeight && run(ball) + m_CatchDelaySeconds <= passed)
            return {run(ball), passed, ahead.CurrentStateIndex, ahead.ElapsedSecondsInState};
        ahead.Advance(0.05f);
    }
    // No catch was possible, so the fielder runs to where the ball rests.
    const float collects = run(ahead.CurrentState().InitialPosition);
    return {collects, collects, ahead.CurrentStateIndex, collects - ahead.ElapsedSeconds};
}

Vec3 FieldingLogic::CalcFielderThrowToAfterBallIsIntercepted(Vec3 fielderPosition) const {
    const Vec3 near = m_PitchConfig->StumpsBoundsNear().Centre, far = m_PitchConfig->StumpsBoundsFar().Centre;
    // At equal distances the far stumps are chosen.
    return glm::distance(fielderPosition, near) < glm::distance(fielderPosition, far) ? near : far;
}
} // namespace tAvmo::CricketGame::GameLogic
