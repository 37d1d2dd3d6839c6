/*
 * Computes a native and a lower screen size and switches the full screen between them. The sizes
 * are shared static state, and each `Init` stores the native size before deriving the low one from
 * it.
 */
#include "older/ResolutionManager.h"
#include "platform/application/Application.h"

int ResolutionManager::HighResolutionWidth = 0, ResolutionManager::HighResolutionHeight = 0;
int ResolutionManager::LowResolutionWidth = 0, ResolutionManager::LowResolutionHeight = 0;
bool ResolutionManager::bInit = false;
float ResolutionManager::xScaleFactor = 0.8f, ResolutionManager::yScaleFactor = 0.8f;

void ResolutionManager::StoreNativeResolution() {
    // Only the first call reads the screen, so a size read after a switch cannot replace the
    // native one.
    if (std::exchange(bInit, true)) return;
    HighResolutionWidth = static_cast<int>(Device::ScreenSize().x);
    HighResolutionHeight = static_cast<int>(Device::ScreenSize().y);
}
bool ResolutionManager::SetScaleFactorsIfValid(float x, float y) {
    // Both factors must lie strictly between 0 and 1; otherwise neither is stored.
    if (x <= 0 || x >= 1 || y <= 0 || y >= 1) return false;
    xScaleFactor = x;
    yScaleFactor = y;
    return true;
}
void ResolutionManager::Init() {
    StoreNativeResolution();
    LowResolutionHeight = 720;
    // Keeps the aspect ratio: 2160 x 1080 becomes 1440 x 720. Integer division would drop the
    // fraction of the ratio.
    LowResolutionWidth =
        static_cast<int>(static_cast<float>(HighResolutionWidth) / static_cast<float>(HighResolutionHeight) * 720);
}
void ResolutionManager::Init(float x, float y) {
    StoreNativeResolution();
    SetScaleFactorsIfValid(x, y);
    LowResolutionWidth = static_cast<int>(xScaleFactorAndroid * static_cast<float>(HighResolutionWidth));
    LowResolutionHeight = static_cast<int>(yScaleFactorAndroid * static_cast<float>(HighResolutionHeight));
}
void ResolutionManager::SetScaleFactor(float x, float y) {
    if (SetScaleFactorsIfValid(x, y)) Init();
}
void ResolutionManager::SetLowResolution() {
    // This recomputes the low size at 720 pixels high, replacing one set by the other `Init`.
    Init();
    Device::EnterFullScreen(LowResolutionWidth, LowResolutionHeight);
}
void ResolutionManager::SetHighResolution() {
    Init();
    Device::EnterFullScreen(HighResolutionWidth, HighResolutionHeight);
}
