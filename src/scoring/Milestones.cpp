#include "scoring/Milestones.h"
#include "data/CQBModelPlayer.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CTeamDataVO.h"

static std::map<int, int> Told; // the highest milestone that was announced, by player id

void Milestones::Begin(const CMatchDataVO& side) {
    Told.clear();
    for (const auto& batsman : side.m_TeamData)
        if (batsman && batsman->m_ModelPlayer) Tell(*batsman, batsman->m_RunsScored);
}
bool Milestones::IsDue(const CTeamDataVO& batsman, int runs) {
    if (!batsman.m_ModelPlayer || batsman.m_RunsScored < runs) return false;
    const auto told = Told.find(batsman.m_ModelPlayer->m_iID);
    return told == Told.end() || told->second < runs;
}
void Milestones::Tell(const CTeamDataVO& batsman, int runs) {
    if (batsman.m_ModelPlayer) Told[batsman.m_ModelPlayer->m_iID] = runs;
}
