// Sky, fog and ambient light for every ground and time of day. `DayConditionManager` applies them when a ground is loaded.
#pragma once
#include "foundation/ModeEnums.h"
#include "platform/maths/Maths.h"

class Material;
enum class DayMode;
enum class eQuality;

struct AmbientLightsData {
    CGameSettings_EGameScenes m_Scene = CGameSettings_EGameScenes::None;
    ::DayMode m_DayMode{};
    float m_EnviromentIntesityMultiplier = 1;
    Colour m_AmbientLightColor;
    Colour m_GroundColor{0.42f, 0.45f, 0.34f, 1}; // ambient light from below, reflected by the grass
};
struct FogSettingsData {
    bool m_EnableFog = false;
    CGameSettings_EGameScenes m_Scene = CGameSettings_EGameScenes::None;
    ::DayMode m_DayMode{};
    Colour m_FogColor;
    float m_FogStart = 0, m_FogEnd = 0;
    std::vector<eQuality> m_QualitiesToEnableFog;
};

struct StadiumDataSO {
    std::shared_ptr<Material> m_MorningSky, m_AfternoonSky, m_EveningSky, m_NightSky;
    std::vector<AmbientLightsData> m_AmbientLightsData;
    std::optional<std::vector<FogSettingsData>> m_fogSettingsData;

    void SetSkyBox(int dayMode) const;
    void SetFogSettings() const;
    void SetAmbientLightsData() const;
};
