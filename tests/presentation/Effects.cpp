// Post-processing effects: compares the same view of a ground with and without each of them.
#include "GameTest.h"
#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/core/Objects.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "presentation/BlurredScene.h"
#include "presentation/PostProcessingScriptable.h"
#include "presentation/QualityLevel.h"

// Opens the stadium in an offscreen window and adds the post-processing component to its main
// camera. Tests apply settings, capture the picture and compare it with another capture of the
// same view.
class Effects : public GameTest {
protected:
    using Pixels = std::vector<uint8_t>;
    Ref<Camera> MainCamera;
    Ref<PostProcessingScriptable> PostProcessing;
    void SetUp() override {
        GameTest::SetUp();
        Options options;
        options.IsOffscreen = true;
        // a larger size makes the saved pictures easier to judge by eye
        const char* size = std::getenv("EFFECTS_SIZE");
        options.Height = size ? std::atoi(size) : 90;
        // Whole numbers: a height of 90 gives a width of 160, and 100 gives 177.
        options.Width = options.Height * 16 / 9;
        Application::SetArguments(options);
        // If this fails, the test body is skipped, but TearDown still runs.
        ASSERT_TRUE(Window::Open());
        Window::DrawOnDemand();
        RenderingSettings::SetQuality(5);
        OpenScene("scenes/Stadium");
        AdvanceFrames(2);
        MainCamera = Camera::Main();
        PostProcessing = MainCamera->Object().Add<PostProcessingScriptable>();
        // This level is separate from the one in RenderingSettings. SetShaderParams looks at it
        // and switches the component off when it is too low.
        QualityLevel::m_iQualityLevel = 5;
        AdvanceFrames(1);
    }
    void TearDown() override {
        GameTest::TearDown();
        // Every test of this fixture also fails on a shader error in the log, even if its pictures
        // look right.
        for (const std::string& line : LogLines) EXPECT_FALSE(line.starts_with("error: shaders")) << line;
        Window::Close();
    }
    // The shader has to be named even when all effects are off, since the component disables
    // itself without one.
    static PostProcessSettings SettingsWithoutEffects() {
        PostProcessSettings settings;
        settings.m_PPShader = "effects";
        return settings;
    }
    // Hands the component its own copy, so a test may go on changing its settings. Refresh comes
    // first, then the values go to the shader.
    void ApplySettings(const PostProcessSettings& settings) {
        PostProcessing->m_PPSettings = std::make_shared<PostProcessSettings>(settings);
        PostProcessing->Refresh();
        PostProcessing->SetShaderParams();
    }
    // The picture file is written only if EFFECTS_PICTURES names a folder. The pixels are returned
    // either way.
    static Pixels CaptureFrame(const std::string& name) {
        if (const char* folder = std::getenv("EFFECTS_PICTURES"))
            Window::SaveScreenshot(std::string(folder) + "/" + name + ".png");
        return Window::CaptureFrame();
    }
    // average difference between the colour values, which go from 0 to 255
    static double AverageDifference(const Pixels& a, const Pixels& b) {
        double sum = 0;
        // Compares the common length only. For {10, 20} and {13, 19} the result is (3 + 1) / 2 =
        // 2. The lower limit of 1 in the division keeps two empty pictures from dividing by zero.
        for (size_t i = 0; i < a.size() && i < b.size(); ++i) sum += std::abs(int(a[i]) - int(b[i]));
        return sum / static_cast<double>(std::max<size_t>(a.size(), 1));
    }
};

