// One side of a match: its totals, who is in and who bowls, its reviews, its eleven.
#pragma once

class CQBPlayer;
struct CTeamDataVO;

struct CMatchDataVO {
    struct Century { // milestones that have been announced; the side's, not a batsman's
        bool teamhalfcentury = false, teamcentury = false, teamdoublecentury = false, teamtripelcentury = false;
        bool Strikerquatercentury = false, Strikerhalfcentury = false, Strikercentury = false, Strikerdoublecentury = false;
        bool NonStrikerquatercentury = false, NonStrikerhalfcentury = false, NonStrikercentury = false;
        bool NonStrikerdoublecentury = false;
    };
    struct HattrickData {
        int bowledId = 0;
        int16_t noOfWickets = 0; // in a row
    };

    std::string m_Once = NewName(); // under it the account pays for the match, however often its last ball is played
    int m_TeamId = 0;
    std::string m_TeamFullName, m_TeamName; // the second one for the scoreboard
    bool m_bIsBatting = false;              // when the record was set up
    int16_t m_BallsBowled = 0;              // by this side, so it counts the other side's innings
    int16_t m_BallsSimulated = 0;           // of these, by the computer alone
    int16_t m_TotalScore = 0;
    std::shared_ptr<Century> m_Century = std::make_shared<Century>();
    float m_CurrentRunRate = 0, m_RequiredRunRate = 0;
    int m_CurrentStrikerId = 0;
    bool isNextBowlerSelected = false;
    int m_CurrentNonStrikerId = 0, m_CurrentBowlerId = -1;
    int16_t m_TotalWickets = 0, m_TotalExtras = 0;
    std::vector<std::shared_ptr<CTeamDataVO>> m_TeamData;
    std::string m_strDressName; // of the kit
    std::string m_FOW;
    int m_TeamOverAllStrength = 0; // of the opponent
    int16_t lastBattingIndex = 0, lastBowlingIndex = 0;
    int16_t BattingReview = 1, BowlingReview = 1;
    int16_t noOfMaidenOvers = 0, noOfHattricks = 0;
    bool isInningsDeclared = false;
    std::shared_ptr<std::vector<HattrickData>> RawDataForHattricks = std::make_shared<std::vector<HattrickData>>();

    int CurrentStrikerId() const { return m_CurrentStrikerId; }
    void SetCurrentStrikerId(int id) { m_CurrentStrikerId = id; }
    int CurrentNonStrikerId() const { return m_CurrentNonStrikerId; }
    void SetCurrentNonStrikerId(int id) { m_CurrentNonStrikerId = id; }

    bool IsSimulated() const { return m_BallsSimulated > 0 && 2 * m_BallsSimulated >= m_BallsBowled; } // at least half of it

    static std::string NewName();
    void SetMatchData(const CMatchDataVO& data); // with copies of the players; milestones and hat-tricks are shared
    std::shared_ptr<CTeamDataVO> GetPlayerByID(int aID) const;
    void SendIn(int batsmanID); // he stands on the card from now on
    void SetBattingIndex(int batsmanID);
    void SetBowlingIndex(int bowlerID);
    int GetWicketKeeperId() const; // -1: none
    void PutInOrder();             // of the squad

    // These make an avatar the player of this side whose id he bears.
    void SetPlayerData(Ref<CQBPlayer> a_instance, bool a_bUserteam, bool isForMultiplayerBattingTeam) const;
    void SetBatsmanData(Ref<CQBPlayer> a_instance, bool a_bUserteam) const;
    void SetFielderData(Ref<CQBPlayer> a_instance, bool a_bUserteam) const;
    void SetWicketkeeperData(Ref<CQBPlayer> a_instance, bool a_bUserteam) const;
    static void ChackForAttributeOverridden(Ref<CQBPlayer>) {} // no career gives its player other attributes

    void checkForDomesticTeam() {}
    void setDataFromLS() {}
    void setLiveScenario() {}
};
