/*
 * Steps through the keys of the shared field presets, shows the current one in the label and
 * announces each change with `FielderPresetChangedSignal`. `Start` only fills the label and fires
 * nothing, so listeners don't hear of the initial preset from here.
 */
#include "netmatch/UIFieldingPreset.h"

#include "netmatch/ProjectInstaller.h"
#include "netmatch/Signals.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

namespace tAvmo::CricketGame::GameUI {
DESCRIBE(UIFieldingPreset, m_PresetName)
DESCRIBE_ACTIONS(UIFieldingPreset, OnPrevPreset, OnNextPreset)

std::string UIFieldingPreset::CurrentFieldPresetName() const {
    return ProjectInstaller::Get().FielderPresets->Keys().at(static_cast<size_t>(m_CurrentPresetIndex));
}
void UIFieldingPreset::Start() { m_PresetName->Text = CurrentFieldPresetName(); }
void UIFieldingPreset::ChangeFieldPreset(int by) {
    const int count = static_cast<int>(ProjectInstaller::Get().FielderPresets->Keys().size());
    // Adding `count` keeps the left side of % from going negative, so both ends wrap around. With
    // 5 presets, a step back from 0 gives 4 % 5 = 4, and a step forward from 4 gives 10 % 5 = 0.
    m_CurrentPresetIndex = (m_CurrentPresetIndex + by + count) % count;
    m_PresetName->Text = CurrentFieldPresetName();
    ProjectInstaller::Get().Signals->Fire(FielderPresetChangedSignal{CurrentFieldPresetName()});
}
} // namespace tAvmo::CricketGame::GameUI
