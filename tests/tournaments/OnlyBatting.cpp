// "Only Batting", the series in which the user only bats, and the cheerleaders.
#include "tournaments/OnlyBatting.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Sides.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "match/CInGameStateEnums.h"
#include "match/WholeMatch.h"
#include "match/WholeMatches.h"
#include "officials/CeremonyStates.h"
#include "platform/animation/Animator.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/storage/Storage.h"
#include "presentation/CCommentary.h"
#include "presentation/CommentaryManager.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/TournamentPages.h"

#include <filesystem>

using Event = CGameState_StateEvents;

class OnlyBattingModeTest : public WholeMatch {
protected:
    void OpenSeriesAsTeam(const char* side) {
        CarryOutSteps("tap \"TOURNAMENTS\"\npause 0.7\ntap \"ALL TOURNAMENTS\"\nwait \"ONLY BATTING\"\npause 0.5\ntap \"ONLY "
                      "BATTING\"\npause 0.5\n"
                      "wait \"WHOM DO YOU BAT FOR?\"\ntap \"" +
                      std::string(side) + "\"\nwait \"ANOTHER SIDE\"\npause 0.3");
    }
    void StartChase() {
        Log::IsEnabled = true;
        S::SetShouldShowGameAssistIntro(false); // `false` skips the introduction by the coach, despite the function's name
        CarryOutSteps("tap \"BAT\"\nwait \"WHO OPENS THE BATTING?\"");
        PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
        EXPECT_EQ(Score->GetTargetScore(), Game->OnlyBattingTargetScore);
    }
    void PlayUntilMapShown() {
        PlayUntil([this] { return Game->IsCurrentState(Event::ONLY_BATTING_TOURNAMENT_MAP_STATE); });
        AdvanceTime(1);
    }
};

TEST_F(OnlyBattingModeTest, GoFromCountryToCountry) {
    OpenSeriesAsTeam("INDIA");
    const int coins = S::GetUserCurrency();
    StartChase();
    Score->m_UserMatchData->m_TotalWickets = 10; // the innings ends with the next ball
    PlayUntil([] { return S::bMatchEnded; });
    Score->m_UserMatchData->m_TotalScore = 19; // a tie: the target is not passed, and there is no super over
    PlayUntilMapShown();
    EXPECT_EQ(Preferences::Get("OnlyBattingLevel", -1), 0);
    EXPECT_EQ(S::GetUserCurrency(), coins);
    StartChase();
    Score->m_UserMatchData->m_TotalScore = 30;
    PlayUntilMapShown();
    CarryOutSteps("wait \"TARGET PASSED\"\ntap \"OK\"");
    EXPECT_EQ(S::GetUserCurrency(), coins + 150);
    EXPECT_EQ(Preferences::Get("OnlyBattingLevel", -1), 2) << "nobody plays for the country in between";
    CarryOutSteps(
        "expect Foot \"Score 27 in 3 overs\"\ntap \"NEPAL\"\nexpect Foot \"Score 20 in 2 overs\"\ntap \"PAKISTAN\"\nexpect Foot "
        "\"Score 20\"\ntap Home\n"
        "wait \"QUICK MATCH\"");
}

// Measures how often a simulated user wins each step: HAND="Straight Same 0.06" [LEVEL=13] [SIDE=40009] [TRIES=8] [SEED=1]
// build/tests --gtest_filter=OnlyBattingModeTest.Measure
TEST_F(OnlyBattingModeTest, Measure) {
    SimulatedUser = SimulatedPlayer::FromEnvironment();
    if (!SimulatedUser) GTEST_SKIP() << "for whoever changes the game";
    const auto number = [](const char* name, int otherwise) {
        return std::getenv(name) ? std::atoi(std::getenv(name)) : otherwise;
    };
    // prevents the questions that the menu asks between two matches
    Preferences::Set("MenuLastAsked", DateTime::Utc().Format("dd-MM-yyyy HH:mm:ss"));
    const int only = number("LEVEL", -1), tries = number("TRIES", 8), side = number("SIDE", 40009);
    Random::Shared().Seed(static_cast<uint32_t>(number("SEED", 1)));
    for (const auto& step : OnlyBatting::Steps(side)) {
        if (only >= 0 && step.Level != only) continue;
        int won = 0;
        for (int i = 0; i < tries; ++i) {
            if (Shown(Page::MAIN_MENU_PAGE)) OpenSeriesAsTeam("INDIA"); // the game also returns to the menu after the last step
            S::SetShouldShowGameAssistIntro(false);
            S::SetShouldAssistGame(false);
            OnlyBatting::StartChase(step, side);
            PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
            PlayUntil([] { return S::bMatchEnded; });
            const auto& own = *Score->m_UserMatchData;
            won += own.m_TotalScore > step.Target;
            std::cout << own.m_TotalScore << "-" << own.m_TotalWickets << " " << std::flush;
            PlayUntil(
                [this] { return Shown(Page::MAIN_MENU_PAGE) || Game->IsCurrentState(Event::ONLY_BATTING_TOURNAMENT_MAP_STATE); });
            AdvanceTime(2);
            if (Shown(Page::GENERIC_DB)) CarryOutSteps("tap \"OK\"\npause 1"); // closes the message about the prize
        }
        std::cout << "\n" << step.Target << " in " << step.Overs() << " overs: won " << won << " of " << tries << std::endl;
    }
}

