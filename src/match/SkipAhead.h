#pragma once

// One press of the skip button skips everything up to the next ball: celebration, replay and the batsman's walk off the field.
namespace SkipAhead {
void Start();
// While the user skips ahead, no further scene should begin: it would be visible for a moment before it is skipped.
bool IsSkippingFollowingScenes();
// called after a pause that cannot be skipped, such as the choice of the next batsman, so that the skipping continues
void SkipFollowingScenes();
// called instead of showing the skip button; true if the scene is skipped right away
bool SkipSceneIfSkippingAhead();
// False during pauses and replays, and while the AI plays both sides. Also false online, because the other device waits for
// what this one shows.
bool IsAllowed();
// True if the user has tapped outside all buttons. Once a ball cannot change any more, such a tap also asks for the next ball.
bool IsTappedOutsideButtons();
} // namespace SkipAhead
