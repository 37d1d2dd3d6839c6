#include "GameTest.h"
#include "bowling/CBowlingPitch.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "foundation/GameModes.h"
#include "loading/AssetBundleManager.h"
#include "match/CStadiumControl.h"
#include "officials/CharacterPositionInStadium.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/physics/Physics.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/CBannerObject.h"
#include "presentation/CPitchMaterialManager.h"
#include "presentation/CascadedShadowHandler.h"
#include "presentation/CascadedShadowRenderer.h"
#include "presentation/ChangeLightmap.h"
#include "presentation/DayConditionManager.h"
#include "presentation/Instancer.h"
#include "presentation/PerimeterScrolling.h"
#include "presentation/QualityLevel.h"
#include "presentation/ShaderUtils.h"
#include "presentation/StadiumDataSO.h"
#include "presentation/StadiumEnums.h"
#include "presentation/ground/GroundPlan.h"
#include "presentation/ground/Grounds.h"

#include <filesystem>
#include <fstream>

class Stadium : public GameTest {
protected:
    Ref<Light> AddLight(bool withShadows) {
        const auto light = SceneObject::Create("Light")->Add<Light>();
        if (withShadows) light->Object().Add<CascadedShadowRenderer>();
        return light;
    }
    template <class T> T MaterialValue(const Material& material, const char* name) { return std::get<T>(*material.Find(name)); }
};

TEST_F(Stadium, every_ground_opens_at_every_time_of_day_and_turns) {
    for (const auto& ground : Grounds::All())
        for (const DayMode day : {DayMode::Morning, DayMode::Afternoon, DayMode::Evening, DayMode::Night}) {
            const std::string scene = NameOf(ground->Scene);
            SCOPED_TRACE(ground->Name + " " + NameOf(day));
            CGameSettings::m_SelectedDayMode = day;
            OpenScene(scene);
            AdvanceFrames(2);
            const auto root = FindFirstInScenes<CStadiumControl>();
            ASSERT_TRUE(root);
            const auto glows = root->Object().Find("Ground/Glows");
            EXPECT_EQ(glows->IsActiveInScene(), day == DayMode::Evening || day == DayMode::Night);
            for (const char* part : {"Grass", "Pitch", "Crowd", "Boards", "Stands"}) {
                const auto renderer = root->Object().Find(std::string("Ground/") + part)->Get<Renderer>();
                ASSERT_TRUE(renderer && renderer->Shape) << part;
                EXPECT_FALSE(renderer->Shape->Indices.empty()) << part;
                EXPECT_TRUE(renderer->Materials.at(0)) << part;
            }
            EXPECT_TRUE(CastRay({0, 1, 80}, {0, -1, 0}, 1.1f, Layers({"Ground"}))) << "the ball would slide on without end";
            for (const float yaw : {180.0f, 0.0f}) {
                root->RotateStadium();
                EXPECT_NEAR(ToEuler(root->Object().LocalRotation()).y, yaw, 0.01f);
                // the boards stay in place when the stadium turns
                EXPECT_NEAR(std::abs(root->GroundBorderBanner->Rotation().w), 1, 1e-4f);
            }
        }
}

// Pictures and prices that lists and the store need for each ground. Without them a ground shows a white tile or has a price that
// nobody can pay.
TEST_F(Stadium, every_ground_has_its_pictures_and_prices) {
    const auto prices = [](const std::string& catalogue, const std::string& item) {
        std::istringstream lines(
            Assets::ReadFile(Assets::AssetFolder() + "/backend/catalogues/" + catalogue + ".json").value_or(""));
        for (std::string line; std::getline(lines, line);)
            if (line.find("\"" + item + "\"") != std::string::npos) return line;
        return std::string();
    };
    for (const auto& ground : Grounds::All()) {
        SCOPED_TRACE(ground->Name);
        for (const char* day : {"morning", "afternoon", "evening", "night"})
            EXPECT_TRUE(ground->Picture(day)) << "no picture of the " << day << ": tools/pictures/make takes it";
        EXPECT_EQ(Grounds::FindByScene(ground->Scene), ground) << "another ground has its number: " << NameOf(ground->Scene);
        if (ground->Rent == 0) continue;
        const std::string item = "STADIUM_" + ground->Key;
        EXPECT_NE(prices("Catalog", item), "") << "no price for good in Catalog.json for " << item;
        EXPECT_NE(prices("Catalog_Rentables", item).find("\"GC\": " + std::to_string(ground->Rent) + ","), std::string::npos)
            << "Catalog_Rentables.json rents " << item << " at another price than " << ground->Rent;
    }
}

