#pragma once

union SDL_Event;
void HandleInput(const SDL_Event& event); // from the window to fingers and keys
extern float InputLeft;                   // what came in the last so many seconds belongs to later parts of the frame
extern float InputTook;                   // so long did the part take that comes now, also where less of it is played
void LetAllFingersGo();                   // whoever leaves the game may lift them where it does not hear of it
