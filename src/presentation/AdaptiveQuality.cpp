#include "presentation/AdaptiveQuality.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Running.h"
#include "platform/application/Application.h"
#include "platform/application/FramePacing.h"
#include "platform/core/Engine.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/DayConditionManager.h"

namespace {
constexpr const char* HighestQualityPreference = "FittingQuality";

// Measures frames only on a ground, and not in the first seconds after it was loaded, which are always slow.
[[maybe_unused]] const bool IsAdaptiveQualityRegistered = OnFramePhase(FramePhase::Draw, 100, [](float seconds) {
    constexpr float settles = 5;
    static AdaptiveQuality pictures;
    static bool isDue = false;
    if (IsGraphicsNameReliable() || Application::Arguments().GraphicsTier >= 0 || Preferences::Has("QualityLevelKey")) return;
    if (!DayConditionManager::Current || Time::SinceSceneLoad() < settles) {
        pictures = {};
        return;
    }
    isDue = isDue || (seconds > 0 && pictures.RecordFrameAndDetectSlowness(seconds));
    // the quality is not changed while the ball is in play, because that stops the game for a moment
    if (!isDue || RenderingSettings::Quality() == 0 || CGameSettings::isBowlingProjectileUpdating || CGameSettings::m_bBallHit)
        return;
    isDue = false;
    const int level = RenderingSettings::Quality() - 1;
    Preferences::Set(HighestQualityPreference, level);
    CGameSettings::EnableBlobShadow = level < 2 || RenderingSettings::FloodlitAreaRadius > 0;
    RenderingSettings::SetQuality(level);
});
} // namespace

int AdaptiveQuality::HighestQualityLevel() { return Preferences::Get(HighestQualityPreference, 5); }

bool AdaptiveQuality::RecordFrameAndDetectSlowness(float seconds) {
    constexpr float stretch = 4, least = 24; // length of one measurement in seconds, lowest acceptable frame rate
    constexpr int isLong = 3;
    Seconds += seconds;
    ++FrameCount;
    if (Seconds < stretch) return false;
    SlowPeriodsInRow = static_cast<float>(FrameCount) < least * Seconds ? SlowPeriodsInRow + 1 : 0;
    Seconds = 0;
    FrameCount = 0;
    if (SlowPeriodsInRow < isLong) return false;
    SlowPeriodsInRow = 0;
    return true;
}