TEST_F(Stadium, device_and_time_of_day_choose_detail_and_shadows) {
    const auto object = SceneObject::Create("Conditions");
    const auto manager = object->Add<DayConditionManager>();
    const auto first = AddLight(true), second = AddLight(true);
    const auto full = std::make_shared<Material>("Lit"), weak = std::make_shared<Material>("Lit");
    DayModeLightsData data;
    data.m_DayMode = DayMode::Evening;
    data.m_EnableLightsConfig = {{first, {}, {10, 20, 0}, 2, 1, true}, {second, {}, Vec3(0), 1, 1, false}};
    data.m_materialData = {{full, "_Gloss", true, 0.5f}, {full, "_Unknown", true, 1}};
    manager->m_DayModeLightsDataHQ = {data};
    DayModeLightsData low;
    low.m_DayMode = DayMode::Evening;
    low.m_materialData = {{weak, "_Unknown", true, 3}};
    manager->m_DayModeLightsData = {low};

    for (const auto& [device, isPlanar, detail, hasBlobs] : std::vector<std::tuple<int, bool, int, bool>>{
             {5, true, 550, false}, {5, false, 500, false}, {3, true, 100, true}, {4, false, 150, false}, {2, true, 100, true}}) {
        SCOPED_TRACE(std::to_string(device) + (isPlanar ? " planar" : ""));
        QualityLevel::m_iQualityLevel = device;
        manager->m_DayModeLightsDataHQ[0].m_UsePlanarShadows = isPlanar;
        manager->UpdateDayConditions(static_cast<int>(DayMode::Evening));
        EXPECT_EQ(ShaderUtils::GlobalMaximumLOD(), detail);
        EXPECT_EQ(CGameSettings::EnableBlobShadow, hasBlobs);
        // only the settings for slow devices also set a property that the shader does not have
        EXPECT_EQ(weak->Has("_Unknown"), device <= 2);
    }
    EXPECT_FLOAT_EQ(MaterialValue<float>(*full, "_Gloss"), 0.5f);
    EXPECT_FALSE(full->Has("_Unknown"));
    EXPECT_TRUE(first->Object().Get<CascadedShadowRenderer>()->IsEnabled());
    EXPECT_FALSE(second->Object().Get<CascadedShadowRenderer>()->IsEnabled());
    EXPECT_FALSE(ShaderUtils::UseCustomShadows()); // if there are several lights, the last one decides
    EXPECT_FLOAT_EQ(first->Intensity, 2);

    ShaderUtils::SetGlobalMaximumLOD(7);
    // there is no data for the night, so nothing may change
    manager->UpdateDayConditions(static_cast<int>(DayMode::Night));
    EXPECT_EQ(ShaderUtils::GlobalMaximumLOD(), 7);
}

TEST_F(Stadium, sky_fog_and_ambient_light_follow_the_choice) {
    StadiumDataSO data;
    data.m_NightSky = std::make_shared<Material>("Sky");
    data.SetSkyBox(3);
    EXPECT_EQ(RenderingSettings::Sky, data.m_NightSky);
    data.SetSkyBox(4);
    EXPECT_EQ(RenderingSettings::Sky, data.m_NightSky);

    CGameSettings::m_SelectedStadiumScene = CGameSettings_EGameScenes::GameScene_00;
    CGameSettings::m_SelectedDayMode = DayMode::Night;
    RenderingSettings::SetQuality(3);
    FogSettingsData row{
        true, CGameSettings_EGameScenes::GameScene_00, DayMode::Night, {0.1f, 0.2f, 0.3f, 1}, 10, 90, {eQuality::High}};
    data.m_fogSettingsData = {row};
    data.SetFogSettings();
    EXPECT_TRUE(RenderingSettings::HasFog);
    EXPECT_FLOAT_EQ(RenderingSettings::FogEnd, 90);
    (*data.m_fogSettingsData)[0].m_QualitiesToEnableFog = {eQuality::Ultra};
    data.SetFogSettings();
    EXPECT_FALSE(RenderingSettings::HasFog);
    RenderingSettings::HasFog = true;
    (*data.m_fogSettingsData)[0].m_DayMode = DayMode::Morning;
    data.SetFogSettings();
    EXPECT_TRUE(RenderingSettings::HasFog); // without a row for this time of day, the fog stays as it was
    data.m_fogSettingsData.reset();
    data.SetFogSettings();
    EXPECT_FALSE(RenderingSettings::HasFog);
}

