#pragma once
#include "foundation/VQ_UIPage.h"
#include "liveops/GachaPacks.h"

class CRewardedPlayerCard;
class Label;

namespace Gacha {
class GachaPackItem : public Behaviour { // one pack on the page
public:
    Ref<Label> nameText, priceText, contentText, saleText;
    Ref<SceneObject> coin;
    GachaPack _gachaPack;
    std::function<void(const GachaPack&)> _gachaPackOpenClicked;
    void SetPackDetails(const GachaPack& pack, std::function<void(const GachaPack&)> clicked);
    void OnOpenClick();
};

// Packs of cards, and the cards that the player has. A pack that is paid for is his until it has been opened: where the game
// ended in between, it waits here.
class GachaPacksPanel : public VQ_UIPage {
public:
    Ref<SceneObject> gachaPackPrefab, gridLayoutGroup;
    Ref<SceneObject> cardPrefab, otherCardPrefab, cards, noCards; // other: of a side that he does not play with now
    Ref<SceneObject> opened, openedCards, openedCardPrefab;       // an open pack: its cards lie on their faces and turn over
    Ref<Label> openedName, forWhom;

    void Init() override;
    void ShowGachaPacks();
    void ShowCards();
    bool CheckIfUserHasEnoughCurrency(int cost) const;
    void ShowInsufficientCoinsPopup();
    void NewPlayerGachaPackOpenClicked(const GachaPack& pack);
    void UpgradationGachaPackOpenClicked(const GachaPack& pack);
    void OnOpenedOk(); // turns what still lies on its face, then puts the cards away

private:
    void OnInventoryFetched(bool success);
    struct Drawn {
        int Player;
        std::string Text;
    };
    using Give = std::function<std::vector<Drawn>()>; // hands over what is in it, and tells what that is
    void Reveal(const GachaPack& pack, const std::vector<Drawn>& drawn);
    void Turn(const Ref<SceneObject>& card);
    std::vector<Ref<SceneObject>> FaceDown;
    void Buy(GachaPack pack, Give give);
    Routine Open(GachaPack pack, Give give);
    bool IsOpening = false;
};
} // namespace Gacha
