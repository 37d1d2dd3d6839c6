// Tests that a match continues unchanged after the game was closed. The process is killed at every kind of moment, again and
// again, until the match is over.
#include "batting/CBatsman.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CNewBowlingControlPage.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/CGameSettings_Sides.h"
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "devtools/BareMatch.h"
#include "economy/Catalog.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "liveops/WeeklyGoalsManager.h"
#include "match/CCheckPointData.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match/Overs.h"
#include "match/WholeMatch.h"
#include "match_screens/CNewBattingSelection.h"
#include "match_screens/CNewBowlingSelection.h"
#include "match_screens/CNewPauseMenuPage.h"
#include "match_screens/CNewWinLosePage.h"
#include "menus/UserProfileManager.h"
#include "modes/CGameAssistModuleHandler.h"
#include "modes/LiveOpsChallengeManager.h"
#include "modes/SkillMatchConfig.h"
#include "platform/application/Application.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "platform/core/Ref.h"
#include "platform/interface/Interface.h"
#include "platform/services/Backend.h"
#include "platform/services/Service.h"
#include "platform/storage/Storage.h"
#include "presentation/StadiumEnums.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CPartnership.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/DRSPages.h"
#include "scoring/ScoringEnums.h"
#include "services/CRemoteConfigItems.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/Tournaments.h"

#include <filesystem>
#include <fmt/format.h>

namespace {
class ResumedMatch : public WholeMatch {
protected:
    using Phase = CInGameState_StateEvents;
    using Innings = CGameSettings_EMatchInnings;
    struct KillPoint {
        const char* Name;
        std::function<void()> PlayToKillPoint;
    };
    void SetUp() override { GameTest::SetUp(); }
    void ResumeQuickMatch() { CarryOutSteps("tap \"QUICK MATCH\"\nwait \"GO ON\"\npause 0.5\ntap \"GO ON\""); }
    const std::string StepsToAcademy =
        "tap \"CAREER AND MORE\"\npause 1\ntap \"ACADEMY\"\nwait \"NEXT DOOR\"\npause 1\ntap \"NEXT DOOR\"\n";
    const std::string StepsToFirstAcademyTask =
        StepsToAcademy + "wait \"THIN AIR\"\npause 0.5\ntap c0\nwait \"TASK 1/3\"\npause 0.5\ntap Info/Play";

    bool IsTestMatch() const { return Game->CurrentGameMode == CGameFSM::EGameMode::TestMatch; }

    // Summary of the match before the next ball; it must be the same after a restart.
    std::string MatchSummary() const {
        const auto sum = [](const CMatchDataVO& now, const std::shared_ptr<CMatchDataVO>& before, auto field) {
            return now.*field + (before ? (*before).*field : 0);
        };
        const bool isSecondHalf = IsTestMatch() && S::ECurrentInning >= Innings::ThirdInning;
        const bool isOver = S::ECurrentInning != Innings::FourthInning && Score->isInningsCompleted();
        const auto side = [&](const CMatchDataVO& now, const std::shared_ptr<CMatchDataVO>& before) {
            const auto first = isSecondHalf ? before : nullptr;
            return fmt::format("{} {}/{} in {} balls", now.m_TeamId, sum(now, first, &CMatchDataVO::m_TotalScore),
                               sum(now, first, &CMatchDataVO::m_TotalWickets), sum(now, first, &CMatchDataVO::m_BallsBowled));
        };
        std::string men = "new ones";
        if (!isOver) {
            const auto& batting = *Score->BattingSide();
            std::vector<int> in;
            for (const int id : {batting.m_CurrentStrikerId, batting.m_CurrentNonStrikerId}) // the striker's id comes first
                if (!CMatchScoreManager::IsBatsmanOut(batting.m_TeamData, id)) in.push_back(id);
            men = fmt::format("{}", fmt::join(in, " and "));
        }
        const bool isBetweenOvers = Overs::IsBetweenOvers(Score->BowlingSide()->m_BallsBowled);
        const int bouncers =
            isBetweenOvers ? 0 : CGameModuleHandler::Instance()->BowlingModuleHandler()->m_noOfBouncersBowledInCurrentOver;
        return fmt::format(
            "innings {}: {}; {}; in: {}; declared: {}{}{}; {} balls; {} bouncers; free hit: {}",
            static_cast<int>(S::ECurrentInning) + isOver, side(*Score->m_UserMatchData, Score->rec_m_UserMatchData_1_2),
            side(*Score->m_OpponentMatchData, Score->rec_m_OpponentMatchData_1_2), men, Score->isFirstInningsDeclared,
            Score->isSecondInningsDeclared, Score->isThirdInningsDeclared, S::MaxBallToLoopAGame, bouncers, S::m_bIsFreeHit);
    }

