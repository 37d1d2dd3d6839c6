/*
 * Shows the user's coins, team and a set of player tiles, and leads on to team management. Init
 * writes the head of the page, CreatePlayerTile adds one tile per call, and OnStop removes the
 * tiles again. The page state decides which page belongs to it and hides the others on entry.
 */
#include "store/CInitialPlayerCardPanel.h"

#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "store/CInitialPlayerCard.h"

void CInitialPlayerCardPanel::Init() {
    VQ_UIPage::Init();
    const int side = CGameSettings::UserTeamID();
    const auto team = DataManager::Instance()->GetTeamDataByID(side, CGameSettings::TeamIdMode::DefaultMode);
    MatchPages::WriteText(m_TxtCoins, CGameSettings::GetUserCurrency());
    // The team can be null, which empties the label; the flag needs only the id.
    MatchPages::WriteText(m_TxtTeamName, team ? team->Name : "");
    MatchPages::ShowFlag(m_TeamIcon, side);
}
void CInitialPlayerCardPanel::CreatePlayerTile(int playerId) {
    const auto card = MatchPages::AddRow(m_PlayerCardTemplate, m_PlayerCardHolder);
    const auto& game = *CGameFSM::S_FSM;
    // This overload writes no overall score, so that label is left untouched, unlike with the
    // overload for a PlayerCard.
    card->Get<CInitialPlayerCard>()->SetPlayerCardInfo(SquadPages::NameOf(playerId), game.GetPlayerImageById(playerId),
                                                       game.GetPlayerType(playerId));
}
void CInitialPlayerCardPanel::OnNextClick() { CGameFSM::S_FSM->TransitionTo(CGameState_StateEvents::TEAM_MANAGEMENT_STATE); }
void CInitialPlayerCardPanel::OnStop() {
    // CreatePlayerTile only adds, so tiles left here would appear again beside those of the next
    // visit.
    SquadPages::DestroyChildren(m_PlayerCardHolder);
    VQ_UIPage::OnStop();
}

VQ_UIPage_EUIPageId CInitialPlayerCardPanelState::CurrentPage() const {
    return DataManager::Instance()->teamsData.empty() ? VQ_UIPage_EUIPageId::NONE_PAGE : CPageState::CurrentPage();
}
void CInitialPlayerCardPanelState::OnEnter() {
    // The order matters: after the base call, HideAllpages would also hide whatever page that call
    // opens.
    VQ_UIManager::Instance()->HideAllpages();
    CPageState::OnEnter();
}

DESCRIBE(CInitialPlayerCardPanel, m_PlayerCardTemplate, m_PlayerCardHolder, m_TxtCoins, m_TxtTeamName, m_TeamIcon)
DESCRIBE_ACTIONS(CInitialPlayerCardPanel, OnNextClick)
DESCRIBE_PAGE_STATE(CInitialPlayerCardPanelState, INITIAL_PLAYER_CARD_STATE, INITIAL_PLAYER_CARD_PAGE)
DESCRIBE_PAGE_STATE(CCradDeckManagementState, CardDeckManagementMenu)
DESCRIBE(UIPlayerCard, m_Power, m_Range, m_Elevation, m_Timing, m_Speed, m_Swing, m_Precision, m_Accuracy, m_Agility, m_Endurance,
         m_CurrentLevel, m_RequiredCardsForNextLevel, m_RequiredCoinsForNextLevel, m_NextLevelCardRequiremnt)
