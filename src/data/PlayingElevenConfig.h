#pragma once

struct PlayingElevenConfig { // how many players of each role the AI may choose for its eleven, and the user on the squad pages
    struct Limits {
        int Min = 0, Max = 0;
    };
    static constexpr Limits NoOfBatsman{4, 6}, NoOfWicketkeeper{1, 2}, NoOfBowler{3, 5}, NoOfOverseas{0, 4};
};
