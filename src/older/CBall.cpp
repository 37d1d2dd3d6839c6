#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "match/CGameModuleHandler.h"

void CBall::ResetToPreviousPosition() { Object().SetPosition(m_vecPreviousPosition); }
void CBall::BallHit(int) { CGameModuleHandler::Instance()->BallModuleHandler()->BallHit(); }
