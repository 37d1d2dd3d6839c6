/*
 * Fills a table of career statistics with a row for each figure and a column for each match
 * length. A cell carries the text to write and a number by which its bar is scaled. The number is
 * compared only within its row, so the longest bar marks the best length for that figure and says
 * nothing about other rows.
 */
#include "menus/Page2DetailedView.h"
#include "match_screens/MatchPages.h"
#include "menus/UserProfileManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include <fmt/format.h>

namespace {
// The default stands for "no value": a dash, and a zero that hides the bar.
struct Cell {
    std::string Text = "-";
    float Value = 0;
};
Cell IntegerCell(int number) { return number < 1 ? Cell() : Cell{std::to_string(number), static_cast<float>(number)}; }
// Shows both numbers but compares their sum: 12 and 3 give "12,3" with the value 15.
Cell TwoIntegersCell(int one, int other) {
    return one + other < 1 ? Cell() : Cell{fmt::format("{},{}", one, other), static_cast<float>(one + other)};
}
Cell DecimalCell(float number) { return number > 0 ? Cell{fmt::format("{:.2f}", number), number} : Cell(); }

using Data = OverBasedProfileData;
// Entries are paired with `m_Rows` by index, so the order here must be that of the rows in the
// scene.
constexpr Cell (*Figures[])(const Data&) = {
    [](const Data& data) { return IntegerCell(data.TotalRuns); },
    [](const Data& data) { return IntegerCell(data.HighestScore); },
    [](const Data& data) { return DecimalCell(data.BattingAverage); },
    [](const Data& data) { return DecimalCell(data.StrikeRate); },
    [](const Data& data) { return TwoIntegersCell(data.FoursCount, data.SixCount); },
    [](const Data& data) { return TwoIntegersCell(data.FiftyCount, data.HundredsCount); },
    [](const Data& data) { return IntegerCell(data.RunsConsumed); },
    [](const Data& data) { return IntegerCell(data.TotalWickets); },
    [](const Data& data) { return DecimalCell(data.BowlingAverage); },
    [](const Data& data) { return IntegerCell(data.Maidens); },
    [](const Data& data) { return IntegerCell(data.Hattricks); },
    [](const Data& data) { return IntegerCell(data.FivePlusWickets); },
};
// The order of these lengths is the order of the columns.
constexpr int MatchLengthsInOvers[]{2, 5, 10, 20, 50, 90};
} // namespace

void Page2DetailedView::DisplayAllUserProfileDetails(UserProfileData& data) {
    for (size_t row = 0; row < std::min(m_Rows.size(), std::size(Figures)); ++row) {
        std::vector<Cell> cells;
        for (const int overs : MatchLengthsInOvers) {
            const auto& record = data.StatisticsForOvers(overs);
            // A length without a record still gets a cell, which keeps the later columns in place.
            cells.push_back(record ? Figures[row](*record) : Cell());
        }
        const float most = std::ranges::max(cells, {}, &Cell::Value).Value;
        const auto places = m_Rows[row] ? m_Rows[row]->Children() : std::vector<Ref<SceneObject>>();
        // `k` walks through the children, while `cell` advances only at those that have a "Text".
        for (size_t k = 0, cell = 0; k < places.size() && cell < cells.size(); ++k) {
            const auto text = places[k]->Find("Text");
            if (!text) continue; // a child without "Text" is the row's title, not a cell
            MatchPages::WriteText(text->Get<Label>(), cells[cell].Text);
            if (const auto bar = places[k]->Find("Bar")) {
                bar->SetActive(cells[cell].Value > 0);
                // The largest value fills its bar: 50 beside a maximum of 200 gives 0.25. A row
                // without values would divide by zero.
                bar->Get<Picture>()->Fill = most > 0 ? cells[cell].Value / most : 0;
            }
            ++cell;
        }
    }
}

DESCRIBE(Page2DetailedView, m_Rows)
