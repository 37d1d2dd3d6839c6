#include "GameTest.h"
#include "bowling/ScoringShotHistory.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CQBModelPlayerEnums.h"
#include "fielding/CFielderSetting.h"
#include "flow/CGameFSM.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "platform/assets/Assets.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

using Place = CFielderSetting::EFieldingPositionName;

class Fields : public GameTest {
protected:
    CFielderSetting Setting;
    void SetUp() override {
        GameTest::SetUp();
        SceneObject::Create("game")->Add<CGameFSM>();
        Setting = *Load<CFielderSetting>("Data/AllFielderPositionData");
    }
    std::set<Place> AllowedPositions(const CFieldingPreset& field, Place selected, bool isPowerPlay) const {
        CRuleSystem::FielderPositions free;
        for (const auto& place : Setting.m_ListOfFielderPosition)
            if (!std::ranges::count(field.m_FieldersPosition, place.m_FieldingPresetName)) free.push_back(&place);
        std::set<Place> ids;
        for (const auto* place : CRuleSystem().RuleChecker(field, selected, free, Setting, isPowerPlay))
            ids.insert(place->m_FieldingPresetName);
        return ids;
    }
};

TEST_F(Fields, StayInsideTheRopeOfASmallGround) {
    const auto farthest = [this] {
        float most = 0;
        for (const auto& place : Setting.m_ListOfFielderPosition)
            most = std::max(most, glm::length(Setting.GetFielderPosition(place.m_FieldingPresetName)));
        return most;
    };
    EXPECT_NEAR(farthest(), 87.8f, 0.1f); // metres from the centre, as in the table of fielding positions
    CGameSettings::m_BoundaryCheck = 70;
    EXPECT_LT(farthest(), 60);
}

// The game itself chooses among these presets, so all of them must follow the rules, in every mode's list.
TEST_F(Fields, AreLegalAndCompleteInEveryMode) {
    EXPECT_EQ(Setting.m_ListOfFielderPosition.size(), 55u);
    for (const auto mode : {CGameSettings::TeamIdMode::QuickMatch, CGameSettings::TeamIdMode::TestMatch}) {
        CGameSettings::m_CurrentTeamIdMode = mode;
        const auto& list = Setting.GetListOfPresetFromGameMode();
        ASSERT_GE(list.size(), 9u);
        for (size_t i = 0; i < list.size(); ++i) {
            const auto& field = list[i];
            EXPECT_EQ(field.m_fieldingPresetID, static_cast<int>(i) + 1) << field.m_fieldingPresetName;
            EXPECT_EQ(std::set(field.m_FieldersPosition.begin(), field.m_FieldersPosition.end()).size(), 9u)
                << field.m_fieldingPresetName;
            int outside = 0, leg = 0, behind = 0;
            for (const auto id : field.m_FieldersPosition) {
                const auto* place = Setting.GetFielderPositionData(id);
                ASSERT_TRUE(place) << field.m_fieldingPresetName;
                outside += place->m_Yard == ERulesOfYards::Outside30yard;
                leg += place->m_SideRule == ERulesOfSides::LegSide;
                behind += place->m_BehindSquareLeg == ERulesOfSquare::BehindSquareRegion;
            }
            EXPECT_LE(outside, field.m_FieldingPresetType == CFielderSetting::EFieldingPresetType::POWER_PLAY ? 2 : 5)
                << field.m_fieldingPresetName;
            EXPECT_LE(leg, 5) << field.m_fieldingPresetName;
            EXPECT_LE(behind, 2) << field.m_fieldingPresetName;
        }
        EXPECT_GE(Setting.GetIdOfPreset("Nets Mode"), 1);
        using enum CQBModelPlayer_EBowlerType;
        for (const auto bowler : {Fast_RH, Medium_LH, OffSpin_RH, LegSpin_LH}) {
            EXPECT_NE(Setting.GetRandomFieldSettingToDefence(bowler), "");
            EXPECT_NE(Setting.GetRandomFieldSettingToAttacking(bowler), "");
            EXPECT_NE(Setting.GetRandomFieldSettingForPowerPlay(bowler), "");
        }
        EXPECT_EQ(Setting.GetRandomFieldSettingForPowerPlay(CQBModelPlayer_EBowlerType::None), "");
    }
}

TEST_F(Fields, MayBeChangedWithinTheRules) {
    CGameSettings::m_CurrentTeamIdMode = CGameSettings::TeamIdMode::QuickMatch;
    CGameSettings::IsPlayerBatting = false;
    CGameSettings::m_ballsPerOver = 6;
    CGameSettings::MaxBallToLoopAGame = 120;
    CFieldingPreset field; // two fielders outside the ring, five on the leg side, two of these behind square
    field.m_FieldersPosition = {Place::Slip1,     Place::CoverPoint,       Place::MidOff,       Place::DeepCover,  Place::MidOn,
                                Place::MidWicket, Place::ForwardSquareLeg, Place::ShortFineLeg, Place::DeepFineLeg};
    const auto offSide = AllowedPositions(field, Place::CoverPoint, false);
    EXPECT_TRUE(offSide.contains(Place::DeepPoint));
    EXPECT_FALSE(offSide.contains(Place::ShortLeg)) << "the leg side is full";
    const auto inPowerPlay = AllowedPositions(field, Place::CoverPoint, true);
    EXPECT_FALSE(inPowerPlay.contains(Place::DeepPoint)) << "two are outside already";
    EXPECT_TRUE(inPowerPlay.contains(Place::ExtraCover));
    EXPECT_TRUE(AllowedPositions(field, Place::DeepCover, true).contains(Place::DeepPoint)) << "he is one of the two";
    const auto legSide = AllowedPositions(field, Place::MidOn, false);
    EXPECT_TRUE(legSide.contains(Place::ShortLeg));
    EXPECT_FALSE(legSide.contains(Place::LegSlip)) << "two are behind square already";
    CGameFSM::S_FSM->CurrentGameMode = CGameFSM::EGameMode::TestMatch;
    EXPECT_TRUE(AllowedPositions(field, Place::CoverPoint, true).contains(Place::LegSlip));
}

