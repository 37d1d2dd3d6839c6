// The page on which the user chooses an opponent in the league, and the grounds that belong to the names of venues.
#include "data/CQBTeam.h"
#include "data/QWTeamData.h"
#include "older/CNewOpponetSelectionAndLocationPage.h"
#include "platform/assets/Assets.h"
#include "scoring/Scores.h"
#include "tournaments/So_StadiamList.h"

using OpponentPageTest = Scores;
TEST_F(OpponentPageTest, StepsRoundButNeverToTheUsersOwnSide) {
    const auto page = SceneObject::Create("Page")->Add<CNewOpponetSelectionAndLocationPage>();
    const auto add = [&](int id) {
        const auto team = std::make_shared<QWTeamData>();
        team->ID = id;
        page->m_ListTeamsData.push_back(std::make_shared<CQBTeam>(team));
    };
    page->playerTeamId = 2;
    add(2);
    page->OnTeamNext_ButtonClick(); // there is no other team yet
    EXPECT_EQ(page->opponentTeamId, -1);
    add(3);
    add(4);
    std::vector<int> met;
    for (int i = 0; i < 3; ++i) {
        page->OnTeamNext_ButtonClick();
        met.push_back(page->opponentTeamId);
    }
    page->OnTeamPervious_ButtonClick();
    met.push_back(page->opponentTeamId);
    EXPECT_EQ(met, (std::vector{3, 4, 3, 4}));
    page->OnOverSelectionButtonClick(20); // the page does not offer 20 overs
    EXPECT_EQ(page->over.m_NumberOfOver, 2);
}
TEST_F(OpponentPageTest, VenuesHaveTheirGrounds) {
    const auto grounds = Load<So_StadiamList>("CQWData/StadiumList");
    ASSERT_TRUE(grounds);
    for (const auto& [venue, location] :
         {std::pair("harbour  ", "HARBOUR"), {"Valley", "VALLEY"}, {" harbour", "VALLEY"}, {"", "VALLEY"}})
        EXPECT_EQ(grounds->GetStadiumData(venue).m_StadiumLocation, location) << venue;
}