    // For each of these moments, a new process resumes the match, plays on to the moment, and is killed there.
    void KillAndResumeAt(const std::vector<KillPoint>& moments, const std::function<void()>& begin,
                         const std::function<void()>& goOn, const std::function<bool()>& isOver = {}) {
        for (size_t i = 0; i <= moments.size() && !HasFailure(); ++i)
            RunInKilledProcess([&] {
                SCOPED_TRACE(i < moments.size() ? moments[i].Name : "to the end");
                LaunchToMainMenu(i == 0);
                Log::IsEnabled = true;
                S::m_userPlayedTutorial = true;
                S::SetShouldShowGameAssistIntro(false);
                CGameAssistModuleHandler::SetHasShownBowlingIntro(true);
                if (i == 0) {
                    begin();
                } else {
                    goOn();
                    PlayUntil([&] { return IsBallDue() || Shown(Page::RESULT_PAGE) || (isOver && isOver()); });
                    SCOPED_TRACE(std::string("after: ") + moments[i - 1].Name);
                    const std::string before = Preferences::Get("Standing", ""), now = MatchSummary();
                    // After a wicket, a new batsman has joined the one who was not out. So only those who were in before are
                    // compared.
                    const size_t men = before.find("; in: "), end = before.find("; declared");
                    EXPECT_EQ(now.substr(0, now.find("; in: ")), before.substr(0, men));
                    EXPECT_TRUE(now.substr(now.find("; declared")).starts_with(before.substr(end)))
                        << now << " but was " << before;
                    std::istringstream in(before.substr(men + 6, end - men - 6));
                    size_t place = 0; // the batsmen must be in the same order
                    for (std::string man; in >> man;)
                        if (std::isdigit(static_cast<unsigned char>(man[0])))
                            EXPECT_NE(place = now.find(man, place), std::string::npos) << now << " but was " << before;
                }
                if (i == moments.size()) return isOver ? PlayUntil(isOver) : PlayToTheEnd();
                moments[i].PlayToKillPoint();
                Preferences::Set("Standing", MatchSummary());
                FlushSaves();
            });
    }
    void PlayToBall(int ball) { // `ball` counts the balls of the current innings
        PlayUntil([=, this] { return Score->GetTotalBalls() >= ball && IsBallDue(); });
    }
    void PlayUntilBallIsBowled(int ball) {
        PlayUntil([=, this] {
            return Score->GetTotalBalls() == ball && CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile);
        });
    }
    void PlayToPhase(Phase phase) {
        PlayUntil([=] { return IsInPhase(phase); });
    }
    void PlayToBatsmanSelection() { // a run-out leads to the page on which the user chooses the next batsman
        PlayToBall(1);
        const auto hub = CGameModuleHandler::Instance();
        hub->CallThirdUmpireFor(CGameSettings_EWicketType::RUNOUT, true, hub->GetNonStriker());
        hub->SetGameReadyForReset(false);
        ASSERT_TRUE(WaitUntil(
            [this] {
                if (Shown(Page::SKIP_PAGE)) Game->OnSkipButtonClick();
                return static_cast<bool>(Shown(Page::BATTING_ORDER_SELECTION_PAGE));
            },
            60));
    }
    void StartTestMatch(bool bats = true) {
        CarryOutSteps(
            "tap \"CAREER AND MORE\"\nwait \"TEST MATCH\"\npause 0.5\ntap \"TEST MATCH\"\nwait \"OVERS A DAY\"\npause 0.5\n"
            "tap \"NEXT\"\nwait Playing\ntap \"NEXT\"\nwait \"CHOOSE THE GROUND\"\ntap \"PLAY\"\nwait \"HEADS\"");
        bats ? Game->TossPlayerSelectedBattingCallback() : Game->TossPlayerSelectedBowlingCallback();
    }
    void SetScoreAndDeclare(int16_t runs) {
        Score->m_UserMatchData->m_TotalScore = runs;
        CarryOutSteps("pause 1\ntap Pause\nwait \"DECLARE\"\npause 0.5\ntap \"DECLARE\"\nwait \"YES\"\npause 0.5\ntap \"YES\"");
    }
    static bool IsFollowOnAsked() {
        const auto page = Shown(Page::GENERIC_DB).As<CGenericDB>();
        return page && page->m_TxtTitle->Text == "FOLLOW-ON";
    }
    // Kills the game in the middle of an over and after the last ball. The reward must be paid exactly once.
    void ExpectRewardPaidOnce(const std::function<void()>& begin, const std::string& goOn, Phase won,
                              const char* reward = nullptr) {
        KillAndResumeAt(
            {
                {"in mid-over", [this] { PlayToBall(Score->GetTotalBalls() + 1); }},
                {"behind the last ball",
                 [=, this] {
                     PlayUntil([this] {
                         const bool isScene = Game->m_CurrentLiveOpsChallengeManager->IsSkillMatch();
                         return IsBallDue() && (isScene || S::ECurrentInning == Innings::SecondInning);
                     });
                     Score->m_UserMatchData->m_TotalScore += 50;
                     PlayUntil([] { return S::bMatchEnded; });
                     const auto series = Game->m_CurrentLiveOpsChallengeManager;
                     Preferences::Set("Prize", reward ? Catalog::Find(reward)->BundledAmount("GC")
                                                      : series->GetSoftCurrencyReward(series->m_CurrentMatchId));
                     Preferences::Set("CoinsBefore", S::GetUserCurrency());
                 }},
            },
            begin,
            [&] {
                CarryOutSteps(goOn + "\nwait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
                PlayUntil([&] {
                    EXPECT_FALSE(Shown(Page::CAREERMODE_INSTRUCTION_PAGE)) << "it tells how the match stood at first";
                    return IsBallDue() || IsInPhase(won);
                });
            },
            [=] { return IsInPhase(won); });
        RunInKilledProcess([&] {
            LaunchToMainMenu(false);
            AdvanceTime(3);
            EXPECT_GT(Coins(), 0);
            EXPECT_EQ(Coins(), Preferences::Get("Prize", 0));
        });
    }
    void PayForMatchSimulation(const char* offer) {
        PlayUntil(IsBallDue);
        CarryOutSteps(fmt::format(
            "pause 1\ntap Pause\nwait \"SIMULATE\"\npause 0.5\ntap \"SIMULATE\"\nwait {0}\npause 0.5\ntap {0}", offer));
    }
};

TEST_F(ResumedMatch, ALimitedMatch) {
    KillAndResumeAt(
        {
            {"in mid-over",
             [this] {
                 PlayToBall(1);
                 CGameModuleHandler::Instance()->BowlingModuleHandler()->m_noOfBouncersBowledInCurrentOver = 2;
                 PlayToBall(2);
             }},
            {"before a free hit",
             [this] {
                 S::m_EBallType = CGameSettings_EBallType::NO_BALL;
                 CGameModuleHandler::Instance()->SetGameReadyForReset(false);
                 PlayUntil([] { return S::m_bIsFreeHit && IsBallDue(); });
             }},
            {"while the ball is in the air", [this] { PlayUntilBallIsBowled(4); }},
            {"between two overs",
             [this] { PlayUntil([] { return static_cast<bool>(Shown(Page::OVER_COMPLETE_INDICATOR_PAGE)); }); }},
            {"while it is simulated",
             [this] {
                 PayForMatchSimulation("Innings/Pay");
                 // After the restart, simulating the rest of the innings would have a price of its own. It must cost nothing,
                 // because the user has paid for the whole innings.
                 WaitUntil([this] { return Score->GetTotalBalls() > 30; });
             }},
            {"at the card of the simulated innings",
             [this] {
                 const int coins = S::GetUserCurrency();
                 PayForMatchSimulation("Innings/Pay");
                 CarryOutSteps("wait \"GO ON\"");
                 EXPECT_EQ(S::GetUserCurrency(), coins) << "the whole innings is paid for";
             }},
            {"in the chase", [this] { PlayToBall(6); }},
            {"while five overs of it are simulated, with his last coins",
             [this] {
                 PayForMatchSimulation("Overs/Pay");
                 WaitUntil([this] { return Score->GetTotalBalls() > 8; });
                 Service<Backend>().ChangeCurrency("GC", -S::GetUserCurrency(), {});
                 AdvanceTime(0.5f);
             }},
            {"at the card of a simulated chase",
             [this] {
                 Score->m_UserMatchData->m_TotalScore = 500;
                 PayForMatchSimulation("Overs/Pay");
                 CarryOutSteps("wait \"GO ON\"");
             }},
            {"behind the last ball",
             [this] {
                 PlayUntil(IsBallDue);
                 Score->m_UserMatchData->m_TotalScore = 0;
                 PlayUntil([] { return S::bMatchEnded; });
             }},
        },
        [this] {
            CarryOutSteps(
                "tap \"QUICK MATCH\"\nwait \"AGAINST\"\npause 0.5\ntap \"10\"\ntap \"NEXT\"\nwait Bench\ntap \"NEXT\"\nwait "
                "\"CHOOSE THE GROUND\"\ntap \"PLAY\"\nwait \"HEADS\"");
            Game->TossPlayerSelectedBattingCallback();
        },
        [this] { ResumeQuickMatch(); });
}

// Then the match goes on from before the simulation, which stays paid.
TEST_F(ResumedMatch, AFullDiskLosesNoPaidSimulation) {
    RunInKilledProcess([this] {
        LaunchToMainMenu(true);
        BatInMatchOf(10);
        PlayToBall(1);
        std::filesystem::create_directory(Folder + "/" + S::GetMatchFileName() + ".new"); // prevents the match from being saved
        PayForMatchSimulation("Overs/Pay");
        ASSERT_TRUE(WaitUntil([this] { return Score->BowlingSide()->m_BallsSimulated > 3; }, 5));
        FlushSaves();
    });
    RunInKilledProcess([this] {
        LaunchToMainMenu(false);
        ResumeQuickMatch();
        PlayUntil(IsBallDue);
        CarryOutSteps("pause 1\ntap Pause\nwait \"SIMULATE\"\ntap \"SIMULATE\"\nwait Overs/Pay\nexpect Overs/Pay \"PAID\"");
    });
}

TEST_F(ResumedMatch, AnInningsThatWasPaidBeforeItsFirstBallStaysPaid) {
    RunInKilledProcess([this] {
        LaunchToMainMenu(true);
        BatInMatchOf(10);
        PayForMatchSimulation("Innings/Pay");
        ASSERT_TRUE(WaitUntil([] { return IsInPhase(Phase::AutoPlay); }, 5));
        ASSERT_EQ(Score->GetTotalBalls(), 0);
        FlushSaves();
    });
    RunInKilledProcess([this] {
        LaunchToMainMenu(false);
        ResumeQuickMatch();
        PlayUntil(IsBallDue);
        CarryOutSteps("pause 1\ntap Pause\nwait \"SIMULATE\"\ntap \"SIMULATE\"\nwait Innings/Pay\nexpect Innings/Pay \"PAID\"");
    });
}

TEST_F(ResumedMatch, WhoWasChosenComesInAlsoAfterABreak) {
    RunInKilledProcess([this] {
        LaunchToMainMenu(true);
        SetUpQuickMatch();
        S::MaxBallToLoopAGame = 60;
        Game->TossPlayerSelectedBattingCallback();
        ASSERT_NO_FATAL_FAILURE(PlayToBatsmanSelection());
        const int chosen = Score->BattingSide()->m_TeamData.at(6)->m_ModelPlayer->m_iID;
        const auto page = Shown(Page::BATTING_ORDER_SELECTION_PAGE).As<CNewBattingSelectionPage>();
        page->OnPlayerTapped(chosen);
        page->OnNextButtonPressed();
        PlayUntil([this] { return Score->GetTotalWickets() == 1 && IsBallDue(); });
        Preferences::Set("Chosen", chosen);
        FlushSaves();
    });
    RunInKilledProcess([this] {
        LaunchToMainMenu(false);
        ResumeQuickMatch();
        PlayUntil(IsBallDue);
        const auto side = Score->BattingSide();
        const int chosen = Preferences::Get("Chosen", 0);
        EXPECT_TRUE(side->m_CurrentStrikerId == chosen || side->m_CurrentNonStrikerId == chosen);
    });
}

// The coach shows one card before each of the user's first balls. The first card is about timing. The tutorial does not teach
// timing, because it stops the time for each stroke.
TEST_F(ResumedMatch, WhatTheCoachStillHasToTell) {
    const auto expect = [this](const char* card) {
        PlayUntil([] { return static_cast<bool>(Shown(Page::GAME_ASSIST_INTRO_PAGE)); });
        CarryOutSteps(std::string("expect \"") + card + '"');
        BareMatch::PressButton(Page::GAME_ASSIST_INTRO_PAGE, "Panel/Go");
        FlushSaves();
    };
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        SetUpQuickMatch();
        S::SetShouldShowGameAssistIntro(true);
        Game->TossPlayerSelectedBattingCallback();
        expect("TAP ON ORANGE");
        PlayToBall(1);
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        ResumeQuickMatch();
        expect("YOU CALL THE RUNS");
        PlayToBatsmanSelection();
        FlushSaves();
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        ResumeQuickMatch();
        ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::BATTING_ORDER_SELECTION_PAGE)); }, 20));
        AdvanceTime(0.5f);
        EXPECT_FALSE(Shown(Page::GAME_ASSIST_INTRO_PAGE)) << "he is asked who comes in";
        expect("AIM INTO A GAP");
    });
}

