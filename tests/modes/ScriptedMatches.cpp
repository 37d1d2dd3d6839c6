#include "modes/ScriptedMatches.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingPrecisionMeter.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/DataManager.h"
#include "devtools/BareMatch.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "modes/ChallengeInstructionPage.h"
#include "modes/ChaptersConfig.h"
#include "modes/CheckCondition.h"
#include "platform/accounts/ContentDateResolver.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/storage/Storage.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "tournaments/TournamentEnums.h"

#include <filesystem>

namespace fs = std::filesystem;
using Status = CWorldTourTeam_EMatchStatus;
using Phase = CInGameState_StateEvents;

std::vector<std::pair<std::string, std::string>> ScriptedMatches::LoadAllMatchLists(DateTime dayForRelativeDates) {
    std::vector<std::pair<std::string, std::string>> lists;
    for (const auto& entry : fs::recursive_directory_iterator(Assets::AssetFolder())) {
        if (entry.path().extension() != ".json") continue;
        const std::string text = Assets::ReadFile(entry.path().string()).value_or("");
        if (text.find("\"MatchId\"") != text.npos && text.find("\"TotalOvers\"") != text.npos)
            lists.emplace_back(entry.path().stem().string(), ContentDateResolver::ExpandRepeatedDates(dayForRelativeDates, text));
    }
    return lists;
}
void ScriptedMatches::LoadMatchList(const std::string& text, CGameFSM_EGameMode mode) {
    Log::IsEnabled = true;
    S::m_userPlayedTutorial = true;
    Game->CurrentGameMode = mode;
    ASSERT_TRUE(DataManager::Instance()->LoadTeamDataAndPlayerDataForGameModeService(mode));
    Game->SetAllPlayerAndTeamData();
    if (!Matches) {
        const auto object = SceneObject::Create("Series");
        object->KeepAcrossScenes();
        Matches = object->Add<Series>();
        Matches->m_GameMode = mode;
        Matches->m_InstructionPageId = Page::CAREERMODE_INSTRUCTION_PAGE;
        Matches->m_StateToTransitOnBasedOnFailCount = {{1, Phase::ResultState}};
        Matches->m_ProgressKey = "TrialProgress";
    }
    Matches->InitializeMatchData(text, "the list");
}
void ScriptedMatches::Begin(const std::string& matchId) {
    Matches->SetUpSelectedMatch(matchId);
    if (Matches->m_CurrentMatchType == MatchType::CompleteMatch) { // a complete match begins with its toss
        ASSERT_TRUE(WaitUntil([] { return Shown(Page::TossResult_PAGE) && BareMatch::IsReadyForToss(); }, 90));
        AdvanceTime(3);
        const bool bats = Random::Shared().Between(0, 2) == 1;
        return bats ? Game->TossPlayerSelectedBattingCallback() : Game->TossPlayerSelectedBowlingCallback();
    }
    ASSERT_TRUE(S::ResumeMatch) << "it does not begin";
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::CAREERMODE_INSTRUCTION_PAGE)); }, 60));
    EXPECT_FALSE(GameplayManager::CanPause()) << "who looks elsewhere would not find his task";
}
void ScriptedMatches::DecideWithNextBall(LiveOpsChallengeManager& series, bool isWon) {
    class Verdict : public CheckCondition {
    public:
        bool IsWon = false;
        void OnBallResetDone() override { EndMatch(IsWon, S::IsPlayerBatting); }
        std::string GetGoalText() const override { return ""; }
    };
    if (auto& goals = series.m_SkillMatchConfig->m_CheckSkillMatchConditionList; !goals.empty()) {
        const auto verdict = std::make_shared<Verdict>();
        verdict->IsWon = isWon;
        series.m_SkillMatchConfig->SetCallback(*verdict);
        goals = {verdict};
    } else if (isWon == S::IsPlayerBatting)
        Score->BattingSide()->m_TotalScore = static_cast<int16_t>(Score->GetTargetScore() + 1);
    else
        Score->BowlingSide()->m_BallsBowled = static_cast<int16_t>(S::MaxBallToLoopAGame - 1);
}
Status ScriptedMatches::PlayToResult(const std::string& matchId) {
    const int ends = Matches->FinishedMatches;
    Begin(matchId);
    PlayUntil([&] { return Matches->FinishedMatches > ends; });
    return Matches->m_MatchStatus;
}

