#include "menus/PlayerUpgradePoPuP.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Players.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"

void PlayerUpgradePoPuP::Init() {
    VQ_UIPage::Init();
    const int id = m_playerID = getPlayerID();
    SquadPages::WriteName(m_PlayerFirstName, m_PlayerLastName, SquadPages::NameOf(id));
    SquadPages::ShowPhoto(m_PlayerImage, id);
    SquadPages::ShowRoleIcon(m_PlayerType, id);
    if (m_Flight) m_Flight->Object().SetActive(CGameFSM::S_FSM->IsPlayerOverSeas(id));
    ShowPlayerRating();
}
Task<> PlayerUpgradePoPuP::ShowPlayerRating() {
    const Ref<PlayerUpgradePoPuP> self(this);
    const int id = m_playerID;
    const float level = co_await CGameSettings::GetPlayerCurrentLevel(id);
    if (self && m_playerID == id) MatchPages::WriteText(m_PlayerOverAll, static_cast<int>(Round(level)));
}
int PlayerUpgradePoPuP::getPlayerID() const {
    int best = 0, choice = 0;
    for (const int id : SquadPages::PlayersInEleven(SquadPages::LoadSquadCards().Result()))
        if (const int points = CGameSettings::GetPlayerCurrentBTUpgrade(id); points > best) {
            best = points;
            choice = id;
        }
    return choice;
}
void PlayerUpgradePoPuP::onClickCancel() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->HidePage(EUIPageId::PLAYER_UPGRADE_POPUP);
}
void PlayerUpgradePoPuP::onClickUpgrade() {
    onClickCancel();
    CGameFSM::S_FSM->ChangeToPlayerUpgradeState(m_playerID);
}

DESCRIBE(PlayerUpgradePoPuP, m_PlayerImage, m_PlayerType, m_Flight, m_PlayerFirstName, m_PlayerLastName, m_PlayerOverAll)
DESCRIBE_ACTIONS(PlayerUpgradePoPuP, onClickCancel, onClickUpgrade)
