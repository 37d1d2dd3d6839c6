#include "GameTest.h"
#include "batting/BattingAIXMLdata.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "platform/animation/Animator.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"

class BattingDataTest : public GameTest {
protected:
    Ref<CBatsmanModuleHandler> Module;
    void SetUp() override {
        GameTest::SetUp();
        OpenScene("BaseScene");
        Module = FindAllInScenes<CBatsmanModuleHandler>().at(0);
    }
};

TEST_F(BattingDataTest, KnowsEveryShotOfTheTables) {
    Module->LoadAnimationsData();
    Module->LoadBattingPerfectRegionData();
    std::map<std::string, CBatsmanAnimationData> strokes;
    for (const auto& stroke : Module->m_LstOfAnimations) strokes[NameOf(stroke.m_Animation)] = stroke;
    std::set<std::string> timed;
    for (const auto& stroke : Module->m_PerfectRegionData->m_lstAnimations) {
        timed.insert(NameOf(stroke.m_BatsmanAnimations));
        EXPECT_TRUE(0 < stroke.m_EarlyEdge && stroke.m_EarlyEdge < stroke.m_Early && stroke.m_Early < stroke.m_Perfect &&
                    stroke.m_Perfect < stroke.m_Late && stroke.m_Late < stroke.m_LateEdge &&
                    stroke.m_LateEdge < stroke.m_LateMiss)
            << NameOf(stroke.m_BatsmanAnimations);
    }
    using Tables = Batsman_Constants::AnimationData;
    for (const auto* table : {&Tables::BronzeAnimData, &Tables::SilverAnimData, &Tables::GoldAnimData, &Tables::PlatinumAnimData,
                              &Tables::LegendaryAnimData})
        for (const auto& row : *table)
            for (const std::string name : row) {
                const auto& stroke = strokes[name];
                EXPECT_EQ(stroke.m_LstRegion.size(), 12u) << name;
                EXPECT_EQ(stroke.m_LstShotType.size(), 2u) << name;
                EXPECT_GE(stroke.m_HitFrameNumber, 18) << name << " would be over before a slow ball has come";
                EXPECT_TRUE(timed.contains(name)) << name;
            }
}

// A stroke needs a trigger and a state in the animation controllers for both hands, because otherwise the batsman would stand
// still.
TEST_F(BattingDataTest, EveryStrokeIsPlayedByBothHands) {
    Module->LoadAnimationsData();
    const auto body = SceneObject::Create("striker");
    const auto animator = body->Add<Animator>();
    const auto batsman = body->Add<CBatsman>();
    batsman->m_Animator = animator;
    batsman->CreateControllerAndAvatar();
    using Tables = Batsman_Constants::AnimationData;
    std::set<std::string> names;
    for (const auto* table : {&Tables::BronzeAnimData, &Tables::SilverAnimData, &Tables::GoldAnimData, &Tables::PlatinumAnimData,
                              &Tables::LegendaryAnimData})
        for (const auto& row : *table) names.insert(row.begin(), row.end());
    using Path = Batsman_Constants::Resources_Path;
    for (const char* controller : {Path::Striker_AnimationController, Path::Striker_Left_AnimationController})
        for (const CBatsmanAnimationData& stroke : Module->m_LstOfAnimations) {
            const std::string name = NameOf(stroke.m_Animation);
            if (!names.contains(name)) continue;
            animator->SetController(Load<AnimationController>(controller));
            AdvanceTime(0.1f);
            const std::string before = animator->State()->Name;
            batsman->PlayAnimation(stroke.m_Animation, true);
            AdvanceTime(0.1f);
            EXPECT_NE(animator->State()->Name, before) << name << " by " << controller;
        }
}

TEST_F(BattingDataTest, GivesEachTierItsOwnStrokes) {
    const struct {
        int Region, Column;
        // The strokes for the tiers from bronze to legend, and for a batsman without a tier.
        std::array<std::string, 6> StrokesByBatsmanTier;
    } cases[] = {
        {1, 4, {"H3_StraightDrive", "H3_StraightDrive", "H3_StraightDrive", "H3_CoverDrive", "H3_CoverDrive", "H3_CoverDrive"}},
        {2, 4, {"H3_SquareCut", "H3_SquareCut", "H3_SquareCut", "H3_CoverDrive", "H3_CoverDrive", "H3_CoverDrive"}},
        {5, 1, {"H1_Uppercut_2", "H1_Uppercut", "H1_Uppercut", "H1_Uppercut", "H1_Uppercut", "H1_Uppercut"}},
        {8,
         2,
         {"H2_BackfootLegGlance", "H2_BackfootLegGlance", "H2_BackFoot_Pull_Ground", "H2_BackFoot_Pull_Ground",
          "H2_BackFoot_Pull_Ground", "H2_BackFoot_Pull_Ground"}},
        {10,
         5,
         {"H3_StraightShot_Loft", "H3_StraightShot_Loft", "H3_StraightShot_Loft", "H3_StraightShot_Loft", "H3_Slog_Onside_Loft",
          "H3_Slog_Onside_Loft"}},
    };
    const auto batsman = SceneObject::Create("striker")->Add<CBatsman>();
    for (const auto& [region, column, strokes] : cases)
        for (int tier = 0; tier < 6; ++tier)
            EXPECT_EQ(batsman->GetAnimationNameOf(tier, region, column), strokes[static_cast<size_t>(tier)])
                << tier << " " << region << " " << column;
}

