// Tests of the league's saved data and leaderboard, and of the pages on which the user chooses a team.
#include "GameTest.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/ModeEnums.h"
#include "multiplayer/CCurrentLeagueInformation.h"
#include "multiplayer/CMultiplayerLeaderboard.h"
#include "multiplayer/MPTeamSelectionPanel.h"
#include "multiplayer/TeamPickers.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"

class League : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        OpenScene("BaseScene");
    }
};
using Information = CCurrentLeagueInformation;

TEST_F(League, KeepsWhatIsDueInItsOwnCode) {
    EXPECT_EQ(Information::getDecodedString(Information::getEncodedString("NoLeague")), "NoLeague");
    for (const auto& [text, is] :
         {std::pair(Information::getEncodedString("NoLeague"), true), {"abcd", false}, {"", false}, {"ab*=", false}})
        EXPECT_EQ(Information::IsBase64Encoded(text), is) << text;
    Information::setMultiplayerRewadDetails(JSON(R"({"uid": "ann"})"));
    EXPECT_EQ(Information::M_previousLeaderboard(), "NoLeague");
    Information::setMultiplayerRewadDetails(
        JSON(R"({"NonRewardedLeague": ")" + Information::getEncodedString("Spring 7") + R"("})"));
    EXPECT_EQ(Information::M_previousLeaderboard(), "Spring 7");
    EXPECT_EQ(Preferences::Get("NonRewardedLeague", ""), Information::getEncodedString("Spring 7"));
}

TEST_F(League, AsksForThePlayersSurroundingsOnceHeIsRanked) {
    using enum CMultiplayerLeaderboard_eLeaderBoardState;
    const auto board = CMultiplayerLeaderboard::Instance();
    CGameSettings::LeaderboardMaxRecordToShow = 10;
    for (const auto& [rank, offset, state] : {std::tuple(3, -3, GetLeaderBoardList),
                                              {9, 3, GetTop_3_Rankers},
                                              {CMultiplayerLeaderboard::NoRank, 0, GetLeaderBoardList}}) {
        CMultiplayerLeaderboard::m_UserRank = rank;
        board->GetLeaderBoardRecord();
        EXPECT_EQ(board->offset, offset);
        EXPECT_EQ(board->M_CurrentLeaderboardState(), state);
    }
    board->SetLastLeagueName("Spring 7");
    AdvanceTime(0.1f);
    EXPECT_EQ(LeagueRewardHandler::Instance().currentState, LeagueRewardHandler::rewardHandlerState::GetTotalRecordForLastLeague);
}

TEST_F(League, NeverLetsASidePlayAgainstItself) {
    const auto page = SceneObject::Create("Sides")->Add<TeamSelectionPage>();
    for (const int id : {7, 8, 9}) {
        page->teamData.push_back(std::make_shared<QWTeamData>());
        page->teamData.back()->ID = id;
    }
    const auto own = SceneObject::Create("Own")->Add<UserProfile>();
    const auto other = SceneObject::Create("Other")->Add<OpponentProfile>();
    own->teamSelectionPage = other->teamSelectionPage = page;
    own->SetProfileInformation(9);
    own->ClickedOnNext();
    EXPECT_EQ(Team::userId(), 7);
    EXPECT_NE(Team::opponentId(), 7);
    Team::SetOpponentId(9);
    other->ClickedOnNext();
    EXPECT_EQ(Team::opponentId(), 8);
    other->ClickedOnPrevious();
    EXPECT_EQ(Team::opponentId(), 9);
}

TEST_F(GameTest, TheFavouriteSideIsChosenOnAPageOfItsOwn) {
    StartGameToMenu();
    const auto game = CGameFSM::S_FSM;
    game->m_IsLoginCompleted = false; // the user is still signing in
    game->DisplayTeamSelectionPage();
    CarryOutSteps("wait \"WHICH TEAM IS YOURS?\"");
    std::set<int> own;
    for (int i = 0; i < 4; ++i) {
        CarryOutSteps("tap Own/Arrows/After\ntap Other/Arrows/After");
        own.insert(Team::userId());
        EXPECT_NE(Team::opponentId(), Team::userId());
        const auto name = [](int id) {
            return CUtilities::ToUpper(
                DataManager::Instance()->GetTeamDataByID(id, CGameSettings::TeamIdMode::DefaultMode)->Name);
        };
        CarryOutSteps("expect Own/Name \"" + name(Team::userId()) + "\"\nexpect Other/Name \"" + name(Team::opponentId()) + "\"");
    }
    EXPECT_EQ(own.size(), 4u) << "an arrow steps once, to the next side";
    const int chosen = Team::userId();
    game->DisplayTeamSelectionPage(); // opening the page again must not add a second listener to the arrows
    CarryOutSteps("tap Own/Arrows/After\ntap Own/Arrows/Before");
    EXPECT_EQ(Team::userId(), chosen);
    CarryOutSteps("tap Select\nwait \"QUICK MATCH\"\ngone \"WHICH TEAM IS YOURS?\"");
}

TEST(FlagRow, ShrinksWhatIsFarFromTheMiddle) {
    SnapScrollingController row;
    row.panOffset = 100;
    for (const auto& [distance, scale] : {std::pair(0.0f, 1.0f), {50, 1}, {125, 0.8f}, {1000, 0.5f}})
        EXPECT_FLOAT_EQ(row.ScaleAt(distance), scale);
}

TEST_F(GameTest, TheRowOfFlagsAndTheRingShowTheSameSide) {
    StartGameToMenu();
    CarryOutSteps("tap \"CAREER AND MORE\"\npause 0.7\ntap \"MULTIPLAYER\"\ntap \"ONE AGAINST ONE\"\ntap \"NEXT\"\nwait \"FIND "
                  "OPPONENT\"\npause 1");
    const auto page = FindFirstInScenes<MPTeamSelectionPanel>();
    const auto row = page->m_Flags;
    const int last = row->panCount - 1;
    page->m_CircularList->Select(last);
    AdvanceTime(2);
    EXPECT_EQ(row->selectedPanID, last);

    const Rect area = row->scrollRect->Window->ScreenArea();
    const Vec2 middle(area.X + area.Width / 2, area.Y + area.Height / 2);
    QueueTouch({TouchEvent::Phase::Pressed, 0, middle});
    QueueTouch({TouchEvent::Phase::Moved, 0, middle - Vec2(100, 0)});
    page->m_CircularList->Select(last - 2); // the ring is still turning while the user drags the row
    AdvanceTime(2);
    QueueTouch({TouchEvent::Phase::Released, 0, middle - Vec2(100, 0)});
    AdvanceTime(2);
    EXPECT_EQ(row->selectedPanID, last);
    EXPECT_EQ(page->m_SelectedTeamID, row->TeamIds.back());

    QueueWheel(middle, 2);
    AdvanceTime(2);
    EXPECT_LT(row->selectedPanID, last) << "the mouse wheel leads back from the last flag";
    EXPECT_EQ(page->m_SelectedTeamID, row->TeamIds[static_cast<size_t>(row->selectedPanID)]);
}
