// Two games meet through a real server and play a match.
#include "multiplayer/TwoDevices.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Online.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "multiplayer/MPMatchStartPage.h"
#include "multiplayer/MPTimerPage.h"
#include "multiplayer/MPTimerSubPanels.h"
#include "platform/application/Application.h"
#include "platform/interface/Interface.h"
#include "platform/services/Relay.h"
#include "scoring/CBallDataVO.h"
#include "tournaments/TournamentEnums.h"

static bool IsTold(std::string_view text) {
    const auto dialog = CGenericDB::Get();
    return dialog && dialog->Object().IsActive() && dialog->m_TxtDescription->Text.starts_with(text);
}

// Leaves the result page for the menu, and returns the online statistics that the server has for this user.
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
        PlayOnline([this] {
            return Last && Score->BowlingSide()->m_BallsBowled >= 2 &&
                   (Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE));
        });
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
        PlayOnline([this] {
            return Last && (Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE) || Shown(Page::RESULT_PAGE));
        });
        // At a higher speed, the bowler's time would run out before the lost connection is noticed.
        Shared->Pace = 2;
        if (Own) {
            Shared->Now[Own] = INFINITY;
            kill(getpid(), SIGKILL);
        }
        EXPECT_TRUE(Wait([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); }, 60));
        EXPECT_EQ(Score->MatchResult, CWorldTourTeam_EMatchStatus::WIN);
        Shared->Now[Own] = INFINITY;
        // the server counts the match when the opponent has returned
        EXPECT_EQ(LeaveAndCount(), (Amounts{{"OnlineMatches", 1}, {"OnlineWins", 1}}));
    });
    ExpectEnd(1, SIGKILL);
    Start(
        1,
        [this] {
            EXPECT_TRUE(Wait([] { return IsTold("YOU LEFT YOUR ONLINE MATCH"); }, 60));
            EXPECT_EQ(LeaveAndCount(), (Amounts{{"OnlineMatches", 1}, {"OnlineWins", 0}}));
        },
        Processes[1]);
    for (size_t device : {0, 1}) ExpectEnd(device);
}

// Nobody pays for a match that is not played, and nobody waits for it.
TEST_F(MatchOnTwoDevices, IsOffForBothWhenOneGoesHomeFromTheToss) {
    for (const size_t who : {0, 1}) {
        Start([this, who] {
            const int coins = S::GetUserCurrency();
            Meet("LEAGUE MATCH");
            EXPECT_TRUE(Wait(
                [] {
                    return Shown(Page::TossResult_PAGE) &&
                           Shown(Page::TossResult_PAGE).As<CNewTossPage>()->m_IsFadeOutEffectCompleted;
                },
                90));
            Shared->Pace = 5;
            if (Own == who) Do("tap Home");
            EXPECT_TRUE(Wait([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }, 10));
            EXPECT_EQ(static_cast<bool>(Shown(Page::GENERIC_DB)), Own != who); // only the opponent is shown a message
            EXPECT_TRUE(
                Wait([&] { return Service<Relay>().State() != RelayState::InRoom && S::GetUserCurrency() == coins; }, 20));
            Pass(5);
            EXPECT_EQ(S::GetUserCurrency(), coins);
            EXPECT_TRUE(Shown(Page::MAIN_MENU_PAGE)); // the cancelled match must not open on top of the menu
        });
        for (size_t device : {0, 1}) ExpectEnd(device);
        for (auto& now : Shared->Now) now = 0;
    }
}

