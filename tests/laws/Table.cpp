#include "laws/Table.h"

#include "GameTest.h"

#include <fstream>

std::vector<std::string> SplitText(const std::string& text, char at) {
    std::vector<std::string> parts;
    std::istringstream rest(text);
    for (std::string part; std::getline(rest, part, at);) {
        part.erase(0, part.find_first_not_of(' '));
        part.erase(part.find_last_not_of(' ') + 1);
        parts.push_back(part);
    }
    return parts;
}

const std::string& LawsTableRow::operator[](const std::string& column) const {
    const auto cell = Cells.find(column);
    if (cell == Cells.end()) throw std::runtime_error("the table has no column \"" + column + "\"");
    return cell->second;
}

std::vector<LawsTableRow> ReadLawsTable(const std::string& name) {
    std::ifstream file(TestsFolder() + "/laws/laws.txt");
    std::vector<LawsTableRow> rows;
    std::vector<std::string> columns;
    bool isInside = false;
    int number = 0;
    for (std::string line; std::getline(file, line);) {
        ++number;
        line.erase(std::min(line.find('#'), line.size()));
        const auto cells = SplitText(line, '|');
        if (line.starts_with("==")) {
            isInside = SplitText(line.substr(2), '|') == std::vector{name};
        } else if (!isInside || cells.empty() || (cells.size() == 1 && cells[0].empty())) {
            continue;
        } else if (columns.empty()) {
            columns = cells;
        } else {
            auto& row = rows.emplace_back();
            row.Line = number;
            for (size_t i = 0; i < columns.size(); ++i) row.Cells[columns[i]] = i < cells.size() ? cells[i] : "";
        }
    }
    if (rows.empty()) throw std::runtime_error("laws.txt has no table \"" + name + "\"");
    return rows;
}
