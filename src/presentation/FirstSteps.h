#pragma once

// Nobody runs at full speed from the first moment. What the first steps lose the next ones make good: after two seconds, or at
// the end of a shorter run, he is where he would have been.
struct FirstSteps {
    // Of his usual speed, so many seconds after the start of a run of `whole` seconds, for the first of which he still stands.
    static float Share(float seconds, float whole, float stands = 0) {
        constexpr float ramp = 0.4f, catchesUp = 1.6f;
        const float until = std::min(stands + catchesUp, whole), rises = std::min(ramp, std::max(until - stands, 0.02f) / 4);
        if (seconds < stands) return 0;
        if (seconds >= until) return 1;
        const float top = until / std::max(until - stands - rises / 2, 0.01f);
        return std::min(top, 2.0f) * SmoothStep(0, 1, (seconds - stands) / rises);
    }
};
