/*
 * Makes random choices: by weight, by skill, and from a range without repeats. The weighted
 * functions sort the list in ascending order, scale a draw from [0, 1) to a position, and walk the
 * running sum until it passes that position. The range function keeps the numbers already drawn as
 * text in `Preferences`.
 */
#include "foundation/CUtilities_Chance.h"

#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Random.h"
#include "platform/storage/Storage.h"

namespace {
double Draw(Random& source) { return static_cast<double>(source.Next() >> 11) / 9007199254740992.0; } // uniform in [0, 1)
double Draw() {
    // a separate generator, whose seed comes from the shared one, so that the same match seed gives the same results
    Random source(Random::Shared().Next());
    return Draw(source);
}

template <class T> int Order(T a, T b) { return a < b ? -1 : b < a ? 1 : 0; }

template <class K> void SortByWeight(CUtilities::Weights<K>& elements) {
    // Stable, so elements of equal weight keep the caller's order and the same draw gives the same
    // result.
    std::stable_sort(elements.begin(), elements.end(),
                     [](const auto& a, const auto& b) { return CUtilities::Compare2(a, b) < 0; });
}

// With weights 20 and 30, the position 25 is not below the first sum 20 but below the second sum
// 50, so the second key is chosen; the position 70 gives `nobody`. The comparison is strict, so an
// element of weight 0 is never chosen.
template <class K> K Pick(const CUtilities::Weights<K>& sorted, double at, K nobody) {
    double sum = 0;
    for (const auto& [key, weight] : sorted)
        if (at < (sum += weight)) return key;
    return nobody;
}

template <class K> K PickByRelativeWeight(CUtilities::Weights<K>& elements, double draw) {
    SortByWeight(elements);
    // summed in the same order as in `Pick`, so that rounding errors cannot prevent the last element from being chosen
    double total = 0;
    for (const auto& element : elements) total += element.second;
    // With weights 1 and 3, a draw of 0.5 becomes position 2, which lies in the second element.
    // For an empty list or a total of 0, no sum exceeds the position and the result is -1.
    return Pick(elements, draw * total, static_cast<K>(-1));
}
} // namespace

namespace CUtilities {
std::string PickByWeight(Weights<std::string>& a_elements, double draw) {
    SortByWeight(a_elements);
    return Pick(a_elements, draw * 100, std::string());
}
int PickByWeight(Weights<int>& a_elements, double draw) { return PickByRelativeWeight(a_elements, draw); }
int16_t PickByWeight(Weights<int16_t>& a_elements, double draw) { return PickByRelativeWeight(a_elements, draw); }

std::string ProbabilityGenerator(Weights<std::string>& a_elements) { return PickByWeight(a_elements, Draw()); }
int ProbabilityGenerator(Weights<int>& a_elements) { return PickByWeight(a_elements, Draw()); }
int16_t ProbabilityGenerator(Weights<int16_t>& a_elements, Random* m_Random) {
    // With its own generator, the caller controls the sequence and the shared generator is not
    // advanced.
    return PickByWeight(a_elements, m_Random ? Draw(*m_Random) : Draw());
}
int ProbabilityGeneratorForCards(Weights<int>& a_elements) {
    // Seeded once, at the first call. Later calls continue this sequence and leave the shared
    // generator alone.
    static Random m_Random(Random::Shared().Next());
    return PickByWeight(a_elements, Draw(m_Random));
}

int Compare2(const std::pair<std::string, double>& a, const std::pair<std::string, double>& b) {
    return Order(a.second, b.second);
}
int Compare2(const std::pair<int, double>& a, const std::pair<int, double>& b) { return Order(a.second, b.second); }
int Compare2(const std::pair<int16_t, double>& a, const std::pair<int16_t, double>& b) { return Order(a.second, b.second); }
int Compare2(const std::pair<int, int>& a, const std::pair<int, int>& b) { return Order(a.second, b.second); }

bool IsProbabilityOfNumberLiesInRange(float a_number, float a_lowerLimit, float a_upperLimit, float& catchRandomNo) {
    // The limits may be given in either order.
    const auto [low, high] = std::minmax(a_lowerLimit, a_upperLimit);
    const float number = std::clamp(a_number, low, high);
    if (number == high) {
        catchRandomNo = number;
        return true;
    }
    // The range drawn from ends 10 above the number, so the chance is the distance from the lower
    // limit divided by that distance plus 10. For 30 between 0 and 100 it is 30 / 40, or 75%.
    const float top = number + 10;
    // Mirrors the draw within its range, so that a result equal to `low`, which would count as a
    // success at the lower limit, does not occur.
    catchRandomNo = low + top - Random::Shared().Between(low, top);
    return catchRandomNo <= number;
}

int RandomIndex(size_t count) { return Random::Shared().Between(0, static_cast<int>(count)); }
} // namespace CUtilities

namespace ArrayUtility {
// Both `min` and `max` can be drawn.
int GetRandomNum(int min, int max, const std::string& key) {
    if (min == max) return max;
    const auto draw = [&] { return Random::Shared().Between(min, max + 1); };
    if (key.empty()) return draw();

    std::vector<int> used;
    try {
        used = StringToIntList(Preferences::Get(key, ""));
    } catch (const std::invalid_argument& problem) {
        // The list is still empty after a failed parse, so a new round starts.
        DebugUtils::Warning("The numbers under " + key + " begin anew: " + problem.what());
    }
    // The range holds `max - min + 1` numbers: for 1 to 3, a list of three is full because 3 > 2.
    // Without clearing it, the loop below would never end. The wider type keeps the subtraction
    // from overflowing. A key has to stay with one range, since the stored numbers are only
    // counted here.
    if (static_cast<int64_t>(used.size()) > static_cast<int64_t>(max) - min) used.clear();
    int number = draw();
    while (std::ranges::find(used, number) != used.end()) number = draw();
    used.push_back(number);
    Preferences::Set(key, IntListToString(used));
    return number;
}

std::vector<int> StringToIntList(std::string_view text) {
    std::vector<int> list;
    while (!text.empty()) {
        const size_t comma = text.find(',');
        list.push_back(CUtilities::ParseInteger<int>(text.substr(0, comma)));
        // Without this check, "3,1," would pass, because the remaining text is empty and ends the
        // loop. An empty text as a whole gives an empty list.
        if (comma == text.size() - 1) throw std::invalid_argument("a number is missing at the end");
        text.remove_prefix(comma == std::string_view::npos ? text.size() : comma + 1);
    }
    return list;
}

std::string IntListToString(const std::vector<int>& list) {
    std::string text;
    for (const int number : list) text += (text.empty() ? "" : ",") + std::to_string(number);
    return text;
}
} // namespace ArrayUtility
