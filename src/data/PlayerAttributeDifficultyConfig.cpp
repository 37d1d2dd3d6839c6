#include "data/PlayerAttributeDifficultyConfig.h"

#include "platform/core/Describe.h"

DESCRIBE(PlayerAttributeDifficultyConfig, DifficultyType, Speed, Spin, Agility, Endurance, Power, Elevation, Range)
