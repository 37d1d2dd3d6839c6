/*
 * Dresses one player figure in different roles, teams, hands and tiers and checks which meshes,
 * shadows and animator states come out. The fixture loads the figure anew for each test, puts the
 * avatar component on it and keeps a pointer to its player model, which tests change before they
 * call a Make method. Slots are switched on or off at once but get their meshes in later frames,
 * so checks of a mesh let frames pass first. The tests at the end drive the shadow and turning
 * components in the same way: set fields, advance frames, read the transform.
 */
#include "GameTest.h"
#include "data/CGameSettings_Features.h"
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/GameModes.h"
#include "platform/animation/Animator.h"
#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/assets/Assets.h"
#include "platform/core/BackgroundJobs.h"
#include "platform/rendering/Graphics.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CAvatarController.h"
#include "presentation/CCustomizeBodyPart.h"
#include "presentation/CNightShadowManager.h"
#include "presentation/CQBPlayer.h"
#include "presentation/figure/BodyParts.h"

using Tier = CQBModelPlayer_EPlayerTier;

class Avatars : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        Figure = Instantiate(*Load<SceneObject>("templates/Figure"));
        Avatar = Figure->Add<CQBPlayer>();
        // The bat gets its renderer here, under the right grip, because the batsman cases read the
        // bat's mesh through it.
        Avatar->m_BatModel.m_ModelSkinMeshRenderer = SceneObject::Create("Bat", Figure->Find("RightGrip"))->Add<Renderer>();
        Avatar->m_QBPlayer = std::make_shared<CQBModelPlayer>();
        Avatar->m_QBPlayer->m_iID = 101;
        // Model is only borrowed from PlayerModelDetail. A test may assign a new value to the
        // object it points to, but replacing m_QBPlayer would leave the pointer dangling.
        Model = Avatar->m_QBPlayer->PlayerModelDetail.get();
    }
    // Looks up the template under the same key and compares its first look with the mesh in the
    // slot. That works for templates whose first look is the one put on. A failed ASSERT leaves
    // only this helper, so the calling test goes on with its next slot.
    void ExpectShownPart(const CSkinMeshModel& slot, const std::string& key) {
        const auto object = std::static_pointer_cast<SceneObject>(Assets::Find(typeid(SceneObject), key, true));
        ASSERT_TRUE(object) << key;
        EXPECT_EQ(slot.m_ModelSkinMeshRenderer->Shape, object->Get<CCustomizeBodyPart>()->m_lstOfTier.front().m_Mesh) << key;
    }
    // The machine is created just once, when none exists yet. Adding the component has to fill
    // S_FSM, because the mode is written through it right afterwards.
    void SetGameMode(CGameFSM_EGameMode mode) {
        // this state machine only tells the game mode and does not run
        if (!CGameFSM::S_FSM) SceneObject::Create("Machine")->Add<CGameFSM>()->SetEnabled(false);
        CGameFSM::S_FSM->CurrentGameMode = mode;
    }
    // A part is hidden by disabling its renderer, so a slot can be hidden and still hold a mesh.
    bool IsPartShown(const CSkinMeshModel& slot) { return slot.m_ModelSkinMeshRenderer->IsEnabled(); }

    Ref<SceneObject> Figure;
    Ref<CQBPlayer> Avatar;
    CPlayerModel* Model = nullptr;
};

