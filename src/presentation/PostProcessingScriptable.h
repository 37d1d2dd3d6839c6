// Effects over the finished picture, on the best devices only: glow, streaks, rays of the sun, tones.
#pragma once
#include "platform/maths/Maths.h"

class Camera;
class Material;
struct Texture;

enum class PostProcessSettings_EQuality { Low, Medium, High };
struct PostProcessSettings {
    using EQuality = PostProcessSettings_EQuality;
    bool m_bBloom = false;
    float m_fBloomThreshold = 1, m_fBloomIntensity = 1;
    int m_iBloomIterations = 1;
    float m_fBloomBlurSize = 0.5f;
    bool m_bHQBloom = false; // four sizes of glow
    Vec4 m_fBloomIntensities{1}, m_fBloomBlurSizes{1};
    bool m_bLensFlares = false;
    Colour m_cLensFlareColor{1, 1, 1, 1};
    float m_fLensFlareSize = 1;
    int m_iLensFlareInterations = 1;
    float m_fExposure = 2, m_fBrightness = 1, m_fContrast = 1, m_fSaturation = 1;
    bool m_bGodRays = false;
    float m_fGodRaysExposure = 0.5f, m_fDensity = 0.29f, m_fWeight = 1.2f;
    EQuality m_GodRaysQuality = EQuality::Low;
    float m_Aberration = 0;
    std::string m_Path; // its own
};

class PostProcessingScriptable : public Behaviour {
public:
    std::shared_ptr<PostProcessSettings> m_PPSettings;
    std::string m_PPSettingsPath;
    void Refresh();         // after other settings: finds the sun
    void SetShaderParams(); // what of it is on
    void SetAberration(float amount);

protected:
    void OnDisable() override;

private:
    using Picture = std::shared_ptr<Texture>;
    using Seen = std::shared_ptr<const Texture>;
    Picture Take(int width, int height); // until the end of the frame
    Material& Look(const std::string& shader);
    void Blur(const Seen& from, const Picture& into, Vec2 offsets);
    void Soften(const Seen& from, const Picture& into, float size, int times);
    void Draw(const Seen& picture);
    Picture Glow(const Picture& bright);
    Picture Streaks(const Picture& bright);
    Picture Rays(const Seen& picture, const Picture& half, const Picture& quarter);

    struct Spare {
        Picture Target;
        bool IsTaken = false;
    };
    std::vector<Spare> Spares;
    std::map<std::string, std::shared_ptr<Material>> Looks;
    Ref<SceneObject> m_tSun;
    bool HasBloom = false, HasFlares = false, HasRays = false;
    float Across = 1; // the screen's width by its height
};
