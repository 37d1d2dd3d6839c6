#pragma once
#include "match/CBaseModuleHandler.h"

class BallBatHitRPCModel;

class CMultiplayerClientModuleHandler : public CBaseModuleHandler {
public:
    void SendData_Others(const BallBatHitRPCModel& moment);
};
