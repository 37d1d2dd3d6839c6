#pragma once
#include "platform/maths/Maths.h"

enum class CGameSettings_EGameScenes;

// where characters enter or leave the field of a certain ground
struct CharacterPositionInStadium {
    CGameSettings_EGameScenes m_GameScenes{};
    Vec3 m_CharacterPosition{0}, m_CharacterRotation{0}; // rotation in degrees
    Vec3 m_CharacterRotation01{0};                       // the rotation for a left-handed batsman

    // Returns the entry for the current ground, or nothing if the list is empty.
    static std::optional<CharacterPositionInStadium> ForSelectedStadium(const std::vector<CharacterPositionInStadium>& places);
};
