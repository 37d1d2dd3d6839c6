// Two games meet through a real server and play a match.
#include "multiplayer/TwoDevices.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Online.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "menus/UserProfileManager.h"
#include "multiplayer/MPMatchStartPage.h"
#include "multiplayer/MPTimerPage.h"
#include "multiplayer/MPTimerSubPanels.h"
#include "platform/application/Application.h"
#include "platform/interface/Interface.h"
#include "platform/services/Relay.h"
#include "scoring/CBallDataVO.h"
#include "tournaments/TournamentEnums.h"

static bool IsDialogShown(std::string_view text) {
    const auto dialog = CGenericDB::Get();
    return dialog && dialog->Object().IsActive() && dialog->m_TxtDescription->Text.starts_with(text);
}

// Leaves the result page for the menu, and returns the online statistics that the server has for this user.
Amounts MatchOnTwoDevices::LeaveResultsAndReadStatistics() {
    ClocksInSharedMemory->Pace = 5;
    EXPECT_TRUE(WaitUntil(
        [this, frames = 0]() mutable {
            SaveScreenshotIfDue();
            if (++frames % 180 == 0)
                for (const Page page : {Page::RESULT_PAGE, Page::SCORE_CARD_PAGE}) Press(page, "Next");
            return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE));
        },
        60));
    ClocksInSharedMemory->Pace = 2;
    Amounts counted;
    for (int tries = 0; tries < 20 && counted.empty(); ++tries) {
        AdvanceTime(2);
        const auto answer = Service<Backend>().Statistics({"OnlineMatches", "OnlineWins"});
        if (WaitUntil([&] { return answer.IsDone(); }, 10)) counted = answer.Result().Value;
    }
    return counted;
}

TEST_F(MatchOnTwoDevices, IsWonByWhoeverStaysWhenTheOtherGivesUp) {
    Start([this] {
        FindOpponent();
        PlayOnlineUntil([this] {
            return LastBall && Score->BowlingSide()->m_BallsBowled >= 2 &&
                   (Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE));
        });
        ClocksInSharedMemory->Pace = 5;
        if (ThisDevice) CarryOutSteps("pause 1\ntap Pause\nwait \"QUIT MATCH\"\ntap \"QUIT MATCH\"\nwait \"STAY\"\ntap \"QUIT\"");
        EXPECT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); }, ThisDevice ? 2 : 8));
        EXPECT_EQ(Score->MatchResult, ThisDevice ? CWorldTourTeam_EMatchStatus::LOSE : CWorldTourTeam_EMatchStatus::WIN);
        EXPECT_EQ(LeaveResultsAndReadStatistics(), (Amounts{{"OnlineMatches", 1}, {"OnlineWins", ThisDevice ? 0 : 1}}));
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
}

TEST_F(MatchOnTwoDevices, IsLostByWhoeverClosesTheGame) {
    Start([this] {
        FindOpponent();
        // The result comes without a ball if the other device closes before this one has heard of the first ball.
        PlayOnlineUntil([this] {
            return Shown(Page::RESULT_PAGE) ||
                   (LastBall && (Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE)));
        });
        // At a higher speed, the bowler's time would run out before the lost connection is noticed.
        ClocksInSharedMemory->Pace = 2;
        if (ThisDevice) {
            ClocksInSharedMemory->Now[ThisDevice] = INFINITY;
            kill(getpid(), SIGKILL);
        }
        EXPECT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); }, 60));
        EXPECT_EQ(Score->MatchResult, CWorldTourTeam_EMatchStatus::WIN);
        ClocksInSharedMemory->Now[ThisDevice] = INFINITY;
        // the server counts the match when the opponent has returned
        EXPECT_EQ(LeaveResultsAndReadStatistics(), (Amounts{{"OnlineMatches", 1}, {"OnlineWins", 1}}));
    });
    ExpectProcessEnd(1, SIGKILL);
    Start(
        1,
        [this] {
            EXPECT_TRUE(WaitUntil([] { return IsDialogShown("YOU LEFT YOUR ONLINE MATCH"); }, 60));
            EXPECT_EQ(LeaveResultsAndReadStatistics(), (Amounts{{"OnlineMatches", 1}, {"OnlineWins", 0}}));
        },
        ProcessIds[1]);
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
}

