#pragma once

union SDL_Event;
void HandleInput(const SDL_Event& event); // turns an event of the window into touches, keys and text
// A long frame is run in several parts. These seconds are left for the later parts, which also get the touches from that time.
extern float SecondsLeftInFrame;
// The length of the current part in seconds of real time. The game may advance by less.
extern float PartDuration;
// Called when the game loses the focus, because it gets no events of fingers that are lifted while it is in the background.
void CancelAllTouches();
