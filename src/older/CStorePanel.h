// The obsolete store: players of the user's team for coins, and packs for real money. It uses the tiles of today's store.
#pragma once
#include "flow/CGameState.h"
#include "foundation/VQ_UIPage.h"
#include "platform/services/Services.h"
#include "store/IAPController.h"
#include "store/StoreTiles.h"

class Button;
class CStorePanel;
class Label;
class Picture;
class Toggle;
struct Sprite;

class CStoreState : public CGameState {
public:
    enum class StartPage { Normal, Inventory, Gold, Card, Silver, HotDeal };
    StartPage m_StartPage{};
    void Initialize() override;
    void OnPageCreated() { m_StartPage = StartPage::HotDeal; }
    void SetDirectlyFor(StartPage page) { m_StartPage = page; }
};

class CStorePlayerTile : public Behaviour {
public:
    Ref<Label> m_playerFirstName, m_playerLastName, m_playerOverall, m_playerCost, buttonText;
    Ref<Picture> m_playerImage, m_playerType;
    int m_ID = 0, playerCost = 0;
    Ref<Button> buyButton;
    Ref<SceneObject> coinImage, greyedOutImage, airplaneImage, tickImage;
    Ref<CStorePanel> _cStorepanelRef;
    void initialize(); // shows the price
    void onClickBuy();

protected:
    void Update() override;

private:
    std::string PriceText() const { return "    " + std::to_string(playerCost / 100000) + " L"; }
};

class CStoreCoinsTile : public StoreCoinsTile {
public:
    std::optional<IAPController::Product> m_Product;
    Ref<CStorePanel> _cStorepanelRef;
    void onClickBuy() override;

protected:
    void Start() override;
};

class CStorePanel : public VQ_UIPage {
public:
    std::vector<Ref<CStorePlayerTile>> _cStorePlayerTileRef;
    std::vector<Ref<CStoreCoinsTile>> _cStoreCoinsTileRef;
    Ref<SceneObject> playerTileContent, coinTileContent, storePlayerTile, storeCoinTile, storePopUp;
    std::shared_ptr<const Sprite> coinsImage1, coinsImage2, coinsImage3, coinsImage4, noAdsImage;
    Ref<CStorePlayerTile> _cStorePlayerRef; // the tile of the player that is being bought
    Ref<Toggle> playerToggle, coinToggle;
    Ref<Label> player, coins;
    Ref<SceneObject> playerPanel, coinsPanel;

    void Init() override;
    Routine setCStorePlayerTiles();
    void OnGameUpdate(float a_fDeltaTime) override;
    void ShowTab(); // shows the players or the coins, depending on the toggles
    void onClickBack();
    void confirmBuy(Ref<CStorePlayerTile> tile);
    void onClickBuy();
    void onClickCancel();
    const std::vector<int>& PlayerIds() const;

private:
    void OnPlayerBought(const Ref<CStorePlayerTile>& tile);
    int TileRebuildCount = 0; // how often the tiles have been rebuilt; an unfinished rebuild ends when a newer one begins
    bool IsPaymentInProgress = false;
};
