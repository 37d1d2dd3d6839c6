#include "liveops/VaultPages.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/DataManager.h"
#include "data/QWTeamData.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/CatalogItemType.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/ZRTVaultChallengeManager.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "modes/MatchOfTheDayPages.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "presentation/StadiumEnums.h"
#include "presentation/ground/GroundPlan.h"
#include "presentation/ground/Grounds.h"
#include "store/IAPController.h"
#include "store/StorePurchase.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;

namespace {
Ref<ZRTVaultChallengeManager> Vault() { return FindOnlyOneInScenes<ZRTVaultChallengeManager>(); }
bool ShouldUnlockWithoutAsking() {
    const auto* keys = Vault()->GetCurrentSeasonKeys();
    return keys && Preferences::Get(keys->DisableUnlockPopupKey(), "false") == "True";
}
} // namespace

void ZRTVaultChallengeSelectionState::OnEnter() {
    VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::Loading_PAGE);
    SetCurrentMode(CGameFSM_EGameMode::ZRTVault); // the way back to the seasons has ended the series
    CPageState::OnEnter();
}

void CZRTVaultSeasonSelectionPage::Init() {
    CSeasonSelectionPage::Init();
    const auto& seasons = Vault()->m_SeasonData;
    if (S::ZRTVaultLastSeasonCount() != std::ssize(seasons) && !seasons.empty()) { // selects the newly added season
        S::SetZRTVaultSeenSeasonCount(static_cast<int>(seasons.size()));
        S::SetZRTVaultLastPlayedSeason(seasons.back().SeasonId);
    }
    lastPlayedSeason = S::ZRTVaultLastPlayedSeason();
    SetSeasons(seasons);
}
void CZRTVaultSeasonSelectionPage::OnSeasonButtonClicked(const SeasonDataInfo& season) {
    std::string matches;
    if (!LoadSeason(season, CGameFSM_EGameMode::ZRTVault, matches)) return;
    Vault()->InitializeSeasonMatchData(season, matches);
    HighlightSeasonButton(season.SeasonId);
    HidePanel([] { CGameFSM::S_FSM->ChangeStateToZRTVaultChallengeSelection(); });
}

void CZRTVaultChallengePanel::SetData(const SkillMatchData& match) {
    m_matchId = match.MatchId;
    WriteText(matchTitle, CUtilities::ToUpper(match.MatchTitle));
    WriteText(matchYear, CUtilities::ToUpper(match.ExtraParameter1));
    WriteText(matchLocation, CUtilities::ToUpper(match.ExtraParameter2));
    WriteText(matchName, CUtilities::ToUpper(match.ExtraParameter3));
    const auto side = [](int id, const Ref<Picture>& flag, const Ref<Label>& name, const Ref<Picture>& colour) {
        MatchPages::ShowFlag(flag, id);
        const auto team = DataManager::Instance()->GetTeamDataByID(id, S::TeamIdMode::DefaultMode);
        if (!team) return;
        WriteText(name, CUtilities::ToUpper(team->ScoreboardName));
        colour->Tint = DataManager::Instance()->GetTeamColorCodeByTeamName(team->Name);
    };
    side(match.UserTeamId, m_UserTeamIcon, m_UserTeamName, m_UserTeamBG);
    side(match.OpponentTeamId, m_OpponentTeamIcon, m_OpponentTeamName, m_OpponentTeamBG);
    constexpr const char* days[]{"morning", "afternoon", "evening", "night"};
    if (const auto ground = match.m_GameScene ? Grounds::FindByScene(*match.m_GameScene) : nullptr)
        m_GameVenue->Shown = ground->Picture(days[static_cast<size_t>(match.DayMode.value_or(DayMode::Afternoon))]);
}
void CZRTVaultChallengePanel::OnClick() {
    if (OnChosen) OnChosen();
}

