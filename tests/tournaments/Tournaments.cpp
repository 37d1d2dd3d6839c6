// Tournaments from the first match to the victory in the final, or to the defeat that ends them.
#include "tournaments/Tournaments.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/CGameSettings_Tournaments.h"
#include "data/DataManager.h"
#include "data/QWTeamData.h"
#include "economy/Catalog.h"
#include "economy/Inventory.h"
#include "economy/ZRTCurrency.h"
#include "flow/teamstats.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "modes/ChaptersConfig.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "scoring/AutoPlaySim.h"
#include "scoring/Scores.h"
#include "services/CRemoteConfigItems.h"
#include "services/PlatformServices.h"
#include "tournaments/CTournamentTeamData.h"
#include "tournaments/CTournamentTeamSelection.h"
#include "tournaments/CToursData.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/CupPlan.h"
#include "tournaments/IslandCup.h"
#include "tournaments/TournamentEnums.h"

using Status = CWorldTourTeam_EMatchStatus;

class Cup : public Scores {
protected:
    const CupPlan* Plan = nullptr;
    void SetUp() override {
        Scores::SetUp();
        AddIslandCup();
        SceneObject::Create("Data")->Add<DataManager>();
        ServiceSlot<Backend>() = nullptr;
        const auto services = SceneObject::Create("Services");
        services->Add<Catalog>();
        services->Add<Inventory>();
        services->Add<ZRTCurrency>();
        services->Add<PlatformServices>();
        AdvanceFrames(1);
        PlatformServices::Instance()->LoginWithAuthService([](bool) {});
        ASSERT_TRUE(WaitUntil([] { return PlatformServices::Instance()->IsUserDataLoaded(); }, 5));
    }
    std::vector<std::shared_ptr<CFixtures>> Stages() { return Tournaments::Stages(*Machine, *Plan); }
    Tournaments::Match NextUserMatch() { return Tournaments::NextMatch(Stages(), S::UserTeamID()); }
};
TEST_F(Cup, TheSidesAreKnownAndMeetOnceAndThereIsAPrize) {
    const auto tours = Load<CToursData>("CQWData/ToursData");
    ASSERT_TRUE(tours);
    CRemoteConfigItems::InitializeRemoteItems(*Load<std::string>("catalogue/RemoteItemsData"));
    DataManager::Instance()->playerAndTeamDataInfo = *Load<std::string>("catalogue/CQW_PlayerAndTeamDataInfo");
    for (const auto* cup : Tournaments::AllCups()) {
        const auto tour = std::ranges::find(tours->m_lstOfTours, cup->TourId, [](const auto& each) { return each->m_iID; });
        ASSERT_NE(tour, tours->m_lstOfTours.end()) << cup->Key;
        std::map<int, int> played;
        std::set<std::set<int>> pairs;
        for (const auto& match : (*tour)->GetSeasonByID(1)->m_lstOfFixtures.front()->m_lstOfTeam) {
            ++played[match->m_team1ID];
            ++played[match->m_team2ID];
            EXPECT_TRUE(pairs.insert({match->m_team1ID, match->m_team2ID}).second) << cup->Key;
            EXPECT_TRUE(std::ranges::any_of(cup->Groups, [&](const auto& group) {
                return std::ranges::count(group, match->m_team1ID) == 1 && std::ranges::count(group, match->m_team2ID) == 1;
            })) << cup->Key;
        }
        EXPECT_EQ(played.size(), cup->Sides.size());
        for (const int side : cup->Sides) EXPECT_EQ(played[side], cup->LeagueMatchesPerTeam) << cup->Key << " " << side;
        for (const int overs : cup->Overs) EXPECT_TRUE(Tournaments::PrizeOf(cup->Tournament, overs)) << cup->Key;
        EXPECT_NE(Tournaments::PrizeOf(cup->Tournament, cup->Overs.front()),
                  Tournaments::PrizeOf(cup->Tournament, cup->Overs.back()))
            << cup->Key;
        ASSERT_TRUE(DataManager::Instance()->LoadTeamDataAndPlayerDataForGameModeService(Mode::QPLTournament, cup->Key));
        for (const int side : cup->Sides)
            EXPECT_TRUE(DataManager::Instance()->GetTeamDataByID(side, S::TeamIdMode::DefaultMode)) << cup->Key << " " << side;
    }
}
TEST_F(Cup, CostsToItsEndWhatTheMatchesOfAWinnerCost) {
    CRemoteConfigItems::InitializeRemoteItems(*Load<std::string>("catalogue/RemoteItemsData"));
    for (const auto& [key, matches, semis] : {std::tuple("CHAMPIONS_TROPHY_2022", 5, 1),
                                              {"T20_WC_2016", 5, 1}, // one of these five matches is the quarter-final
                                              {"VORN_PREMIER_LEAGUE", 9, 1},
                                              {"ISLAND_CUP", 3, 0}}) { // the winner of the table goes straight to the final
        const auto& cup = *Tournaments::FindCupByKey(key);
        const auto fee = [&](const char* stage) { return Tournaments::MatchFeeOf(cup, stage, 2); };
        EXPECT_EQ(Tournaments::TotalFeesToWinCup(cup, 2), matches * fee("QUALIFIER") + semis * fee("SEMI") + fee("FINAL")) << key;
        EXPECT_GT(fee("QUALIFIER"), 0);
        EXPECT_GT(fee("FINAL"), fee("QUALIFIER"));
        // each match has two innings, and the computer may play half of them
        EXPECT_EQ(Tournaments::SimulatableInningsBeforePrizeLoss(*Machine, cup), matches + semis + 1) << key;
    }
    const auto &cup = *Tournaments::FindCupByKey("ISLAND_CUP"), &other = *Tournaments::FindCupByKey("WC_2019");
    const int won = Tournaments::TimesWon(cup), wonOther = Tournaments::TimesWon(other);
    // The victory in the final "one" is reported twice, as after a restart of the game. It must count once.
    for (const char* final : {"one", "one", "two"}) Tournaments::CountCupWin(cup, final);
    EXPECT_EQ(Tournaments::TimesWon(cup), won + 2);
    EXPECT_EQ(Tournaments::TimesWon(other), wonOther);
}

