#pragma once
#include "platform/maths/Maths.h"

struct RelayValue;

// A message between the two devices of a match, with its values as named fields.
class IPhotonRPCModel {
public:
    virtual ~IPhotonRPCModel() = default;
    virtual std::string RpcFunctionName() const = 0;
    virtual std::vector<RelayValue> GetParameters() const = 0;
    // `CRPCManager` has checked the number and types of the values before.
    virtual void SetParameters(const std::vector<RelayValue>& values) = 0;
};
