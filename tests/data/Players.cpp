#include "GameTest.h"
#include "data/CPlayerData.h"
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/CQBPlayerManagement.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "data/QWPlayerData.h"
#include "data/QWTeamData.h"
#include "data/Upgrade.h"
#include "flow/GameProgram.h"
#include "foundation/GameModes.h"
#include "foundation/JSON.h"
#include "loading/CUserProfileJW.h"
#include "loading/PlayerDefaultData.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"

namespace {
using Batting = CPlayerAttributes::Batting;
using Bowling = CPlayerAttributes::Bowling;
using Fielding = CPlayerAttributes::Fielding;
using EPlayerTier = CQBModelPlayer::EPlayerTier;
using EPlayerLevel = CQBModelPlayer::EPlayerLevel;

class Players : public GameTest {};

std::array<int, 4> Values(const Batting& b) { return {b.Power, b.Range, b.Elevation, b.Timing}; }
std::array<int, 4> Values(const Bowling& b) { return {b.Speed, b.Swing, b.Precision, b.Accuracy}; }
std::array<int, 2> Values(const Fielding& f) { return {f.Agility, f.Endurance}; }
} // namespace

TEST_F(Players, RecordsKeepTheirDefaultsAndABadOneIsLeftOut) {
    const auto players = ReadPlayerList(R"([
        {"ID": 1, "PlayerAttributes": {"m_Batting": {"Power": 80}}, "Unknown": 3},
        {"ID": 2, "PlayerOrder": "first"},
        {"ID": 3, "PlayerType": 2, "BowlerType": "Fast", "IsPlaying11": null, "ModelData": {"BattingHand": 1}, "ListOfBattingUpgrade": [{"UpgradeValue": 40}]},
        {"ID": 4, "IsPlaying11": false, "ModelData": null}
    ])");
    ASSERT_TRUE(players);
    ASSERT_EQ(players->size(), 3u);
    EXPECT_EQ(std::ranges::count_if(
                  LogLines, [](const std::string& line) { return line.find("player 2 is left out") != std::string::npos; }),
              1);

    const QWPlayerData& first = *(*players)[0];
    EXPECT_EQ(Values(first.PlayerAttributes.m_Batting), (std::array{80, 50, 50, 50}));
    EXPECT_EQ(first.PlayerAttributes.overallScore, 0);
    EXPECT_EQ(first.IsPlaying11, true);
    EXPECT_FALSE(first.ListOfBattingUpgrade);
    EXPECT_EQ(first.ModelData->PlayerHeadType, CPlayerModel::EPlayerHeads::head_asian_01);
    EXPECT_EQ(first.ModelData->m_BowlingAnimation, -1);
    const QWPlayerData& second = *(*players)[1];
    EXPECT_EQ(second.PlayerType, CQBModelPlayer_EPlayerType::AllRounder);
    EXPECT_EQ(second.BowlerType, CQWBowlerType::Fast);
    EXPECT_FALSE(second.IsPlaying11);
    EXPECT_EQ(second.ModelData->BattingHand, CPlayerModel::EPlayerHandness::Left);
    EXPECT_EQ(second.ModelData->PlayerHairStyle, CPlayerModel::EPlayerHairStyle::hair_african_01);
    EXPECT_EQ(second.ListOfBattingUpgrade->at(0).UpgradeValue, 40);
    EXPECT_EQ((*players)[2]->IsPlaying11, false);
    EXPECT_TRUE((*players)[2]->ModelData);

    EXPECT_FALSE(ReadPlayerList(R"({"ID": 1})"));
    EXPECT_FALSE(ReadTeamList("[{"));
    EXPECT_TRUE(ReadTeamList("[]")->empty());
}

