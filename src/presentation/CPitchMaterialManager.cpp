/*
 * Picks a pitch material once, at the start, from the pitch type and the day mode, and gives it to
 * the pitch renderers. The type comes from the saved preference in two modes and from the match
 * settings in the others.
 */
#include "presentation/CPitchMaterialManager.h"

#include "data/CGameSettings_Match.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/StadiumEnums.h"

DESCRIBE(PitchMaterialsConfig, m_DayMode, m_DryPitch, m_GreenPitch, m_HardPitch)
DESCRIBE(CPitchMaterialManager, m_Pitch, m_PitchMaterialsConfig)

void CPitchMaterialManager::Start() {
    using enum CGameFSM_EGameMode;
    const auto mode = CurrentMode().Mode;
    const bool isChosen = mode == QuickMatch || mode == QPLTournament;
    const PitchType type = isChosen ? static_cast<PitchType>(Preferences::Get("PitchType", 0)) : CGameSettings::PitchType;
    const auto config =
        std::ranges::find(m_PitchMaterialsConfig, CGameSettings::m_SelectedDayMode, &PitchMaterialsConfig::m_DayMode);
    // Without an entry for the day mode, the renderers keep the materials they have.
    if (config == m_PitchMaterialsConfig.end()) return;
    switch (type) {
    // An unset type falls through to the hard pitch.
    case PitchType::None:
    case PitchType::Hard: return SetPitchMaterial(config->m_HardPitch);
    case PitchType::Dusty: return SetPitchMaterial(config->m_DryPitch);
    case PitchType::Green: return SetPitchMaterial(config->m_GreenPitch);
    }
}

void CPitchMaterialManager::SetPitchMaterial(const std::shared_ptr<Material>& material) {
    if (!material) return;
    // The dampness goes into a copy, so the configured material stays dry for later matches. All
    // the pitch renderers share this one copy.
    const auto copy = std::make_shared<Material>(*material);
    // rain that has made the outfield wet has also fallen on the pitch
    if (CGameSettings::OutfieldType == OutfieldType::Wet) copy->Set("_Damp", 0.8f);
    for (const Ref<Renderer>& renderer : m_Pitch) renderer->Materials = {copy};
}
