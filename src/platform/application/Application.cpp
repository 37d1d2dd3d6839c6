#include "platform/application/Application.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <charconv>
#include <chrono>
#include <cstdio>
#include <thread>

#include "platform/application/FramePacing.h"
#include "platform/application/ScriptedInput.h"
#include "platform/application/Window.h"
#include "platform/assets/Assets.h"
#include "platform/audio/SoundLog.h"
#include "platform/core/BackgroundJobs.h"
#include "platform/core/Engine.h"
#include "platform/core/Random.h"
#include "platform/core/Scenes.h"
#include "platform/input/Events.h"
#include "platform/online/Online.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/LockDataFolder.h"
#include "platform/storage/Storage.h"
#include "platform/storage/WriteInBackground.h"
#ifdef __EMSCRIPTEN__
#include <emscripten.h>
#endif

const char* BuiltCommit(); // in commit.cpp, which CMakeLists.txt writes
Listeners<> Application::Quitting, Application::LowMemory;
int Application::FrameRate = 60;

namespace {
Options CommandLineOptions;
bool MustQuit = false;
int ExitStatus = 0;
Vec4 SafeAreaInsets{0};

double SecondsNow() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }
double DrawStartTime = 0;
int FramesDrawn = 0;
[[maybe_unused]] const bool CountsDrawnFrames = OnFramePhase(FramePhase::Draw, -100, [](float) {
    DrawStartTime = SecondsNow();
    ++FramesDrawn;
});

constexpr const char* HelpText = R"(cricket [OPTION]...
  --offscreen          no window; runs as fast as the machine allows and draws only the pictures that are asked for
  --size WxH           the window's or picture's size (1280x720)
  --notch WxH          what a phone's edges take: so many pixels left and right, and below
  --quit-after SECONDS end after so many seconds of game time
  --screenshot FILE    keep the last picture as PNG
  --sounds FILE        write down what is heard; tools/sounds/hear mixes it
  --data DIR           where saves lie
  --seed N             the same seed and steps give the same match
  --scene NAME         open one scene by itself
  --tier N             graphics tier, 0 to 5
  --do FILE            carry out a list of steps, as a finger would
  --offline            start without a connection
  --adverts            rewarded videos can be watched
  --server ADDRESS     play online and keep accounts there, as ./serve runs it
  --stopped TEXT       the error that stopped it the last time, for the server's log
  --version            tell the version and the commit from which it was built
)";

bool ReadCommandLine(int count, char** words) {
    for (int i = 1; i < count; ++i) {
        const std::string_view word = words[i];
        const auto value = [&]() -> std::string {
            if (++i >= count) throw std::invalid_argument(std::string(word) + " wants a value");
            return words[i];
        };
        const auto number = [&](auto least) {
            const std::string text = value();
            decltype(least) parsed{};
            const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), parsed);
            if (error != std::errc() || end != text.data() + text.size() || !(parsed >= least))
                throw std::invalid_argument(std::string(word) + " wants a number, not \"" + text + "\"");
            return parsed;
        };
        if (word == "--offscreen")
            CommandLineOptions.IsOffscreen = true;
        else if (word == "--offline")
            CommandLineOptions.ShouldSimulateOffline = true;
        else if (word == "--adverts")
            CommandLineOptions.HasRewardedAdverts = true;
        else if (word == "--size") {
            const std::string size = value();
            if (std::sscanf(size.c_str(), "%dx%d", &CommandLineOptions.Width, &CommandLineOptions.Height) != 2 ||
                CommandLineOptions.Width < 64 || CommandLineOptions.Height < 64 || CommandLineOptions.Width > 8192 ||
                CommandLineOptions.Height > 8192)
                throw std::invalid_argument("--size wants a width and a height, such as 1280x720");
        } else if (word == "--notch") {
            int sides = 0, below = 0;
            if (std::sscanf(value().c_str(), "%dx%d", &sides, &below) != 2 || sides < 0 || below < 0)
                throw std::invalid_argument("--notch wants two numbers, such as 47x7");
            Device::SetSafeAreaInsets(Vec4(sides, below, sides, 0));
        } else if (word == "--quit-after")
            CommandLineOptions.QuitAfterSeconds = number(0.0f);
        else if (word == "--screenshot")
            CommandLineOptions.ScreenshotFile = value();
        else if (word == "--sounds")
            CommandLineOptions.SoundLogFile = value();
        else if (word == "--data")
            CommandLineOptions.SaveFolder = value();
        else if (word == "--seed")
            CommandLineOptions.Seed = number(uint64_t{0});
        else if (word == "--scene")
            CommandLineOptions.StartScene = value();
        else if (word == "--tier")
            CommandLineOptions.GraphicsTier = number(0);
        else if (word == "--do")
            CommandLineOptions.InputStepsFile = value();
        else if (word == "--server")
            CommandLineOptions.ServerAddress = value();
        else if (word == "--stopped")
            Log::ExceptionLines.insert("the game had stopped: " + value());
        else if (word == "--help") {
            std::fputs(HelpText, stdout);
            return false;
        } else if (word == "--version") {
            std::puts(Application::Build().c_str());
            return false;
        } else
            throw std::invalid_argument("there is no option " + std::string(word));
    }
    return true;
}

