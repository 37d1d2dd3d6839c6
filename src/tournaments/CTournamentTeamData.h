// Who takes part in each tournament, and in which group.
#pragma once
#include "data/CGameSettingsEnums.h"

enum class CTournamentBaseType { GROUP_BASE, ROUND_ROBIN };
struct CTournamentBase {
    CTournamentBaseType m_tournamentBaseType{};
    CGameSettings_ETournamentMode m_TournamentName{};
    std::vector<int> m_TeamsInTournament, m_TeamsInGroupA, m_TeamsInGroupB; // team ids
};
struct CTournamentTeamData {
    std::vector<CTournamentBase> m_TournamentTeamData;
};
