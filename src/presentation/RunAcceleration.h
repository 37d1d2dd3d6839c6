#pragma once

// Lets a runner accelerate at the start of a run. The runner then exceeds the usual speed until the lost distance is made up,
// after 1.6 seconds or at the end of a shorter run. So the run takes as long as at constant speed.
struct RunAcceleration {
    // Returns the factor for the runner's usual speed, `seconds` after the start of the run. The run lasts `runDuration` seconds,
    // and the runner stands still for the first `startDelay` seconds.
    static float SpeedFactor(float seconds, float runDuration, float startDelay = 0) {
        constexpr float ramp = 0.4f, catchesUp = 1.6f;
        const float until = std::min(startDelay + catchesUp, runDuration),
                    rises = std::min(ramp, std::max(until - startDelay, 0.02f) / 4);
        if (seconds < startDelay) return 0;
        if (seconds >= until) return 1;
        const float top = until / std::max(until - startDelay - rises / 2, 0.01f);
        return std::min(top, 2.0f) * SmoothStep(0, 1, (seconds - startDelay) / rises);
    }
};
