#pragma once

// Switches a full screen between its native resolution and a lower one, for slow devices.
struct ResolutionManager {
    static int HighResolutionWidth, HighResolutionHeight, LowResolutionWidth, LowResolutionHeight;
    static bool bInit;
    static float xScaleFactor, yScaleFactor;
    static constexpr float xScaleFactorAndroid = 0.6f, yScaleFactorAndroid = 0.6f;

    static void Init(); // the low resolution is 720 pixels high
    // the low resolution is a fixed share of the screen, the one for phones
    static void Init(float x, float y);
    static void SetScaleFactor(float x, float y);
    static void SetLowResolution();
    static void SetHighResolution();

private:
    static void SaveScreenSize();
    static bool SetFactors(float x, float y);
};