bool RunFrame(float seconds) { // returns false when the game has to end
    if (MustQuit || !Window::HandleEvents()) return false;
    RunFrameInParts(seconds);
    return !(CommandLineOptions.QuitAfterSeconds > 0 && Time::Now() >= CommandLineOptions.QuitAfterSeconds);
}
#ifdef __EMSCRIPTEN__
// The time of the current screen refresh in seconds. Unlike the clock, it does not depend on how late the browser calls the game.
double ScreenRefreshTimestamp() {
    return EM_ASM_DOUBLE({ return document.timeline.currentTime / 1000; });
}
#endif
int ShutDown() {
    if (!CommandLineOptions.ScreenshotFile.empty() && !Window::SaveScreenshot(CommandLineOptions.ScreenshotFile)) ExitStatus = 1;
    Application::Quitting();
    Engine::DestroyAllScenes();
    WaitForBackgroundWrites();
    BackgroundJobs::Finish();
    Preferences::Flush();
    Online::Disconnect();
    Window::Close();
    return ExitStatus;
}
} // namespace

const Options& Application::Arguments() { return CommandLineOptions; }
void Application::SetArguments(Options options) { CommandLineOptions = std::move(options); }

int Application::Run(int count, char** words) {
    try {
        if (!ReadCommandLine(count, words)) return 0;
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "cricket: %s\n%s", problem.what(), HelpText);
        return 2;
    }
    if (!CommandLineOptions.SoundLogFile.empty()) SoundLog::Open(CommandLineOptions.SoundLogFile);
    if (!CommandLineOptions.SaveFolder.empty()) GameDataFolder::SetPath(CommandLineOptions.SaveFolder);
    if (!LockDataFolder()) {
        const std::string text = "Cricket is running already, with the saves in " + GameDataFolder::Path() + ".";
        Log::Write(LogLevel::Warning, text);
        if (!CommandLineOptions.IsOffscreen) { // offscreen runs, such as tests, may run beside a game that uses the same saves
            Window::ShowMessage(text);
            return 1;
        }
    }
    Random::Shared().Seed(
        CommandLineOptions.Seed.value_or(static_cast<uint64_t>(std::chrono::system_clock::now().time_since_epoch().count())));
    if (!Window::Open()) return 1;
    if (CommandLineOptions.IsOffscreen) Window::DrawOnDemand();
    RenderingSettings::SetQuality(Device::DrawsInSoftware() ? 1 : 4);

    if (CommandLineOptions.StartScene.empty())
        Scenes::Load(0);
    else
        Scenes::Load(CommandLineOptions.StartScene).Then([](const Task<>&) {
            if (!Scenes::IsLoaded(CommandLineOptions.StartScene))
                Quit(1); // the log has the reason why the scene could not be loaded
        });
    if (!CommandLineOptions.InputStepsFile.empty()) {
        const auto steps = Assets::ReadFile(CommandLineOptions.InputStepsFile);
        if (!steps) std::fprintf(stderr, "cricket: %s cannot be read\n", CommandLineOptions.InputStepsFile.c_str());
        if (!steps) return 2;
        RunInputSteps(*steps, CommandLineOptions.InputStepsFile).Then([](const Task<std::optional<std::string>>& task) {
            const auto problem = task.Result();
            if (problem) std::fprintf(stderr, "%s\n", problem->c_str());
            if (Log::CaughtExceptions > 0)
                std::fprintf(stderr, "cricket: %d errors were caught, see above\n", Log::CaughtExceptions);
            if (problem || CommandLineOptions.IsOffscreen) Quit(problem || Log::CaughtExceptions > 0 ? 1 : 0);
        });
    }
#ifdef __EMSCRIPTEN__
    // The browser calls this function for each frame, because a loop in the game would never let the browser draw.
    static double last = emscripten_get_now();
    emscripten_set_main_loop(
        [] {
            static FrameLimiter beat;
            if (!CommandLineOptions.IsOffscreen && !beat.IsFrameDue(ScreenRefreshTimestamp(), std::clamp(FrameRate, 10, 240)))
                return;
            const double now = emscripten_get_now(), seconds = (now - std::exchange(last, now)) / 1000;
            do {
                // An offscreen game is faster than the network. To wait for a message it has to return, because the browser
                // delivers messages only between two calls.
                if (Online::SecondsToSleep() > 0) return;
                if (RunFrame(CommandLineOptions.IsOffscreen ? 1.0f / 60 : static_cast<float>(seconds))) continue;
                emscripten_cancel_main_loop();
                emscripten_force_exit(ShutDown());
                // after 100 ms the browser gets time for its own events
            } while (CommandLineOptions.IsOffscreen && emscripten_get_now() < now + 100);
        },
        0, false);
    return 0;