// One user goes back to the menu from the toss. Both must get their fee back, and neither may be left waiting.
TEST_F(MatchOnTwoDevices, IsOffForBothWhenOneGoesHomeFromTheToss) {
    for (const size_t who : {0, 1}) {
        Start([this, who] {
            const int coins = S::GetUserCurrency();
            FindOpponent("LEAGUE MATCH");
            EXPECT_TRUE(WaitUntil(
                [] {
                    return Shown(Page::TossResult_PAGE) &&
                           Shown(Page::TossResult_PAGE).As<CNewTossPage>()->m_IsFadeOutEffectCompleted;
                },
                90));
            ClocksInSharedMemory->Pace = 5;
            if (ThisDevice == who) CarryOutSteps("tap Home");
            EXPECT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }, 10));
            EXPECT_EQ(static_cast<bool>(Shown(Page::GENERIC_DB)), ThisDevice != who); // only the opponent is shown a message
            EXPECT_TRUE(
                WaitUntil([&] { return Service<Relay>().State() != RelayState::InRoom && S::GetUserCurrency() == coins; }, 20));
            AdvanceTime(5);
            EXPECT_EQ(S::GetUserCurrency(), coins);
            EXPECT_TRUE(Shown(Page::MAIN_MENU_PAGE)); // the cancelled match must not open on top of the menu
        });
        for (size_t device : {0, 1}) ExpectProcessEnd(device);
        for (auto& now : ClocksInSharedMemory->Now) now = 0;
    }
}

// Several matches without closing the game: in the first, one user gives up, in the second, one returns to the menu from the
// toss. The device that searches first changes each time.
TEST_F(MatchOnTwoDevices, IsOnTheSameGroundEachTimeInOneSitting) {
    Start([this] {
        for (const size_t round : {0, 1, 2}) {
            SCOPED_TRACE(round);
            if (ThisDevice == round % 2) AdvanceTime(5);
            FindOpponent();
            EXPECT_EQ(S::isUserPlayerOfMultiplayer, ThisDevice != round % 2);
            const auto room = Shown(Page::MP_MATCH_START_PAGE).As<MPMatchStartPage>();
            ASSERT_TRUE(room);
            EXPECT_TRUE(WaitUntil([&] { return !room->m_StadiumNameText->Text.empty(); }, 3));
            for (const auto& shown : {room->m_StadiumNameText, room->m_PitchTypeText, room->m_OversText, room->m_DayText})
                MatchLog << shown->Text << ", ";
            for (const auto& left : VQ_UIManager::Instance()->GetPage<MPTimerPage>(Page::MP_TIMER_PAGE)->m_TimerSubPanels)
                EXPECT_EQ(left->Object().IsActive(), left->TimerType() == room->m_TimerUIType) << "from the last match";
            EXPECT_TRUE(WaitUntil(
                [] {
                    const auto toss = Shown(Page::TossResult_PAGE).As<CNewTossPage>();
                    return toss && toss->m_IsFadeOutEffectCompleted;
                },
                90));
            MatchLog << NameOf(S::m_SelectedStadiumScene) << " " << NameOf(S::m_SelectedDayMode) << " " << NameOf(S::PitchType)
                     << " " << S::m_TotalNumberOfOvers << std::endl;
            if (round == 0) {
                PlayOnlineUntil([] { return Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE); });
                ClocksInSharedMemory->Pace = 5;
                if (ThisDevice)
                    CarryOutSteps("pause 1\ntap Pause\nwait \"QUIT MATCH\"\ntap \"QUIT MATCH\"\nwait \"STAY\"\ntap \"QUIT\"");
                EXPECT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); }, 10));
                LeaveResultsAndReadStatistics();
            } else if (round == 1) {
                ClocksInSharedMemory->Pace = 5;
                if (ThisDevice) CarryOutSteps("tap Home");
                EXPECT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }, 10));
                AdvanceTime(2);
                Press(Page::GENERIC_DB, "Ok");
                AdvanceTime(2);
            }
        }
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
    EXPECT_EQ(ReadFile(DeviceFilePath(0, "diary")), ReadFile(DeviceFilePath(1, "diary")));
}

