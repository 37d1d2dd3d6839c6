#include "tournaments/CTournamentModeSelection.h"

#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/CGameSettings_Tournaments.h"
#include "data/CQBTeamManagement.h"
#include "data/DataManager.h"
#include "data/SerializedSave.h"
#include "economy/CAdsController.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/CatalogItemType.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/HorizontalScrollSnap.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/NumberAndNoun.h"
#include "foundation/VQ_UIManager.h"
#include "match/BookedBall.h"
#include "match/CCheckPointData.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "platform/accounts/Records.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "services/AnalyticsController.h"
#include "services/GenericAnalyticsEvents.h"
#include "store/IAPController.h"
#include "store/StorePurchase.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"
#include <fmt/format.h>

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using Entry = TournamentEntryType;
using Mode = CGameFSM_EGameMode;

namespace {
constexpr const char* AdsWatchedForWorldCupKey = "Unlock_CWC2023_adcount";
constexpr int AdsNeededToUnlockWorldCup = 2;
bool HasChosenTeam(const CupPlan& cup) {
    const std::string text = S::GetData(cup.CupProgressKey);
    CWorldTour tour;
    return !text.empty() && ReadJson(DecompressBase64(text).value_or(text), tour) && tour.m_UserTeamId != 0;
}
bool IsPaidInCoins(Entry type) { return type == Entry::IN_GAME_CURRENCY || type == Entry::IN_GAME_CURRENCY_OR_WATCH_ADS; }
} // namespace

// --- The page with the tournaments' tiles