TEST_F(Avatars, ask_for_the_parts_of_their_role) {
    struct Case {
        // The Make methods share one signature, so a pointer to member lets a row of the table
        // choose the role.
        void (CQBPlayer::*Make)(std::string, Tier, bool);
        std::function<void(CPlayerModel&)> Change;
        CGameFSM_EGameMode Mode;
        std::string Team;
        // Pairs a slot with the asset key expected in it. Slots that a case doesn't list are not
        // compared.
        std::vector<std::pair<CSkinMeshModel CQBPlayer::*, std::string>> Keys;
    };
    const auto same = [](CPlayerModel&) {};
    // A left-handed batsman takes his head and pads from the _Lefty folders, while body and helmet
    // stay in the common ones.
    const auto left = [](CPlayerModel& model) { model.BattingHand = CPlayerModel::EPlayerHandness::Left; };
    // The keeper is expected to have a cap even though the model asks for none.
    const auto bare = [](CPlayerModel& model) { model.PlayerCap = CPlayerModel::EPlayerCap::None; };
    using enum CGameFSM_EGameMode;
    // The keys join folder, part, team and mode. "South Africa" turns into southafrica, but with
    // spaces around it the bowler's body ends in "south africa": the outer spaces go and the inner
    // one stays. TestMatch adds _Test to body and pads but not to the helmet, WorldCup23 adds
    // _2023 to cap and pads but not to the gloves. The jersey number 101 is the m_iID from SetUp.
    const std::vector<Case> cases{
        {&CQBPlayer::MakeBatsman,
         same,
         None,
         "South Africa",
         {{&CQBPlayer::m_BodyModel, "AssetsBatsmanBodybody_01_southafrica"},
          {&CQBPlayer::m_HeadModel, "AssetsBatsmanHeadhead_asian_01"},
          {&CQBPlayer::m_PadModel, "AssetsBatsmanPadpad_southafrica"},
          {&CQBPlayer::m_BatModel, "AssetsBatsmanBatbat_01"},
          {&CQBPlayer::m_HelmetModel, "AssetsBatsmanHelmethelmet_southafrica"},
          {&CQBPlayer::m_LogoModel, "AssetsBatsmanJerseyNumber_101"}}},
        {&CQBPlayer::MakeBatsman,
         left,
         TestMatch,
         "India",
         {{&CQBPlayer::m_BodyModel, "AssetsBatsmanBodybody_01_india_Test"},
          {&CQBPlayer::m_HeadModel, "AssetsBatsmanHead_Leftyhead_asian_01"},
          {&CQBPlayer::m_PadModel, "AssetsBatsmanpad_Leftypad_india_Test"},
          {&CQBPlayer::m_HelmetModel, "AssetsBatsmanHelmethelmet_india"}}},
        {&CQBPlayer::MakeWicketKeeper,
         bare,
         WorldCup23,
         "India",
         {{&CQBPlayer::m_CapModel, "AssetsBowlerCapcap_01_india_2023"},
          {&CQBPlayer::m_PadModel, "AssetsWicketKeeperPadpad_01_india_2023"},
          {&CQBPlayer::m_GlovesModel, "AssetsWicketKeeperGlovesgloves_01"}}},
        {&CQBPlayer::MakeBowlerPlayer,
         same,
         None,
         " South Africa ",
         {{&CQBPlayer::m_BodyModel, "AssetsBowlerBodybody_01_south africa"},
          {&CQBPlayer::m_HeadModel, "AssetsBowlerHeadhead_asian_01"}}},
        {&CQBPlayer::MakeFielderPlayer,
         same,
         None,
         "South Africa",
         {{&CQBPlayer::m_CapModel, "AssetsBowlerCapcap_01_southafrica"},
          {&CQBPlayer::m_GogglesModel, "AssetsBowlerGogglesgoggles_01"}}},
    };
    for (const Case& given : cases) {
        // The mode comes before the Make call, because the keys depend on it.
        SetGameMode(given.Mode);
        *Model = {};
        // Runs on a model that was reset a moment ago, so the left hand of the second case doesn't
        // reach the keeper in the third.
        given.Change(*Model);
        (Avatar.Get()->*given.Make)(given.Team, Tier::Gold, true);
        AdvanceFrames(3);
        for (const auto& [slot, key] : given.Keys) ExpectShownPart(Avatar.Get()->*slot, key);
        // No case asks for a beard, so the model must still say None after dressing, and the three
        // optional slots must be off.
        EXPECT_EQ(Model->PlayerBeardStyle, CPlayerModel::EPlayerBeardStyle::None);
        EXPECT_FALSE(IsPartShown(Avatar->m_BeardModel) || IsPartShown(Avatar->m_HairModel) ||
                     IsPartShown(Avatar->m_ProgressionModel));
    }
}

