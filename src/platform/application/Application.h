// The program, the device it runs on, and its log.
#pragma once
#include "platform/maths/Maths.h"

struct Application {
    static int Run(int count, char** words); // the command line, until the game ends; its exit status
    static Listeners<> Quitting, LowMemory;
    static std::string Version(), ProductName();
    static void Quit();
    static void OpenLink(std::string address); // web, store or mail
    static void KeepAwake(bool awake);         // the screen
    static void StepFrame(float seconds = 1.0f / 60);
};
struct Device {
    static std::string Id(), Name(), System(), GraphicsName();
    static int MemoryInMegabytes();
    static Vec2 ScreenSize();
    static Rect SafeArea();
    static float DotsPerInch();
    static bool IsOnline();
};
struct Log {
    static bool IsOn;
    static Listeners<LogLevel, std::string> Written;
    static void Write(LogLevel level, std::string_view text);
};
