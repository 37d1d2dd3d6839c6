#pragma once
#include "foundation/Delegates.h"

// Passes an event of a clip on to all listeners of `handOffAction`. There are none any more.
class CAnimationEventHandler : public Behaviour {
public:
    Delegates<> handOffAction;
    void TriggerAnimationEvent();
};
