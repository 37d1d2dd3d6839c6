#pragma once
#include "multiplayer/IPhotonRPCModel.h"

// The swipe of the user who bats, and the ball's position at that moment.
class BatsmanInputRPCModel : public IPhotonRPCModel {
public:
    static constexpr const char* RpcName = "RPC_InitiateBattingInputForMultiplayerClient";
    bool m_bIsGroundShot = false;
    float m_vDirectionalSwipeX = 0, m_vDirectionalSwipeY = 0, m_vDirectionalSwipeZ = 0, m_LastBallHitTime = 0;
    Vec3 m_BallPos{0}, m_BallTargetPos{0}, m_BatsmanPos{0};
    std::string m_GridToHit, m_GridHeight;

    std::string RpcFunctionName() const override { return RpcName; }
    std::vector<RelayValue> GetParameters() const override;
    bool SetParameters(const std::vector<RelayValue>& values) override;
};
