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
    bool m_bHQBloom = false; // high quality: adds up the glow of four blurs of different sizes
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
    float m_fTimeSpent = 0; // seconds of processor time for the last frame's effects, without the work of the graphics processor

    void RefreshAssets();
    void Refresh() { RefreshAssets(); } // must be called after the settings or their path have changed
    void SetShaderParams();             // applies the settings and decides which effects are on
    void SetAberration(float amount);
    void OnPause(bool isPaused); // during a pause, each frame is also blurred for `BlurredScene`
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
    using TargetTexture = std::shared_ptr<Texture>;
    using SourceTexture = std::shared_ptr<const Texture>;
    bool AreEffectsAllowedByQuality() const;
    TargetTexture BorrowRenderTarget(int width, int height); // the target may only be used until the end of the frame
    Material& MaterialFor(const std::string& shader);
    void Draw(const SourceTexture& from, const TargetTexture& into, const std::string& shader);
    void Blur(const SourceTexture& from, const TargetTexture& into, Vec2 offsets);
    void BlurRepeatedly(const SourceTexture& from, const TargetTexture& into, float size, int times);
    void PostProcessFrame(const SourceTexture& picture);
    void DrawEffects(const SourceTexture& picture);
    void DrawBloomAlone(const SourceTexture& picture, const TargetTexture& quarter, const Material& look);
    void AddBloomAndFlares(const TargetTexture& bright, std::pair<int, int> small, Material& look);
    void SetCompositeUniforms(Material& look) const;
    TargetTexture ApplyMotionBlur(const SourceTexture& picture);
    TargetTexture MakeBloom(const TargetTexture& bright);
    TargetTexture MakeLensFlares(const TargetTexture& bright);
    TargetTexture MakeDepthOfField(const TargetTexture& half, const TargetTexture& quarter);
    TargetTexture MakeGodRays(const SourceTexture& picture, const TargetTexture& half, const TargetTexture& quarter);
    // also adapts the exposure gradually, as an eye does
    void MeasureBrightness(const TargetTexture& quarter);
    void CopyFrameForPageBackgrounds(const SourceTexture& picture, Material& look);
    void AllocateMenuBlurTextures(int width, int height);

    struct PooledRenderTarget {
        TargetTexture Target;
        bool IsInUse = false;
    };
    std::vector<PooledRenderTarget> RenderTargetPool;
    std::map<std::string, std::shared_ptr<Material>> MaterialsByShader;
    Ref<SceneObject> m_tSun;
    SourceTexture m_LensDirtTexture, m_LUT;
    std::string m_sCurrentLensDirtPath, m_sLUTPath;
    bool m_bIsPaused = false, WereEffectsAllowedByQuality = false;
    bool HasBloom = false, HasLensFlares = false, HasLensDirt = false, HasGodRays = false, HasDepthOfField = false;
    float AspectRatio = 1;
    std::vector<TargetTexture> m_tempLumRt;
    TargetTexture m_CurrLuminanceRT, m_PrevLuminanceRT, m_AdaptLuminanceRT;
    TargetTexture m_CurrRT, m_BlurCurrRT, m_RefractionSource;
    struct CameraView { // the camera's view in one frame; motion blur follows from the difference between two frames
        Mat4 Clip{1};
        Vec3 Position{0}, Direction{0};
    } CurrentCameraView, PreviousCameraView;
};
