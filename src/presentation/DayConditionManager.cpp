/*
 * Applies a ground's stored settings for the selected time of day. `Start` initializes the quality
 * level before `UpdateDayConditions` reads it, and sets sky, fog and ambient light in between.
 * `UpdateDayConditions` first applies the matching entry of `m_DayModeLightsDataHQ`; for quality
 * levels up to 2 it then lays the entry of `m_DayModeLightsData` over it, so the later values win.
 * Much of the result goes into materials, global shader values and rendering settings, not into
 * this component.
 */
#include "presentation/DayConditionManager.h"

#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Match.h"
#include "foundation/DebugUtils.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CascadedShadowRenderer.h"
#include "presentation/PostProcessingScriptable.h"
#include "presentation/QualityLevel.h"
#include "presentation/ShaderUtils.h"
#include "presentation/StadiumDataSO.h"

DESCRIBE(MaterialDetails, m_material, m_PropertyName, m_isFloat, m_materialValue, m_materialColor)
DESCRIBE(LightsConfig, m_Light, m_lightColor, m_Rotation, m_Intensity, m_IntensityMultiplier, m_CascadedShadows)
DESCRIBE(ObjectsMaterialConfig, m_Material, m_Objects)
DESCRIBE(DayModeLightsData, m_DayMode, m_materialData, m_ObjectsToDeactivate, m_ObjectsToActivate, m_EnableLightsConfig,
         m_ObjectsMaterialConfig, m_PostProcessSettings, m_UsePlanarShadows, m_CharacterShaderProbeMultiplier, m_LampReach)
DESCRIBE(DayConditionManager, m_DayModeLightsData, m_DayModeLightsDataHQ)

void DayConditionManager::Start() {
    Current = this;
    QualityLevel::Initialize();
    const int dayMode = static_cast<int>(CGameSettings::m_SelectedDayMode);
    // sky, fog and ambient light are set here, because every ground has this component
    if (const auto look = Load<StadiumDataSO>("StadiumData")) {
        look->SetSkyBox(dayMode);
        look->SetFogSettings();
        look->SetAmbientLightsData();
    }
    UpdateDayConditions(dayMode);
    CGameSettings::OnApplyGraphicsChanges();
    // compiles the shaders of the ring at the batsman's feet and of the ball's spot, rim and trail, so that the match does not
    // stop for them
    RenderingSettings::CompileShaders({"Unlit", "Blob", "Rim", "Soft"});
}

void DayConditionManager::UpdateDayConditions(int dayMode) {
    const int device = QualityLevel::m_iQualityLevel;
    // Gives the first entry for this time of day, or null. Without an entry that pass is skipped,
    // and the global settings keep the values they had.
    const auto find = [&](const std::vector<DayModeLightsData>& modes) {
        const auto found = std::ranges::find(modes, static_cast<DayMode>(dayMode), &DayModeLightsData::m_DayMode);
        return found == modes.end() ? nullptr : &*found;
    };
    if (const DayModeLightsData* data = find(m_DayModeLightsDataHQ)) {
        RenderingSettings::SetGlobalShaderValue("_LightProbeMultiplier", data->m_CharacterShaderProbeMultiplier);
        RenderingSettings::FloodlitAreaRadius = data->m_LampReach;
        // Level 0 gets no flat ground even with planar shadows; the height is then empty, which
        // differs from a height of 0.
        RenderingSettings::FlatGroundHeight = data->m_UsePlanarShadows && device >= 1 ? std::optional(0.0f) : std::nullopt;
        // Blob shadows need planar shadows. Levels below 5 then always have them, while level 5
        // has them only with floodlights: a reach of 0 turns them off there, a reach of 40 keeps
        // them on.
        CGameSettings::EnableBlobShadow = data->m_UsePlanarShadows && (device < 5 || data->m_LampReach > 0);
        // Level 5 with planar shadows gives 550 and level 3 gives 100; without planar shadows the
        // same levels give 500 and 150.
        ShaderUtils::SetGlobalMaximumLOD(data->m_UsePlanarShadows ? (device >= 5 ? 550 : 100) : device >= 5 ? 500 : 150);
        SetMaterialProperties(*data, true);
        ApplyLights(*data, true);
        ShowAndHideObjects(*data);
        ReplaceMaterialsAndEffects(*data);
    }
    if (device > 2) return;
    if (const DayModeLightsData* data = find(m_DayModeLightsData)) {
        SetMaterialProperties(*data, false);
        // Passing false leaves the shadow settings of the first pass in place; only the light's
        // own values are overridden.
        ApplyLights(*data, false);
        ShowAndHideObjects(*data);
        // An exception here is logged and `Start` goes on, with the lights and objects of this
        // pass already applied. The same step in the first pass is not guarded.
        try {
            ReplaceMaterialsAndEffects(*data);
        } catch (const std::exception&) { DebugUtils::Warning("Material Config+ PostProcessing "); }
    }
}

