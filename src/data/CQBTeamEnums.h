/*
 * Classifies teams by kind of mode and by two separate difficulty scales.
 */
#pragma once

enum class CQBTeam_ETeamModeType { Domestic, International, QPL };
enum class CQBTeam_ETeamDifficulty { Beginner, Amateur, SemiPro, Pro, WorldClass };
/* Numbering starts at 0, so `Level1` is 0 and `Level15` is 14. */
enum class CQBTeam_ETeamLevelDifficulty {
    Level1,
    Level2,
    Level3,
    Level4,
    Level5,
    Level6,
    Level7,
    Level8,
    Level9,
    Level10,
    Level11,
    Level12,
    Level13,
    Level14,
    Level15,
};
