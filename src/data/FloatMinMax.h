#pragma once

struct FloatMinMax {
    float Min = 0, Max = 0;
    bool operator==(const FloatMinMax&) const = default;
};
struct IntMinMax {
    int Min = 0, Max = 0;
    bool operator==(const IntMinMax&) const = default;
};
