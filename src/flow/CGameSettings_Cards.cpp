// Currencies, inventory and the cards of a team's players.
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBPlayerManagement.h"
#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "data/QWPlayerData.h"
#include "data/QWTeamData.h"
#include "economy/Catalog.h"
#include "economy/PlayerCard.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeEnums.h"
#include "platform/accounts/Records.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"
#include "tournaments/Tournaments.h"

using Tavmo::Framework::PlatformServices::InventoryAndStoreService::IInventoryService;

// --- Currencies
namespace {
using Done = std::function<void(bool)>;

void AddOrDeductCurrency(const char* code, int64_t amount, bool shouldAdd, Done done,
                         const std::map<std::string, std::string>& bought = {}) {
    const auto currencies = ZRTCurrency::Instance();
    if (!currencies || amount < 0 || amount > std::numeric_limits<int>::max()) {
        DebugUtils::Error("Cannot book " + std::to_string(amount) + " " + code);
        if (done) done(false);
    } else if (shouldAdd)
        currencies->AddCurrency(code, static_cast<int>(amount), std::move(done));
    else
        currencies->DeductMoney(code, static_cast<int>(amount), std::move(done), bought);
}
void AddOrDeductCoins(int64_t amount, bool isAddition, Done done, const std::map<std::string, std::string>& bought = {}) {
    if (CGameSettings::m_UseEconomy) {
        DebugUtils::Log((isAddition ? "adding" : "deducting") + (" user currency....." + std::to_string(amount)));
        AddOrDeductCurrency(ZRTCurrency::GC, amount, isAddition, std::move(done), bought);
    } else if (done)
        done(true); // without the economy everything is free
}
int Balance(const char* code) {
    const auto currencies = ZRTCurrency::Instance();
    return currencies ? currencies->GetUpdatedCurrency(code) : 0;
}
} // namespace

int CGameSettings::GetUserCurrency() { return Balance(ZRTCurrency::GC); }
void CGameSettings::AddUserCurrency(int64_t amount, Done done) { AddOrDeductCoins(amount, true, std::move(done)); }
void CGameSettings::DeductUserCurrency(int64_t amount, Done done) { AddOrDeductCoins(amount, false, std::move(done)); }
void CGameSettings::DeductUserCurrency(int64_t amount, Done done, const std::map<std::string, std::string>& bought) {
    AddOrDeductCoins(amount, false, std::move(done), bought);
}
int CGameSettings::GetUserPremiumCurrency() { return Balance(ZRTCurrency::PC); }
void CGameSettings::AddPremiumCurrency(int amount, Done done) {
    AddOrDeductCurrency(ZRTCurrency::PC, amount, true, std::move(done));
}
void CGameSettings::DeductPremiumCurrency(int amount, Done done) {
    AddOrDeductCurrency(ZRTCurrency::PC, amount, false, std::move(done));
}
void CGameSettings::DeductPremiumCurrency(int amount, Done done, const std::map<std::string, std::string>& bought) {
    AddOrDeductCurrency(ZRTCurrency::PC, amount, false, std::move(done), bought);
}
void CGameSettings::InvokeInsufficientCurrencyPopup(CatalogItemType missing) {
    ZRTCurrency::IAPInsufficientFunds.Dispatch(missing);
}

// --- Inventory
namespace {
std::shared_ptr<IInventoryService> InventoryService() { return PlatformServices::Current<IInventoryService>(); }
bool IsInInventory(std::string_view itemId) {
    const auto inventory = InventoryService();
    return inventory && (inventory->GetDurableInventoryItem(itemId) || inventory->GetConsumableInventoryItem(itemId));
}
} // namespace

bool CGameSettings::GetStadiumUnlockState(std::string_view itemId) { return IsInInventory(itemId); }
bool CGameSettings::IsStadiumBought(std::string_view itemId) {
    const auto inventory = InventoryService();
    return inventory && inventory->GetDurableInventoryItem(itemId);
}
bool CGameSettings::GetBGMusicUnlockState(std::string_view itemId) { return IsInInventory(itemId); }
void CGameSettings::ConsumeInventoryItem(const std::string& itemId) {
    const auto inventory = InventoryService();
    // another match may have used up a rented ground while this one waited for its first ball
    if (inventory && inventory->GetConsumableInventoryItem(itemId))
        inventory->ConsumeInventoryItem(itemId, [itemId](bool success) {
            success ? DebugUtils::Log("Consumed InventoryItem " + itemId) : DebugUtils::Error("Failed Consumption of " + itemId);
        });
}
bool CGameSettings::IsCatalogItemInInventory(std::string_view itemName) {
    const auto* item = Catalog::Find(itemName);
    return item && Catalog::Current()->IsItemInInventory(*item);
}
bool CGameSettings::IsIAPItemInInventory(std::string_view itemId) {
    return Catalog::Current() && Catalog::Current()->IsItemInInventory(itemId);
}

// --- Cards
using PlayerCards = CGameSettings::PlayerCards;
std::map<std::string, PlayerCards> CGameSettings::m_CachedPlayerCards;

