#pragma once
#include "multiplayer/IPhotonRPCModel.h"

class LBWDecisionRPCModel : public IPhotonRPCModel { // the master's verdict on a ball that hit the pad
public:
    static constexpr const char* RpcName = "RPC_SetLBWParameters";
    int m_eLBWState = 0; // CBallModuleHandler::eLBWStates
    Vec3 m_BallPos{0};
    bool m_bBallCanBeHit = false, m_bBallHit = false;

    std::string RpcFunctionName() const override { return RpcName; }
    std::vector<RelayValue> GetParameters() const override;
    void SetParameters(const std::vector<RelayValue>& values) override;
};
