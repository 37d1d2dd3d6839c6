#include "modes/TutorialPages.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Preferences.h"
#include "economy/Catalog.h"
#include "economy/Owed.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "menus/CSettingsPanel.h"
#include "modes/CFTUEManager.h"
#include "modes/NewUserIntroduction.h"
#include "modes/TutorialManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/RemoteConfigController.h"
#include "store/CoinParticlePlacementController.h"
#include "store/StorePurchase.h"

using MatchPages::Show, MatchPages::WriteText;
using Page = VQ_UIPage_EUIPageId;

// --- The welcome

const NpcTutorialDisplayConfig* CNpcTutorialStartPage::CurrentPopup() const {
    return m_CurrentPopupIndex < m_NpcTutorialDisplayConfigs.size() ? &m_NpcTutorialDisplayConfigs[m_CurrentPopupIndex] : nullptr;
}
void CNpcTutorialStartPage::Init() {
    VQ_UIPage::Init();
    for (const auto& popup : m_NpcTutorialDisplayConfigs) Show(popup.m_TutorialPopup, false);
    m_CurrentPopupIndex = 0;
    StartTutorial();
}
void CNpcTutorialStartPage::StartTutorial() {
    const auto* popup = CurrentPopup();
    if (!popup) return;
    Show(popup->m_TutorialPopup, true);
    m_TutorialDuration = popup->m_DisplayDuration;
}
void CNpcTutorialStartPage::OnGameUpdate(float a_fDeltaTime) {
    VQ_UIPage::OnGameUpdate(a_fDeltaTime);
    if (const auto* popup = CurrentPopup(); popup && popup->m_IsTimeBased && (m_TutorialDuration -= a_fDeltaTime) <= 0)
        OnTutorialStepComplete();
}
void CNpcTutorialStartPage::OnTutorialStepComplete() {
    MenuSounds::PlayClick();
    if (m_CurrentPopupIndex + 1 < m_NpcTutorialDisplayConfigs.size()) {
        Show(CurrentPopup()->m_TutorialPopup, false);
        ++m_CurrentPopupIndex;
        return StartTutorial();
    }
    CGameFSM::S_FSM->ChangeStateToTutorial();
}
void CNpcTutorialStartPage::OnSkipClicked() {
    MenuSounds::PlayClick();
    CGameSettings::SetUserPlayerTutorial(true);
    NewUserIntroduction::SetStage(NewUserIntroduction::Stage::QuickMatchResult);
    NewUserIntroduction::OpenUnfinishedStage();
}

void CNpcTutorialEndPage::OnClickContinue() { CGameModuleHandler::Instance()->NavigateToMainmenuAfterCompletingTutorial(); }
void CNpcWelcomByCommentator::OnClickContinue() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->HidePage(m_PageId);
}

// --- Other controls

void CTouchControlTutorialPopup::Init() {
    VQ_UIPage::Init();
    std::string texts =
        RemoteConfigController::Instance->GetValue("TouchTutorialDescriptions", "EASY AND INTUITIVE,DESIGNED FOR CASUAL PLAYERS");
    for (const auto& description : m_TxtDescriptions) {
        if (texts.empty()) break;
        const size_t end = std::min(texts.find(','), texts.size());
        WriteText(description, texts.substr(0, end));
        texts.erase(0, end + 1);
    }
}
void CTouchControlTutorialPopup::OnGoToSettingsClick() {
    MenuSounds::PlayClick();
    const auto game = CGameFSM::S_FSM;
    game->ChangeToMenuSettingsPage();
    if (const auto settings = game->GetStateByTransitionEvent(CGameState_StateEvents::SETTINGS_STATE))
        // leaving the settings leads to the main menu, not back to this page
        settings->m_lastState = game->GetStateByTransitionEvent(CGameState_StateEvents::MAINMENU_STATE);
    if (CSettingsPanel::Instance) CSettingsPanel::Instance->SelectBattingControlToggle();
}
void CTouchControlTutorialPopup::OnCloseClick() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeStateToMainMenu();
}

// --- The reward

