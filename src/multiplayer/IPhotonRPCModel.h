#pragma once
#include "platform/maths/Maths.h"

struct RelayValue;

class IPhotonRPCModel { // a message between the two devices, as fields
public:
    virtual ~IPhotonRPCModel() = default;
    virtual std::string RpcFunctionName() const = 0;
    virtual std::vector<RelayValue> GetParameters() const = 0;
    virtual void SetParameters(const std::vector<RelayValue>& values) = 0; // as CRPCManager has checked them
};
