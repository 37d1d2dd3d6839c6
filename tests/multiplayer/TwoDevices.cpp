// Two games meet through a real server and play a match.
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Online.h"
#include "foundation/EUIPageId.h"
#include "multiplayer/TwoDevices.h"
#include "platform/application/Application.h"
#include "platform/interface/Interface.h"
#include "scoring/CBallDataVO.h"
#include "tournaments/TournamentEnums.h"

// Out of the result, and what the server counts for this player then.
Amounts MatchOnTwoDevices::LeaveAndCount() {
    Shared->Pace = 5;
    EXPECT_TRUE(Wait(
        [this, frames = 0]() mutable {
            TakePictures();
            if (++frames % 180 == 0)
                for (const Page page : {Page::RESULT_PAGE, Page::SCORE_CARD_PAGE}) Press(page, "Next");
            return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE));
        },
        60));
    Shared->Pace = 2;
    Amounts counted;
    for (int tries = 0; tries < 20 && counted.empty(); ++tries) {
        Pass(2);
        const auto answer = Service<Backend>().Statistics({"OnlineMatches", "OnlineWins"});
        if (Wait([&] { return answer.IsDone(); }, 10)) counted = answer.Result().Value;
    }
    return counted;
}

TEST_F(MatchOnTwoDevices, IsWonByWhoeverStaysWhenTheOtherGivesUp) {
    Start([this] {
        Meet();
        PlayOnline([this] { return Last && Score->BowlingSide()->m_BallsBowled >= 2 && (Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE)); });
        Shared->Pace = 5;
        if (Own) Do("pause 1\ntap Pause\nwait \"QUIT MATCH\"\ntap \"QUIT MATCH\"\nwait \"STAY\"\ntap \"QUIT\"");
        EXPECT_TRUE(Wait([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); }, Own ? 2 : 8));
        EXPECT_EQ(Score->MatchResult, Own ? CWorldTourTeam_EMatchStatus::LOSE : CWorldTourTeam_EMatchStatus::WIN);
        EXPECT_EQ(LeaveAndCount(), (Amounts{{"OnlineMatches", 1}, {"OnlineWins", Own ? 0 : 1}}));
    });
    for (size_t device : {0, 1}) ExpectEnd(device);
}

TEST_F(MatchOnTwoDevices, IsLostByWhoeverClosesTheGame) {
    Start([this] {
        Meet();
        PlayOnline([this] { return Last && (Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE) || Shown(Page::RESULT_PAGE)); });
        Shared->Pace = 5;
        if (Own) {
            Shared->Now[Own] = INFINITY;
            kill(getpid(), SIGKILL);
        }
        EXPECT_TRUE(Wait([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); }, 60));
        EXPECT_EQ(Score->MatchResult, CWorldTourTeam_EMatchStatus::WIN);
        Shared->Now[Own] = INFINITY;
        EXPECT_EQ(LeaveAndCount(), (Amounts{{"OnlineMatches", 1}, {"OnlineWins", 1}})); // once the other one has come back
    });
    ExpectEnd(1, SIGKILL);
    Start(1, [this] { EXPECT_EQ(LeaveAndCount(), (Amounts{{"OnlineMatches", 1}, {"OnlineWins", 0}})); }, Processes[1]);
    for (size_t device : {0, 1}) ExpectEnd(device);
}

TEST_F(MatchOnTwoDevices, IsPlayedInTheLeagueAndWithTheSameSideTwice) {
    for (const char* mode : {"LEAGUE MATCH", "ONE AGAINST ONE"}) {
        Start([this, mode] {
            const int coins = S::GetUserCurrency();
            Meet(mode, std::string(mode) != "LEAGUE MATCH");
            PlayOnline([this] { return Last && Score->BowlingSide()->m_BallsBowled >= 3; });
            EXPECT_EQ(S::GetUserCurrency(), coins - (std::string(mode) == "LEAGUE MATCH" ? 500 : 0)); // the server has answered by now
            ++Shared->Done;
            EXPECT_TRUE(Wait([] { return Shared->Done % 2 == 0; }, 60));
        });
        for (size_t device : {0, 1}) ExpectEnd(device);
        EXPECT_EQ(Text(FileOf(0, "diary")), Text(FileOf(1, "diary"))) << mode;
        for (auto& now : Shared->Now) now = 0;
    }
}

TEST_F(MatchOnTwoDevices, IsTheSameBallByBall) {
    Start([this] {
        Meet();
        PlayOnline([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)) || Shown(Page::BOWLING_CONTROL_PAGE); });
        TellSides();
        PlayOnline([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
        TellCards();
        Diary << std::flush;
        EXPECT_EQ(LeaveAndCount().at("OnlineMatches"), 1);
    });
    for (size_t device : {0, 1}) ExpectEnd(device);
    const std::string diary = Text(FileOf(0, "diary"));
    EXPECT_EQ(diary, Text(FileOf(1, "diary")));
    EXPECT_GT(std::ranges::count(diary, '\n'), 60) << diary;
    EXPECT_EQ(diary.find("without a bat"), std::string::npos) << diary;
}
