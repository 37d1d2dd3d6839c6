// Tests of rendering that read back the pixels of small frames.
#include "GameTest.h"
#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/assets/Assets.h"
#include "platform/rendering/Canvas2D.h"
#include "platform/rendering/MeshBuilder.h"
#include "platform/rendering/Shaders.h"

#include <filesystem>

// Opens a small offscreen window for each test, whose pixels are then read back. A test that
// passes its own checks still fails if an error was logged while it ran.
class Pictures : public GameTest {
protected:
    static constexpr int Width = 160, Height = 90;
    void SetUp() override {
        GameTest::SetUp();
        Options options;
        options.IsOffscreen = true;
        options.Width = Width;
        options.Height = Height;
        Application::SetArguments(options);
        // If the window does not open, this fatal failure keeps the test's body from running, but
        // TearDown still follows.
        ASSERT_TRUE(Window::Open());
    }
    void TearDown() override {
        GameTest::TearDown();
        // The lines are read after the base class has cleaned up, so errors logged during that
        // count too.
        for (const std::string& line : LogLines) EXPECT_FALSE(line.starts_with("error: ")) << line;
        Window::Close();
    }
    static Colour CapturedColourAt(float x,
                                   float y) { // x and y are shares of the frame's width and height, from its lower left corner
        const auto pixels = Window::CaptureFrame();
        // Pixels have four bytes and rows start at the bottom: the middle of the frame is row 45,
        // column 80, so byte (45 * 160 + 80) * 4 = 29120. Both shares must stay below 1, since y =
        // 1 would point past the last row. The alpha value is not read.
        const size_t place = static_cast<size_t>(static_cast<int>(y * Height) * Width + static_cast<int>(x * Width)) * 4;
        return {static_cast<float>(pixels[place]) / 255, static_cast<float>(pixels[place + 1]) / 255,
                static_cast<float>(pixels[place + 2]) / 255, 1};
    }
    static float Brightness(Colour colour) { return (colour.R + colour.G + colour.B) / 3; }
    static Ref<Renderer> AddShape(MeshBuilder& builder, const char* shader = "Lit") {
        const auto renderer = SceneObject::Create("shape")->Add<Renderer>();
        renderer->Shape = builder.Finish();
        renderer->Materials = {std::make_shared<Material>(shader)};
        return renderer;
    }
};

TEST_F(Pictures, EveryShaderWorksAtEveryLevel) {
    for (int level = 0; level <= 5; ++level) {
        RenderingSettings::SetQuality(level);
        const std::string folder = Assets::AssetFolder() + "/shaders";
        // The shaders are found by walking through the folder, so a new one is tested without a
        // change here.
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            if (entry.is_directory()) continue;
            // The name is the path below the folder without its extension, so a shader in a
            // subfolder keeps the subfolder's name in front.
            const std::string name = std::filesystem::relative(entry.path(), folder).replace_extension();
            if (name == "Common" || name == "WholePicture") continue;
            const ShaderFile* file = ShaderFile::Find(name);
            ASSERT_TRUE(file) << name;
            // A shader that skips the common code is tried only without flags. A handle of 0 means
            // that there is no usable program.
            for (const int kind : {0, int(Skinned), int(Instanced), Textured | AlphaTested})
                if (!file->SkipsCommonCode || kind == 0) EXPECT_NE(file->ProgramFor(kind).Handle, 0u) << name;
        }
    }
}

TEST_F(Pictures, ABallInTheSunThrowsAShadow) {
    const auto eye = SceneObject::Create("eye")->Add<Camera>();
    eye->Object().SetPosition({0, 5, -10});
    eye->Object().SetRotation(FromEuler({27, 0, 0}));
    eye->Background = {0, 0, 1, 1};
    const auto sun = SceneObject::Create("sun")->Add<Light>();
    sun->Intensity = 2;
    sun->Object().SetRotation(FromEuler({45, 90, 0})); // shines towards +x
    MeshBuilder ground, ball;
    ground.Quad({-8, 0, -8}, {-8, 0, 8}, {8, 0, 8}, {8, 0, -8}, {0.5f, 0.5f, 0.5f});
    ball.Sphere({0, 1.5f, 0}, 0.7f, {0.8f, 0.1f, 0.1f});
    AddShape(ground)->CastsShadows = false;
    AddShape(ball);
    // Finds the pixel that shows a point of the world. It reads the last frame drawn, so
    // AdvanceFrames has to run after each change.
    const auto place = [&](Vec3 world) {
        const Vec3 at = eye->ToViewport(world);
        return CapturedColourAt(at.x, at.y);
    };
    for (const int level : {0, 2, 3, 5}) {
        RenderingSettings::SetQuality(level);
        AdvanceFrames(1);
        // The light falls at 45 degrees, so a ball 1.5 above the ground has its shadow 1.5 further
        // along x. The point at -1.5 is just as far from the camera but lies in the sun, which
        // makes the two comparable.
        const Colour red = place({0, 1.5f, 0}), lit = place({-1.5f, 0, 0}), below = place({1.5f, 0, 0}),
                     sky = CapturedColourAt(0.5f, 0.97f);
        EXPECT_GT(red.R, red.G * 2) << level;
        EXPECT_GT(sky.B, 0.9f) << level;
        // Level 0 draws no shadow, so both points must look alike there. At the other levels
        // tested, the shadow takes away at least a quarter of the brightness.
        if (level < 2)
            EXPECT_NEAR(Brightness(below), Brightness(lit), 0.02f) << level;
        else
            EXPECT_LT(Brightness(below), Brightness(lit) * 0.75f) << level;
    }
}