TEST_F(BattingDataTest, LeavesNoGapBetweenTheRegionsAndNoCellWithoutACone) {
    Module->LoadBattingRegionData();
    ASSERT_EQ(Module->m_BattingRegionData.size(), 12u);
    float reached = 0;
    for (size_t i = 0; i < 12; ++i) {
        const auto& region = Module->m_BattingRegionData[i];
        EXPECT_EQ(region.m_RegionId, static_cast<int>(i));
        EXPECT_EQ(region.m_MinAngle, reached);
        EXPECT_GT(region.m_MaxAngle, reached);
        reached = region.m_MaxAngle;
    }
    EXPECT_EQ(reached, 360);

    std::set<CAnimationEnums::GridRegion> cells;
    for (const auto& [cell, cone] : Module->m_BatsmanRangeData->m_GridData) {
        cells.insert(cell);
        const float width = cone.m_MaxAngle - cone.m_MinAngle;
        EXPECT_TRUE(60 <= width && width <= 110) << NameOf(cell) << ": the best batsman must not reach all round the ground";
    }
    EXPECT_EQ(cells.size(), 9u);
}

TEST_F(BattingDataTest, ReadsTheOtherTables) {
    Module->LoadBattingAIData();
    Module->LoadBattingDifficultyData();
    Module->LoadBattingRegionWiseDifficultyData();
    Module->LoadBattingAIHitRegionData();
    EXPECT_EQ(Module->m_BattingAIData.size(), 25u);
    for (const auto& chances : Module->m_BattingAIData) {
        EXPECT_EQ(chances.m_PerfectHit + chances.m_ImperfectHit + chances.m_Missed + chances.m_Edged, 100);
        EXPECT_EQ(chances.m_LoftedShot + chances.m_GroundedShot, 100);
    }
    ASSERT_EQ(Module->m_BatsmanDifficultyData.size(), 1u);
    EXPECT_EQ(Module->m_BatsmanDifficultyData[0].m_DifficultyValue.size(),
              Module->m_BatsmanDifficultyData[0].m_DifficultyLevel.size());
    EXPECT_EQ(Module->m_BatsmanHitRegionData.size(), 9u);
    ASSERT_EQ(Module->m_BattingAIHitRegionData.size(), 9u);
    EXPECT_EQ(Module->m_BattingAIHitRegionData[8].m_BatsmanTypeRegions.at(4).m_RegionType.size(), 12u);
}

TEST_F(BattingDataTest, TurnsContactPointsIntoTheAxesOfTheGame) {
    Module->itemXMLFile = "<ArrayOfCBatsmanAnimationData><CBatsmanAnimationData><m_Animation>H3_Sweep</m_Animation>"
                          "<m_HitPosition>1 2 3</m_HitPosition><m_vShotDirection>1 2 3</m_vShotDirection>"
                          "<m_LstShotType><boolean>true</boolean><boolean>false</boolean></m_LstShotType>"
                          "</CBatsmanAnimationData></ArrayOfCBatsmanAnimationData>";
    for (int match = 0; match < 2; ++match) {
        Module->LoadAnimationsData();
        // the text in `itemXMLFile` replaces the table that comes with the game
        ASSERT_EQ(Module->m_LstOfAnimations.size(), 1u);
        EXPECT_EQ(Module->m_LstOfAnimations[0].m_HitPosition, Vec3(-1, 3, -2));
        EXPECT_EQ(Module->m_LstOfAnimations[0].m_vShotDirection, Vec3(1, 2, 3));
        EXPECT_EQ(Module->m_LstOfAnimations[0].m_LstShotType, (std::vector<bool>{true, false}));
    }
}

TEST_F(BattingDataTest, PrefersANewerTableOfTheComputersBatting) {
    const struct {
        const char* Text;
        size_t Records;
    } cases[] = {
        {"<ArrayOfCBattingAIData><CBattingAIData><m_eBowlerType>Gold</m_eBowlerType></CBattingAIData></ArrayOfCBattingAIData>",
         1},
        {"", 25},
        {"<ArrayOfCBattingAIData><CBattingAIData><m_PerfectHit>often</m_PerfectHit></CBattingAIData></ArrayOfCBattingAIData>",
         25},
        {"not a table", 25},
    };
    for (const auto& [text, records] : cases) {
        BattingAIXMLdata::Instance().m_BattingAIXMLFile = text;
        Module->LoadBattingAIData();
        EXPECT_EQ(Module->m_BattingAIData.size(), records) << text;
    }
}
