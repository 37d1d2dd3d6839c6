// The window with its drawing context, or the picture that stands for it. Without one the size is that of the options.
#pragma once
#include "platform/maths/Maths.h"

struct Window {
    static bool Open(); // false: there is no way to draw; the log tells why
    static void Close();
    static bool IsOpen();
    static void DrawOnDemand(); // offscreen: only frames whose picture somebody wants
    static bool IsSeen();       // this frame must be drawn
    static bool HandleEvents(); // false when the player closes the window
    static Vec2 Size();         // pixels
    static void FillScreen(int width, int height);
    static std::string GraphicsName();
    static std::vector<uint8_t> Picture();            // what was drawn last: four bytes a pixel, the lowest row first
    static bool SavePicture(const std::string& file); // the same as PNG
    static void Show();                               // what was drawn
    static bool IsIntact();                           // it still shows that
    static void Tell(const std::string& text);        // in a box of the system, also before there is a window
    // What its surroundings do: Surroundings.cpp, in a browser Surroundings_Browser.cpp.
    static float DotsPerInch();
    static void KeepAwake(bool awake);
    static void OpenLink(const std::string& address);

private:
    static bool IsLink(const std::string& address); // that is to be opened; the log tells why not
};
