// Switches for features of this build, and small helper functions
#pragma once

enum class CGameSettings_EResolution;
struct TimeFormat;

namespace CGameSettings {
inline constexpr const char *AndroidAppend = "_Android", *WindowsAppend = "_Android", *OSXAppend = "_Android";
inline constexpr const char *IOSAppend = "_IOS", *WebGLAppend = "_WebGL", *LOCALIZATION_APPEND_KEY_FOR_PC = "_PC";
inline constexpr int CURRENT_GAME_VERSION = 4, NOTIFY_FOR_NO_OF_DAYS = 1, mPlayerNameNeededLength = 8;
inline constexpr float clickDelayedTime = 0.3f, m_FielderFootDistanceFromFielderCenterPos = 0.17f;
inline constexpr bool ShowCheerLeaders = false, BypassTutorial = false;
inline constexpr bool CanStrikerMoveAlongTheCrease = true, UpgradePlayerLevelWise = true;
extern const std::string ZenTraboStoreLink, GravellonStoreLink;

extern bool m_UsePredefinedPlayerOrder;
extern bool m_UsePlayerUpgradeSystem; // if false, there are no experience points, tokens and upgrade pages
extern bool m_UseEconomy;             // if false, coins are neither earned nor spent, and the store stays closed
extern bool m_EnableUserGameNameFeature, m_EnableDifficultySettings, m_SavePlayerCardOnCloud, AutoplayFeatureEnabled;
extern bool m_EnableLogs, m_EnableLogError, UseNewSfxClips, TeamUpgradeEnabled, m_EnableSliderForDebugging, EnableBlobShadow;
extern bool m_ShowGamePadControls;
extern int DefaultQualitySettings;
extern CGameSettings_EResolution CurrentResolution;
extern std::string m_UIAssetPath;
extern std::string LoadingText; // what the match is loading; no page shows this text
extern std::string GenericPopupText;
extern int m_MaxAccetablePingRate; // in milliseconds
extern bool m_PingRateRemoteValueFetched;
extern bool m_IsAddressableAssetsLoaded; // true once the start-up assets are loaded; the first screen waits for this
extern bool m_IsRateUsPopUpVisible, isSalePopupLoaded, isSuperStarOfTheDayValues;
extern Listeners<> OnApplyGraphicsChanges; // called after sky, fog and light have been set for the match's time of day
extern TimeFormat m_Time;                  // time left until the next day or challenge, for countdowns

std::string AppendPlatform(std::string_view name);
std::string RemovePlatform(std::string_view name);
std::string GetAspectRatio(int x = 0, int y = 0); // aspect ratio of the screen, such as "16:9"; the parameters are ignored
std::string AspectRatioOf(Vec2 size);
void LockTargetFPS(int targetFPS);
std::string RandomString(int length);
bool UserProfileEnabled();
} // namespace CGameSettings
