#include "devtools/tools/WeeklyGoalsEditor.h"
#include "liveops/WeeklyGoalsManager.h"
#include "platform/core/Describe.h"
#include "platform/tools/ToolWindows.h"

bool WeeklyGoalsDataEntry::SetWeeklyGoalListFromExistingData(const std::string& json) {
    std::vector<WeeklyGoalsData> read;
    if (!ReadJson(json, read)) return false;
    m_ListOfWeeklyGoals = std::move(read);
    return true;
}
std::string WeeklyGoalsDataEntry::Output() const { return WriteJson(m_ListOfWeeklyGoals); }
int WeeklyGoalsDataEntry::FindWeekIndex(const std::string& start, const std::string& end) const {
    const auto week = std::ranges::find_if(
        m_ListOfWeeklyGoals, [&](const auto& week) { return week.startDateUTC == start && week.endDateUTC == end; });
    return week == m_ListOfWeeklyGoals.end() ? -1 : static_cast<int>(week - m_ListOfWeeklyGoals.begin());
}
std::string WeeklyGoalsDataEntry::FindProblem(const WeeklyGoalsData& week) const {
    const auto isDate = [](const std::string& text) {
        return DateTime::Parse(text, WeeklyGoalsManager::DatePattern).has_value();
    };
    if (!isDate(week.startDateUTC) || !isDate(week.endDateUTC)) return "Error: Please enter start date";
    if (week.GetGoals().empty()) return "Error: Please select at least one type of goal";
    return "";
}

template <class Goal> static WeeklyGoalKind Kind(const char* name, std::shared_ptr<Goal> WeeklyGoalsData::* goal) {
    return {name, [goal](const WeeklyGoalsData& week) { return week.*goal != nullptr; },
            [goal](WeeklyGoalsData& week, bool isWanted) { week.*goal = isWanted ? std::make_shared<Goal>() : nullptr; },
            [goal](WeeklyGoalsData& week) { Tools::EditFields(TypeOf<Goal>(), (week.*goal).get()); }};
}
const std::vector<WeeklyGoalKind>& WeeklyGoalKinds() {
    using W = WeeklyGoalsData;
    static const std::vector<WeeklyGoalKind> kinds{Kind("Play matches", &W::general_PlayTotalMatches),
                                                   Kind("Win matches", &W::general_WinTotalMatches),
                                                   Kind("Bowl overs", &W::general_BowlTotalOvers),
                                                   Kind("Bat overs", &W::general_BatTotalOvers),
                                                   Kind("Win by wickets", &W::general_WinByWickets),
                                                   Kind("Team: runs", &W::teamBased_ScoreTotalRuns),
                                                   Kind("Team: wickets", &W::teamBased_TakeTotalWickets),
                                                   Kind("Team: boundaries", &W::teamBased_HitBoundaries),
                                                   Kind("Play against a team", &W::teamBased_PlayAgainstTeam),
                                                   Kind("Play as a team", &W::teamBased_PlayAsTeam),
                                                   Kind("Player: runs", &W::individual_ScoreRuns),
                                                   Kind("Player: wickets", &W::individual_TakeWickets),
                                                   Kind("Player: overs", &W::individual_BowlTotalOvers),
                                                   Kind("Player: boundaries", &W::individual_HitBoundaries)};
    return kinds;
}

namespace {
[[maybe_unused]] const bool IsWindowAdded = Tools::Add("Goal maker", [] {
    static WeeklyGoalsDataEntry entry;
    static WeeklyGoalsData week{.startDateUTC = DateTime::Utc().Format("dd-MM-yyyy 00:00:00")};
    static std::string text, message;
    static int changed = -1; // index of the week that is being edited; -1 for a new week
    if (week.endDateUTC.empty()) week.endDateUTC = DateTime{DateTime::Utc().Seconds + 7 * 86400}.Format("dd-MM-yyyy 00:00:00");
    Tools::TextField("begins", week.startDateUTC);
    Tools::TextField("ends", week.endDateUTC);
    for (const auto& kind : WeeklyGoalKinds()) {
        bool isWanted = kind.IsGoalInWeek(week);
        if (Tools::Checkbox(kind.Name, isWanted)) kind.AddOrRemoveGoalInWeek(week, isWanted);
        if (isWanted) kind.ShowGoalInputFields(week);
    }
    if (Tools::Button(changed < 0 ? "add the week" : "change the week")) {
        message = entry.FindProblem(week);
        if (message.empty()) {
            if (changed < 0)
                entry.m_ListOfWeeklyGoals.push_back(week);
            else
                entry.m_ListOfWeeklyGoals[static_cast<size_t>(changed)] = week;
            text = entry.Output();
            week = {};
            changed = -1;
        }
    }
    Tools::SameLine();
    if (Tools::Button("open this week")) {
        changed = entry.FindWeekIndex(week.startDateUTC, week.endDateUTC);
        if (changed >= 0) week = entry.m_ListOfWeeklyGoals[static_cast<size_t>(changed)];
        message = changed < 0 ? "The list has no week with these dates" : "";
    }
    Tools::Heading("The list: " + std::to_string(entry.m_ListOfWeeklyGoals.size()) + " weeks");
    Tools::MultilineField("goals", text, 6);
    if (Tools::Button("take this text")) {
        changed = -1; // the new list may be shorter
        message = entry.SetWeeklyGoalListFromExistingData(text) ? "" : "Ivalid json: Please enter correct format json";
    }
    Tools::SameLine();
    if (Tools::Button("try it in the game")) {
        const auto goals = WeeklyGoalsManager::Instance;
        message = goals && goals->ReplaceGoals(text) ? "The menu shows them" : "No week of it covers today";
    }
    if (!message.empty()) Tools::Text(message);
});
} // namespace