// In the middle overs of a 50-over match, one deep fielder less is allowed than in the ready-made presets.
TEST_F(Fields, KeepToTheOversOfALongMatch) {
    CGameSettings::m_CurrentTeamIdMode = CGameSettings::TeamIdMode::QuickMatch;
    CGameSettings::m_ballsPerOver = 6;
    CGameSettings::MaxBallToLoopAGame = 300;
    const auto keeper = SceneObject::Create("scores")->Add<CMatchScoreManager>();
    CGameFSM::S_FSM->MatchScoreManager = keeper;
    keeper->m_UserMatchData = std::make_shared<CMatchDataVO>();
    keeper->m_OpponentMatchData = std::make_shared<CMatchDataVO>();
    for (const auto& [over, isFree] : {std::pair(10, false), {39, false}, {40, true}, {50, true}}) {
        keeper->BowlingSide()->m_BallsBowled = static_cast<int16_t>(over * 6);
        for (const auto& field : Setting.GetListOfPresetFromGameMode()) {
            CFieldingPreset kept = field;
            CRuleSystem::LimitDeepFielders(kept, Setting, false);
            EXPECT_EQ(kept.m_FieldersPosition == field.m_FieldersPosition,
                      isFree || CRuleSystem().IsFieldAllowed(field, Setting, false))
                << field.m_fieldingPresetName << " " << over;
            EXPECT_TRUE(CRuleSystem().IsFieldAllowed(kept, Setting, false)) << field.m_fieldingPresetName << " " << over;
        }
    }
}

// If the user hits fours through a gap in the ring during a power play, the AI captain closes this gap, as far as the rules
// allow.
TEST_F(Fields, CloseWhereTheFoursWent) {
    CGameSettings::m_CurrentTeamIdMode = CGameSettings::TeamIdMode::QuickMatch;
    CGameSettings::m_ballsPerOver = 6;
    CGameSettings::MaxBallToLoopAGame = 120;
    const auto beside = [this](const CFieldingPreset& field, Vec3 way) { // degrees to the nearest fielder
        float least = 360;
        for (const auto id : field.m_FieldersPosition)
            least = std::min(least, Angle(Setting.GetFielderPosition(id) - Vec3(0, 0, 9), way));
        return least;
    };
    for (const float turn : {-50.0f, 35.0f})
        for (const auto& field : Setting.GetListOfPresetFromGameMode()) {
            if (field.m_FieldingPresetType != CFielderSetting::EFieldingPresetType::POWER_PLAY) continue;
            const Vec3 way(std::sin(glm::radians(turn)), 0, -std::cos(glm::radians(turn)));
            ScoringShotHistory seen;
            for (int i = 0; i < 12; ++i) seen.Add(way, 4);
            CFieldingPreset closed = field;
            seen.AdjustField(closed, Setting, true, false);
            EXPECT_LT(beside(closed, way), 10) << field.m_fieldingPresetName << turn;
            EXPECT_TRUE(CRuleSystem().IsFieldAllowed(closed, Setting, true)) << field.m_fieldingPresetName;
        }
}

// The batsman's device checks the fields that the bowler's device sends.
TEST_F(Fields, OfTheOtherDeviceKeepToTheRules) {
    CGameSettings::m_CurrentTeamIdMode = CGameSettings::TeamIdMode::QuickMatch;
    CGameSettings::IsPlayerBatting = true;
    CGameSettings::m_ballsPerOver = 6;
    CGameSettings::MaxBallToLoopAGame = 12;
    const auto mayBe = [this](const CFieldingPreset& field, bool isPowerPlay) {
        return CRuleSystem().IsFieldAllowed(field, Setting, isPowerPlay);
    };
    for (const auto& field : Setting.GetListOfPresetFromGameMode()) {
        EXPECT_TRUE(mayBe(field, false)) << field.m_fieldingPresetName;
        if (field.m_FieldingPresetType == CFielderSetting::EFieldingPresetType::POWER_PLAY)
            EXPECT_TRUE(mayBe(field, true)) << field.m_fieldingPresetName;
    }
    const auto index = static_cast<size_t>(Setting.GetIdOfPreset("Pace Save The Four"));
    // the most that the rules allow: five fielders outside the ring, and five on the leg side
    const CFieldingPreset spread = Setting.GetListOfPresetFromGameMode()[index];
    EXPECT_FALSE(mayBe(spread, true)) << "it is for later overs";
    for (const Place to : {Place::DeepPoint, Place::ShortLeg, // a sixth fielder outside the ring, a sixth on the leg side
                           Place::MidOn, Place::None, Place(1000)}) {
        CFieldingPreset field = spread;
        std::ranges::replace(field.m_FieldersPosition, Place::MidOff, to);
        EXPECT_FALSE(mayBe(field, false)) << static_cast<int>(to);
    }
    for (const size_t men : {0, 8, 10}) {
        CFieldingPreset field = spread;
        field.m_FieldersPosition.resize(men, Place::ExtraCover);
        EXPECT_FALSE(mayBe(field, false)) << men;
    }
}
