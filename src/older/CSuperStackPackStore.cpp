/*
 * Offers the configured packs as tiles and gathers the players who can come out of them. Enabling
 * the store rebuilds the tiles, and a press on one carries its pack back to the store's purchase
 * method. The fill methods collect candidates from the user's team and from the other teams in
 * separate lists, leaving out players already known. Both use the same helper and add to lists
 * that persist between calls.
 */
#include "older/CSuperStackPackStore.h"

#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "foundation/Choices.h"
#include "foundation/MenuRecords.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "modes/TutorialManager.h"
#include "platform/core/Describe.h"
#include "store/CInitialPlayerCard.h"

void CSuperStarPackTile::SetPackInfo(const SuperStartPackConfig& pack,
                                     std::function<void(const SuperStartPackConfig&)> purchase) {
    m_BtnPurchase->Data = pack;
    // The cast needs exactly the type stored in `Data` above; another type would throw
    // `std::bad_any_cast`. The test of `purchase` matters because calling an empty `std::function`
    // throws as well.
    m_BtnPurchase->OnClickCallback = [purchase = std::move(purchase)](const std::any& data) {
        if (purchase) purchase(std::any_cast<const SuperStartPackConfig&>(data));
    };
    MatchPages::WriteText(m_TxtPackName, pack.m_PackName);
    // Every currency other than Coins reads as Gems, so a cost of 500 in PremiumCurrency gives 500
    // Gems.
    MatchPages::WriteText(m_TxtCost,
                          std::to_string(pack.m_Cost) + (pack.m_CurrencyType == ECurrencyType::Coins ? " Coins" : " Gems"));
}

void CSuperStackPackStore::OnEnable() {
    TutorialManager::StartTutorialStepIfCurrent("PurchaseSuperStarPack");
    // Old tiles are removed first, otherwise each enabling would add the packs again.
    SquadPages::DestroyChildren(m_TileContent);
    const Ref<CSuperStackPackStore> self(this);
    for (const auto& pack : m_SuperStarPackConfig) {
        const auto tile = MatchPages::AddRow(m_TilePrefab, m_TileContent);
        tile->Get<CSuperStarPackTile>()->SetPackInfo(pack, [self](const SuperStartPackConfig& chosen) {
            // The tile's callback holds a reference to the store and tests it before the call, in
            // case the store no longer exists.
            if (self) self->OnPurchaseSuperStarPackClick(chosen);
        });
    }
}

namespace {
// Compares only the player's id, so the same player with another rank or team counts as already
// contained.
bool ContainsPlayer(const CSuperStackPackStore::Candidates& list, int playerId) {
    return std::ranges::find(list, playerId, &PlayerIdWithRank::playerId) != list.end();
}
// Adds the team's players to `list`, except those that `known` or `list` already contains, until `list` has `most` entries.
void AddNewPlayers(int teamId, int rank, size_t most, const CSuperStackPackStore::Candidates& known,
                   CSuperStackPackStore::Candidates& list) {
    for (const int player : DataManager::Instance()->GetPlayersOfTeam(teamId)) {
        // Tested before each addition, so a list that is already full stays unchanged.
        if (list.size() >= most) return;
        if (!ContainsPlayer(known, player) && !ContainsPlayer(list, player))
            list.push_back({teamId, player, static_cast<int16_t>(rank)});
    }
}
} // namespace

void CSuperStackPackStore::FillCurrentTeamNewPlayerIdsForRank(int rank) {
    // `SIZE_MAX` means no limit, so one call takes in the whole team. A second call with another
    // rank adds none of these players again; they keep the rank of the first call.
    AddNewPlayers(CGameSettings::UserTeamID(), rank, SIZE_MAX, CurrentTeamExistingPlayerIdList, CurrentTeamNewPlayerIdList);
}
void CSuperStackPackStore::FillOtherTeamNewPlayerIdRank(int rank, int count) {
    // The limit covers all other teams together: with 4 entries and a count of 3 the list stops at
    // 7. Teams early in `teamsData` fill it first, a negative count adds nobody, and too few new
    // players leave it shorter.
    const size_t most = OtherTeamNewPlayerIdList.size() + static_cast<size_t>(std::max(0, count));
    for (const auto& team : DataManager::Instance()->teamsData)
        if (team->ID != CGameSettings::UserTeamID())
            AddNewPlayers(team->ID, rank, most, OtherTeamExistingPlayerIdList, OtherTeamNewPlayerIdList);
}

Ref<CInitialPlayerCard> CSuperStackPackStore::CreatePlayerTile(const PlayerCard& card) {
    const auto tile = MatchPages::AddRow<CInitialPlayerCard>(m_PlayerCardTemplate, m_PlayerCardHolder);
    tile->SetPlayerCardInfo(card);
    return tile;
}
void CSuperStackPackStore::OnPurchaseCardUICloseClick() {
    MatchPages::Show(m_PuchasedCardsUI, false);
    TutorialManager::StartTutorialStepIfCurrent("ClickBackAfterSuperStarPackPurchase");
}

DESCRIBE_ENUM(ECurrencyType, Coins, PremiumCurrency)
DESCRIBE(SuperStartPackConfig, m_PackName, m_CardCountForRank, m_CurrencyType, m_Cost)
DESCRIBE(CSuperStarPackTile, m_BtnPurchase, m_TxtPackName, m_TxtCost)
DESCRIBE(CSuperStackPackStore, m_TilePrefab, m_TileContent, m_SuperStarPackConfig, m_PlayerCardTemplate, m_PlayerCardHolder,
         m_PuchasedCardsUI)
DESCRIBE_ACTIONS(CSuperStackPackStore, OnPurchaseCardUICloseClick)
