#pragma once
#include "multiplayer/IPhotonRPCModel.h"

// The master device's decision about a ball that has hit the pad.
class LBWDecisionRPCModel : public IPhotonRPCModel {
public:
    static constexpr const char* RpcName = "RPC_SetLBWParameters";
    int m_eLBWState = 0; // a value of `CBallModuleHandler::eLBWStates`
    Vec3 m_BallPos{0};
    bool m_bBallCanBeHit = false, m_bBallHit = false;

    std::string RpcFunctionName() const override { return RpcName; }
    std::vector<RelayValue> GetParameters() const override;
    void SetParameters(const std::vector<RelayValue>& values) override;
};
