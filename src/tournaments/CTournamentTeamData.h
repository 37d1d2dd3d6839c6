// The teams of each tournament, and their groups.
#pragma once

enum class CGameSettings_ETournamentMode;

enum class CTournamentBaseType { GROUP_BASE, ROUND_ROBIN };
struct CTournamentBase {
    CTournamentBaseType m_tournamentBaseType{};
    CGameSettings_ETournamentMode m_TournamentName{};
    std::vector<int> m_TeamsInTournament, m_TeamsInGroupA, m_TeamsInGroupB; // team ids
};
struct CTournamentTeamData {
    using Mode = CGameSettings_ETournamentMode;
    std::vector<CTournamentBase> m_TournamentTeamData;
    bool IsGroupATeam(int teamID, Mode tournament) const {
        return IsTeamInList(&CTournamentBase::m_TeamsInGroupA, teamID, tournament);
    }
    bool IsGroupBTeam(int teamID, Mode tournament) const {
        return IsTeamInList(&CTournamentBase::m_TeamsInGroupB, teamID, tournament);
    }
    bool IsTeamExist(int teamID, Mode tournament) const {
        return IsTeamInList(&CTournamentBase::m_TeamsInTournament, teamID, tournament);
    }
    const std::vector<int>* GetTeamListByTournament(Mode tournament) const; // null if the tournament has no entry

private:
    bool IsTeamInList(std::vector<int> CTournamentBase::* list, int teamID, Mode tournament) const;
};
