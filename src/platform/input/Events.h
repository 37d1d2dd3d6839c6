#pragma once

union SDL_Event;
void HandleInput(const SDL_Event& event); // turns an event of the window into touches, keys and text
// A long frame is run in several parts. These seconds are left for the later parts, which also get the touches from that time.
extern float SecondsLeftInFrame;
// real seconds that the current part of the frame stands for; the game may advance by less
extern float PartDuration;
// called when the game loses the focus, because it is not told about fingers that are lifted in the meantime
void CancelAllTouches();
