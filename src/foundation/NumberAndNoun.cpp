#include "foundation/NumberAndNoun.h"

std::string SingularOrPlural(int number, std::string_view thing) {
    std::string word(thing);
    if (number == 1 || word.empty()) return word;
    const bool isLoud = std::isupper(static_cast<unsigned char>(word.back())) != 0;
    const auto endsIn = [&](std::string_view quiet, std::string_view loud) { return word.ends_with(isLoud ? loud : quiet); };
    if (endsIn("ry", "RY")) {
        word.pop_back();
        return word + (isLoud ? "IES" : "ies");
    }
    return word + (endsIn("ch", "CH") || endsIn("x", "X") ? (isLoud ? "ES" : "es") : (isLoud ? "S" : "s"));
}
std::string NumberAndNoun(int number, std::string_view thing) {
    return std::to_string(number) + " " + SingularOrPlural(number, thing);
}