TEST_F(ScriptedMatches, BeginWhereTheRecordSays) {
    LoadMatchList(*Load<std::string>("ScriptedMatches/Trial"));
    Begin("chase");
    EXPECT_EQ(Score->GetTotalScore(), 45);
    EXPECT_EQ(Score->GetTotalWickets(), 2);
    EXPECT_EQ(Score->GetTotalBalls(), 30);
    EXPECT_EQ(Score->GetTargetScore(), 61);
    EXPECT_EQ(Score->m_UserMatchData->m_CurrentStrikerId, 1003);
    EXPECT_EQ(Score->m_UserMatchData->m_CurrentNonStrikerId, 1004);
    EXPECT_EQ(Score->m_OpponentMatchData->m_CurrentBowlerId, 3009);
    AdvanceTime(0.1f);
    EXPECT_EQ(Time::Scale(), 0) << "the match does not wait";
    CarryOutSteps("expect \"WIN THE MATCH.\"\nexpect \"45/2\"\nexpect \"(9)\"\ntap \"PLAY\"\nwait Strokes");
    EXPECT_EQ(Time::Scale(), 1);
    // The match list names another bowler for the next over.
    PlayUntil([this] { return Score->GetTotalBalls() >= 36 && Shown(Page::BATTING_CONTROL_PAGE); });
    EXPECT_EQ(Score->m_OpponentMatchData->m_CurrentBowlerId, 3011);
}

TEST_F(ScriptedMatches, GoOnWithTheBowlerWhoseTurnItIs) {
    LoadMatchList(*Load<std::string>("ScriptedMatches/Trial"));
    Begin("chase"); // starts after five overs, with three bowlers who take turns
    CMatchData saved = *CGameModuleHandler::Instance()->m_matchdata;
    saved.m_OpponentMatchData = std::make_shared<CMatchDataVO>(*saved.m_OpponentMatchData);
    const auto last = std::make_shared<CBallDataVO>();
    saved.m_BallDataVO = std::make_shared<std::vector<std::shared_ptr<CBallDataVO>>>(1, last);
    struct Case {
        int Balls;
        S::EBallType Last;
        bool IsNextBowlerChosen;
        int Turn;
    };
    using enum S::EBallType;
    for (const auto& moment :
         {Case{38, NORMAL_BALL, false, 1}, Case{42, NORMAL_BALL, false, 1} /* the next bowler has not been chosen */,
          Case{42, NORMAL_BALL, true, 2}, Case{42, WIDE_BALL, false, 2}}) {
        saved.m_OpponentMatchData->m_BallsBowled = static_cast<int16_t>(moment.Balls);
        saved.m_OpponentMatchData->isNextBowlerSelected = moment.IsNextBowlerChosen;
        last->m_BallType = moment.Last;
        Matches->RestoreScriptedMatch(saved);
        EXPECT_EQ(Matches->m_SkillMatchAiBowlerIndex, moment.Turn)
            << moment.Balls << NameOf(moment.Last) << moment.IsNextBowlerChosen;
    }
}

TEST_F(ScriptedMatches, AskWhoBowlsAlsoIfTheyWereLeftBetweenTwoOvers) {
    LoadMatchList(*Load<std::string>("ScriptedMatches/Trial"));
    Begin("defend");
    const auto saved = std::make_shared<CMatchData>(*CGameModuleHandler::Instance()->m_matchdata);
    const auto side = saved->m_UserMatchData = std::make_shared<CMatchDataVO>(*Score->m_UserMatchData);
    const auto last = std::make_shared<CBallDataVO>();
    saved->m_BallDataVO = std::make_shared<std::vector<std::shared_ptr<CBallDataVO>>>(1, last);
    Score->ResumeMatch(saved);
    EXPECT_FALSE(Score->m_MustUserChooseBowler) << "the script has named the first one";
    side->m_BallsBowled = static_cast<int16_t>(side->m_BallsBowled + 6);
    last->m_BowlerId = side->m_CurrentBowlerId;
    Score->ResumeMatch(saved);
    EXPECT_TRUE(Score->m_MustUserChooseBowler) << "he would bowl on";
}

// Quick matches of five overs have a power play in the first two. This match has one in the second over only.
TEST_F(ScriptedMatches, SayWhenTheirPowerPlayIs) {
    LoadMatchList(R"([{"MatchId": "late", "UserTeamId": 40009, "OpponentTeamId": 40011, "Inning": "FirstInning_UserBatting",
                       "TotalOvers": 5, "UserStrikerOrder": 1, "UserNonStrikerOrder": 2, "OpponentBowlingOrder": "10,11",
                       "FieldingPresetList": "S,A"}])");
    Begin("late");
    EXPECT_FALSE(Shown(Page::CAREERMODE_INSTRUCTION_PAGE).As<ChallengeInstructionPage>()->m_PowerPlayObject->IsActive());
    CarryOutSteps("tap \"PLAY\"\nwait Strokes\ngone \"POWER PLAY\"");
    Score->BowlingSide()->m_BallsBowled = 5;
    PlayUntil([this] { return Score->GetTotalBalls() == 6 && Shown(Page::BATTING_CONTROL_PAGE); });
    CarryOutSteps("wait \"POWER PLAY\"");
}

