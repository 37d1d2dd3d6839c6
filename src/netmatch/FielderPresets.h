#pragma once
#include "fielding/CFielderSetting.h"
#include "foundation/TableAsset.h"
#include "platform/maths/Maths.h"

namespace tAvmo::CricketGame::Data {
using FielderPositionName = CFielderSetting_EFieldingPositionName;

struct FielderPosition {
    FielderPositionName Name{};
    float Pos_x = 0, Pos_z = 0;
    FielderPositionName Key() const { return Name; }
};
struct FielderPreset {
    std::string NormalName, PowerPlayName;
    // the fielders' positions, as row numbers in the table of positions, counted from 1
    std::vector<uint32_t> Position;
    std::string Key() const { return NormalName; }
};

namespace Tables {
using FielderPositionsConfig = Foundation::TableAsset<FielderPositionName, FielderPosition>;
using FielderPresetsConfig = Foundation::TableAsset<std::string, FielderPreset>;
} // namespace Tables

class FielderPresets {
public:
    FielderPresets(std::shared_ptr<const Tables::FielderPresetsConfig> presets,
                   std::shared_ptr<const Tables::FielderPositionsConfig> positions);
    std::string DefaultPresetKey() const { return (*m_Presets)[0].NormalName; }
    std::vector<std::string> Keys() const;
    std::vector<Vec2> GetFielderPositionsByPresetKey(const std::string& presetKey) const;
    // Returns (x, z) in metres for the nine fielders other than bowler and wicketkeeper.
    std::vector<Vec2> GetPositions(const FielderPreset& preset) const;

private:
    std::shared_ptr<const Tables::FielderPresetsConfig> m_Presets;
    std::shared_ptr<const Tables::FielderPositionsConfig> m_Positions;
};
} // namespace tAvmo::CricketGame::Data
