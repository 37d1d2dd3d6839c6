#include "platform/application/Window.h"

#include <SDL.h>
#include <epoxy/gl.h>
#include <zlib.h>

#include <fstream>

#include "platform/application/Application.h"
#include "platform/application/FramePacing.h"
#include "platform/application/PrefaultHeap.h"
#include "platform/core/Engine.h"
#include "platform/core/Log.h"
#include "platform/input/Events.h"
#ifdef __EMSCRIPTEN__
#include <emscripten.h>
#endif

namespace {
SDL_Window* MainWindow = nullptr;
SDL_GLContext GlContext = nullptr;
std::string GraphicsCard;
bool DrawsOnDemand = false, ShowsLastFrame = false, IsWindowHidden = false;

uint32_t ToBigEndian(uint32_t value) { return value >> 24 | (value >> 8 & 0xFF00) | (value << 8 & 0xFF0000) | value << 24; }

void WritePng(std::ostream& out, int width, int height, const std::vector<uint8_t>& rgb) {
    const auto chunk = [&](const char* kind, const std::string& bytes) {
        const std::string whole = kind + bytes;
        const uint32_t size = ToBigEndian(static_cast<uint32_t>(bytes.size()));
        const uint32_t sum = ToBigEndian(
            static_cast<uint32_t>(crc32(0, reinterpret_cast<const Bytef*>(whole.data()), static_cast<uInt>(whole.size()))));
        out.write(reinterpret_cast<const char*>(&size), 4);
        out.write(whole.data(), static_cast<std::streamsize>(whole.size()));
        out.write(reinterpret_cast<const char*>(&sum), 4);
    };
    out.write("\x89PNG\r\n\x1a\n", 8);
    std::string head(13, '\0');
    const std::array<uint32_t, 2> size{ToBigEndian(static_cast<uint32_t>(width)), ToBigEndian(static_cast<uint32_t>(height))};
    std::memcpy(head.data(), size.data(), 8);
    head[8] = 8;
    head[9] = 2;
    chunk("IHDR", head);
    std::string rows;
    for (int y = height - 1; y >= 0; --y) { // PNG begins with the top row, OpenGL with the lowest one
        rows += '\0';
        rows.append(reinterpret_cast<const char*>(rgb.data()) + static_cast<size_t>(y * width) * 3,
                    static_cast<size_t>(width) * 3);
    }
    uLongf packed = compressBound(rows.size());
    std::string data(packed, '\0');
    compress(reinterpret_cast<Bytef*>(data.data()), &packed, reinterpret_cast<const Bytef*>(rows.data()), rows.size());
    data.resize(packed);
    chunk("IDAT", data);
    chunk("IEND", "");
}

#ifdef __EMSCRIPTEN__
// A busy page gets touches late, so each event gets the time at which the browser registered it. Some phones report impossible
// times: such touches count as happening now.
int SetEventTime(void*, SDL_Event* event) {
    event->common.timestamp -= static_cast<Uint32>(EM_ASM_INT({
        const late = window.event ? performance.now() - window.event.timeStamp : 0;
        return late > 0 && late < 1000 ? late : 0;
    }));
    return 1;
}
#endif

std::vector<uint8_t> LastFramePixels;
std::vector<uint8_t> ReadPixels() {
    const int width = static_cast<int>(Window::Size().x), height = static_cast<int>(Window::Size().y);
    std::vector<uint8_t> pixels(static_cast<size_t>(width * height) * 4);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    return pixels;
}
} // namespace

