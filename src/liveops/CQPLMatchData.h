// The situation of a real league match after an over, and how a match of the game starts from it.
#pragma once
#include "tournaments/ScenarioPlayers.h"

enum class CGameSettings_EMatchInnings;
struct CMatchDataVO;
struct CQPLMatchData;

struct CInningData {
    int userTeamID = 0, opponentTeamID = 0, playerID = 0;
    int16_t totalRunsRemaining = 0, totalWicketsRemaining = 0, totalBallsRemaining = 0, totalSixes = 0, totalFours = 0;
};

struct CInning {
    BattingPlayerContents BattingPlayers;
    BowlingPlayerContents BowlingPlayers;
    int16_t TotalExtras = 0, TotalRuns = 0, TotalBalls = 0, TotalWickets = 0;

    // These members are not part of the JSON document.
    std::vector<CInningBatsmanPlayer> m_lstofBattingPlayers;
    std::vector<CInningBowlerPlayer> m_lstofBowlingPlayers;
    bool m_currentPlayingInning = false; // the user's match starts in this innings

    void AddBattingPlayerData();
    void AddBowlingPlayerData();
    void Init() { m_currentPlayingInning = false; }
    void SetCurrentBowlerAndBatsman(CQPLMatchData& over) const;
    void GetUserMatchStatus(CQPLMatchData& over); // finds out which team the user plays, and whether it bats
    void FillData(CMatchDataVO& side) const;
    void setInningData(CMatchDataVO& own, CMatchDataVO& opponent) const;
    void setInningBattingData(CMatchDataVO& own, CMatchDataVO& opponent) const;

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    const std::vector<CInningBatsmanPlayer>& GetBattingPlayers() const { return m_lstofBattingPlayers; }
    const std::vector<CInningBowlerPlayer>& GetBowlingPlayers() const { return m_lstofBowlingPlayers; }
    bool CurrentPlayingInning() const { return m_currentPlayingInning; }
    void SetCurrentPlayingInning(bool isPlaying) { m_currentPlayingInning = isPlaying; }
    void setInningBowlingData(CMatchDataVO& own, CMatchDataVO& opponent) const;
};

struct CQPLMatchData {
    CInningData MatchData;
    CInning FirstInningData, SecondInningData;

    // These members are not part of the JSON document.
    CGameSettings_EMatchInnings m_currentInning{};
    int currentStrikerID = 0, currentNonStrikerID = 0, currentBolwerID = 0;
    int m_Current_BattingTeam_ID = 0, m_Current_BowlingTeam_ID = 0;
    std::string m_overTitle, m_overNumber, m_json;

    const std::string& JsonData() const { return m_json; }

    // Returns null and logs the problem if the document has a mistake.
    static std::shared_ptr<CQPLMatchData> Read(const std::string& json);
    // Reads the situation and prepares the next match, so that it starts from there. Returns null if that is not possible.
    static std::shared_ptr<CQPLMatchData> LoadData(const std::string& json);

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    CGameSettings_EMatchInnings CurrentInning() const { return m_currentInning; }
    int CurrentStrikerID() const { return currentStrikerID; }
    void SetCurrentStrikerID(int id) { currentStrikerID = id; }
    int CurrentNonStrikerID() const { return currentNonStrikerID; }
    void SetCurrentNonStrikerID(int id) { currentNonStrikerID = id; }
    int CurrentBolwerID() const { return currentBolwerID; }
    void SetCurrentBolwerID(int id) { currentBolwerID = id; }
    int CurrentBattingTeamID() const { return m_Current_BattingTeam_ID; }
    void SetCurrentBattingTeamID(int id) { m_Current_BattingTeam_ID = id; }
    int CurrentBowlingTeamID() const { return m_Current_BowlingTeam_ID; }
    void SetCurrentBowlingTeamID(int id) { m_Current_BowlingTeam_ID = id; }
    const std::string& OverTitle() const { return m_overTitle; }
    void SetOverTitle(std::string title) { m_overTitle = std::move(title); }
    const std::string& overNumber() const { return m_overNumber; }
    void SetOverNumber(std::string number) { m_overNumber = std::move(number); }
    void SetJsonData(std::string json) { m_json = std::move(json); }
};
