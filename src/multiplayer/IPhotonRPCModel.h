#pragma once
#include "platform/maths/Maths.h"

struct RelayValue;

// A message between the two devices of a match, with its values as named fields.
class IPhotonRPCModel {
public:
    virtual ~IPhotonRPCModel() = default;
    virtual std::string RpcFunctionName() const = 0;
    virtual std::vector<RelayValue> GetParameters() const = 0;
    // Returns false and changes nothing if these values cannot be such a message.
    virtual bool SetParameters(const std::vector<RelayValue>& values) = 0;
};