bool Window::Open() {
    const Options& asked = Application::Arguments();
    if (asked.IsOffscreen)
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    else if (!std::getenv("XDG_RUNTIME_DIR")) // Wayland needs this variable, and its library prints errors without it
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,KMSDRM,offscreen");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    // a phone in portrait orientation would show everything half as large
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
    const auto fail = [](const char* what) {
        Log::Write(LogLevel::Error, std::string(what) + ": " + SDL_GetError());
        return false;
    };
    if (SDL_Init(SDL_INIT_VIDEO | (asked.IsOffscreen ? 0u : static_cast<unsigned>(SDL_INIT_GAMECONTROLLER | SDL_INIT_HAPTIC))) !=
        0)
        return fail("There is no screen");
    // Without a screen SDL chooses a driver that shows nothing, and the game would run unseen for ever.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (!asked.IsOffscreen && !std::getenv("SDL_VIDEODRIVER") && (driver == "offscreen" || driver == "dummy")) {
        std::fprintf(stderr, "cricket: There is no screen here, so nobody would see the game. Without one,\n"
                             "  --offscreen --do FILE  plays by a list of steps and takes pictures,\n"
                             "  --help                 tells what else there is.\n");
        return false;
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, 8); // OpenGL copies the multisampled frame only to a window of the same format
    const unsigned flags =
        SDL_WINDOW_OPENGL | (asked.IsOffscreen ? 0u : static_cast<unsigned>(SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI));
    MainWindow = SDL_CreateWindow("Cricket", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, asked.Width, asked.Height, flags);
    if (!MainWindow) return fail("There is no window");
    GlContext = SDL_GL_CreateContext(MainWindow);
    if (!GlContext) return fail("There is no way to draw");
    if (!asked.IsOffscreen) {
        SDL_GL_SetSwapInterval(1);
        PrefaultHeap();
    }
#ifdef __EMSCRIPTEN__
    SDL_SetEventFilter(SetEventTime, nullptr);
    EM_ASM({ GLctx.getExtension('WEBGL_debug_renderer_info'); });
    constexpr GLenum known = 0x9246; // asks for the name of the graphics card; GL_RENDERER may only name the browser
#else
    constexpr GLenum known = GL_RENDERER;
#endif
    const auto* name = reinterpret_cast<const char*>(glGetString(known));
    GraphicsCard = name ? name : "";
    return true;
}

void Window::ShowMessage(const std::string& text) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, "Cricket", text.c_str(), MainWindow);
}

void Window::Close() {
    if (GlContext) SDL_GL_DeleteContext(std::exchange(GlContext, nullptr));
    if (MainWindow) SDL_DestroyWindow(std::exchange(MainWindow, nullptr));
    SDL_Quit();
}

void Window::EnterFullScreen(int width, int height) {
    if (!MainWindow) return;
    if (Application::Arguments().IsOffscreen) return SDL_SetWindowSize(MainWindow, width, height);
    const SDL_DisplayMode wanted{0, width, height, 0, nullptr};
    SDL_DisplayMode nearest{};
    if (SDL_GetClosestDisplayMode(SDL_GetWindowDisplayIndex(MainWindow), &wanted, &nearest))
        SDL_SetWindowDisplayMode(MainWindow, &nearest);
    SDL_SetWindowFullscreen(MainWindow, SDL_WINDOW_FULLSCREEN);
}

bool Window::IsOpen() { return GlContext != nullptr; }

bool Window::HandleEvents() {
    static Uint32 lastCall = SDL_GetTicks();
    const Uint32 now = SDL_GetTicks();
    [[maybe_unused]] const Uint32 sinceLastCall = now - std::exchange(lastCall, now);
    for (SDL_Event event; SDL_PollEvent(&event);) {
#ifndef __EMSCRIPTEN__
        // SDL sets the time of a window's events only when this loop fetches them. On average they happened halfway between the
        // last call and this one.
        if (event.common.timestamp >= now) event.common.timestamp -= sinceLastCall / 2;
#endif
        if (event.type == SDL_QUIT) return false;
        if (event.type == SDL_APP_LOWMEMORY) Application::LowMemory();
        if (event.type == SDL_WINDOWEVENT) {
            ShowsLastFrame = false; // the window may have been covered, moved or resized, so the frame must be drawn again
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED || event.window.event == SDL_WINDOWEVENT_HIDDEN)
                IsWindowHidden = true;
            for (const auto shown :
                 {SDL_WINDOWEVENT_RESTORED, SDL_WINDOWEVENT_SHOWN, SDL_WINDOWEVENT_MAXIMIZED, SDL_WINDOWEVENT_EXPOSED})
                if (event.window.event == shown) IsWindowHidden = false;
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) Engine::NotifyAppPaused(true);
            if (event.window.event == SDL_WINDOWEVENT_RESTORED) Engine::NotifyAppPaused(false);
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                CancelAllTouches();
                Engine::NotifyAppFocused(false);
            }
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) Engine::NotifyAppFocused(true);
        }
        QueueSdlEvent(event);
    }
    return true;
}