TEST_F(MatchOnTwoDevices, IsLostByNobodyWhenTheServerGoesAway) {
    Start([this] {
        const int coins = S::GetUserCurrency();
        FindOpponent("LEAGUE MATCH");
        PlayOnlineUntil([this] { return LastBall && (Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE)); });
        EXPECT_EQ(S::GetUserCurrency(), coins - 500);
        ClocksInSharedMemory->Pace = 2;
        ++ClocksInSharedMemory->BarrierArrivalCount;
        EXPECT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); }, 60));
        ++ClocksInSharedMemory->BarrierArrivalCount;
        EXPECT_TRUE(WaitUntil(
            [frames = 0]() mutable {
                if (++frames % 30) return false;
                if (!IsDialogShown("BOTH OF YOU WERE CUT OFF")) Press(Page::GENERIC_DB, "Ok");
                Press(Page::RESULT_PAGE, "Next");
                Press(Page::SCORE_CARD_PAGE, "Next");
                return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE));
            },
            90));
        EXPECT_TRUE(WaitUntil([] { return IsDialogShown("BOTH OF YOU WERE CUT OFF"); }, 120));
        EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins; }, 20));
        AdvanceTime(10);
        EXPECT_EQ(S::GetUserCurrency(), coins); // the fee must be refunded only once
    });
    const auto wait = [](int done) {
        for (int tries = 0; ClocksInSharedMemory->BarrierArrivalCount < done && tries < 3000; ++tries) usleep(20'000);
    };
    wait(2);
    Server->Stop(0, SIGKILL);
    wait(4);
    Server->Start(0);
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
}

TEST_F(MatchOnTwoDevices, IsPlayedInTheLeagueAndWithTheSameSideTwice) {
    for (const char* mode : {"LEAGUE MATCH", "ONE AGAINST ONE"}) {
        Start([this, mode] {
            const int coins = S::GetUserCurrency();
            FindOpponent(mode, std::string(mode) != "LEAGUE MATCH");
            PlayOnlineUntil([this] { return LastBall && Score->BowlingSide()->m_BallsBowled >= 3; });
            EXPECT_EQ(S::GetUserCurrency(),
                      // By now, the server has confirmed the payment.
                      coins - (std::string(mode) == "LEAGUE MATCH" ? 500 : 0));
            ++ClocksInSharedMemory->BarrierArrivalCount;
            EXPECT_TRUE(WaitUntil([] { return ClocksInSharedMemory->BarrierArrivalCount % 2 == 0; }, 60));
        });
        for (size_t device : {0, 1}) ExpectProcessEnd(device);
        EXPECT_EQ(ReadFile(DeviceFilePath(0, "diary")), ReadFile(DeviceFilePath(1, "diary"))) << mode;
        for (auto& now : ClocksInSharedMemory->Now) now = 0;
    }
}

TEST_F(MatchOnTwoDevices, IsTheSameBallByBall) {
    Start([this] {
        // the names differ only after the eight letters that are shown
        Preferences::Set("GUEST_USER_NAME", ThisDevice ? "Guest_55a" : "Guest_55b");
        FindOpponent();
        PlayToTheEnd();
        MatchLog << std::flush;
        const std::string& own = S::isUserPlayerOfMultiplayer ? S::m_UserNameForMultiplayer : S::m_OpponentNameForMultiplayer;
        EXPECT_EQ(Score->MatchResultDescription.starts_with(own + " won"), Score->MatchResult == CWorldTourTeam_EMatchStatus::WIN)
            << Score->MatchResultDescription;
        EXPECT_EQ(LeaveResultsAndReadStatistics().at("OnlineMatches"), 1);
        const auto record = CGameFSM::S_FSM->m_UserProfileManager->GetOverBasedProfileData(2);
        EXPECT_EQ(record->TotalMatches, 1);
        EXPECT_EQ(record->UserTeamID, ThisDevice ? 40010 : 40009);
    });
    for (size_t device : {0, 1}) ExpectProcessEnd(device);
    const std::string diary = ReadFile(DeviceFilePath(0, "diary"));
    EXPECT_EQ(diary, ReadFile(DeviceFilePath(1, "diary")));
    EXPECT_GT(std::ranges::count(diary, '\n'), 60) << diary;
    EXPECT_EQ(diary.find("without a bat"), std::string::npos) << diary;
}
