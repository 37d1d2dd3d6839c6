#pragma once

union SDL_Event;
void HandleInput(const SDL_Event& event); // turns an event of the window into touches, keys and text
// A long frame is run in several parts. `SecondsLeftInFrame` is the time of the later parts; touches from that time wait for
// them.
extern float SecondsLeftInFrame;
// Real seconds in the current part of the frame. In slow motion the game advances by less.
extern float FramePartDuration;
// Called when the game loses the focus, because it gets no events of fingers that are lifted while it is in the background.
void CancelAllTouches();
