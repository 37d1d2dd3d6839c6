// Features of the device that the game reaches through the page, and functions that the page calls. The page's side of both is in
// tools/page/phone.js.
#include <emscripten.h>

#include "platform/application/Application.h"
#include "platform/application/FramePacing.h"
#include "platform/application/Window.h"
#include "platform/core/Engine.h"
#include "platform/input/Events.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/interface/Touching.h"
#include "platform/storage/Storage.h"

// clang-format off
EM_JS_DEPS(phone, "$withStackSave,$stringToUTF8OnStack")
EM_JS(void, KeepPageAwake, (bool isAwake), { Phone.keepAwake(isAwake); })
EM_JS(void, AskToKeepSaves, (), { Saves.requestPersistence(true); })
EM_JS(void, Vibrate, (int milliseconds), { navigator.vibrate?.(milliseconds); })
EM_JS(void, BeginWriting, (const char* text, int mostLetters, float bottom, bool isSelected), {
    Phone.write(UTF8ToString(text), mostLetters, bottom, isSelected);
})
EM_JS(void, StopWriting, (), { Phone.endWriting(); })
EM_JS(bool, IsTouched, (), { return Phone.isTouched; })
EM_JS(void, OpenPage, (const char* address), { Phone.open(UTF8ToString(address)); })
// clang-format on

void Window::KeepAwake(bool awake) { KeepPageAwake(awake); }
void Application::KeepSaves() { AskToKeepSaves(); }
bool IsMobileDevice() { return IsTouched(); }
float DevicePixelRatio() { return static_cast<float>(emscripten_get_device_pixel_ratio()); }
float Window::DotsPerInch() { // a CSS pixel is about 1/160 inch on phones, and 1/96 inch on other screens
    return DevicePixelRatio() * (IsMobileDevice() ? 160 : 96);
}
void Window::OpenLink(const std::string& address) {
    if (IsLink(address)) OpenPage(address.c_str());
}

int PulseCount = 0;
void Pulse() {
    ++PulseCount;
    Vibrate(30);
}

// --- Text fields. The phone's keyboard edits an input element of the page. The game gets each change as typed and deleted
// letters, because keyboards may also correct whole words.
static std::string Known;
static bool IsKnownSelected = false; // if the text is selected, the first letter or deletion replaces all of it
void ShowKeyboard(const std::string& text, int mostLetters, Rect field, bool isSelected) {
    Known = text;
    IsKnownSelected = isSelected;
    BeginWriting(text.c_str(), mostLetters, Window::Size().y - field.Y, isSelected);
}
void HideKeyboard() { StopWriting(); }

extern "C" {
EMSCRIPTEN_KEEPALIVE void OnTextWritten(const char* text) {
    // a continuation byte of UTF-8, which does not begin a character
    const auto isWithin = [](char c) { return (static_cast<unsigned char>(c) & 0xC0) == 0x80; };
    const std::string written(text);
    if (written == Known) return;
    size_t same = std::exchange(IsKnownSelected, false)
                      ? 0
                      : static_cast<size_t>(std::ranges::mismatch(Known, written).in1 - Known.begin());
    while (same > 0 && ((same < Known.size() && isWithin(Known[same])) || (same < written.size() && isWithin(written[same]))))
        --same;
    for (size_t i = same; i < Known.size(); ++i)
        if (!isWithin(Known[i])) FeedText("\b");
    if (same < written.size()) FeedText(std::string_view(written).substr(same));
    Known = written;
}
EMSCRIPTEN_KEEPALIVE void EndWriting() { FeedText("\n"); }
EMSCRIPTEN_KEEPALIVE bool IsTextFieldAt(float x, float y) { return dynamic_cast<TextField*>(HolderAt({x, y}).Get()) != nullptr; }

EMSCRIPTEN_KEEPALIVE void PressBack() {
    FeedKey("escape", true);
    FeedKey("escape", false);
}
EMSCRIPTEN_KEEPALIVE void SetSafeArea(float left, float bottom, float right, float top) {
    Device::SetSafeAreaInsets({left, bottom, right, top});
}

// The page covers the game while the phone is held upright, so the game loses the focus.
EMSCRIPTEN_KEEPALIVE void OnTurnedUpright(bool isAway) { Engine::SetFocus(!isAway); }

// Saves at once when the page is hidden, because the browser may suspend the page right after this call, perhaps for ever.
EMSCRIPTEN_KEEPALIVE void OnVisibilityChange(bool isHidden) {
    static bool wasHidden = false;
    if (std::exchange(wasHidden, isHidden) == isHidden) return;
    if (isHidden) CancelAllTouches();
    Engine::SetPaused(isHidden);
    Preferences::Flush();
}
}