// If the game is closed while the user is asked something, the question appears again after the restart.
TEST_F(ResumedMatch, AsksAgain) {
    struct InterruptedQuestion {
        const char* Text;
        bool DoesUserBatFirst;
        std::function<void()> Reach;
        Page QuestionPage;
        bool IsAcademyTask = false; // a task of the academy instead of a quick match
    };
    const auto toCard = [this] {
        PlayUntil(IsBallDue);
        EndInningsByRunOut();
        PlayToPhase(Phase::ScoreState);
    };
    for (const InterruptedQuestion& question : {
             InterruptedQuestion{"who comes in", true, [this] { PlayToBatsmanSelection(); }, Page::BATTING_ORDER_SELECTION_PAGE},
             InterruptedQuestion{"who bowls", false,
                                 [this] { PlayUntil([] { return IsInPhase(Phase::BowlingSelectionState); }); },
                                 Page::BOWLING_ORDER_SELECTION_PAGE},
             InterruptedQuestion{"who takes the new ball", true, toCard, Page::BOWLING_ORDER_SELECTION_PAGE},
             InterruptedQuestion{"who opens", false, toCard, Page::BattingSelection_PAGE},
             InterruptedQuestion{"who comes in during a task", true,
                                 [this] {
                                     PlayToBall(Score->GetTotalBalls() + 1);
                                     PlayToBatsmanSelection();
                                 },
                                 Page::BATTING_ORDER_SELECTION_PAGE, true},
         }) {
        SCOPED_TRACE(question.Text);
        RunInKilledProcess([&] {
            LaunchToMainMenu(!Preferences::Get("IsKnown", false));
            Preferences::Set("IsKnown", true);
            if (question.IsAcademyTask) {
                CarryOutSteps(StepsToFirstAcademyTask);
            } else {
                SetUpQuickMatch();
                S::MaxBallToLoopAGame = 60;
                question.DoesUserBatFirst ? Game->TossPlayerSelectedBattingCallback() : Game->TossPlayerSelectedBowlingCallback();
            }
            question.Reach();
            FlushSaves();
        });
        for (int again = 0; again < 2; ++again)
            RunInKilledProcess([&] {
                SCOPED_TRACE(again);
                LaunchToMainMenu(false);
                CarryOutSteps((question.IsAcademyTask ? StepsToAcademy : "tap \"QUICK MATCH\"\n") +
                              "wait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
                ASSERT_TRUE(WaitUntil([&] { return static_cast<bool>(Shown(question.QuestionPage)); }, 20));
                EXPECT_FALSE(Shown(Page::INGAME_EVENT_POPUPS_PAGE)) << "POWER PLAY lies over it";
                if (again == 0) return;
                const bool bowls = question.QuestionPage == Page::BOWLING_ORDER_SELECTION_PAGE;
                const auto side = bowls ? Score->BowlingSide() : Score->BattingSide();
                const int chosen = side->m_TeamData.at(bowls ? 2 : 6)->m_ModelPlayer->m_iID;
                const auto page = Shown(question.QuestionPage);
                if (const auto next = page.As<CNewBattingSelectionPage>()) next->OnPlayerTapped(chosen);
                if (const auto next = page.As<CNewBowlingSelectionPage>()) next->OnPlayerTapped(chosen);
                PlayUntil(IsBallDue);
                if (question.QuestionPage == Page::BattingSelection_PAGE) {
                    EXPECT_TRUE(CMatchData::EditedFieldPresets::Capture().Places.empty())
                        << "their captain closes gaps before he has seen a stroke";
                    return;
                }
                EXPECT_TRUE(side->m_CurrentStrikerId == chosen || side->m_CurrentNonStrikerId == chosen ||
                            side->m_CurrentBowlerId == chosen);
                FlushSaves();
            });
    }
}

// After a tie the user is asked whether to play a super over. The question survives a restart, and the match is paid only once.
TEST_F(ResumedMatch, ATie) {
    const auto start = [this](bool isFirst) {
        LaunchToMainMenu(isFirst);
        Log::IsEnabled = true;
        Preferences::Set("RateUSFlowCompleted", "yes"); // otherwise a dialog would ask the user to rate the game
        S::SetShouldShowGameAssistIntro(false);
        CGameAssistModuleHandler::SetHasShownBowlingIntro(true);
    };
    const auto toResult = [&] {
        start(false);
        ResumeQuickMatch();
        PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
        EXPECT_NE(Score->MatchResultDescription.find("tie"), std::string::npos) << Score->MatchResultDescription;
        CarryOutSteps("pause 1");
    };
    const std::string ask = "tap \"NEXT\"\nwait \"MATCH TIED\"\nexpect \"SUPER OVER\"\npause 0.5\n";
    for (const bool isDeclined : {false, true}) {
        SCOPED_TRACE(isDeclined);
        RunInKilledProcess([&] {
            start(!isDeclined);
            SetUpQuickMatch();
            S::MaxBallToLoopAGame = 30;
            Game->TossPlayerSelectedBattingCallback();
            PlayUntil([this] { return Score->GetTotalBalls() == 1 && IsBallDue(); });
            EndInningsByRunOut();
            EndInTie();
            Preferences::Set("CoinsBefore", S::GetUserCurrency());
            Preferences::Set("PlayedBefore", S::GetTeamTotalMatchesPlayed());
            FlushSaves();
        });
        RunInKilledProcess([&] {
            toResult();
            FlushSaves();
        });
        RunInKilledProcess([&] {
            toResult();
            CarryOutSteps(ask);
            FlushSaves();
        });
        if (!isDeclined)
            RunInKilledProcess([&] {
                toResult();
                CarryOutSteps(ask + "tap \"YES\"");
                PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
                EXPECT_EQ(Score->GetTotalScore() + Score->GetTotalBalls(), 0);
                FlushSaves();
            });
        RunInKilledProcess([&] {
            toResult();
            EXPECT_EQ(S::GetTeamTotalMatchesPlayed(), Preferences::Get("PlayedBefore", 0) + 1)
                << "it is one match, however often its result is shown";
            EXPECT_EQ(Coins(), 0);
            CarryOutSteps(ask + (isDeclined ? "tap \"NO\"" : "tap \"YES\""));
            if (!isDeclined) PlayUntil([this] { return Score->GetTotalBalls() == 1 && IsBallDue(); });
            AdvanceTime(2);
            FlushSaves();
        });
        RunInKilledProcess([&] {
            start(false);
            AdvanceTime(3);
            const auto paid = [this](bool isWon) {
                Game->CurrentGameMode = CGameFSM::EGameMode::QuickMatch;
                const auto type = isWon ? CNewWinLosePage::GetRemoteWinRewardItemForQuickMatch(5)
                                        : CNewWinLosePage::GetRemoteLooseRewardItemForQuickMatch(5);
                const auto* data = CRemoteConfigItems::GetItemData(type);
                return data ? Catalog::Find(data->RewardID)->BundledAmount("GC") : 0;
            };
            if (!isDeclined) {
                ResumeQuickMatch();
                PlayUntil(IsBallDue);
                EXPECT_EQ(Score->GetTotalBalls(), 1);
                PlayUntil([] { return S::ECurrentInning == Innings::SecondInning && IsBallDue(); });
                Score->m_UserMatchData->m_TotalScore = 100;
                PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
                CarryOutSteps("wait \"COLLECT\"\npause 1\ntap \"COLLECT\"\nwait \"NEXT\"");
            }
            EXPECT_GT(paid(false), 0);
            EXPECT_EQ(Coins(), paid(!isDeclined)) << "for the overs of the match";
            EXPECT_EQ(S::GetTeamTotalMatchesPlayed(), Preferences::Get("PlayedBefore", 0) + 1) << "with its super over";
            EXPECT_EQ(S::GetTeamTotalMatchesWon(), 1) << "the super over is won once";
            if (!isDeclined) PlayToTheEnd();
            CarryOutSteps(
                "pause 1\ntap \"QUICK MATCH\"\nwait \"AGAINST\""); // the menu must offer a new match, because the old one is over
            FlushSaves();
        });
    }
}
TEST_F(ResumedMatch, ATestMatch) {
    KillAndResumeAt(
        {
            {"in mid-over", [this] { PlayToBall(2); }},
            {"at the card of a simulated day",
             [this] {
                 // simulates only the rest of the day, because in a whole day all batsmen might be out
                 S::t_DayBallsPlayedCount_TestMatch = 45;
                 PayForMatchSimulation("Day/Pay");
                 CarryOutSteps("wait \"GO ON\"");
             }},
            {"on the next day",
             [this] {
                 PlayToBall(Score->GetTotalBalls() + 1);
                 EXPECT_EQ(S::testMatchDay, 2);
             }},
            {"at stumps",
             [this] {
                 S::t_DayBallsPlayedCount_TestMatch = 55;
                 PayForMatchSimulation("Day/Pay");
                 CarryOutSteps("wait \"GO ON\"\npause 0.5\ntap \"GO ON\"\nwait \"STUMPS\"");
             }},
            {"behind a declaration",
             [this] {
                 EXPECT_EQ(S::testMatchDay, 3);
                 SetScoreAndDeclare(400);
                 PlayToPhase(Phase::ScoreState);
                 CarryOutSteps("expect \"d\"");
             }},
            {"when it is asked who follows on",
             [this] {
                 PlayToBall(7);
                 EndInningsByRunOut();
                 PlayUntil(IsFollowOnAsked);
             }},
        },
        [this] { StartTestMatch(); },
        [this] {
            CarryOutSteps(
                "tap \"CAREER AND MORE\"\nwait \"TEST MATCH\"\npause 0.5\ntap \"TEST MATCH\"\nwait \"GO ON\"\ntap \"GO ON\"");
            if (!WaitUntil(IsFollowOnAsked, 1)) return;
            CarryOutSteps("expect \"TRAIL BY\"\npause 0.5\ntap \"YES\"");
            PlayUntil(IsBallDue);
            EXPECT_EQ(S::ECurrentInning, Innings::ThirdInning);
            EXPECT_FALSE(S::IsPlayerBatting) << "the others follow on";
        });
}

TEST_F(ResumedMatch, WhoFollowsOnBatsAgain) {
    LaunchToMainMenu(true);
    S::m_userPlayedTutorial = true;
    StartTestMatch();
    PlayUntil([] { return CBallFSM::Instance()->IsInState(CBallState_StateEvents::BowlingProjectile); });
    CarryOutSteps("tap Pause\nwait \"DECLARE\"");
    EXPECT_FALSE(Shown(Page::PAUSE_PAGE).As<CNewPauseMenuPage>()->m_declareButton->IsUsable) << "this ball counts first";
    CarryOutSteps("expect \"BETWEEN BALLS\"");
    CarryOutSteps("pause 0.3\ntap \"RESUME\"");
    PlayToBall(1);
    SetScoreAndDeclare(400);
    PlayUntil([] { return S::ECurrentInning == Innings::SecondInning && IsBallDue(); });
    for (const auto& source : FindAllInScenes<AudioSource>(Search::Active))
        EXPECT_FALSE(source->IsMuted) << "only the pause is mute";
    EndInningsByRunOut();
    PlayUntil(IsFollowOnAsked);
    const std::string before = MatchSummary();
    GameplayManager::Instance()->OnPauseButtonClicked(); // as if a phone call interrupted the game
    AdvanceTime(30);
    EXPECT_EQ(MatchSummary(), before) << "the match goes on while he thinks";
    CarryOutSteps("tap \"YES\"");
    PlayUntil([] { return S::ECurrentInning == Innings::ThirdInning && IsBallDue(); });
    EXPECT_FALSE(S::IsPlayerBatting);
}

TEST_F(ResumedMatch, ACupMatch) {
    const auto choose = [this] { ChooseWorldCup(); };
    KillAndResumeAt(
        {
            {"at the card of an innings that was simulated before any ball",
             [this] {
                 PayForMatchSimulation("Innings/Pay");
                 CarryOutSteps("wait \"GO ON\"");
             }},
            {"while the first ball is shown",
             [this] {
                 PlayUntil(IsBallDue);
                 Score->m_UserMatchData->m_TotalScore = 200;
                 // a wicket, because a ball without runs ends without a presentation that could be interrupted
                 const auto hub = CGameModuleHandler::Instance();
                 hub->GetStriker()->m_IsBatsmanOut = true;
                 S::WicketType = CGameSettings_EWicketType::BOWLED;
                 hub->SetGameReadyForReset(false);
                 PlayUntil([this] { return Score->GetTotalBalls() == 1; });
                 EXPECT_TRUE(S::GetCheckPointData(S::m_CurrentTournamentMode)) << "the set-up waits beside the match";
             }},
            {"in mid-over", [this] { PlayToBall(3); }},
            {"behind the last ball", [this] { PlayUntil([] { return S::bMatchEnded; }); }},
        },
        [=, this] {
            choose();
            CarryOutSteps(
                "wait \"TEAM SELECTION\"\ntap \"2\"\ntap \"NEXT\"\nwait \"YOUR MATCHES\"\npause 0.5\ntap \"NEXT MATCH\"\n"
                "wait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"\nwait \"CALL THE TOSS\"");
            GameDataFolder::Write(S::GetMatchFileName(), "damaged");
            choose();
            // A match whose save is damaged begins again at its toss.
            CarryOutSteps("wait \"SAVED GAME\"\npause 0.5\ntap \"OK\"\nwait \"CALL THE TOSS\"");
            Game->TossPlayerSelectedBattingCallback();
        },
        [=, this] {
            choose();
            CarryOutSteps("wait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
        },
        [] { return Shown(Page::TOURNAMENT_POPUP) || Shown(Page::GENERIC_DB) || Shown(Page::SCORE_CARD_PAGE); });
}
TEST_F(ResumedMatch, ASuperOver) {
    KillAndResumeAt(
        {
            {"in mid-over", [this] { PlayToBall(2); }},
            {"while the ball is in the air", [this] { PlayUntilBallIsBowled(3); }},
            {"at the card of the innings", [this] { PlayToPhase(Phase::ScoreState); }},
            {"in the chase", [this] { PlayToBall(1); }},
        },
        [this] {
            CarryOutSteps(
                "tap \"SUPER OVER\"\nwait \"FLASHBACK\"\npause 0.5\ntap \"FLASHBACK\"\nwait \"TIED MATCHES\"\npause 0.5\ntap "
                "M1/Play\n"
                "wait \"THE MATCH WAS TIED\"\npause 1\ntap \"NEXT\"\nwait \"SWAP SIDES\"\npause 0.5\ntap Play");
        },
        [this] {
            CarryOutSteps(
                "tap \"SUPER OVER\"\nwait \"FLASHBACK\"\npause 0.5\ntap \"FLASHBACK\"\nwait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
        },
        [] { return Shown(Page::RESULT_PAGE) || Shown(Page::GENERIC_DB); });
}

// The game is closed while the last ball is still shown. The weekly goals must count the match exactly once, when it is resumed.
TEST_F(ResumedMatch, TheLastBallCountsForTheWeek) {
    std::shared_ptr<General_PlayTotalMatches> matches; // the weekly goal, which each process has to create again
    const auto start = [&](bool isFirst) {
        LaunchToMainMenu(isFirst);
        S::SetShouldShowGameAssistIntro(false);
        CGameAssistModuleHandler::SetHasShownBowlingIntro(true);
        matches = std::make_shared<General_PlayTotalMatches>();
        matches->goalID = "of the test";
        matches->totalMatchesToPlay = 3;
        matches->Initialize();
        WeeklyGoalsManager::Instance->weeklyGoals = {matches};
    };
    RunInKilledProcess([&] {
        start(true);
        SetUpQuickMatch();
        Game->TossPlayerSelectedBowlingCallback();
        PlayUntil([] { return S::ECurrentInning == Innings::SecondInning && IsBallDue(); });
        EndInningsByRunOut();
        PlayUntil([this] { return Score->GetTotalBalls() == 1; });
        EXPECT_FALSE(S::bMatchEnded);
        EXPECT_EQ(matches->progressCount, 0);
        FlushSaves();
    });
    for (const int more : {1, 0})
        RunInKilledProcess([&] {
            start(false);
            ResumeQuickMatch();
            PlayUntil([] { return S::bMatchEnded; });
            EXPECT_EQ(matches->progressCount, more);
            FlushSaves();
        });
}

TEST_F(ResumedMatch, AMatchOfTheVault) { // a match of the vault is won like any other match, by the higher score
    const std::string choose = "tap \"CAREER AND MORE\"\npause 1\ntap \"THE VAULT\"\nwait \"HARBOUR DAYS\"\npause 1\n"
                               "tap \"HARBOUR DAYS\"\nwait \"IF YOU WIN\"\npause 0.5\n";
    const auto begin = [&] {
        CarryOutSteps(choose + "tap \"UNLOCK\"\nwait \"YES\"\npause 0.5\ntap \"YES\"\nwait Info/Start\npause 1\ntap Info/Start");
    };
    ExpectRewardPaidOnce(begin, choose + "tap Info/Start", Phase::ZRTVaultRewardState);
}
TEST_F(ResumedMatch, ATaskOfTheAcademy) { // a task of the academy is won by reaching its goal
    ExpectRewardPaidOnce([this] { CarryOutSteps(StepsToFirstAcademyTask); }, StepsToAcademy, Phase::ZRTAcademyRewardState);
}
TEST_F(ResumedMatch, AWicketThatIsStillToldStands) {
    const auto profile = [this] {
        return *Game->m_UserProfileManager->GetOverBasedProfileData(UserProfileData::MatchOversRoundedToStandard());
    };
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        SetUpQuickMatch();
        Game->TossPlayerSelectedBattingCallback();
        PlayUntil(IsBallDue);
        const auto hub = CGameModuleHandler::Instance();
        hub->GetStriker()->m_IsBatsmanOut = true;
        S::WicketType = CGameSettings_EWicketType::BOWLED;
        hub->SetGameReadyForReset(false);
        AdvanceTime(0.2f);
        EXPECT_EQ(Score->GetTotalWickets() + Score->GetTotalBalls(), 0);
        EXPECT_EQ(profile().TotalTimesGotOut, 0);
        FlushSaves();
    });
    for (int again = 0; again < 2; ++again)
        RunInKilledProcess([&] {
            LaunchToMainMenu(false);
            ResumeQuickMatch();
            PlayUntil(IsBallDue);
            EXPECT_EQ(Score->GetTotalWickets(), 1);
            EXPECT_EQ(Score->GetTotalBalls(), 1);
            EXPECT_EQ(profile().TotalTimesGotOut, 1) << "it counts once";
            FlushSaves();
        });
}

// The opening batsmen walk in as right-handers, and the match is saved at that moment. The save must contain their real batting
// hands.
TEST_F(ResumedMatch, WithItsLeftHanders) {
    const auto leftHanders = [this] {
        return static_cast<int>(std::ranges::count_if(Score->m_UserMatchData->m_TeamData, [](const auto& player) {
            return player->m_ModelPlayer->PlayerModelDetail->BattingHand == CPlayerModel_EPlayerHandness::Left;
        }));
    };
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        SetUpQuickMatch();
        Game->TossPlayerSelectedBowlingCallback();
        PlayUntil(IsBallDue);
        Preferences::Set("LeftHanders", leftHanders());
        EndInningsByRunOut();
        PlayUntil([] { return S::ECurrentInning == Innings::SecondInning && IsBallDue(); });
        FlushSaves();
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        ResumeQuickMatch();
        PlayUntil(IsBallDue);
        EXPECT_EQ(leftHanders(), Preferences::Get("LeftHanders", 0));
    });
}

