#include "platform/input/Events.h"
void HandleInput(const SDL_Event&) {}
