// Tournaments from the first match to the cup, or to the way home.
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/CGameSettings_Tournaments.h"
#include "data/DataManager.h"
#include "data/ModeEnums.h"
#include "data/QWTeamData.h"
#include "economy/Catalog.h"
#include "economy/Inventory.h"
#include "economy/ZRTCurrency.h"
#include "flow/GameModes.h"
#include "flow/teamstats.h"
#include "modes/ChaptersConfig.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "scoring/AutoPlaySim.h"
#include "scoring/Scores.h"
#include "services/PlatformServices.h"
#include "tournaments/CTournamentTeamData.h"
#include "tournaments/CToursData.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/Tournaments.h"

using Kind = CGameSettings_ETournamentMode;
using Status = CWorldTourTeam_EMatchStatus;

namespace {
constexpr std::array Kinds{Kind::RoundRobin,          Kind::GroupFixture,        Kind::ChampionsTrophy2013,
                           Kind::ChampionsTrophy2022, Kind::VadudoDovRoundRobin, Kind::VornPremierLeagure};
}

class Cup : public Scores {
protected:
    const Tournaments::Kind* Now = nullptr;
    void SetUp() override {
        Scores::SetUp();
        SceneObject::Create("Data")->Add<DataManager>();
        ServiceSlot<Backend>() = nullptr;
        const auto services = SceneObject::Create("Services");
        services->Add<Catalog>();
        services->Add<Inventory>();
        services->Add<ZRTCurrency>();
        services->Add<PlatformServices>();
        Frames(1);
        PlatformServices::Instance()->LoginWithAuthService([](bool) {});
        ASSERT_TRUE(Wait([] { return PlatformServices::Instance()->HasUserData(); }, 5));
    }
    std::vector<std::shared_ptr<CFixtures>> Stages() { return Tournaments::Stages(*Machine, *Now); }
    Tournaments::Match Next() { return Tournaments::NextMatch(Stages(), S::UserTeamID()); }
};
TEST_F(Cup, TheSidesTheGroupsAndTheFixturesAgree) {
    const auto tours = Load<CToursData>("CQWData/ToursData");
    ASSERT_TRUE(tours);
    for (const Kind mode : Kinds) {
        const auto& kind = *Tournaments::Of(mode);
        const auto& sides = Tournaments::Sides(mode);
        const auto tour = std::ranges::find(tours->m_lstOfTours, (*Machine).*kind.TourId, [](const auto& each) { return each->m_iID; });
        ASSERT_NE(tour, tours->m_lstOfTours.end()) << kind.Id;
        std::map<int, int> played;
        std::set<std::set<int>> pairs;
        for (const auto& match : (*tour)->GetSeasonByID(1)->m_lstOfFixtures.front()->m_lstOfTeam) {
            ++played[match->m_team1ID];
            ++played[match->m_team2ID];
            EXPECT_TRUE(pairs.insert({match->m_team1ID, match->m_team2ID}).second) << kind.Id;
            if (kind.HasGroups) {
                const auto& group = Tournaments::Group(mode, std::ranges::count(Tournaments::Group(mode, true), match->m_team1ID) > 0);
                EXPECT_EQ(std::ranges::count(group, match->m_team2ID), 1) << kind.Id;
            }
        }
        EXPECT_EQ(played.size(), sides.size());
        for (const int side : sides) EXPECT_EQ(played[side], *kind.LeagueMatches) << kind.Id << " " << side;
    }
}

