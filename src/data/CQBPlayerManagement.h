// All players of the current mode, in the order of the mode's player list
#pragma once

class CPlayerModel;
class CQBModelPlayer;

class CQBPlayerManagement {
public:
    std::vector<std::shared_ptr<CQBModelPlayer>> m_lstOfPlayers;

    static std::shared_ptr<CQBPlayerManagement> Current(); // null until the players of a game mode are loaded

    std::vector<std::shared_ptr<CQBModelPlayer>>& ListOfPlayers() { return m_lstOfPlayers; }
    void SetListOfPlayers(std::vector<std::shared_ptr<CQBModelPlayer>> players) { m_lstOfPlayers = std::move(players); }

    // These functions throw `std::out_of_range` if no player matches, because their callers do not check the result.
    std::shared_ptr<CQBModelPlayer> GetPlayerData(int id) const;
    std::shared_ptr<CQBModelPlayer> GetFirstBatsman() const;
    std::shared_ptr<CQBModelPlayer> GetFirstFastBowler() const;
    std::shared_ptr<CQBModelPlayer> GetFirstMediumFastBowler() const;
    std::shared_ptr<CQBModelPlayer> GetFirstLegSpinBowler() const;
    std::shared_ptr<CQBModelPlayer> GetFirstOffSpinBowler() const;

    std::shared_ptr<CPlayerModel> GetPlayerModel(int id) const; // null if there is no such player
};
