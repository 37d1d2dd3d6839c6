#include "modes/CCareerModeManager.h"

#include "flow/CGameFSM.h"
#include "foundation/GameModes.h"

using Mode = CGameFSM_EGameMode;

bool CCareerModeManager::IsCareerModeSelected() const {
    const Mode mode = CGameFSM::S_FSM ? CGameFSM::S_FSM->CurrentGameMode : Mode::None;
    return mode == Mode::CareerMode || mode == Mode::CareerModeCompleteMatch || mode == Mode::Nets;
}

Ref<SceneObject> CCareerModeManager::FindDeepChild(Ref<SceneObject> parent, std::string_view name) {
    std::vector<Ref<SceneObject>> waiting{parent};
    for (size_t i = 0; i < waiting.size(); ++i) {
        const auto object = waiting[i];
        if (!object) continue;
        if (object->Name == name) return object;
        for (const auto& child : object->Children()) waiting.push_back(child);
    }
    return {};
}

void CCareerModeManager::RemoveCurrentFieldingPresetOfSkillMatch() {
    if (!m_FieldingPreseTypes.empty()) m_FieldingPreseTypes.erase(m_FieldingPreseTypes.begin());
}