TEST_F(Stadium, the_pitch_looks_as_it_was_chosen) {
    // this state machine only tells the game mode and does not run
    SceneObject::Create("Machine")->Add<CGameFSM>()->SetEnabled(false);
    const auto hard = std::make_shared<Material>("Pitch"), dry = std::make_shared<Material>("Pitch"),
               green = std::make_shared<Material>("Pitch");
    hard->Set("_Grass", 1.0f);
    dry->Set("_Grass", 2.0f);
    green->Set("_Grass", 3.0f);
    CGameSettings::m_SelectedDayMode = DayMode::Morning;
    using enum CGameFSM_EGameMode;
    for (const auto& [mode, preference, setting, look] :
         std::vector<std::tuple<CGameFSM_EGameMode, int, PitchType, float>>{{QuickMatch, 2, PitchType::Green, 2},
                                                                            {QuickMatch, 0, PitchType::Green, 1},
                                                                            {TestMatch, 2, PitchType::Green, 3},
                                                                            {QuickMatch, 9, PitchType::Hard, 0}}) {
        CGameFSM::S_FSM->CurrentGameMode = mode;
        Preferences::Set("PitchType", preference);
        CGameSettings::PitchType = setting;
        const auto object = SceneObject::Create("Pitch");
        const auto renderer = object->Add<Renderer>(), second = SceneObject::Create("Half")->Add<Renderer>();
        const auto manager = object->Add<CPitchMaterialManager>();
        manager->m_Pitch = {renderer, second};
        manager->m_PitchMaterialsConfig = {{DayMode::Morning, dry, green, hard}};
        AdvanceFrames(1);
        if (look == 0) {
            EXPECT_TRUE(renderer->Materials.empty());
            continue;
        }
        ASSERT_EQ(renderer->Materials.size(), 1u);
        EXPECT_FLOAT_EQ(MaterialValue<float>(*renderer->Materials[0], "_Grass"), look);
        EXPECT_EQ(renderer->Materials[0], second->Materials.at(0));
        EXPECT_NE(renderer->Materials[0], green);
    }
}

TEST_F(Stadium, boards_move_on_by_one_advert) {
    const auto object = SceneObject::Create("Board");
    object->Add<Renderer>()->Materials = {std::make_shared<Material>("Lit")};
    const auto board = object->Add<PerimeterScrolling>();
    const auto offset = [&] { return MaterialValue<Vec4>(*board->m_matScroll, "_MainTex_ST").w; };
    AdvanceTime(4.9f);
    EXPECT_FLOAT_EQ(offset(), 0);
    AdvanceTime(0.5f);
    EXPECT_GT(offset(), 0.01f);
    EXPECT_LT(offset(), 0.16f);
    AdvanceTime(1.5f);
    EXPECT_NEAR(offset(), 1.0f / 6, 1e-6f);
    AdvanceTime(6.5f);
    EXPECT_NEAR(offset(), 2.0f / 6, 1e-6f);
}

