#pragma once
#include "platform/core/Routine.h"

class Particles;

// The effect of a perfect shot by the user: time almost stands still for a moment, the camera zooms in, and dust leaves the bat.
// This component belongs to the ball.
class PerfectHit : public Behaviour {
public:
    Ref<Particles> Dust;
    static void Show(SceneObject& ball, Vec3 blade);

protected:
    void OnDisable() override; // restores normal time if the ball disappears during the effect

private:
    static Routine SlowDownTime();
};
