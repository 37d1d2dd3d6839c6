// The data of the computer's bowler, and the bowling actions.
#include "bowling/CBowlingModuleHandler.h"

void CBowlingModuleHandler::LoadBowlingAIData() { NOT_BUILT(); }
void CBowlingModuleHandler::LoadBowlingAnimationData() { NOT_BUILT(); }
