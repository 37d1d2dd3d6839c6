#pragma once

union SDL_Event;
void HandleInput(const SDL_Event& event); // from the window to fingers and keys
void LetAllFingersGo();                   // whoever leaves the game may lift them where it does not hear of it
