#pragma once
#include "platform/maths/Maths.h"

// Random numbers whose arithmetic is our own: the same seed gives the same match on every system.
class Chance {
public:
    explicit Chance(uint64_t seed);
    static Chance& Shared();
    void Seed(uint64_t seed);
    uint64_t Next();
    int Between(int from, int below);
    float Between(float from, float to);
    Vec3 Direction();

private:
    uint64_t State;
};
