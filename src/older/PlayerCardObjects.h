// Obsolete data and objects of player cards. Today's pages take images and statistics from the player database.
#pragma once

struct Texture;

struct PlayerCardIcons { // images of players, by player id
    std::map<std::string, std::shared_ptr<const Texture>> m_lstPlayerIcons;
    std::shared_ptr<const Texture> GetPlayerIcon(const std::string& playerId) const;
};
class CplayerCard : public Behaviour { // creates a card from the template, and destroys it in `OnDestroy`
public:
    Ref<SceneObject> m_playerCardPrefab, m_playerCardInstance;

protected:
    void Start() override;
    void OnDestroy() override;
};

struct CRVDPlayer { // a player of a franchise team
    int m_PlayerID = 0, m_BattingUpgrade = 0, m_BowlingUpgrade = 0, m_FieldingUpgrade = 0, m_fatigue = 0;
    std::string m_fatigueStartTime;
    int m_Moneyspent = 0;
    bool m_owned = false, m_partOfPlayingEleven = false;
    int m_InAppProductID = 0;
};
struct CRVDPlayerData {
    std::vector<CRVDPlayer> m_lstofRVDPlayer;
    void AddData(const CRVDPlayer& player) { m_lstofRVDPlayer.push_back(player); }
};