TEST_F(Cup, ProposesWhatCanBePaidToItsEnd) {
    CRemoteConfigItems::InitializeRemoteItems(*Load<std::string>("catalogue/RemoteItemsData"));
    const auto& cup = *Tournaments::FindCupByKey("WC_2019");
    S::m_CurrentTournamentMode = cup.Tournament;
    const auto page = SceneObject::Create("Page")->Add<CTournamentTeamSelection>();
    for (const int overs : {20, 10, 2}) {
        const int coins = Tournaments::TotalFeesToWinCup(cup, overs);
        S::DeductUserCurrency(S::GetUserCurrency() - coins);
        ASSERT_TRUE(WaitUntil([&] { return S::GetUserCurrency() == coins; }, 5));
        page->Init();
        EXPECT_EQ(page->m_Overs, overs);
    }
}

TEST_F(Cup, MistakesOfAFileAreToldWithTheirLine) {
    struct Case {
        const char *CorrectXml, *FaultyXml, *ExpectedMessage;
    };
    for (const auto& [right, wrong, told] : {
             Case{"Home=\"2\" Away=\"3\"", "Home=\"2\" Guest=\"3\"", "new.xml:4: <Item> has no field Guest"},
             Case{"Away=\"W1\"", "Away=\"W3\"", "new.xml:5: Final: nobody is \"W3\""},
             Case{"Away=\"3\"", "Away=\"5\"", "new.xml:4: Eliminator: nobody is \"5\""},
             Case{"Away=\"3\"", "Away=\"A3\"", "new.xml:4: Eliminator: nobody is \"A3\""},
             Case{" Away=\"3\"", "", "new.xml:4: Eliminator: nobody is \"\""},
             Case{"Key=\"NEW_CUP\"", "Key=\"WC_2019\"", "new.xml:1: another cup has this key, or it has none"},
             Case{"</Item> </Groups>", "</Item> <Item>40016</Item> </Groups>", "new.xml:2: a table has two sides at least"},
             Case{"40012", "40010", "new.xml:2: side 40010 is there twice"},
             Case{"2024-07-01", "2024-13-45", "new.xml:1: there is no day \"2024-13-45\""},
             Case{"Place=\"7\"", "Price=\"-5\"", "new.xml:1: a price is 0 at least"},
             Case{"Place=\"7\"", "Prize=\"GOLD_*\"", "new.xml:1: there is no prize \"GOLD_*\""},
         }) {
        std::string text = IslandCupXml;
        text.replace(text.find("ISLAND_CUP"), 10, "NEW_CUP");
        const auto place = text.find(right);
        ASSERT_NE(place, std::string::npos) << right;
        text.replace(place, std::string_view(right).size(), wrong);
        EXPECT_FALSE(Tournaments::AddCup("new.xml", text)) << told;
        EXPECT_TRUE(HasLogged(told)) << told;
    }
    EXPECT_FALSE(Tournaments::FindCupByKey("NEW_CUP"));
}