TEST_F(Pictures, AFlatShadowLiesWhereAMapPutsItAndIsNeverDarkenedTwice) {
    const auto eye = SceneObject::Create("eye")->Add<Camera>();
    eye->Object().SetPosition({0, 5, -10});
    eye->Object().SetRotation(FromEuler({27, 0, 0}));
    const auto sun = SceneObject::Create("sun")->Add<Light>();
    sun->Intensity = 2;
    sun->Object().SetRotation(FromEuler({45, 90, 0})); // shines towards +x
    MeshBuilder ground, high, low;
    ground.Quad({-8, 0, -8}, {-8, 0, 8}, {8, 0, 8}, {8, 0, -8}, {0.5f, 0.5f, 0.5f});
    high.Sphere({-2.5f, 3, 0}, 0.7f, {0.8f, 0.1f, 0.1f}); // both shadows cover the ground between x = 0 and x = 1.5
    low.Sphere({-0.5f, 1.5f, 0}, 0.7f, {0.8f, 0.1f, 0.1f});
    // The ground only receives shadows here, so it cannot darken itself.
    AddShape(ground)->CastsShadows = false;
    AddShape(high);
    AddShape(low);
    const auto at = [&](float x) {
        const Vec3 place = eye->ToViewport({x, 0, 0});
        return Brightness(CapturedColourAt(place.x, place.y));
    };
    RenderingSettings::FlatGroundHeight = 0.0f;
    for (const int level : {1, 3}) { // level 1 has flat shadows, level 3 has shadow maps
        RenderingSettings::SetQuality(level);
        AdvanceFrames(1);
        // The shadows are centred at x = 0.5 and x = 1, and each reaches about 0.99 to either
        // side, since 0.7 / sin 45° is 0.99. So -0.2 lies in the first shadow alone, 0.8 in both,
        // and 2.4 and 3 in neither.
        const float lit = at(3), once = at(-0.2f), twice = at(0.8f);
        EXPECT_LT(once, lit * 0.75f) << level;
        // Two shadows keep off the same sun, so the overlap must be no darker than a single one.
        EXPECT_NEAR(twice, once, 0.02f) << level;
        EXPECT_NEAR(at(2.4f), lit, 0.02f) << level;
    }
    // Without a ground height, level 1 has no plane to lay flat shadows on, so the shadowed point
    // must be as bright as the lit one. This also clears the setting for the tests that follow.
    RenderingSettings::FlatGroundHeight.reset();
    RenderingSettings::SetQuality(1);
    AdvanceFrames(1);
    EXPECT_NEAR(at(0.8f), at(3), 0.02f);
}

TEST_F(Pictures, JointsBendAMesh) {
    SceneObject::Create("eye")->Add<Camera>()->Object().SetPosition({0, 0, -5});
    MeshBuilder builder;
    builder.Box({0, 0, 0}, Vec3(1));
    const auto shape = AddShape(builder, "Unlit");
    auto mesh = std::make_shared<Mesh>();
    mesh->Points = shape->Shape->Points;
    mesh->Indices = shape->Shape->Indices;
    // Ties each point to joint 1, the one that moves later. The bind matrices are identities, so
    // the box stays in place while its joint is at the origin.
    mesh->Joints.assign(mesh->Points.size(), {1, 0, 0, 0});
    mesh->InverseBindMatrices = {Mat4(1), Mat4(1)};
    shape->Shape = mesh;
    shape->Joints = {SceneObject::Create("still"), SceneObject::Create("moved")};
    AdvanceFrames(1);
    EXPECT_GT(Brightness(CapturedColourAt(0.5f, 0.5f)), 0.9f);
    // Only the joint moves, not the object of the shape. The box must leave the middle of the
    // frame and appear further right.
    shape->Joints[1]->SetPosition({2, 0, 0});
    AdvanceFrames(1);
    EXPECT_LT(Brightness(CapturedColourAt(0.5f, 0.5f)), 0.1f);
    EXPECT_GT(Brightness(CapturedColourAt(0.69f, 0.5f)), 0.9f);
}

