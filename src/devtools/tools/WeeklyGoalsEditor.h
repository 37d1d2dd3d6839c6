// Writes the document of the weekly goals: each week has up to fourteen goals, at most one of each kind.
#pragma once

struct WeeklyGoalsData;

class WeeklyGoalsDataEntry {
public:
    std::vector<WeeklyGoalsData> m_ListOfWeeklyGoals;
    // returns false and keeps the old list if the text is invalid
    bool SetWeeklyGoalListFromExistingData(const std::string& json);
    std::string Output() const; // returns the list as the JSON document that the game reads
    int FindWeekIndex(const std::string& start, const std::string& end) const; // -1 if there is no such week
    std::string FindProblem(const WeeklyGoalsData& week) const; // describes the first mistake in the week; empty if there is none
};
// One kind of goal, such as `general_PlayTotalMatches`, with functions that find, add and edit this goal in a week.
struct WeeklyGoalKind {
    std::string Name;
    std::function<bool(const WeeklyGoalsData&)> IsGoalInWeek;
    std::function<void(WeeklyGoalsData&, bool)> AddOrRemoveGoalInWeek;
    std::function<void(WeeklyGoalsData&)> ShowGoalInputFields;
};
const std::vector<WeeklyGoalKind>& WeeklyGoalKinds();