// Only the lists on the server tell which teams exist.
TEST_F(Cup, IsNotBegunWithSidesThatDoNotExist) {
    DataManager::Instance()->playerAndTeamDataInfo = *Load<std::string>("catalogue/CQW_PlayerAndTeamDataInfo");
    std::string text = IslandCupXml;
    text.replace(text.find("ISLAND_CUP"), 10, "LOST_CUP");
    text.replace(text.find("40012"), 5, "99991");
    ASSERT_TRUE(Tournaments::AddCup("lost.xml", text));
    Log::IsEnabled = false; // the released game turns its log off
    for (const auto& [cup, canBegin] : {std::pair("ISLAND_CUP", true), {"LOST_CUP", false}})
        EXPECT_EQ(DataManager::Instance()->LoadTeamDataAndPlayerDataForGameModeService(Mode::QPLTournament, cup), canBegin);
    Log::IsEnabled = true;
    EXPECT_TRUE(HasLogged("lost.xml: there is no side 99991"));
}

// Plays whole tournaments. The matches of the user's team are simulated, too, with the result that the test wants.
class SimulatedCupTest : public Cup {
protected:
    std::set<int> SeenAgain;
    void EnterCup(const char* key, int side) {
        Plan = Tournaments::FindCupByKey(key);
        S::m_CurrentTournamentMode = Plan->Tournament;
        S::m_CurrentTeamIdMode = Plan->Teams;
        S::m_CurrentTournamentID = Plan->Key;
        S::m_UserTourProgressData = Plan->CupProgressKey;
        S::m_CurrentTournamentQualifierMatchCount = Plan->LeagueMatchesPerTeam;
        Machine->CurrentGameMode = Mode::QPLTournament;
        Machine->m_CurrentFixtureTourID = Plan->TourId;
        ReloadProgress();
        Tournaments::CurrentTour(*Machine, *Plan)->m_UserTeamId = side;
        S::SetUserTeamID(side);
        Machine->SetUserTeamID(side);
    }
    void ReloadProgress() { // loads the saved progress, as if the game had been restarted
        if (Plan->HasGroups)
            Machine->LoadCurrentGroupFixtureTeamData(Plan->CupProgressKey);
        else
            Machine->LoadTournamentData(Plan->CupProgressKey);
    }
    void Play(Status result) {
        const auto match = NextUserMatch();
        ASSERT_TRUE(match);
        Tournaments::SetCurrentMatch(*Machine, *Plan, match);
        Machine->SetOppositionTeamID(Tournaments::OpponentOf(*match, S::UserTeamID()));
        StartMatch();
        S::MaxBallToLoopAGame = 6;
        S::IsPlayerBatting = true;
        Bat(*ScoreManager->m_UserMatchData, *ScoreManager->m_OpponentMatchData, 100, result == Status::LOSE ? 1 : 4);
        S::ECurrentInning = Innings::SecondInning;
        S::IsPlayerBatting = false;
        Bat(*ScoreManager->m_OpponentMatchData, *ScoreManager->m_UserMatchData, 200, result == Status::WIN ? 1 : 4);
        ScoreManager->CheckForQPLMatchResult();
        ASSERT_EQ(ScoreManager->MatchResult, result);
        if (result != Status::WIN) ScoreManager->SaveDefeatWithoutRetry();
    }
    void Bat(CMatchDataVO& batting, CMatchDataVO& bowling, int first, int16_t runs) {
        batting.m_CurrentStrikerId = first + 1;
        batting.m_CurrentNonStrikerId = first + 2;
        bowling.m_CurrentBowlerId = 302 - first;
        const auto sim = std::make_shared<AutoPlaySim>(
            S::IsPlayerBatting ? ScoreManager->m_UserMatchData : ScoreManager->m_OpponentMatchData,
            S::IsPlayerBatting ? ScoreManager->m_OpponentMatchData : ScoreManager->m_UserMatchData, 1);
        sim->BallTypeProbabilty = {{static_cast<int16_t>(Ball::NORMAL_BALL), 1}};
        sim->WicketTypeProbabilty = {{static_cast<int16_t>(Wicket::NOT_OUT), 1}};
        sim->RunProbabilty = {{runs, 1}};
        sim->SimulateAutoPlay(6, false);
    }
    int MatchesPlayed() { return MatchesPlayedBy(S::UserTeamID()); }
    int MatchesPlayedBy(int teamId) {
        int count = 0;
        for (const auto& stage : Stages())
            for (const auto& match : stage->m_lstOfTeam)
                count += Tournaments::Plays(*match, teamId) && Tournaments::HasResult(*match);
        return count;
    }
};
TEST_F(SimulatedCupTest, LeadsToTheCupInEveryTournament) {
    for (const auto* cup : Tournaments::AllCups()) {
        EnterCup(cup->Key.c_str(), cup->Sides[1]);
        // The leader of the table may need fewer knock-out matches than there are rounds.
        const int knockOut = cup->Key == "ISLAND_CUP" ? 1 : cup->IsOfClubs ? 2 : static_cast<int>(cup->Rounds.size());
        for (int i = 0; i < Plan->LeagueMatchesPerTeam + knockOut; ++i) {
            ASSERT_EQ(MatchesPlayed(), i) << Plan->Key;
            if (i == Plan->LeagueMatchesPerTeam)
                for (const int side : cup->Sides) EXPECT_GE(MatchesPlayedBy(side), i) << Plan->Key;
            Play(Status::WIN);
            if (i + 1 < Plan->LeagueMatchesPerTeam + knockOut)
                ReloadProgress(); // the tournament must continue after a restart of the game
        }
        EXPECT_TRUE(Machine->m_showTournamentSelectionUIAfterCompletion) << Plan->Key;
        // 10000 is the id of the final, which brings the prize
        EXPECT_EQ(Tournaments::CurrentMatch(*Machine, *Plan)->m_iID, 10000) << Plan->Key;
        ReloadProgress();
        EXPECT_EQ(MatchesPlayed(), 0) << Plan->Key;
        EXPECT_EQ(Tournaments::CurrentTour(*Machine, *Plan)->m_UserTeamId, 0) << Plan->Key;
    }
}
TEST_F(SimulatedCupTest, EndsForWhoeverLoses) {
    for (const auto* cup : Tournaments::AllCups()) {
        EnterCup(cup->Key.c_str(), cup->Sides[0]);
        const int won = S::GetTeamTotalMatchesWon();
        // the team loses every league match, so it is last in the table
        for (int i = 0; i < Plan->LeagueMatchesPerTeam; ++i) Play(Status::LOSE);
        AdvanceFrames(2);
        EXPECT_EQ(S::GetTeamTotalMatchesWon(), won) << Plan->Key;
        EXPECT_TRUE(Machine->m_showTournamentSelectionUIAfterCompletion) << Plan->Key;
        EXPECT_EQ(MatchesPlayed(), 0) << Plan->Key;

        // The team loses its first knock-out match, or the second one in the play-offs of clubs.
        EnterCup(cup->Key.c_str(), cup->Sides[0]);
        for (int i = 0; i < Plan->LeagueMatchesPerTeam; ++i) Play(Status::WIN);
        EXPECT_FALSE(Machine->m_showTournamentSelectionUIAfterCompletion) << Plan->Key;
        Play(Status::LOSE);
        if (cup->IsOfClubs) {
            EXPECT_EQ(NextUserMatch()->m_iID, 102);
            Play(Status::LOSE);
        }
        EXPECT_TRUE(Machine->m_showTournamentSelectionUIAfterCompletion) << Plan->Key;
        EXPECT_EQ(MatchesPlayed(), 0) << Plan->Key;
    }
}
TEST_F(SimulatedCupTest, EndsForTheFifthOfTheTable) {
    const auto& sides = Tournaments::FindCupByKey("WC_2019")->Sides;
    EnterCup("WC_2019", sides[4]);
    const auto rank = [&](int side) { return std::ranges::find(sides, side) - sides.begin(); };
    for (const auto& match : Stages().front()->m_lstOfTeam) { // of two teams, the one that comes first in `sides` wins
        if (Tournaments::Plays(*match, sides[4]) && Tournaments::Plays(*match, sides[5])) continue;
        match->m_MatchStatus = Status::WIN;
        match->m_winningTeamID = rank(match->m_team1ID) < rank(match->m_team2ID) ? match->m_team1ID : match->m_team2ID;
    }
    EXPECT_TRUE(Tournaments::DescribeUserProspects(*Machine, *Plan).ends_with("\nYou are 5th and can no longer go through"));
    Play(Status::WIN);
    EXPECT_TRUE(Machine->m_showTournamentSelectionUIAfterCompletion);
}
TEST_F(SimulatedCupTest, OfTwoKindsGoOnSideBySide) {
    EnterCup("WC_2019", 40009);
    Play(Status::WIN);
    EnterCup("VADUDO_DOV_ROUND_ROBIN", 40010);
    Play(Status::WIN);
    Play(Status::LOSE);
    EnterCup("WC_2019", 40009);
    EXPECT_EQ(MatchesPlayed(), 1);
    EnterCup("VADUDO_DOV_ROUND_ROBIN", 40010);
    EXPECT_EQ(MatchesPlayed(), 2);
}
TEST_F(SimulatedCupTest, SecondQualifierLeadsToTheFinalToo) {
    EnterCup("VORN_PREMIER_LEAGUE", 41003);
    for (int i = 0; i < 9; ++i) Play(Status::WIN);
    Play(Status::LOSE);
    const int winner = Stages()[1]->m_lstOfTeam[0]->m_winningTeamID;
    Play(Status::WIN);
    EXPECT_EQ(NextUserMatch()->m_team1ID, winner);
    EXPECT_EQ(NextUserMatch()->m_team2ID, 41003);
}
TEST_F(SimulatedCupTest, TiesAndRatesCountAsTheTournamentSays) {
    EnterCup("WC_2019", 40009);
    Play(Status::DRAW);
    EXPECT_EQ(Machine->GetTeamStatsByID(40009)->TotalPoints, 1);
    EnterCup("VORN_PREMIER_LEAGUE", 41001);
    Play(Status::DRAW);
    EXPECT_EQ(Machine->GetTeamStatsByID(41001)->TotalPoints, 0);
    Play(Status::LOSE);
    EXPECT_LT(Machine->GetTeamStatsByID(41001)->Runrate, 0) << "a defeat would lift him in the table";

    const auto stage = std::make_shared<CFixtures>();
    for (const auto [winner, loser, rate] : {std::tuple(1, 2, 1.0f), {3, 4, 2.0f}}) {
        const auto match = stage->m_lstOfTeam.emplace_back(std::make_shared<CWorldTourTeam>());
        match->m_team1ID = match->m_winningTeamID = winner;
        match->m_team2ID = loser;
        match->m_MatchStatus = Status::WIN;
        match->m_RunRate = rate;
    }
    EXPECT_EQ(Tournaments::PositionInTable(Tournaments::CalculatePointsTable({stage}, {1, 2, 3, 4}, Plan->Tournament), 3), 1);
    EXPECT_EQ(Tournaments::PositionInTable(Tournaments::CalculatePointsTable({stage}, {1, 4, 3, 2}, Plan->Tournament), 4), 4)
        << "beaten by more";

    // The user's team is all out for 90. This counts as 20 overs, however many it has faced. The opponent scores 91 for 3 in 10
    // overs.
    StartMatch();
    ScoreManager->m_UserMatchData->m_TotalScore = 90;
    ScoreManager->m_UserMatchData->m_TotalWickets = 10;
    ScoreManager->m_OpponentMatchData->m_BallsBowled = 61;
    ScoreManager->m_OpponentMatchData->m_TotalScore = 91;
    ScoreManager->m_OpponentMatchData->m_TotalWickets = 3;
    ScoreManager->m_UserMatchData->m_BallsBowled = 60;
    EXPECT_NEAR(ScoreManager->GetNetRunrate(), 4.5f - 9.1f, 0.001f);
    EXPECT_NEAR(ScoreManager->GetRunrate(true), 4.5f, 0.001f) << "in the dated world cup as well";
    ScoreManager->m_UserMatchData->m_BallsBowled = 0;
    EXPECT_TRUE(std::isfinite(ScoreManager->GetNetRunrate()));
    ScoreManager->m_OpponentMatchData->m_TotalScore = 6; // the opponent reaches its score with the first ball
    ScoreManager->m_UserMatchData->m_BallsBowled = 1;
    EXPECT_NEAR(ScoreManager->GetNetRunrate(), 4.5f - 36, 0.001f);
}
TEST_F(SimulatedCupTest, TieInASemiFinalIsTheUsersAndInTheFinalNobodys) {
    EnterCup("CHAMPIONS_TROPHY_2013", 40009);
    for (int i = 0; i < 3; ++i) Play(Status::WIN);
    Play(Status::DRAW);
    EXPECT_EQ(NextUserMatch()->m_iID, 10000);
    Play(Status::DRAW);
    EXPECT_EQ(MatchesPlayed(), 0);
    EXPECT_EQ(ScoreManager->m_CupProgressMessage.first, "THE FINAL WAS TIED");
}

