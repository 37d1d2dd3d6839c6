#include "match_screens/CAutoPlayPage.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/DataManager.h"
#include "data/SavedMatchVariable.h"
#include "data/SerializedSave.h"
#include "economy/CAdsController.h"
#include "economy/Owed.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "match_screens/MatchPages.h"
#include "platform/accounts/Records.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "scoring/AutoplayConfigs.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/ScoringEnums.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/PlayfabManager.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;

namespace {
std::string FiveOversSimulationPaymentId; // id of the payment for five overs, saved with the match; empty if there is none
const SavedMatchVariable SavedFiveOversPaymentId{"PaidOvers", FiveOversSimulationPaymentId};
// The key of the payment on the device and in the account. Each saved match has its own, because another match may be simulated
// before this one is resumed.
std::string SimulationPaymentKey() {
    const std::string key = "PaidSimulation"; // older games kept the payment of the last match here
    const bool isFromOlderGame =
        !FiveOversSimulationPaymentId.empty() && Preferences::Get(key, "") == FiveOversSimulationPaymentId;
    return isFromOlderGame ? key : key + S::GetMatchFileName();
}
int CurrentInningsNumber() { return static_cast<int>(S::ECurrentInning) + 1; }

// The account stores what is paid in the same transaction as the payment, until the first ball is simulated. So it is found again
// if the answer was lost, or if the game was closed before the match was saved.
std::string PaidSimulationText(const std::string& payment, EAutoPlayType type) {
    const int number = type == EAutoPlayType::Day ? S::testMatchDay : type == EAutoPlayType::Inning ? CurrentInningsNumber() : 0;
    return payment + ' ' + NameOf(type) + ' ' + std::to_string(number);
}
constexpr std::string_view PriceMark = " for "; // the price follows
// All that was paid under this id and has not been used, perhaps for five overs, and then for the rest of the innings.
int UnusedCoins(const std::string& payment) {
    const std::string paid = S::GetData(SimulationPaymentKey());
    const size_t price = paid.find(PriceMark);
    return paid.starts_with(payment) && price != paid.npos ? std::atoi(paid.c_str() + price + PriceMark.size()) : 0;
}
// True if five overs were paid, but the game was closed before they were played to their end. If an innings or a day was paid
// afterwards, they are part of it.
bool HasUnfinishedPaidSimulation() {
    const std::string five = FiveOversSimulationPaymentId, key = SimulationPaymentKey(), paid = S::GetData(key);
    if (five.empty() || five != Preferences::Get(key, "")) return false;
    return !paid.starts_with(five) || paid.starts_with(PaidSimulationText(five, EAutoPlayType::Overs_5));
}
void ApplyPaymentFromAccount() {
    const std::string key = SimulationPaymentKey(), payment = Preferences::Get(key, "");
    if (payment.empty()) return;
    const auto isPaid = [&](EAutoPlayType type) {
        const std::string text = PaidSimulationText(payment, type);
        const std::string paid = S::GetData(key);
        return paid.substr(0, paid.find(PriceMark)) == text ||
               S::GetData("PaidSimulation") == text; // where older games kept the last payment
    };
    auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    if (isPaid(EAutoPlayType::Overs_5)) FiveOversSimulationPaymentId = payment;
    if (isPaid(EAutoPlayType::Inning)) score.m_InningsNumberPaidToSimulate = CurrentInningsNumber();
    if (isPaid(EAutoPlayType::Day)) score.m_DayPaidToSimulate = S::testMatchDay;
}
} // namespace

