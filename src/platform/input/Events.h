#pragma once

union SDL_Event;
void HandleInput(const SDL_Event& event); // from the window to fingers and keys
