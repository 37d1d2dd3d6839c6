#include "scoring/Milestones.h"
#include "data/CQBModelPlayer.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CTeamDataVO.h"

static std::map<int, int> Announced; // the highest milestone that was announced, by player id

void Milestones::Reset(const CMatchDataVO& side) {
    Announced.clear();
    for (const auto& batsman : side.m_TeamData)
        if (batsman && batsman->m_ModelPlayer) MarkAnnounced(*batsman, batsman->m_RunsScored);
}
bool Milestones::IsDue(const CTeamDataVO& batsman, int runs) {
    if (!batsman.m_ModelPlayer || batsman.m_RunsScored < runs) return false;
    const auto told = Announced.find(batsman.m_ModelPlayer->m_iID);
    return told == Announced.end() || told->second < runs;
}
void Milestones::MarkAnnounced(const CTeamDataVO& batsman, int runs) {
    if (batsman.m_ModelPlayer) Announced[batsman.m_ModelPlayer->m_iID] = runs;
}
