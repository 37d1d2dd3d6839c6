#include "scoring/Milestones.h"
#include "data/CQBModelPlayer.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CTeamDataVO.h"

static std::map<int, int> HighestAnnouncedMilestone; // by player id

void Milestones::Reset(const CMatchDataVO& side) {
    HighestAnnouncedMilestone.clear();
    for (const auto& batsman : side.m_TeamData)
        if (batsman && batsman->m_ModelPlayer) MarkAnnounced(*batsman, batsman->m_RunsScored);
    auto& ofTeam = *side.m_Century;
    ofTeam.teamhalfcentury |= side.m_TotalScore >= 50;
    ofTeam.teamcentury |= side.m_TotalScore >= 100;
    ofTeam.teamdoublecentury |= side.m_TotalScore >= 200;
    ofTeam.teamtripelcentury |= side.m_TotalScore >= 300;
}
bool Milestones::IsAnnouncementDue(const CTeamDataVO& batsman, int runs) {
    if (!batsman.m_ModelPlayer || batsman.m_RunsScored < runs) return false;
    const auto told = HighestAnnouncedMilestone.find(batsman.m_ModelPlayer->m_iID);
    return told == HighestAnnouncedMilestone.end() || told->second < runs;
}
void Milestones::MarkAnnounced(const CTeamDataVO& batsman, int runs) {
    if (batsman.m_ModelPlayer) HighestAnnouncedMilestone[batsman.m_ModelPlayer->m_iID] = runs;
}
