/*
 * Runs the page on which a new user gets a first squad, by switching panels and by marking players
 * as owned and as part of the eleven. These marks are the shared state: the automatic choice
 * writes them, the tiles are built from them, and saving copies them to the player cards. Opening
 * the page already selects a team and its suggested eleven, so the user can continue at once or go
 * on to the list. Building tiles and saving cards are tasks that go on after the click handler has
 * returned.
 */
#include "menus/PlayerSelectionManagement.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "data/ExtensionMethods_Players.h"
#include "data/PlayerProgress.h"
#include "data/QWTeamData.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "flow/MatchSetUp.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "match_screens/MatchPages.h"
#include "menus/COrderPlayerSelectionPage.h"
#include "menus/PlayerTile.h"
#include "menus/SquadPages.h"
#include "modes/FTUEEnums.h"
#include "modes/NewUserIntroduction.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;

namespace {
constexpr int DefaultTeamId = 40009;

// Loads the teams of the quick matches, because the tutorial has loaded teams of its own.
void LoadAllQuickMatchTeams() {
    SetCurrentMode(CGameFSM::EGameMode::QuickMatch);
    MatchSetUp::LoadTeams(CGameFSM::EGameMode::QuickMatch);
}
} // namespace

// The panels set here are only a starting point: SelectTeam and onClickAutoSelect switch them
// again, and the page ends up showing the suggested eleven.
void PlayerSelectionManagement::Init() {
    VQ_UIPage::Init();
    _popUpBlockTimer = 0;
    LoadAllQuickMatchTeams();
    Show(_selectionTeamPanelref, true);
    Show(_selectionModePanelref, false);
    Show(_selectPlayersPanelref, false);
    Show(_totalPlayersPanelref, true);
    Show(_playingElevenPanelref, false);
    Show(KeepEditingButton, true);
    // Must come before the automatic choice, because it clears the marks which that choice then
    // sets.
    SelectTeam(DefaultTeamId);
    onClickAutoSelect();
}
void PlayerSelectionManagement::SelectTeam(int teamId) {
    DebugUtils::Log(">>> User has selected " + std::to_string(teamId));
    CGameFSM::S_FSM->SetUserTeamPlayerData();
    const auto team = DataManager::Instance()->GetTeamDataByID(teamId, S::TeamIdMode::DefaultMode);
    WriteText(teamName, team ? team->Name : "");
    if (teamLogo) teamLogo->Shown = DataManager::Instance()->GetTeamIconByID(teamId);
    ClearOwnedPlayersAndEleven();
    Show(_selectionTeamPanelref, false);
    Show(_selectionModePanelref, true);
}
void PlayerSelectionManagement::ClearOwnedPlayersAndEleven() {
    for (const int id : CGameFSM::S_FSM->PlayerIds) {
        S::SetPlayerOwn(id, false);
        S::SetPlayerPartofEleven(id, false);
    }
}

// --- The eleven

void PlayerSelectionManagement::onClickAutoSelect() {
    MenuSounds::PlayClick();
    const auto team = DataManager::Instance()->GetTeamDataByID(S::UserTeamID(), S::TeamIdMode::DefaultMode);
    // Without a team the eleven is empty, so the loop below takes everyone out of it and leaves
    // only free players owned.
    const auto eleven = team ? ExtensionMethods::GetUsersInitialPlaying11(*team) : std::vector<int>();
    autoSelect = true;
    for (const int id : CGameFSM::S_FSM->PlayerIds) {
        const bool plays = std::ranges::count(eleven, id) > 0;
        S::SetPlayerPartofEleven(id, plays);
        // Players who cost nothing are owned even if they are not in the eleven.
        S::SetPlayerOwn(id, plays || CGameFSM::S_FSM->GetPlayerCostById(id) == 0);
    }
    Show(_selectionModePanelref, false);
    Show(_selectPlayersPanelref, true);
    Show(_totalPlayersPanelref, false);
    Show(_playingElevenPanelref, true);
    Show(KeepEditingButton, false);
    // Not awaited: the panels have switched already, and the tiles appear as the ratings arrive.
    setTiles();
}
// `tiles` is a reference that is used again after each wait, so the caller's vector must live as
// long as the tile rows do.
Task<std::optional<int>> PlayerSelectionManagement::ShowElevenTiles(ElevenTileLayout place, std::vector<Ref<PlayerTile>>& tiles) {
    static int latest = 0;
    // The counter is shared by all callers. If a first call holds 1 and a second raises `latest`
    // to 2, the first finds the difference after its next wait and stops, so the two never mix
    // their tiles.
    const int building = ++latest;
    SquadPages::DestroyChildren(place.FirstTileRow);
    SquadPages::DestroyChildren(place.SecondTileRow);
    tiles.clear();
    int sum = 0;
    // A copy, so that the loop is not disturbed if the list changes during a wait.
    const auto ids = CGameFSM::S_FSM->PlayerIds;
    for (const int id : ids) {
        if (!S::GetPlayerPartofEleven(id)) continue;
        const int overall = static_cast<int>(Round(co_await S::GetPlayerCurrentLevel(id)));
        // The rows may have been destroyed during the wait, so they are checked before a tile is
        // added.
        if (building != latest || !place.FirstTileRow || !place.SecondTileRow) co_return std::nullopt;
        // The first six tiles go to the first row and the other five of an eleven to the second.
        const auto tile = MatchPages::AddRow<PlayerTile>(place.Tile, tiles.size() < 6 ? place.FirstTileRow : place.SecondTileRow);
        tile->_cOrderPlayerSelectionPageRef = place.TapReceiver;
        tile->playerId = id;
        tile->playerOverall = overall;
        sum += overall;
        WriteText(tile->m_playerOverall, overall);
        tile->Object().Name = SquadPages::NameOf(id);
        SquadPages::ShowPlayer(id, tile->playerImage, tile->playerType, tile->m_playerFirstName, tile->m_playerLastName);
        Show(tile->airplaneImage, false);
        tiles.push_back(tile);
    }
    // Always divides by eleven: a sum of 810 gives 73.6 and so 74, but ten players rated 77 would
    // give only 70.
    co_return static_cast<int>(Round(sum / 11.0));
}
Task<> PlayerSelectionManagement::setTiles() {
    const Ref<PlayerSelectionManagement> self(this);
    const auto overall = co_await ShowElevenTiles({m_playerTileFinal, sixTileHolder, fiveTileHolder, {}}, listSelected);
    // The page may be gone after the wait, or a later call may have taken over, which then writes
    // the texts itself.
    if (!self || !overall) co_return;
    WriteText(teamOverallText, *overall);
    WriteText(selectedPlayersText, "11/11");
}

