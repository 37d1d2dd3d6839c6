#include "scoring/CTeamDataVO.h"

#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "foundation/CUtilities_Text.h"
#include "platform/storage/Storage.h"

void CTeamDataVO::setData(const CTeamDataVO& data) {
    *this = data;
    if (!m_ModelPlayer) return;
    // A name of several words is the full name, unless the user has chosen it. The short one for display is read from the
    // player's record.
    if (!Preferences::Has(std::to_string(m_ModelPlayer->m_iID)) &&
        CUtilities::GetPlayerFullName(m_ModelPlayer->m_strPlayerDisplayName).size() > 1)
        if (const auto record = DataManager::Instance()->GetPlayerDataById(m_ModelPlayer->m_iID))
            m_ModelPlayer->m_strPlayerDisplayName = record->DisplayName;
    m_ModelPlayer = std::make_shared<CQBModelPlayer>(*m_ModelPlayer);
}
