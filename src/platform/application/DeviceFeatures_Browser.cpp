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
EM_JS(void, RequestWakeLock, (bool isWanted), { Phone.keepScreenOn(isWanted); })
EM_JS(void, RequestPersistentStorage, (), { Saves.requestPersistence(true); })
EM_JS(void, Vibrate, (int milliseconds), { navigator.vibrate?.(milliseconds); })
EM_JS(void, StartTextInput, (const char* text, int maxLetters, float bottom, bool isSelected), {
    Phone.startTextInput(UTF8ToString(text), maxLetters, bottom, isSelected);
})
EM_JS(void, EndTextInput, (), { Phone.endTextInput(); })
EM_JS(bool, HasTouchScreen, (), { return Phone.hasTouchScreen; })
EM_JS(void, OpenInNewTab, (const char* address), { Phone.openLink(UTF8ToString(address)); })
// clang-format on

void Window::KeepScreenOn(bool awake) { RequestWakeLock(awake); }
void Application::RequestPersistentSaves() { RequestPersistentStorage(); }
bool IsMobileDevice() { return HasTouchScreen(); }
float DevicePixelRatio() { return static_cast<float>(emscripten_get_device_pixel_ratio()); }
float Window::DotsPerInch() { // a CSS pixel is about 1/160 inch on phones, and 1/96 inch on other screens
    return DevicePixelRatio() * (IsMobileDevice() ? 160 : 96);
}
void Window::OpenLink(const std::string& address) {
    if (IsLinkAllowed(address)) OpenInNewTab(address.c_str());
}

int VibrationCount = 0;
void VibrateBriefly() {
    ++VibrationCount;
    Vibrate(30);
}

// --- Text fields. The phone's keyboard edits an input element of the page, and may also correct whole words there. The game gets
// each change as deleted and typed letters.
static std::string ExpectedTextFieldContent; // what the game's text field will contain after all queued letters
static bool IsTextSelected = false;          // if the text is selected, the first letter or deletion replaces all of it
void ShowKeyboard(const std::string& text, int maxLetters, Rect field, bool isSelected) {
    ExpectedTextFieldContent = text;
    IsTextSelected = isSelected;
    StartTextInput(text.c_str(), maxLetters, Window::Size().y - field.Y, isSelected);
}
void HideKeyboard() { EndTextInput(); }

extern "C" {
EMSCRIPTEN_KEEPALIVE void OnTextInput(const char* text) { // the whole text of the page's input element
    // UTF-8 encodes most characters outside English in several bytes. All but the first are continuation bytes.
    const auto isContinuation = [](char c) { return (static_cast<unsigned char>(c) & 0xC0) == 0x80; };
    const std::string newText(text);
    if (newText == ExpectedTextFieldContent) return;
    size_t sameBytes = std::exchange(IsTextSelected, false)
                           ? 0
                           : static_cast<size_t>(std::ranges::mismatch(ExpectedTextFieldContent, newText).in1 -
                                                 ExpectedTextFieldContent.begin());
    while (sameBytes > 0 &&
           ((sameBytes < ExpectedTextFieldContent.size() && isContinuation(ExpectedTextFieldContent[sameBytes])) ||
            (sameBytes < newText.size() && isContinuation(newText[sameBytes]))))
        --sameBytes;
    for (size_t i = sameBytes; i < ExpectedTextFieldContent.size(); ++i)
        if (!isContinuation(ExpectedTextFieldContent[i])) QueueText("\b");
    if (sameBytes < newText.size()) QueueText(std::string_view(newText).substr(sameBytes));
    ExpectedTextFieldContent = newText;
}
EMSCRIPTEN_KEEPALIVE void OnTextInputEnd() { QueueText("\n"); }
EMSCRIPTEN_KEEPALIVE bool IsTextFieldAt(float x, float y) {
    return dynamic_cast<TextField*>(TouchableAtOrNear({x, y}).Get()) != nullptr;
}

EMSCRIPTEN_KEEPALIVE void PressEscape() {
    QueueKey("escape", true);
    QueueKey("escape", false);
}
EMSCRIPTEN_KEEPALIVE void SetSafeArea(float left, float bottom, float right, float top) {
    Device::SetSafeAreaInsets({left, bottom, right, top});
}

EMSCRIPTEN_KEEPALIVE void OnPortraitChange(bool isPortrait) {
    Engine::NotifyAppFocused(!isPortrait); // in portrait the page covers the game and asks the player to turn the phone
}

// Saves at once when the page is hidden, because the browser may suspend the page right after this call, perhaps for ever.
EMSCRIPTEN_KEEPALIVE void OnVisibilityChange(bool isHidden) {
    static bool wasHidden = false;
    if (std::exchange(wasHidden, isHidden) == isHidden) return;
    if (isHidden) CancelAllTouches();
    Engine::NotifyAppPaused(isHidden);
    Preferences::Flush();
}
}
