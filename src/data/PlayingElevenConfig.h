#pragma once

// How many players of each role an eleven should have. Only the maximum of overseas players is enforced.
struct PlayingElevenConfig {
    struct Limits {
        int Min = 0, Max = 0;
    };
    static constexpr Limits NoOfBatsman{4, 6}, NoOfWicketkeeper{1, 2}, NoOfBowler{3, 5}, NoOfOverseas{0, 4};
};
