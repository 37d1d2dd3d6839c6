#include "GameTest.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBPlayerManagement.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "older/PlayerCardObjects.h"
#include "services/CNetworkManager.h"

TEST_F(GameTest, ACardShowsItsPlayersSkillsAsTheyAreNow) {
    const auto machine = SceneObject::Create("Machine");
    machine->SetActive(false); // inactive, because the test needs only its list of players
    CGameFSM::S_FSM = machine->Add<CGameFSM>();
    const auto player = std::make_shared<CQBModelPlayer>();
    player->m_iID = 7;
    CGameFSM::S_FSM->PlayerData = std::make_shared<CQBPlayerManagement>();
    CGameFSM::S_FSM->PlayerData->SetListOfPlayers({player});
    const PlayerCard card{7, "Seven"}, copy = card, unknown{8, "Eight"};
    const int before = card.GetOverAllScore(), batting = card.GetBattingScore(), bowling = card.GetBowlingScore();
    player->m_PlayerAttributes.m_Batting = {100, 100, 100, 100};
    EXPECT_GT(card.GetBattingScore(), batting);
    EXPECT_GT(card.GetOverAllScore(), before);
    EXPECT_EQ(card.GetBowlingScore(), bowling);
    EXPECT_EQ(copy.GetOverAllScore(), card.GetOverAllScore());
    // the score is rounded down, as on the cards
    EXPECT_EQ(card.GetOverAllScore(), static_cast<int>(player->m_PlayerAttributes.CalculateOverallScore()));
    EXPECT_EQ(unknown.GetOverAllScore() + unknown.GetBattingScore() + unknown.GetBowlingScore() + unknown.GetFieldingScore(), 0);
}

TEST_F(GameTest, PlayersAreRefreshedFiveTimesADay) {
    const auto manager = SceneObject::Create("Manager")->Add<CNetworkManager>();
    for (int used = 0; used < 5; ++used) {
        EXPECT_TRUE(manager->getReplenishCounter()) << used;
        manager->setReplenishCounter();
    }
    EXPECT_FALSE(manager->getReplenishCounter());
}

TEST_F(GameTest, ACardLeavesWithItsPlayer) {
    const auto original = SceneObject::Create("Card"), player = SceneObject::Create("Player");
    const auto card = player->Add<CplayerCard>();
    card->m_playerCardPrefab = original;
    AdvanceFrames(2);
    const auto shown = card->m_playerCardInstance;
    ASSERT_TRUE(shown);
    Destroy(player);
    AdvanceFrames(2);
    EXPECT_FALSE(shown);
    EXPECT_TRUE(original);
}
