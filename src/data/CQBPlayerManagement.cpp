/*
 * Keeps the players of a mode in one list and answers lookups with a linear search, so the first
 * match in list order wins. The lookups by id, role and bowler type go through `First`, which
 * throws if nothing fits, while `GetPlayerModel` reports a missing player with null. The
 * predicates dereference the entries unchecked, so the list must not contain null pointers.
 */
#include "data/CQBPlayerManagement.h"

#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"

namespace {
using Player = std::shared_ptr<CQBModelPlayer>;
// The result shares ownership with the list, so changes made through it are seen by other holders
// of that player. `whom` is used only for the exception text.
template <class T> Player First(const std::vector<Player>& players, const T& fits, const std::string& whom) {
    const auto found = std::ranges::find_if(players, fits);
    if (found == players.end()) throw std::out_of_range("There is no " + whom + " among the players of this mode");
    return *found;
}
Player FindFirstBowler(const std::vector<Player>& players, CQBModelPlayer::EBowlerType type, const char* errorSubject) {
    return First(players, [type](const Player& player) { return player->m_PlayerBowlerType == type; }, errorSubject);
}
} // namespace

Player CQBPlayerManagement::GetPlayerData(int id) const {
    return First(m_lstOfPlayers, [id](const Player& player) { return player->m_iID == id; }, "player " + std::to_string(id));
}
Player CQBPlayerManagement::GetFirstBatsman() const {
    return First(
        m_lstOfPlayers, [](const Player& player) { return player->PlayerType == CQBModelPlayer::EPlayerType::Batsman; },
        "batsman");
}
Player CQBPlayerManagement::GetFirstFastBowler() const {
    return FindFirstBowler(m_lstOfPlayers, CQBModelPlayer::EBowlerType::Fast, "fast bowler");
}
Player CQBPlayerManagement::GetFirstMediumFastBowler() const {
    return FindFirstBowler(m_lstOfPlayers, CQBModelPlayer::EBowlerType::Medium, "medium bowler");
}
Player CQBPlayerManagement::GetFirstLegSpinBowler() const {
    return FindFirstBowler(m_lstOfPlayers, CQBModelPlayer::EBowlerType::LegSpin, "leg spinner");
}
Player CQBPlayerManagement::GetFirstOffSpinBowler() const {
    return FindFirstBowler(m_lstOfPlayers, CQBModelPlayer::EBowlerType::OffSpin, "off spinner");
}

// Searches without `First`, because here a missing id is a normal result and not an exception. A
// player whose `PlayerModelDetail` is null gives the same result as an unknown id.
std::shared_ptr<CPlayerModel> CQBPlayerManagement::GetPlayerModel(int id) const {
    const auto found = std::ranges::find_if(m_lstOfPlayers, [id](const Player& player) { return player->m_iID == id; });
    return found == m_lstOfPlayers.end() ? nullptr : (*found)->PlayerModelDetail;
}
