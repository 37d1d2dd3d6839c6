// Tests of what cameras draw. They read the list of recorded draw calls, so they need no window.
#include <filesystem>
#include <fstream>

#include "GameTest.h"
#include "platform/application/Window.h"
#include "platform/assets/Assets.h"
#include "platform/core/StepInterpolation.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/MeshBuilder.h"
#include "platform/rendering/Mipmaps.h"

#include <glm/gtc/matrix_transform.hpp>

class Scene3DTest : public GameTest {
protected:
    Ref<Camera> MainCamera;
    void SetUp() override {
        GameTest::SetUp();
        ShouldRecordDrawCalls = true;
        MainCamera = SceneObject::Create("eye")->Add<Camera>();
    }
    static Ref<Renderer> AddBox(const char* name, Vec3 place, const char* shader = "Lit") {
        MeshBuilder builder;
        builder.Box({0, 0, 0}, Vec3(1));
        const auto renderer = SceneObject::Create(name)->Add<Renderer>();
        renderer->Object().SetPosition(place);
        renderer->Shape = builder.Finish();
        renderer->Materials = {std::make_shared<Material>(shader)};
        return renderer;
    }
    std::string DrawnObjectNames() {
        AdvanceFrames(1);
        std::string names;
        for (const DrawCallRecord& drawn : DrawCallRecords) names += (names.empty() ? "" : " ") + drawn.Object;
        return names;
    }
};

TEST_F(Scene3DTest, DrawsWhatLiesInTheViewNearThingsFirstAndGlassLast) {
    AddBox("far", {0, 0, 40});
    AddBox("glass", {0, 0, 5}, "Unlit");
    AddBox("near", {1, 0, 8});
    AddBox("behind", {0, 0, -5});
    AddBox("aside", {30, 0, 10});
    const auto hidden = AddBox("hidden", {0, 0, 9});
    hidden->Object().Layer = 13;
    MainCamera->Shows = ~(1u << 13);
    EXPECT_EQ(DrawnObjectNames(), "near far glass");
    MainCamera->Object().SetRotation(FromEuler({0, 180, 0}));
    EXPECT_EQ(DrawnObjectNames(), "behind");
}

TEST_F(Scene3DTest, FindsCopiesAndFiguresWhereTheyAreNotWhereTheirObjectIs) {
    const auto many = AddBox("many", {0, 0, -100});
    many->Instances = std::make_shared<MeshInstances>();
    Mat4 place(1);
    place[3] = Vec4(0, 0, 130, 1);
    many->Instances->InstanceTransforms = {Mat4(1), place};
    const auto figure = AddBox("figure", {0, 0, -100});
    auto mesh = std::make_shared<Mesh>();
    mesh->Points = figure->Shape->Points;
    mesh->Indices = figure->Shape->Indices;
    mesh->InverseBindMatrices = {Mat4(1)};
    figure->Shape = mesh;
    figure->Joints = {SceneObject::Create("joint")};
    figure->Joints[0]->SetPosition({0, 0, 10});
    EXPECT_EQ(DrawnObjectNames(), "figure many");
}

TEST_F(Scene3DTest, SavesCornersWhereNobodyWouldSeeThem) {
    MeshBuilder builder;
    builder.Sphere(Vec3(0), 0.5f, {}, 64);
    const auto figure = AddBox("figure", {0, 0, 0});
    const auto mesh = builder.Finish();
    mesh->InverseBindMatrices = {Mat4(1)};
    figure->Shape = mesh;
    figure->Joints = {SceneObject::Create("joint")};
    const auto triangles = [&](float away) {
        figure->Joints[0]->SetPosition({0, 0, away});
        AdvanceFrames(1);
        return DrawCallRecords.at(0).Triangles;
    };
    const int all = static_cast<int>(mesh->Indices.size() / 3), far = triangles(80);
    EXPECT_EQ(triangles(2), all);
    EXPECT_LT(far, all / 4);
    EXPECT_GT(far, 50); // enough triangles to look like a ball
    figure->SetEnabled(false);

    const auto trees = AddBox("tree", {0, 0, 0}); // the trees stand on all sides of the camera
    trees->Instances = std::make_shared<MeshInstances>();
    for (int i = 0; i < 100; ++i)
        trees->Instances->InstanceTransforms.push_back(glm::translate(Mat4(1), Vec3(i / 10 - 5, 0, i % 10 - 5) * 20.0f));
    AdvanceFrames(1);
    EXPECT_GT(DrawCallRecords.size(), 2u);
    EXPECT_LT(DrawCallRecords.size(), 12u); // the camera only sees some of the 16 clusters
    trees->Instances->VisibleInstanceCount = 1;
    EXPECT_EQ(DrawnObjectNames(), "tree");
}

