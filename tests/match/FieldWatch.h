// Observes the field of a running match and compares the score with it. The positions of ball, bats and wickets in each frame
// tell the outcome of a ball. The score must agree before the next ball, and no dismissed batsman may still stand on the field.
#pragma once

namespace FieldWatch {
void StartCheckingScore(
    std::function<void()> onBallReleased = {}); // observes every frame from now on; calls `released` at each release of a ball

// Plays matches with increasing seeds, beginning with the environment variable SEED. Plays `count` matches, or for SECONDS if
// that is set, in JOBS processes. Finally prints how many balls were compared.
void PlayMatches(int count, const std::function<void(int seed)>& play);
} // namespace FieldWatch
