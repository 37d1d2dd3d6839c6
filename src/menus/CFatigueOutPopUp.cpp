#include "menus/CFatigueOutPopUp.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Players.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "menus/CTeamManagement.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

using MatchPages::Show, MatchPages::WriteText;

void CFatigueOutPopUp::Init() {
    VQ_UIPage::Init();
    Show(m_ReplenishButton, true);
    Show(m_ReplenishADButton, false);
    ShowTiredPlayer();
}
Task<> CFatigueOutPopUp::ShowTiredPlayer() {
    const Ref<CFatigueOutPopUp> self(this);
    const int id = playerID = co_await CGameFSM::S_FSM->GetFatiugePlayerIDFromPlayingEleven();
    if (!self) co_return;
    SquadPages::WriteName(m_PlayerFirstName, m_PlayerLastName, SquadPages::NameOf(id));
    SquadPages::ShowPhoto(m_PlayerImage, id);
    SquadPages::ShowRoleIcon(m_PlayerType, id);
    if (m_Flight) m_Flight->Object().SetActive(CGameFSM::S_FSM->IsPlayerOverSeas(id));
    Amount = CGameSettings::GetPlayerID_HasKey(id) && CGameSettings::GetIsPlayerFatigue(id) ? CGameSettings::GetPlayerFTMoney(id)
                                                                                            : 2000;
    WriteText(m_ReplenishText, Amount);
    const float level = co_await CGameSettings::GetPlayerCurrentLevel(id);
    if (self && playerID == id) WriteText(m_PlayerOverAll, static_cast<int>(Round(level)));
}
void CFatigueOutPopUp::OnClickReplenish() {
    CGameFSM::S_FSM->ShowReplenishPopup(playerID);
    OnCloseClick();
}
void CFatigueOutPopUp::OnClickSubstitute() {
    CGameFSM::S_FSM->ChangeToTeamManagement();
    const auto squad = VQ_UIManager::Instance()->GetPage<CTeamManagement>(EUIPageId::TEAM_MANAGEMENT);
    if (squad && squad->playingToggle) squad->playingToggle->Set(false);
    if (squad && squad->substitutesToggle) squad->substitutesToggle->Set(true);
    OnCloseClick();
}
void CFatigueOutPopUp::OnCloseClick() { VQ_UIManager::Instance()->HidePage(EUIPageId::FATIGUE_POPUP); }

DESCRIBE(CFatigueOutPopUp, m_PlayerFirstName, m_PlayerLastName, m_PlayerOverAll, m_ReplenishText, m_PlayerImage, m_PlayerType,
         m_Flight, m_ReplenishButton, m_ReplenishADButton)
DESCRIBE_ACTIONS(CFatigueOutPopUp, OnClickReplenish, OnClickSubstitute, OnCloseClick, OnClickReplensihAD)
