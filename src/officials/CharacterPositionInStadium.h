#pragma once
#include "platform/maths/Maths.h"

enum class CGameSettings_EGameScenes;

struct CharacterPositionInStadium { // where somebody comes onto the field of a ground, or leaves it
    CGameSettings_EGameScenes m_GameScenes{};
    Vec3 m_CharacterPosition{0}, m_CharacterRotation{0}; // degrees
    Vec3 m_CharacterRotation01{0};                       // of a left-handed batsman

    // For the ground that is played on; none where the list is empty.
    static std::optional<CharacterPositionInStadium> Of(const std::vector<CharacterPositionInStadium>& places);
};
