/*
 * Connects the buttons of a player's upgrade page to the game's state machine, the tutorial, the
 * ad service and the name popup. Init prepares the tutorial steps and hides the coin popup; after
 * that the page only reacts to clicks. Most clicks ask CGameFSM::S_FSM for another state, while
 * the name popup and the rewarded ad deliver their results later through callbacks.
 */
#include "menus/CPlayerUpgradePanelNew.h"
#include "data/CGameSettings_Cards.h"
#include "economy/CAdsController.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/PageStates.h"
#include "match_screens/MatchPages.h"
#include "menus/CPlayerNameEditManager.h"
#include "menus/SquadPages.h"
#include "modes/TutorialManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

using MatchPages::Show;

namespace {
constexpr int AdRewardInCoins = 500;
}

void CPlayerUpgradePanelNew::Init() {
    VQ_UIPage::Init();
    // The page does not know which step the tutorial has reached, so it offers all three. The last
    // two names appear again in OnSpeechBubbleClick and OnBackClick, which complete those steps,
    // so a renamed step must be changed in both places.
    for (const char* step : {"ClickOnUpgradeButton", "HostAfterPlayerUpgrade", "ClickBackAfterPlayerUpgrade"})
        TutorialManager::StartTutorialStepIfCurrent(step);
    Show(m_EarnCoinsPopup, false);
}
void CPlayerUpgradePanelNew::OnSwapUIButtonClick() { CGameFSM::S_FSM->ChangeToSwapPlayerState(); }
void CPlayerUpgradePanelNew::OnClosebuttonClicked() { CGameFSM::S_FSM->ChangeStateToCareerMode(); }
void CPlayerUpgradePanelNew::OnBackClick() {
    TutorialManager::CompleteStepIfCurrent("ClickBackAfterPlayerUpgrade");
    CGameFSM::S_FSM->onPlayerUpgradeBackClick();
}
// `m_PlayerCard` is never set so far, so the popup gets the card of the player whose page is open.
void CPlayerUpgradePanelNew::OnEditNameClick() {
    Show(m_EditNamePopup, true);
    // An empty reference stands for a missing popup as well as for a popup without the component,
    // so one check below covers both.
    const auto popup = m_EditNamePopup ? m_EditNamePopup->Get<CPlayerNameEditManager>() : Ref<CPlayerNameEditManager>();
    const auto state =
        CGameFSM::S_FSM->GetStateByTransitionEvent<CPlayerUpgradeState>(CGameState_StateEvents::PLAYER_UPGRADE_STATE);
    // The state is needed only when there is no card, because it supplies the player's id.
    if (!popup || (!m_PlayerCard && !state)) return;
    if (m_PlayerCard) return popup->LoadPlayerDetails(*m_PlayerCard);
    // The id is copied now, so a later click on another player cannot change which card this
    // request looks up. The popup is tested again inside, since it may be gone when the cards
    // arrive.
    SquadPages::LoadSquadCards().Then([popup, id = state->LastPlayerClickID](const Task<CGameSettings::PlayerCards>& cards) {
        if (const auto* card = SquadPages::FindCard(cards.Result(), id); card && popup) popup->LoadPlayerDetails(*card);
    });
}
void CPlayerUpgradePanelNew::OnEarnCoinCloseClick() { Show(m_EarnCoinsPopup, false); }
void CPlayerUpgradePanelNew::OnPurchaseCoinClick() { CGameFSM::S_FSM->ChangeToStore(); }
void CPlayerUpgradePanelNew::OnWatchAdClick() {
    if (!CAdsController::Instance) return;
    CAdsController::Instance->ShowRewardedVideoAd("earn_free_coins", [](bool isEarned) {
        // The coins depend on the ad's result, not on the click. The callback does not capture the
        // page, so it also works after the page has closed.
        if (isEarned) CGameSettings::AddUserCurrency(AdRewardInCoins);
    });
}
void CPlayerUpgradePanelNew::OnSpeechBubbleClick() {
    // The tutorial moves on only if this tap completed the step; other taps on the bubble do
    // nothing.
    if (TutorialManager::CompleteStepIfCurrent("HostAfterPlayerUpgrade")) TutorialManager::Instance->StartTutorial();
}

DESCRIBE(CPlayerUpgradePanelNew, m_TxtRequiredCoins, m_Rank, m_Level, m_TxtPlayerOverAllScore, m_TxtCurrentPower,
         m_TxtCurrentElevation, m_TxtCurrentRange, m_TxtCurrentTiming, m_TxtCurrentSpeed, m_TxtCurrentSwing,
         m_TxtCurrentPrecision, m_TxtCurrentAccuracy, m_TxtCurrentAgility, m_TxtCurrentEndurance, m_TxtNextPower,
         m_TxtNextElevation, m_TxtNextRange, m_TxtNextTiming, m_TxtNextSpeed, m_TxtNextSwing, m_TxtNextPrecision,
         m_TxtNextAccuracy, m_TxtNextAgility, m_TxtNextEndurance, m_PlayerImage, m_PlayerTypeImage, m_BattingAttributePanel,
         m_BowlingAttributePanel, m_FieldingAttributePanel, m_EarnCoinsPopup, m_EditNamePopup, m_BtnUpgrade, m_BtnBack,
         m_PlayerNameText, m_PlayerInfoText, m_PlayerRarityText, m_PlayerTokenText)
DESCRIBE_ACTIONS(CPlayerUpgradePanelNew, OnUpgradeClick, OnSwapUIButtonClick, OnClosebuttonClicked, OnBackClick, OnEditNameClick,
                 OnEarnCoinCloseClick, OnPurchaseCoinClick, OnWatchAdClick, OnSpeechBubbleClick)
