#include "bowling/ScoringShotHistory.h"
#include "data/CGameSettings_Delivery.h"
#include "fielding/CFielderSetting.h"
#include "foundation/CUtilities_Ranges.h"

static constexpr Vec3 Wicket{0, 0, 9};

void ScoringShotHistory::Add(Vec3 way, int runs) {
    constexpr size_t Remembered = 30;
    if (runs <= 0) return;
    ScoringShotDirections.push_back(Normalised(way));
    if (ScoringShotDirections.size() > Remembered) ScoringShotDirections.erase(ScoringShotDirections.begin());
}
float ScoringShotHistory::RunsConceded(Vec3 fielder, Vec3 direction, float power) {
    // seconds to react, reach in metres, running speed in metres a second
    constexpr float Bends = 0.5f, Reach = 1.5f, Runs = 6.5f;
    constexpr float Speed = 32, Slowing = 2.5f;              // speed of the ball in metres a second, and its deceleration
    constexpr float Single = 1.8f, Two = 3.3f, Three = 4.5f; // seconds that the batsmen need for one, two and three runs
    for (float time = 0.2f; time < Three; time += 0.1f) {
        const Vec3 ball = Wicket + direction * (time * (power * Speed - time * Slowing));
        if (glm::length(ball) > CGameSettings::m_BoundaryCheck) break;
        if (time > Bends && glm::distance(fielder, ball) < Reach + Runs * (time - Bends))
            return time < Single ? 0 : time < Two ? 1 : 2;
    }
    return 4;
}
void ScoringShotHistory::AdjustField(CFieldingPreset& field, const CFielderSetting& setting, bool isPowerPlay, bool isMirrored,
                                     bool keepsSlip) const {
    std::vector<Vec3> strokes;
    for (const auto& stroke : ScoringShotDirections) strokes.push_back(isMirrored ? VectorUtils::Flip_x(stroke) : stroke);
    // adds shots in all directions, so that no wide gap remains where the batsmen have not scored yet
    for (float turn = -110; turn <= 110; turn += 5)
        strokes.push_back({std::sin(glm::radians(turn)), 0, -std::cos(glm::radians(turn))});
    const auto& places = setting.m_ListOfFielderPosition;
    // How much a fielder at each position would save, for each shot. Runs are squared, because one four is worse than two twos.
    std::vector<std::vector<float>> saves;
    for (const auto& place : places) {
        const Vec3 there = setting.GetFielderPosition(place.m_FieldingPresetName);
        auto& saved = saves.emplace_back();
        for (const auto& way : strokes) {
            const float runs = RunsConceded(there, way);
            saved.push_back(16 - runs * runs);
        }
    }
    std::vector<size_t> men;
    for (const auto id : field.m_FieldersPosition)
        men.push_back(
            static_cast<size_t>(std::ranges::find(places, id, &CFielderPosition::m_FieldingPresetName) - places.begin()));
    if (std::ranges::count(men, places.size())) return;
    float most = 0;
    for (size_t moves = 0; moves < 2 * men.size(); ++moves) { // moves one fielder at a time, as long as that saves more runs
        std::optional<CFieldingPreset> better;
        std::pair<size_t, size_t> move;
        for (size_t man = 0; man < men.size(); ++man) {
            if (keepsSlip && field.m_FieldersPosition[man] == CFielderSetting::EFieldingPositionName::Slip1) continue;
            std::vector<float> others(strokes.size()); // for each shot, the runs that the best of the other fielders would save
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
                if (!CRuleSystem().IsFieldAllowed(tried, setting, isPowerPlay)) continue;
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
