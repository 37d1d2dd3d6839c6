/*
 * Lists the level names and the fields of the difficulty rows for the description macros, and
 * contains no logic.
 */
#include "modes/CAIDifficultyRamp.h"
#include "data/CQBTeamEnums.h"
#include "platform/core/Describe.h"

DESCRIBE_ENUM(CQBTeam_ETeamLevelDifficulty, Level1, Level2, Level3, Level4, Level5, Level6, Level7, Level8, Level9, Level10,
              Level11, Level12, Level13, Level14, Level15)
DESCRIBE(CCardLevel, m_eTeamLevel, m_playerlevel, m_AIPlayerlevel)
DESCRIBE(CAIDifficultyRamp, m_lstOfAIDifficulty)
