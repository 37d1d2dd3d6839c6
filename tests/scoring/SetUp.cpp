#include "scoring/Scores.h"

#include "batting/CBatsman.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Sides.h"
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/CQBPlayerManagement.h"
#include "data/DataManager.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"

namespace {
using Type = CQBModelPlayer_EPlayerType;
using Bowling = CQBModelPlayer::EBowlerType;

class PlayingElevensTest : public Scores {
protected:
    // Teams 1 and 2 with twelve players each. The twelfth is not in the playing eleven.
    void SetUp() override {
        Scores::SetUp();
        auto& data = *DataManager::Instance();
        for (const int id : {1, 2}) {
            const auto& team = data.teamsData.emplace_back(std::make_shared<QWTeamData>());
            team->ID = id;
            team->Name = id == 1 ? "Reds" : "Blues";
            team->ScoreboardName = id == 1 ? "RED" : "BLU";
            for (int i = 1; i <= 12; ++i) {
                const auto& player = data.playersData.emplace_back(std::make_shared<QWPlayerData>());
                player->ID = id * 100 + i;
                player->TeamID = id;
                player->Name = "Player " + std::to_string(i);
                player->PlayerOrder = i;
                player->PlayerType = i == 1 || i == 7 ? Type::WicketKeeper : i < 6 ? Type::Batsman : Type::Bowler;
                player->IsPlaying11 = i <= 11;
                player->BowlingLevel = i == 4 ? CQBModelPlayer_EPlayerLevel::Level2 : CQBModelPlayer_EPlayerLevel::Level7;
                team->Players.push_back(player->ID);
            }
        }
        S::SetUserTeamID(1);
        Machine->SetUserTeamID(1);
        Machine->SetOppositionTeamID(2);
    }
    static QWPlayerData& PlayerRecord(int id) { return *DataManager::Instance()->GetPlayerDataById(id); }
    void SetUpTeams() {
        Machine->SetAllPlayerAndTeamData();
        ScoreManager->InitialiseTeams();
    }
    Type PlayerTypeOf(int id) {
        const auto line = (id < 200 ? ScoreManager->m_UserMatchData : ScoreManager->m_OpponentMatchData)->GetPlayerByID(id);
        return line ? line->m_ModelPlayer->PlayerType : Type::None;
    }
};
} // namespace

TEST_F(PlayingElevensTest, ElevenOfEachInEveryMode) {
    int told = 0;
    ScoreManager->OnPlayerCardsSelected = [&](const auto& players, int team) { told += players.size() == 11 && team == 1; };
    for (const bool hasPlayedTutorial : {false, true})
        for (const Mode mode : {Mode::QuickMatch, Mode::WorldTour, Mode::OnlyBatting, Mode::TestMatch}) {
            S::m_userPlayedTutorial = hasPlayedTutorial;
            Machine->CurrentGameMode = mode;
            SetUpTeams();
            EXPECT_EQ(ScoreManager->m_UserMatchData->m_TeamData.size(), 11u);
            EXPECT_EQ(ScoreManager->m_OpponentMatchData->m_TeamData.size(), 11u);
            EXPECT_EQ(ScoreManager->m_UserMatchData->m_strDressName == "user1", mode == Mode::WorldTour);
        }
    EXPECT_EQ(told, 8);
    EXPECT_EQ(ScoreManager->m_OpponentMatchData->m_TeamFullName, "Blues");
    EXPECT_EQ(ScoreManager->m_OpponentMatchData->m_TeamName, "BLU");
    EXPECT_GT(S::totalTeamStrength, 0);
    EXPECT_GT(ScoreManager->m_OpponentMatchData->m_TeamOverAllStrength, 0);
}

TEST_F(PlayingElevensTest, OneKeeperForEachSide) {
    PlayerRecord(201).PlayerType = PlayerRecord(207).PlayerType = Type::Batsman;
    PlayerRecord(109).ModelData->BowlingHand = CPlayerModel::EPlayerHandness::Left;
    SetUpTeams();
    EXPECT_EQ(PlayerTypeOf(101), Type::WicketKeeper);
    EXPECT_EQ(PlayerTypeOf(107), Type::Bowler); // in this match only; the database still lists a wicketkeeper
    EXPECT_EQ(Machine->PlayerData->GetPlayerData(107)->PlayerType, Type::WicketKeeper);
    EXPECT_EQ(PlayerTypeOf(204), Type::WicketKeeper); // the batsman who bowls worst becomes the wicketkeeper
    EXPECT_EQ(ScoreManager->m_OpponentMatchData->GetWicketKeeperId(), 204);
    EXPECT_EQ(ScoreManager->m_UserMatchData->GetPlayerByID(109)->m_ModelPlayer->m_PlayerBowlerType, Bowling::Medium_LH);
    EXPECT_EQ(ScoreManager->m_UserMatchData->GetPlayerByID(110)->m_ModelPlayer->m_PlayerBowlerType, Bowling::Medium_RH);
}