TEST_F(Avatars, are_dressed_once_all_that_they_wear_is_painted) {
    // Has to be set before the window opens, as SDL reads the variable when its video starts. With
    // the offscreen driver no display is needed.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    BackgroundJobs::HasThreads = false;
    ASSERT_TRUE(Window::Open());
    Avatar->MakeBatsman("South Africa", Tier::Gold, true);
    // No frame has passed since the Make call, so an answer of true here would mean that requested
    // parts are not counted.
    EXPECT_FALSE(CQBPlayer::AreAllOutfitsReady()) << "nothing has come yet";
    // Loading and painting take an unknown number of frames, so this waits for the condition and
    // not for a fixed count.
    EXPECT_TRUE(WaitUntil([] { return CQBPlayer::AreAllOutfitsReady(); }));
    // The braces copy the four slots, but the copies still refer to the renderers of the avatar.
    for (const auto& slot : {Avatar->m_BodyModel, Avatar->m_HeadModel, Avatar->m_PadModel, Avatar->m_BatModel}) {
        const Renderer& part = *slot.m_ModelSkinMeshRenderer;
        // Stops the test before Materials[0] is read from an empty list.
        ASSERT_TRUE(part.Shape && !part.Materials.empty());
        // get_if gives null when the value is missing or is no texture, and the texture pointer
        // itself may be empty. The check below tests both before it dereferences them.
        const auto* const picture = std::get_if<std::shared_ptr<const Texture>>(part.Materials[0]->Find("_MainTex"));
        EXPECT_TRUE(picture && *picture && !Graphics::IsBackgroundPaintingPending(**picture));
    }
    // The figure goes first, so that its meshes and textures don't outlive the window that drew
    // them.
    DestroyNow(Figure);
    Window::Close();
}

TEST_F(Avatars, keep_the_clothes_of_the_last_two_matches) {
    // Weak pointers don't keep a shirt alive, so an expired entry shows that its mesh was really
    // freed.
    std::map<std::string, std::weak_ptr<const Mesh>> shirts;
    // One match: dress for the side, let the parts arrive, remember the shirt, then unload what is
    // no longer worn. The unloading comes last, when the new shirt has already replaced the old
    // one.
    const auto play = [&](const std::string& side) {
        Avatar->MakeBatsman(side, Tier::Gold, false);
        AdvanceFrames(3);
        shirts[side] = Avatar->m_BodyModel.m_ModelSkinMeshRenderer->Shape;
        UnloadUnwornBodyParts();
    };
    const auto kept = [&] { return std::ranges::count_if(shirts, [](const auto& shirt) { return !shirt.second.expired(); }); };
    play("India");
    // The model changes to another head on the next line, so from then on nobody wears this one.
    // It must survive all the same, unlike the shirts.
    const std::weak_ptr<const Mesh> head = Avatar->m_HeadModel.m_ModelSkinMeshRenderer->Shape;
    Model->PlayerHeadType = CPlayerModel::EPlayerHeads::head_african_01;
    for (const char* side : {"England", "Australia", "South Africa"}) play(side);
    // Four sides have played by now. India and England are gone, Australia and South Africa
    // remain.
    EXPECT_EQ(kept(), 2);
    EXPECT_FALSE(head.expired()) << "heads are everybody's";
    // The strong pointer keeps the old mesh alive during the next match. A newly loaded mesh could
    // therefore not get the same address and pass for the old one.
    const auto before = shirts["Australia"].lock();
    play("Australia");
    EXPECT_EQ(shirts["Australia"].lock(), before) << "the last side again needs no new clothes";
    play("India");
    // The entry was overwritten by the match just played, so this looks at the new shirt and not
    // at the one that was freed.
    EXPECT_FALSE(shirts["India"].expired()) << "who was forgotten is dressed anew";
}

TEST_F(Avatars, hide_what_the_fielder_does_not_wear) {
    Model->PlayerGoggles = CPlayerModel::EPlayerGoggles::None;
    Avatar->MakeFielderPlayer("India", Tier::Gold, false);
    // No frame has passed yet: whether a slot is shown is decided within the Make call, before any
    // mesh arrives.
    EXPECT_TRUE(IsPartShown(Avatar->m_CapModel));
    EXPECT_FALSE(IsPartShown(Avatar->m_GogglesModel));
    // The same avatar changes its role, so the cap that was on a moment ago has to be switched
    // off.
    Avatar->MakeBowlerPlayer("India", Tier::Gold, false);
    EXPECT_FALSE(IsPartShown(Avatar->m_CapModel));
    // Lets parts that are still on their way arrive while the figure exists.
    AdvanceFrames(3);
}