// A payment that got no response may be booked later: the buttons must then show the new state.
void CZRTVaultMenuPage::Start() {
    ZRTCurrency::CurrencyUpdated.Connect(Ref<Behaviour>(this), [this] {
        if (Active) ShowButtons();
    });
}
void CZRTVaultMenuPage::Init() {
    VQ_UIPage::Init();
    SquadPages::DestroyChildren(challengePanelContainerTransform);
    m_Tiles.clear();
    const auto vault = Vault();
    if (!vault || !vault->m_CurrentSeason) return;
    WriteText(m_Heading, "THE VAULT | " + CUtilities::ToUpper(vault->m_CurrentSeason->SeasonName));
    for (const auto& match : vault->m_ListOfSkillMatches) {
        const auto tile = MatchPages::AddRow<CZRTVaultChallengePanel>(m_TileTemplate, challengePanelContainerTransform);
        tile->Object().Name = match->MatchId;
        tile->SetData(*match);
        tile->OnChosen = [this, match] {
            MenuSounds::PlayClick();
            OnClickChallengeButton(*match);
        };
        m_Tiles.push_back(tile);
    }
    const auto last = vault->FindMatch(selectedMatchId);
    if (!vault->m_ListOfSkillMatches.empty()) OnClickChallengeButton(last ? *last : *vault->m_ListOfSkillMatches.front());
    if (const auto panel = m_ChallengeInfoPanel) {
        CancelTweens(Ref<SceneObject>(&panel->Object()), true);
        const float away = panel->Extent().x > 0 ? panel->Extent().x : 800;
        TweenValue(Ref<SceneObject>(&panel->Object()), away, 0.0f, 0.4f, [panel](float x) {
            panel->Place.x = x;
        }).Eased(Ease::OutSine);
        panel->Place.x = away;
    }
}
void CZRTVaultMenuPage::OnClickChallengeButton(const SkillMatchData& match) {
    selectedMatchId = match.MatchId;
    WriteText(challengeTitle, CUtilities::ToUpper(match.MatchTitle));
    WriteText(challengeDescription, match.MatchDescription);
    WriteText(m_TxtObjective, match.MatchObjective);
    WriteText(m_TxtScore, MatchoftheDayTeamSelection::DescribeStartingScore(match));
    MatchPages::ShowFlag(m_BattingTeamFlag, match.Inning && match.IsUserBatting() ? match.UserTeamId : match.OpponentTeamId);
    WriteText(m_TxtPlayAs, "PLAY AS " + MatchPages::TeamName(match.UserTeamId));
    WriteText(m_TxtUnlockMatchCashCurrency, Vault()->GetCashCurrencyBet(match.MatchId));
    WriteText(m_TxtReward,
              Vault()->IsMatchWon(match.MatchId) ? "WON" : std::to_string(Vault()->GetSoftCurrencyReward(match.MatchId)));
    ShowButtons();
}
void CZRTVaultMenuPage::ShowButtons() {
    const auto vault = Vault();
    const bool isOpen = vault->IsMatchUnlocked(selectedMatchId);
    Show(m_BtnStart, isOpen);
    Show(m_BtnUnlock, !isOpen);
    Show(m_AskFirst, !isOpen);
    toggleUnlockChallengePopup->SetSilently(!ShouldUnlockWithoutAsking());
    for (const auto& tile : m_Tiles) {
        Show(tile->m_TileHighlightner, tile->m_matchId == selectedMatchId);
        Show(tile->m_Lock, !vault->IsMatchUnlocked(tile->m_matchId));
        Show(tile->m_Won, vault->IsMatchWon(tile->m_matchId));
    }
    const auto* keys = vault->GetCurrentSeasonKeys();
    const auto shop = IAPController::Instance();
    const bool isSold =
        keys && !keys->m_IAPKey.empty() && shop && shop->GetProductByID(keys->m_IAPKey) && !vault->HasSeasonPass();
    Show(m_UnlockAllChallengesButton, isSold);
    if (isSold) WriteText(m_TxtPurchasePriceMainPage, "UNLOCK ALL: " + shop->GetCostOfProduct(keys->m_IAPKey));
}
void CZRTVaultMenuPage::OnClickStart() {
    MenuSounds::PlayClick();
    const auto vault = Vault();
    S::SetZRTVaultLastPlayedSeason(vault->m_CurrentSeason->SeasonId);
    if (vault->OfferUnfinishedMatch(selectedMatchId)) return;
    vault->m_CurrentMatchId = selectedMatchId;
    vault->OnEnteredIntoMatch();
    vault->SendMatchAnalytics("c_zrt_vault_challenge_start");
    vault->SetUpSelectedMatch(selectedMatchId);
}
void CZRTVaultMenuPage::OnClickUnlock() {
    MenuSounds::PlayClick();
    const auto vault = Vault();
    if (!vault->CheckPlayerHasCashCurrency(selectedMatchId)) return S::InvokeInsufficientCurrencyPopup(CatalogItemType::CASH);
    if (ShouldUnlockWithoutAsking()) return OnUnlockThroughPremiumCurrencyClick();
    CGenericDB::AskYesNo("UNLOCK THIS MATCH?",
                         "It costs " + std::to_string(vault->GetCashCurrencyBet(selectedMatchId)) +
                             " cash once. Then you play it as often as you like.",
                         [self = Ref<CZRTVaultMenuPage>(this)] {
                             if (self) self->OnUnlockThroughPremiumCurrencyClick();
                         });
}
void CZRTVaultMenuPage::OnToggleValueChange() {
    if (const auto* keys = Vault()->GetCurrentSeasonKeys())
        Preferences::Set(keys->DisableUnlockPopupKey(), toggleUnlockChallengePopup->Value() ? "False" : "True");
}
void CZRTVaultMenuPage::OnUnlockThroughPremiumCurrencyClick() {
    Vault()->UnlockThroughPremiumCurrency(selectedMatchId, [self = Ref<CZRTVaultMenuPage>(this)] {
        if (self) self->ShowButtons();
    });
}
void CZRTVaultMenuPage::OnClickUnlockButton() {
    MenuSounds::PlayClick();
    const auto* keys = Vault()->GetCurrentSeasonKeys();
    if (!keys) return;
    StorePurchase::StartPurchase({.Id = keys->m_IAPKey,
                                  .Currency = "RM",
                                  .OnBought =
                                      [self = Ref<CZRTVaultMenuPage>(this), product = keys->m_IAPKey] {
                                          Vault()->ReportSeasonPassPurchase(product);
                                          if (self) self->ShowButtons();
                                      },
                                  .HintInConfirmationDialog = "It unlocks every match of this season for good."});
}

