#pragma once
#include "platform/core/Describe.h"

class Random;
class CPlayerData;

namespace CUtilities {
template <class K> using Weights = std::vector<std::pair<K, double>>;

// Weighted random choice, which sorts the caller's list by weight. The weights of text keys are percentages: if their sum is
// below 100, the result can be empty. For numbers only the ratio of the weights matters, and the result is -1 if all weights
// are 0.
std::string ProbabilityGenerator(Weights<std::string>& a_elements);
int ProbabilityGenerator(Weights<int>& a_elements);
int16_t ProbabilityGenerator(Weights<int16_t>& a_elements, Random* m_Random = nullptr);
int ProbabilityGeneratorForCards(Weights<int>& a_elements);

// Chooses by weight with a given random number, which is at least 0 and below 1.
std::string PickByWeight(Weights<std::string>& a_elements, double draw);
int PickByWeight(Weights<int>& a_elements, double draw);
int16_t PickByWeight(Weights<int16_t>& a_elements, double draw);

// Comparison for sorting: negative, 0 or positive
int Compare2(const std::pair<std::string, double>& a, const std::pair<std::string, double>& b);
int Compare2(const std::pair<int, double>& a, const std::pair<int, double>& b);
int Compare2(const std::pair<int16_t, double>& a, const std::pair<int16_t, double>& b);
int Compare2(const std::pair<int, int>& a, const std::pair<int, int>& b);
int Compare2(const CPlayerData& a, const CPlayerData& b);

// A random test of a skill. It never succeeds at the lower limit and always at the upper one.
bool IsProbabilityOfNumberLiesInRange(float a_number, float a_lowerLimit, float a_upperLimit, float& catchRandomNo);

int RandomIndex(size_t count);
template <class E> E RandomEnumValue() {
    const auto names = Types::EnumNames(typeid(E));
    return *EnumMemberNamed<E>(names.at(static_cast<size_t>(RandomIndex(names.size()))));
}
} // namespace CUtilities

namespace ArrayUtility {
// With a `key`, no number is repeated until all have been drawn. The drawn numbers are stored, so this also holds after a
// restart.
int GetRandomNum(int min, int max, const std::string& key = {});
// expects a text such as "3,1,2", otherwise throws `std::invalid_argument`
std::vector<int> StringToIntList(std::string_view text);
std::string IntListToString(const std::vector<int>& list);
} // namespace ArrayUtility
