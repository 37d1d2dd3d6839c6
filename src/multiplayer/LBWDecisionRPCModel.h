#pragma once
#include "multiplayer/IPhotonRPCModel.h"

enum class CBallModuleHandler_eLBWStates;

// The master device's decision about a ball that has hit the pad.
class LBWDecisionRPCModel : public IPhotonRPCModel {
public:
    static constexpr const char* RpcName = "RPC_SetLBWParameters";
    CBallModuleHandler_eLBWStates m_eLBWState{};
    Vec3 m_BallPos{0};
    bool m_bBallCanBeHit = false, m_bBallHit = false;

    std::string RpcFunctionName() const override { return RpcName; }
    std::vector<RelayValue> GetParameters() const override;
    bool SetParameters(const std::vector<RelayValue>& values) override;
};
