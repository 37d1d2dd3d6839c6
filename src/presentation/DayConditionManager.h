// Sets up a ground for the time of day: its lights, materials and shadows, and which objects are visible.
#pragma once
#include "platform/maths/Maths.h"

class Light;
class Material;
class Renderer;
enum class DayMode;
struct PostProcessSettings;

struct MaterialDetails {
    std::shared_ptr<Material> m_material;
    std::string m_PropertyName;
    bool m_isFloat = false;
    float m_materialValue = 0;
    Colour m_materialColor;
};
struct LightsConfig {
    Ref<Light> m_Light;
    Colour m_lightColor;
    Vec3 m_Rotation{0};
    float m_Intensity = 1, m_IntensityMultiplier = 1;
    bool m_CascadedShadows = true;
};
struct ObjectsMaterialConfig {
    std::shared_ptr<Material> m_Material;
    std::vector<Ref<Renderer>> m_Objects;
};
struct DayModeLightsData {
    ::DayMode m_DayMode{};
    std::vector<MaterialDetails> m_materialData;
    std::vector<Ref<SceneObject>> m_ObjectsToDeactivate, m_ObjectsToActivate;
    std::vector<LightsConfig> m_EnableLightsConfig;
    std::vector<ObjectsMaterialConfig> m_ObjectsMaterialConfig;
    std::shared_ptr<PostProcessSettings> m_PostProcessSettings;
    bool m_UsePlanarShadows = false;
    float m_CharacterShaderProbeMultiplier = 1;
    float m_LampReach = 0; // range of the floodlights in metres; 0 while the sun shines
};

class DayConditionManager : public Behaviour {
public:
    static inline Ref<DayConditionManager> Current;       // the component of the loaded ground
    std::vector<DayModeLightsData> m_DayModeLightsData;   // overrides for slow devices, applied after `m_DayModeLightsDataHQ`
    std::vector<DayModeLightsData> m_DayModeLightsDataHQ; // in spite of its name, applied on every device

    void UpdateDayConditions(int dayMode);
    void SetMaterialOnObjects(const std::vector<ObjectsMaterialConfig>& configs);

protected:
    void Start() override;

private:
    void SetMaterialProperties(const DayModeLightsData& data, bool skipsMissingProperties);
    void ApplyLights(const DayModeLightsData& data, bool withShadows);
    void ShowAndHideObjects(const DayModeLightsData& data);
    void ReplaceMaterialsAndEffects(const DayModeLightsData& data);
};
