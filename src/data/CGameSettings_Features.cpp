#include "data/CGameSettings_Features.h"

#include <chrono>

#include "foundation/DebugUtils.h"
#include "foundation/ModeEnums.h"
#include "foundation/TimeFormat.h"
#include "platform/application/Application.h"
#include "platform/core/Random.h"
#include "services/PlatformServices.h"

namespace CGameSettings {
const std::string ZenTraboStoreLink, GravellonStoreLink;
bool m_UsePredefinedPlayerOrder = true;
bool m_UsePlayerUpgradeSystem = true;
bool m_UseEconomy = true;
bool m_EnableUserGameNameFeature, m_EnableDifficultySettings;
bool m_SavePlayerCardOnCloud = true;
bool AutoplayFeatureEnabled;
bool m_EnableLogs = true;
bool m_EnableLogError = true;
bool UseNewSfxClips = true;
bool TeamUpgradeEnabled = true;
bool m_EnableSliderForDebugging, EnableBlobShadow, m_ShowGamePadControls;
int DefaultQualitySettings = 3;
EResolution CurrentResolution = EResolution::Res_16_9;
std::string m_UIAssetPath, LoadingText, GenericPopupText;
int m_MaxAccetablePingRate = 150;
bool m_PingRateRemoteValueFetched, m_IsAddressableAssetsLoaded, m_IsRateUsPopUpVisible, isSalePopupLoaded,
    isSuperStarOfTheDayValues;
Listeners<> OnApplyGraphicsChanges;
TimeFormat m_Time;
} // namespace CGameSettings

std::string CGameSettings::AppendPlatform(std::string_view name) { return std::string(name) + AndroidAppend; }
std::string CGameSettings::RemovePlatform(std::string_view name) {
    std::string rest(name);
    const std::string_view suffix = AndroidAppend;
    for (size_t at = rest.find(suffix); at != std::string::npos; at = rest.find(suffix, at)) rest.erase(at, suffix.size());
    return rest;
}
std::string CGameSettings::GetAspectRatio(int, int) { return AspectRatioOf(Device::ScreenSize()); }
std::string CGameSettings::AspectRatioOf(Vec2 size) {
    if (size.x <= 0 || size.y <= 0) return "0:0"; // a minimised window has no size
    const float ratio = size.x / size.y;
    int height = 1; // the smallest whole-number ratio, such as 16:9
    while (height < 200 && Round(ratio * height, 2) != Round(ratio * height)) ++height;
    return std::to_string(std::lround(ratio * height)) + ":" + std::to_string(height);
}
void CGameSettings::LockTargetFPS(int targetFPS) {
    Application::FrameRate = targetFPS;
    DebugUtils::Log("Locked target FPS " + std::to_string(targetFPS));
}
std::string CGameSettings::RandomString(int length) {
    static Random chance(static_cast<uint64_t>(std::chrono::system_clock::now().time_since_epoch().count()));
    constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
    std::string text;
    while (static_cast<int>(text.size()) < length) text += letters[chance.Between(0, static_cast<int>(letters.size()))];
    return text;
}
bool CGameSettings::UserProfileEnabled() {
    const auto titleData = PlatformServices::TitleData();
    return titleData && titleData->UserProfileEnabled();
}