// The computer plays the matches of the user's side too, as strongly as the test wants.
class Run : public Cup {
protected:
    std::set<int> SeenAgain;
    void Begin(Kind mode, int side) {
        Now = Tournaments::Of(mode);
        S::m_CurrentTournamentMode = mode;
        S::m_CurrentTeamIdMode = Now->Teams;
        S::m_CurrentTournamentID = Now->Id;
        S::m_UserTourProgressData = *Now->ProgressKey;
        S::m_CurrentTournamentQualifierMatchCount = *Now->LeagueMatches;
        Machine->CurrentGameMode = Mode::QPLTournament;
        Machine->m_CurrentFixtureTourID = (*Machine).*Now->TourId;
        Load();
        Tournaments::Tour(*Machine, *Now)->m_UserTeamId = side;
        S::SetUserTeamID(side);
        Machine->SetUserTeamID(side);
    }
    void Load() { // as after the game was closed
        if (Now->HasGroups)
            Machine->LoadCurrentGroupFixtureTeamData(*Now->ProgressKey);
        else
            Machine->LoadTournamentData(*Now->ProgressKey);
    }
    void Play(Status result) {
        const auto match = Next();
        ASSERT_TRUE(match);
        Tournaments::PutOn(*Machine, *Now, match);
        Machine->SetOppositionTeamID(Tournaments::Other(*match, S::UserTeamID()));
        StartMatch();
        S::MaxBallToLoopAGame = 6;
        S::IsPlayerBatting = true;
        Bat(*Keeper->m_UserMatchData, *Keeper->m_OpponentMatchData, 100, result == Status::LOSE ? 1 : 4);
        S::ECurrentInning = Innings::SecondInning;
        S::IsPlayerBatting = false;
        Bat(*Keeper->m_OpponentMatchData, *Keeper->m_UserMatchData, 200, result == Status::WIN ? 1 : 4);
        Keeper->CheckForQPLMatchResult();
        ASSERT_EQ(Keeper->MatchResult, result);
    }
    void Bat(CMatchDataVO& batting, CMatchDataVO& bowling, int first, int16_t runs) {
        batting.m_CurrentStrikerId = first + 1;
        batting.m_CurrentNonStrikerId = first + 2;
        bowling.m_CurrentBowlerId = 302 - first;
        const auto sim = std::make_shared<AutoPlaySim>(S::IsPlayerBatting ? Keeper->m_UserMatchData : Keeper->m_OpponentMatchData,
                                                       S::IsPlayerBatting ? Keeper->m_OpponentMatchData : Keeper->m_UserMatchData, 1);
        sim->BallTypeProbabilty = {{static_cast<int16_t>(Ball::NORMAL_BALL), 1}};
        sim->WicketTypeProbabilty = {{static_cast<int16_t>(Wicket::NOT_OUT), 1}};
        sim->RunProbabilty = {{runs, 1}};
        sim->SimulateAutoPlay(6, false);
    }
    int Played() { return PlayedOf(S::UserTeamID()); }
    int PlayedOf(int side) {
        int count = 0;
        for (const auto& stage : Stages())
            for (const auto& match : stage->m_lstOfTeam) count += Tournaments::Plays(*match, side) && Tournaments::HasResult(*match);
        return count;
    }
};
TEST_F(Run, LeadsToTheCupInEveryTournament) {
    for (const Kind mode : Kinds) {
        Begin(mode, Tournaments::Sides(mode)[1]);
        const int knockOut = mode == Kind::GroupFixture ? 3 : 2; // the league's winner needs no second qualifier
        for (int i = 0; i < *Now->LeagueMatches + knockOut; ++i) {
            ASSERT_EQ(Played(), i) << Now->Id;
            if (i == *Now->LeagueMatches)
                for (const int side : Tournaments::Sides(mode)) EXPECT_GE(PlayedOf(side), i) << Now->Id;
            Play(Status::WIN);
            if (i + 1 < *Now->LeagueMatches + knockOut) Load(); // a tournament goes on after the game was closed
        }
        EXPECT_TRUE(Machine->m_showTournamentSelectionUIAfterCompletion) << Now->Id;
        EXPECT_EQ(Tournaments::OnGoing(*Machine, *Now)->m_iID, 10000) << Now->Id; // which has a prize
        Load();
        EXPECT_EQ(Played(), 0) << Now->Id;
        EXPECT_EQ(Tournaments::Tour(*Machine, *Now)->m_UserTeamId, 0) << Now->Id;
    }
}
TEST_F(Run, EndsForWhoeverLoses) {
    for (const Kind mode : Kinds) {
        Begin(mode, Tournaments::Sides(mode)[0]);
        for (int i = 0; i < *Now->LeagueMatches; ++i) Play(Status::LOSE); // last of the table
        EXPECT_TRUE(Machine->m_showTournamentSelectionUIAfterCompletion) << Now->Id;
        EXPECT_EQ(Played(), 0) << Now->Id;

        Begin(mode, Tournaments::Sides(mode)[0]); // out in the first knock-out match, or in the second of the play-offs
        for (int i = 0; i < *Now->LeagueMatches; ++i) Play(Status::WIN);
        EXPECT_FALSE(Machine->m_showTournamentSelectionUIAfterCompletion) << Now->Id;
        Play(Status::LOSE);
        if (mode == Kind::VornPremierLeagure) {
            EXPECT_EQ(Next()->m_iID, 102);
            Play(Status::LOSE);
        }
        EXPECT_TRUE(Machine->m_showTournamentSelectionUIAfterCompletion) << Now->Id;
        EXPECT_EQ(Played(), 0) << Now->Id;
    }
}
TEST_F(Run, OfTwoKindsGoOnSideBySide) {
    Begin(Kind::RoundRobin, 40009);
    Play(Status::WIN);
    Begin(Kind::VadudoDovRoundRobin, 40010);
    Play(Status::WIN);
    Play(Status::LOSE);
    Begin(Kind::RoundRobin, 40009);
    EXPECT_EQ(Played(), 1);
    Begin(Kind::VadudoDovRoundRobin, 40010);
    EXPECT_EQ(Played(), 2);
}
TEST_F(Run, SecondQualifierLeadsToTheFinalToo) {
    Begin(Kind::VornPremierLeagure, 41003);
    for (int i = 0; i < 9; ++i) Play(Status::WIN);
    Play(Status::LOSE);
    const int winner = Stages()[1]->m_lstOfTeam[0]->m_winningTeamID;
    Play(Status::WIN);
    EXPECT_EQ(Next()->m_team1ID, winner);
    EXPECT_EQ(Next()->m_team2ID, 41003);
}
TEST_F(Run, TiesAndRatesCountAsTheTournamentSays) {
    Begin(Kind::RoundRobin, 40009);
    Play(Status::DRAW);
    EXPECT_EQ(Machine->GetTeamStatsByID(40009)->TotalPoints, 1);
    Begin(Kind::VornPremierLeagure, 41001);
    Play(Status::DRAW);
    EXPECT_EQ(Machine->GetTeamStatsByID(41001)->TotalPoints, 0);

    StartMatch(); // all out for 90 in 20 overs, whatever it took; 91 for 3 from 10
    Keeper->m_UserMatchData->m_TotalScore = 90;
    Keeper->m_UserMatchData->m_TotalWickets = 10;
    Keeper->m_OpponentMatchData->m_BallsBowled = 61;
    Keeper->m_OpponentMatchData->m_TotalScore = 91;
    Keeper->m_OpponentMatchData->m_TotalWickets = 3;
    Keeper->m_UserMatchData->m_BallsBowled = 60;
    EXPECT_NEAR(Keeper->GetNetRunrate(), 4.5f - 9.1f, 0.001f);
    Keeper->m_UserMatchData->m_BallsBowled = 0;
    EXPECT_TRUE(std::isfinite(Keeper->GetNetRunrate()));
}
TEST_F(Run, TieInASemiFinalIsTheUsersAndInTheFinalNobodys) {
    Begin(Kind::ChampionsTrophy2013, 40009);
    for (int i = 0; i < 3; ++i) Play(Status::WIN);
    Play(Status::DRAW);
    EXPECT_EQ(Next()->m_iID, 10000);
    Play(Status::DRAW);
    EXPECT_EQ(Played(), 0);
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