TEST_F(ScriptedMatches, EndInAVerdictAndLeadToTheMenu) {
    LoadMatchList(*Load<std::string>("ScriptedMatches/Trial"));
    Matches->m_StateToTransitOnComplete = Phase::ResultState;
    for (const char* match : {"set", "defend"}) {
        SCOPED_TRACE(match);
        const Status verdict = PlayToResult(match);
        EXPECT_TRUE(verdict == Status::WIN || verdict == Status::LOSE);
        if (verdict == Status::WIN) CGameModuleHandler::Instance()->InGameChangeStateTo(Phase::ResultState);
        PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
        AdvanceTime(1);
    }
}

TEST_F(ScriptedMatches, AreWonWithLevelScoresByWhoeverBowls) {
    LoadMatchList(*Load<std::string>("CareerMode/Matches"));
    for (const bool bats : {false, true}) {
        SCOPED_TRACE(bats);
        const auto match = std::ranges::find_if(Matches->m_ListOfSkillMatches, [&](const auto& one) {
            return one->DoesStartInSecondInnings() && one->IsUserBatting() == bats;
        });
        ASSERT_NE(match, Matches->m_ListOfSkillMatches.end());
        const int ends = Matches->FinishedMatches;
        Begin((*match)->MatchId);
        ASSERT_FALSE(Matches->m_HasCustomGoal);
        PlayUntil(IsBallDue);
        Score->BattingSide()->m_TotalScore = static_cast<int16_t>(Score->GetTargetScore());
        EndInningsByRunOut();
        PlayUntil([&] { return Matches->FinishedMatches > ends; });
        EXPECT_EQ(Matches->m_MatchStatus, bats ? Status::DRAW : Status::WIN);
        CGameModuleHandler::Instance()->InGameChangeStateTo(Phase::ResultState);
        PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
        AdvanceTime(1);
    }
}

TEST_F(ScriptedMatches, HaveACardThatAddsUpWhereTheRecordHasNone) {
    LoadMatchList(*Load<std::string>("CareerMode/Matches"));
    ASSERT_FALSE(Matches->m_ListOfSkillMatches.empty());
    for (const auto& match : Matches->m_ListOfSkillMatches) {
        SCOPED_TRACE(match->MatchTitle);
        ASSERT_TRUE(match->UserBattingScore.empty()) << "this test says nothing any more";
        const auto start = Matches->m_SkillMatchConfig->CreateAndGetMatchScenarioData(match, {}, {});
        const auto user = start->m_UserMatchData, opponent = start->m_OpponentMatchData;
        for (const auto& [batting, bowling] : {std::pair(user, opponent), {opponent, user}}) {
            int runs = 0, faced = 0, out = 0, given = 0, bowled = 0, taken = 0, boundaries = 0;
            for (const auto& player : batting->m_TeamData) {
                runs += player->m_RunsScored;
                faced += player->m_BallsFaced;
                out += player->m_WicketType != CGameSettings_EWicketType::NOT_OUT;
                boundaries += player->m_Fours + player->m_Sixes;
                EXPECT_FALSE(player->m_bStillToBat && player->m_BallsFaced > 0);
            }
            for (const auto& player : bowling->m_TeamData) {
                given += player->m_RunsGiven;
                bowled += player->m_BallsBowled;
                taken += player->m_WicketsGained;
                EXPECT_LE(player->m_BallsBowled, match->TotalOvers > 5 ? 12 : 6);
            }
            EXPECT_EQ(runs, batting->m_TotalScore);
            EXPECT_EQ(given, batting->m_TotalScore);
            EXPECT_EQ(faced, bowling->m_BallsBowled);
            EXPECT_EQ(bowled, bowling->m_BallsBowled);
            EXPECT_EQ(out, batting->m_TotalWickets);
            EXPECT_EQ(taken, batting->m_TotalWickets);
            EXPECT_EQ(boundaries > 0, batting->m_TotalScore > 0);
            if (const auto next = bowling->GetPlayerByID(bowling->m_CurrentBowlerId)) EXPECT_EQ(next->m_BallsBowled, 0);
        }
    }
}