TEST_F(Effects, each_can_be_switched) {
    MainCamera->Object().SetPosition({0, 6, -50});
    MainCamera->Object().SetRotation(FromEuler({-6, -38, 0}));
    const Pixels without = CaptureFrame("0-none");
    ApplySettings(SettingsWithoutEffects());
    // The reference for the effects below: it already goes through the effects shader, so a
    // difference from it comes from the effect and not from the extra pass.
    const Pixels plain = CaptureFrame("1-plain");
    EXPECT_LT(AverageDifference(plain, without), 0.6) << "none of them is on";
    struct Case {
        const char* Name;
        std::function<void(PostProcessSettings&)> Change;
    };
    // Shared by the cases that build on bloom.
    const auto glow = [](PostProcessSettings& s) {
        s.m_bBloom = true;
        s.m_fBloomThreshold = 0.7f;
        s.m_iBloomIterations = 2;
        s.m_fBloomBlurSize = 2;
    };
    for (const auto& [name, change] : std::vector<Case>{
             {"glow", glow},
             {"glow in four sizes", [&](auto& s) { glow(s), s.m_bHQBloom = true, s.m_fBloomBlurSizes = {1, 2, 4, 8}; }},
             {"dirt",
              [&](auto& s) {
                  glow(s), s.m_bLensDirt = true, s.m_LensDirtPath = "PostProcessing/lens/dirt", s.m_fLensDirtExtent = 9;
              }},
             {"glow alone", [&](auto& s) { glow(s), s.m_BloomOnly = true; }},
             {"flares", [](auto& s) { s.m_bLensFlares = true, s.m_fBloomThreshold = 0.7f, s.m_iLensFlareInterations = 2; }},
             {"depth", [](auto& s) { s.m_bDOF = true, s.m_fFocusDistance = 0.04f, s.m_fApature = 20, s.m_fBokehSize = 3; }},
             {"bokeh",
              [](auto& s) { s.m_bDOF = s.m_bBokeh = true, s.m_fFocusDistance = 0.04f, s.m_fApature = 20, s.m_fBokehSize = 3; }},
             {"tones", [](auto& s) { s.m_fColorGradingMult = 1, s.m_LUTPath = "PostProcessing/lens/evening"; }},
             {"exposure", [](auto& s) { s.m_fExposure = 2.2f; }},
             {"saturation", [](auto& s) { s.m_fSaturation = 0.5f; }},
             {"contrast", [](auto& s) { s.m_fContrast = 1.2f; }},
             {"colours apart", [](auto& s) { s.m_Aberration = 0.03f; }},
         }) {
        // Each case starts from fresh settings, so effects don't add up from one case to the next.
        PostProcessSettings settings = SettingsWithoutEffects();
        change(settings);
        ApplySettings(settings);
        EXPECT_GT(AverageDifference(CaptureFrame(name), plain), 0.25) << name;
    }
    ApplySettings(SettingsWithoutEffects());
    // Exactly 0, because the same view with the same settings must give the same bytes. Anything
    // an effect left behind would show.
    EXPECT_EQ(AverageDifference(Window::CaptureFrame(), plain), 0) << "nothing stays behind";

    MainCamera->Object().SetRotation(FromEuler({-38, 142, 0})); // the camera looks at the sun
    // The view is another one now, so the rays need their own reference instead of the plain
    // picture.
    const Pixels sky = CaptureFrame("sun");
    PostProcessSettings shining = SettingsWithoutEffects();
    shining.m_bGodRays = true;
    shining.m_fGodRaysExposure = 2;
    ApplySettings(shining);
    EXPECT_GT(AverageDifference(CaptureFrame("rays"), sky), 0.25);
    // Back to the first view, which makes the plain picture a valid reference again.
    MainCamera->Object().SetRotation(FromEuler({-6, -38, 0}));
    ApplySettings(SettingsWithoutEffects());

    // Eye exposure and motion blur are switches of the component itself, not part of the settings,
    // so they need no ApplySettings.
    PostProcessing->m_bAutoEyeExposure = true;
    EXPECT_GT(AverageDifference(CaptureFrame("eye"), plain), 0.25);
    PostProcessing->m_bAutoEyeExposure = false;

    PostProcessing->m_bMotionBlur = true;
    // One frame with the blur on gives it a previous view to compare with. The turn from -38 to
    // -40 degrees then counts as movement.
    AdvanceFrames(1);
    MainCamera->Object().SetRotation(FromEuler({-6, -40, 0}));
    AdvanceFrames(1);
    const Pixels moving = CaptureFrame("moving");
    PostProcessing->m_bMotionBlur = false;
    // Same view, with the blur switched off, so the difference is the blur alone.
    EXPECT_GT(AverageDifference(CaptureFrame("moving-sharp"), moving), 0.5);
    PostProcessing->m_bMotionBlur = true;
    // A turn of 100 degrees within one frame is taken as a cut to another view, and the picture
    // must stay as sharp as without the blur.
    MainCamera->Object().SetRotation(FromEuler({-6, 60, 0}));
    AdvanceFrames(1);
    const Pixels jumped = Window::CaptureFrame();
    PostProcessing->m_bMotionBlur = false;
    EXPECT_LT(AverageDifference(Window::CaptureFrame(), jumped), 0.25) << "another view is no movement";
}

