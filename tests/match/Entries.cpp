#include "data/CGameSettings_Innings.h"
#include "data/CPlayerModel.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "match/COverCompleteIndicatorState.h"
#include "match/InningEntryStates.h"
#include "modes/SuperOverManager.h"
#include "scoring/Scores.h"

// Runs in the game's base scene, which contains all objects that take part in the selection of players.
class InningsEntryTest : public Scores {
protected:
    void SetUp() override {
        SetUpTestInBaseScene();
        for (const auto& side : {ScoreManager->m_UserMatchData, ScoreManager->m_OpponentMatchData})
            for (const auto& player : side->m_TeamData) {
                player->m_BattingIndex = player->m_BowlingIndex = CTeamDataVO::IndexNotYetAssigned;
                player->m_ModelPlayer->PlayerOrder = player->m_ModelPlayer->m_iID % 100;
            }
    }
    template <class T> Ref<T> StateOf(CGameState_StateEvents id) { return Machine->GetStateByTransitionEvent<T>(id); }
};

TEST_F(InningsEntryTest, OpenersTakeTheFirstPlaces) {
    auto& side = *ScoreManager->m_UserMatchData;
    side.m_TeamData[7]->m_BattingIndex = 4; // a batting position that is left over from an interrupted innings
    StateOf<CInningEntryState>(CGameState_StateEvents::FIRST_INNING_ENTRY_STATE)->BatsmanSelected(7, 2);
    EXPECT_EQ(side.m_CurrentStrikerId, 108);
    EXPECT_EQ(side.m_CurrentNonStrikerId, 103);
    EXPECT_EQ(side.m_TeamData[7]->m_BattingIndex, 4);
    EXPECT_EQ(side.m_TeamData[2]->m_BattingIndex, 0);
    EXPECT_EQ(side.m_TeamData[2]->m_WicketString, "NOT OUT");
    EXPECT_FALSE(side.m_TeamData[2]->m_bStillToBat);
    WaitUntil([&] { return ScoreManager->m_OpponentMatchData->m_CurrentBowlerId > 0; });
    EXPECT_TRUE(ScoreManager->m_OpponentMatchData->GetPlayerByID(ScoreManager->m_OpponentMatchData->m_CurrentBowlerId));
}

TEST_F(InningsEntryTest, ComputerSendsItsFirstTwo) {
    S::IsPlayerBatting = false;
    auto& opponent = *ScoreManager->m_OpponentMatchData;
    std::swap(opponent.m_TeamData[0], opponent.m_TeamData[9]);
    ScoreManager->m_UserMatchData->m_TeamData[3]->m_BowlingIndex = 2;
    StateOf<CInningEntryState>(CGameState_StateEvents::SECOND_INNING_ENTRY_STATE)->BowlerSelected(104);
    EXPECT_EQ(ScoreManager->m_UserMatchData->m_CurrentBowlerId, 104);
    EXPECT_EQ(ScoreManager->m_UserMatchData->m_TeamData[3]->m_BowlingIndex, 2);
    EXPECT_EQ(opponent.m_CurrentStrikerId, 201);
    EXPECT_EQ(opponent.m_CurrentNonStrikerId, 202);
}
