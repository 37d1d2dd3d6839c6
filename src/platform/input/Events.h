#pragma once

union SDL_Event;
void HandleInput(const SDL_Event& event); // from the window to fingers and keys
extern float SecondsLeftInFrame;          // in later parts, which get the events of that time
extern float PartDuration;                // seconds that the current part took; the game may play less
void CancelAllTouches();                  // when the game loses the focus: it would not hear of fingers that are lifted meanwhile
