#include "GameTest.h"
#include "batting/ExtensionMethods_Batting.h"
#include "bowling/CBowlingData.h"
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "foundation/CDebugSettings.h"
#include "match/CGameModuleHandler.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/CQBPlayer.h"

namespace {
class Strokes : public GameTest {};
using Zone = CGameSettings::BattingShotTimingRegion;
} // namespace

TEST_F(Strokes, TimingWidensThePerfectZone) {
    struct Case {
        float Timing, Early, Perfect;
    };
    for (const Case& c : {Case{20, 50, 50},
                          {30, 50, 50},
                          {65, 46.428574f, 53.57143f},
                          {100, 42.857143f, 57.142857f},
                          {130, 42.857143f, 57.142857f}}) {
        const auto zones = ExtensionMethods::CreateBattingTimingZonePercentages(c.Timing);
        const std::array wanted{14.285714f, 16.785713f, c.Early, c.Perfect, 83.214287f, 85.714287f, 100.0f};
        ASSERT_EQ(zones.size(), wanted.size());
        auto bound = wanted.begin();
        for (const auto& zone : zones) EXPECT_NEAR(zone.second, *bound++, 0.0001f) << c.Timing;
    }
    const auto zones = ExtensionMethods::CreateBattingTimingZonePercentages(100);
    for (const auto& [percentage, zone] : {std::pair{-5.0f, Zone::EarlyMiss},
                                           {14.285714f, Zone::EarlyMiss},
                                           {15.0f, Zone::TooEarly},
                                           {50.0f, Zone::Perfect},
                                           {120.0f, Zone::LateMiss}})
        EXPECT_EQ(ExtensionMethods::ToBattingShotTimingRegion(zones, percentage).first, zone) << percentage;
}

TEST_F(Strokes, PowerAndTimingMakeTheSpeedOfTheBall) {
    CQBPlayer batsman;
    batsman.m_QBPlayer = std::make_shared<CQBModelPlayer>();
    CGameSettings::IsPlayerBatting = true;
    struct Case {
        CGameSettings::EShotType Type;
        int16_t Power;
        float Timing, ShotSpeedKmph, Elevation;
    };
    using enum CGameSettings::EShotType;
    for (const Case& c : {Case{Lofted, 100, 1, 125, 30},
                          {Lofted, 30, 1, 96.25f, 30},
                          {Lofted, 30, 0, 25, 60},
                          {Lofted, 100, 0, 25, 60},
                          {Grounded, 100, 1, 117, 10},
                          {Grounded, 30, 1, 102.96f, 10},
                          {Grounded, 65, 0.5f, 74.99f, 7.5f}}) {
        CGameSettings::ShotType = c.Type;
        batsman.m_QBPlayer->m_PlayerAttributes.m_Batting.Power = c.Power;
        CBatsman_Power power;
        CBatsman_Elevation elevation{.NormalizedElevationLoftShot = 40, .NormalizedElevationGroundShot = 6};
        ExtensionMethods::ProcessBattingPowerAndElevation({}, {.pyramidTime = c.Timing}, power, elevation, batsman);
        EXPECT_NEAR(power.NormalizedPower, c.ShotSpeedKmph / 3.6f, 0.01f) << c.Power << " " << c.Timing;
        EXPECT_NEAR(elevation.NormalizedElevation, (c.Elevation + (c.Type == Lofted ? 40 : 6)) / 2, 0.001f);
    }

    // The developers' switch `m_WeakAI` weakens only the shots of the AI, not those of the user.
    SceneObject::Create("Switches")->Add<CDebugSettings>()->m_WeakAI = true;
    CGameSettings::ShotType = Lofted;
    for (const auto& [isUser, kmph] : {std::pair{true, 110.625f}, {false, 2.5f}}) {
        CGameSettings::IsPlayerBatting = isUser;
        CBatsman_Power power;
        ExtensionMethods::FilterAndMapPowerBasedOnShotType({.pyramidTime = 1}, power, batsman);
        EXPECT_NEAR(power.NormalizedPower, kmph / 3.6f, 0.01f);
    }
}

TEST_F(Strokes, TheBallsOwnSpeedCountsByTheAngleOfTheBat) {
    CQBPlayer batsman;
    batsman.m_QBPlayer = std::make_shared<CQBModelPlayer>();
    batsman.m_QBPlayer->m_PlayerAttributes.m_Batting.Power = 100;
    const auto hub = SceneObject::Create("Hub")->Add<CGameModuleHandler>();
    hub->BowlingData()->bowlingAttributes.Speed = 140;
    CGameSettings::IsPlayerBatting = true;
    CGameSettings::m_ApplyNewBattedBallVelocity = true;
    CGameSettings::ShotType = CGameSettings::EShotType::Lofted;
    for (const auto& [angle, kmph] :
         {std::pair{0.0f, 140 * 0.2f + 125}, {90.0f, 140 * 0.55f + 125 * 0.55f}, {180.0f, 140 * 0.9f + 125 * 0.1f}}) {
        CGameSettings::m_BattingAngle = angle;
        CBatsman_Power power;
        ExtensionMethods::FilterAndMapPowerBasedOnShotType({.pyramidTime = 1}, power, batsman);
        EXPECT_NEAR(power.NormalizedPower, kmph / 3.6f, 0.01f) << angle;
    }
}

TEST_F(Strokes, TheShotTellsWhereTheEdgeGoes) {
    using enum CAnimationEnums::BatsmanAnimation;
    using enum CGameSettings::EdgeCategory;
    EXPECT_EQ(ExtensionMethods::ToEdgeType(H3_CoverDrive, None), Vertical);
    EXPECT_EQ(ExtensionMethods::ToEdgeType(H1_Uppercut_2, None), Horizontal);
    EXPECT_EQ(ExtensionMethods::ToEdgeType(H3_DefensiveShot, Vertical), Vertical);
}
