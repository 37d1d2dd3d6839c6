#pragma once
#include "platform/maths/Maths.h"

// A random number generator of our own, so that the same seed gives the same match on every system.
class Random {
public:
    explicit Random(uint64_t seed);
    static Random& Shared();
    void Seed(uint64_t seed);
    uint64_t Next();
    int Between(int from, int below);
    float Between(float from, float to);
    Vec3 Direction();

private:
    uint64_t State;
};