// After the match was saved, the user has replaced a player of the team. The resumed match must still have this player.
TEST_F(ScriptedMatches, GoOnWithTheirOwnSides) {
    LoadMatchList(*Load<std::string>("ScriptedMatches/Trial"));
    Begin("chase");
    const auto& user = *Score->m_UserMatchData;
    const auto cards = S::DefaultCards(user.m_TeamId);
    for (auto& card : *cards) card.m_IsInPlaying11 = card.m_PlayerId != user.m_CurrentStrikerId;
    S::m_CurrentTeamIdMode = S::TeamIdMode::QuickMatch;
    S::SetPlayerCardsOnServer(user.m_TeamId, cards);
    const CMatchData saved = *CGameModuleHandler::Instance()->m_matchdata;
    SetCurrentMode(Matches->m_GameMode); // as whenever a match goes on
    Matches->RestoreScriptedMatch(saved);
    const auto start = Matches->m_SkillMatchConfig->m_MatchData; // the score from which the match's goals are counted
    EXPECT_TRUE(start->m_UserMatchData->GetPlayerByID(user.m_CurrentStrikerId));
}

// In modes with a result page of their own, such as the academy, the user can repeat a match from its start.
TEST_F(ScriptedMatches, AreTriedAgainFromTheirStart) {
    LoadMatchList(*Load<std::string>("ScriptedMatches/Trial"));
    Matches->m_GameMode = CGameFSM_EGameMode::ZRTAcademy;
    Matches->m_StateToTransitOnBasedOnFailCount.clear();
    PlayToResult("set");
    for (int i = 0; i < 2; ++i) {
        Matches->Retry();
        ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::CAREERMODE_INSTRUCTION_PAGE)); }, 60));
        EXPECT_EQ(Score->GetTotalScore(), 38);
        EXPECT_EQ(Matches->GetCustomGoalText(), "Score 8 runs from 6 balls");
        const auto match = std::exchange(CGameModuleHandler::Instance()->m_matchdata, nullptr);
        EXPECT_EQ(Matches->GetCustomGoalText(), "") << "it is being left";
        CGameModuleHandler::Instance()->m_matchdata = match;
        const int ends = Matches->FinishedMatches;
        PlayUntil([&] { return Matches->FinishedMatches > ends; });
    }
    Matches->Exit();
    ASSERT_TRUE(WaitUntil([] { return !CSceneLoadingHandler::Instance()->IsLeavingMatch(); }, 60));
    EXPECT_FALSE(Matches->m_HasCustomGoal);
}

TEST_F(ScriptedMatches, CostAndBringWhatTheirRecordSays) {
    LoadMatchList(
        R"([{"MatchId": "coins", "MatchType": 1, "UserTeamId": 1, "OpponentTeamId": 2, "TotalOvers": 5, "PowerPlayOvers": 1,
                  "SoftCurrencyBet": 50, "SoftCurrencyReward": 70},
                 {"MatchId": "free", "MatchType": 1, "UserTeamId": 1, "OpponentTeamId": 2, "TotalOvers": 5, "PowerPlayOvers": 1},
                 {"MatchId": "cash", "MatchType": 1, "UserTeamId": 1, "OpponentTeamId": 2, "TotalOvers": 5, "PowerPlayOvers": 1,
                  "SoftCurrencyBet": 50, "CashCurrencyBet": 1000000}])");
    const int coins = S::GetUserCurrency();
    ASSERT_GE(coins, 50);
    EXPECT_FALSE(Matches->DeductBetAmountForSelectedMatchEntry("cash"));
    EXPECT_TRUE(Matches->DeductBetAmountForSelectedMatchEntry("free"));
    AdvanceTime(1);
    EXPECT_EQ(S::GetUserCurrency(), coins);
    EXPECT_TRUE(Matches->DeductBetAmountForSelectedMatchEntry("coins"));
    AdvanceTime(1);
    EXPECT_EQ(S::GetUserCurrency(), coins - 50);
    Matches->AddRewardAmountOnSelectedMatchComplete("coins");
    AdvanceTime(1);
    EXPECT_EQ(S::GetUserCurrency(), coins + 20);
}
// A whole match has no save before its first ball, so the record of its fee is kept until then.
TEST_F(ScriptedMatches, StayPaidUntilTheirFirstBall) {
    LoadMatchList(R"([{"MatchId": "whole", "MatchType": 1, "UserTeamId": 40009, "OpponentTeamId": 40011, "TotalOvers": 5,
                       "PowerPlayOvers": 1, "SoftCurrencyBet": 50}])");
    Matches->DeductBetAmountForSelectedMatchEntry("whole");
    AdvanceTime(1);
    Begin("whole");
    EXPECT_TRUE(Matches->IsEntryFeePaid("whole"));
    PlayUntil([this] { return Score->GetTotalBalls() > 0 && IsBallDue(); });
    EXPECT_FALSE(Matches->IsEntryFeePaid("whole"));
}
TEST_F(ScriptedMatches, LeadOnByTheCountOfFailures) {
    LoadMatchList(*Load<std::string>("ScriptedMatches/Trial"));
    Begin("chase");
    Matches->m_StateToTransitOnBasedOnFailCount = {{1, Phase::Idle}, {2, Phase::None}};
    for (const Phase next : {Phase::Idle, Phase::None, Phase::Idle}) {
        Matches->OnChallengeFail();
        EXPECT_TRUE(IsInPhase(next));
    }
    Matches->m_ModeProgressData = {{"won", true, false}};
    Matches->m_CurrentMatchId = "won";
    for (const Status status : {Status::LOSE, Status::WIN, Status::LOSE}) Matches->OnMatchEnd(status);
    EXPECT_TRUE(Matches->GetProgressData().at(0).m_Completed) << "another try took it away";
}

