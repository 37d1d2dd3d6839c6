#pragma once

struct CBallDataVO;

std::string SymbolOf(const CBallDataVO& ball); // as the strip of an over writes it: "4", "WK", "1WD"
