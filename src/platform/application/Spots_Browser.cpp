// Where the page finds what the game shows: tests touch it there, as a finger does.
#include <emscripten.h>

#include "platform/application/Hand.h"
#include "platform/application/Window.h"
#include "platform/interface/Interface.h"

// The middle as shares of the page, from above; the size of a layout's unit as a share of its width; whether a touch reaches it.
extern "C" EMSCRIPTEN_KEEPALIVE const char* SpotOf(const char* name) {
    static std::string told;
    const auto found = FindFor(name);
    const Vec2 size = Window::Size();
    told = found ? std::to_string(found->At.x / size.x) + " " + std::to_string(1 - found->At.y / size.y) + " " +
                       std::to_string(Canvas::ScreenScale() / size.x) + (found->CanBeTouched ? " 1" : " 0")
                 : "";
    return told.c_str();
}
