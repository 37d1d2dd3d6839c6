// Watches the real field of a match and compares the score book with it. Where ball, bats and wickets are in each frame says
// what a ball has brought: before the next one the book must say the same, and nobody who is out may stand there.
#pragma once

namespace FieldWatch {
void Begin(std::function<void()> released = {}); // looks in each frame from now on; calls back as a ball is released

// Plays matches with one seed after the other: SEED and those that follow it, for SECONDS in JOBS processes, or else so many.
// Then it says how many balls were seen.
void PlayMatches(int count, const std::function<void(int seed)>& play);
} // namespace FieldWatch
