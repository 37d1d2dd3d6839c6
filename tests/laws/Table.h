// Reads the tables of laws.txt: "== name" begins a table, its first line has the names of the columns, and "#" begins a comment.
#pragma once

class LawsTableRow {
public:
    int Line = 0; // line number in laws.txt
    const std::string& operator[](const std::string& column) const;
    std::map<std::string, std::string> Cells;
};
std::vector<LawsTableRow> ReadLawsTable(const std::string& name);

std::vector<std::string> SplitText(const std::string& text, char at); // also removes the spaces around each part

// Throws an exception if `words` does not contain the word, because then laws.txt has a mistake.
template <class T> T ParseTableWord(const std::string& word, const std::map<std::string, T>& words) {
    const auto found = words.find(word);
    if (found == words.end()) throw std::runtime_error("nobody knows what \"" + word + "\" means");
    return found->second;
}