DESCRIBE_PAGE_STATE(ZRTVaultSeasonSelectionState, ZRT_VAULT_SEASON_SELECTION_STATE, ZRT_VAULT_SEASON_SELECTION_PAGE)
DESCRIBE_PAGE_STATE(ZRTVaultChallengeSelectionState, ZRT_VAULT_CHALLENGE_SELECTION_STATE, ZRT_VAULT_CHALLENGE_SELECTION_PAGE)
DESCRIBE(CZRTVaultSeasonSelectionPage)
DESCRIBE(CZRTVaultChallengePanel, matchTitle, matchYear, matchName, matchLocation, m_UserTeamIcon, m_OpponentTeamIcon,
         m_TileHighlightner, m_Lock, m_Won, m_UserTeamName, m_OpponentTeamName, m_UserTeamBG, m_OpponentTeamBG, m_GameVenue)
DESCRIBE(CZRTVaultMenuPage, challengePanelContainerTransform, m_TileTemplate, m_BtnStart, m_BtnUnlock,
         m_UnlockAllChallengesButton, m_Heading, challengeTitle, challengeDescription, m_TxtObjective, m_TxtScore, m_TxtPlayAs,
         m_TxtUnlockMatchCashCurrency, m_TxtReward, m_TxtPurchasePriceMainPage, m_BattingTeamFlag, m_ChallengeInfoPanel,
         m_AskFirst, toggleUnlockChallengePopup)
DESCRIBE_ACTIONS(CZRTVaultChallengePanel, OnClick)
DESCRIBE_ACTIONS(CZRTVaultMenuPage, OnClickStart, OnClickUnlock, OnClickUnlockButton, OnToggleValueChange)
