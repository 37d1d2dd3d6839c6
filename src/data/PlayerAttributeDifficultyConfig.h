#pragma once

// By how many per cent a difficulty level changes the attributes of the AI's players
struct PlayerAttributeDifficultyConfig {
    int DifficultyType = 0; // a CGameSettings::DifficultySettings
    int Speed = 0, Spin = 0, Agility = 0, Endurance = 0, Power = 0, Elevation = 0, Range = 0;
};
