#pragma once
#include "foundation/Delegates.h"

// Hands an event of a clip on to whoever has registered for it.
class CAnimationEventHandler : public Behaviour {
public:
    Delegates<> handOffAction;
    void TriggerAnimationEvent();
};