TEST_F(Avatars, wear_the_part_of_their_tier) {
    // Returns a generator that builds a template with one look per given tier. The inner lambda
    // copies the list, because the parameter is gone by the time the generator is called. Each
    // look gets a mesh of its own, so a look can later be recognised by its address.
    const auto looks = [](std::vector<Tier> tiers) {
        return [tiers](const std::string& key) -> std::shared_ptr<void> {
            auto object = MakeTemplate(key);
            const auto part = object->Add<CCustomizeHead>();
            for (const Tier tier : tiers) {
                // The reference holds only until the next emplace_back, which may move the list,
                // so it is filled within the same pass.
                CCustomizePart& look = part->m_lstOfTier.emplace_back();
                look.m_PlayerTier = tier;
                look.m_Mesh = std::make_shared<Mesh>();
                look.m_Material = std::make_shared<Material>("Lit");
            }
            return object;
        };
    };
    Assets::AddGenerator(typeid(SceneObject), "test one", looks({Tier::Gold}));
    Assets::AddGenerator(typeid(SceneObject), "test two", looks({Tier::Bronze, Tier::Silver, Tier::Silver}));
    // Puts the part on the head slot and returns the index of the look whose mesh arrived, or -1
    // if none did. Clearing the shape first keeps the result of an earlier call from being found
    // again.
    const auto worn = [&](const char* key, Tier tier) {
        Avatar->m_HeadModel.m_ModelSkinMeshRenderer->Shape = nullptr;
        Avatar->m_HeadModel.MakeBodyPartFromCatalogue(key, tier);
        // the part appears in a later frame
        EXPECT_EQ(Avatar->m_HeadModel.m_ModelSkinMeshRenderer->Shape, nullptr);
        AdvanceFrames(2);
        const auto object = std::static_pointer_cast<SceneObject>(Assets::Find(typeid(SceneObject), key, true));
        const auto& tiers = object->Get<CCustomizeBodyPart>()->m_lstOfTier;
        for (size_t i = 0; i < tiers.size(); ++i)
            if (tiers[i].m_Mesh == Avatar->m_HeadModel.m_ModelSkinMeshRenderer->Shape) return static_cast<int>(i);
        return -1;
    };
    EXPECT_EQ(worn("test one", Tier::Bronze), 0); // a part with a single look serves every tier
    // There are three looks and none is gold, so the slot stays empty and no mesh matches.
    EXPECT_EQ(worn("test two", Tier::Gold), -1);
    EXPECT_EQ(worn("test two", Tier::Silver), 2); // if two looks have the same tier, the later one wins
    // No generator is registered for this key. The call must survive that and leave a line in the
    // log.
    Avatar->m_HeadModel.MakeBodyPartFromCatalogue("nobody makes this", Tier::Gold);
    AdvanceFrames(2);
    EXPECT_TRUE(std::any_of(LogLines.begin(), LogLines.end(),
                            [](const auto& line) { return line.find("nobody makes this - Part is NULL") != std::string::npos; }));
}

TEST_F(Avatars, keep_their_blob_shadow_below_them) {
    const auto blob = Avatar->m_BlobShadowObject;
    blob->SetPosition({0, 0.01f, 0});
    // Each pass starts with one setting and flips it while the avatar runs, so both the start and
    // the running update have to obey it. The second pass ends with the setting on, which leaves
    // the blob visible for the checks below.
    for (const bool isOn : {true, false}) {
        CGameSettings::EnableBlobShadow = isOn;
        Avatar->DoStart();
        EXPECT_EQ(blob->IsActive(), isOn);
        CGameSettings::EnableBlobShadow = !isOn; // another level of graphics in the middle of a match
        AdvanceFrames(1);
        EXPECT_EQ(blob->IsActive(), !isOn);
        Avatar->DoStop();
    }
    Figure->SetPosition({3, 0, 4});
    Figure->SetRotation(FromEuler({0, 50, 0}));
    AdvanceFrames(1);
    // The blob follows the figure in x and z but keeps the height of 0.01 it was given at the
    // start.
    EXPECT_NEAR(glm::distance(blob->Position(), Vec3(3, 0.01f, 4)), 0, 0.05f);
    // Quat takes w first, so this is no rotation at all: the figure's turn of 50 degrees must not
    // reach the blob.
    EXPECT_TRUE(IsSameRotation(blob->Rotation(), Quat(1, 0, 0, 0)));
}

