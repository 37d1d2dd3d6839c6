// One team's record of a match: totals, the batsmen and the bowler in play, reviews, and a scorecard line for each player.
#pragma once

class CQBPlayer;
struct CTeamDataVO;

struct CMatchDataVO {
    // Milestones that the match has already announced. Those of a batsman are stored for the position, striker or non-striker,
    // and not for the player.
    struct Century {
        bool teamhalfcentury = false, teamcentury = false, teamdoublecentury = false, teamtripelcentury = false;
        bool Strikerquatercentury = false, Strikerhalfcentury = false, Strikercentury = false, Strikerdoublecentury = false;
        bool NonStrikerquatercentury = false, NonStrikerhalfcentury = false, NonStrikercentury = false;
        bool NonStrikerdoublecentury = false;
    };
    struct HattrickData {
        int bowledId = 0;
        int16_t noOfWickets = 0; // wickets in consecutive balls
    };

    // Idempotency key: the account pays for this match only once, even if its last ball is played again after a restart.
    std::string m_Once = NewIdempotencyKey();
    int m_TeamId = 0;
    std::string m_TeamFullName, m_TeamName; // `m_TeamName` is the short name for the scoreboard
    bool m_bIsBatting = false;              // true if this team bats when the match is set up; `BattingSide` tells who bats now
    int16_t m_BallsBowled = 0;              // bowled by this team, so it measures the opponent's innings
    int16_t m_BallsSimulated = 0;           // how many of `m_BallsBowled` were simulated instead of played
    int16_t m_TotalScore = 0;
    std::shared_ptr<Century> m_Century = std::make_shared<Century>();
    float m_CurrentRunRate = 0, m_RequiredRunRate = 0;
    int m_CurrentStrikerId = 0;
    bool isNextBowlerSelected = false;
    int m_CurrentNonStrikerId = 0, m_CurrentBowlerId = -1;
    int16_t m_TotalWickets = 0, m_TotalExtras = 0;
    std::vector<std::shared_ptr<CTeamDataVO>> m_TeamData;
    std::string m_strDressName; // name of the kit that the team wears
    std::string m_FOW;
    int m_TeamOverAllStrength = 0; // only set for the opponent
    int16_t lastBattingIndex = 0, lastBowlingIndex = 0;
    int16_t BattingReview = 1, BowlingReview = 1;
    int16_t noOfMaidenOvers = 0, noOfHattricks = 0;
    bool isInningsDeclared = false;
    std::shared_ptr<std::vector<HattrickData>> RawDataForHattricks = std::make_shared<std::vector<HattrickData>>();

    int CurrentStrikerId() const { return m_CurrentStrikerId; }
    void SetCurrentStrikerId(int id) { m_CurrentStrikerId = id; }
    int CurrentNonStrikerId() const { return m_CurrentNonStrikerId; }
    void SetCurrentNonStrikerId(int id) { m_CurrentNonStrikerId = id; }

    bool IsMostlySimulated() const { return m_BallsSimulated > 0 && 2 * m_BallsSimulated >= m_BallsBowled; }

    static std::string NewIdempotencyKey();
    void SetMatchData(const CMatchDataVO& data); // also copies the players; milestones and hat-tricks stay shared
    std::shared_ptr<CTeamDataVO> GetPlayerByID(int aID) const;
    void StartBatting(int batsmanID); // the scorecard lists this batsman from now on
    void SetBattingIndex(int batsmanID);
    void SetBowlingIndex(int bowlerID);
    int GetWicketKeeperId() const; // -1 if the team has none
    void SortBySquadOrder();

    // The next four functions turn a character model into the team's player with the same id: name, skills, body and outfit.
    void SetPlayerData(Ref<CQBPlayer> a_instance, bool a_bUserteam, bool isForMultiplayerBattingTeam) const;
    void SetBatsmanData(Ref<CQBPlayer> a_instance, bool a_bUserteam) const;
    void SetFielderData(Ref<CQBPlayer> a_instance, bool a_bUserteam) const;
    void SetWicketkeeperData(Ref<CQBPlayer> a_instance, bool a_bUserteam) const;
    static void ChackForAttributeOverridden(Ref<CQBPlayer>) {} // empty, because no career changes a player's skills

    void checkForDomesticTeam() {}
    void setDataFromLS() {}
    void setLiveScenario() {}
};
