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

struct CLevelAndEventPointsData { // the points of each event
    int m_RequiredPoints = 0;
    std::array<int, 18> m_Points{}; // by e_EventTypes
    CLevelAndEventPointsData() = default;
    explicit CLevelAndEventPointsData(const JSON& row);
};
struct CEventDetailsHolder {
    std::string m_EventName;
    int m_EventCount = 0, m_EventPoints = 0;
};

// Gathers points event by event, with a summary for batting and for bowling.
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
    std::array<int, 18> Counts{};
    Summary Batting, Bowling;
};