// Between two innings, the user leaves the match with the home button of the page on which the opening players are chosen, and
// resumes it from the menu.
TEST_F(ResumedMatch, AfterTheWayHomeBetweenTwoInnings) {
    const auto leaveAndComeBack = [this](Innings innings, Page page, const std::string& way) {
        while (S::ECurrentInning != innings) {
            const auto before = S::ECurrentInning;
            EndInningsByRunOut();
            PlayUntil([=] { return S::ECurrentInning != before; });
        }
        PlayUntil([=] { return static_cast<bool>(Shown(page)); });
        BareMatch::PressButton(page, "Head/Back");
        ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); }, 60));
        CarryOutSteps("pause 1\n" + way + "wait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
        PlayUntil(IsBallDue);
        EXPECT_EQ(S::ECurrentInning, innings);
        EXPECT_EQ(Score->GetTotalBalls(), 0);
    };
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        SetUpQuickMatch();
        Game->TossPlayerSelectedBowlingCallback();
        leaveAndComeBack(Innings::SecondInning, Page::BattingSelection_PAGE, "tap \"QUICK MATCH\"\n");
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        StartTestMatch(false);
        leaveAndComeBack(Innings::ThirdInning, Page::BowlingSelection_PAGE,
                         "tap \"CAREER AND MORE\"\nwait \"TEST MATCH\"\npause 0.5\ntap \"TEST MATCH\"\n");
    });
}

