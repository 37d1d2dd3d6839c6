// Tests the statistics in the user's profile: how matches change them, and how the profile page shows them.
#include "data/BallEnums.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "data/DataManager.h"
#include "data/SerializedSave.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "match_screens/CNewScorePage.h"
#include "menus/UserProfileManager.h"
#include "menus/UserProfilePage.h"
#include "modes/ScriptedMatches.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Ref.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/ScoringEnums.h"

#include <fmt/format.h>

class Profile : public ScriptedMatches {
protected:
    struct UserProfileStatistics {
        int Runs = 0, BallsFaced = 0, Out = 0, Wickets = 0, RunsConceded = 0, Bowled = 0, Played = 0, Highest = 0,
            FiveWicketHauls = 0;
        std::pair<int, int> BestBowling{0, 0}; // wickets and runs conceded
        bool operator==(const UserProfileStatistics&) const = default;
    };
    std::map<int, UserProfileStatistics> Expected; // the key is the match length in overs
    UserProfileStatistics StatisticsBeforeMatch;

    UserProfileStatistics CollectUserMatchStatistics() const {
        const auto &own = *Score->m_UserMatchData, &other = *Score->m_OpponentMatchData;
        UserProfileStatistics card{own.m_TotalScore, 0, own.m_TotalWickets, other.m_TotalWickets, other.m_TotalScore,
                                   own.m_BallsBowled};
        for (const auto& batsman : own.m_TeamData) card.BallsFaced += batsman->m_BallsFaced;
        // no-balls and wides are no batsman's runs
        for (const auto& bowler : other.m_TeamData) card.Runs -= bowler->m_NoBall + bowler->m_WideBall;
        return card;
    }
    void StoreStatisticsBeforeMatch() { StatisticsBeforeMatch = CollectUserMatchStatistics(); }
    void PlayAndAddExpectedStatistics() {
        PlayUntil([] { return S::bMatchEnded; });
        const UserProfileStatistics card = CollectUserMatchStatistics();
        auto& all = Expected[UserProfileData::MatchOversRoundedToStandard()];
        for (const auto figure :
             {&UserProfileStatistics::Runs, &UserProfileStatistics::BallsFaced, &UserProfileStatistics::Out,
              &UserProfileStatistics::Wickets, &UserProfileStatistics::RunsConceded, &UserProfileStatistics::Bowled})
            all.*figure += card.*figure - StatisticsBeforeMatch.*figure;
        ++all.Played;
        all.Highest = std::max(all.Highest, card.Runs - StatisticsBeforeMatch.Runs);
        const int wickets = card.Wickets - StatisticsBeforeMatch.Wickets,
                  given = card.RunsConceded - StatisticsBeforeMatch.RunsConceded;
        all.FiveWicketHauls += wickets >= 5;
        if (wickets > all.BestBowling.first || (wickets == all.BestBowling.first && given < all.BestBowling.second))
            all.BestBowling = {wickets, given};
    }
    void FinishMatchAndExpectStatistics(const char* after) {
        PlayUntil([this] { return Shown(Page::RESULT_PAGE) || (Matches && Matches->FinishedMatches > 0); });
        for (const auto& [overs, expected] : Expected) {
            const auto kept = Game->m_UserProfileManager->GetOverBasedProfileData(overs);
            UserProfileStatistics told{kept->TotalRuns,    kept->TotalBallsFaced, kept->TotalTimesGotOut,
                                       kept->TotalWickets, kept->RunsConsumed,    kept->TotalBallsDelivered,
                                       kept->TotalMatches, kept->HighestScore,    kept->FivePlusWickets};
            std::sscanf(kept->BestBowling.c_str(), "%d-%d", &told.BestBowling.first, &told.BestBowling.second);
            const auto text = [](const UserProfileStatistics& all) {
                return fmt::format("{} played; {} off {}, out {}, highest {}; {} for {} in {}, best {}-{}, {} hauls", all.Played,
                                   all.Runs, all.BallsFaced, all.Out, all.Highest, all.Wickets, all.RunsConceded, all.Bowled,
                                   all.BestBowling.first, all.BestBowling.second, all.FiveWicketHauls);
            };
            EXPECT_EQ(text(told), text(expected)) << overs << " overs, after " << after;
        }
    }
};