TEST_F(PlayingElevensTest, TheSquadFillsAnEmptyPlace) {
    PlayerRecord(105).IsPlaying11 = false;
    Machine->SetAllPlayerAndTeamData();
    std::erase_if(Machine->PlayerData->m_lstOfPlayers, [](const auto& player) { return player->m_iID == 203; });
    ScoreManager->InitialiseTeams();
    EXPECT_EQ(ScoreManager->m_UserMatchData->m_TeamData.size(), 11u);
    EXPECT_EQ(ScoreManager->m_OpponentMatchData->m_TeamData.size(), 11u);
    EXPECT_TRUE(ScoreManager->m_OpponentMatchData->GetPlayerByID(212));
}

TEST_F(PlayingElevensTest, TestMatchesKeepTheFirstTwoInnings) {
    Machine->CurrentGameMode = Mode::TestMatch;
    SetUpTeams();
    CMatchDataVO& side = *ScoreManager->m_UserMatchData;
    side.m_TotalScore = 250;
    side.lastBowlingIndex = 4;
    side.isInningsDeclared = true;
    side.m_TeamData[0]->m_RunsScored = 99;
    ScoreManager->storeInningsData();
    EXPECT_TRUE(ScoreManager->recIsFirstInningPlayerBatting);
    const CMatchDataVO& kept = *ScoreManager->rec_m_UserMatchData_1_2;
    side.m_TeamData[0]->m_RunsScored = 0;
    side.m_Century->teamcentury = true;
    EXPECT_EQ(kept.m_TotalScore, 250);
    EXPECT_EQ(kept.lastBowlingIndex, 4);
    EXPECT_TRUE(kept.isInningsDeclared);
    EXPECT_EQ(kept.m_TeamData[0]->m_RunsScored, 99);
    // the saved innings and the running one share this object, so that each milestone is announced once
    EXPECT_TRUE(kept.m_Century->teamcentury);

    EXPECT_TRUE(ScoreManager->isFirstInningsDeclared);

    S::ECurrentInning = Innings::SecondInning;
    S::IsPlayerBatting = false;
    ScoreManager->storeInningsData();
    EXPECT_FALSE(ScoreManager->isSecondInningsDeclared);
    EXPECT_EQ(ScoreManager->m_UserMatchData->m_TotalScore, 250) << "who follows on is decided by it";
    ScoreManager->ResetRecordsForThirdInnings();
    const CMatchDataVO& again = *ScoreManager->m_UserMatchData;
    EXPECT_EQ(again.m_TotalScore, 0);
    EXPECT_FALSE(again.isInningsDeclared);
    EXPECT_EQ(again.m_TeamData.size(), 11u);
    const CMatchDataVO& before = *ScoreManager->rec_m_UserMatchData_1_2;
    EXPECT_EQ(again.m_TeamData[0]->m_ModelPlayer->m_iID, before.m_TeamData[0]->m_ModelPlayer->m_iID);
    EXPECT_EQ(again.m_TeamData[0]->m_RunsScored, 0);
    EXPECT_EQ(again.m_Once, before.m_Once) << "it would be paid for twice";
    EXPECT_EQ(before.m_TotalScore, 250);
}

TEST_F(PlayingElevensTest, PlacesInTheOrderAreGivenOut) {
    SetUpTeams();
    CMatchDataVO& side = *ScoreManager->m_UserMatchData;
    side.SetBattingIndex(104);
    side.SetBattingIndex(999); // an unknown player uses up a position in the order
    side.SetBattingIndex(101);
    EXPECT_EQ(side.GetPlayerByID(104)->m_BattingIndex, 0);
    EXPECT_EQ(side.GetPlayerByID(101)->m_BattingIndex, 2);
    EXPECT_EQ(side.GetPlayerByID(102)->m_BattingIndex, CTeamDataVO::IndexNotYetAssigned);
}

TEST_F(PlayingElevensTest, AnAvatarBecomesThePlayerWhoseIdHeBears) {
    SetUpTeams();
    const auto player = std::make_shared<CQBModelPlayer>();
    player->m_iID = 103;
    Batsmen->m_Striker->SetQBPlayer(player);
    ScoreManager->m_UserMatchData->SetBatsmanData(Batsmen->m_Striker, true);
    const CQBModelPlayer& known = *ScoreManager->m_UserMatchData->GetPlayerByID(103)->m_ModelPlayer;
    EXPECT_EQ(player->m_strPlayerName, "Player 3");
    EXPECT_EQ(player->PlayerModelDetail, known.PlayerModelDetail);
    EXPECT_EQ(player->BowlingLevelType(), known.BowlingLevelType());
}

TEST_F(PlayingElevensTest, AMatchThatGoesOnTakesTodaysNames) {
    PlayerRecord(103).DisplayName = "P Three";
    SetUpTeams();
    const auto nameAfterRenaming = [this](const char* given) {
        S::SetPlayerName(103, given);
        CMatchDataVO resumed;
        resumed.SetMatchData(*ScoreManager->m_UserMatchData);
        *ScoreManager->m_UserMatchData = resumed;
        return resumed.GetPlayerByID(103)->m_ModelPlayer->m_strPlayerDisplayName;
    };
    for (const char* given : {"My Hero", "Zorro"}) {
        EXPECT_EQ(nameAfterRenaming(given), given);
        EXPECT_EQ(nameAfterRenaming(""), "P Three") << "he has his own name again";
    }
}