void CTournamentModeSelection::Awake() {
    for (const auto* cup : Tournaments::AllCups()) Trophies.push_back(Load<Sprite>(cup->Trophy));
}
// A payment without a response may still be completed later. The tournament is unlocked then.
void CTournamentModeSelection::Start() {
    ZRTCurrency::CurrencyUpdated.Connect(Ref<Behaviour>(this), [this] {
        if (Active && IsTournamentPurchased()) SetPlayOrEntryButton(true, true);
    });
}
void CTournamentModeSelection::Init() {
    VQ_UIPage::Init();
    // it stays selected, and where the user has scrolled it, while he visits the tournament or the store
    const auto before = std::exchange(selectedTournament, S::m_CurrentTeamIdMode);
    SetCurrentMode(Mode::None);
    if (!CQBTeamManagement::FindTeam(S::QuickMatchTeamID())) { // the clubs of the last tournament are still loaded
        DataManager::Instance()->LoadTeamDataAndPlayerDataForGameModeService(Mode::QuickMatch);
        GameFSM()->SetAllPlayerAndTeamData();
    }
    Show(m_ConfirmationPopup, false);
    tournamentUnlockData = DataManager::Instance()->tournamentData.tournamentUnlockData;
    ConstructTournamentUI();
    if (const auto tile = GetTournamentUIStrip(selectedTournament); tile && horizontalScrollSnap)
        if (!HasUserComeBack() || selectedTournament != before)
            horizontalScrollSnap->SetSelected(static_cast<int>(tile->Object().SiblingIndex()));
}
void CTournamentModeSelection::DeInit() {
    VQ_UIPage::DeInit();
    GameFSM()->m_showTournamentSelectionUIAfterCompletion = false;
}
void CTournamentModeSelection::ConstructTournamentUI() {
    if (!m_TileParent || !m_TileTemplate) return;
    MatchPages::RemoveRows(m_TileParent);
    tournamentsDictionary.clear();
    for (size_t i = 0; i < tournamentUnlockData.size(); ++i) {
        const auto& data = tournamentUnlockData[i];
        const auto object = Instantiate(*m_TileTemplate, m_TileParent);
        object->Name = "TournamentTemplate_" + std::to_string(i + 1);
        const auto tile = object->Get<CTournamentUIStrip>();
        tile->Init(data, Ref(this));
        tournamentsDictionary[data.m_TournamentTeamID] = tile;
    }
    if (tournamentUnlockData.empty()) return;
    const auto first =
        tournamentsDictionary.contains(selectedTournament) ? selectedTournament : tournamentUnlockData.front().m_TournamentTeamID;
    const auto tile = GetTournamentUIStrip(first); // one tournament is always selected
    TounamentSelected(first, tile->unlockData.isComingSoon || !tile->IsSufficientXP(), tile->IsUnlockedOrPurchased());
}
Ref<CTournamentUIStrip> CTournamentModeSelection::GetTournamentUIStrip(TeamIdMode tournament) const {
    const auto tile = tournamentsDictionary.find(tournament);
    return tile == tournamentsDictionary.end() ? Ref<CTournamentUIStrip>() : tile->second;
}
const TournamentUnlockData* CTournamentModeSelection::SelectedTournamentData() const {
    const auto data = std::ranges::find(tournamentUnlockData, selectedTournament, &TournamentUnlockData::m_TournamentTeamID);
    return data == tournamentUnlockData.end() ? nullptr : &*data;
}
// The user may have scrolled on. Nobody should enter, or even pay for, another tournament than those that he sees.
bool CTournamentModeSelection::BringSelectedIntoSight() {
    const auto tile = GetTournamentUIStrip(selectedTournament);
    return tile && horizontalScrollSnap && horizontalScrollSnap->BringIntoSight(static_cast<int>(tile->Object().SiblingIndex()));
}
void CTournamentModeSelection::OnClicked(TeamIdMode tournament) {
    if (const auto tile = GetTournamentUIStrip(tournament)) tile->OnClicked();
}
void CTournamentModeSelection::TounamentSelected(TeamIdMode tournament, bool isDisabled, bool isPurchased) {
    if (const auto last = GetTournamentUIStrip(selectedTournament)) last->SelectTournament(false);
    selectedTournament = S::m_CurrentTeamIdMode = tournament;
    if (const auto tile = GetTournamentUIStrip(tournament)) tile->SelectTournament(true);
    const auto* data = SelectedTournamentData();
    SetPlayOrEntryButton(!isDisabled, isDisabled || isPurchased || (data && data->entryCost < 1));
}
void CTournamentModeSelection::SetPlayOrEntryButton(bool isPlayable, bool isFree) {
    const auto* data = SelectedTournamentData();
    if (!data) return;
    const bool isOpen = isPlayable && (isFree || IsTournamentPurchased()), isForSale = isPlayable && !isOpen;
    const bool isForMoney = isForSale && !data->androidPurchaseID.empty();
    const auto show = [](const Ref<Button>& button, bool isShown) {
        if (button) button->Object().SetActive(isShown);
    };
    show(playButton, isOpen);
    show(IAPButton, isForMoney);
    show(EntryBtn, isForSale && !isForMoney);
    Show(go_EatryfeeOrWatchAds, isForSale && data->entryCostCurrencyType == Entry::IN_GAME_CURRENCY_OR_WATCH_ADS &&
                                    Service<Adverts>().IsReady(Advert::Rewarded));
    WriteText(EntryFee_txt, data->entryCost);
    Show(GCImage, IsPaidInCoins(data->entryCostCurrencyType));
    Show(PCImage, !IsPaidInCoins(data->entryCostCurrencyType));
    const auto store = IAPController::Instance();
    if (isForMoney && store && store->GetProductByID(data->androidPurchaseID))
        WriteText(IAP_txt, store->GetCostOfProduct(data->androidPurchaseID));
}
bool CTournamentModeSelection::IsTournamentPurchased() const {
    const auto* data = SelectedTournamentData();
    return data && stringExtensions::ToBool(S::IsTournamentPurchased(data->tournamentID));
}

// --- Unlocking a tournament

