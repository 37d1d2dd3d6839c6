// Numbers with a noun in the singular or plural, such as "1 run", "2 runs" or "3 MATCHES"
#pragma once

std::string SingularOrPlural(int number, std::string_view thing); // the noun without the number
std::string NumberAndNoun(int number, std::string_view thing);