void PlayerSelectionManagement::onClickSelectTeam() {
    MenuSounds::PlayClick();
    autoSelect = false;
    // The list is prepared before its panel is shown.
    _cOrderPlayerSelectionPageRef->initialize();
    Show(_selectionModePanelref, false);
    Show(_selectPlayersPanelref, true);
    onClickTotalPlayers();
}
void PlayerSelectionManagement::onClickNext() {
    MenuSounds::PlayClick();
    Show(_totalPlayersPanelref, false);
    Show(_playingElevenPanelref, true);
}
void PlayerSelectionManagement::onClickTotalPlayers() {
    MenuSounds::PlayClick();
    Show(_playingElevenPanelref, false);
    Show(_totalPlayersPanelref, true);
}

// --- Saving the squad

void PlayerSelectionManagement::onClickContinue() {
    SetUserTeamPlayers();
    MenuSounds::PlayClick();
    // The second condition lets the introduction be completed at this stage even if the tutorial
    // is already marked as done.
    if (!S::GetUserPlayerTutorial() || NewUserIntroduction::CurrentStage() == NewUserIntroduction::Stage::QuickMatchResult) {
        DebugUtils::Log("Tutorial Complete");
        S::SetUserPlayerTutorial(true);
        NewUserIntroduction::CompleteIntroduction();
        // The delay lets the change to the main menu below happen first.
        Invoke(&PlayerSelectionManagement::DisplayWelcomePopUp, 0.5f);
    }
    // Not awaited. The task is static and uses nothing of this page, so it can finish after the
    // page has been left.
    SaveEleven();
    S::SetHasUserSelectedTeam(true);
    CGameFSM::S_FSM->ChangeStateToMainMenu();
    S::SetTeamOverallValue();
}
// Copies the selected eleven to the player cards, from which a match takes its line-up.
Task<> PlayerSelectionManagement::SaveEleven() {
    const auto cards = co_await SquadPages::LoadSquadCards();
    const auto plays = [](const PlayerCard& card) { return S::GetPlayerPartofEleven(card.m_PlayerId); };
    // Any other number of selected players leaves the stored cards as they are. Past this check
    // there are at least eleven cards, so `front()` below is valid.
    if (std::ranges::count_if(*cards, plays) != 11) co_return;
    // Moves the eleven to the front and keeps the order within both groups: of A, B and C with
    // only B and C playing, the result is B, C, A, numbered 1, 2, 3.
    std::ranges::stable_partition(*cards, plays);
    int order = 0;
    bool hasCaptain = false;
    for (PlayerCard& card : *cards) {
        card.m_PlayerOrder = ++order;
        card.m_IsInPlaying11 = plays(card);
        // A captain who is no longer in the eleven loses the role.
        card.m_IsCaptain = card.m_IsCaptain && card.m_IsInPlaying11;
        hasCaptain = hasCaptain || card.m_IsCaptain;
    }
    // If no captain is left, the first card takes over, which belongs to the eleven because of the
    // partition.
    cards->front().m_IsCaptain = cards->front().m_IsCaptain || !hasCaptain;
    co_await S::SetPlayerCardsOnServer(S::UserTeamID(), cards);
}
void PlayerSelectionManagement::SetUserTeamPlayers() {
    for (const int id : CGameFSM::S_FSM->PlayerIds)
        if (const auto player = SquadPages::FindPlayer(id)) PlayerProgress::ResetSkillProgress(*player);
}
void PlayerSelectionManagement::DisplayWelcomePopUp() { CGameFSM::S_FSM->DisplayWelcomePopUp(); }

DESCRIBE(PlayerSelectionManagement, m_PageId, _selectionTeamPanelref, _selectionModePanelref, _selectPlayersPanelref,
         _totalPlayersPanelref, _playingElevenPanelref, KeepEditingButton, m_playerTileFinal, sixTileHolder, fiveTileHolder,
         _cOrderPlayerSelectionPageRef, teamOverallText, selectedPlayersText, teamName, teamLogo)
DESCRIBE_ACTIONS(PlayerSelectionManagement, onClickAutoSelect, onClickSelectTeam, onClickNext, onClickTotalPlayers,
                 onClickContinue)
