#pragma once

class Material;
class Renderer;
enum class DayMode;

struct PitchMaterialsConfig {
    ::DayMode m_DayMode{};
    std::shared_ptr<Material> m_DryPitch, m_GreenPitch, m_HardPitch;
};

class CPitchMaterialManager : public Behaviour { // shows the pitch with the material of its type: dry, green or hard
public:
    std::vector<Ref<Renderer>> m_Pitch;
    std::vector<PitchMaterialsConfig> m_PitchMaterialsConfig;
    void SetPitchMaterial(const std::shared_ptr<Material>& material);

protected:
    void Start() override;
};
