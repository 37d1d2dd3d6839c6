/*
 * Converts the result of one ball to a list of relay values and back. Both directions take their
 * fields from one template, so the order of writing and reading cannot drift apart.
 */
#include "multiplayer/BallDataInputsForMultiplayer.h"

#include "multiplayer/RelayFields.h"

namespace {
// Passes all fields to `call`, in the order in which they are sent.
template <class Block, class Call> auto CallWithAllFields(Block& b, Call call) {
    // A field's place in this list is its place in the message, so both devices need the same
    // list. Block is deduced as const for writing and as mutable for reading, which lets one list
    // serve both.
    return call(b.a_RunsScored, b.a_WicketType, b.a_BallType, b.ECurrentInning, b.m_ElevationAngle, b.m_Magnitude,
                b.m_vecShotStartPosX, b.m_vecShotStartPosY, b.m_vecShotStartPosZ, b.m_vecShotDirectionX, b.m_vecShotDirectionY,
                b.m_vecShotDirectionZ, b.m_ShotAngle, b.m_flastballHitTime, b.m_vDirectionalSwipeX, b.m_vDirectionalSwipeY,
                b.m_vDirectionalSwipeZ, b.m_ifieldsetID, b.m_eThrowAt, b.TimingFeedback, b.m_bBallBodyHit, b.m_LastBallShotType,
                b.ShotTrajectoryCategory, b.m_eEdgeParam, b.startPositionX, b.startPositionY, b.startPositionZ, b.BouncePositionX,
                b.BouncePositionY, b.BouncePositionZ, b.endPositionX, b.endPositionY, b.endPositionZ, b.xMappingFactor,
                b.zMappingFactor, b.isNoBall, b.isInswing, b.CurrentBatsmanAnimation, b.ballTime, b.shotDepthTime,
                b.m_BatsmanAnimationTargetSpeed, b.m_ReplicatedAnimationCountID, b.ShotType, b.m_ShotStrategy,
                b.m_ProvisionalRuns, b.m_bBatsmanCrossOverDone, b.AnimationHash, b.ShotAnimationWeight, b.BlendTreeWeight,
                b.trikersXPositionAlongCrease, b.m_currentSpeed, b.m_CurrentStrikerId, b.m_CurrentNonStrikerId,
                b.m_CurrentBowlerId);
}
} // namespace

RelayValues BallDataInputsForMultiplayer::GetParameters() const {
    return CallWithAllFields(*this, [](const auto&... fields) { return RelayFields::WriteAll(fields...); });
}
bool BallDataInputsForMultiplayer::SetParameters(const RelayValues& values) {
    // Reading goes into a temporary, so a list that fails halfway leaves this object as it was.
    BallDataInputsForMultiplayer read;
    const bool isRead = CallWithAllFields(read, [&](auto&... fields) { return RelayFields::ReadAll(values, fields...); });
    // Both run counts must lie from 0 to 12: 12 passes, 13 and -1 are refused. The shot type's
    // text may have up to 100 bytes.
    if (!isRead || read.a_RunsScored < 0 || read.a_RunsScored > 12 || read.m_ProvisionalRuns < 0 || read.m_ProvisionalRuns > 12 ||
        read.m_LastBallShotType.size() > 100)
        return false;
    *this = std::move(read);
    return true;
}
