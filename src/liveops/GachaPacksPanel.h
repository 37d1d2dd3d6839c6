#pragma once
#include "foundation/VQ_UIPage.h"
#include "liveops/GachaPacks.h"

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
    Ref<SceneObject> cardPrefab, cards, noCards;

    void Init() override;
    void ShowGachaPacks();
    void ShowCards();
    bool CheckIfUserHasEnoughCurrency(int cost) const;
    void ShowInsufficientCoinsPopup();
    void NewPlayerGachaPackOpenClicked(const GachaPack& pack);
    void UpgradationGachaPackOpenClicked(const GachaPack& pack);

private:
    using Give = std::function<std::string()>; // hands over what is in it, and tells what that is
    void Buy(const GachaPack& pack, Give give);
    Routine Open(GachaPack pack, Give give);
    bool IsOpening = false;
};
} // namespace Gacha
