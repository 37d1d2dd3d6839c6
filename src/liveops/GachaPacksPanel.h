#pragma once
#include "foundation/VQ_UIPage.h"
#include "liveops/GachaPacks.h"

class CRewardedPlayerCard;
class Label;

namespace Gacha {
class GachaPackItem : public Behaviour { // a card pack on the page
public:
    Ref<Label> nameText, priceText, contentText, saleText;
    Ref<SceneObject> coin;
    GachaPack _gachaPack;
    std::function<void(const GachaPack&)> _gachaPackOpenClicked;
    void SetPackDetails(const GachaPack& pack, std::function<void(const GachaPack&)> clicked);
    void OnOpenClick();
};

// The page that sells card packs and shows the user's training cards. A pack that is paid for stays in the user's inventory until
// it is opened, even if the game is closed in between.
class GachaPacksPanel : public VQ_UIPage {
public:
    Ref<SceneObject> gachaPackPrefab, gridLayoutGroup;
    // otherCardPrefab is for players whose team is not the user's current one.
    Ref<SceneObject> cardPrefab, otherCardPrefab, cards, noCards;
    // These show an opened pack: its cards lie face down first, then they are turned over.
    Ref<SceneObject> opened, openedCards, openedCardPrefab;
    Ref<Label> openedName, forWhom;

    void Init() override;
    void ShowGachaPacks();
    void ShowUnusedTrainingCards();
    bool CheckIfUserHasEnoughCurrency(int cost) const;
    void ShowInsufficientCoinsPopup();
    void NewPlayerGachaPackOpenClicked(const GachaPack& pack);
    void UpgradationGachaPackOpenClicked(const GachaPack& pack);
    void OnOpenedOk(); // turns over the cards that are still face down; if there are none, closes the opened pack

private:
    void OnInventoryFetched(bool success);
    void OnPricesLoaded() { OnInventoryFetched(true); }
    struct RevealedCard {
        int Player;
        std::string Text;
    };
    // Gives the content of a pack to the user, and returns it for display.
    using GrantPackContent = std::function<std::vector<RevealedCard>()>;
    void RevealCards(const GachaPack& pack, const std::vector<RevealedCard>& drawn);
    void FlipCard(const Ref<SceneObject>& card);
    std::vector<Ref<SceneObject>> FaceDownCards;
    void Buy(GachaPack pack, GrantPackContent give);
    Routine OpenPack(GachaPack pack, GrantPackContent give);
    bool IsOpeningCardPack = false;
};
} // namespace Gacha
