#include "presentation/FittingQuality.h"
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
constexpr const char* Kept = "FittingQuality";

// Measures frames only on a ground, and not in the first seconds after it was loaded, which are always slow.
[[maybe_unused]] const bool Watches = OnTurn(Turn::Draw, 100, [](float seconds) {
    constexpr float settles = 5;
    static FittingQuality pictures;
    static bool isDue = false;
    if (IsGraphicsNameTrue() || Application::Arguments().Tier >= 0 || Preferences::Has("QualityLevelKey")) return;
    if (!DayConditionManager::OfTheGround || Time::SinceSceneLoad() < settles) {
        pictures = {};
        return;
    }
    isDue = isDue || (seconds > 0 && pictures.IsTooSlow(seconds));
    if (!isDue || Scenery::Quality() == 0 || CGameSettings::isBowlingProjectileUpdating || CGameSettings::m_bBallHit) return;
    isDue = false; // the quality is not changed while the ball is in play, because that stops the game for a moment
    const int level = Scenery::Quality() - 1;
    Preferences::Set(Kept, level);
    CGameSettings::EnableBlobShadow = level < 2 || Scenery::LightReach > 0;
    Scenery::SetQuality(level);
});
} // namespace

int FittingQuality::Highest() { return Preferences::Get(Kept, 5); }

bool FittingQuality::IsTooSlow(float seconds) {
    constexpr float stretch = 4, least = 24; // length of one measurement in seconds, lowest acceptable frame rate
    constexpr int isLong = 3;
    Seconds += seconds;
    ++Pictures;
    if (Seconds < stretch) return false;
    SlowStretches = static_cast<float>(Pictures) < least * Seconds ? SlowStretches + 1 : 0;
    Seconds = 0;
    Pictures = 0;
    if (SlowStretches < isLong) return false;
    SlowStretches = 0;
    return true;
}
