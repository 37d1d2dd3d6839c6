// The tables of laws.txt: "== name" begins one, its first line names the columns, and "#" begins a remark.
#pragma once

class TableRow {
public:
    int Line = 0; // of the file
    const std::string& operator[](const std::string& column) const;
    std::map<std::string, std::string> Cells;
};
std::vector<TableRow> ReadTable(const std::string& name);

std::vector<std::string> SplitText(const std::string& text, char at); // its parts without the blanks around them

// What a word of the tables means to the game.
template <class T> T Meaning(const std::string& word, const std::map<std::string, T>& words) {
    const auto found = words.find(word);
    if (found == words.end()) throw std::runtime_error("nobody knows what \"" + word + "\" means");
    return found->second;
}