TEST_F(Stadium, downloaded_banners_cover_lists_of_two_or_more) {
    const auto downloaded = std::make_shared<CBannerObject>(), own = std::make_shared<CBannerObject>();
    downloaded->m_strTextureName = own->m_strTextureName = "gallery";
    downloaded->m_Texture = Texture::FromBytes(1, 1, std::array<uint8_t, 4>{1, 2, 3, 4});
    AssetBundleManager::Instance().m_lstOfBanners = {downloaded};
    std::vector<Ref<Renderer>> renderers;
    for (int i = 0; i < 4; ++i) renderers.push_back(SceneObject::Create("Banner")->Add<Renderer>());
    own->m_ListMeshRender = {renderers[0]};
    own->m_ListSkinMeshRender = {renderers[1], {}, renderers[2], renderers[3]};
    const auto control = SceneObject::Create("Stadium")->Add<CStadiumControl>();
    control->m_ListOfBanners = {nullptr, own};
    control->changeBannerTexture();
    EXPECT_TRUE(renderers[0]->Materials.empty());
    for (int i = 1; i < 4; ++i)
        EXPECT_EQ(MaterialValue<std::shared_ptr<const Texture>>(*renderers[static_cast<size_t>(i)]->Materials.at(0), "_MainTex"),
                  downloaded->m_Texture);
    AssetBundleManager::Instance().m_lstOfBanners.clear();
}

TEST_F(Stadium, downloaded_adverts_hang_on_every_ground_and_move_on) {
    const auto adverts = std::make_shared<CBannerObject>();
    adverts->m_strTextureName = "Boards";
    adverts->m_Texture = Texture::FromBytes(1, 1, std::array<uint8_t, 4>{1, 2, 3, 4});
    const auto shown = [&](const char* part) -> const Material& {
        return *FindFirstInScenes<CStadiumControl>()
                    ->Object()
                    .Find(std::string("Ground/") + part)
                    ->Get<Renderer>()
                    ->Materials.at(0);
    };
    for (const bool isDownloaded : {true, false}) {
        AssetBundleManager::Instance().m_lstOfBanners.clear();
        if (isDownloaded) AssetBundleManager::Instance().setBannerObject({adverts});
        for (const auto& ground : Grounds::All()) {
            SCOPED_TRACE(ground->Name);
            OpenScene(NameOf(ground->Scene));
            AdvanceFrames(2);
            for (const char* part : {"Boards", "Ribbons"})
                EXPECT_EQ(MaterialValue<std::shared_ptr<const Texture>>(shown(part), "_MainTex") == adverts->m_Texture,
                          isDownloaded);
        }
        AdvanceTime(5.5f);
        EXPECT_GT(MaterialValue<Vec4>(shown("Boards"), "_MainTex_ST").w, 0.01f);
    }
}

TEST_F(Stadium, fewer_copies_where_shaders_are_simple) {
    SceneObject::Create("Camera")->Add<Camera>();
    const auto object = SceneObject::Create("Copies");
    object->Add<BoxCollider>();
    const auto copies = object->Add<Instancer>();
    copies->meshToDraw = std::make_shared<Mesh>();
    copies->material = {std::make_shared<Material>("Lit")};
    copies->matTest.resize(100, Mat4(1));
    copies->UseLODs = true;
    object->SetPosition({0, 0, 20});
    for (const auto& [detail, count] : std::vector<std::pair<int, int>>{{550, 100}, {500, 100}, {400, 75}, {150, 45}}) {
        ShaderUtils::SetGlobalMaximumLOD(detail);
        AdvanceFrames(2);
        const auto shown = object->InChildren<Renderer>().at(0);
        EXPECT_TRUE(shown->IsEnabled());
        EXPECT_EQ(static_cast<int>(shown->Instances->InstanceTransforms.size()), count) << detail;
    }
    object->SetPosition({0, 0, -20});
    AdvanceFrames(1);
    EXPECT_FALSE(object->InChildren<Renderer>().at(0)->IsEnabled());

    Mat4 place = glm::mat4_cast(FromEuler({0, 90, 0}));
    place[0] *= 3;
    place[3] = Vec4(1, 2, 3, 1);
    EXPECT_EQ(Instancer::ExtractPosition(place), Vec3(1, 2, 3));
    EXPECT_NEAR(Instancer::ExtractScale(place).x, 3, 1e-5f);
    EXPECT_TRUE(IsSameRotation(Instancer::ExtractRotation(place), FromEuler({0, 90, 0})));
}

