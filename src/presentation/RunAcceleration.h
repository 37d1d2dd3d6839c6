#pragma once

// Lets a runner accelerate at the start of a run. The runner then exceeds the usual speed until the lost distance is made up,
// after 1.6 seconds or at the end of a shorter run. So the run takes as long as at constant speed.
struct RunAcceleration {
    // Returns the factor for the runner's usual speed, `seconds` after the start of the run. The run lasts `whole` seconds, and
    // the runner stands still for the first `stands` seconds.
    static float SpeedFactor(float seconds, float whole, float stands = 0) {
        constexpr float ramp = 0.4f, catchesUp = 1.6f;
        const float until = std::min(stands + catchesUp, whole), rises = std::min(ramp, std::max(until - stands, 0.02f) / 4);
        if (seconds < stands) return 0;
        if (seconds >= until) return 1;
        const float top = until / std::max(until - stands - rises / 2, 0.01f);
        return std::min(top, 2.0f) * SmoothStep(0, 1, (seconds - stands) / rises);
    }
};
