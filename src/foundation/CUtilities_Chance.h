// Choices by odds.
#pragma once
#include "platform/core/Describe.h"

class Random;
class CPlayerData;

namespace CUtilities {
template <class K> using Weights = std::vector<std::pair<K, double>>;

// These order the caller's list by rising weight. Text keys have their chance in per cent: what is missing from 100 is the
// chance of an empty answer. The weights of numbers only count against each other; -1 where none has any.
std::string ProbabilityGenerator(Weights<std::string>& a_elements);
int ProbabilityGenerator(Weights<int>& a_elements);
int16_t ProbabilityGenerator(Weights<int16_t>& a_elements, Random* m_Random = nullptr);
int ProbabilityGeneratorForCards(Weights<int>& a_elements);

// What a draw from 0 up to 1 picks.
std::string PickByWeight(Weights<std::string>& a_elements, double draw);
int PickByWeight(Weights<int>& a_elements, double draw);
int16_t PickByWeight(Weights<int16_t>& a_elements, double draw);

// Below zero, zero or above, as the first stands before, beside or after the second.
int Compare2(const std::pair<std::string, double>& a, const std::pair<std::string, double>& b);
int Compare2(const std::pair<int, double>& a, const std::pair<int, double>& b);
int Compare2(const std::pair<int16_t, double>& a, const std::pair<int16_t, double>& b);
int Compare2(const std::pair<int, int>& a, const std::pair<int, int>& b);
int Compare2(const CPlayerData& a, const CPlayerData& b);

// A test of skill: never passed at the lower limit, always at the upper one.
bool IsProbabilityOfNumberLiesInRange(float a_number, float a_lowerLimit, float a_upperLimit, float& catchRandomNo);

int RandomIndex(size_t count);
template <class E> E RandomEnumValue() {
    const auto names = Types::EnumNames(typeid(E));
    return *MemberNamed<E>(names.at(static_cast<size_t>(RandomIndex(names.size()))));
}
} // namespace CUtilities

namespace ArrayUtility {
// With a key, no number comes again before all of them have come, over restarts too.
int GetRandomNum(int min, int max, const std::string& key = {});
std::vector<int> StringToIntList(std::string_view text); // "3,1,2"; throws for anything else
std::string IntListToString(const std::vector<int>& list);
} // namespace ArrayUtility