TEST_F(Stadium, shadow_ranges) {
    const auto eye = SceneObject::Create("Camera")->Add<Camera>();
    eye->Object().SetPosition({0, 10, -50});
    const auto light = AddLight(true);
    light->Object().SetRotation(FromEuler({50, 30, 0}));
    const auto shadows = light->Object().Get<CascadedShadowRenderer>();
    QualityLevel::m_iQualityLevel = 4;
    CGameSettings::EnableBlobShadow = false;
    CGameSettings::OnApplyGraphicsChanges();
    const std::array<float, 4> splits{0.1f, 5.53f, 22.74f, 200};
    for (size_t i = 0; i < splits.size(); ++i) EXPECT_NEAR(shadows->m_SplitDepths[i], splits[i], 0.01f);
    EXPECT_FALSE(light->CastsShadows);
    EXPECT_TRUE(ShaderUtils::UseCustomShadows());

    const auto due = [&] {
        std::string text;
        for (ShadowMap& map : RenderingSettings::ShadowMaps) text += std::exchange(map.NeedsShadowMapRedraw, false) ? 'x' : '-';
        return text;
    };
    std::string frames;
    for (int i = 0; i < 3; ++i) {
        shadows->OnWillRender(eye);
        frames += due() + " ";
    }
    // the last cascade is drawn in the first two frames, and then not until something changes
    EXPECT_EQ(frames, "--x --x --- ");
    QualityLevel::m_iQualityLevel = 5;
    shadows->OnWillRender(eye);
    EXPECT_EQ(due(), "xx-");
    shadows->RefreshShadow();
    shadows->OnWillRender(eye);
    EXPECT_EQ(due(), "xxx");

    // What the camera sees at 4 m belongs to the first cascade, at 15 m to the second, and at 60 m to the third.
    for (const auto& [way, map] : std::vector<std::pair<float, size_t>>{{4, 0}, {15, 1}, {60, 2}}) {
        const Vec4 at = RenderingSettings::ShadowMaps[map].WorldToShadowMap * Vec4(0, 10, -50 + way, 1);
        EXPECT_LE(std::max({std::abs(at.x), std::abs(at.y), std::abs(at.z)}), map == 2 ? 1.01f : 1.0f) << way;
        const Vec4 picture = shadows->m_shadowMatrix[map] * Vec4(0, 10, -50 + way, 1);
        if (map < 2) EXPECT_NEAR(picture.x, at.x * 0.5f + 0.5f, 1e-4f);
    }

    const auto handler = CascadedShadowHandler::Instance();
    handler->SetShadowSettings(30, 150);
    handler->SetShadowSettings(20, 100);
    EXPECT_FLOAT_EQ(shadows->m_SplitDepths[1], 20);
    handler->Reset();
    // `Reset` restores the distances from before the first call of `SetShadowSettings`
    EXPECT_NEAR(shadows->m_SplitDepths[1], splits[1], 0.01f);
    shadows->m_ManualCascadeDistances = true;
    shadows->m_SplitDepths = {1, 2, 3, 4};
    shadows->CreateSplits();
    EXPECT_EQ(shadows->m_SplitDepths, (std::array<float, 7>{0.1f, 2, 3, 200}));
    shadows->SetEnabled(false);
    EXPECT_TRUE(RenderingSettings::ShadowMaps.empty());
}

