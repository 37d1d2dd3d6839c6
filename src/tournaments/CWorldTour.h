// A tour consists of seasons, seasons of stages, and stages of matches. The user plays a tournament on a copy of its tour, which
// is saved as JSON.
#pragma once

class JSON;
enum class CWorldTourTeam_EMatchStatus;

struct CWorldTourTeam { // a match between two teams, in spite of its name
    using EMatchStatus = CWorldTourTeam_EMatchStatus;
    enum class ETeamStatus { DomesticBroze, DomesticSliver, DomesticGold, International };
    int m_iID = 0, m_iMatchID = 0;
    bool m_VsTeam = false;
    int m_team1ID = 0, m_team2ID = 0;
    int m_winningTeamID = -1;
    // relative chances to win, as in the tour's data; the game does not use them
    int m_WinningWeightTeam1 = 50, m_WinningWeightTeam2 = 50;
    std::string m_Date;
    float m_RunRate = 0;
    EMatchStatus m_MatchStatus{};
    int m_MatchesWon = 0;
    // how many innings of this match the user has let the game simulate
    int m_InningsSimulated = 0;
    ETeamStatus TeamStatus{};

    CWorldTourTeam() = default;
    CWorldTourTeam(const CWorldTourTeam& match); // does not copy the winning weights, m_MatchesWon and TeamStatus
    explicit CWorldTourTeam(const JSON& entry);
    CWorldTourTeam& operator=(const CWorldTourTeam&) = default;
};
struct CFixtures { // a stage of a tournament
    enum class EFixtureCompletedStatus { NONE, WIN, LOOSE };
    enum class EFixtureStatus { DomesticBronze, DomesticSliver, DomesticGold, International };
    int m_iID = 0;
    std::string m_strFixtureName;
    std::vector<std::shared_ptr<CWorldTourTeam>> m_lstOfTeam; // the matches of this stage, in playing order
    std::shared_ptr<CWorldTourTeam> m_selectedOpponentTeam;
    int m_iMinimumPoints = 0;
    EFixtureCompletedStatus m_bJustCompletedResult{};
    bool m_bCompleted = false;
    int m_iFixtureTeamID = -1;
    std::vector<int> m_lstOfSeasonUnlock, m_lstOfFixturesUnlock; // ids of what is unlocked when this stage is completed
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
    std::shared_ptr<CFixtures> GetSeasonByID(int id) const; // returns a stage of this season, in spite of its name
};
struct CWorldTour {
    int m_iID = 0;
    std::string m_strTourName;
    std::shared_ptr<CSeason> m_iOnGoingSeason;
    int m_UserTeamId = 0;
    int16_t m_Overs = 0, m_PowerPlayOvers = 0;
    std::vector<std::shared_ptr<CSeason>> m_lstOfSeason;
    int m_SelectedFixtureId = 0, TrophyWonCount = 0, TotalTrophyCount = 0;
    std::string m_LastMatchPlayed; // the `m_Once` of the user's last match whose result is recorded here

    CWorldTour() = default;
    CWorldTour(const CWorldTour& tour);
    CWorldTour& operator=(const CWorldTour&) = default;
    std::shared_ptr<CSeason> GetSeasonByID(int id) const;

    // These functions write numbers separated by "," and end each record with ";".
    std::string SeasonObjectToCSVJSON() const;  // a record for each season: its id, whether it is locked, whether it is active
    std::string FixtureObjectToCSVJSON() const; // a record for each stage: ids of season and stage, whether it is locked
    std::string TeamObjectToCSVJSON() const;    // a record for each match: ids of season, stage and match, and its status
    std::string GetSeasonString() const { return SeasonObjectToCSVJSON(); }

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    std::shared_ptr<CFixtures> GetFixturesByID(int id) const; // a stage of the current season
    std::string GetFixtureString() const { return FixtureObjectToCSVJSON(); }
    std::string GetFixtureTeamString() const { return TeamObjectToCSVJSON(); }
    // a record for each match of a stage: ids of season, stage and both teams, the match's status, and the winner's id
    std::string WorldCupGroupStageTeamObjectToCSVJSON() const;
    std::string WorldCupQualifiersTeamObjectToCSVJSON() const;
    std::string WorldCupSemiFinalsTeamObjectToCSVJSON() const;
    std::string WorldCupFinalsTeamObjectToCSVJSON() const;
};
struct CWorldTourData { // the world tour as it is saved on the device
    std::shared_ptr<CWorldTour> Tour;
    void saveWorldTourData() const;
    void LoadWorldTourData();
};