// A texture that is wrapped around a body has a seam, where its two ends meet. The colours between the ends must not show there,
// however far away the body is.
TEST_F(Pictures, ASeamDoesNotShowFromAfar) {
    SceneObject::Create("eye")->Add<Camera>()->Object().SetPosition({0, 0, -6});
    auto mesh = std::make_shared<Mesh>();
    constexpr int pieces = 40;
    // Two strips meet at x = 0.02. The left one runs through the texture from 0.8 to 1 and the
    // right one from 0 to 0.2. They share no points, because at the seam the same place needs both
    // coordinates, 1 and 0.
    for (const bool isEnd : {true, false}) { // the texture is red at both ends and white between them
        const auto first = static_cast<uint32_t>(mesh->Points.size());
        for (int i = 0; i <= pieces; ++i)
            for (const float y : {-1.0f, 1.0f}) {
                const float along = 0.5f * static_cast<float>(i) / pieces;
                mesh->Points.emplace_back(0.02f + (isEnd ? along - 0.5f : along), y, 0);
                mesh->TextureCoordinates.emplace_back(isEnd ? 0.8f + along * 0.4f : along * 0.4f, 0.5f);
            }
        // Points come in pairs, lower then upper, so each piece makes two triangles from its own
        // pair and the next.
        for (uint32_t at = first; at < first + 2 * pieces; at += 2)
            mesh->Indices.insert(mesh->Indices.end(), {at, at + 1, at + 2, at + 2, at + 1, at + 3});
    }
    mesh->Joints.assign(mesh->Points.size(), {});
    mesh->InverseBindMatrices = {Mat4(1)};
    std::array<uint8_t, 40> picture;
    for (size_t i = 0; i < 10; ++i) {
        // Pixels 0 to 2 and 7 to 9 are red, 3 to 6 are white. The strips use only the outer
        // fifths, which are red, so any white means that a coordinate was blended across the seam
        // or that too small a version of the texture was chosen.
        const uint8_t white = i < 3 || i > 6 ? 0 : 255;
        std::ranges::copy(std::array<uint8_t, 4>{255, white, white, 255}, &picture[i * 4]);
    }
    const auto body = SceneObject::Create("body")->Add<Renderer>();
    body->Shape = mesh;
    body->Joints = {SceneObject::Create("joint")};
    body->Materials = {std::make_shared<Material>("Unlit")};
    body->Materials[0]->Set("_MainTex", Texture::FromBytes(10, 1, picture));
    AdvanceFrames(1);
    // Steps of half a pixel, so that no column around the seam is left out.
    for (float x = 0.47f; x < 0.535f; x += 0.5f / Width) {
        const Colour seen = CapturedColourAt(x, 0.5f);
        EXPECT_GT(seen.R, 0.9f) << x;
        EXPECT_LT(seen.G, 0.1f) << x;
    }
}

TEST_F(Pictures, ACameraDrawsIntoATextureAndAnEffectOverThePicture) {
    MeshBuilder builder;
    builder.Box({0, 0, 5}, Vec3(2), {1, 0, 0});
    AddShape(builder, "Unlit");
    const auto small = SceneObject::Create("small")->Add<Camera>();
    small->Target = Texture::RenderTarget(32, 32);
    // Shows the camera's texture in the left half of the frame only. This camera draws nowhere
    // else, so the right half must stay dark.
    Canvas2D::Picture(CornersOf({0, 0, 80, 90}), small->Target, {0, 0, 1, 1}, {});
    AdvanceFrames(1);
    EXPECT_GT(CapturedColourAt(0.25f, 0.5f).R, 0.9f);
    EXPECT_LT(CapturedColourAt(0.75f, 0.5f).R, 0.1f);

    small->SetEnabled(false);
    const auto eye = SceneObject::Create("eye")->Add<Camera>();
    Material green("FullScreen");
    // The effect multiplies red by 0.5, so the box, which is fully red, must come out at 0.5.
    green.Set("_Color", Colour{0.5f, 1, 1, 1});
    for (const int level : {1, 4}) {
        RenderingSettings::SetQuality(level);
        eye->PostProcess = [&](const std::shared_ptr<const Texture>& picture) { FullScreenPass::Draw(picture, {}, green); };
        AdvanceFrames(1);
        EXPECT_NEAR(CapturedColourAt(0.5f, 0.5f).R, 0.5f, 0.02f) << level;
    }
}