namespace {
// The menus and the career have no player cards of their own: they use those of the quick matches.
CGameSettings::TeamIdMode ModeOfPlayerCards() {
    using enum CGameSettings::TeamIdMode;
    const auto mode = CGameSettings::m_CurrentTeamIdMode;
    return mode == NONE || mode == CareerMode ? QuickMatch : mode;
}
bool ShouldSaveCardsInAccount(int teamId) {
    return CGameSettings::m_SavePlayerCardOnCloud && CGameSettings::IsSavingSwappedPlayersSupported(ModeOfPlayerCards(), teamId);
}

// Line-ups that the user has confirmed in modes whose cards are not saved. A line-up is valid until the program ends or the mode
// has other players for the team.
std::map<std::string, PlayerCards> SessionLineUps;
bool HasSamePlayers(const PlayerCards& cards, int teamId) {
    auto ids = DataManager::Instance()->GetPlayersOfTeam(teamId);
    std::vector<int> known;
    for (const PlayerCard& card : *cards) known.push_back(card.m_PlayerId);
    std::ranges::sort(ids);
    std::ranges::sort(known);
    return ids == known;
}

// Cards that were loaded or saved before. The cache is emptied when another account signs in.
PlayerCards& CachedCards(const std::string& key) {
    static std::string owner;
    if (std::exchange(owner, PlayfabManager::PlayfabId) != PlayfabManager::PlayfabId) CGameSettings::m_CachedPlayerCards.clear();
    return CGameSettings::m_CachedPlayerCards[key];
}

std::string PlayerCardsKey(int teamId) { return std::to_string(teamId) + "_" + NameOf(ModeOfPlayerCards()) + "_OwnedPlayers"; }

std::shared_ptr<CQBModelPlayer> FindPlayer(int playerId) {
    if (!CGameFSM::S_FSM || !CGameFSM::S_FSM->PlayerData) return nullptr;
    for (const auto& player : CGameFSM::S_FSM->PlayerData->ListOfPlayers())
        if (player->m_iID == playerId) return player;
    return nullptr;
}
} // namespace

PlayerCards CGameSettings::DefaultCards(int teamId) {
    auto& data = *DataManager::Instance();
    const auto team = data.GetTeamDataByID(teamId, TeamIdMode::DefaultMode);
    auto cards = std::make_shared<std::vector<PlayerCard>>();
    for (const int id : data.GetPlayersOfTeam(teamId)) {
        const auto record = data.GetPlayerDataById(id);
        if (!record) continue;
        PlayerCard& card = cards->emplace_back();
        card.m_PlayerId = id;
        card.m_PlayerName = GetPlayerName(id, record->Name);
        card.m_PlayerOrder = record->PlayerOrder;
        card.m_playerType = record->PlayerType;
        card.SetDefaultPlayerStats();
        card.m_IsInPlaying11 = record->IsPlaying11.value_or(true);
        card.m_IsCaptain = team && team->CaptainID == id;
    }
    return cards;
}

bool CGameSettings::IsSavingSwappedPlayersSupported(TeamIdMode teamIdMode, int teamId) {
    if (!m_userPlayedTutorial) return false;
    // his own squad is always saved, because other teams play the scripted matches of the career
    if (teamIdMode == TeamIdMode::QuickMatch &&
        (teamId == UserTeamID() || teamId == OppoTeamID() || teamId == QuickMatchTeamID()))
        return true;
    return Tournaments::IsClubCup() && teamId == UserTeamID();
}

Task<PlayerCards> CGameSettings::GetPlayerCardsFromServer(int teamId) {
    const std::string key = PlayerCardsKey(teamId);
    if (!ShouldSaveCardsInAccount(teamId)) {
        const auto confirmed = SessionLineUps.find(key);
        co_return confirmed != SessionLineUps.end() && HasSamePlayers(confirmed->second, teamId) ? confirmed->second
                                                                                                 : DefaultCards(teamId);
    }
    if (const auto& cached = CachedCards(key)) co_return cached;
    const std::string stored = GetData(key);
    if (stored.empty()) {
        // Cards can only be missing for certain once the account's data has arrived. Until then, the built-in cards must not be
        // saved, because they would replace the account's own cards.
        if (!PlatformServices::HasLoadedUserData()) co_return DefaultCards(teamId);
        co_return nullptr;
    }
    auto cards = std::make_shared<std::vector<PlayerCard>>();
    const auto unpacked = DecompressBase64(stored);
    if (!ReadJson(unpacked ? *unpacked : stored, *cards)) {
        DebugUtils::Error("The players kept under " + key + " cannot be read; the team starts anew");
        co_return CachedCards(key) = DefaultCards(teamId);
    }
    std::ranges::stable_sort(*cards, {}, &PlayerCard::m_PlayerOrder);
    for (PlayerCard& card : *cards) // players may have new names since the cards were saved
        if (const auto record = DataManager::Instance()->GetPlayerDataById(card.m_PlayerId))
            card.m_PlayerName = GetPlayerName(card.m_PlayerId, record->Name);
    CachedCards(key) = cards;
    if (!unpacked) SetPlayerCardsOnServer(teamId, cards); // replaces cards that an older version of the game saved uncompressed
    co_return cards;
}