void CAutoPlayPage::Init() {
    VQ_UIPage::Init();
    S::Autoplay_Amount_GC = 0;
    const int overs = Overs::PerInnings();
    const int bowled = CurrentMode().IsTestMatch ? S::t_DayBallsPlayedCount_TestMatch
                                                 : CGameFSM::S_FSM->MatchScoreManager->BowlingSide()->m_BallsBowled;
    _remainingOversToSimulateInning = static_cast<int16_t>(overs - Overs::CompletedIn(bowled));
    ShowButtons(overs);
    ShowTeamDetails();
    ShowPrizeReductionNote();
}
void CAutoPlayPage::ShowButtons(int overs) {
    for (const auto& section : {_overs_5_Section, _inning_Section, _day_End_Section}) Show(section, false);
    const auto data = DataManager::Instance();
    const auto* prices = data ? data->GetAutoplayCostConfig(overs) : nullptr;
    if (!prices) return;
    ApplyPaymentFromAccount();
    _coinsNeededToSimulate5Overs = prices->GC_5_Overs_Cost;
    _coinsNeededToSimulateInning = prices->GC_Full_Inning_Cost;
    _coinsNeededToSimulateDay = prices->GC_Day_End_Cost;
    const int paidFives = HasUnfinishedPaidSimulation(); // what he has paid for five overs counts for an innings or a day, too
    const bool hasMoreThan5 = _remainingOversToSimulateInning > 5, hasVideo = Service<Adverts>().IsReady(Advert::Rewarded);
    if (CurrentMode().IsTestMatch) {
        Show(_overs_5_Section, (overs == 90 || overs == 50) && hasMoreThan5);
        Show(_day_End_Section, true);
        // The rest of a day costs its share of the price of a whole day. The user pays once for each day, even if several
        // innings are simulated.
        const int day = CGameFSM::S_FSM->MatchScoreManager->m_DayPaidToSimulate == S::testMatchDay ? 0 : prices->GC_Day_End_Cost;
        _coinsNeededToSimulate5Overs = day * 5 / overs;
        _coinsNeededToSimulateDay = day * std::max(1, _remainingOversToSimulateInning - 5 * paidFives) / overs;
    } else {
        // Simulating the rest of the innings never costs more than buying it five overs at a time.
        const int five = _coinsNeededToSimulate5Overs, fives = (_remainingOversToSimulateInning + 4) / 5;
        _coinsNeededToSimulateInning = std::min(_coinsNeededToSimulateInning, fives * five) - paidFives * five;
        // the user has paid to have the rest of this innings simulated, but the game was closed before the simulation ended
        if (CGameFSM::S_FSM->MatchScoreManager->m_InningsNumberPaidToSimulate == CurrentInningsNumber())
            _coinsNeededToSimulate5Overs = _coinsNeededToSimulateInning = 0;
        Show(_inning_Section, true);
        Show(_overs_5_Section, hasMoreThan5);
        Show(_inning_Ad_Button, !hasMoreThan5 && hasVideo && _coinsNeededToSimulateInning > 0);
    }
    if (paidFives) _coinsNeededToSimulate5Overs = 0;
    Show(_overs_5_Ad_Button, hasVideo && _coinsNeededToSimulate5Overs > 0);
    const int coins = S::GetUserCurrency();
    for (const auto& [button, text, price] : {std::tuple(_overs_5_Coins_Button, _overs_5_Coins, _coinsNeededToSimulate5Overs),
                                              {_inning_Coins_Button, _inning_Coins, _coinsNeededToSimulateInning},
                                              {_day_End_Coins_Button, _day_End_Coins, _coinsNeededToSimulateDay}}) {
        WriteText(text, price > 0 ? std::to_string(price) : "PAID");
        if (button) button->IsUsable = coins >= price;
    }
}
void CAutoPlayPage::ShowTeamDetails() {
    const auto data = DataManager::Instance();
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    for (const auto& [flag, name, side] :
         {std::tuple(_team1_Flag, _team1_Name, score.m_UserMatchData), {_team2_Flag, _team2_Name, score.m_OpponentMatchData}}) {
        if (flag && data) flag->Shown = data->GetTeamIconByID(side->m_TeamId);
        WriteText(name, CUtilities::ToUpper(side->m_TeamFullName));
    }
}
// In a cup, this note tells the user before the payment how the simulation reduces the prize.
void CAutoPlayPage::ShowPrizeReductionNote() {
    if (!_eachOverNoteText) return;
    if (DefaultNoteText.empty()) DefaultNoteText = _eachOverNoteText->Text;
    auto& game = *CGameFSM::S_FSM;
    const auto* cup = Tournaments::CurrentCup();
    const int cash = cup ? Tournaments::CashPrizeOf(*cup, Overs::PerInnings()) : 0;
    if (CurrentMode().IsTestMatch)
        return WriteText(_eachOverNoteText, DefaultNoteText + " It stops where an innings ends; the rest of the day stays paid.");
    if (cash == 0) return WriteText(_eachOverNoteText, DefaultNoteText);
    const int left =
        Tournaments::SimulatableInningsBeforePrizeLoss(game, *cup) - game.MatchScoreManager->CountMostlySimulatedInnings();
    const std::string prize = "The cup's " + std::to_string(cash) + " cash are for who plays at least half of it. ";
    WriteText(_eachOverNoteText,
              left > 0    ? prize + "The computer may have " + std::to_string(left) + " more innings."
              : left == 0 ? prize + "<color=bad>One more innings for the computer, and they are lost.</color>"
                          : "<color=bad>The computer has played most of this cup: it brings no cash any more.</color>");
}