TEST_F(Avatars, turn_their_night_shadows_to_the_diagonals) {
    const auto manager = Figure->Add<CNightShadowManager>();
    const auto leg = SceneObject::Create("Leg");
    leg->SetPosition({5, 1, 7});
    // Both legs are the same object, so the left and right shadows belong in the same place.
    manager->m_PlayerLeftLegRef = manager->m_PlayerRightLegRef = leg;
    using Shadow = Ref<SceneObject> CNightShadowManager::*;
    const std::vector<std::tuple<Shadow, Shadow, float>> sides{
        {&CNightShadowManager::shadow_left_leg_front_side, &CNightShadowManager::shadow_right_leg_front_side, 45.0f},
        {&CNightShadowManager::shadow_left_leg_back_side, &CNightShadowManager::shadow_right_leg_back_side, 225.0f},
        {&CNightShadowManager::shadow_left_leg_left_side, &CNightShadowManager::shadow_right_leg_left_side, 135.0f},
        {&CNightShadowManager::shadow_left_leg_right_side, &CNightShadowManager::shadow_right_leg_right_side, 315.0f}};
    // Left and right share one object per side, so the check of the left shadow below covers the
    // pair.
    for (const auto& [left, right, heading] : sides) manager.Get()->*left = manager.Get()->*right = SceneObject::Create("Shadow");
    manager->DoStart();
    // Called directly after DoStart, with no frame in between, so the result comes from this
    // single update.
    manager->GameUpdate(0.02f);
    for (const auto& [left, right, heading] : sides) {
        const auto shadow = manager.Get()->*left;
        // The shadow takes x and z from the leg and drops its height of 1 for a fixed one just
        // above the ground.
        EXPECT_EQ(shadow->Position(), Vec3(5, 0.006451f, 7));
        EXPECT_TRUE(IsSameRotation(shadow->Rotation(), FromEuler({-90, heading, 0}))) << heading;
    }
}

TEST_F(Avatars, shrink_the_shadow_of_a_jump) {
    const auto character = SceneObject::Create("Jumper");
    const auto shadow = SceneObject::Create("Shadow");
    const auto caster = shadow->Add<CShadowCaster>();
    caster->m_MainCharacter = character;
    caster->m_SelfTransform = shadow;
    caster->m_ShadowModel = SceneObject::Create("Shape", shadow);
    // The order matters. The first three scales fit 1 - height / 3, so 1.5 gives 0.5 and 0.75
    // gives 0.75. At 0.05 the scale is expected to stay at the 0.75 of the step before, so such a
    // small height changes nothing.
    for (const auto& [height, scale] :
         std::vector<std::pair<float, float>>{{0, 1}, {1.5f, 0.5f}, {0.75f, 0.75f}, {0.05f, 0.75f}}) {
        character->SetPosition({1, height, 2});
        AdvanceFrames(1);
        EXPECT_FLOAT_EQ(shadow->LocalScale().y, scale) << height;
    }
}

TEST_F(Avatars, turn_by_frames_not_by_time) {
    const auto object = SceneObject::Create("Stand");
    object->Add<CRotateBody>()->m_speed = 2;
    AdvanceFrames(30, 0.01f);
    AdvanceFrames(30, 0.05f);
    // 60 frames at 2 degrees each make 120, although the frames last 0.01 and then 0.05 seconds.
    // Turning by time would give 1.8 * 2 = 3.6 degrees.
    EXPECT_NEAR(ToEuler(object->Rotation()).y, 120, 0.1f);
}

TEST_F(Avatars, ignore_calls_without_an_animator) {
    // The avatar has no animator until the test assigns one below. These three calls pass if they
    // simply return.
    Avatar->SetAnimatorSpeed(2);
    Avatar->PlayAnimationInAnimator(1);
    Avatar->SetAnimatorParameter("Lefty", 1.0f);
    Avatar->m_Animator = Figure->Get<Animator>();
    // The controller goes in before the trigger, which needs its states to have an effect.
    Avatar->SetRuntimeAnimator(Load<AnimationController>("AnimationController/UmpireAnimationController"));
    Avatar->SetAnimatorTrigger(AnimationName("UM_tumpire_six").Hash);
    // No frame is advanced, so the trigger has to change the state at once.
    EXPECT_EQ(Avatar->m_Animator->State()->Clip, "ump_six");
    EXPECT_NEAR(Avatar->GetCurrentAnimationClipLength(), 2.8f, 0.01f);
}
