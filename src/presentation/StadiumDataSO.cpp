#include "presentation/StadiumDataSO.h"

#include "data/CGameSettings_Match.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "presentation/QualityLevel.h"

DESCRIBE(AmbientLightsData, m_Scene, m_DayMode, m_EnviromentIntesityMultiplier, m_AmbientLightColor, m_GroundColor)
DESCRIBE(FogSettingsData, m_EnableFog, m_Scene, m_DayMode, m_FogColor, m_FogStart, m_FogEnd, m_QualitiesToEnableFog)
DESCRIBE(StadiumDataSO, m_MorningSky, m_AfternoonSky, m_EveningSky, m_NightSky, m_AmbientLightsData, m_fogSettingsData)

template <class T> static const T* RowOfMatch(const std::vector<T>& rows) {
    const auto of = [&](CGameSettings_EGameScenes scene) {
        const auto found = std::ranges::find_if(
            rows, [scene](const T& row) { return row.m_Scene == scene && row.m_DayMode == CGameSettings::m_SelectedDayMode; });
        return found == rows.end() ? nullptr : &*found;
    };
    const T* own = of(CGameSettings::m_SelectedStadiumScene);
    // a row without a ground applies to every ground that has no row of its own
    return own ? own : of(CGameSettings_EGameScenes::None);
}

void StadiumDataSO::SetSkyBox(int dayMode) const {
    const std::array skies{&m_MorningSky, &m_AfternoonSky, &m_EveningSky, &m_NightSky};
    if (dayMode >= 0 && static_cast<size_t>(dayMode) < skies.size())
        RenderingSettings::Sky = *skies[static_cast<size_t>(dayMode)];
}

void StadiumDataSO::SetFogSettings() const {
    if (!m_fogSettingsData) {
        RenderingSettings::HasFog = false;
        return;
    }
    const FogSettingsData* row = RowOfMatch(*m_fogSettingsData);
    if (!row) return;
    const auto& levels = row->m_QualitiesToEnableFog;
    RenderingSettings::HasFog =
        row->m_EnableFog && std::ranges::find(levels, static_cast<eQuality>(RenderingSettings::Quality())) != levels.end();
    if (!RenderingSettings::HasFog) return;
    RenderingSettings::Fog = row->m_FogColor;
    RenderingSettings::FogStart = row->m_FogStart;
    RenderingSettings::FogEnd = row->m_FogEnd;
}

void StadiumDataSO::SetAmbientLightsData() const {
    const AmbientLightsData* row = RowOfMatch(m_AmbientLightsData);
    if (!row) return;
    RenderingSettings::AmbientIntensity = row->m_EnviromentIntesityMultiplier;
    RenderingSettings::SkyAmbient = row->m_AmbientLightColor;
    RenderingSettings::GroundAmbient = row->m_GroundColor;
}