TEST_F(Pictures, BoxesOfTheInterfaceAreClippedAndRounded) {
    // The clip ends at x = 80. The point at 0.6 of the width is x = 96, inside the box but beyond
    // the clip.
    Canvas2D::SetClip(Rect{0, 0, 80, 90});
    Canvas2D::Box(CornersOf({20, 20, 120, 50}), {{0, 1, 0, 1}, {0, 1, 0, 1}, {1, 0, 0, 1}, 20, 4});
    AdvanceFrames(1);
    EXPECT_GT(CapturedColourAt(0.3f, 0.5f).G, 0.9f);
    EXPECT_LT(CapturedColourAt(0.6f, 0.5f).G, 0.1f) << "clipped";
    // Here x is 21.6, only 1.6 from the box's left edge. Near the corner this lies outside the arc
    // of radius 20, but at half the height it falls within the border, which is 4 wide.
    EXPECT_LT(CapturedColourAt(0.135f, 0.24f).G, 0.1f) << "the corner is round";
    EXPECT_GT(CapturedColourAt(0.135f, 0.5f).R, 0.9f) << "the border";
}

TEST_F(Pictures, AFrozenSceneIsDrawnOnceUntilSomethingChanges) {
    Options options = Application::Arguments();
    // Draws as in a window: there, a frame may leave out objects that the graphics driver has not received yet.
    options.IsOffscreen = false;
    Application::SetArguments(options);
    const auto eye = SceneObject::Create("eye")->Add<Camera>();
    MeshBuilder builder;
    builder.Box({0, 0, 5}, Vec3(2), {1, 0, 0});
    const auto shape = AddShape(builder);
    ShouldRecordDrawCalls = true;
    // Runs one frame and tells whether it made any draw calls.
    const auto isDrawn = [this] {
        DrawCallRecords.clear();
        AdvanceFrames(1);
        return !DrawCallRecords.empty();
    };
    AdvanceFrames(3);
    EXPECT_TRUE(isDrawn()) << "time runs";
    // With time standing still, a frame has a reason to draw only if something in the scene, the
    // settings or the interface has changed.
    Time::SetScale(0);
    // Each change must bring the drawing back by itself. The first entry changes nothing and
    // checks the opposite.
    for (const auto& [what, change] : std::vector<std::pair<const char*, std::function<void()>>>{
             {"nothing", [] {}},
             {"a place", [&] { shape->Object().SetPosition({1, 0, 0}); }},
             {"a colour", [&] { shape->UniqueMaterial().Set("_Color", Colour{0, 1, 0, 1}); }},
             {"the lens", [&] { eye->FieldOfView = 30; }},
             {"fog", [] { RenderingSettings::FogEnd += 1; }},
             {"the level", [] { RenderingSettings::SetQuality(RenderingSettings::Quality() == 2 ? 3 : 2); }},
             {"the interface", [] { Canvas2D::Box(CornersOf({20, 20, 120, 50}), {{0, 1, 0, 1}, {0, 1, 0, 1}}); }}}) {
        // Lets the previous change settle, so that a late redraw is not mistaken for an effect of
        // the next one.
        AdvanceFrames(4);
        EXPECT_FALSE(isDrawn()) << "before " << what;
        change();
        EXPECT_EQ(isDrawn(), std::string_view(what) != "nothing") << what;
    }
    Time::SetScale(1);
    ShouldRecordDrawCalls = false;
}

TEST_F(Pictures, APixelIsTheSameOnceTheDriverHasIt) {
    // Three pixels with alpha 255, 7 and 0. The last two would lose their colours if these were
    // multiplied by alpha or cleared where nothing is visible.
    const std::vector<uint8_t> bytes{255, 0, 0, 255, 0, 128, 0, 7, 1, 2, 3, 0};
    // The same pixels, once handed over at the start and once painted by a function when they are
    // needed.
    for (const auto& picture : {Texture::FromBytes(3, 1, bytes), Texture::PaintedOnDemand(3, 1, [&] { return bytes; })}) {
        Canvas2D::Picture(CornersOf({0, 0, 80, 90}), picture, {0, 0, 1, 1}, {});
        AdvanceFrames(1);
        EXPECT_EQ(picture->Pixels(), bytes);
        picture->Pixels()[0] = 0;
        // Announces the write made through Pixels. If the old bytes were kept, or the function
        // painted the picture again, the first pixel would still be red in the next frame.
        picture->MarkChanged();
        Canvas2D::Picture(CornersOf({0, 0, 80, 90}), picture, {0, 0, 1, 1}, {});
        AdvanceFrames(1);
        // The first of the three pixels covers a third of the 80 units, and this point is at x =
        // 8, well inside it.
        EXPECT_LT(CapturedColourAt(0.05f, 0.5f).R, 0.1f) << "written on";
    }
}
