// A tour, and equally every run of a tournament: its seasons, their stages, and the matches of each.
#pragma once
#include "tournaments/TournamentEnums.h"

class CQBTeam;

struct CWorldTourTeam { // a match
    using EMatchStatus = CWorldTourTeam_EMatchStatus;
    enum class ETeamStatus { DomesticBroze, DomesticSliver, DomesticGold, International };
    int m_iID = 0, m_iMatchID = 0;
    bool m_VsTeam = false;
    int m_team1ID = 0, m_team2ID = 0, m_winningTeamID = -1;
    int m_WinningWeightTeam1 = 50, m_WinningWeightTeam2 = 50; // the odds of a match that nobody plays
    std::string m_Date;
    float m_RunRate = 0;
    EMatchStatus m_MatchStatus{};
    std::shared_ptr<CQBTeam> m_Team;
    int m_MatchesWon = 0;
    ETeamStatus m_TeamStatus{};
};

struct CFixtures { // a stage
    enum class EFixtureCompletedStatus { NONE, WIN, LOOSE };
    enum class EFixtureStatus { DomesticBronze, DomesticSliver, DomesticGold, International };
    int m_iID = 0;
    std::string m_strFixtureName;
    std::vector<std::shared_ptr<CWorldTourTeam>> m_lstOfTeam; // in playing order
    std::shared_ptr<CWorldTourTeam> m_selectedOpponentTeam;
    int m_iMinimumPoints = 0; // to pass the stage
    EFixtureCompletedStatus m_bJustCompletedResult{};
    bool m_bCompleted = false;
    int m_iFixtureTeamID = -1;
    std::vector<int> m_lstOfSeasonUnlock, m_lstOfFixturesUnlock; // by completing this one
    bool m_bLock = true;
    int m_iUserPointForFixture = 0, m_MatchPlayed = 0, m_MatchWon = 0, m_MatchDrawn = 0;
    EFixtureStatus m_FixtureStatus{};
};

struct CSeason {
    int m_iID = 0;
    std::string m_strSeasonName = "Team Name";
    std::vector<std::shared_ptr<CFixtures>> m_lstOfFixtures;
    bool m_bActive = false, m_bLock = false;
    int m_SeasonPointsEarned = 0, m_SeasonTotalPoints = 0;
    std::shared_ptr<CFixtures> m_iOnGoingFixture;
    int m_iMinimumPlayers = 0;
};

struct CWorldTour {
    int m_iID = 0;
    std::string m_strTourName;
    std::shared_ptr<CSeason> m_iOnGoingSeason;
    int m_UserTeamId = 0;
    int16_t m_Overs = 0, m_PowerPlayOvers = 0; // of a match
    std::vector<std::shared_ptr<CSeason>> m_lstOfSeason;
    int m_SelectedFixtureId = 0, TrophyWonCount = 0, TotalTrophyCount = 0;
};

struct CWorldTourData {
    std::shared_ptr<CWorldTour> Tour;
};
