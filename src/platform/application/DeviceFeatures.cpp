// Features of the device outside the game's window: screen saver, refresh rate, links, vibration and on-screen keyboard. Browsers
// use DeviceFeatures_Browser.cpp instead.
#include <SDL.h>
#include <spawn.h>

#include "platform/application/Application.h"
#include "platform/application/FramePacing.h"
#include "platform/application/Window.h"
#include "platform/input/Input.h"

extern char** environ;

void Window::KeepScreenOn(bool awake) {
    if (awake)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
}

int Window::SyncToRefreshRate(int framesPerSecond) {
    static int interval = 1;
    SDL_DisplayMode mode{}; // the refresh rate stays 0 if the screen does not report it
    SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(SDL_GL_GetCurrentWindow()), &mode);
    const int refreshes = FrameLimiter::RefreshesPerFrame(mode.refresh_rate, framesPerSecond);
    if (std::exchange(interval, refreshes) != refreshes) SDL_GL_SetSwapInterval(refreshes);
    return std::max(framesPerSecond, (mode.refresh_rate + refreshes - 1) / refreshes);
}

void Application::RequestPersistentSaves() {} // only browsers delete saves on their own
bool IsMobileDevice() { return false; }
float DevicePixelRatio() { return 1; }
float Window::DotsPerInch() {
    float dots = 160;
    SDL_Window* shown = SDL_GL_GetCurrentWindow();
    if (shown && SDL_GetDisplayDPI(std::max(0, SDL_GetWindowDisplayIndex(shown)), &dots, nullptr, nullptr) != 0) dots = 160;
    return dots;
}

void Window::OpenLink(const std::string& address) {
    if (!IsLinkAllowed(address)) return;
    std::string program = "xdg-open", place = address; // the address is an argument of its own, so that no shell interprets it
    std::array<char*, 3> words{program.data(), place.data(), nullptr};
    pid_t child = 0;
    posix_spawnp(&child, program.c_str(), nullptr, nullptr, words.data(), environ);
}

int VibrationCount = 0;
void VibrateBriefly() {
    ++VibrationCount;
    static SDL_Haptic* const haptic = SDL_WasInit(SDL_INIT_HAPTIC) && SDL_NumHaptics() > 0 ? SDL_HapticOpen(0) : nullptr;
    if (haptic && SDL_HapticRumbleInit(haptic) == 0) SDL_HapticRumblePlay(haptic, 0.5f, 30);
}

void ShowKeyboard(const std::string&, int, Rect, bool) {
    if (SDL_WasInit(SDL_INIT_VIDEO) && SDL_HasScreenKeyboardSupport()) SDL_StartTextInput();
}
void HideKeyboard() {
    if (SDL_WasInit(SDL_INIT_VIDEO) && SDL_HasScreenKeyboardSupport()) SDL_StopTextInput();
}
