// Post-processing effects, on the fastest devices only: bloom, lens dirt, lens flares, depth of field, god rays, motion blur,
// automatic exposure and colour grading. While a page covers the match, they also provide the blurred image for `BlurredScene`.
#pragma once
#include "platform/maths/Maths.h"

class Material;
struct Texture;

enum class PostProcessSettings_EQuality { Low, Medium, High };
struct PostProcessSettings {
    using EQuality = PostProcessSettings_EQuality;
    bool m_bBloom = false;
    float m_fBloomThreshold = 1, m_fBloomIntensity = 1;
    int m_iBloomIterations = 1;
    float m_fBloomBlurSize = 0.5f;
    bool m_bHQBloom = false; // high quality: combines the glow of four sizes
    Vec4 m_fBloomIntensities{1}, m_fBloomBlurSizes{1};
    bool m_bLensFlares = false;
    Colour m_cLensFlareColor{1, 1, 1, 1};
    float m_fLensFlareSize = 1;
    int m_iLensFlareInterations = 1;
    bool m_bLensDirt = false;
    std::shared_ptr<const Texture> m_LensDirtTexture;
    std::string m_LensDirtPath;
    float m_fLensDirtMultiplier = 1, m_fLensDirtExtent = 1;
    float m_fExposure = 2, m_fBrightness = 1, m_fContrast = 1, m_fSaturation = 1;
    // colour table of 16 squares side by side, one for each level of blue; red increases to the right, green upwards
    std::shared_ptr<const Texture> m_LUT;
    std::string m_LUTPath;
    float m_fColorGradingMult = 0;
    bool m_bDOF = false, m_bBokeh = false;
    // the focus distance is a fraction of the camera's far distance
    float m_fBokehSize = 1.2f, m_fFocusDistance = 0.5f, m_fApature = 1;
    bool m_bSmartBlur = true;
    bool m_bGodRays = false;
    float m_fGodRaysExposure = 0.5f, m_fDensity = 0.29f, m_fWeight = 1.2f;
    EQuality m_GodRaysQuality = EQuality::Low;
    float m_Aberration = 0;
    std::string m_PPShader; // folder of the effects' shaders; without it there are no effects
    std::string m_Path;     // resource path of these settings
    bool m_BloomOnly = false;
    std::string m_GrabTextureName = "_GrabTextureMobile2", m_GrabTextureBlurredName = "_GrabTextureMobileBlurred2";
};

class PostProcessingScriptable : public Behaviour {
public:
    std::shared_ptr<PostProcessSettings> m_PPSettings;
    std::string m_PPSettingsPath;
    bool m_bAutoEyeExposure = false, m_bMotionBlur = false;
    float m_MotionBlurAmt = 0; // width of a horizontal blur over the whole image
    float m_fTimeSpent = 0;    // seconds that the last frame's effects took to issue

    void RefreshAssets();
    void Refresh() { RefreshAssets(); } // needed after the settings or their path were changed
    void SetShaderParams();             // applies the settings and decides which effects are on
    void SetAberration(float amount);
    void OnPause(bool isPaused); // during a pause, `BlurredScene` gets a sharp and a blurred copy of each frame
    std::shared_ptr<Texture> CreateRefractionSource(int width, int height);
    void ReleaseRefractionSource() { m_RefractionSource.reset(); }
    // sizes of the textures that reduce a frame to a single pixel, its average brightness
    static std::vector<int> LuminanceSizes(int width, int height);

protected:
    void Awake() override;
    void OnEnable() override;
    void Start() override;
    void LateUpdate() override;
    void OnDisable() override;

private:
    using Picture = std::shared_ptr<Texture>;
    using Seen = std::shared_ptr<const Texture>;
    bool IsDue() const;
    Picture Take(int width, int height); // borrows a render target until the end of the frame
    Material& Look(const std::string& shader);
    void Draw(const Seen& from, const Picture& into, const std::string& shader);
    void Blur(const Seen& from, const Picture& into, Vec2 offsets);
    void Soften(const Seen& from, const Picture& into, float size, int times);
    void DrawAll(const Seen& picture);
    void DrawEffects(const Seen& picture);
    void DrawBloomAlone(const Seen& picture, const Picture& quarter, const Material& look);
    void AddLight(const Picture& bright, std::pair<int, int> small, Material& look);
    void SetTones(Material& look) const;
    Picture Moved(const Seen& picture);
    Picture Glow(const Picture& bright);
    Picture Streaks(const Picture& bright);
    Picture Unsharp(const Picture& half, const Picture& quarter);
    Picture Rays(const Seen& picture, const Picture& half, const Picture& quarter);
    void Measure(const Picture& quarter); // measures the brightness of the frame and adapts the exposure to it gradually
    void KeepForInterface(const Seen& picture, Material& look);
    void AllocateMenuBlurTextures(int width, int height);

    struct Spare {
        Picture Target;
        bool IsTaken = false;
    };
    std::vector<Spare> Spares;
    std::map<std::string, std::shared_ptr<Material>> Looks;
    Ref<SceneObject> m_tSun;
    Seen m_LensDirtTexture, m_LUT;
    std::string m_sCurrentLensDirtPath, m_sLUTPath;
    bool m_bIsPaused = false, WasDue = false;
    bool HasBloom = false, HasFlares = false, HasDirt = false, HasRays = false, HasDepth = false;
    float Across = 1; // width of the screen divided by its height
    std::vector<Picture> m_tempLumRt;
    Picture m_CurrLuminanceRT, m_PrevLuminanceRT, m_AdaptLuminanceRT;
    Picture m_CurrRT, m_BlurCurrRT, m_RefractionSource;
    struct View { // the camera's view, recorded in `LateUpdate`
        Mat4 Clip{1};
        Vec3 Place{0}, Way{0};
    } Now, Before;
};
