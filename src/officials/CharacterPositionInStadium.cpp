#include "officials/CharacterPositionInStadium.h"
#include "data/CGameSettings_Match.h"
#include "platform/core/Describe.h"
#include "presentation/ground/Grounds.h"

std::optional<CharacterPositionInStadium> CharacterPositionInStadium::Of(const std::vector<CharacterPositionInStadium>& places) {
    return Grounds::Row<CharacterPositionInStadium>(
        places, &CharacterPositionInStadium::m_GameScenes, CGameSettings::m_SelectedStadiumScene,
        [](auto& place, const Grounds::Turned& turned) {
            place.m_CharacterPosition = turned.Place(place.m_CharacterPosition);
            place.m_CharacterRotation = turned.Rotation(place.m_CharacterRotation);
            place.m_CharacterRotation01 = turned.Rotation(place.m_CharacterRotation01);
        });
}

DESCRIBE(CharacterPositionInStadium, m_GameScenes, m_CharacterPosition, m_CharacterRotation, m_CharacterRotation01)