Vec2 Window::Size() {
    int width = Application::Arguments().Width, height = Application::Arguments().Height;
    if (MainWindow) SDL_GL_GetDrawableSize(MainWindow, &width, &height);
    return {std::max(1, width), std::max(1, height)};
}

std::string Window::GraphicsName() { return GraphicsCard; }
#ifdef __EMSCRIPTEN__
bool IsGraphicsNameReliable() { return false; }
#else
bool IsGraphicsNameReliable() { return true; }
#endif
void Window::Present() {
    const Options& asked = Application::Arguments();
    if (asked.IsOffscreen) return; // offscreen frames are not shown, only read from the buffer
    if (!asked.ScreenshotFile.empty() || !asked.InputStepsFile.empty())
        LastFramePixels = ReadPixels(); // for screenshots; after the swap the window's back buffer would be undefined
    SDL_GL_SwapWindow(MainWindow);
    ShowsLastFrame = true;
}
bool Window::IsLastFrameVisible() { return ShowsLastFrame; }

void Window::DrawOnDemand() { DrawsOnDemand = true; }
bool Window::ShouldDrawEveryFrame() { return IsOpen() && !DrawsOnDemand && !IsWindowHidden; }

std::vector<uint8_t> Window::CaptureFrame() {
    if (!IsOpen()) return {};
    if (std::exchange(DrawsOnDemand, false)) {
        Engine::Draw();
        DrawsOnDemand = true;
    }
    const Vec2 size = Size();
    if (LastFramePixels.size() == static_cast<size_t>(size.x * size.y) * 4) return LastFramePixels;
    return ReadPixels();
}

bool Window::SaveScreenshot(const std::string& file) {
    const std::vector<uint8_t> pixels = CaptureFrame();
    if (pixels.empty()) return false;
    const int width = static_cast<int>(Size().x), height = static_cast<int>(Size().y);
    std::vector<uint8_t> rgb(pixels.size() / 4 * 3);
    for (size_t i = 0; i < rgb.size() / 3; ++i) std::copy_n(&pixels[i * 4], 3, &rgb[i * 3]);
    std::ofstream out(file, std::ios::binary);
    WritePng(out, width, height, rgb);
    out.close();
    if (!out) Log::Write(LogLevel::Error, "The picture cannot be saved: " + file);
    return static_cast<bool>(out);
}

bool Window::IsLinkAllowed(const std::string& address) {
    const bool isKnown = address.starts_with("https://") || address.starts_with("mailto:") || address.starts_with("market://");
    if (!isKnown)
        Log::Write(LogLevel::Warning, "An address of an unknown kind was not opened");
    else if (Application::Arguments().IsOffscreen)
        Log::Write(LogLevel::Information, "Opens " + address.substr(0, address.find('?')));
    return isKnown && !Application::Arguments().IsOffscreen;
}

#if __has_feature(address_sanitizer)
// Keeps all libraries loaded until the program ends. The graphics driver never frees all of its memory, and the leak sanitizer
// recognises that memory as the driver's only while the driver is loaded.
extern "C" int dlclose(void*) { return 0; }
#endif
