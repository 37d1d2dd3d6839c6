#pragma once
#include "platform/core/Routine.h"

class Particles;

// One's own perfect stroke has weight: for a blink time nearly stands still, the picture closes in, dust leaves the blade, and
// the ball draws a longer trail. Hangs on the ball.
class PerfectHit : public Behaviour {
public:
    Ref<Particles> Dust;
    static void Show(SceneObject& ball, Vec3 blade);

protected:
    void OnDisable() override; // time goes on, whatever becomes of the ball

private:
    static Routine HoldTime();
};
