#include "bowling/StrokesSeen.h"
#include "fielding/CFielderSetting.h"
#include "foundation/CUtilities_Ranges.h"

void StrokesSeen::Add(Vec3 way, int runs) {
    constexpr size_t Remembered = 30;
    if (runs <= 0) return;
    Last.push_back({way, static_cast<float>(runs)});
    if (Last.size() > Remembered) Last.erase(Last.begin());
}
void StrokesSeen::Cover(CFieldingPreset& field, const CFielderSetting& setting, bool isPowerPlay, bool isMirrored) const {
    constexpr float InRing = 9, AtRope = 16, Deep = 45; // degrees to either side of a man, metres from the striker
    constexpr float Expected = 4;                       // runs, wherever nobody has struck yet
    auto strokes = Last;
    for (float turn = -100; turn <= 100; turn += 10)
        strokes.push_back({{std::sin(glm::radians(turn)), 0, -std::cos(glm::radians(turn))}, Expected});
    const auto& places = setting.m_ListOfFielderPosition;
    std::vector<std::vector<float>> saves; // what a man at each place saves of each stroke
    for (const auto& place : places) {
        const Vec3 there = place.m_Position - Vec3(0, 0, 9);
        const bool isDeep = glm::length(there) > Deep;
        auto& saved = saves.emplace_back();
        for (const auto& [way, runs] : strokes) {
            const float beside = Angle(there, isMirrored ? VectorUtils::Flip_x(way) : way) / (isDeep ? AtRope : InRing);
            saved.push_back(std::clamp(1.5f - beside, 0.0f, 1.0f) * (isDeep ? runs - 1 : runs));
        }
    }
    std::vector<size_t> men;
    for (const auto id : field.m_FieldersPosition)
        men.push_back(
            static_cast<size_t>(std::ranges::find(places, id, &CFielderPosition::m_FieldingPresetName) - places.begin()));
    if (std::ranges::count(men, places.size())) return;
    float most = 0;
    for (size_t moves = 0; moves < 2 * men.size(); ++moves) { // one man after the other, as long as it pays
        std::optional<CFieldingPreset> better;
        std::pair<size_t, size_t> move;
        for (size_t man = 0; man < men.size(); ++man) {
            std::vector<float> others(strokes.size()); // what they save without him
            for (size_t i = 0; i < men.size(); ++i)
                for (size_t stroke = 0; stroke < strokes.size() && i != man; ++stroke)
                    others[stroke] = std::max(others[stroke], saves[men[i]][stroke]);
            for (size_t place = 0; place < places.size(); ++place) {
                if (place != men[man] && std::ranges::count(men, place)) continue;
                float sum = 0;
                for (size_t stroke = 0; stroke < strokes.size(); ++stroke) sum += std::max(others[stroke], saves[place][stroke]);
                if (sum <= most) continue;
                CFieldingPreset tried = field;
                tried.m_FieldersPosition[man] = places[place].m_FieldingPresetName;
                if (!CRuleSystem().Allows(tried, setting, isPowerPlay)) continue;
                most = sum;
                move = {man, place};
                better = std::move(tried);
            }
        }
        if (!better) return;
        field = std::move(*better);
        men[move.first] = move.second;
    }
}