std::string CGameSettings::SerializeSessionLineUp(int teamId) {
    const auto found = SessionLineUps.find(PlayerCardsKey(teamId));
    return ShouldSaveCardsInAccount(teamId) || found == SessionLineUps.end() || !found->second
               ? ""
               : CompressToBase64(WriteJson(*found->second));
}
void CGameSettings::RestoreLineUp(int teamId, const std::string& packed) {
    const auto text = packed.empty() ? std::nullopt : DecompressBase64(packed);
    auto cards = std::make_shared<std::vector<PlayerCard>>();
    if (text && ReadJson(*text, *cards)) SessionLineUps[PlayerCardsKey(teamId)] = cards;
}

Task<> CGameSettings::SetPlayerCardsOnServer(int teamId, PlayerCards cards) {
    if (!cards) co_return;
    const std::string key = PlayerCardsKey(teamId);
    if (teamId == UserTeamID() && m_userPlayedTutorial)
        for (const PlayerCard& card : *cards) SetPlayerPartofEleven(card.m_PlayerId, card.m_IsInPlaying11);
    if (!ShouldSaveCardsInAccount(teamId)) {
        if (m_userPlayedTutorial) SessionLineUps[key] = std::move(cards);
        co_return;
    }
    SetData(key, CompressToBase64(WriteJson(*cards)));
    CachedCards(key) = std::move(cards);
}

namespace {
Task<float> FindPlayerRating(int playerId, float (*ofCard)(const PlayerCard&), float (*ofPlayer)(CPlayerAttributes&)) {
    if (const auto record = DataManager::Instance()->GetPlayerDataById(playerId)) {
        const auto cards = co_await CGameSettings::GetPlayerCardsFromServer(record->TeamID);
        if (cards)
            for (const PlayerCard& card : *cards)
                if (card.m_PlayerId == playerId) co_return ofCard(card);
    }
    const auto player = FindPlayer(playerId);
    co_return player ? ofPlayer(player->m_PlayerAttributes) : 0;
}
} // namespace

Task<float> CGameSettings::GetPlayerCurrentLevel(int playerId) {
    return FindPlayerRating(
        playerId, [](const PlayerCard& card) { return static_cast<float>(card.GetOverAllScore()); },
        [](CPlayerAttributes& attributes) { return attributes.CalculateOverallScore(); });
}
Task<float> CGameSettings::GetPlayerBattingCurrentLevel(int playerId) {
    return FindPlayerRating(
        playerId, [](const PlayerCard& card) { return static_cast<float>(card.GetBattingScore()); },
        [](CPlayerAttributes& attributes) { return static_cast<float>(attributes.m_Batting.GetOverAllBatting()); });
}
Task<float> CGameSettings::GetPlayerBowlingCurrentLevel(int playerId) {
    return FindPlayerRating(
        playerId, [](const PlayerCard& card) { return static_cast<float>(card.GetBowlingScore()); },
        [](CPlayerAttributes& attributes) { return static_cast<float>(attributes.m_Bowling.GetOverAllBowling()); });
}
Task<float> CGameSettings::GetPlayerFieldingCurrentLevel(int playerId) {
    return FindPlayerRating(
        playerId, [](const PlayerCard& card) { return static_cast<float>(card.GetFieldingScore()); },
        [](CPlayerAttributes& attributes) { return static_cast<float>(attributes.m_Fielding.GetOverAllFielding()); });
}

namespace {
// Always divides by eleven, even if fewer players are in the team.
int AverageOfEleven(float sum) { return static_cast<int>(Round(sum / 11)); }
int TeamOverallOf(const std::vector<PlayerCard>& cards) {
    float sum = 0;
    for (const PlayerCard& card : cards)
        if (auto worth = card.m_IsInPlaying11 ? FindSkills(card.m_PlayerId, true) : std::nullopt)
            sum += std::floor(worth->CalculateOverallScore());
    return AverageOfEleven(sum);
}
} // namespace
Task<int> CGameSettings::GetTeamStrength(int teamId) {
    const auto cards = co_await GetPlayerCardsFromServer(teamId);
    co_return TeamOverallOf(cards ? *cards : *DefaultCards(teamId));
}
Task<int> CGameSettings::SetTeamOverallValue() {
    if (const auto cards = co_await GetPlayerCardsFromServer(UserTeamID())) co_return TeamOverall = TeamOverallOf(*cards);
    float sum = 0;
    if (CGameFSM::S_FSM) {
        const auto ids = CGameFSM::S_FSM->PlayerIds;
        for (const int id : ids)
            if (GetPlayerPartofEleven(id)) sum += co_await GetPlayerCurrentLevel(id);
    }
    co_return TeamOverall = AverageOfEleven(sum);
}

Task<> CGameSettings::UpdatePlayerNamesInPlayerCards() { co_return; }
