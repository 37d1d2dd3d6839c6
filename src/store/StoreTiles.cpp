/*
 * Implements tiles that show an information popup, report clicks or pass a pack's data on to its
 * content. In StoreInfoTile a click opens the popup and starts a timer, the timer starts the
 * closing animation, and the end of that animation allows the next click. The flag canClickInfo
 * and the button's IsUsable guard this cycle together.
 */
#include "store/StoreTiles.h"

#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "platform/services/Backend.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "presentation/MenuSounds.h"
#include "services/AnalyticsController.h"
#include "services/PlatformServices.h"
#include "store/CNewStorePanel.h"
#include "store/CoinCashContent.h"

void StoreInfoTile::OnInfoClicked() {
    // Clicks during the cycle are ignored, so there is never a second timer or a competing
    // animation.
    if (!std::exchange(canClickInfo, false)) return;
    infoButton->IsUsable = false;
    infoPopup->SetActive(true);
    const auto popup = infoPopup;
    TweenValue(popup, 0.0f, 1.0f, tweenTime, [popup](float size) { popup->SetLocalScale(Vec3(size)); }).Eased(Ease::InQuad);
    // The timer runs from the click, not from the end of the opening. With the defaults the popup
    // is open at 0.25 seconds, starts to close at 3 and accepts clicks again at about 3.25.
    // popupHideTime must stay above tweenTime, or both animations would set the scale at once.
    Invoke(&StoreInfoTile::HideInfoPopup, popupHideTime);
}
void StoreInfoTile::HideInfoPopup() {
    const Ref<StoreInfoTile> self(this);
    TweenValue(infoPopup, 1.0f, 0.0f, tweenTime, [popup = infoPopup](float size) { popup->SetLocalScale(Vec3(size)); })
        .Eased(Ease::OutQuad)
        .Then([self] {
            // The tile may be gone when the animation ends, hence the test. The popup itself stays
            // active at scale 0.
            if (self) self->canClickInfo = self->infoButton->IsUsable = true;
        });
}

void StoreCoinsTile::onClickBuy() {
    MenuSounds::PlayClick();
    const auto services = Tavmo::Framework::PlatformServices::PlatformServices::Instance();
    const auto signIn =
        services ? services->GetService<Tavmo::Framework::PlatformServices::AuthService::IAuthService>() : nullptr;
    // The event is sent only once the sign-in service exists and is initialized; earlier clicks
    // just make the sound.
    if (signIn && signIn->IsInitialized())
        Service<Backend>().SendAnalyticsEvent("store_item_clicked",
                                              AnalyticsEventParameters{{"type", "soft"}, {"item", m_ProductId}}.Json());
}

void CoinsCashContentTile::Set(const Ref<SceneObject>& pack, std::string itemID, int reward, int ExtraReward, int price,
                               std::string currencyType, std::string rewardCurrencyType, bool isMostPopular) {
    pack->SetActive(true);
    pack->Get<CoinCashContent>()->SetContent(std::move(itemID), reward, ExtraReward, price, std::move(currencyType),
                                             std::move(rewardCurrencyType), isMostPopular);
}

DESCRIBE(StoreInfoTile, tweenTime, popupHideTime, title, infoText, cost, infoButton, infoPopup)
DESCRIBE_ACTIONS(StoreInfoTile, OnInfoClicked)
DESCRIBE(PackTile)
DESCRIBE(CashTile, m_id, m_ProductId, _cStorepanelRef)
DESCRIBE(StoreCoinsTile, coinsText1, coinsText2, buttonText, coinsImage, m_id, m_ProductId)
DESCRIBE_ACTIONS(StoreCoinsTile, onClickBuy)
DESCRIBE(CNewStoreCoinsTile, _cStorepanelRef)
DESCRIBE(CoinsCashContentTile, m_UpperContentGO, m_LowerContentGO)
