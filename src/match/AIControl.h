// Whether the user or the AI decides for a side of an offline match.
#pragma once

namespace AIControl {
// The AI plays both sides, so that whole matches can be simulated to measure the game's balance.
extern bool PlaysBothSides;
// the difficulty setting applies to the user's batsmen as well, so that matches of the AI against itself are fair
extern bool AppliesDifficultyToBothTeams;
bool IsBatting(); // whether the AI decides for the batting side
bool IsBowling(); // whether the AI decides for the fielding side
} // namespace AIControl
