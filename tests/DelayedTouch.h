// Sends a touch whose timestamp lies `seconds` in the past, as a busy device does when it reports a touch late.
#pragma once
#include "platform/application/Window.h"
#include "platform/input/Events.h"

#include <SDL.h>

inline void SendDelayedTouch(Vec2 pixel, float seconds, int finger = 0) {
    const Vec2 part = pixel / Window::Size();
    SDL_Event touch{};
    touch.type = SDL_FINGERDOWN;
    touch.tfinger.fingerId = finger;
    touch.tfinger.x = part.x;
    touch.tfinger.y = 1 - part.y;
    touch.common.timestamp = SDL_GetTicks() - static_cast<Uint32>(std::lround(1000 * seconds));
    QueueSdlEvent(touch);
}
