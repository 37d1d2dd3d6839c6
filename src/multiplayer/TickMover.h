#pragma once
#include "platform/maths/Maths.h"

class Label;

class TickMover : public Behaviour { // shows developers that messages are still taken in: turns a little and counts with every tick
public:
    Vec3 rotationPerTick{0};
    Ref<Label> tickText;

protected:
    void Start() override;
    void FixedUpdate() override;

private:
    int Frame = 0;
};
