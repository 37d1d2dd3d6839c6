#include "data/CGameSettings_Match.h"
#include "officials/CharacterPositionInStadium.h"
#include "platform/core/Describe.h"

const CharacterPositionInStadium* CharacterPositionInStadium::Of(const std::vector<CharacterPositionInStadium>& places) {
    const auto found =
        std::ranges::find(places, CGameSettings::m_SelectedStadiumScene, &CharacterPositionInStadium::m_GameScenes);
    return found == places.end() ? nullptr : &*found;
}

DESCRIBE(CharacterPositionInStadium, m_GameScenes, m_CharacterPosition, m_CharacterRotation, m_CharacterRotation01)
