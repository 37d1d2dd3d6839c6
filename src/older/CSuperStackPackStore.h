// The store for packs of featured players. It shows their contents and prices, but sells none, because the rules for drawing the
// players of a pack are not defined.
#pragma once
#include "economy/PlayerCard.h"
#include "foundation/MenuRecords.h"

class CInitialPlayerCard;
class CUiButton;
class Label;

enum class ECurrencyType { Coins, PremiumCurrency };
struct SuperStartPackConfig {
    std::string m_PackName;
    std::vector<CardsCountForRank> m_CardCountForRank;
    ECurrencyType m_CurrencyType{};
    int m_Cost = 0;
};

class CSuperStarPackTile : public Behaviour {
public:
    Ref<CUiButton> m_BtnPurchase;
    Ref<Label> m_TxtPackName, m_TxtCost;
    void SetPackInfo(const SuperStartPackConfig& pack, std::function<void(const SuperStartPackConfig&)> purchase);
};

class CSuperStackPackStore : public Behaviour {
public:
    using Candidates = std::vector<PlayerIdWithRank>;
    Ref<SceneObject> m_TilePrefab, m_TileContent;
    std::vector<SuperStartPackConfig> m_SuperStarPackConfig;
    Ref<SceneObject> m_PlayerCardTemplate, m_PlayerCardHolder, m_PuchasedCardsUI;
    Candidates CurrentTeamExistingPlayerIdList, CurrentTeamNewPlayerIdList, OtherTeamExistingPlayerIdList,
        OtherTeamNewPlayerIdList;
    int m_CurrentTeamExistingCardProbability = 40, m_CurrentTeamNewCardProbability = 30, m_OtherTeamExistingCardProbability = 20,
        m_OtherTeamNewCardProbability = 10;
    std::map<int, Candidates> dic; // players by their rank

    void OnPurchaseSuperStarPackClick(const SuperStartPackConfig&) {}
    void FillCurrentTeamPlayerIdsForRank(int) {}
    void FillOtherTeamsPlayerIdsForRank(int) {}
    void FillCurrentTeamNewPlayerIdsForRank(int rank);
    void FillOtherTeamNewPlayerIdRank(int rank, int count); // adds at most `count` players
    PlayerCard CreatePlayerCard(const PlayerIdWithRank&) const { return {}; }
    Ref<CInitialPlayerCard> CreatePlayerTile(const PlayerCard& card);
    void OnPurchaseCardUICloseClick();

protected:
    void OnEnable() override;
};