TEST_F(Scene3DTest, SkipsACameraThatALaterOneCovers) {
    AddBox("box", {0, 0, 10});
    const auto second = SceneObject::Create("second")->Add<Camera>();
    second->Order = 1;
    EXPECT_EQ(DrawnObjectNames(), "box");
    second->Viewport = {0.5f, 0.5f, 0.5f, 0.5f};
    EXPECT_EQ(DrawnObjectNames(), "box box");
}

TEST_F(Scene3DTest, PointsOfTheScreenAndOfTheWorldBelongTogether) {
    MainCamera->Object().SetPosition({3, 2, -10});
    MainCamera->Object().SetRotation(FromEuler({10, -15, 0}));
    EXPECT_GT(MainCamera->ToViewport({3, 8, 0}).y, MainCamera->ToViewport({3, 0, 0}).y);
    EXPECT_GT(MainCamera->ToViewport({5, 0, 0}).x, MainCamera->ToViewport({3, 0, 0}).x);
    for (const Rect& part : {Rect{0, 0, 1, 1}, Rect{0.25f, 0.5f, 0.5f, 0.5f}}) {
        MainCamera->Viewport = part;
        const Vec3 point(1, 1.5f, 4), at = MainCamera->ToViewport(point);
        EXPECT_NEAR(at.z, glm::dot(point - MainCamera->Object().Position(), MainCamera->Object().Rotation() * Vec3(0, 0, 1)),
                    1e-3f);
        const Vec2 pixel = (Vec2(part.X, part.Y) + Vec2(at) * Vec2(part.Width, part.Height)) * Window::Size();
        EXPECT_LT(Angle(MainCamera->RayThrough(pixel), point - MainCamera->Object().Position()), 0.05f);
    }
}

TEST_F(Scene3DTest, TheDriverFollowsTheVirtualCameraSwitchedOnLast) {
    MainCamera->Object().Add<CameraDriver>();
    const auto make = [](Vec3 place, float lens) {
        const auto camera = SceneObject::Create("virtual")->Add<VirtualCamera>();
        camera->Object().SetPosition(place);
        camera->FieldOfView = lens;
        return camera;
    };
    const auto first = make({1, 0, 0}, 20), second = make({2, 0, 0}, 30);
    AdvanceFrames(1);
    EXPECT_EQ(MainCamera->Object().Position(), Vec3(2, 0, 0));
    second->SetEnabled(false);
    AdvanceFrames(1);
    EXPECT_EQ(MainCamera->Object().Position(), Vec3(1, 0, 0));
    EXPECT_EQ(MainCamera->FieldOfView, 20);
    first->SetEnabled(false);
    MainCamera->Object().SetPosition({7, 7, 7});
    AdvanceFrames(1);
    EXPECT_EQ(MainCamera->Object().Position(), Vec3(7, 7, 7)) << "with none on it is left alone";

    const auto ball = SceneObject::Create("ball");
    ball->SetPosition({0, 0, 10});
    second->Target = ball;
    second->SetEnabled(true);
    second->Object().SetPosition(Vec3(0));
    AdvanceFrames(1);
    EXPECT_LT(Angle(MainCamera->Object().Rotation() * Vec3(0, 0, 1), {0, 0, 1}), 0.1f) << "a cut does not swing";
    ball->SetPosition({10, 0, 0});
    AdvanceFrames(1);
    const float swung = Angle(MainCamera->Object().Rotation() * Vec3(0, 0, 1), {0, 0, 1});
    EXPECT_GT(swung, 5);
    EXPECT_LT(swung, 60);
    AdvanceTime(0.3f);
    EXPECT_LT(Angle(MainCamera->Object().Rotation() * Vec3(0, 0, 1), {1, 0, 0}), 1);
}