TEST_F(ResumedMatch, WithTheFieldThatWasSetForTheNextBall) {
    const auto field = [] { return CGameModuleHandler::Instance()->FieldingModuleHandler()->m_ifieldsetID; };
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        SetUpQuickMatch();
        Game->TossPlayerSelectedBowlingCallback();
        PlayUntil([this] { return Score->GetTotalBalls() > 0 && IsBallDue(); });
        const int before = field();
        Shown(Page::BOWLING_CONTROL_PAGE).As<CNewBowlingControlPage>()->OnClickNextFieldPosition();
        EXPECT_NE(field(), before);
        Preferences::Set("Field", field());
        FlushSaves();
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        ResumeQuickMatch();
        PlayUntil(IsBallDue);
        EXPECT_EQ(field(), Preferences::Get("Field", -1));
    });
}

// Closing the game neither loses a review nor allows a second answer. No ball was bowled in this test, so every review finds the
// ball missing the stumps.
TEST_F(ResumedMatch, AReviewThatWaitsForItsAnswer) {
    struct Review {
        // `IsReviewOffered` is false if the game is closed while the umpire still signals the decision.
        bool DoesUserBatFirst, IsReviewOffered;
        const char* Answer; // the user's answer after the restart; null if the user answered YES before it
        int Wickets, Left;
    };
    for (const Review& review : {Review{true, false, "YES", 0, 1},
                                 {true, true, "YES", 0, 1},
                                 {false, true, "YES", 0, 0},
                                 {true, true, nullptr, 0, 1},
                                 {true, true, "NO", 1, 1}}) {
        SCOPED_TRACE(
            fmt::format("{} {} {}", review.DoesUserBatFirst, review.IsReviewOffered, review.Answer ? review.Answer : "-"));
        const std::string answer = review.Answer ? review.Answer : "";
        RunInKilledProcess([&] {
            LaunchToMainMenu(!Preferences::Get("IsKnown", false));
            Preferences::Set("IsKnown", true);
            SetUpQuickMatch();
            review.DoesUserBatFirst ? Game->TossPlayerSelectedBattingCallback() : Game->TossPlayerSelectedBowlingCallback();
            PlayUntil(IsBallDue);
            const auto hub = CGameModuleHandler::Instance();
            hub->GetStriker()->m_IsBatsmanOut = review.DoesUserBatFirst;
            S::WicketType = review.DoesUserBatFirst ? CGameSettings_EWicketType::LBW : CGameSettings_EWicketType::UMPIRE_NOT_OUT;
            hub->SetGameReadyForReset(false);
            if (review.IsReviewOffered) EXPECT_TRUE(WaitUntil([] { return Shown(Page::DRS_POPUP) && !S::AICallForDRS(); }, 30));
            if (answer.empty()) Shown(Page::DRS_POPUP).As<CDRSPopup>()->OnDRS_YesClick();
            AdvanceTime(0.3f);
            FlushSaves();
        });
        for (const bool isAsked : {true, false})
            RunInKilledProcess([&] {
                LaunchToMainMenu(false);
                ResumeQuickMatch();
                if (isAsked && !answer.empty()) CarryOutSteps("wait \"REVIEW\"\npause 0.5\ntap \"" + answer + "\"");
                if (isAsked && answer != "NO") CarryOutSteps("wait \"OK\"\npause 0.5\nexpect Panel \"NOT OUT!\"\ntap \"OK\"");
                PlayUntil(IsBallDue);
                const auto batting = Score->BattingSide(), bowling = Score->BowlingSide();
                EXPECT_EQ(Score->GetTotalBalls(), 1);
                EXPECT_EQ(batting->m_TotalWickets, review.Wickets);
                EXPECT_EQ(review.DoesUserBatFirst ? batting->BattingReview : bowling->BowlingReview, review.Left);
                EXPECT_EQ(Game->m_UserProfileManager->GetOverBasedProfileData(UserProfileData::MatchOversRoundedToStandard())
                              ->TotalTimesGotOut,
                          review.Wickets);
                FlushSaves();
            });
    }
}