void CAutoPlayPage::PayAndSimulate(int CAutoPlayPage::* shownPrice, EAutoPlayType type) {
    ShowButtons(Overs::PerInnings()); // an earlier payment without an answer may have been found in the account meanwhile
    const int price = this->*shownPrice;
    if (price == 0) return CGameModuleHandler::Instance()->SimulateAutoPlay(type);
    if (S::GetUserCurrency() < price) return;
    if (!HasUnfinishedPaidSimulation()) ReturnUnusedSimulation(); // of an innings or a day that is over
    // The simulation takes a while. If the user closes the game meanwhile, this name tells that the payment in the account
    // belongs to this match.
    std::string name = Preferences::Get(SimulationPaymentKey(), "");
    if (name.empty()) Preferences::Set(SimulationPaymentKey(), name = Md5(RandomBytes(16)));
    Preferences::Flush();
    const auto paid = [self = Ref<CAutoPlayPage>(this), name, price, type](bool isPaid) {
        if (!self) return;
        if (!isPaid) return CGenericDB::ShowMessage("NOT PAID", PlayfabManager::PaymentErrorText());
        S::Autoplay_Amount_GC = price;
        SendGCDebitBIEvent(price, S::GetUserCurrency() - price);
        ApplyPaymentFromAccount();
        CGameModuleHandler::Instance()->SaveChoiceBetweenBalls();
        CGameModuleHandler::Instance()->SimulateAutoPlay(type);
    };
    const std::string bought =
        PaidSimulationText(name, type) + std::string(PriceMark) + std::to_string(price + UnusedCoins(name));
    S::DeductUserCurrency(price, paid, {{SimulationPaymentKey(), bought}});
}
void CAutoPlayPage::ReturnUnusedSimulation() {
    const std::string key = SimulationPaymentKey(), payment = Preferences::Get(key, ""), paid = S::GetData(key);
    if (payment.empty() || !paid.starts_with(payment)) return;
    if (const int coins = UnusedCoins(payment); coins > 0)
        Owed::AddAndPay({.Once = "Unused " + payment, .Currency = ZRTCurrency::GC, .Amount = coins});
    Preferences::Delete(key);
    S::SetData(key, "");
}
bool CAutoPlayPage::UseSimulationPayment() {
    const std::string key = SimulationPaymentKey();
    if (!Preferences::Has(key)) return true;
    ApplyPaymentFromAccount(); // another one may have been found there since this simulation was chosen
    const auto hub = CGameModuleHandler::Instance();
    hub->CopyScoreToMatchData();
    if (!SerializedSave::Save(S::GetMatchFileName(), *hub->m_matchdata)) return false;
    S::SetData(key, "");
    return true;
}
void CAutoPlayPage::ClearSimulationPayment() {
    const std::string key = SimulationPaymentKey();
    if (!Preferences::Has(key)) return;
    Preferences::Delete(key);
    S::SetData(key, ""); // a payment that is found only now comes too late, and is returned
}
void CAutoPlayPage::WatchAdAndSimulate(const char* placement, EAutoPlayType type) {
    if (!CAdsController::Instance) return;
    CAdsController::Instance->ShowRewardedVideoAd(placement, [type](bool isWatched) {
        if (!isWatched) return DebugUtils::Log("No reward: nothing is simulated");
        SendAutoplayRewardAdBIEvent();
        ReturnUnusedSimulation();
        ClearSimulationPayment(); // a payment that is found from now on is returned
        CGameModuleHandler::Instance()->SimulateAutoPlay(type);
    });
}
void CAutoPlayPage::SimulateAutoPlay_5_Overs_Coins() {
    PayAndSimulate(&CAutoPlayPage::_coinsNeededToSimulate5Overs, EAutoPlayType::Overs_5);
}
void CAutoPlayPage::SimulateAutoPlay_5_Overs_Ad() { WatchAdAndSimulate("Five_over_auto_play", EAutoPlayType::Overs_5); }
void CAutoPlayPage::SimulateAutoPlay_Full_Inning_Coins() {
    PayAndSimulate(&CAutoPlayPage::_coinsNeededToSimulateInning, EAutoPlayType::Inning);
}
void CAutoPlayPage::SimulateAutoPlay_Full_Inning_Ad() { WatchAdAndSimulate("Full_inning_auto_play", EAutoPlayType::Inning); }
void CAutoPlayPage::SimulateAutoPlay_Day_End_Coins() {
    PayAndSimulate(&CAutoPlayPage::_coinsNeededToSimulateDay, EAutoPlayType::Day);
}
void CAutoPlayPage::OnBackButtonClicked() {
    VQ_UIManager::Instance()->ShowPage(EUIPageId::PAUSE_PAGE);
    VQ_UIManager::Instance()->HidePage(m_PageId);
}
void CAutoPlayPage::SendGCDebitBIEvent(int amount, int balance) {
    GenericAnalyticsEvents::EconomyBIeventsEntry("c_debit_gc", S::m_CurrentTeamIdMode, std::to_string(amount), {}, "sink",
                                                 "autoplay_fee", "autoplay_fee", std::to_string(balance), true);
}
void CAutoPlayPage::SendAutoplayRewardAdBIEvent() {
    GenericAnalyticsEvents::rewardAdsEvent("c_reward_ad", "autoskip", "autoskip");
}

DESCRIBE(CAutoPlayPage, _team1_Flag, _team2_Flag, _team1_Name, _team2_Name, _overs_5_Section, _inning_Section, _day_End_Section,
         _overs_5_Coins_Button, _overs_5_Ad_Button, _inning_Coins_Button, _inning_Ad_Button, _day_End_Coins_Button,
         _overs_5_Coins, _inning_Coins, _day_End_Coins, _eachOverNoteText)
DESCRIBE_ACTIONS(CAutoPlayPage, SimulateAutoPlay_5_Overs_Coins, SimulateAutoPlay_5_Overs_Ad, SimulateAutoPlay_Full_Inning_Coins,
                 SimulateAutoPlay_Full_Inning_Ad, SimulateAutoPlay_Day_End_Coins, OnBackButtonClicked)
