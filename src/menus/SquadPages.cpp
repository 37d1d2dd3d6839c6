#include "menus/SquadPages.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/CQBPlayerManagement.h"
#include "data/DataManager.h"
#include "data/ExtensionMethods_Players.h"
#include "data/PlayerProgress.h"
#include "data/QWPlayerData.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "foundation/CatalogItemType.h"
#include "foundation/EUIPageId.h"
#include "foundation/UIManager.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "platform/interface/Interface.h"
#include <sstream>

namespace SquadPages {
using PlayerCards = CGameSettings::PlayerCards;

PlayerCards CopyCards(const PlayerCards& cards) { return std::make_shared<std::vector<PlayerCard>>(*cards); }
Task<PlayerCards> LoadSquadCards() { return LoadSquadCards(CGameSettings::UserTeamID()); }
Task<PlayerCards> LoadSquadCards(int team) {
    const auto stored = co_await CGameSettings::GetPlayerCardsFromServer(team);
    co_return stored ? CopyCards(stored) : CGameSettings::DefaultCards(team);
}
const PlayerCard* FindCard(const PlayerCards& cards, int playerId) {
    for (const PlayerCard& card : *cards)
        if (card.m_PlayerId == playerId) return &card;
    return nullptr;
}
std::vector<int> PlayersInEleven(const PlayerCards& cards) {
    std::vector<int> ids;
    for (const PlayerCard& card : *cards)
        if (card.m_IsInPlaying11) ids.push_back(card.m_PlayerId);
    return ids;
}
int CountOverseasPlayersInEleven(const PlayerCards& cards) {
    return static_cast<int>(std::ranges::count_if(*cards, [](const PlayerCard& card) {
        return card.m_IsInPlaying11 && CGameFSM::S_FSM->IsPlayerOverSeas(card.m_PlayerId);
    }));
}
bool SwapPlayers(PlayerCards& cards, int leaves, int comes) {
    const auto find = [&](int id) { return std::ranges::find(*cards, id, &PlayerCard::m_PlayerId); };
    const auto out = find(leaves), in = find(comes);
    if (out == cards->end() || in == cards->end() || !out->m_IsInPlaying11 || in->m_IsInPlaying11) return false;
    std::swap(out->m_IsInPlaying11, in->m_IsInPlaying11);
    in->m_IsCaptain = std::exchange(out->m_IsCaptain, false) || in->m_IsCaptain;
    std::swap(out->m_PlayerOrder, in->m_PlayerOrder);
    std::iter_swap(out, in);
    return true;
}

std::shared_ptr<CQBModelPlayer> FindPlayer(int playerId) {
    const auto& known = CGameFSM::S_FSM->PlayerData;
    if (known)
        for (const auto& player : known->ListOfPlayers())
            if (player->m_iID == playerId) return player;
    return nullptr;
}
std::string NameOf(int playerId) {
    const auto record = DataManager::Instance()->GetPlayerDataById(playerId);
    return CGameSettings::GetPlayerName(playerId, record ? record->Name : "");
}
void RenamePlayer(int playerId, const std::string& given) {
    CGameSettings::SetPlayerName(playerId, given);
    const auto player = FindPlayer(playerId);
    const auto record = DataManager::Instance()->GetPlayerDataById(playerId);
    if (player && record) ExtensionMethods::SetNames(*player, *record);
}
PlayerRole RoleOf(int playerId) {
    const auto cards = LoadSquadCards().Result();
    const auto* card = FindCard(cards, playerId);
    const auto player = card ? nullptr : FindPlayer(playerId);
    return card ? card->m_playerType : player ? player->PlayerType : PlayerRole::None;
}
void WriteName(const Ref<Label>& first, const Ref<Label>& last, const std::string& name) {
    std::istringstream words(name);
    std::string word;
    words >> word;
    MatchPages::WriteText(first, word);
    word.clear();
    words >> word;
    MatchPages::WriteText(last, word);
}
void ShowPhoto(const Ref<Picture>& picture, int playerId) {
    if (!picture) return;
    const auto photograph = CGameFSM::S_FSM->GetPlayerImageById(playerId);
    picture->Shown = photograph;
    picture->Object().SetActive(photograph != nullptr);
}
void ShowRoleIcon(const Ref<Picture>& icon, int playerId) {
    if (const auto role = CGameFSM::S_FSM->GetPlayerType(playerId); role && icon) icon->Shown = role;
}
void ShowPlayer(int playerId, const Ref<Picture>& photograph, const Ref<Picture>& role, const Ref<Label>& first,
                const Ref<Label>& last) {
    ShowPhoto(photograph, playerId);
    ShowRoleIcon(role, playerId);
    WriteName(first, last, NameOf(playerId));
}
void DestroyChildren(const Ref<SceneObject>& holder) {
    if (!holder) return;
    for (const auto& child : holder->Children()) {
        child->SetActive(false); // hidden, because a destroyed object takes up room until the end of the frame
        Destroy(child);
    }
}
void ShowNotEnoughCoins() {
    const auto pages = VQ_UIManager::Instance();
    if (pages->GetPagebyID(VQ_UIPage_EUIPageId::INSUFFICIENT_COINS))
        pages->ShowPage(VQ_UIPage_EUIPageId::INSUFFICIENT_COINS);
    else
        CGameSettings::InvokeInsufficientCurrencyPopup(CatalogItemType::COINS);
}
void ShowFloatingText(const char* text) {
    if (const auto shared = UIManager::Instance()) shared->ShowTextAnim(text, 57, Vec3(0), {0, 175, 0}, 1.5f, 1, 1);
}

void InitialiseNewPlayers(const PlayerCards& cards) {
    for (const PlayerCard& card : *cards) {
        const int id = card.m_PlayerId;
        const auto player = FindPlayer(id);
        if (CGameSettings::GetIsPlayerFatigue(id) || CGameSettings::GetPlayerCurrentFatigue(id) > 0)
            PlayerProgress::ClearFatigue(id); // older versions of the game saved a fatigue that had no effect in matches
        if (card.m_IsInPlaying11 && !CGameSettings::GetPlayerOwn(id)) CGameSettings::SetPlayerOwn(id, true);
        if (!player || CGameSettings::GetPlayerID_HasKey(id)) continue;
        PlayerProgress::ResetSkillProgress(*player);
        CGameSettings::SetPlayerPartofEleven(id, card.m_IsInPlaying11);
        CGameSettings::SetPlayerOwn(id, true); // players of the squad belong to the user without being bought
    }
}
} // namespace SquadPages
