#pragma once

struct PlayingElevenConfig { // of the elevens that the computer picks, and of swaps on the squad's pages
    struct Limits {
        int Min = 0, Max = 0;
    };
    static constexpr Limits NoOfBatsman{4, 6}, NoOfWicketkeeper{1, 2}, NoOfBowler{3, 5}, NoOfOverseas{0, 4};
};
