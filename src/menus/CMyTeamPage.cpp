#include "menus/CMyTeamPage.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "flow/CGameFSM.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"

void CMyTeamPage::Init() {
    VQ_UIPage::Init();
    ShowTeamRating();
    MatchPages::WriteText(m_TxtTeamWinPercentage, CGameSettings::CalculateTeamWinPercentage());
    const int id = CGameSettings::UserTeamID();
    MatchPages::WriteText(m_TxtTeamName, MatchPages::TeamName(id));
    MatchPages::ShowFlag(m_Flag, id);
}
Task<> CMyTeamPage::ShowTeamRating() {
    const Ref<CMyTeamPage> self(this);
    const int overall = co_await CGameSettings::SetTeamOverallValue();
    if (self) MatchPages::WriteText(m_TxtTeamOverall, overall);
}
void CMyTeamPage::OnClickPlaying11() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeToSwapPlayerState(0);
}
void CMyTeamPage::OnClickAllPlayers() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeToTeamManagement();
}

DESCRIBE(CMyTeamPage, m_TxtTeamOverall, m_TxtTeamWinPercentage, m_TxtTeamName, m_Flag)
DESCRIBE_ACTIONS(CMyTeamPage, OnClickPlaying11, OnClickAllPlayers)
