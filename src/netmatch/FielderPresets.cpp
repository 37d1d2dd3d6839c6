/*
 * Turns a named field setting into coordinates by joining two tables: a preset lists row numbers,
 * and the table of positions gives x and z for each row. Both tables are shared and read-only.
 */
#include "netmatch/FielderPresets.h"

#include "foundation/DebugUtils.h"

namespace tAvmo::CricketGame::Data {
DESCRIBE(FielderPosition, Name, Pos_x, Pos_z)
DESCRIBE(FielderPreset, NormalName, PowerPlayName, Position)
namespace Tables {
DESCRIBE(FielderPositionsConfig, m_Rows)
DESCRIBE(FielderPresetsConfig, m_Rows)
} // namespace Tables

FielderPresets::FielderPresets(std::shared_ptr<const Tables::FielderPresetsConfig> presets,
                               std::shared_ptr<const Tables::FielderPositionsConfig> positions)
    : m_Presets(std::move(presets)), m_Positions(std::move(positions)) {}

std::vector<std::string> FielderPresets::Keys() const {
    std::vector<std::string> keys;
    for (const FielderPreset& preset : *m_Presets) keys.push_back(preset.Key());
    return keys;
}

std::vector<Vec2> FielderPresets::GetFielderPositionsByPresetKey(const std::string& presetKey) const {
    return GetPositions(m_Presets->Lookup(presetKey));
}

std::vector<Vec2> FielderPresets::GetPositions(const FielderPreset& preset) const {
    DebugUtils::Log("Fetching preset: " + preset.NormalName);
    std::vector<Vec2> positions;
    // A preset must list at least nine positions, or `at` throws. Further entries are ignored.
    for (size_t i = 0; i < 9; ++i) {
        // Row numbers start at 1 and the table's index at 0, so 1 picks the first row. A row
        // number of 0 is not valid.
        const FielderPosition position = (*m_Positions)[static_cast<int>(preset.Position.at(i)) - 1];
        positions.emplace_back(position.Pos_x, position.Pos_z);
    }
    return positions;
}
} // namespace tAvmo::CricketGame::Data
