/*
 * Carries the positions of ball and batsman and the values of the shot as one message, which
 * GetParameters writes and SetParameters reads back.
 */
#pragma once
#include "multiplayer/IPhotonRPCModel.h"

// The master device's message that the bat meets the ball.
class BallBatHitRPCModel : public IPhotonRPCModel {
public:
    // Identifies the message, so both devices need the same text.
    static constexpr const char* RpcName = "RPC_ChangeStateToBallHit";
    Vec3 m_BallPos{0}, m_BatsmanPos{0}, m_BallPosAtStumps{0};
    float m_StrikerStrength = 0, m_ElevationAngle = 0;
    bool m_bIsBallInBowlingState = false;
    Vec3 m_SwipeDirection{0};

    std::string RpcFunctionName() const override { return RpcName; }
    std::vector<RelayValue> GetParameters() const override;
    bool SetParameters(const std::vector<RelayValue>& values) override;
};
