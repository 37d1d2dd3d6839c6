#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "data/CQBModelPlayer.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/CNewBattingSelection.h"
#include "match_screens/CNewBowlingSelection.h"
#include "modes/ChaptersConfig.h"
#include "platform/interface/Interface.h"
#include "scoring/Scores.h"

using Id = VQ_UIPage_EUIPageId;
using Status = CPlayerStrip_stripStatus;

class PlayerSelectionTest : public Scores {
protected:
    void SetUp() override {
        Scores::SetUp();
        SceneObject::Create("Pages")->Add<VQ_UIManager>();
        OpenScene("GameplayUIScene", true);
        auto& side = *ScoreManager->m_UserMatchData;
        for (size_t i = 0; i < side.m_TeamData.size(); ++i) side.m_TeamData[i]->m_ModelPlayer->PlayerOrder = static_cast<int>(i);
    }
    template <class T> Ref<T> Show(Id id) {
        VQ_UIManager::Instance()->ShowPage(id);
        return VQ_UIManager::Instance()->GetPage<T>(id);
    }
};

TEST_F(PlayerSelectionTest, OpenersAreSentInAndCalledBack) {
    auto& side = *ScoreManager->m_UserMatchData;
    side.m_CurrentStrikerId = side.m_CurrentNonStrikerId = 0;
    std::swap(side.m_TeamData[0]->m_ModelPlayer->PlayerOrder, side.m_TeamData[4]->m_ModelPlayer->PlayerOrder);
    const auto page = Show<CNewBattingSelection>(Id::BattingSelection_PAGE);
    EXPECT_EQ(page->strikerID, 105) << "the first in the batting order";
    EXPECT_EQ(page->NonStrikerID, 102);
    page->BatsmanSelected(107);
    EXPECT_EQ(page->m_lstOfBatsmanStrips[6]->status, Status::None) << "two are enough";
    page->BatsmanSelected(105);
    EXPECT_FALSE(page->m_bStriker);
    page->BatsmanSelected(107);
    EXPECT_EQ(page->strikerIndex, 6) << "whoever comes next is the striker again";
    EXPECT_EQ(page->NonstrikerIndex, 1);
}

class OnlinePlayerSelections : public PlayerSelectionTest {
    void SetUp() override { SetUpTestInBaseScene(true); }
};
TEST_F(OnlinePlayerSelections, WhoeverIsFreeOpensForThoseWhomOneHasCalledBack) {
    Machine->CurrentGameMode = Mode::Multiplayer;
    S::isMultiplayerMatchWithBot = true;
    const auto page = Show<CNewBattingSelection>(Id::BattingSelection_PAGE);
    page->BatsmanSelected(page->strikerID);
    ASSERT_FALSE(page->m_bStriker);
    EXPECT_TRUE(WaitUntil([&] { return !page->Active; }, 30));
    EXPECT_TRUE(page->m_bStriker);
}

TEST_F(OnlinePlayerSelections, TheBowlersAreToldWhyTheyAreGreyedOut) {
    Machine->CurrentGameMode = Mode::Multiplayer;
    S::isMultiplayerMatchWithBot = true;
    S::IsPlayerBatting = false;
    S::MaxBallToLoopAGame = 30;
    auto& side = *ScoreManager->m_UserMatchData;
    for (const auto& [bowled, tip] : {std::pair(0, "Tap the bowler of the first over"), {6, "Nobody bowls more than one over"}}) {
        side.m_BallsBowled = bowled;
        EXPECT_EQ(Show<CNewBowlingSelectionPage>(Id::BOWLING_ORDER_SELECTION_PAGE)->m_TipText->Text, tip);
        VQ_UIManager::Instance()->HidePage(Id::BOWLING_ORDER_SELECTION_PAGE);
    }
}

TEST_F(PlayerSelectionTest, AfterAWicketOnlyThoseWhoAreLeftCanCome) {
    auto& side = *ScoreManager->m_UserMatchData;
    side.m_TeamData[0]->m_WicketType = Wicket::CATCH;
    side.m_CurrentStrikerId = 103;
    const auto page = Show<CNewBattingSelectionPage>(Id::BATTING_ORDER_SELECTION_PAGE);
    EXPECT_EQ(page->BatsmanID, 104);
    for (const int id : {101, 102, 103}) page->BatsmanSelected(id);
    EXPECT_EQ(page->BatsmanID, 104);
    page->BatsmanSelected(106);
    std::pair<int, int> sent;
    page->CreateBattingSelectionPlayersGrid([&](int first, int second) { sent = {first, second}; });
    page->SelectAndSetBattingOrder();
    EXPECT_EQ(sent, std::pair(5, 0));
}

TEST_F(PlayerSelectionTest, TheLastManComesInUnasked) {
    auto& side = *ScoreManager->m_UserMatchData;
    side.m_CurrentStrikerId = 101;
    side.m_CurrentNonStrikerId = 102;
    for (const auto& player : side.m_TeamData) player->m_bStillToBat = player == side.m_TeamData[4];
    const auto page = VQ_UIManager::Instance()->GetPage<CNewBattingSelectionPage>(Id::BATTING_ORDER_SELECTION_PAGE);
    std::vector<int> sent;
    page->CreateBattingSelectionPlayersGrid([&](int next, int) {
        sent.push_back(next);
        page->HidePage();
    });
    page->ShowPage();
    EXPECT_TRUE(sent.empty() && !page->Object().IsActive()) << "the phase that asks for him has not begun yet";
    AdvanceFrames(1);
    EXPECT_EQ(sent, std::vector{4});
    AdvanceTime(10);
    EXPECT_FALSE(page->Active);
}

TEST_F(PlayerSelectionTest, BowlersRestAndHaveTheirShare) {
    auto& side = *ScoreManager->m_UserMatchData;
    S::MaxBallToLoopAGame = 30;
    S::IsPlayerBatting = false;
    side.m_TeamData[4]->m_ModelPlayer->m_PlayerAttributes.m_Bowling = {90, 90, 90, 90};
    side.m_TeamData[5]->m_ModelPlayer->m_PlayerAttributes.m_Bowling = {80, 80, 80, 80};
    side.m_TeamData[6]->m_ModelPlayer->m_PlayerAttributes.m_Bowling = {70, 70, 70, 70};
    side.m_TeamData[5]->m_BallsBowled = 6;
    side.m_CurrentBowlerId = 105;
    const auto next = Show<CNewBowlingSelectionPage>(Id::BOWLING_ORDER_SELECTION_PAGE);
    EXPECT_EQ(next->bowlerID, 107) << "the best has just bowled, the next one has bowled his share";
    next->BowlerSelected(106);
    next->BowlerSelected(105);
    next->BowlerSelected(101);
    EXPECT_EQ(next->bowlerID, 107);

    side.m_CurrentBowlerId = -1;
    const auto first = Show<CNewBowlingSelection>(Id::BowlingSelection_PAGE);
    EXPECT_EQ(first->bowlerID, 105);
    for (const auto& player : side.m_TeamData) player->m_BallsBowled = 6;
    VQ_UIManager::Instance()->HidePage(Id::BOWLING_ORDER_SELECTION_PAGE);
    side.m_CurrentBowlerId = 105;
    EXPECT_EQ(Show<CNewBowlingSelectionPage>(Id::BOWLING_ORDER_SELECTION_PAGE)->bowlerID, 106) << "somebody must bowl";
}
