// Tests pages and cards that the game still contains, but no longer opens.
#include "data/CGameSettings_Innings.h"
#include "match_screens/CGameEntryPage.h"
#include "older/COrderSelectionPage.h"
#include "older/CPlayerStatsOnCardAtActionOrIdle.h"
#include "platform/interface/Interface.h"
#include "scoring/Scores.h"

class OlderPagesTest : public Scores {
protected:
    Ref<COrderSelectionPage> Page;
    void SetUp() override {
        Scores::SetUp();
        S::ECurrentInning = S::EMatchInnings::FirstInning;
        S::IsPlayerBatting = true;
        OpenScene("scenes/OrderPage", true);
        Page = FindFirstInScenes<COrderSelectionPage>();
        ASSERT_TRUE(Page);
    }
    COrderStrip& Row(int i) { return *Page->m_lstOfStrip.at(static_cast<size_t>(i)); }
    void Tap(int i) { Page->OnClickStrip(Row(i)); }
};

TEST_F(OlderPagesTest, SendAPairIn) {
    Page->Init();
    EXPECT_EQ(Row(0).Status(), "Striker");
    for (const int row : {4, 0, 4, 5}) Tap(row); // two are selected already, so row 4 must wait for row 0 to be deselected
    EXPECT_EQ(std::pair(Page->strikerid, Page->nonStrikerid), std::pair(4, 1));
    EXPECT_EQ(Row(4).Status(), "Striker");
    EXPECT_FALSE(Row(5).m_selected);
}
TEST_F(OlderPagesTest, SendTheNextOneIn) {
    Page->battingSelectionStart = false;
    Page->battingSelectionSingle = true;
    Page->Init();
    // the batsman who stays in cannot be deselected, and one who is out cannot be selected
    for (const int row : {0, 1, 3, 4}) Tap(row);
    EXPECT_TRUE(Row(0).m_selected && Row(3).m_selected);
    EXPECT_FALSE(Row(1).m_selected || Row(4).m_selected);
    Page->onClickNext();
    EXPECT_EQ(std::pair(Page->arrayBattingIds[2], Page->arrayBattingIds[3]), std::pair(3, 2));
}
TEST_F(OlderPagesTest, TellWhatABowlerDid) {
    ScoreManager->m_OpponentMatchData->m_TeamData[2]->m_BallsBowled = 17;
    Page->Init();
    Page->onClickBowlingInningOne();
    EXPECT_EQ(Row(2).bowlerOver->Text, "2.5");
    EXPECT_EQ(Row(2).batsmenName->Text, "");
}

TEST(OlderCards, WriteTheLastNameBold) {
    EXPECT_EQ(CGameEntryPage::Name("Ada"), "<b>Ada</b>");
    EXPECT_EQ(CGameEntryPage::Name("A B C"), "A <b>B</b> <b>C</b> ");
}
TEST_F(Scores, CardsGoByThemselves) {
    const auto cards = SceneObject::Create("Cards")->Add<CPlayerStatsOnCardAtActionOrIdle>();
    using Condition = CPlayerStatsOnCardAtActionOrIdle::Condition;
    cards->SetConditionAtWhichStatsCardsShown(Condition::BATSMAN_EXIT);
    AdvanceTime(6);
    EXPECT_EQ(cards->ConditionAtWhichStatsCardsShown(), Condition::BATSMAN_EXIT) << "nobody is out";
    cards->FillCardData(101);
    AdvanceTime(4);
    EXPECT_EQ(cards->ConditionAtWhichStatsCardsShown(), Condition::BATSMAN_EXIT);
    AdvanceTime(2);
    EXPECT_EQ(cards->ConditionAtWhichStatsCardsShown(), Condition::NONE);
}