// The batsmen complete a run while the umpire's signals are shown, and then the game is closed. The run must count.
TEST_F(ResumedMatch, ARunThatIsFinishedMeanwhileCounts) {
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        SetUpQuickMatch();
        Game->TossPlayerSelectedBattingCallback();
        const auto hub = CGameModuleHandler::Instance();
        PlayUntil([&] {
            const auto decision = S::m_bBallHit && S::m_canBatsmenRun ? hub->GetFieldingAIData() : nullptr;
            return decision && !(decision->IsFour || decision->IsSix || decision->IsGonnaCatchAfterProbability);
        });
        const int balls = Score->GetTotalBalls();
        hub->BatsmenRunningModuleHandler()->RegisterInput(BatsmenInputEnum::Run);
        ASSERT_TRUE(WaitUntil([&] { return hub->GetNonStriker()->FeetPosition().z > 7; }));
        hub->SetGameReadyForReset(false);
        EXPECT_TRUE(WaitUntil([] { return S::ScoreScored == 1; }));
        EXPECT_EQ(Score->GetTotalBalls(), balls) << "it is booked already";
        Preferences::Set("Runs", Score->GetTotalScore() + 1);
        FlushSaves();
    });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        ResumeQuickMatch();
        PlayUntil(IsBallDue);
        EXPECT_EQ(Score->GetTotalScore(), Preferences::Get("Runs", 0));
    });
}

