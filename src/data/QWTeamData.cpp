/*
 * Describes the team records and their enums for JSON. Reading a team list goes through the shared
 * record reader, so one damaged team is dropped and the others stay.
 */
#include "data/QWTeamData.h"

#include "data/CQBTeamEnums.h"
#include "data/RecordList.h"

DESCRIBE_ENUM(CQBTeam_ETeamModeType, Domestic, International, QPL)
DESCRIBE_ENUM(CQBTeam_ETeamDifficulty, Beginner, Amateur, SemiPro, Pro, WorldClass)
DESCRIBE(QWTeamData, ID, CaptainID, Name, Flag, ScoreboardName, AssetExtension, TeamIcon, Type, Difficulty, JerseyNumberColor,
         Players)
DESCRIBE(QWPlayerAndTeamDataInfo, PlayerData, TeamData)

std::optional<QWTeamDataList> ReadTeamList(std::string_view json) { return ReadRecords<QWTeamData>(json, "team"); }
