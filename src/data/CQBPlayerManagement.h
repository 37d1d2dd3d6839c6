// The players of the mode being played, in the order of its list.
#pragma once

class CPlayerModel;
class CQBModelPlayer;

class CQBPlayerManagement {
public:
    std::vector<std::shared_ptr<CQBModelPlayer>> m_lstOfPlayers;

    static std::shared_ptr<CQBPlayerManagement> Loaded(); // those of the mode that is played

    std::vector<std::shared_ptr<CQBModelPlayer>>& ListOfPlayers() { return m_lstOfPlayers; }
    void SetListOfPlayers(std::vector<std::shared_ptr<CQBModelPlayer>> players) { m_lstOfPlayers = std::move(players); }

    // These throw where nobody fits: their callers rely on an answer.
    std::shared_ptr<CQBModelPlayer> GetPlayerData(int id) const;
    std::shared_ptr<CQBModelPlayer> GetFirstBatsman() const;
    std::shared_ptr<CQBModelPlayer> GetFirstFastBowler() const;
    std::shared_ptr<CQBModelPlayer> GetFirstMediumFastBowler() const;
    std::shared_ptr<CQBModelPlayer> GetFirstLegSpinBowler() const;
    std::shared_ptr<CQBModelPlayer> GetFirstOffSpinBowler() const;

    std::shared_ptr<CPlayerModel> GetPlayerModel(int id) const; // empty where there is none
};