namespace {
class FixedStepMover : public Behaviour {
public:
    Vec3 Movement{0.1f, 0, 0};
    void FixedUpdate() override { Object().SetPosition(Object().Position() + Movement); }
};
} // namespace

TEST_F(Scene3DTest, WhatMovesInStepsIsDrawnBetweenTwoAndJumpsAreNot) {
    const auto runner = SceneObject::Create("runner")->Add<FixedStepMover>(),
               thrown = SceneObject::Create("thrown")->Add<FixedStepMover>();
    thrown->Movement = {3, 0, 0}; // so fast that it counts as a jump, like a cut between two views
    const auto page = SceneObject::Create("page");
    page->Add<Canvas>()->InWorld = true;
    const auto marker = SceneObject::Create("marker", page)->Add<FixedStepMover>();
    marker->Object().Add<Rectangle>();
    marker->Movement = {8, 0, 0}; // 8 layout units are no jump, because they are much smaller than metres
    float before = -1, markerBefore = -1;
    // 60 frames, but only 50 fixed steps per second: drawn positions lag by up to one step, but must move evenly
    for (int i = 0; i < 30; ++i) {
        AdvanceFrames(1);
        const float step = runner->Object().Position().x, jump = thrown->Object().Position().x;
        {
            const ScopedInterpolation between;
            const float drawn = runner->Object().Position().x;
            if (i > 3) EXPECT_NEAR(drawn - before, 0.1f / 0.02f / 60, 1e-4f);
            before = drawn;
            const float markerDrawn = marker->Object().Position().x;
            if (i > 3) EXPECT_NEAR(markerDrawn - markerBefore, 8 / 0.02f / 60, 1e-2f);
            markerBefore = markerDrawn;
            EXPECT_EQ(thrown->Object().Position().x, jump);
        }
        EXPECT_EQ(runner->Object().Position().x, step) << "drawing must not change the game";
    }
    // an object that is moved outside the fixed step is drawn at its new position at once
    runner->Object().SetPosition({-3, 0, 0});
    const ScopedInterpolation between;
    EXPECT_EQ(runner->Object().Position().x, -3);
}

TEST_F(Scene3DTest, MaterialsKnowTheirShadersValues) {
    Material grass("Grass");
    EXPECT_TRUE(grass.Has("_StripeWidth"));
    EXPECT_FALSE(grass.Has("_Nonsense"));
    EXPECT_EQ(std::get<float>(*grass.Find("_StripeWidth")), 4);
    RenderingSettings::SetGlobalShaderValue("_StripeWidth", 7.0f);
    EXPECT_EQ(std::get<float>(*grass.Find("_StripeWidth")), 7);
    grass.Set("_StripeWidth", 5.0f);
    EXPECT_EQ(std::get<float>(*grass.Find("_StripeWidth")), 5);

    const auto one = AddBox("one", {0, 0, 5}), other = AddBox("other", {0, 0, 6});
    other->Materials = one->Materials;
    one->UniqueMaterial().Set("_Gloss", 1.0f);
    EXPECT_EQ(&one->UniqueMaterial(), one->Materials[0].get());
    EXPECT_EQ(std::get<float>(*other->Materials[0]->Find("_Gloss")), 0) << "the other one keeps the shared material";
}