// Several matches without closing the game: in the first, one user gives up, in the second, one returns to the menu from the
// toss. The device that searches first changes each time.
TEST_F(MatchOnTwoDevices, IsOnTheSameGroundEachTimeInOneSitting) {
    Start([this] {
        for (const size_t round : {0, 1, 2}) {
            SCOPED_TRACE(round);
            if (Own == round % 2) Pass(10);
            Meet();
            EXPECT_EQ(S::isUserPlayerOfMultiplayer, Own != round % 2);
            const auto room = Shown(Page::MP_MATCH_START_PAGE).As<MPMatchStartPage>();
            ASSERT_TRUE(room);
            EXPECT_TRUE(Wait([&] { return !room->m_StadiumNameText->Text.empty(); }, 3));
            for (const auto& shown : {room->m_StadiumNameText, room->m_PitchTypeText, room->m_OversText, room->m_DayText})
                EventLog << shown->Text << ", ";
            for (const auto& left : VQ_UIManager::Instance()->GetPage<MPTimerPage>(Page::MP_TIMER_PAGE)->m_TimerSubPanels)
                EXPECT_EQ(left->Object().IsActive(), left->TimerType() == room->m_TimerUIType) << "from the last match";
            EXPECT_TRUE(Wait(
                [] {
                    const auto toss = Shown(Page::TossResult_PAGE).As<CNewTossPage>();
                    return toss && toss->m_IsFadeOutEffectCompleted;
                },
                90));
            EventLog << NameOf(S::m_SelectedStadiumScene) << " " << NameOf(S::m_SelectedDayMode) << " " << NameOf(S::PitchType)
                     << " " << S::m_TotalNumberOfOvers << std::endl;
            if (round == 0) {
                PlayOnline([] { return Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE); });
                Shared->Pace = 5;
                if (Own) Do("pause 1\ntap Pause\nwait \"QUIT MATCH\"\ntap \"QUIT MATCH\"\nwait \"STAY\"\ntap \"QUIT\"");
                EXPECT_TRUE(Wait([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); }, 10));
                LeaveAndCount();
            } else if (round == 1) {
                Shared->Pace = 5;
                if (Own) Do("tap Home");
                EXPECT_TRUE(Wait([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }, 10));
                Pass(2);
                Press(Page::GENERIC_DB, "Ok");
                Pass(2);
            }
        }
    });
    for (size_t device : {0, 1}) ExpectEnd(device);
    EXPECT_EQ(Text(FileOf(0, "diary")), Text(FileOf(1, "diary")));
}

TEST_F(MatchOnTwoDevices, IsLostByNobodyWhenTheServerGoesAway) {
    Start([this] {
        const int coins = S::GetUserCurrency();
        Meet("LEAGUE MATCH");
        PlayOnline([this] { return Last && (Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE)); });
        EXPECT_EQ(S::GetUserCurrency(), coins - 500);
        Shared->Pace = 2;
        ++Shared->Done;
        EXPECT_TRUE(Wait([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); }, 60));
        ++Shared->Done;
        EXPECT_TRUE(Wait(
            [frames = 0]() mutable {
                if (++frames % 30) return false;
                if (!IsTold("BOTH OF YOU WERE CUT OFF")) Press(Page::GENERIC_DB, "Ok");
                Press(Page::RESULT_PAGE, "Next");
                Press(Page::SCORE_CARD_PAGE, "Next");
                return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE));
            },
            90));
        EXPECT_TRUE(Wait([] { return IsTold("BOTH OF YOU WERE CUT OFF"); }, 120));
        EXPECT_TRUE(Wait([&] { return S::GetUserCurrency() == coins; }, 20));
        Pass(10);
        EXPECT_EQ(S::GetUserCurrency(), coins); // the fee must be refunded only once
    });
    const auto wait = [](int done) {
        for (int tries = 0; Shared->Done < done && tries < 3000; ++tries) usleep(20'000);
    };
    wait(2);
    Server->Stop(0, SIGKILL);
    wait(4);
    Server->Start(0);
    for (size_t device : {0, 1}) ExpectEnd(device);
}

TEST_F(MatchOnTwoDevices, IsPlayedInTheLeagueAndWithTheSameSideTwice) {
    for (const char* mode : {"LEAGUE MATCH", "ONE AGAINST ONE"}) {
        Start([this, mode] {
            const int coins = S::GetUserCurrency();
            Meet(mode, std::string(mode) != "LEAGUE MATCH");
            PlayOnline([this] { return Last && Score->BowlingSide()->m_BallsBowled >= 3; });
            EXPECT_EQ(S::GetUserCurrency(),
                      // By now, the server has confirmed the payment.
                      coins - (std::string(mode) == "LEAGUE MATCH" ? 500 : 0));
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
        // the names differ only after the eight letters that are shown
        Preferences::Set("GUEST_USER_NAME", Own ? "Guest_55a" : "Guest_55b");
        Meet();
        PlayToTheEnd();
        EventLog << std::flush;
        const std::string& own = S::isUserPlayerOfMultiplayer ? S::m_UserNameForMultiplayer : S::m_OpponentNameForMultiplayer;
        EXPECT_EQ(Score->MatchResultDescription.starts_with(own + " won"), Score->MatchResult == CWorldTourTeam_EMatchStatus::WIN)
            << Score->MatchResultDescription;
        EXPECT_EQ(LeaveAndCount().at("OnlineMatches"), 1);
    });
    for (size_t device : {0, 1}) ExpectEnd(device);
    const std::string diary = Text(FileOf(0, "diary"));
    EXPECT_EQ(diary, Text(FileOf(1, "diary")));
    EXPECT_GT(std::ranges::count(diary, '\n'), 60) << diary;
    EXPECT_EQ(diary.find("without a bat"), std::string::npos) << diary;
}
