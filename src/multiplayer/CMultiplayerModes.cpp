#include "multiplayer/CMultiplayerModes.h"

#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Match.h"
#include "economy/CAdsController.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "flow/MatchSetUp.h"
#include "foundation/CGenericDB.h"
#include "foundation/CatalogItemType.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "services/CRemoteConfigItems.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/PlatformServices.h"
#include "tournaments/TournamentEnums.h"

namespace S = CGameSettings;
using EGameMode = CGameFSM_EGameMode;

void CMultiplayerModeOptions::Init() {
    const auto titleData = PlatformServices::TitleData();
    const bool isLeague = m_GameMode == EGameMode::VPLMultiplayer;
    const bool isOpen = titleData && (isLeague ? titleData->IsVPLMultiplayerEnabled() : titleData->IsMultiplayerEnabled());
    m_ModeToggle->IsUsable = isOpen;
    MatchPages::Show(m_ModeLockGO, !isOpen);
    MatchPages::Show(m_EntryFeeBlock, !m_ModeSelectionItem.IsFree);
    if (m_ModeSelectionItem.IsFree) return;
    if (isLeague) m_ModeSelectionItem.IsSecondaryEconomyEnabled = titleData && titleData->VPLMPSecondaryEconomyEnabled();
    const auto* fee = CRemoteConfigItems::GetItemData(m_ModeSelectionItem.EntryFeeItemType);
    if (!fee || !fee->GameCurrencyValue) return;
    m_MatchEntryFee = *fee->GameCurrencyValue;
    MatchPages::WriteText(m_EntryFeeText, "ENTRY FEE : " + std::to_string(m_MatchEntryFee) + " COINS");
}
void CMultiplayerModeOptions::OnMultiplayerOptionValueChnaged(std::shared_ptr<const Sprite> background) {
    if (m_ModeBG) m_ModeBG->Shown = std::move(background);
}

void CMultiplayerModes::Init() {
    VQ_UIPage::Init();
    m_IsSecondaryEconomyEnabled = false;
    const bool wasSingleMatch = HasUserComeBack() && m_GameMode == EGameMode::Multiplayer;
    m_GameMode = EGameMode::None;
    for (const auto& tile : {m_1v1MPMode, m_VPLMPMode}) {
        tile->Init();
        tile->m_ToggleListenerId =
            tile->m_ModeToggle->Changed.Add(this, [this, tile](bool isSelected) { OnModeToggled(tile, isSelected); });
    }
    // The league is selected first, unless only the single match is available.
    const bool isLeague = (m_VPLMPMode->m_ModeToggle->IsUsable && !wasSingleMatch) || !m_1v1MPMode->m_ModeToggle->IsUsable;
    const auto &chosen = isLeague ? m_VPLMPMode : m_1v1MPMode, &other = isLeague ? m_1v1MPMode : m_VPLMPMode;
    other->m_ModeToggle->SetSilently(false);
    OnModeToggled(other, false);
    chosen->m_ModeToggle->SetSilently(chosen->m_ModeToggle->IsUsable);
    OnModeToggled(chosen, chosen->m_ModeToggle->IsUsable);
}
void CMultiplayerModes::DeInit() {
    VQ_UIPage::DeInit();
    // Remove only the page's own listener: the toggle has another one, which switches the other toggle off.
    for (const auto& tile : {m_1v1MPMode, m_VPLMPMode}) tile->m_ModeToggle->Changed.Remove(tile->m_ToggleListenerId);
}
void CMultiplayerModes::OnModeToggled(const Ref<CMultiplayerModeOptions>& tile, bool isSelected) {
    tile->OnMultiplayerOptionValueChnaged(m_UnselectedModeSprite);
    if (!isSelected) {
        // This mode's toggle was switched off because the user has selected the other mode: keep that selection.
        if (m_GameMode != tile->m_GameMode && m_GameMode != EGameMode::None) return;
        m_ContinueButton->IsUsable = false;
        m_GameMode = EGameMode::None;
        S::m_CurrentTeamIdMode = S::TeamIdMode::NONE;
        return;
    }
    for (const auto& other : {m_1v1MPMode, m_VPLMPMode}) other->OnMultiplayerOptionValueChnaged(m_UnselectedModeSprite);
    tile->OnMultiplayerOptionValueChnaged(m_SelectedModeSprite);
    m_ContinueButton->IsUsable = true;
    m_GameMode = tile->m_GameMode;
    S::m_CurrentTeamIdMode = tile->m_TeamIDMode;
    m_MatchEntryFee = tile->m_MatchEntryFee;
    m_EntryFeeEventParam = tile->m_EntryFeeEventParamString;
    m_IsSecondaryEconomyEnabled = tile == m_VPLMPMode && tile->m_ModeSelectionItem.IsSecondaryEconomyEnabled;
    if (tile == m_VPLMPMode) m_AdPlacementKey = tile->m_ModeSelectionItem.SecondaryEconomyAdPlacmentKey;
}

