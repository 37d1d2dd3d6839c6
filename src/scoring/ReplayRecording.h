// Records each ball as it is drawn. A replay bowls and plays the ball again, which decides about its cameras, its sounds and its
// end. But it draws the recording, because the ball would not take exactly the same way a second time.
#pragma once

namespace ReplayRecording {
void Start();          // when the run-up begins
void OnFlightBegins(); // in the first fixed step in which the ball flies, live and in a replay
void BeginReplay();    // without a recording, such as after a match was resumed, the replay draws the ball that it plays
void EndReplay();
bool IsShown();
Vec3 BallPosition(const SceneObject& ball); // during a fixed step: where the ball will be drawn
} // namespace ReplayRecording
