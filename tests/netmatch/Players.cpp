#include "GameTest.h"
#include "foundation/ListUtils.h"
#include "netmatch/BatsmanAnimationData.h"
#include "netmatch/BowlerAnim.h"
#include "netmatch/FielderPresets.h"
#include "netmatch/NetworkObjects.h"
#include "netmatch/ProjectInstaller.h"
#include "platform/assets/Assets.h"

using namespace tAvmo::CricketGame::Data;

namespace {
std::string ExceptionMessageOf(const std::function<void()>& fails) {
    try {
        fails();
    } catch (const std::exception& error) { return error.what(); }
    return "nothing";
}

// A team whose players have ids from 1. Each one bats better and bowls worse than the one before.
struct TestTeam {
    std::shared_ptr<Tables::TeamDataConfig> Sides = std::make_shared<Tables::TeamDataConfig>();
    std::shared_ptr<Tables::PlayerDataConfig> Players = std::make_shared<Tables::PlayerDataConfig>();
    std::shared_ptr<Tables::PlayerAttributesConfig> Skills = std::make_shared<Tables::PlayerAttributesConfig>();
    explicit TestTeam(std::vector<std::pair<PlayerType, int>> parts) {
        TeamData side{.ID = 7};
        for (const auto& [type, count] : parts)
            for (int i = 0; i < count; ++i) {
                const auto id = static_cast<uint32_t>(side.Players.size() + 1);
                side.Players.push_back(id);
                Players->m_Rows.push_back({.ID = id, .PlayerType = type});
                Skills->m_Rows.push_back(
                    {.ID = id, .BattingPower = static_cast<uint16_t>(30 + id), .BowlingSpeed = static_cast<uint16_t>(60 - id)});
            }
        Sides->m_Rows.push_back(side);
        Sides->AfterLoad();
        Players->AfterLoad();
        Skills->AfterLoad();
    }
    Teams MakeTeams() const { return {Sides, Players, Skills}; }
};
std::vector<uint32_t> Ids(const std::vector<PlayerAndAttributes>& players) {
    std::vector<uint32_t> ids;
    for (const auto& player : players) ids.push_back(player.Player.ID);
    return ids;
}
using Type = PlayerType;
using List = std::vector<uint32_t>;
} // namespace

TEST(NetPlayers, AListEndsWhereItIsCut) {
    std::vector<int> list;
    EXPECT_THROW(ListUtils::LastItem(list), std::out_of_range);
    list = {3, 9, 5};
    ListUtils::SortOnDescending(list, [](int item) { return item; });
    ListUtils::Resize(list, 2);
    EXPECT_EQ(list, (std::vector<int>{9, 5}));
    ListUtils::Resize(list, 3);
    EXPECT_EQ(ListUtils::LastItem(list), 0);
}

TEST(NetPlayers, PrecisionLowersASkillWithinItsScale) {
    struct {
        uint16_t Attribute, PrecisionPercent, Result;
    } const cases[]{{80, 50, 40}, {40, 50, 30}, {100, 100, 100}, {99, 50, 49}};
    for (const auto& [attribute, percent, result] : cases)
        EXPECT_EQ(PlayerAttributes::PercentScaleClamped(attribute, percent), result) << attribute << " at " << percent;
    EXPECT_EQ(ExceptionMessageOf([] { PlayerAttributes::PercentScaleClamped(80, 101); }),
              "percent=101, must be >= 0 and <= 100!");
}

TEST(NetPlayers, ARecordArrivesAsItWasSent) {
    PlayerAndAttributes sent;
    sent.Player = {.ID = 4000000000, .DisplayName = "R. Vane", .PlayerType = Type::AllRounder, .BattingHand = PlayerHand::Left};
    sent.Attributes = {.ID = 4000000000, .BattingPower = 81};
    PlayerAndAttributes read;
    ASSERT_TRUE(ReadJson(WriteJson(sent), read));
    EXPECT_EQ(read.ToString(), "id=4000000000 (R. Vane), AllRounder");
    EXPECT_EQ(read.Player.BattingHand, PlayerHand::Left);
    EXPECT_EQ(read.BatsmanSortOrder(), 65536 + 81);
}

