#include "menus/COrderPlayerSelectionPage.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Progress.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/PlayingElevenConfig.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "match_screens/MatchPages.h"
#include "menus/PlayerSelectionManagement.h"
#include "menus/PlayerTile.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;

Task<> COrderPlayerSelectionPage::initialize() {
    const Ref<COrderPlayerSelectionPage> self(this);
    allPlayerIds = CGameFSM::S_FSM->PlayerIds;
    const auto cards = co_await SquadPages::LoadSquadCards();
    if (!self) co_return;
    playerCardsList = *cards;
    totalSelected = overSeasPlayers = team_Overall = 0;
    Show(nextButton, false);
    WriteText(m_TeamOverall, "0");
    WriteText(m_PlayersSelected, "0/11");
    createTiles(playerCardsList);
}
Task<> COrderPlayerSelectionPage::createTiles(std::vector<PlayerCard> cards) {
    const Ref<COrderPlayerSelectionPage> self(this);
    const int building = ++TileBuildCount;
    SquadPages::DestroyChildren(Parent);
    m_listOfTile.clear();
    for (const PlayerCard& card : cards) {
        const int id = card.m_PlayerId;
        const auto player = SquadPages::FindPlayer(id);
        const bool hasLevel = player && !player->ListOfBattingUpgrade.empty();
        const float level = hasLevel ? co_await S::GetPlayerCurrentLevel(id) : 0;
        if (!self || building != TileBuildCount) co_return;
        const auto tile = MatchPages::AddRow<PlayerTile>(m_PlayerTile, Parent);
        tile->_cOrderPlayerSelectionPageRef = this;
        tile->playerId = id;
        const int price = std::max(0, CGameFSM::S_FSM->GetPlayerCostById(id));
        tile->playerCost = price;
        tile->m_paid = price > 0;
        WriteText(tile->m_playerCost, price > 0 ? " " + std::to_string(price / 100000) + " L" : "");
        WriteText(tile->freeText, price > 0 ? "" : "FREE");
        if (tile->coinImage) tile->coinImage->Object().SetActive(price > 0);
        if (tile->playerCostBG) tile->playerCostBG->Object().SetActive(true);
        if (tile->playerCostBG && price > 0) tile->playerCostBG->Tint = redTab;
        if (hasLevel) {
            tile->playerOverall = static_cast<int>(Round(level));
            WriteText(tile->m_playerOverall, tile->playerOverall);
        }
        SquadPages::ShowPhoto(tile->playerImage, id);
        SquadPages::ShowRoleIcon(tile->playerType, id);
        tile->Object().Name = SquadPages::NameOf(id);
        WriteText(tile->m_playerFirstName, tile->Object().Name);
        Show(tile->airplaneImage, false);
        tile->m_Disabled = S::GetUserCurrency() < price;
        m_listOfTile.push_back(tile);
    }
}

void COrderPlayerSelectionPage::OnClick(PlayerTile& tile) {
    MenuSounds::PlayClick();
    if (!tile.m_Selected && tile.m_Disabled) return;
    const auto overseas = PlayingElevenConfig::NoOfOverseas;
    if (overSeasPlayers >= overseas.Max && !tile.m_Selected && CGameFSM::S_FSM->IsPlayerOverSeas(tile.playerId))
        return SquadPages::ShowFloatingText("CAN'T SELECT MORE THAN 4 OVERSEAS PLAYERS");
    tile.m_Selected = !tile.m_Selected && totalSelected <= 10;
    UpdateSelectionTotals();
}
void COrderPlayerSelectionPage::UpdateSelectionTotals() {
    int sum = 0;
    totalSelected = overSeasPlayers = 0;
    for (const auto& tile : m_listOfTile) {
        if (!tile->m_Selected) continue;
        ++totalSelected;
        sum += tile->playerOverall;
        overSeasPlayers += CGameFSM::S_FSM->IsPlayerOverSeas(tile->playerId);
    }
    team_Overall = totalSelected > 0 ? sum / totalSelected : 0;
    const bool isFull = totalSelected == 11;
    const int64_t coins = S::GetUserCurrency();
    for (const auto& tile : m_listOfTile) tile->m_Disabled = isFull ? !tile->m_Selected : coins < tile->playerCost;
    Show(nextButton, isFull);
    WriteText(m_PlayersSelected, std::to_string(totalSelected) + "/11");
    WriteText(m_TeamOverall, team_Overall);
}

void COrderPlayerSelectionPage::onClickNext() {
    MenuSounds::PlayClick();
    const auto keepsWicket = [](const auto& tile) {
        const auto player = SquadPages::FindPlayer(tile->playerId);
        return tile->m_Selected && player && player->PlayerType == CQBModelPlayer_EPlayerType::WicketKeeper;
    };
    if (std::ranges::none_of(m_listOfTile, keepsWicket)) return SquadPages::ShowFloatingText("SOMEBODY MUST KEEP WICKET");
    Show(_totalPlayersPanelref, false);
    Show(_playingElevenPanelref, true);
    Show(KeepEditingButton, true);
    PlayerSelectionManagement::ClearOwnedPlayersAndEleven();
    for (const auto& tile : m_listOfTile) {
        S::SetPlayerPartofEleven(tile->playerId, tile->m_Selected);
        S::SetPlayerOwn(tile->playerId, tile->m_Selected || tile->playerCost == 0);
    }
    PlayerSelectionManagement::ShowElevenTiles({m_playerTileFinal, sixTileHolder, fiveTileHolder, {}}, listSelected);
}
void COrderPlayerSelectionPage::onClickKeepEditing() {
    MenuSounds::PlayClick();
    PlayerSelectionManagement::ClearOwnedPlayersAndEleven();
    Show(_playingElevenPanelref, false);
    Show(_totalPlayersPanelref, true);
}

DESCRIBE(COrderPlayerSelectionPage, m_PlayerTile, Parent, m_playerTileFinal, sixTileHolder, fiveTileHolder, nextButton,
         m_TeamOverall, m_PlayersSelected, _totalPlayersPanelref, _playingElevenPanelref, KeepEditingButton, redTab)
DESCRIBE_ACTIONS(COrderPlayerSelectionPage, onClickNext, onClickKeepEditing)
