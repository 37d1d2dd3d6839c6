#include "menus/HeaderPanelScript.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/UIManager.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/NewsFeed.h"
#include "modes/TutorialManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"
#include "store/CNewStorePanel.h"
#include "store/CoinParticlePlacementController.h"
#include "store/StorePurchase.h"
#include <charconv>

using enum CGameState_StateEvents;
using Page = VQ_UIPage_EUIPageId;

void HeaderPanelScript::OnEnable() {
    const auto enable = [](const Ref<Button>& button, CGameState_StateEvents screen) {
        if (button) button->IsUsable = CGameFSM::S_FSM && CGameFSM::S_FSM->GetStateByTransitionEvent(screen);
    };
    for (const auto& button : {m_StoreButton, m_CoinsButton, m_CashButton}) enable(button, STORE_PAGE);
    enable(m_NewsButton, NEWS_FEED);
    if (m_NewsButton && m_NewsButton->IsUsable) m_NewsButton->IsUsable = !NewsFeedManager::LoadNews().empty();
    enable(m_CommentatorButton, COMMENTATOR_SELECTION_STATE);
    // coins that fly across the screen end at these buttons
    if (const auto shared = UIManager::Instance(); shared && m_CoinsButton && m_CashButton) {
        shared->coinTargetObj = &m_CoinsButton->Object();
        shared->cashTargetObj = &m_CashButton->Object();
    }
    UpdateCurrency();
    CurrencyUpdateSubscription = ZRTCurrency::CurrencyUpdated.Connect(Ref<Behaviour>(this), [this] { UpdateCurrency(); });
}
void HeaderPanelScript::OnDisable() { ZRTCurrency::CurrencyUpdated.Disconnect(CurrencyUpdateSubscription); }

void HeaderPanelScript::Start() {
    static const std::map<CGameState_StateEvents, const char*> headings{{LIVE_SCENARIO_STATE, "MATCH SCENARIO"},
                                                                        {TEAMSELECTION_STATE, "TEAM SELECTION"},
                                                                        {SWAP_PLAYER_STATE, "PLAYER SELECTION"},
                                                                        {STORE_PAGE, "STORE"},
                                                                        {PLAYER_UPGRADE_STATE, "PLAYER PROFILE"},
                                                                        {TEAM_MANAGEMENT_STATE, "MANAGE TEAM"},
                                                                        {UPGRADE_BEFORE_MATCH, "QUICK MATCH"},
                                                                        {TEAM_UPGRADE_STATE, "TEAM UPGRADE"},
                                                                        {START_PLAYER_SELECTION_STATE, "SELECT PLAYERS"},
                                                                        {TOURNAMENT_MODE_SELECTION_STATE, "TOURNAMENT MODE"},
                                                                        {TOURNAMENT_LEAGUE_STATE, "SELECT LEAGUE"},
                                                                        {NEW_TEAM_SELECTION_STATE, "TEAM SELECTION"},
                                                                        {COMMENTATOR_SELECTION_STATE, "COMMENTARY"}};
    if (!CGameFSM::S_FSM || !CGameFSM::S_FSM->CurrentState) return;
    if (const auto heading = headings.find(CGameFSM::S_FSM->CurrentState->m_stateEvent); heading != headings.end())
        UpdateHeading(heading->second);
}
void HeaderPanelScript::UpdateHeading(const std::string& heading) {
    if (m_TextHeading) m_TextHeading->Text = heading;
}

void HeaderPanelScript::UpdateCurrency() {
    if (!ZRTCurrency::Instance() || (UIManager::Instance() && UIManager::Instance()->isWaitForCoinAndCashUpdate)) return;
    CoinValueUpdate(ZRTCurrency::Instance()->GetUpdatedCurrency(ZRTCurrency::GC));
    UpdateCashValueDisplay(ZRTCurrency::Instance()->GetUpdatedCurrency(ZRTCurrency::PC));
}
Ref<CoinParticlePlacementController> HeaderPanelScript::FindCurrencyAnimation(bool isCoins) {
    const auto shared = UIManager::Instance();
    const auto object = !shared ? Ref<SceneObject>() : isCoins ? shared->GcParticle : shared->PcParticle;
    return object ? object->Get<CoinParticlePlacementController>() : Ref<CoinParticlePlacementController>();
}
float HeaderPanelScript::CurrencyAnimationSeconds(bool isCoins) {
    const auto flight = FindCurrencyAnimation(isCoins);
    return flight ? flight->animDuration : 0;
}
void HeaderPanelScript::CoinValueUpdate(int64_t coins) {
    if (!currencyText) return;
    Stop(CoinCounterRoutine);
    if (const auto flight = FindCurrencyAnimation(true); flight && flight->isAnimRun)
        CoinCounterRoutine = Run(CoinUpdateAnim(coins));
    else
        currencyText->Text = std::to_string(coins);
}
void HeaderPanelScript::UpdateCashValueDisplay(int cash) {
    if (!m_CashCurrencyText) return;
    Stop(CashCounterRoutine);
    if (const auto flight = FindCurrencyAnimation(false); flight && flight->isAnimRun)
        CashCounterRoutine = Run(CashUpdateAnim(cash));
    else
        m_CashCurrencyText->Text = std::to_string(cash);
}
int HeaderPanelScript::getAmoundInc(int64_t start, int64_t end, float duration) {
    return duration > 0 ? static_cast<int>(static_cast<double>(end - start) / duration * delayupdate) : 0;
}
Routine HeaderPanelScript::AnimateCounterTo(Ref<Label> counter, int64_t target, float duration) {
    int64_t shown = 0;
    const std::string& text = counter->Text;
    // when the page has just opened, the label has no number yet
    const bool isNew = std::from_chars(text.data(), text.data() + text.size(), shown).ec != std::errc();
    const int step = isNew ? 0 : getAmoundInc(shown, target, duration);
    while (shown < target && step > 0) {
        co_await Seconds(delayupdate);
        shown += step;
        counter->Text = std::to_string(std::min(shown, target));
    }
    counter->Text = std::to_string(target);
}

void HeaderPanelScript::OnClickStore() {
    TutorialManager::CompleteStepIfCurrent("ClickOnStoreForSuperStarpack");
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeToStore();
}
void HeaderPanelScript::OnClickNewsFeed() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeToNewsFeedPage();
}
void HeaderPanelScript::OnClickSettings() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeToMenuSettingsPage();
}
void HeaderPanelScript::OnClickCommentatorSelection() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeToCommentatorSelectionPage();
}
void HeaderPanelScript::ShowCurrencySpecificStorePanel(const std::string& currency) {
    if (currency == ZRTCurrency::PC && !StorePurchase::IsCashForSale()) return StorePurchase::ExplainHowToWinCash();
    CGameFSM::S_FSM->ChangeToStore();
    const auto store = VQ_UIManager::Instance()->GetPage<CNewStorePanel>(Page::STORE_PAGE);
    if (!store) return;
    if (currency == ZRTCurrency::GC) store->SetPanel(CatalogItemType::COINS);
    if (currency == ZRTCurrency::PC) store->SetPanel(CatalogItemType::CASH);
}

DESCRIBE(HeaderPanelScript, currencyText, m_TextHeading, m_CashCurrencyText, m_StoreButton, m_NewsButton, m_CommentatorButton,
         m_CoinsButton, m_CashButton)
DESCRIBE_ACTIONS(HeaderPanelScript, OnClickStore, OnClickNewsFeed, OnClickSettings, OnClickCommentatorSelection, ShowCoinPacks,
                 ShowCashPacks, OnClickBack, OnClickHome)