// The game is closed while the umpire's signals are shown. The last ball has completed a maiden over and a hat-trick, and both
// must count once.
TEST_F(ResumedMatch, WhatTheLastBallOfAnOverHasBroughtCounts) {
    RunInKilledProcess([&] {
        LaunchToMainMenu(true);
        SetUpQuickMatch();
        S::MaxBallToLoopAGame = 30;
        Game->TossPlayerSelectedBowlingCallback();
        PlayUntil(IsBallDue);
        auto& side = *Score->BowlingSide();
        const int bowler = side.m_CurrentBowlerId;
        side.m_BallsBowled = side.GetPlayerByID(bowler)->m_BallsBowled = 5;
        *side.RawDataForHattricks = {{bowler, 2}};
        *Score->m_CurrentOverData = {"0", "0", "0", "WK", "WK"};
        const auto hub = CGameModuleHandler::Instance();
        hub->GetStriker()->m_IsBatsmanOut = true;
        S::WicketType = CGameSettings_EWicketType::BOWLED;
        hub->SetGameReadyForReset(false);
        AdvanceTime(0.2f);
        EXPECT_EQ(Score->GetTotalBalls(), 5) << "it is booked already";
        FlushSaves();
    });
    for (int again = 0; again < 2; ++again)
        RunInKilledProcess([&] {
            SCOPED_TRACE(again);
            LaunchToMainMenu(false);
            ResumeQuickMatch();
            PlayUntil(IsBallDue);
            const auto& side = *Score->BowlingSide();
            EXPECT_EQ(side.m_BallsBowled, 6);
            EXPECT_EQ(std::pair(side.noOfMaidenOvers, side.noOfHattricks), std::pair(int16_t(1), int16_t(1)));
            EXPECT_TRUE(Score->m_CurrentOverData->empty()) << "the over has ended";
            const auto own = Game->m_UserProfileManager->GetOverBasedProfileData(UserProfileData::MatchOversRoundedToStandard());
            EXPECT_EQ(std::pair(own->Maidens, own->Hattricks), std::pair(1, 1));
            EXPECT_EQ(S::MatchWicketsTaken, 1) << "his part in this match";
            FlushSaves();
        });
    const auto goOn = [this] {
        LaunchToMainMenu(false);
        ResumeQuickMatch();
        PlayUntil(IsBallDue);
        return std::vector<int>{Score->BowlingSide()->m_CurrentBowlerId, Score->BattingSide()->m_CurrentStrikerId,
                                Score->BowlingSide()->noOfMaidenOvers};
    };
    RunInKilledProcess([&] { // the next over begins with a wide, which ends none
        Preferences::Set("Before", WriteJson(goOn()));
        S::m_EBallType = S::EBallType::WIDE_BALL;
        CGameModuleHandler::Instance()->SetGameReadyForReset(false);
        AdvanceTime(0.2f);
        FlushSaves();
    });
    RunInKilledProcess([&] { EXPECT_EQ(WriteJson(goOn()), Preferences::Get("Before", "")); });
}

