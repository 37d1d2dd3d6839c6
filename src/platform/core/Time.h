/*
 * Gives read access to the clocks of the game, and declares a calendar time that is compared by
 * its seconds.
 */
#pragma once

enum class Clock { Game, Real };

struct Time {
    // In seconds of game time, so 50 steps make one second.
    static constexpr float FixedStep = 0.02f;
    static float Delta(), RealDelta(), Scale();
    static double Now(), RealNow(), SinceSceneLoad();
    static void SetScale(float scale);
};

struct DateTime {
    int64_t Seconds = 0; // since the beginning of 1970
    static DateTime Utc(), Local();
    static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern);
    std::string Format(std::string_view pattern) const;
    auto operator<=>(const DateTime&) const = default;
};