TEST_F(Effects, weak_devices_and_low_levels_have_none) {
    ApplySettings(SettingsWithoutEffects());
    EXPECT_TRUE(MainCamera->PostProcess);
    // Goes down and up again, so the effects have to return as well as vanish. They exist from
    // level 3 on, and the last step leaves them on for the checks below.
    for (const int level : {1, 2, 3, 0, 5}) { // the user may change the level during a match
        RenderingSettings::SetQuality(level);
        AdvanceFrames(1);
        EXPECT_EQ(static_cast<bool>(MainCamera->PostProcess), level >= 3) << level;
    }
    QualityLevel::m_iQualityLevel = 4;
    // At level 4 this call disables the component, and the camera loses its effects with it.
    PostProcessing->SetShaderParams();
    EXPECT_FALSE(PostProcessing->IsEnabled());
    EXPECT_FALSE(MainCamera->PostProcess);
    // The exposure has to remain as a global shader value although the effects are off.
    EXPECT_NEAR(std::get<float>(*RenderingSettings::FindGlobalShaderValue("_Exposure")), 7566.4, 0.1);

    QualityLevel::m_iQualityLevel = 5;
    // Needed because the component disabled itself above. Otherwise the next check would pass
    // without testing the missing shader.
    PostProcessing->SetEnabled(true);
    ApplySettings({});
    EXPECT_FALSE(PostProcessing->IsEnabled()) << "there is no shader";
}

TEST_F(Effects, a_page_over_the_match_shows_it_softly) {
    ApplySettings(SettingsWithoutEffects());
    const Pixels sharp = CaptureFrame("page-before");
    const auto page = SceneObject::Create("Page");
    page->Add<Rectangle>()->AnchorMax = {1, 1};
    page->Add<Canvas>();
    const auto picture = page->Add<Picture>();
    // Comes after the picture on the same object, which it has to fill with the blurred view.
    page->Add<BlurredScene>();
    AdvanceFrames(1);
    ASSERT_TRUE(picture->IsEnabled() && picture->Shown);
    const Pixels soft = CaptureFrame("page");
    EXPECT_GT(AverageDifference(soft, sharp), 1);
    // Sums the steps between each byte and the one four places before, the same channel of the
    // neighbouring pixel. Blurring flattens them: 0, 200, 0 gives 400, while 60, 80, 60 gives only
    // 40.
    const auto edges = [](const Pixels& pixels) {
        double sum = 0;
        for (size_t i = 4; i < pixels.size(); ++i) sum += std::abs(int(pixels[i]) - int(pixels[i - 4]));
        return sum;
    };
    // The check before this one shows that the picture changed, this one that it became softer.
    EXPECT_LT(edges(soft), edges(sharp) * 0.6);
    // Without the page the match must look sharp again.
    page->SetActive(false);
    EXPECT_LT(AverageDifference(CaptureFrame("page-after"), sharp), 1);
    RenderingSettings::SetQuality(1);
    AdvanceFrames(1);
    // The page returns when the level is already low, so it has to notice that on being shown and
    // leave its picture off.
    page->SetActive(true);
    AdvanceFrames(1);
    EXPECT_FALSE(picture->IsEnabled());
}

TEST(Luminance, goes_down_to_a_single_pixel_in_steps_of_four) {
    // Each size is a quarter of the one before, and 4 is the last, one step from the single pixel.
    // Width alone doesn't decide: 1280 gives one size at a height of 270 and two at 720. The
    // parentheses keep the commas in the braces from splitting the macro's arguments.
    EXPECT_EQ(PostProcessingScriptable::LuminanceSizes(1920, 1080), (std::vector<int>{64, 16, 4}));
    EXPECT_EQ(PostProcessingScriptable::LuminanceSizes(1280, 270), (std::vector<int>{4}));
    EXPECT_EQ(PostProcessingScriptable::LuminanceSizes(1280, 720), (std::vector<int>{16, 4}));
}
