#include "scoring/CTeamDataVO.h"

#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "foundation/CUtilities_Text.h"

void CTeamDataVO::setData(const CTeamDataVO& data) {
    *this = data;
    if (!m_ModelPlayer) return;
    if (CUtilities::GetPlayerFullName(m_ModelPlayer->m_strPlayerDisplayName).size() > 1) // no longer the short name
        if (const auto record = DataManager::Instance()->GetPlayerDataById(m_ModelPlayer->m_iID))
            m_ModelPlayer->m_strPlayerDisplayName = record->DisplayName;
    m_ModelPlayer = std::make_shared<CQBModelPlayer>(*m_ModelPlayer);
}