// During a task of the academy, the game is killed after each ball, each time a little later. No ball may be played again, and
// each must count once.
class ResumedAcademyTaskTest : public ResumedMatch {
protected:
    static constexpr const char* StepsToTaskList =
        "tap \"CAREER AND MORE\"\npause 1\ntap \"ACADEMY\"\nwait \"NEXT DOOR\"\npause 1\ntap \"NEXT DOOR\"\n";
    static constexpr int Balls = 6; // the user must score 13 runs from so many balls
    void StartOrResumeAcademyTask(bool isFirst) {
        LaunchToMainMenu(isFirst);
        Log::IsEnabled = true;
        S::m_userPlayedTutorial = true;
        S::SetShouldShowGameAssistIntro(false);
        CGameAssistModuleHandler::SetHasShownBowlingIntro(true);
        CarryOutSteps(StepsToTaskList +
                      std::string(isFirst ? "wait \"THIN AIR\"\npause 0.5\ntap c0\nwait \"TASK 1/3\"\npause 0.5\ntap Info/Play"
                                          : "wait \"GO ON\"\npause 0.5\ntap \"GO ON\""));
        PlayUntil([] { return IsBallDue() || S::bMatchEnded; });
    }
};
TEST_F(ResumedAcademyTaskTest, BehindEachBall) {
    for (int ball = 1; ball <= Balls + 1 && !HasFailure(); ++ball)
        RunInKilledProcess([&] {
            SCOPED_TRACE(ball);
            StartOrResumeAcademyTask(ball == 1);
            if (ball == 1) {
                Preferences::Set("Balls", Score->GetTotalBalls());
                Preferences::Set("Runs", Score->GetTotalScore());
            } else {
                EXPECT_EQ(Score->GetTotalScore(), Preferences::Get("Total", 0));
                EXPECT_EQ(Game->m_CurrentLiveOpsChallengeManager->m_SkillMatchConfig->SavedCounters(),
                          (std::vector<int>{Score->GetTotalScore(), ball - 1}));
            }
            const int before = Preferences::Get("Balls", 0);
            EXPECT_EQ(Score->GetTotalBalls() - before, ball - 1);
            EXPECT_EQ(S::bMatchEnded, ball > Balls) << "the last one has decided it";
            if (ball > Balls) return;
            // Takes back the runs of the earlier balls, because the user might otherwise reach the goal too early.
            Score->BattingSide()->m_TotalScore = static_cast<int16_t>(Preferences::Get("Runs", 0));
            int more = 0;
            if (ball % 2) { // after odd balls the game is killed when the umpire's signal begins, after even ones later
                PlayUntil([] { return IsInPhase(Phase::BeforeResetForNextBall); });
                ASSERT_EQ(Score->GetTotalBalls() - before, ball - 1) << "it is not booked yet";
                more = S::WicketType == CGameSettings_EWicketType::NOT_OUT ? S::ScoreScored : 0;
            } else {
                PlayUntil([&] { return Score->GetTotalBalls() - before == ball; });
                for (int wait = 0; wait < 8 * (ball - 1) && !IsBallDue(); ++wait) AdvanceTime(0.1f);
            }
            Preferences::Set("Total", Score->GetTotalScore() + more);
            FlushSaves();
        });
}
TEST_F(ResumedAcademyTaskTest, WhenItIsWonItPaysOnce) {
    RunInKilledProcess([&] {
        StartOrResumeAcademyTask(true);
        const int balls = Score->GetTotalBalls();
        Score->BattingSide()->m_TotalScore += 50;
        PlayUntil([&] { return Score->GetTotalBalls() > balls; });
        EXPECT_FALSE(S::bMatchEnded) << "the ball is still shown";
        const auto series = Game->m_CurrentLiveOpsChallengeManager;
        Preferences::Set("Prize", series->GetSoftCurrencyReward(series->m_CurrentMatchId));
        Preferences::Set("CoinsBefore", S::GetUserCurrency());
        FlushSaves();
    });
    for (const bool isPaid : {false, true})
        RunInKilledProcess([&] {
            StartOrResumeAcademyTask(false);
            EXPECT_TRUE(S::bMatchEnded);
            if (isPaid) PlayUntil([] { return IsInPhase(Phase::ZRTAcademyRewardState); });
            FlushSaves();
        });
    RunInKilledProcess([&] {
        LaunchToMainMenu(false);
        AdvanceTime(3);
        EXPECT_GT(Coins(), 0);
        EXPECT_EQ(Coins(), Preferences::Get("Prize", 0));
    });
}
TEST_F(ResumedMatch, AMatchOfTheDay) {
    const auto begin = [this] {
        CarryOutSteps("tap \"MATCH OF THE DAY\"\nwait \"YOU PLAY\"\npause 0.5\ntap \"PLAY\"\nwait \"HEADS\"");
        Game->TossPlayerSelectedBattingCallback();
    };
    // The second argument is empty, because the menu itself offers to resume the match.
    ExpectRewardPaidOnce(begin, "", Phase::ResultState, "MOTDR_2");
}
} // namespace
