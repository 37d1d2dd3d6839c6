#include "match_screens/BatsmanData.h"
#include "data/CQBModelPlayer.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "scoring/CTeamDataVO.h"

void BatsmanData::SetData(std::shared_ptr<CTeamDataVO> batsman) {
    m_Batsman = std::move(batsman);
    MatchPages::WriteText(m_Name, m_Batsman->m_ModelPlayer->m_strPlayerDisplayName);
    MatchPages::WriteText(m_RunsScored, m_Batsman->m_RunsScored);
    MatchPages::WriteText(m_BallsFaced, "(" + std::to_string(m_Batsman->m_BallsFaced) + ")");
}

DESCRIBE(BatsmanData, m_Name, m_RunsScored, m_BallsFaced)