TEST_F(Profile, AgreesWithTheMatchesThatHePlayedHimself) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = 2 * S::m_ballsPerOver;
    Game->TossPlayerSelectedBattingCallback();
    StoreStatisticsBeforeMatch();
    PlayUntil([this] { return Score->GetTotalBalls() == 8 && Shown(Page::BATTING_CONTROL_PAGE) && !HasPlayedStroke; });
    const int experience = Preferences::Get("TotalMatchXp", 0);
    Game->SetupMatchExit();
    CarryOutSteps("wait \"QUICK MATCH\"\npause 1\ntap \"QUICK MATCH\"\nwait \"GO ON\"\ntap \"GO ON\"\nwait Strokes");
    EXPECT_EQ(Preferences::Get("TotalMatchXp", 0), experience);
    PlayAndAddExpectedStatistics();
    Score->m_UserMatchData->m_TotalScore = Score->m_OpponentMatchData->m_TotalScore;
    FinishMatchAndExpectStatistics("a match that was left, and tied");
    std::shared_ptr<CMatchData> saved;
    SerializedSave::Load(S::GetMatchFileName(), saved);
    EXPECT_EQ(saved->m_OwnPart.Experience, 0) << "it would be given twice";

    CarryOutSteps("wait \"NEXT\"\ntap \"NEXT\"\nwait \"MATCH TIED\"\ntap \"YES\"");
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    FinishMatchAndExpectStatistics("its super over");
    PlayToTheEnd();

    AdvanceTime(1);
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = 5 * S::m_ballsPerOver;
    Game->TossPlayerSelectedBattingCallback();
    for (const auto control : {Page::BATTING_CONTROL_PAGE, Page::BOWLING_CONTROL_PAGE}) {
        PlayUntil([=] { return static_cast<bool>(Shown(control)); });
        CarryOutSteps(
            "pause 1\ntap Pause\nwait \"SIMULATE\"\npause 0.5\ntap \"SIMULATE\"\nwait Innings/Pay\npause 0.5\ntap Innings/Pay\n"
            "wait \"SKIP\"\ntap \"SKIP\"\nwait \"GO ON\"\ntap \"GO ON\"");
    }
    Expected[5];
    FinishMatchAndExpectStatistics("a match that was left to the computer");
    PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
    AdvanceTime(1);

    LoadMatchList(*Load<std::string>("ScriptedMatches/Trial"));
    ScriptedMatches::Begin("chase");
    StoreStatisticsBeforeMatch(); // the scripted match begins with runs that other players have made
    EXPECT_GT(StatisticsBeforeMatch.Runs, 0);
    CarryOutSteps("tap \"PLAY\"");
    PlayAndAddExpectedStatistics();
    FinishMatchAndExpectStatistics("a match that others began");
}
TEST_F(Profile, CountsBallsAndHaulsAsCricketDoes) {
    using enum CGameSettings_EBallType;
    using enum CGameSettings_EWicketType;
    Game->CurrentGameMode = CGameFSM_EGameMode::QuickMatch;
    S::MaxBallToLoopAGame = 10 * S::m_ballsPerOver;
    const auto book = [this](bool bats, CGameSettings_EBallType type, int runs, CGameSettings_EWicketType wicket = NOT_OUT) {
        CBallDataVO ball;
        ball.m_BallType = type;
        ball.m_RunsScored = static_cast<int16_t>(runs);
        ball.m_Wicket = wicket;
        S::IsPlayerBatting = bats;
        Score->SetUserProfileDataOnBallOutcome(ball);
        return Game->m_UserProfileManager->GetOverBasedProfileData(10);
    };
    for (const auto& [type, faced, bowled, given] :
         {std::tuple(NORMAL_BALL, 1, 1, 0), {NO_BALL, 2, 1, 1}, {WIDE_BALL, 2, 1, 2}, {DEAD_BALL, 2, 1, 2}}) {
        EXPECT_EQ(book(true, type, 0)->TotalBallsFaced, faced) << NameOf(type);
        const auto record = book(false, type, 0);
        EXPECT_EQ(record->TotalBallsDelivered, bowled) << NameOf(type);
        EXPECT_EQ(record->RunsConsumed, given) << NameOf(type);
    }
    CBallDataVO rope; // a four where first no boundary was expected, and then a six
    rope.m_RunsScored = 0;
    S::IsPlayerBatting = true;
    for (const auto expected : {QB::BOUNDARY_RUN_TYPE::NONE, QB::BOUNDARY_RUN_TYPE::SIX}) {
        rope.m_BoundaryRunType = expected;
        rope.m_CurrentBallBoundryType = CBallDataVO::eBallBoundryType::four;
        Score->SetUserProfileDataOnBallOutcome(rope);
    }
    const auto struck = Game->m_UserProfileManager->GetOverBasedProfileData(10);
    EXPECT_EQ(std::pair(struck->FoursCount, struck->SixCount), std::pair(2, 0));
    book(true, NORMAL_BALL, 3, RUNOUT);
    EXPECT_FLOAT_EQ(book(true, NORMAL_BALL, 0, BOWLED)->BattingAverage, 1.5f);
    for (const auto& [wickets, hauls] : {std::pair(7, 1), {4, 1}, {5, 2}}) {
        CMatchData::UserMatchTotals().Restore(); // as at the beginning of a new match
        for (int i = 0; i < wickets; ++i) book(false, NORMAL_BALL, 1, BOWLED);
        EXPECT_EQ(Game->m_UserProfileManager->GetOverBasedProfileData(10)->FivePlusWickets, hauls);
    }
    Score->AddReviewedWicketsToProfile(-1); // the last wicket is taken back after a review
    const auto record = Game->m_UserProfileManager->GetOverBasedProfileData(10);
    EXPECT_EQ(std::pair(record->FivePlusWickets, record->TotalWickets), std::pair(1, 15));
    EXPECT_FLOAT_EQ(record->BowlingAverage, 18 / 15.0f);
}
TEST_F(Profile, ARunOutIsNoPartOfTheBestBowling) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = 2 * S::m_ballsPerOver;
    S::IsPlayerBatting = false;
    for (const auto wicket : {CGameSettings_EWicketType::BOWLED, CGameSettings_EWicketType::RUNOUT}) {
        CBallDataVO ball;
        ball.m_RunsScored = 1;
        ball.m_Wicket = wicket;
        Score->SetUserProfileDataOnBallOutcome(ball);
    }
    Score->m_UserMatchData->m_TeamData.front()->m_WicketsGained = 1;
    CNewScorePage::SetInningsBasedUserProfileData();
    EXPECT_EQ(Game->m_UserProfileManager->GetOverBasedProfileData(2)->BestBowling, "1-2");

    // on one of the two devices of an online match, `m_UserMatchData` is the opponent's side
    Game->CurrentGameMode = CGameFSM::EGameMode::Multiplayer;
    S::isUserPlayerOfMultiplayer = false;
    std::swap(Score->m_UserMatchData, Score->m_OpponentMatchData);
    Score->m_UserMatchData->m_TeamData.front()->m_WicketsGained = 2;
    CNewScorePage::SetInningsBasedUserProfileData();
    EXPECT_EQ(Game->m_UserProfileManager->GetOverBasedProfileData(2)->BestBowling, "1-2") << "of the opponent's bowlers";
}
TEST_F(Profile, TellsOfTheMatchJustPlayed) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = 2 * S::m_ballsPerOver;
    Game->TossPlayerSelectedBattingCallback();
    PlayToTheEnd();
    const int runs = Score->m_UserMatchData->m_TotalScore - Score->m_UserMatchData->m_TotalExtras,
              wickets = Score->m_OpponentMatchData->m_TotalWickets;
    const auto record = Game->m_UserProfileManager->GetOverBasedProfileData(2);
    ASSERT_TRUE(record);
    EXPECT_EQ(record->TotalMatches, 1);
    CarryOutSteps("pause 1\ntap Header/Profile\nwait \"YOUR PROFILE\"\npause 0.3");
    const auto page = Shown(Page::USER_PROFILE_PAGE).As<UserProfilePage>();
    const auto text = [&](const char* name) { return page->m_PerformmanceTemplateList.at(0)->Find(name)->Get<Label>()->Text; };
    EXPECT_EQ(text("Overs"), "2");
    EXPECT_EQ(text("Matches"), "1");
    EXPECT_EQ(text("Content/Team"), OwnTeamName());
    EXPECT_EQ(text("Content/Runs"), runs ? std::to_string(runs) : "-");
    EXPECT_EQ(text("Content/Wickets"), wickets ? std::to_string(wickets) : "-");
}
TEST_F(Profile, CountsEveryMatchWithThoseOfItsLength) {
    const auto counted = [](CGameFSM_EGameMode mode, int overs) {
        CGameFSM::S_FSM->CurrentGameMode = mode;
        S::MaxBallToLoopAGame = static_cast<int16_t>(overs * S::m_ballsPerOver);
        return UserProfileData::MatchOversRoundedToStandard();
    };
    using enum CGameFSM_EGameMode;
    EXPECT_EQ(counted(FlashbackSuperOver, 1), 2);
    EXPECT_EQ(counted(QuickMatch, 5), 5);
    EXPECT_EQ(counted(CareerModeCompleteMatch, 8), 10);
    EXPECT_EQ(counted(QuickMatch, 50), 50);
    EXPECT_EQ(counted(TestMatch, 10), 90) << "ten overs a day";
}
TEST_F(Profile, BeginsWithTheMatchesHePlaysMost) {
    const auto profiles = Game->m_UserProfileManager;
    for (const auto [overs, matches] : {std::pair(5, 3), {10, 3}, {50, 7}, {90, 3}}) {
        const auto record = profiles->GetOverBasedProfileData(overs);
        record->TotalMatches = matches;
        record->FiftyCount = overs == 50;
        if (overs == 50) record->mostPlayedTeams = {{41001, 4}, {40009, 3}};
        profiles->SetOverBasedProfileData(record, overs);
        profiles->SaveUserProfileData();
    }
    CarryOutSteps("tap Header/Profile\nwait \"YOUR PROFILE\"\npause 0.3\nexpect Cards \"SALTMARSH HERONS\"");
    const auto page = Shown(Page::USER_PROFILE_PAGE).As<UserProfilePage>();
    EXPECT_EQ(std::tuple(page->Rank_1, page->Rank_2, page->Rank_3), std::tuple(50, 5, 10));
    CarryOutSteps("tap \"ALL FIGURES\"\nexpect Rows \"1,0\"\ntap \"SUMMARY\"\ntap \"ALL FIGURES\"\ntap \"SUMMARY\"");
    EXPECT_EQ(page->m_PerformmanceTemplateList.size(), 3u);
}
