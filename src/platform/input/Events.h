#pragma once

union SDL_Event;
void HandleInput(const SDL_Event& event); // from the window to fingers and keys
extern float InputLeft;                   // what came in the last so many seconds belongs to later parts of the frame
void LetAllFingersGo();                   // whoever leaves the game may lift them where it does not hear of it
