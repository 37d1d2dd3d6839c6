#include "scoring/CPartnership.h"

#include "data/CGameSettings_Innings.h"

CPartnership::CPartnership(int batsman1, int batsman2)
    : m_iBatsmanID1(batsman1), m_iBatsmanID2(batsman2), m_userBatting(CGameSettings::IsPlayerBatting) {}
void CPartnership::SetpartnershipRun(int a_runscored, int a_ballFaced) {
    m_iRunScored = static_cast<int16_t>(m_iRunScored + a_runscored);
    m_iBallFaced = static_cast<int16_t>(m_iBallFaced + a_ballFaced);
}
bool CPartnership::CheckForPartnershipObject(int batsman1, int batsman2) const {
    return std::minmax(m_iBatsmanID1, m_iBatsmanID2) == std::minmax(batsman1, batsman2);
}