TEST_F(Cup, TablesAreInTheOrderOfTheRateThatTheyShow) {
    const auto stage = std::make_shared<CFixtures>();
    for (const auto [loser, rate] : {std::pair(2, 1.0f), {2, 1.0f}, {3, 1.5f}}) {
        const auto match = stage->m_lstOfTeam.emplace_back(std::make_shared<CWorldTourTeam>());
        match->m_team1ID = match->m_winningTeamID = 1;
        match->m_team2ID = loser;
        match->m_MatchStatus = Status::WIN;
        match->m_RunRate = rate;
    }
    const auto table = Tournaments::CalculatePointsTable({stage}, {1, 2, 3}, S::ETournamentMode::RoundRobin);
    EXPECT_EQ(Tournaments::PositionInTable(table, 2), 2) << "-1.00 in each of two matches is better than -1.50 in one";
}
TEST_F(Cup, TheWorldTourForgetsItsStageOnceTheFirstSeasonIsPlayed) {
    const auto season = [](int id, Status status) {
        const auto made = std::make_shared<CSeason>();
        made->m_iID = id;
        made->m_bActive = true;
        const auto stage = made->m_lstOfFixtures.emplace_back(std::make_shared<CFixtures>());
        stage->m_lstOfTeam.push_back(std::make_shared<CWorldTourTeam>());
        stage->m_lstOfTeam[0]->m_MatchStatus = status;
        return made;
    };
    for (const Status first : {Status::WIN, Status::NotPlayed}) {
        CWorldTourData tour{std::make_shared<CWorldTour>()};
        tour.Tour->m_lstOfSeason = {season(1, first), season(2, Status::NotPlayed)};
        tour.Tour->m_iOnGoingSeason = season(1, first);
        tour.Tour->m_iOnGoingSeason->m_iOnGoingFixture = std::make_shared<CFixtures>();
        EXPECT_EQ(tour.Tour->GetSeasonString(), "1,0,1;2,0,1;");
        tour.saveWorldTourData();
        tour.Tour = nullptr;
        tour.LoadWorldTourData();
        ASSERT_TRUE(tour.Tour);
        EXPECT_EQ(tour.Tour->m_iOnGoingSeason->m_iOnGoingFixture != nullptr, first == Status::NotPlayed);
    }
}
