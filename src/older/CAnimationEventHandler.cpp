#include "older/CAnimationEventHandler.h"

#include "platform/core/Describe.h"

DESCRIBE(CAnimationEventHandler)
DESCRIBE_ACTIONS(CAnimationEventHandler, TriggerAnimationEvent)

void CAnimationEventHandler::TriggerAnimationEvent() { handOffAction.Call(); }