void DayConditionManager::SetMaterialProperties(const DayModeLightsData& data, bool skipsMissingProperties) {
    for (const MaterialDetails& detail : data.m_materialData) {
        // An entry without a material is passed over in both passes. Only the first pass also asks
        // whether the material has the property.
        if (!detail.m_material || (skipsMissingProperties && !detail.m_material->Has(detail.m_PropertyName))) continue;
        if (!detail.m_isFloat) {
            detail.m_material->Set(detail.m_PropertyName, detail.m_materialColor);
            continue;
        }
        detail.m_material->Set(detail.m_PropertyName, detail.m_materialValue);
        DebugUtils::Warning("For Material Property Float  : " + detail.m_PropertyName + "Changes done!");
    }
}

void DayConditionManager::ApplyLights(const DayModeLightsData& data, bool withShadows) {
    // Switches no light off: a light missing from the list stays as it was, unless
    // `ShowAndHideObjects` hides its object.
    for (const LightsConfig& config : data.m_EnableLightsConfig) {
        Light& light = *config.m_Light;
        light.SetEnabled(true);
        light.Intensity = config.m_Intensity;
        light.Object().SetRotation(FromEuler(config.m_Rotation));
        light.Tint = config.m_lightColor;
        light.Bounce = config.m_IntensityMultiplier;
        if (!withShadows) continue;
        if (const auto shadows = light.Object().Get<CascadedShadowRenderer>()) shadows->SetEnabled(config.m_CascadedShadows);
        ShaderUtils::SetUseCustomShadows(config.m_CascadedShadows); // if there are several lights, the last one decides
    }
}

void DayConditionManager::ShowAndHideObjects(const DayModeLightsData& data) {
    for (const Ref<SceneObject>& object : data.m_ObjectsToDeactivate)
        if (object) object->SetActive(false);
    // Runs after the hiding, so an object in both lists ends up visible.
    for (const Ref<SceneObject>& object : data.m_ObjectsToActivate)
        if (object) object->SetActive(true);
}

void DayConditionManager::ReplaceMaterialsAndEffects(const DayModeLightsData& data) {
    SetMaterialOnObjects(data.m_ObjectsMaterialConfig);
    if (!data.m_PostProcessSettings) return;
    for (const auto& effects : FindAllInScenes<PostProcessingScriptable>()) {
        if (data.m_PostProcessSettings->m_Path.empty()) continue;
        // The settings and their path are replaced together, before `Refresh` and
        // `SetShaderParams` are called, so that neither runs on a mixture of old and new.
        effects->m_PPSettings = data.m_PostProcessSettings;
        effects->m_PPSettingsPath = data.m_PostProcessSettings->m_Path;
        effects->Refresh();
        effects->SetShaderParams();
    }
}

void DayConditionManager::SetMaterialOnObjects(const std::vector<ObjectsMaterialConfig>& configs) {
    // Replaces the renderer's whole list of materials: one that had three is left with this single
    // one.
    for (const ObjectsMaterialConfig& config : configs)
        for (const Ref<Renderer>& renderer : config.m_Objects) renderer->Materials = {config.m_Material};
}