TEST(NetPlayers, LineUpsTakeSpecialistsFirst) {
    PlayerAndAttributes keeper;
    const TestTeam whole({{Type::WicketKeeper, 2}, {Type::Batsman, 5}, {Type::AllRounder, 4}, {Type::Bowler, 4}});
    EXPECT_EQ(Ids(whole.MakeTeams().GetBattingLineup(7)), (List{7, 6, 5, 4, 3, 11, 10, 9, 8, 15, 14}));
    EXPECT_EQ(Ids(whole.MakeTeams().GetBowlingLineupAndKeeper(7, keeper)), (List{12, 13, 14, 15, 8, 9, 10, 11, 2, 3}));
    EXPECT_EQ(keeper.Player.ID, 1u);

    const TestTeam small({{Type::Bowler, 1}, {Type::Batsman, 8}});
    EXPECT_EQ(Ids(small.MakeTeams().GetBattingLineup(7)), (List{9, 8, 7, 6, 5, 4, 3, 2, 1, 0, 0}));
    EXPECT_EQ(Ids(small.MakeTeams().GetBowlingLineupAndKeeper(7, keeper)), (List{2, 3, 4, 5, 6, 7, 8, 9, 0, 0}));
    EXPECT_EQ(keeper.Player.ID, 1u) << "without a keeper or an all-rounder the first one keeps";

    const TestTeam noKeeper({{Type::Bowler, 3}, {Type::AllRounder, 2}});
    noKeeper.MakeTeams().GetBowlingLineupAndKeeper(7, keeper);
    EXPECT_EQ(keeper.Player.ID, 4u);
    EXPECT_THROW(TestTeam({}).MakeTeams().GetBowlingLineupAndKeeper(7, keeper), std::out_of_range);
    EXPECT_EQ(ExceptionMessageOf([&] { whole.MakeTeams().GetPlayers(8); }), "Row with id=8 not found!");
}

TEST(NetPlayers, AFieldIsNamedByTheRowsOfItsPlaces) {
    const auto positions = std::make_shared<Tables::FielderPositionsConfig>();
    for (int i = 0; i < 10; ++i)
        positions->m_Rows.push_back({static_cast<FielderPositionName>(i + 1), static_cast<float>(i), -1});
    const auto presets = std::make_shared<Tables::FielderPresetsConfig>();
    presets->m_Rows = {
        {"SPREAD", "", {10, 2, 3, 4, 5, 6, 7, 8, 1}}, {"SHORT", "", {1, 2, 3}}, {"WRONG", "", {0, 2, 3, 4, 5, 6, 7, 8, 9}}};
    presets->AfterLoad();
    const FielderPresets fields(presets, positions);
    const auto places = fields.GetFielderPositionsByPresetKey(fields.DefaultPresetKey());
    ASSERT_EQ(places.size(), 9u);
    EXPECT_EQ(places.front(), Vec2(9, -1));
    EXPECT_EQ(places.back(), Vec2(0, -1));
    EXPECT_THROW(fields.GetFielderPositionsByPresetKey("SHORT"), std::out_of_range);
    EXPECT_THROW(fields.GetFielderPositionsByPresetKey("WRONG"), std::out_of_range);
}

TEST(NetPlayers, ARunUpEndsWhereTheBallIsToBeReleased) {
    const BowlerAnim fast{.BowlerType = BowlerType::Fast,
                          .FinalPosition = {1, 7},
                          .ReleasePosition = {1, 5},
                          .BallReleasePosition = {1.5f, 2, 5.3f},
                          .StartPosition = {0, 0}};
    const BowlerAnim moved = fast.TransformToFixedReleasePosition({0, 3, 10});
    EXPECT_EQ(moved.ReleasePosition, Vec2(0, 10));
    EXPECT_EQ(moved.FinalPosition, Vec2(0, 12));
    EXPECT_EQ(moved.StartPosition, Vec2(-1, 5));
    EXPECT_LT(glm::distance(moved.BallReleasePosition, Vec3(0.5f, 2, 10.3f)), 1e-5f);
    EXPECT_LT(glm::distance(fast.TransformedBallReleasePosition({1, 0, 9}), Vec3(1.5f, 2, 9.3f)), 1e-5f);

    Scriptables::BowlerAnimConfig anims;
    anims.SetAnimData({{.BowlerType = BowlerType::LegSpin, .Duration = 9}, fast});
    BowlerAnim found;
    EXPECT_TRUE(anims.TryGet(BowlerType::Fast, PlayerHand::Right, found));
    EXPECT_EQ(found.FinalPosition, fast.FinalPosition);
    EXPECT_FALSE(anims.TryGet(BowlerType::Fast, PlayerHand::Left, found));
    EXPECT_EQ(found.FinalPosition, Vec2(0));
}

TEST_F(GameTest, WhoComesInToBatIsSeenOnceHeHasChanged) {
    using namespace tAvmo::CricketGame;
    OpenScene("MultiplayerMain");
    const auto& teams = *ProjectInstaller::Get().Teams;
    std::map<PlayerHand, uint32_t> batsmen;
    for (const auto& who : teams.GetBattingLineup(teams.GetTeamByIndex(0).ID)) batsmen[who.Player.BattingHand] = who.Player.ID;
    ASSERT_EQ(batsmen.size(), 2u);
    for (const auto& [hand, id] : batsmen) {
        const auto batsman = Instantiate(*Load<SceneObject>("NetMatch/batsman_multiplayer_generic"));
        batsman->Get<NetworkObject>()->PlayerId = static_cast<int>(id);
        batsman->Get<NetworkObject>()->Initialised();
        AdvanceTime(1.4f);
        EXPECT_FALSE(batsman->IsActiveInScene());
        AdvanceTime(0.2f);
        EXPECT_TRUE(batsman->IsActiveInScene());
        const auto bat = batsman->Find("Bat");
        ASSERT_TRUE(bat);
        EXPECT_EQ(bat->Parent()->Name, hand == PlayerHand::Left ? "LeftGrip" : "RightGrip");
    }
}
