#include "scoring/CTeamDataVO.h"

#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "data/ExtensionMethods_Players.h"

void CTeamDataVO::setData(const CTeamDataVO& data) {
    *this = data;
    if (!m_ModelPlayer) return;
    m_ModelPlayer = std::make_shared<CQBModelPlayer>(*m_ModelPlayer);
    // a saved match may be older than the player's name
    if (const auto record = DataManager::Instance()->GetPlayerDataById(m_ModelPlayer->m_iID))
        ExtensionMethods::SetNames(*m_ModelPlayer, *record);
}