#else
    FrameLimiter beat;
    double last = SecondsNow();
    for (float seconds = 1.0f / 60; !MustQuit;) {
        if (!CommandLineOptions.IsOffscreen) {
            const int framesPerSecond = Window::SyncToRefreshRate(std::clamp(FrameRate, 10, 240));
            if (const double pause = beat.SecondsToWait(SecondsNow(), framesPerSecond); pause > 0)
                std::this_thread::sleep_for(std::chrono::duration<double>(pause));
            const double before = std::exchange(last, SecondsNow());
            seconds = static_cast<float>(last - before);
        }
        if (!RunFrame(seconds)) break;
    }
    return ShutDown();
#endif
}

void Application::StepFrame(float seconds) { Engine::StepFrame(seconds); }
// Runs a long frame in parts of about 1/60 second, because bats, hands, clocks and meters move once in each part. At 30 frames a
// second users would otherwise notice that a meter stops late.
void RunFrameInParts(float seconds) {
    static double work = 0;                      // moving average of the real seconds that a part takes without drawing
    const float whole = std::min(seconds, 0.1f); // after an interruption the game does not catch up on the lost time
    int parts = std::max(1, static_cast<int>(std::lround(whole * 60)));
    // Runs fewer parts on a slow processor, because more parts would make the next frame even longer.
    while (parts > 1 && work * parts > whole / 2 && !CommandLineOptions.IsOffscreen) --parts;
    for (int left = parts; left-- > 0;) {
        const double begun = SecondsNow();
        const float part = whole / static_cast<float>(parts);
        FramePartDuration = seconds / static_cast<float>(parts);
        SecondsInRemainingFrameParts = FramePartDuration * static_cast<float>(left);
        Engine::StepFrame(part, left == 0);
        work += ((left == 0 ? DrawStartTime : SecondsNow()) - begun - work) / 8;
    }
    FramePartDuration = 0;
}
int DrawnFrameCount() { return FramesDrawn; }
void Application::Quit(int status) {
    ExitStatus = status;
    MustQuit = true;
}
std::string Application::Version() { return "1.0"; }
std::string Application::Build() {
    const std::string commit = BuiltCommit(); // empty if it was built without git
    return commit.empty() ? Version() : Version() + " " + commit;
}
std::string Application::ProductName() { return "Cricket"; }
void Application::KeepScreenOn(bool awake) { Window::KeepScreenOn(awake); }
void Application::OpenLink(std::string address) { Window::OpenLink(address); }

std::string Device::Id() {
    static constexpr const char* key = "device-id";
    std::string id = Preferences::Get(key, "");
    if (!id.empty()) return id;
    for (const char byte : RandomBytes(16)) {
        id += "0123456789abcdef"[static_cast<unsigned char>(byte) >> 4];
        id += "0123456789abcdef"[static_cast<unsigned char>(byte) & 15];
    }
    Preferences::Set(key, id);
    Preferences::Flush();
    return id;
}
std::string Device::Name() {
    char name[256] = "";
    gethostname(name, sizeof name - 1);
    return name;
}
std::string Device::System() {
    utsname system{};
    uname(&system);
    return std::string(system.sysname) + " " + system.release;
}
#ifdef __EMSCRIPTEN__
int Device::MemoryInMegabytes() { // not all browsers report the memory, and none reports more than 8 GB
    return EM_ASM_INT({ return (globalThis.navigator && navigator.deviceMemory || 6) * 1024; });
}
#else
int Device::MemoryInMegabytes() { return static_cast<int>(sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGE_SIZE) / 1024); }
#endif
std::string Device::GraphicsName() { return Window::GraphicsName(); }
bool Device::DrawsInSoftware() {
    const std::string name = Window::GraphicsName();
    return name.empty() || name.find("llvmpipe") != std::string::npos || name.find("softpipe") != std::string::npos ||
           name.find("SwiftShader") != std::string::npos || name.find("Software") != std::string::npos;
}
Vec2 Device::ScreenSize() { return Window::Size(); }
void Device::EnterFullScreen(int width, int height) { Window::EnterFullScreen(width, height); }
void Device::SetSafeAreaInsets(Vec4 edges) { SafeAreaInsets = edges; }
Rect Device::SafeArea() {
    const Vec2 size = Window::Size();
    return {SafeAreaInsets.x, SafeAreaInsets.y, size.x - SafeAreaInsets.x - SafeAreaInsets.z,
            size.y - SafeAreaInsets.y - SafeAreaInsets.w};
}
float Device::DotsPerInch() { return Window::DotsPerInch(); }
bool Device::IsOnline() { return !CommandLineOptions.ShouldSimulateOffline; }
