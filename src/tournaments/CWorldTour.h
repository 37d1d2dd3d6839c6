// A tour: seasons, their stages, and the matches of each stage. Tournaments are played on copies of it, which are saved as JSON.
#pragma once

class JSON;
enum class CWorldTourTeam_EMatchStatus;

struct CWorldTourTeam { // a match
    using EMatchStatus = CWorldTourTeam_EMatchStatus;
    enum class ETeamStatus { DomesticBroze, DomesticSliver, DomesticGold, International };
    int m_iID = 0, m_iMatchID = 0;
    bool m_VsTeam = false;
    int m_team1ID = 0, m_team2ID = 0;
    int m_winningTeamID = -1;
    int m_WinningWeightTeam1 = 50, m_WinningWeightTeam2 = 50; // when the computer's sides meet
    std::string m_Date;
    float m_RunRate = 0;
    EMatchStatus m_MatchStatus{};
    int m_MatchesWon = 0;
    int m_InningsSimulated = 0; // of the user's match, which he has left to the computer
    ETeamStatus TeamStatus{};

    CWorldTourTeam() = default;
    CWorldTourTeam(const CWorldTourTeam& match); // the weights begin anew
    explicit CWorldTourTeam(const JSON& entry);
    CWorldTourTeam& operator=(const CWorldTourTeam&) = default;
};
struct CFixtures { // a stage
    enum class EFixtureCompletedStatus { NONE, WIN, LOOSE };
    enum class EFixtureStatus { DomesticBronze, DomesticSliver, DomesticGold, International };
    int m_iID = 0;
    std::string m_strFixtureName;
    std::vector<std::shared_ptr<CWorldTourTeam>> m_lstOfTeam; // the matches, in playing order
    std::shared_ptr<CWorldTourTeam> m_selectedOpponentTeam;
    int m_iMinimumPoints = 0;
    EFixtureCompletedStatus m_bJustCompletedResult{};
    bool m_bCompleted = false;
    int m_iFixtureTeamID = -1;
    std::vector<int> m_lstOfSeasonUnlock, m_lstOfFixturesUnlock; // once it is completed
    bool m_bLock = true;
    int m_iUserPointForFixture = 0, m_MatchPlayed = 0, m_MatchWon = 0, m_MatchDrawn = 0;
    EFixtureStatus m_FixtureStatus{};

    CFixtures() = default;
    CFixtures(const CFixtures& stage);
    CFixtures& operator=(const CFixtures&) = default;
};
struct CSeason {
    int m_iID = 0;
    std::string m_strSeasonName = "Team Name";
    std::vector<std::shared_ptr<CFixtures>> m_lstOfFixtures;
    bool m_bActive = false, m_bLock = false;
    std::shared_ptr<CFixtures> m_iOnGoingFixture;
    int m_iMinimumPlayers = 0, SeasonPointsEarned = 0, SeasonTotalPoints = 0;

    CSeason() = default;
    CSeason(const CSeason& season);
    CSeason& operator=(const CSeason&) = default;
    std::shared_ptr<CFixtures> GetSeasonByID(int id) const; // its stage of that id
};
struct CWorldTour {
    int m_iID = 0;
    std::string m_strTourName;
    std::shared_ptr<CSeason> m_iOnGoingSeason;
    int m_UserTeamId = 0;
    int16_t m_Overs = 0, m_PowerPlayOvers = 0;
    std::vector<std::shared_ptr<CSeason>> m_lstOfSeason;
    int m_SelectedFixtureId = 0, TrophyWonCount = 0, TotalTrophyCount = 0;

    CWorldTour() = default;
    CWorldTour(const CWorldTour& tour);
    CWorldTour& operator=(const CWorldTour&) = default;
    std::shared_ptr<CSeason> GetSeasonByID(int id) const;

    // As texts: the values of a record stand between ",", and ";" ends it.
    std::string SeasonObjectToCSVJSON() const;  // season, locked, active
    std::string FixtureObjectToCSVJSON() const; // season, stage, locked
    std::string TeamObjectToCSVJSON() const;    // season, stage, match, status
    std::string GetSeasonString() const { return SeasonObjectToCSVJSON(); }

    // Older names, which nothing here calls
    std::shared_ptr<CFixtures> GetFixturesByID(int id) const; // of the season being played
    std::string GetFixtureString() const { return FixtureObjectToCSVJSON(); }
    std::string GetFixtureTeamString() const { return TeamObjectToCSVJSON(); }
    std::string WorldCupGroupStageTeamObjectToCSVJSON() const; // season, stage, both sides, status, winner
    std::string WorldCupQualifiersTeamObjectToCSVJSON() const;
    std::string WorldCupSemiFinalsTeamObjectToCSVJSON() const;
    std::string WorldCupFinalsTeamObjectToCSVJSON() const;
};
struct CWorldTourData { // the world tour, as it is kept on the device
    std::shared_ptr<CWorldTour> Tour;
    void saveWorldTourData() const;
    void LoadWorldTourData();
};
