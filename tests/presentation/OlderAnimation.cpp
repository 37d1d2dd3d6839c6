// Older components: clips that play by name without an animator, renderers that are combined into one, and letters on meshes.
#include "GameTest.h"
#include "loading/CDownloadManager.h"
#include "older/CAnimationController.h"
#include "older/CHashIds.h"
#include "older/TextToTexture.h"
#include "platform/animation/Animator.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CCombineAndAtlas.h"

class AnimationControllerTest : public GameTest {
protected:
    Ref<CAnimationController> Player;
    void SetUp() override {
        GameTest::SetUp();
        SceneObject::Create("Downloads")->Add<CDownloadManager>();
        Player = SceneObject::Create("Figure")->Add<CAnimationController>();
        AdvanceFrames(1);
    }
    void WaitForClips() {
        ASSERT_TRUE(WaitUntil([&] { return Player->AnimationControllerReady(); }, 5));
    }
};

TEST_F(AnimationControllerTest, PlaysWhatItHasAndFetchesTheRest) {
    Player->PlayAnimation(CAnimationEnums_BowlerAnimation::Fast_Bowler_Right, WrapMode::Loop);
    EXPECT_FALSE(Player->IsPlaying()) << "it is not here, and nobody asks for it";
    Player->PlayAnimation("defence", WrapMode::Loop);
    Player->PlayAnimation("defence", WrapMode::Once); // the clip is already being loaded
    EXPECT_EQ(Player->m_lstOfAniamtionToDownload.size(), 1u);
    WaitForClips();
    ASSERT_TRUE(Player->IsPlaying());
    const float length = Player->m_currentAnimation->Length();
    EXPECT_FALSE(Player->SetAnimationAtTime(length + 1));
    EXPECT_TRUE(Player->SetAnimationAtFrame(3));
    EXPECT_FLOAT_EQ(static_cast<float>(Player->m_currentAnimation->Time), 0.1f);
    Player->SetAnimationUpdateSpeed(0.5f);
    Player->PauseAnimation();
    AdvanceFrames(3);
    EXPECT_FLOAT_EQ(static_cast<float>(Player->m_currentAnimation->Time), 0.1f);
    Player->ResumeAnimation();
    EXPECT_EQ(Player->m_currentAnimation->Speed, 1);
}
TEST_F(AnimationControllerTest, MixesOnTopAndKeepsFive) {
    for (const char* name : {"defence", "pull", "cover_drive", "square_drive", "appeal", "cup_lift"}) {
        Player->PlayAnimation(name, WrapMode::Loop);
        WaitForClips();
    }
    EXPECT_EQ(Player->m_lstOfAnimationStatus.size(), 5u);
    const std::string held = Player->m_lstOfAnimationStatus.front().m_name;
    Player->PlayAnimationAdditional(held, 100, 0);
    ASSERT_EQ(Player->m_currentAnimationAdditional.size(), 1u);
    EXPECT_EQ(Player->m_currentAnimationAdditional[0]->Weight, 1);
    Player->PlayAnimationAdditional(Player->m_currentAnimation->Name, 0, 0);
    EXPECT_EQ(Player->m_currentAnimation->Name, held) << "the one on top takes its place";
}

TEST(Atlas, KeepsEveryPictureInItsPlace) {
    const auto plain = [](int width, int height, uint8_t grey) {
        return std::shared_ptr<const Texture>(
            Texture::FromBytes(width, height, std::vector<uint8_t>(static_cast<size_t>(width) * height * 4, grey)));
    };
    const std::vector<std::shared_ptr<const Texture>> textures{plain(8, 4, 10), nullptr, plain(16, 16, 20), plain(4, 8, 30)};
    for (const int most : {64, 16}) {
        const auto atlas = TextureAtlas::Pack(textures, most);
        EXPECT_LE(std::max(atlas.Picture->Width, atlas.Picture->Height), most);
        for (const size_t i : {0, 2, 3}) {
            const Vec2 middle = TextureAtlas::ToAtlasCoordinates(atlas.Regions[i], Vec2(1.5f)) *
                                Vec2(atlas.Picture->Width, atlas.Picture->Height);
            const size_t pixel = static_cast<size_t>(middle.y) * atlas.Picture->Width + static_cast<size_t>(middle.x);
            EXPECT_EQ(atlas.Picture->Pixels()[pixel * 4], textures[i]->Pixels()[0]) << i << " in " << most;
        }
    }
    const Rect part{0.5f, 0, 0.4f, 1};
    EXPECT_FLOAT_EQ(TextureAtlas::ToAtlasCoordinates(part, {1.25f, 0}).x, 0.6f);
    for (const float edge : {1.0f, -0.25f}) EXPECT_FLOAT_EQ(TextureAtlas::ToAtlasCoordinates(part, {edge, 0}).x, 0.5f);
}

TEST_F(GameTest, PartsOfAFigureBecomeOne) {
    const auto bone = SceneObject::Create("Bone"), other = SceneObject::Create("Other bone");
    const auto part = [&](std::vector<Ref<SceneObject>> joints, uint8_t joint) {
        auto mesh = std::make_shared<Mesh>();
        mesh->Points = {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}};
        mesh->Indices = {0, 1, 2};
        mesh->Joints.assign(3, {joint, 0, 0, 0});
        mesh->InverseBindMatrices.assign(joints.size(), Mat4(1));
        const auto renderer = SceneObject::Create("Part")->Add<Renderer>();
        renderer->Shape = mesh;
        renderer->Joints = std::move(joints);
        return renderer;
    };
    const std::vector<Ref<Renderer>> parts{part({bone}, 0), {}, part({other, bone}, 0)};
    const auto whole = SceneObject::Create("Whole")->Add<CCombineAndAtlas>();
    whole->CombineSMRs(parts, "Lit");
    const auto renderer = whole->Object().Get<Renderer>();
    ASSERT_TRUE(renderer);
    EXPECT_EQ(renderer->Shape->Indices, (std::vector<uint32_t>{0, 1, 2, 3, 4, 5}));
    EXPECT_EQ(renderer->Joints, (std::vector<Ref<SceneObject>>{bone, other}));
    EXPECT_EQ(renderer->Shape->Joints[4][0], 1);
    EXPECT_FALSE(parts[0]->Object().IsActive());
}
TEST_F(GameTest, ALetterChangesOnlyItsOwnMesh) {
    auto shared = std::make_shared<Mesh>();
    shared->Points.resize(22);
    const auto text = SceneObject::Create("Text")->Add<TextToTexture>();
    for (int i = 0; i < 2; ++i) {
        text->meshFilters.push_back(SceneObject::Create("Letter")->Add<Renderer>());
        text->meshFilters.back()->Shape = shared;
        text->meshFilters.back()->Materials = {std::make_shared<Material>()};
    }
    text->SetText("W");
    const float wide = text->meshFilters[0]->Object().LocalScale().x;
    text->SetText("i");
    EXPECT_LT(text->meshFilters[0]->Object().LocalScale().x, wide);
    EXPECT_EQ(text->meshFilters[1]->Shape, shared);
    text->SetText("more than there is room for");
    EXPECT_NE(text->meshFilters[1]->Shape, shared);
}
TEST_F(GameTest, OlderStrokesHaveTheirHashes) {
    const auto table = SceneObject::Create("Hashes")->Add<CHashIds>();
    EXPECT_EQ(table->BT_bH1_LateCutBlending, AnimationName("BT_bH1_LateCutBlending").Hash);
    EXPECT_NE(table->BT_bH1_LateCutBlending, 0);
}
