// The game's window with its OpenGL context, or an offscreen surface in its place. While neither is open, `Size` is the size that
// the options ask for.
#pragma once
#include "platform/maths/Maths.h"

struct Window {
    static bool Open(); // returns false if nothing can be drawn, and prints the reason
    static void Close();
    static bool IsOpen();
    static void DrawOnDemand();         // for offscreen runs: draws a frame only when `CaptureFrame` needs it
    static bool ShouldDrawEveryFrame(); // false while the window is hidden or frames are drawn on demand
    static bool HandleEvents();         // returns false if the user has closed the window
    static Vec2 Size();                 // the size of the drawing area in pixels
    static void EnterFullScreen(int width, int height);
    static std::string GraphicsName();
    // the pixels of the last frame: four bytes each (RGBA), lowest row first
    static std::vector<uint8_t> CaptureFrame();
    static bool SaveScreenshot(const std::string& file); // writes the last frame to a PNG file
    static void Present();                               // swaps the buffers, so that the new frame appears
    // false after the window may have been covered, moved or resized: the frame must be drawn again, even if nothing moved
    static bool IsLastFrameVisible();
    static void ShowMessage(const std::string& text); // in a message box, which works even before the window is open
    // The following functions are defined in DeviceFeatures.cpp, and for browsers in DeviceFeatures_Browser.cpp.
    static float DotsPerInch();
    static void KeepScreenOn(bool awake);
    // Sets for how many screen refreshes each frame stays visible, the same number for all frames. Returns the resulting frame
    // rate: at least the wanted one, and less than twice as much. Not available in browsers.
    static int SyncToRefreshRate(int framesPerSecond);
    static void OpenLink(const std::string& address);

private:
    // Only web pages, e-mails and store pages may be opened. Offscreen runs open nothing, but log the address.
    static bool IsLinkAllowed(const std::string& address);
};