TEST_F(Scene3DTest, ModelsAreReadFromFiles) {
    std::filesystem::create_directories(Folder + "/models");
    setenv("CRICKET_ASSETS_FOLDER", Folder.c_str(), 1);
    std::ofstream(Folder + "/models/bench.xml") << R"(<Mesh> <Box Size="2 0.1 0.4" Place="0 0.45 0" Colour="#8a6a45"/>
        <Cylinder From="0 0 0" To="0 3 0" Radius="0.1"/> <Lathe Place="0 0 4"> <Outline> <Item>1 0</Item> <Item>0 1</Item> </Outline> </Lathe> </Mesh>)";
    const auto mesh = Load<Mesh>("bench");
    unsetenv("CRICKET_ASSETS_FOLDER");
    ASSERT_TRUE(mesh);
    EXPECT_NEAR(mesh->Extent().Size.x, 2, 1e-4f);
    EXPECT_NEAR(mesh->Extent().Size.y, 3, 1e-4f);
    EXPECT_NEAR(mesh->Extent().Size.z, 5.2f, 1e-2f);
    EXPECT_EQ(mesh->Colours[0], (Mesh::FourBytes{0x8a, 0x6a, 0x45, 255}));
}

// Only triangles that face outwards are drawn. Seen from the middle of a shape, their corners run anticlockwise.
TEST(MeshBuilder, ShapesFaceOutwards) {
    const std::vector<std::pair<const char*, std::function<void(MeshBuilder&)>>> shapes{
        {"box", [](MeshBuilder& b) { b.Box({0, 0, 0}, {1, 2, 3}); }},
        {"sphere", [](MeshBuilder& b) { b.Sphere({0, 0, 0}, 1); }},
        {"cylinder", [](MeshBuilder& b) { b.Cylinder({0, -1, 0}, {0, 1, 0}, 0.5f); }},
        {"slanting cone", [](MeshBuilder& b) { b.Cylinder({-1, -1, -1}, {1, 1, 1}, 0.5f, {}, 12, 0); }},
        {"tube", [](MeshBuilder& b) { b.Tube({{0, 0, -1}, {0, 0, 0}, {0, 0, 1}}, 0.5f); }},
    };
    for (const auto& [name, add] : shapes) {
        MeshBuilder builder;
        add(builder);
        const auto mesh = builder.Finish();
        int wrong = 0, wrongNormals = 0;
        for (size_t i = 0; i < mesh->Indices.size(); i += 3) {
            const Vec3 a = mesh->Points[mesh->Indices[i]], b = mesh->Points[mesh->Indices[i + 1]],
                       c = mesh->Points[mesh->Indices[i + 2]];
            const Vec3 face = glm::cross(b - a, c - a);
            if (glm::length(face) < 1e-6f) continue;
            wrong += glm::dot(face, a + b + c) < 0;
            wrongNormals += glm::dot(face, mesh->Normals[mesh->Indices[i]]) < 0;
        }
        EXPECT_EQ(wrong, 0) << name;
        EXPECT_EQ(wrongNormals, 0) << name;
    }
}

// In a texture of any size, a gradient from dark to bright must stay a gradient in each mipmap level, with the same average
// brightness.
TEST(Mipmaps, KeepWhatThePictureShows) {
    for (const auto& [width, height] : {std::pair(64, 32), {37, 21}, {5, 1}, {1, 9}, {1, 1}}) {
        Texture::Bytes bytes;
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                for (const int value : {x * 255 / std::max(width - 1, 1), y * 255 / std::max(height - 1, 1), 200, 255})
                    bytes.push_back(static_cast<uint8_t>(value));
        AddMipmaps(bytes, width, height);
        const uint8_t* at = bytes.data();
        for (int columns = width, rows = height;; columns = std::max(1, columns / 2), rows = std::max(1, rows / 2)) {
            SCOPED_TRACE(std::to_string(width) + " x " + std::to_string(height) + ": " + std::to_string(columns) + " x " +
                         std::to_string(rows));
            int sum = 0;
            for (int i = 0; i < columns * rows; ++i, at += 4) {
                sum += at[0];
                if (i % columns > 0) EXPECT_GT(at[0], at[-4]);
                if (i >= columns) EXPECT_GT(at[1], at[1 - columns * 4]);
                EXPECT_NEAR(at[2], 200, 1);
                EXPECT_NEAR(at[3], 255, 1);
            }
            if (width > 1) EXPECT_NEAR(sum / (columns * rows), 127, 6);
            if (columns == 1 && rows == 1) break;
        }
        EXPECT_EQ(at, bytes.data() + bytes.size());
    }
}
