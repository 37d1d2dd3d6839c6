/*
 * Shows the squad as tiles in two lists, the playing eleven and the substitutes, and turns taps
 * into state changes of the game's state machine. Init sets the toggles and starts createTiles,
 * which fills both lists once the cards have loaded and gives every tile a pointer back to this
 * page. The toggle for substitutes alone decides which list is visible, and it is read again on
 * each update. OnClickTile relies on the visibility that createTiles gave to each tile's swap
 * button.
 */
#include "menus/CTeamManagement.h"
#include "data/CGameSettings_Features.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "menus/CPlayerUpgradePanelNew.h"
#include "menus/SquadPages.h"
#include "menus/SquadTiles.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"
#include "store/CNewStorePanel.h"

using MatchPages::Show;

// When HasUserComeBack() is true, both toggles keep their values, so the user returns to the list
// that was open before.
void CTeamManagement::Init() {
    VQ_UIPage::Init();
    if (playingToggle && !HasUserComeBack()) playingToggle->Set(true);
    if (substitutesToggle && !HasUserComeBack()) substitutesToggle->Set(false);
    ShowElevenOrSubstitutes();
    // Nothing waits for this task, so Init can return while both lists are still empty.
    createTiles();
}
// Closes a popup that was left open, so that it does not greet the user when the page is enabled
// again.
void CTeamManagement::OnEnable() { Show(ComingSoonPopup, false); }
void CTeamManagement::OnGameUpdate(float a_fDeltaTime) {
    VQ_UIPage::OnGameUpdate(a_fDeltaTime);
    // The toggles are polled here, so a tap on one of them takes effect at the next update without
    // a callback.
    ShowElevenOrSubstitutes();
}
void CTeamManagement::ShowElevenOrSubstitutes() {
    const bool showsSubstitutes = substitutesToggle && substitutesToggle->Value();
    const Colour chosen, other{0.4f, 0.5f, 0.7f, 1};
    if (playing) playing->Tint = showsSubstitutes ? other : chosen;
    if (substitutes) substitutes->Tint = showsSubstitutes ? chosen : other;
    Show(m_PlayingList, !showsSubstitutes);
    Show(m_SubstitutesList, showsSubstitutes);
}

Task<> CTeamManagement::createTiles() {
    const Ref<CTeamManagement> self(this);
    // If the page opens twice in quick succession, the first run holds 1 and the second raises the
    // counter to 2. The first run then finds 1 != 2 after its wait and leaves, so no player gets
    // two tiles.
    const int showing = ++TimesOpened;
    for (const auto& holder : {sixTileHolder, fiveTileHolder, substituteContainer}) SquadPages::DestroyChildren(holder);
    _playingEleven.clear();
    _substitutes.clear();
    _mainTileButtonRef.clear();
    _subTileButtonRef.clear();
    const auto cards = co_await SquadPages::LoadSquadCards();
    // The page may have gone during the wait, so `self` must be tested before any member is read.
    if (!self || showing != TimesOpened) co_return;
    for (const PlayerCard& card : *cards) {
        const bool plays = card.m_IsInPlaying11;
        // The size is read before the new tile is added. Sizes 0 to 5 send the first six players
        // to `sixTileHolder`, and from size 6 on the others go to `fiveTileHolder`.
        const auto tile =
            MatchPages::AddRow<CPlayerTileTeamManagement>(tileTemplate, !plays                      ? substituteContainer
                                                                        : _playingEleven.size() < 6 ? sixTileHolder
                                                                                                    : fiveTileHolder);
        tile->_cTeamManagementRef = this;
        tile->m_PlayerCard = card;
        tile->m_id = card.m_PlayerId;
        tile->Show();
        Show(tile->buttonHolder, false);
        // OnClickTile later tells players of the eleven from substitutes by this button, so its
        // visibility must match the list that the tile joins.
        Show(tile->swapButton, plays);
        (plays ? _playingEleven : _substitutes).push_back(tile);
        (plays ? _mainTileButtonRef : _subTileButtonRef).push_back(tile->buttonHolder);
    }
    // The extra tile appears with up to seven substitutes; with eight or more there is none.
    if (_substitutes.size() > 7 || !AddtileTemplate) co_return;
    const auto place = MatchPages::AddRow(AddtileTemplate, substituteContainer);
    if (const auto tile = place->Get<CPlayerTileSubstituteManagement>()) tile->_cTeamManagementRef = this;
}

void CTeamManagement::OnClickTile(CPlayerTileTeamManagement& tile) {
    MenuSounds::PlayClick();
    // Closes the buttons of all other tiles in the same group and flips those of the tapped tile,
    // so a second tap hides them again. The other group is left as it is.
    for (const auto& holder : tile.swapButton&& tile.swapButton->IsActive() ? _mainTileButtonRef : _subTileButtonRef)
        Show(holder, holder == tile.buttonHolder && !holder->IsActive());
}
void CTeamManagement::onClickUpgradePlayer(const CPlayerTileTeamManagement& tile) {
    MenuSounds::PlayClick();
    const auto page = VQ_UIManager::Instance()->GetPage<CPlayerUpgradePanelNew>(EUIPageId::PLAYER_UPGRADE_PAGE);
    // `CPlayerUpgradePanelNew` gets the player's card here. The other version of the page, `CPlayerUpgradeManagement`, reads
    // the player's id from its state.
    if (page) page->SetPlayerCardInfo(tile.m_PlayerCard);
    CGameFSM::S_FSM->ChangeToPlayerUpgradeState(tile.m_id);
}
// This tile carries no player card, so the upgrade state is entered without an id.
void CTeamManagement::onClickUpgradePlayer(const CPlayerTileSubstituteManagement&) {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeToPlayerUpgradeState();
}
void CTeamManagement::onClickSwap(const CPlayerTileTeamManagement& tile) {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeToSwapPlayerState(tile.m_id);
}
void CTeamManagement::onClickStore() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeToStore();
    if (const auto store = VQ_UIManager::Instance()->GetPage<CNewStorePanel>(EUIPageId::STORE_PAGE)) store->ShowCards();
}
void CTeamManagement::onClickUpgradeTeam() {
    MenuSounds::PlayClick();
    // While the feature is off, the popup is all that happens and no opening is scheduled.
    if (!CGameSettings::TeamUpgradeEnabled) return Show(ComingSoonPopup, true);
    CancelInvoke(&CTeamManagement::OpenTeamUpgrade); // a second tap must not open the page twice
    Invoke(&CTeamManagement::OpenTeamUpgrade, 0.3f);
}
void CTeamManagement::OpenTeamUpgrade() {
    // The user may have left the page during the 0.3 seconds of delay, and must not be pulled out
    // of another one.
    if (Active) CGameFSM::S_FSM->ChangeToTeamUpgradeState();
}
void CTeamManagement::onClickCloseComingSoonPopup() {
    MenuSounds::PlayClick();
    Show(ComingSoonPopup, false);
}
void CTeamManagement::onClickBack() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->OnTeamManagementBackClick();
}
void CTeamManagement::OnNextClick() { CGameFSM::S_FSM->TransitionTo(CGameState_StateEvents::MAINMENU_STATE); }

DESCRIBE(CTeamManagement, sixTileHolder, fiveTileHolder, substituteContainer, tileTemplate, AddtileTemplate, ComingSoonPopup,
         m_PlayingList, m_SubstitutesList, playingToggle, substitutesToggle, playing, substitutes)
DESCRIBE_ACTIONS(CTeamManagement, onClickStore, onClickUpgradeTeam, onClickCloseComingSoonPopup, onClickBack, OnNextClick)
