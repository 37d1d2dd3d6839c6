#pragma once

union SDL_Event;
void QueueSdlEvent(const SDL_Event& event); // turns an event of the window into touches, keys and text
// The game advances by a long frame in several short parts. Each part handles the input events that happened during it.
// `SecondsInRemainingFrameParts`: real seconds of all parts after the current one.
extern float SecondsInRemainingFrameParts;
// Real seconds in the current part of the frame. In slow motion, less game time passes.
extern float FramePartDuration;
// Called when the game loses the focus, because it gets no events of fingers that are lifted while it is in the background.
void CancelAllTouches();
