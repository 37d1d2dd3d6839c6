// Their progress and points tables.
#include "flow/CGameFSM.h"

Task<> CGameFSM::LoadTournamentData(std::string) {
    NOT_BUILT();
    return {};
}
Task<> CGameFSM::LoadCurrentGroupFixtureTeamData(std::string) {
    NOT_BUILT();
    return {};
}
void CGameFSM::ReSetTeamStats() { NOT_BUILT(); }
void CGameFSM::ResetGroupTourTeamStats() { NOT_BUILT(); }
std::shared_ptr<teamstats> CGameFSM::GetTeamStatsByID(int) const {
    NOT_BUILT();
    return {};
}
std::shared_ptr<teamstats> CGameFSM::GetGroupATeamStatsByID(int) const {
    NOT_BUILT();
    return {};
}
std::shared_ptr<teamstats> CGameFSM::GetGroupBTeamStatsByID(int) const {
    NOT_BUILT();
    return {};
}
bool CGameFSM::IsGroupATeam(int) const {
    NOT_BUILT();
    return {};
}
bool CGameFSM::IsGroupBTeam(int) const {
    NOT_BUILT();
    return {};
}
int CGameFSM::GetRoundRobinMatchesPlayed() const {
    NOT_BUILT();
    return {};
}
int CGameFSM::GetGroupTournamentMatchesPlayed() const {
    NOT_BUILT();
    return {};
}