TEST_F(Players, TeamsAndPlayersAreFoundById) {
    const auto records = ReadTeamList(
        R"([{"ID": 7, "Name": "First", "Players": [5, 3]}, {"ID": 7, "Name": "Second"}, {"ID": 8, "CaptainID": null, "Players": [3, 9]}])");
    const CQBTeamManagement teams(*records);
    EXPECT_EQ(teams.GetTeamByID(7)->TeamName(), "First");
    EXPECT_EQ(teams.GetTeamByPlayerID(3)->ID(), 7);
    EXPECT_EQ(teams.GetTeamByPlayerID(9)->ID(), 8);
    EXPECT_FALSE(teams.GetTeamByID(6) || teams.GetTeamByPlayerID(6));
    teams.GetTeamByID(8)->Players().push_back(6);
    EXPECT_EQ((*records)[2]->Players, (std::vector{3, 9, 6}));

    CQBPlayerManagement players;
    for (const int id : {4, 5, 4}) {
        players.m_lstOfPlayers.push_back(std::make_shared<CQBModelPlayer>());
        players.m_lstOfPlayers.back()->m_iID = id;
    }
    players.m_lstOfPlayers[1]->m_PlayerBowlerType = CQBModelPlayer::EBowlerType::Fast;
    EXPECT_EQ(players.GetPlayerData(4), players.m_lstOfPlayers[0]);
    EXPECT_EQ(players.GetFirstFastBowler(), players.m_lstOfPlayers[1]);
    EXPECT_EQ(players.GetPlayerModel(5), players.m_lstOfPlayers[1]->PlayerModelDetail);
    EXPECT_FALSE(players.GetPlayerModel(6));
    EXPECT_THROW(players.GetPlayerData(6), std::out_of_range);
    EXPECT_THROW(players.GetFirstOffSpinBowler(), std::out_of_range);
}

TEST_F(Players, SkillsStayWithinTheirLimits) {
    EXPECT_EQ(Values(Batting(10, 31, 30, 200)), (std::array{30, 31, 30, 200}));
    EXPECT_EQ(Values(Bowling(29, 30, 31, 500)), (std::array{30, 30, 31, 500}));
    EXPECT_EQ(Values(Fielding(0, 12)), (std::array{30, 12}));
    EXPECT_EQ(Values(Fielding(-5, 100)), (std::array{30, 100}));

    CPlayerAttributes skills;
    EXPECT_EQ(skills.overallScore, 0);
    EXPECT_EQ(CPlayerAttributes(skills).overallScore, 50);
    skills.m_Batting = {55, 60, 65, 70};
    skills.m_Fielding = {40, 41};
    EXPECT_EQ(skills.CalculateOverallScore(), 53);
    const CPlayerAttributes half(skills, 50);
    EXPECT_EQ(Values(half.m_Batting), (std::array{27, 30, 32, 35}));
    EXPECT_EQ(half.overallScore, 26);

    for (const auto& [level, value] : {std::pair{-3, 30}, {0, 30}, {1, 30}, {7, 60}, {14, 95}}) {
        skills.SetPlayerAttributesByTier(static_cast<EPlayerLevel>(level));
        EXPECT_EQ(Values(skills.m_Bowling), (std::array{value, value, value, value})) << level;
        EXPECT_EQ(skills.overallScore, value) << level;
    }
    for (const auto& [endurance, speed] : {std::pair{30, 5.0f}, {65, 6.5f}, {100, 8.0f}}) {
        skills.m_Fielding.Endurance = static_cast<int16_t>(endurance);
        EXPECT_FLOAT_EQ(skills.NormalizedRunningSpeedWhileBatting(), speed);
    }
}

TEST_F(Players, PlayersInUseGrowAndKeepTheNameTheyWereGiven) {
    CQBModelPlayer player;
    player.m_iID = 1007;
    player.m_strPlayerName = "Some One";
    player.SetBattingLevelType(static_cast<EPlayerLevel>(7));
    EXPECT_EQ(player.m_eBattingTier, EPlayerTier::Gold);
    for (const int outside : {15, -1}) {
        player.SetBattingLevelType(static_cast<EPlayerLevel>(outside));
        EXPECT_EQ(player.m_eBattingTier, EPlayerTier::Gold);
    }
    EXPECT_EQ(player.CurrentBattingLevel(), 0);

    player.SetBowlingLevelType(EPlayerLevel::Level4);
    const auto machine = SceneObject::Create("Machine")->Add<CGameFSM>();
    for (const auto& [mode, tier] :
         {std::pair{CGameFSM::EGameMode::Nets, EPlayerTier::Legend}, {CGameFSM::EGameMode::QuickMatch, EPlayerTier::Silver}}) {
        machine->CurrentGameMode = mode;
        player.SetBowlingTier(EPlayerTier::Legend);
        EXPECT_EQ(player.BowlingTier(), tier) << NameOf(mode);
    }

    EXPECT_EQ(player.GetIndex_Batting(250), 0);
    for (const char* value : {"100", "200", "300"}) player.ListOfBattingUpgrade.emplace_back(value, "1", "1", "1", "1");
    EXPECT_EQ(player.GetIndex_Batting(250), 1);
    EXPECT_EQ(player.GetIndex_Batting(50), 0);

    EXPECT_EQ(CQBModelPlayer(player).m_strPlayerDisplayName, "");
    Preferences::Set("1007", "My Hero");
    CQBModelPlayer copy(player);
    EXPECT_EQ(copy.m_strPlayerName, "My Hero");
    EXPECT_EQ(copy.m_strPlayerDisplayName, "My Hero");
    copy.m_PlayerAttributes.m_Batting.Power = 99; // a copy's skills may change during a match without changing the original
    EXPECT_EQ(player.m_PlayerAttributes.m_Batting.Power, 50);
}