int CTournamentModeSelection::GetCurrentCurrencyBalanace() const {
    const auto* data = SelectedTournamentData();
    if (!data) return 0;
    return IsPaidInCoins(data->entryCostCurrencyType)               ? S::GetUserCurrency()
           : data->entryCostCurrencyType == Entry::PREMIUM_CURRENCY ? S::GetUserPremiumCurrency()
                                                                    : 0;
}
void CTournamentModeSelection::UnlockTournamentByPremiumConfirmation() {
    MenuSounds::PlayClick();
    const auto* data = SelectedTournamentData();
    if (!data || BringSelectedIntoSight()) return;
    const bool isInCoins = IsPaidInCoins(data->entryCostCurrencyType);
    if (GetCurrentCurrencyBalanace() < data->entryCost)
        return S::InvokeInsufficientCurrencyPopup(isInCoins ? CatalogItemType::COINS : CatalogItemType::CASH);
    WriteText(m_EntryAmountText, data->entryCost);
    const auto* cup = Tournaments::FindCup(data->m_TournamentMode);
    const bool isWithoutHis = cup && !cup->IsOfClubs && !std::ranges::count(cup->Sides, S::QuickMatchTeamID());
    // The user may have trained the players of the quick-match team, so the dialog warns if that team does not take part.
    const std::string missing = isWithoutHis ? MatchPages::TeamName(S::QuickMatchTeamID()) : "";
    WriteText(m_Question, missing.empty() ? "ENTER THIS TOURNAMENT?" : "ENTER WITHOUT " + missing + "?");
    const int shortest = cup ? cup->Overs.front() : 0, cash = cup ? Tournaments::CashPrizeOf(*cup, shortest) : 0;
    const int most = cup ? Tournaments::CashPrizeOf(*cup, cup->Overs.back()) : 0;
    const std::string longer = most > cash ? fmt::format(", or up to {} with longer matches", most) : "";
    const std::string prize = cash > 0 ? fmt::format("\nThe cup brings {} cash", cash) + longer : "";
    WriteText(m_CostLine, !cup             ? "You pay once and play it as often as you like"
                          : !cup->IsInCash ? "You pay once to enter. Each match has a fee of its own" + prize
                                           : fmt::format("Its matches of {} cost {} cash in all", NumberAndNoun(shortest, "over"),
                                                         Tournaments::TotalFeesToWinCup(*cup, shortest)) +
                                                 prize);
    Show(m_GameCurrecyImage, isInCoins);
    Show(m_PremiumCurrecyImage, !isInCoins);
    Show(m_ConfirmationPopup, true);
}
void CTournamentModeSelection::ClosePopUp() {
    Show(m_ConfirmationPopup, false);
    VQ_UIManager::Instance()->ShowPage(m_PageId);
}
void CTournamentModeSelection::UnlockTournamentByPremiumCurrency() {
    const auto* data = SelectedTournamentData();
    if (!data) return;
    Show(m_ConfirmationPopup, false);
    // an earlier payment without an answer may have been found in the account while the question was open
    if (IsTournamentPurchased()) return SetPlayOrEntryButton(true, true);
    const bool isInCoins = IsPaidInCoins(data->entryCostCurrencyType);
    if (!isInCoins && data->entryCostCurrencyType != Entry::PREMIUM_CURRENCY) return;
    const int balance = GetCurrentCurrencyBalanace();
    if (balance < data->entryCost)
        return S::InvokeInsufficientCurrencyPopup(isInCoins ? CatalogItemType::COINS : CatalogItemType::CASH);
    const auto paid = [self = Ref(this), data = *data, balance, isInCoins](bool isPaid) {
        if (!isPaid) return StorePurchase::ShowPurchaseFailure();
        S::SetData(data.tournamentID, true);
        if (self) self->OnTournamentUnlocked(data, balance, !isInCoins);
    };
    const std::map<std::string, std::string> bought{{data->tournamentID, "True"}};
    if (isInCoins)
        S::DeductUserCurrency(data->entryCost, paid, bought);
    else
        S::DeductPremiumCurrency(data->entryCost, paid, bought);
}
void CTournamentModeSelection::OnTournamentUnlocked(const TournamentUnlockData& data, int balance, bool isInCash) {
    const std::string price = std::to_string(data.entryCost), left = std::to_string(balance - data.entryCost);
    const auto tell = [&](const char* event) {
        GenericAnalyticsEvents::EconomyBIeventsEntry(
            event, data.m_TournamentTeamID, price, data.tournamentID, "sink", "access_fee",
            GenericAnalyticsEvents::GetGameModeNameForBIEvent(data.m_TournamentTeamID) + "_access_fee", left, !isInCash,
            data.tournamentID);
    };
    tell(isInCash ? "c_debit_pc" : "c_debit_gc");
    GenericAnalyticsEvents::TournamentsRelatedBIEvent("c_tournament_start_launch", NameOf(data.m_TournamentTeamID), {}, {},
                                                      "fresh_player", {}, isInCash ? "access_fee_pc" : "access_fee_gc", price,
                                                      isInCash ? std::to_string(S::GetUserCurrency()) : left,
                                                      isInCash ? left : std::to_string(S::GetUserPremiumCurrency()));
    if (data.m_TournamentMode == S::ETournamentMode::WorldCup2023 && !isInCash) tell("CWC2023_Unlock_Currency");
    SetPlayOrEntryButton(true, true);
}

