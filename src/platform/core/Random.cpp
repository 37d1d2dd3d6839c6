/*
 * Makes repeatable random numbers from one 64-bit state, which each draw advances, so an added or
 * dropped draw changes all later results.
 */
#include "platform/core/Random.h"

Random::Random(uint64_t seed) : State(seed) {}

Random& Random::Shared() {
    static Random shared(20260101);
    return shared;
}

void Random::Seed(uint64_t seed) { State = seed; }

// The SplitMix64 algorithm. It must not change, because saved seeds and reported matches depend on its numbers.
uint64_t Random::Next() {
    uint64_t z = State += 0x9E3779B97F4A7C15u;
    z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9u;
    z = (z ^ z >> 27) * 0x94D049BB133111EBu;
    return z ^ z >> 31;
}

int Random::Between(int from, int below) {
    // An empty range draws no number.
    if (below <= from) return from;
    const auto span = static_cast<uint64_t>(static_cast<int64_t>(below) - from);
    // Scales the upper 32 bits to the span: the middle of their range with a span of 6 gives 3.
    // `below` itself is never reached.
    return static_cast<int>(from + static_cast<int64_t>((Next() >> 32) * span >> 32));
}

float Random::Between(float from, float to) { return from + (to - from) * (static_cast<float>(Next() >> 40) / 16777215.0f); }

Vec3 Random::Direction() {
    for (;;) {
        const Vec3 point(Between(-1.0f, 1.0f), Between(-1.0f, 1.0f), Between(-1.0f, 1.0f));
        const float length = glm::length(point);
        // Points outside the sphere are drawn again, or directions towards the cube's corners
        // would be more frequent.
        if (length > 0.01f && length <= 1) return point / length;
    }
}
