// What else once showed or told of players' cards. The pages of today take pictures and figures from the player database.
#pragma once

struct Texture;

struct PlayerCardIcons { // pictures, named after the players' ids
    std::map<std::string, std::shared_ptr<const Texture>> m_lstPlayerIcons;
    std::shared_ptr<const Texture> GetPlayerIcon(const std::string& playerId) const;
};
class CplayerCard : public Behaviour { // has its card with it as long as it lives
public:
    Ref<SceneObject> m_playerCardPrefab, m_playerCardInstance;

protected:
    void Start() override;
    void OnDestroy() override;
};

struct CRVDPlayer { // of a franchise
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