TEST_F(Players, CardsAreReadFromDocumentsAndGrowByLevel) {
    const std::string rest =
        R"("tid":"2","ptyp":"1","botyp":"3","hnd":"0","bval":"250","head":"1","hair":"1","beard":"1","bat":"1","body":"1","glove":"1","pad":"1","shoe":"1","logo":"1","pro":"1","hel":"1","gog":"1","cap":"1","fhair":"7"})";
    CPlayerData card(JSON(R"({"pid":"12","pn":"Some One","btpown":"40","battingupgrade":"{1,2,3,4,5}{9,8,7,6,5}",)" + rest));
    EXPECT_EQ(card.m_Id, 12);
    EXPECT_EQ(card.m_DisplayName, "");
    EXPECT_EQ(card.m_BattingPower, 40);
    EXPECT_EQ(card.m_FielderHairModel, 7);
    ASSERT_EQ(card.ListOfBattingUpgrade.size(), 2u);
    EXPECT_EQ(card.ListOfBattingUpgrade[0].UpgradeValue, 1);
    EXPECT_EQ(card.ListOfBattingUpgrade[0].m_BattingElevation, 5);
    EXPECT_THROW(CPlayerData(JSON("{" + rest)), std::invalid_argument);
    EXPECT_THROW(card.UpgradeArraySpliter("{1,2}", CPlayerData::UpgradeType::Fielding), std::out_of_range);
    EXPECT_EQ(CPlayerData::GetIntValue("many"), -99);

    struct Case {
        int16_t Batting, Bowling;
        int Level, NewBattingLevel, NewBowlingLevel;
    };
    for (const Case& c : {Case{5, 2, 9, 9, 6}, {4, 4, 7, 7, 7}, {2, 5, 9, 6, 9}, {5, 2, -1, 5, 2}}) {
        card.m_BattingLevel = c.Batting;
        card.m_BowlingLevel = c.Bowling;
        const CPlayerData grown(card, c.Level);
        EXPECT_EQ(grown.m_BattingLevel, c.NewBattingLevel);
        EXPECT_EQ(grown.m_BowlingLevel, c.NewBowlingLevel);
    }
    card.m_BattingPowerGrowthPerLevel = 2.5f;
    EXPECT_EQ(card.p_CurrentBattingPower(), 52); // 40 + 5 × 2.5, rounded down
    EXPECT_EQ(card.CurrentLevel(), 2) << "a bowler counts by his bowling";
    EXPECT_EQ(card.CurrentBuyPrice(), 750);
    EXPECT_EQ(card.CurrentSellPrice(), 40);
}

TEST_F(Players, ANewPlayerBeginsWithTheProfileOfTheScene) {
    const auto machine = SceneObject::Create("Machine")->Add<GameProgram>();
    machine->m_PlayerDefaultData = machine->Object().Add<PlayerDefaultData>();
    machine->m_PlayerDefaultData->setUserProfileData(std::make_shared<CUserProfileData>());
    machine->m_PlayerDefaultData->profileData->SetFAVTeamID(40011);
    EXPECT_EQ(CUserProfileJW::Instance().GetFavouriteTeam(), 40011);
}
