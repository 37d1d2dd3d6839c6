// Tells tests in a browser where an element of the game is on the page, so that they can touch it as a finger does.
#include <emscripten.h>

#include "platform/application/ScriptedInput.h"
#include "platform/application/Window.h"
#include "platform/interface/Interface.h"

// Returns four numbers as text, or nothing if the element is not visible: the element's centre as shares of the page's width and
// height, from the top left; the size of a layout unit as a share of the page's width; 1 if a touch reaches the element,
// otherwise 0.
extern "C" EMSCRIPTEN_KEEPALIVE const char* DescribeTouchTarget(const char* name) {
    static std::string result; // static, because the page reads it after the call
    const auto found = FindTouchTargetPosition(name);
    const Vec2 size = Window::Size();
    result = found ? std::to_string(found->Position.x / size.x) + " " + std::to_string(1 - found->Position.y / size.y) + " " +
                         std::to_string(Canvas::ScreenScale() / size.x) + (found->CanBeTouched ? " 1" : " 0")
                   : "";
    return result.c_str();
}
