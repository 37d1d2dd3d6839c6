// The window and its OpenGL context, or an offscreen surface in its place. Without either the size is that of the options.
#pragma once
#include "platform/maths/Maths.h"

struct Window {
    static bool Open(); // false: there is no way to draw; the log tells why
    static void Close();
    static bool IsOpen();
    static void DrawOnDemand(); // offscreen: draws a frame only when somebody asks for its picture
    static bool MustDraw();     // whether this frame has to be drawn
    static bool HandleEvents(); // false when the player closes the window
    static Vec2 Size();         // pixels
    static void FillScreen(int width, int height);
    static std::string GraphicsName();
    static std::vector<uint8_t> Picture();            // the pixels of the last frame: four bytes each, the lowest row first
    static bool SavePicture(const std::string& file); // saves that as PNG
    static void Present();                            // swaps the buffers
    static bool IsIntact();                           // the window still shows the last frame
    static void ShowMessage(const std::string& text); // in a message box, also before there is a window
    // What its surroundings do: Surroundings.cpp, in a browser Surroundings_Browser.cpp.
    static float DotsPerInch();
    static void KeepAwake(bool awake);
    // Lets each frame stay for the same number of the screen's refreshes, and returns the frame rate that this gives: at least
    // the wanted one, and less than twice as much. Not for browsers, which ask for each frame themselves.
    static int SyncToScreen(int framesPerSecond);
    static void OpenLink(const std::string& address);

private:
    static bool IsLink(const std::string& address); // that is to be opened; the log tells why not
};
