#include "menus/CPlayerOrderMainMenu.h"
#include "data/CGameSettings_Players.h"
#include "flow/CGameFSM.h"
#include "foundation/CGenericDB.h"
#include "foundation/NumberAndNoun.h"
#include "menus/CMainMenu.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"

void CPlayerOrderMainMenu::onClickUpgrade() {
    if (_cMainMenuRef) _cMainMenuRef->onClickUpgradePlayer(*this);
}
void CPlayerOrderMainMenu::OnClickReplenish() {
    MenuSounds::PlayClick();
    CGenericDB::AskYesNo("LET HIM REST?",
                         SquadPages::NameOf(m_id) + " will be fresh at once.\nThat costs " +
                             NumberAndNoun(CGameSettings::GetPlayerFTMoney(m_id), "coin") + ".",
                         [id = m_id] { CGameFSM::S_FSM->ShowReplenishPopup(id); });
}
void CPlayerOrderMainMenu::Update() {
    if (m_ReplenishButton && m_ReplenishButton->Object().IsActive() != CGameSettings::GetIsPlayerFatigue(m_id)) ShowFatigue();
}
void CPlayerOrderMainMenu::ShowFatigue() {
    m_Fatigue = 1 - CGameSettings::GetPlayerCurrentFatigue(m_id) / 100;
    if (m_fatigueImage) m_fatigueImage->Fill = m_Fatigue;
    const bool isTired = CGameSettings::GetPlayerID_HasKey(m_id) && CGameSettings::GetIsPlayerFatigue(m_id);
    if (m_ReplenishButton_Ad) m_ReplenishButton_Ad->Object().SetActive(false);
    if (m_ReplenishButton) m_ReplenishButton->Object().SetActive(isTired);
    if (m_TimerBG) m_TimerBG->Object().SetActive(isTired);
    if (m_TimerText) m_TimerText->Object().SetActive(isTired);
}

DESCRIBE(CPlayerOrderMainMenu, m_PlayerName, m_PlayerOverValue, m_TimerText, PlayerType, m_Face, MainBG, m_AirplaneImage,
         m_fatigueImage, m_TimerBG, m_ReplenishButton, m_ReplenishButton_Ad)
DESCRIBE_ACTIONS(CPlayerOrderMainMenu, onClickUpgrade, OnClickReplenish, OnClickReplenish_WithAD)
