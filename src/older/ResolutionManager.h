#pragma once

// Switches a full screen between its own resolution and a lower one, for devices that draw slowly.
struct ResolutionManager {
    static int HighResolutionWidth, HighResolutionHeight, LowResolutionWidth, LowResolutionHeight;
    static bool bInit;
    static float xScaleFactor, yScaleFactor;
    static constexpr float xScaleFactorAndroid = 0.6f, yScaleFactorAndroid = 0.6f;

    static void Init();                 // low: 720 pixels high
    static void Init(float x, float y); // low: the phones' part of the screen
    static void SetScaleFactor(float x, float y);
    static void SetLowResolution();
    static void SetHighResolution();

private:
    static void RememberScreen();
    static bool KeepFactors(float x, float y);
};
