#include "multiplayer/CMultiplayerClientModuleHandler.h"

void CMultiplayerClientModuleHandler::SendData_Others(const BallBatHitRPCModel&) { NOT_BUILT(); }
