#pragma once

class JSON;

enum class e_EventTypes {
    Single,
    Four_Boundary,
    Six_Boundary,
    BattingHatrick,
    Partnership_50_Runs,
    Partnership_100_Runs,
    Half_Century,
    Century,
    Dot_Ball,
    Maiden_Over,
    Catch,
    Runout,
    LBW,
    Clean_Bowled,
    Wicket_Hatrick,
    Individual_10_Wickets,
    Match_Won,
    Review_Result_Is
};

struct CLevelAndEventPointsData { // how many points each event is worth
    int m_RequiredPoints = 0, m_EventSingle = 0, m_EventFourBoundary = 0, m_EventSixBoundary = 0, m_EventBattingHatrick = 0;
    int m_EventRuns50PartnerShip = 0, m_EventRuns100PartnerShip = 0, m_EventIndividual50Runs = 0, m_EventIndividual100Runs = 0;
    int m_EventDotBowl = 0, m_EventMaidenOver = 0, m_EventCatch = 0, m_EventRunout = 0, m_EventLBW = 0, m_EventCleanBowled = 0;
    int m_EventBowlingHatrick = 0, m_EventIndividual10Wickets = 0, m_EventMatchWon = 0, m_EventReviewResults = 0;
    int PointsFor(e_EventTypes event) const;
    CLevelAndEventPointsData() = default;
    explicit CLevelAndEventPointsData(const JSON& row);
};
struct CEventDetailsHolder {
    std::string m_EventName;
    int m_EventCount = 0, m_EventPoints = 0;
};

// Adds up experience points event by event, with separate summaries for batting and bowling.
class CExperiencePointsSystem {
public:
    enum class e_EventCatagory { Batting, Bowling };
    using LevelUp = std::function<void()>;
    using Summary = std::map<e_EventTypes, CEventDetailsHolder>;

    LevelUp m_IsLevelUp;
    int m_LastUpdatedLevel = 0;
    float m_UserCurrentExperiencePoints = 0, m_UserLevelProgressionPoints = 0, m_TempPoints = 0;
    CLevelAndEventPointsData m_ListOfLevelAndEventPoints;

    void LoadLevelAndEventPointsData(const std::string& file);
    void AddExpPoints(e_EventTypes event, LevelUp callback = {});
    int GetUserExperiencePoints() const { return static_cast<int>(m_UserCurrentExperiencePoints); }
    int GetUserLevelProgressionPoints() const { return static_cast<int>(m_UserLevelProgressionPoints); }
    int GetUserCurrentLevel() const;
    void SaveLastUpdatedLevel() { m_LastUpdatedLevel = GetUserCurrentLevel(); }
    void PostPLVEventOnLevelUp() { m_LastUpdatedLevel = std::max(m_LastUpdatedLevel, GetUserCurrentLevel()); }
    void ResetExperiencePointsSystem();
    const Summary& GetBattingEventsDictionary() const { return Batting; }
    const Summary& GetBowlingEventsDictionary() const { return Bowling; }

private:
    std::array<int, 18> ExperienceEventCounts{};
    Summary Batting, Bowling;
};
