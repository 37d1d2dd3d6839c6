#include "officials/CharacterPositionInStadium.h"
#include "data/CGameSettings_Match.h"
#include "platform/core/Describe.h"
#include "presentation/ground/Grounds.h"

std::optional<CharacterPositionInStadium>
CharacterPositionInStadium::ForSelectedStadium(const std::vector<CharacterPositionInStadium>& places) {
    return Grounds::FindOrDeriveRowForGround<CharacterPositionInStadium>(
        places, &CharacterPositionInStadium::m_GameScenes, CGameSettings::m_SelectedStadiumScene,
        [](auto& place, const Grounds::StadiumEntranceRotation& turned) {
            place.m_CharacterPosition = turned.RotatePosition(place.m_CharacterPosition);
            place.m_CharacterRotation = turned.RotateAngles(place.m_CharacterRotation);
            place.m_CharacterRotation01 = turned.RotateAngles(place.m_CharacterRotation01);
        });
}

DESCRIBE(CharacterPositionInStadium, m_GameScenes, m_CharacterPosition, m_CharacterRotation, m_CharacterRotation01)