void CTournamentModeSelection::UnlockTournamentByIAPConfirmation() {
    const auto* data = SelectedTournamentData();
    const auto store = IAPController::Instance();
    if (!data || !store || IsTournamentPurchased() || BringSelectedIntoSight()) return;
    StorePurchase::AskForConfirmation({.Id = data->androidPurchaseID, .Currency = "RM"},
                                      [self = Ref(this), store, id = data->androidPurchaseID] {
                                          store->BuyProduct(
                                              id,
                                              [self](const std::string& product) {
                                                  if (self) self->OnPurchaseSuccess(product);
                                              },
                                              [self](const std::string& product) {
                                                  if (self) self->OnPurchaseFailed(product);
                                              });
                                      });
}
void CTournamentModeSelection::OnPurchaseSuccess(const std::string& productId) {
    const auto* data = SelectedTournamentData();
    if (!data || data->androidPurchaseID != productId) return;
    S::SetTournamentPurchased(data->tournamentID);
    CGenericDB::ShowMessage("BOUGHT", "THE TOURNAMENT IS YOURS.", [self = Ref(this)] {
        if (self) self->ClosePopUp();
    });
    const auto cost = IAPController::Instance()->GetCostOfProduct(productId);
    GenericAnalyticsEvents::IAPBIEvents("c_iap_success_tournament", NameOf(data->m_TournamentTeamID), {}, productId, {}, cost);
    SetPlayOrEntryButton(true, true);
}
void CTournamentModeSelection::OnPurchaseFailed(const std::string&) { ClosePopUp(); }
void CTournamentModeSelection::OnWatchAdClick() {
    if (!CAdsController::Instance || BringSelectedIntoSight()) return;
    CAdsController::Instance->ShowRewardedVideoAd("Unlock_CWC2023", [self = Ref(this)](bool isRewarded) {
        if (!isRewarded || !self) return;
        const auto* data = self->SelectedTournamentData();
        const int watched = Preferences::Get(AdsWatchedForWorldCupKey, 0) + 1;
        Preferences::Set(AdsWatchedForWorldCupKey, watched);
        if (const auto tile = self->GetTournamentUIStrip(self->selectedTournament)) tile->InitFillData();
        if (watched < AdsNeededToUnlockWorldCup || !data) return;
        S::SetData(data->tournamentID, true);
        AnalyticsController::LogEvents("CWC2023_Unlock_Ads", {{"CWC_Ads", int64_t(watched)}});
        self->SetPlayOrEntryButton(true, true);
    });
}
void CTournamentModeSelection::LockModes() {
    S::SetData("WC_2023", false);
    Preferences::Set(AdsWatchedForWorldCupKey, 0);
}
void CTournamentModeSelection::OnTournamentButtonClicked() {
    MenuSounds::PlayClick();
    GameFSM()->ChangeStateToTournamentLeagueSelection();
}
void CTournamentModeSelection::OnOnlyBattingClicked() {
    MenuSounds::PlayClick();
    GameFSM()->OnlyBattingButonPressed();
}

// --- Opening a tournament

void CTournamentModeSelection::OnPlayButtonClicked() {
    MenuSounds::PlayClick();
    const auto* data = SelectedTournamentData();
    if (!data || BringSelectedIntoSight()) return;
    if (selectedTournament == TeamIdMode::Worldcup2023) return GameFSM()->ChangeStateToWorldCup2023();
    const auto* cup = Tournaments::FindCup(data->m_TournamentMode);
    if (!cup || !Tournaments::Load(*cup)) return CGenericDB::ShowMessage("DOWNLOAD FAILED", "The teams could not be read");
    ProcessModeSelection();
}
void CTournamentModeSelection::LoadCurrentUserGroupTourFileData(const std::string& tournamentId) {
    if (const auto* cup = Tournaments::FindCupByKey(tournamentId)) Tournaments::LoadProgress(*cup);
}
void CTournamentModeSelection::ProcessModeSelection() {
    if (const auto tile = GetTournamentUIStrip(selectedTournament)) tile->OnStripClicked();
}

