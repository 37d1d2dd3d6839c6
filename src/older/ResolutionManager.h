#pragma once

// Switches a full screen between its native resolution and a lower one, for slow devices.
struct ResolutionManager {
    static int HighResolutionWidth, HighResolutionHeight, LowResolutionWidth, LowResolutionHeight;
    static bool bInit;
    static float xScaleFactor, yScaleFactor;
    static constexpr float xScaleFactorAndroid = 0.6f, yScaleFactorAndroid = 0.6f;

    static void Init(); // sets the height of the low resolution to 720 pixels
    // Sets the low resolution to 60% of the screen's width and height. `x` and `y` are only stored.
    static void Init(float x, float y);
    static void SetScaleFactor(float x, float y);
    static void SetLowResolution();
    static void SetHighResolution();

private:
    static void StoreNativeResolution();
    static bool SetScaleFactorsIfValid(float x, float y);
};
