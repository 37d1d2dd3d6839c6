// The program, the device it runs on, and its log.
#pragma once
#include "platform/maths/Maths.h"

// What the command line asks for.
struct Options {
    bool IsOffscreen = false, IsOffline = false, WatchesAdverts = false;
    int Width = 1280, Height = 720, Tier = -1; // -1: by the graphics card
    float QuitAfter = 0;                       // seconds of game time, 0: never
    std::string Screenshot, Data, Scene, Do, Sounds;
    std::optional<std::string> Server; // for online play and accounts; without it, what the assets name
    std::optional<uint64_t> Seed;
};

struct Application {
    static const Options& Arguments();
    static void SetArguments(Options options); // in place of a command line, for tests and benchmarks
    static int Run(int count, char** words);   // the command line, until the game ends; its exit status
    static Listeners<> Quitting, LowMemory;
    static std::string Version(), ProductName();
    static void Quit(int status = 0);
    static void OpenLink(std::string address); // web, store or mail
    static void KeepAwake(bool awake);         // the screen
    static void KeepSaves();                   // asks a browser not to delete the saves: there is something to lose now
    static int FrameRate;                      // a second; a window has up to twice as many where the screen needs it
    static void StepFrame(float seconds = 1.0f / 60);
};
struct Device {
    static std::string Id(), Name(), System(), GraphicsName();
    static bool DrawsInSoftware(); // there is no graphics card
    static int MemoryInMegabytes();
    static Vec2 ScreenSize();
    static void FillScreen(int width, int height); // at that resolution, or the nearest one it has
    static Rect SafeArea();                        // the part of the screen that no camera notch or round corner covers
    static void SetSafeAreaInsets(Vec4 edges);     // in pixels: left, bottom, right, top
    static float DotsPerInch();
    static bool IsOnline();
};
struct Log {
    static bool IsOn; // silences all levels
    static Listeners<LogLevel, std::string> Written;
    static int CaughtCount; // exceptions that the engine has caught; a test fails if it does not expect them
    static void Write(LogLevel level, std::string_view text);
};
