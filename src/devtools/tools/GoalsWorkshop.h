// Writes the document of the weekly goals: weeks with up to fourteen goals, one of each kind.
#pragma once

struct WeeklyGoalsData;

class WeeklyGoalsDataEntry {
public:
    std::vector<WeeklyGoalsData> m_ListOfWeeklyGoals;
    bool SetWeeklyGoalListFromExistingData(const std::string& json);      // false, and the list stays, for a text that is none
    std::string Output() const;                                           // as the game reads it
    int FindWeek(const std::string& start, const std::string& end) const; // -1: there is none
    std::string Problem(const WeeklyGoalsData& week) const;               // empty: it can be added
};
// Every kind as "general_PlayTotalMatches" with what edits it; the goal is absent where the week has none.
struct GoalKind {
    std::string Name;
    std::function<bool(const WeeklyGoalsData&)> Has;
    std::function<void(WeeklyGoalsData&, bool)> Set;
    std::function<void(WeeklyGoalsData&)> Edit;
};
const std::vector<GoalKind>& GoalKinds();