void CTournamentUIStrip::Init(const TournamentUnlockData& data, Ref<CTournamentModeSelection> page) {
    unlockData = data;
    rootObject = page;
    playerXP = S::GetPlayerXp();
    InitFillData();
    SelectTournament(false);
}
void CTournamentUIStrip::InitFillData() {
    for (size_t i = 0; i < img_AdsCount.size(); ++i)
        img_AdsCount[i]->Tint.A = static_cast<int>(i) < Preferences::Get(AdsWatchedForWorldCupKey, 0) ? 1.0f : 0.3f;
    const auto& title = unlockData.tournamentTitle;
    const auto dash = title.find('-');
    const std::string first = title.substr(0, dash), rest = dash == std::string::npos ? "" : title.substr(dash + 1);
    WriteText(m_Title, "<i>" + first + "</i> " + rest.substr(0, rest.find('-')));
    const bool isClosed = !unlockData.isComingSoon && !IsSufficientXP();
    Show(lockObject, unlockData.isComingSoon || isClosed);
    WriteText(m_comingSoonText, unlockData.isComingSoon ? "COMING SOON" : "");
    WriteText(m_lockText, isClosed ? unlockData.lockText : "");
    const auto* cup = Tournaments::FindCup(unlockData.m_TournamentMode);
    if (m_Trophy) m_Trophy->Shown = Load<Sprite>(cup ? cup->Trophy : "Icons/medal");
    const int won = cup ? Tournaments::TimesWon(*cup) : 0;
    Show(m_Won, won > 0);
    WriteText(m_WonText, won == 1 ? "WON" : "WON " + std::to_string(won) + " TIMES");
    Show(m_Videos, !cup && !IsUnlockedOrPurchased() && Service<Adverts>().IsReady(Advert::Rewarded));
    if (!cup) return WriteText(m_Line, "A match for every day");
    if (HasChosenTeam(*cup)) return WriteText(m_Line, "You are in this one");
    const auto sides = std::to_string(Tournaments::Sides(cup->Tournament).size());
    WriteText(m_Line, sides + " sides, " + (cup->HasGroups ? "two groups" : "one table"));
}
void CTournamentUIStrip::OnClicked() {
    MenuSounds::PlayClick();
    DebugUtils::Log("tournament ui clicked " + NameOf(unlockData.m_TournamentTeamID));
    if (const auto row = rootObject->horizontalScrollSnap) row->SetSelected(static_cast<int>(Object().SiblingIndex()));
    rootObject->TounamentSelected(unlockData.m_TournamentTeamID, unlockData.isComingSoon || !IsSufficientXP(),
                                  IsUnlockedOrPurchased());
}
void CTournamentUIStrip::SelectTournament(bool isSelected) { Show(bgBlue, isSelected); }
bool CTournamentUIStrip::IsUnlockedOrPurchased() const {
    return !S::m_UseEconomy || stringExtensions::ToBool(S::GetData(unlockData.tournamentID));
}
bool CTournamentUIStrip::IsSufficientCoins() const { return S::GetUserCurrency() >= unlockData.entryCost; }
bool CTournamentUIStrip::IsFreePack() const {
    return !S::m_UseEconomy || (unlockData.entryCostCurrencyType == Entry::COINS && unlockData.entryCost == 0);
}
bool CTournamentUIStrip::CheckForExistingMatch(const std::string& file) {
    const auto* cup = Tournaments::FindCup(unlockData.m_TournamentMode);
    return cup && SerializedSave::FileExist(file) && Tournaments::OfferSavedMatch(*cup);
}
void CTournamentUIStrip::OnStripClicked() {
    if (const auto* cup = Tournaments::FindCup(unlockData.m_TournamentMode)) Tournaments::Open(*cup);
}

DESCRIBE(CTournamentModeSelection, m_TileTemplate, m_TileParent, playButton, EntryBtn, IAPButton, EntryFee_txt, IAP_txt,
         m_Question, m_EntryAmountText, m_CostLine, GCImage, PCImage, go_EatryfeeOrWatchAds, m_ConfirmationPopup,
         m_PremiumCurrecyImage, m_GameCurrecyImage, horizontalScrollSnap)
DESCRIBE_ACTIONS(CTournamentModeSelection, OnPlayButtonClicked, UnlockTournamentByPremiumConfirmation,
                 UnlockTournamentByPremiumCurrency, UnlockTournamentByIAPConfirmation, ClosePopUp, OnWatchAdClick,
                 OnTournamentButtonClicked, OnOnlyBattingClicked)
DESCRIBE(CTournamentUIStrip, m_Trophy, m_Won, m_WonText, m_Videos, m_Title, m_Line, m_lockText, m_comingSoonText, bgBlue,
         lockObject, img_AdsCount)
DESCRIBE_ACTIONS(CTournamentUIStrip, OnClicked)