void CMultiplayerModes::OnConfirmClicked() {
    MenuSounds::PlayClick();
    const int coins = S::GetUserCurrency();
    if (coins < m_MatchEntryFee) return S::InvokeInsufficientCurrencyPopup(CatalogItemType::COINS);
    if (m_MatchEntryFee > 0 && !Preferences::HasLastWriteSucceeded()) // the fee could not be taken, and the match would be free
        return CGenericDB::ShowMessage("NOT PAID", "There is no room left on this device.");
    // Sets the fee even if it is 0: a free mode would otherwise cost the fee of the mode that was chosen before. The fee is paid
    // once an opponent has been found.
    S::m_Match_Entry_Fee_GC = m_IsSecondaryEconomyEnabled ? 0 : m_MatchEntryFee;
    S::m_Match_Entry_Fee_PC = 0;
    if (m_IsSecondaryEconomyEnabled) {
        if (CAdsController::Instance)
            CAdsController::Instance->ShowRewardedVideoAd(m_AdPlacementKey,
                                                          [self = Ref<CMultiplayerModes>(this)](bool isWatched) {
                                                              if (self) self->ChangeToTeamSelectionState(isWatched);
                                                          });
        return;
    }
    if (m_MatchEntryFee > 0)
        GenericAnalyticsEvents::EconomyBIeventsEntry("c_debit_gc", S::m_CurrentTeamIdMode, std::to_string(m_MatchEntryFee),
                                                     S::VPL_Multiplayer_Match_Id, "sink", "entry_fee", m_EntryFeeEventParam,
                                                     std::to_string(coins - m_MatchEntryFee), true);
    ChangeToTeamSelectionState(true);
}
std::string CMultiplayerModes::NameLeagueReward(CWorldTourTeam_EMatchStatus result) {
    const auto titleData = PlatformServices::TitleData();
    const bool isInCash = titleData && titleData->VPLMPSecondaryEconomyEnabled();
    switch (result) {
    case CWorldTourTeam_EMatchStatus::WIN: return isInCash ? "ITEM_VPL_MULTIPLAYER_SE_REWARD" : "ITEM_VPL_MULTIPLAYER_REWARD";
    case CWorldTourTeam_EMatchStatus::DRAW:
        return isInCash ? "ITEM_VPL_MULTIPLAYER_DRAW_SECONDARY_REWARD" : "ITEM_VPL_MULTIPLAYER_DRAW_PRIMARY_REWARD";
    default: return "";
    }
}
void CMultiplayerModes::ChangeToTeamSelectionState(bool isPaid) {
    if (!isPaid) {
        DebugUtils::Log("Advertisement: Failed To Load Rewarded Video Ads for: " + m_AdPlacementKey);
        return CGenericDB::ShowMessage("NO VIDEO", "There is no video to watch now, or it was not watched to its end.");
    }
    if (!MatchSetUp::LoadTeams(m_GameMode)) return CGenericDB::ShowMessage("DOWNLOAD FAILED", "The teams could not be read");
    CGameFSM::S_FSM->TransitionTo(CGameState_StateEvents::MULTI_PLAYER_TEAM_SELECTION_STATE);
}

DESCRIBE(MPModeSelectionItem, EntryFeeItemType, RewardItemType, DrawPrimaryRewardItemType, DrawSecondaryRewardItemType,
         SecondaryEconomyRewardItemType, SecondaryEconomyAdPlacmentKey, IsFree, HasNoReward, IsSecondaryEconomyEnabled)
DESCRIBE(CMultiplayerModeOptions, m_ModeToggle, m_ModeLockGO, m_EntryFeeBlock, m_GameMode, m_TeamIDMode, m_ModeBG,
         m_ModeSelectionItem, m_EntryFeeText, m_EntryFeeEventParamString)
DESCRIBE(CMultiplayerModes, m_1v1MPMode, m_VPLMPMode, m_ContinueButton, m_SelectedModeSprite, m_UnselectedModeSprite)
DESCRIBE_ACTIONS(CMultiplayerModes, OnConfirmClicked)
