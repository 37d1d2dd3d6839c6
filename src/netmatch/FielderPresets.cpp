#include "netmatch/FielderPresets.h"

#include "foundation/DebugUtils.h"

namespace tAvmo::CricketGame::Data {
DESCRIBE_ENUM(FielderPositionName, None, Slip1, Slip2, Slip3, Slip4, Slip5, Slip6, Slip7, Slip8, Slip9, FlySlip, ShortThirdMan,
              SquareThirdMan, DeepThirdMan, FineThirdMan, SillyPoint, BackwardPoint, ForwardPoint, CoverPoint, DeepBackwardPoint,
              DeepPoint, DeepCoverPoint, ShortCover, ExtraCover, DeepCover, DeepExtraCover, sillyMidoff, ShortMidoff, DeepMidoff,
              WideLongoff, StraightLongoff, DeepMidon, ShortMidon, SillyMidon, StraightLongon, WideLongon, ShortMidwicket,
              DeepMidWicket, DeepForwardMidWicket, BackwardSquareLeg, ForwardSquareLeg, ShortLeg, DeepForwardSquareLeg,
              DeepSquareLeg, DeepBackwardSquareLeg, LegGully, LegSlip, BackwardShortLeg, ShortFineLeg, SquareFineLeg, DeepFineLeg,
              LongFineLeg, StraightFineLeg, MidWicket, MidOn, MidOff, Count)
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
    for (size_t i = 0; i < 9; ++i) {
        const FielderPosition position = (*m_Positions)[static_cast<int>(preset.Position.at(i)) - 1];
        positions.emplace_back(position.Pos_x, position.Pos_z);
    }
    return positions;
}
} // namespace tAvmo::CricketGame::Data
