// Access to the running program, to the device and to the log.
#pragma once
#include "platform/maths/Maths.h"

// The options of the command line. Tests and benchmarks set them with `SetArguments`.
struct Options {
    bool IsOffscreen = false, ShouldSimulateOffline = false, HasRewardedAdverts = false;
    // the size of the window in pixels; the graphics tier from 0 to 5, or -1 to choose it by the graphics card
    int Width = 1280, Height = 720, GraphicsTier = -1;
    float QuitAfterSeconds = 0; // seconds of game time after which the program ends; 0: never
    std::string ScreenshotFile, SaveFolder, StartScene, InputStepsFile, SoundLogFile;
    // address of the server for online play and accounts; if missing, the game uses the address in its assets
    std::optional<std::string> ServerAddress;
    std::optional<uint64_t> Seed;
};

struct Application {
    static const Options& Arguments();
    static void SetArguments(Options options);
    static int Run(int count, char** words); // runs the game until it ends; returns the exit status
    static Listeners<> Quitting, LowMemory;
    static std::string Version(), ProductName();
    static std::string Build(); // the version and the commit, such as "1.0 3445201b"; for developers
    static void Quit(int status = 0);
    static void OpenLink(std::string address); // a web page, a store's page or a new e-mail
    static void KeepScreenOn(bool awake);      // keeps the screen from switching off while nobody touches it
    // asks the browser not to delete the saves when it runs out of space; does nothing outside of browsers
    static void RequestPersistentSaves();
    static int FrameRate; // wanted frames a second; there are more if the screen's refresh rate is not a multiple of this
    static void StepFrame(float seconds = 1.0f / 60);
};
struct Device {
    static std::string Id(), Name(), System(), GraphicsName();
    static bool DrawsInSoftware(); // there is no graphics card, so the processor draws
    static int MemoryInMegabytes();
    static Vec2 ScreenSize();
    static void EnterFullScreen(int width, int height); // uses the nearest resolution that the screen supports
    static Rect SafeArea();                             // the pixels of the screen that no camera notch or round corner covers
    static void SetSafeAreaInsets(Vec4 edges);          // pixels that are covered at the left, bottom, right and top edge
    static float DotsPerInch();
    static bool IsOnline();
};
struct Log {
    static bool IsEnabled; // if false, `Write` logs nothing; caught exceptions are logged anyway
    static Listeners<LogLevel, std::string> Written;
    static int CaughtExceptions; // exceptions that the engine has caught; a test fails if it did not expect them
    // what was logged about them, and the error that had stopped the game before it was started again
    static std::set<std::string> ExceptionLines;
    static void Write(LogLevel level, std::string_view text);
};
