#pragma once

// By how many per cent a difficulty level widens the ranges of the AI players' skills
struct PlayerAttributeDifficultyConfig {
    int DifficultyType = 0; // a CGameSettings::DifficultySettings
    int Speed = 0, Spin = 0, Agility = 0, Endurance = 0, Power = 0, Elevation = 0, Range = 0;
};