void CWelcomeRewardPopup::Init() {
    VQ_UIPage::Init();
    isParticleRun = false;
    Show(hideObj, true);
    Catalog::CatalogLoaded.Disconnect(this, &CWelcomeRewardPopup::UpdateCurrency);
    if (Catalog::IsCatalogLoaded)
        UpdateCurrency();
    else
        Catalog::CatalogLoaded.Connect(this, &CWelcomeRewardPopup::UpdateCurrency);
}
void CWelcomeRewardPopup::DeInit() {
    VQ_UIPage::DeInit();
    Catalog::CatalogLoaded.Disconnect(this, &CWelcomeRewardPopup::UpdateCurrency);
}
void CWelcomeRewardPopup::UpdateCurrency() {
    Catalog::CatalogLoaded.Disconnect(this, &CWelcomeRewardPopup::UpdateCurrency);
    const auto* reward = Catalog::Find(RewardItemId);
    Cash = reward ? reward->BundledAmount(ZRTCurrency::PC) : 0;
    Coins = reward ? reward->BundledAmount(ZRTCurrency::GC) : 0;
    WriteText(m_CashReward_PC, Cash);
    WriteText(m_CoinReward_GC, Coins);
}
void CWelcomeRewardPopup::OnTapToContinue() {
    if (std::exchange(isParticleRun, true)) return;
    Show(hideObj, false);
    // the store's catalogue is not loaded, so the main menu offers the reward again the next time it opens
    if (!Catalog::Find(RewardItemId)) return endOfParticle();
    StorePurchase::FreezeDisplayedBalances(true);
    Owed::AddAndPay({.Once = "Welcome", .Item = RewardItemId})
        .Then([self = Ref<CWelcomeRewardPopup>(this)](const Task<bool>& granted) {
            if (self) self->RewardingComplete(granted.Result());
        });
    CoinParticlePlacementController::AnimateCoins(SponCoin, ZRTCurrency::GC, 500, false);
    CoinParticlePlacementController::AnimateCoins(SponCash, ZRTCurrency::PC, 5, false,
                                                  [self = Ref<CWelcomeRewardPopup>(this)](bool) {
                                                      if (self) self->endOfParticle();
                                                  });
}
void CWelcomeRewardPopup::RewardingComplete(bool isGranted) {
    DebugUtils::Log("Rewarding completed");
    if (!isGranted) return;
    const auto tell = [](const char* event, int amount, int balance, bool isInCoins) {
        if (amount <= 0) return;
        GenericAnalyticsEvents::EconomyBIeventsEntry(event, GenericAnalyticsEvents::Mode::DefaultMode, std::to_string(amount), {},
                                                     "source", "tutorial_complete", "tutorial_complete",
                                                     std::to_string(balance + amount), isInCoins);
    };
    tell("c_credit_pc", Cash, CGameSettings::GetUserPremiumCurrency(), false);
    tell("c_credit_gc", Coins, CGameSettings::GetUserCurrency(), true);
}
void CWelcomeRewardPopup::endOfParticle() {
    isParticleRun = false;
    Show(hideObj, true);
    VQ_UIManager::Instance()->HidePage(m_PageId);
}

// --- Messages of the menu tutorial

void CTutorialPopup::SetMessage(const std::string& text) { WriteText(m_TxtMessage, text); }
void CTutorialPopup::OnNextClick() {
    VQ_UIManager::Instance()->HidePage(m_PageId);
    if (m_TutorialManager) m_TutorialManager->OnTutoriaStepComplete();
}

// --- The states of these pages

void CNpcTutorialStartState::OnEnter() {
    VQ_UIManager::Instance()->HidePage(Page::Loading_PAGE);
    CPageState::OnEnter();
}
void CTouchControlTutorialPopupState::OnEnter() {
    VQ_UIManager::Instance()->HidePage(Page::Loading_PAGE);
    VQ_UIManager::Instance()->HideAllpages();
    CPageState::OnEnter();
}

DESCRIBE(NpcTutorialDisplayConfig, m_TutorialPopup, m_IsTimeBased, m_DisplayDuration)
DESCRIBE(CNpcTutorialStartPage, m_PageId, m_NpcTutorialDisplayConfigs)
DESCRIBE_ACTIONS(CNpcTutorialStartPage, OnTutorialStepComplete, OnSkipClicked)
DESCRIBE(CNpcTutorialEndPage, m_PageId)
DESCRIBE_ACTIONS(CNpcTutorialEndPage, OnClickContinue)
DESCRIBE(CNpcWelcomByCommentator, m_PageId)
DESCRIBE_ACTIONS(CNpcWelcomByCommentator, OnClickContinue)
DESCRIBE(CTouchControlTutorialPopup, m_PageId, m_TxtDescriptions)
DESCRIBE_ACTIONS(CTouchControlTutorialPopup, OnGoToSettingsClick, OnCloseClick)
DESCRIBE(CWelcomeRewardPopup, m_PageId, m_CashReward_PC, m_CoinReward_GC, SponCash, SponCoin, hideObj)
DESCRIBE_ACTIONS(CWelcomeRewardPopup, OnTapToContinue)
DESCRIBE(CTutorialPopup, m_PageId, m_TxtMessage, m_TutorialManager)
DESCRIBE_ACTIONS(CTutorialPopup, OnNextClick)
DESCRIBE_PAGE_STATE(CTutorialState, TUTORIAL_STATE)
DESCRIBE_PAGE_STATE(CNpcTutorialStartState, NPC_TUTORIAL_START_STATE, NPC_TUTORIAL_START_PAGE)
DESCRIBE_PAGE_STATE(CNpcTutorialEndState, NPC_TUTORIAL_END_STATE, NPC_TUTORIAL_END_PAGE)
DESCRIBE_PAGE_STATE(CTouchControlTutorialPopupState, TOUCH_CONTROL_TUTORIAL_POPUP_STATE, TOUCH_CONTROL_TUTORIAL_POPUP_PAGE)