TEST_F(ScriptedMatches, LoseNoBallThatWasCancelled) {
    LoadMatchList(*Load<std::string>("ScriptedMatches/Trial"));
    Begin("defend");
    const int balls = Score->GetTotalBalls() + 1;
    PlayUntil([&] { return Score->GetTotalBalls() == balls && IsBallDue(); });
    const std::string goal = Matches->GetCustomGoalText();
    CBowlingPrecisionMeter::OnPrecisionPointerStop(0, BowlingPrecisionRegion::Cancel);
    ASSERT_TRUE(WaitUntil([] { return !IsBallDue(); }, 20) && WaitUntil(IsBallDue, 20));
    EXPECT_EQ(Score->GetTotalBalls(), balls);
    EXPECT_EQ(Matches->GetCustomGoalText(), goal);
}

// Measures how often the goal of a match is reached: MEASURE=file/match [TRIES=10] build/tests
// --gtest_filter=ScriptedMatches.Measure. If the match's id is a date, its position in the file is used:
// MEASURE=MatchOfTheDayMatchData/3. A good match is won in 15 to 55 percent of the tries. With HAND="Gap Varied 0.06" a simulated
// person (match/SimulatedPlayer.h) plays instead of the AI.
TEST_F(ScriptedMatches, Measure) {
    const char* wanted = std::getenv("MEASURE");
    if (!wanted) GTEST_SKIP() << "for the authors of matches";
    const std::string name = wanted;
    const auto slash = name.find('/');
    ASSERT_NE(slash, name.npos) << "MEASURE=Trial/chase";
    std::string text;
    // a fixed date, because the order of some lists depends on the day
    const auto day = DateTime::Parse("22-12-2026", "dd-MM-yyyy");
    for (const auto& [file, list] : LoadAllMatchLists(*day))
        if (file == name.substr(0, slash)) text = list;
    ASSERT_FALSE(text.empty()) << "there is no such list";
    LoadMatchList(text);
    std::string match = name.substr(slash + 1);
    if (const size_t place = std::strtoul(match.c_str(), nullptr, 10); place > 0 && place <= Matches->m_ListOfSkillMatches.size())
        match = Matches->m_ListOfSkillMatches[place - 1]->MatchId;
    SimulatedUser = SimulatedPlayer::FromEnvironment();
    AIControl::PlaysBothSides = !SimulatedUser;
    if (SimulatedUser) S::SetShouldAssistGame(false);
    // prevents questions in the menu between the matches
    Preferences::Set("MenuLastAsked", DateTime::Utc().Format("dd-MM-yyyy HH:mm:ss"));
    const int tries = std::getenv("TRIES") ? std::atoi(std::getenv("TRIES")) : 10;
    int won = 0;
    for (int i = 0; i < tries; ++i) {
        const Status verdict = PlayToResult(match);
        won += verdict == Status::WIN;
        std::cout << name << ": " << NameOf(verdict) << ", " << Score->m_UserMatchData->m_TotalScore << "-"
                  << Score->m_UserMatchData->m_TotalWickets << " against " << Score->m_OpponentMatchData->m_TotalScore << "-"
                  << Score->m_OpponentMatchData->m_TotalWickets << std::endl;
        if (verdict == Status::WIN) CGameModuleHandler::Instance()->InGameChangeStateTo(Phase::ResultState);
        PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
        AdvanceTime(1);
    }
    std::cout << name << ": the goal was reached " << won << " times of " << tries << std::endl;
}