TEST_F(Stadium, lightmaps_come_back_as_they_were_stored) {
    const auto object = SceneObject::Create("Light");
    const auto maps = object->Add<ChangeLightmap>();
    std::vector<Ref<Renderer>> renderers;
    for (int i = 0; i < 2; ++i) renderers.push_back(SceneObject::Create("Wall")->Add<Renderer>());
    maps->renderers = renderers;
    Lightmaps::List.resize(3);
    // three entries, but only two renderers
    maps->ApplyRendererInfo({{2, {1, 2, 3, 4}}, {2, {5, 6, 7, 8}}, {0, {}}});
    EXPECT_NE(
        std::ranges::find_if(
            LogLines, [](const std::string& line) { return line.find("Error in ApplyRendererInfo:") != std::string::npos; }),
        LogLines.end());
    EXPECT_EQ(Lightmaps::LightmapOf(*renderers[1]).Index, 2);

    Lightmaps::Probes.resize(1);
    Lightmaps::Probes[0][26] = 0.5f;
    maps->m_LightMapConfig = {{DayMode::Night, "Night"}};
    maps->m_SaveLightmapMode = DayMode::Night;
    maps->AssignRenderers();
    maps->GenerateLightmapInfoStore();
    EXPECT_EQ(maps->absoluteName, "Resources/Night/mapconfig.txt");
    ChangeLightmap::LightingScenarioData read;
    const std::string text = maps->GetJsonFile(maps->absoluteName);
    EXPECT_TRUE(text.starts_with(R"({"rendererInfos":[{"lightmapIndex":0,"lightmapOffsetScale":{"x":1,"y":2,"z":3,"w":4}})"))
        << text;
    ASSERT_TRUE(ReadJson(text, read));
    EXPECT_EQ(read.lightmaps.size(), 1u);
    EXPECT_FLOAT_EQ(read.lightProbes.at(0).coefficients.at(26), 0.5f);

    maps->loadOnAwake = false;
    CGameSettings::m_SelectedDayMode = DayMode::Morning;
    // there is no lightmap for the morning, so the night's stays
    maps->Load(static_cast<int>(DayMode::Morning));
    EXPECT_EQ(Lightmaps::List.size(), 3u);
}

TEST_F(GameTest, AGroundThatCannotBeReadIsNotOffered) {
    const std::string whole = Assets::ReadFile(Assets::AssetFolder() + "/grounds/valley.xml").value();
    std::filesystem::create_directories(Folder + "/assets/grounds");
    std::ofstream(Folder + "/assets/grounds/whole.xml") << whole;
    std::ofstream(Folder + "/assets/grounds/torn.xml") << whole.substr(0, whole.size() / 2);
    setenv("CRICKET_ASSETS_FOLDER", (Folder + "/assets").c_str(), 1);
    Log::IsEnabled = false; // the game has switched the log off when it loads the grounds
    ASSERT_EQ(Grounds::All().size(), 1u);
    Log::IsEnabled = true;
    EXPECT_EQ(Grounds::All()[0]->Key, "VALLEY");
    EXPECT_TRUE(HasLogged("torn.xml"));
    LogLines.clear(); // the test has caused this error on purpose, so the error must not fail the test
    unsetenv("CRICKET_ASSETS_FOLDER");
}
TEST_F(GameTest, AGroundIsOneFile) {
    const auto& all = Grounds::All();
    ASSERT_GE(all.size(), 2u);
    std::set<CGameSettings_EGameScenes> scenes;
    for (const auto& ground : all) {
        EXPECT_TRUE(scenes.insert(ground->Scene).second) << ground->Name << " has the number of another one";
        EXPECT_FALSE(ground->Key.empty() || ground->Line.empty()) << ground->Name;
        EXPECT_LT(ground->Rope, ground->Boards) << ground->Name;
    }
    // A position that names no ground applies to all of them, and is rotated to the entrance of each.
    const Grounds::StadiumEntranceRotation turned{90};
    EXPECT_LT(glm::distance(turned.RotatePosition({0, 1, 60}), Vec3(60, 1, 0)), 0.001f);
    EXPECT_EQ(turned.RotateAngles({0, 180, 0}).y, 270);
    const std::vector<CharacterPositionInStadium> places{{.m_CharacterPosition = {0, 0, 60}},
                                                         {CGameSettings_EGameScenes::GameScene_07_V1, {1, 0, 50}}};
    for (const auto& [scene, z] :
         {std::pair(CGameSettings_EGameScenes::GameScene_00, 60), {CGameSettings_EGameScenes::GameScene_07_V1, 50}}) {
        CGameSettings::m_SelectedStadiumScene = scene;
        EXPECT_EQ(CharacterPositionInStadium::ForSelectedStadium(places)->m_CharacterPosition.z, z);
    }
}
