// The values of a match's messages, in the order in which both devices write and read them.
#include "multiplayer/BallBatHitRPCModel.h"
#include "multiplayer/BatsmanInputRPCModel.h"
#include "multiplayer/LBWDecisionRPCModel.h"
#include "multiplayer/RelayFields.h"

using namespace RelayFields;

// The values carry no names, so this order must match the one in SetParameters: if two positions
// were swapped here, the other device would still read them without an error.
RelayValues BallBatHitRPCModel::GetParameters() const {
    return WriteAll(m_BallPos, m_BatsmanPos, m_BallPosAtStumps, m_bIsBallInBowlingState, m_ElevationAngle, m_StrikerStrength,
                    m_SwipeDirection);
}
// ReadAll converts the whole list before it assigns anything, so one missing, surplus or
// implausible value returns false and leaves every field as it was.
bool BallBatHitRPCModel::SetParameters(const RelayValues& values) {
    return ReadAll(values, m_BallPos, m_BatsmanPos, m_BallPosAtStumps, m_bIsBallInBowlingState, m_ElevationAngle,
                   m_StrikerStrength, m_SwipeDirection);
}
RelayValues BatsmanInputRPCModel::GetParameters() const {
    return WriteAll(m_bIsGroundShot, m_vDirectionalSwipeX, m_vDirectionalSwipeY, m_vDirectionalSwipeZ, m_LastBallHitTime,
                    m_BallPos, m_BallTargetPos, m_BatsmanPos, m_GridToHit, m_GridHeight);
}
// Expects exactly ten values, because the swipe travels as three separate ones; a list of nine or
// eleven is refused.
bool BatsmanInputRPCModel::SetParameters(const RelayValues& values) {
    return ReadAll(values, m_bIsGroundShot, m_vDirectionalSwipeX, m_vDirectionalSwipeY, m_vDirectionalSwipeZ, m_LastBallHitTime,
                   m_BallPos, m_BallTargetPos, m_BatsmanPos, m_GridToHit, m_GridHeight);
}
RelayValues LBWDecisionRPCModel::GetParameters() const { return WriteAll(m_eLBWState, m_BallPos, m_bBallHit, m_bBallCanBeHit); }
bool LBWDecisionRPCModel::SetParameters(const RelayValues& values) {
    return ReadAll(values, m_eLBWState, m_BallPos, m_bBallHit, m_bBallCanBeHit);
}