// The page may be closed before the server has responded, and the user may already have won the next match.
TEST_F(OnlyBattingModeTest, PayEachWinOnce) {
    const int coins = S::GetUserCurrency();
    Score->MatchResult = CWorldTourTeam_EMatchStatus::WIN;
    Game->OnlyBattingOpponentTeamLevel = 0;
    const auto payOut = [] {
        const auto page = SceneObject::Create("Page")->Add<Behaviour>();
        page->Run(OnlyBatting::PayReward());
        return page;
    };
    Score->m_UserMatchData = std::make_shared<CMatchDataVO>();
    OnlyBatting::SaveResultAndReward();
    const auto page = payOut();
    AdvanceFrames(1);
    Destroy(Ref<SceneObject>(&page->Object()));
    AdvanceTime(0.5f);
    OnlyBatting::SaveResultAndReward(); // the same match again, as if the game had been closed before it deleted its save
    Score->m_UserMatchData = std::make_shared<CMatchDataVO>();
    OnlyBatting::SaveResultAndReward(); // a second victory over the same country brings a third of the reward
    payOut();
    EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins + 200; }, 3)) << S::GetUserCurrency() - coins;
    payOut();
    AdvanceTime(1);
    EXPECT_EQ(S::GetUserCurrency(), coins + 200);
    const auto won = [] { return std::ranges::count(OnlyBatting::Steps(0), true, &OnlyBatting::Step::IsStepWon); };
    for (const auto& step : OnlyBatting::Steps(0)) {
        const auto before = won();
        Score->m_UserMatchData = std::make_shared<CMatchDataVO>();
        Game->OnlyBattingOpponentTeamLevel = step.Level;
        OnlyBatting::SaveResultAndReward();
        EXPECT_EQ(won() - before, !step.IsStepWon) << step.Team;
    }
}

TEST_F(OnlyBattingModeTest, KeepTheMatchWhileTheDiskIsFull) {
    OpenSeriesAsTeam("INDIA");
    StartChase();
    // a folder with this name prevents the preferences from being written
    std::filesystem::create_directory(Folder + "/preferences.json.new");
    Score->m_UserMatchData->m_TotalScore = 30;
    PlayUntil([] { return static_cast<bool>(Shown(Page::RESULT_PAGE)); });
    EXPECT_TRUE(LoadSavedMatch()) << "it is all that is left of the coins if the game is closed now";
}

TEST_F(OnlyBattingModeTest, BringTheCupAtLast) {
    Preferences::Set("OnlyBattingLevel", 12);
    OpenSeriesAsTeam(
        "SOUTH AFRICA"); // the user's team is South Africa, usually the last opponent, so the series ends with Australia
    const int coins = S::GetUserCurrency();
    CarryOutSteps("expect Foot \"Score 132\"");
    StartChase();
    EXPECT_EQ(S::QuickMatchTeamID(), UserTeamId) << "the store would sell cards for a side that is not his own";
    EXPECT_FALSE(IsLongMatch()) << "its runs were tried out without those rules";
    PlayUntil([this] { return Score->GetTotalBalls() > 0 && Shown(Page::BATTING_CONTROL_PAGE); });
    Game->SetupMatchExit();
    PlayUntilMapShown();
    Game->OnlyBattingOpponentTeamLevel = 0; // as after a restart of the game
    CarryOutSteps("tap \"BAT\"\nwait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    Score->m_UserMatchData->m_TotalScore = 140;
    PlayUntil([] { return IsInPhase(CInGameState_StateEvents::CupceremonyState); });
    const auto line = CommentaryManager::lastplayed;
    EXPECT_TRUE(line && line->Object().Parent()->Name == "tournamentwin") << "what was skipped before is another scene";
    AdvanceTime(1);
    Game->OnSkipButtonClick();
    PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
    EXPECT_EQ(Preferences::Get("OnlyBattingLevel", -1), 0) << "it can be played once more";
    CarryOutSteps("wait \"TARGET PASSED\"\nexpect \"1950 COINS\"\ntap \"OK\"");
    EXPECT_EQ(S::GetUserCurrency(), coins + 1950);
}

TEST_F(GameTest, CheerLeadersDanceTheSame) {
    const auto stage = Instantiate(*Load<SceneObject>("templates/CheerStage"));
    const auto troupe = stage->Get<CCheerLeader>();
    troupe->m_lstOfAnimation = {"kick"};
    AdvanceFrames(3);
    ASSERT_EQ(troupe->m_AnimCheerLeaders.size(), 6u);
    for (const auto& dancer : troupe->m_AnimCheerLeaders) {
        ASSERT_TRUE(dancer->State());
        EXPECT_EQ(dancer->State()->Name, "kick");
    }
}
