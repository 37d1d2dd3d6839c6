#include "match_screens/CAutoPlayPage.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/DataManager.h"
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
// In a test match, days and their balls are counted instead of innings.
int InningsNumber() { return CurrentMode().IsTestMatch ? S::testMatchDay : static_cast<int>(S::ECurrentInning) + 1; }
int BallsBowled() {
    return CurrentMode().IsTestMatch ? S::t_DayBallsPlayedCount_TestMatch
                                     : CGameFSM::S_FSM->MatchScoreManager->BowlingSide()->m_BallsBowled;
}
std::string ThisInnings() {
    return " in " + std::to_string(InningsNumber()) + " of " + CGameFSM::S_FSM->MatchScoreManager->m_UserMatchData->m_Once;
}
// The device keeps until which ball simulating is paid: "30 in 2 of .." are five overs of the second innings. Each saved match
// has a key of its own, because another one may be simulated before this one is resumed.
std::string PaidBallsKey() { return "PaidBalls" + S::GetMatchFileName(); }
void MarkAsPaid(EAutoPlayType type) {
    const int end = type == EAutoPlayType::Overs_5 ? BallsBowled() + 5 * S::m_ballsPerOver : INT16_MAX;
    Preferences::Set(PaidBallsKey(), std::to_string(end) + ThisInnings());
}
} // namespace

int CAutoPlayPage::CountPaidBalls() {
    const std::string paid = Preferences::Get(PaidBallsKey(), "");
    return paid.ends_with(ThisInnings()) ? std::max(0, std::atoi(paid.c_str()) - BallsBowled()) : 0;
}
void CAutoPlayPage::TakeOverOlderPayment(const CMatchData& saved) {
    auto facts = saved.m_Facts; // a copy, in which a missing one is ""
    const int paidInnings = saved.testMatchData ? saved.testMatchData->paidDay : std::atoi(facts["PaidInnings"].c_str());
    if (paidInnings == InningsNumber()) MarkAsPaid(EAutoPlayType::Inning);

    // Each payment had an id. The device knew it until the simulation was over, the match if it was for five overs, and the
    // account until the first ball was simulated.
    const std::string common = "PaidSimulation", own = common + S::GetMatchFileName();
    const std::string key = Preferences::Has(own) ? own : common, payment = Preferences::Get(key, ""), unused = S::GetData(key);
    const bool isForFiveOvers = facts["PaidOvers"] == '"' + payment + '"';
    if (payment.empty() || (key == common && !isForFiveOvers)) return; // it may belong to another match
    if (isForFiveOvers && CountPaidBalls() == 0) MarkAsPaid(EAutoPlayType::Overs_5);
    if (S::GetData(common).starts_with(payment + " Inning")) MarkAsPaid(EAutoPlayType::Inning);
    // If the game was closed before the first simulated ball, both match and account know of the payment. Then the user keeps the
    // overs instead of getting his coins back.
    const bool isKnownInMatch = paidInnings == InningsNumber() || (isForFiveOvers && unused.starts_with(payment + " Overs_5"));
    if (const size_t price = unused.find(" for "); !isKnownInMatch && unused.starts_with(payment) && price != unused.npos)
        Owed::AddAndPay({.Once = "Unused " + payment, .Currency = ZRTCurrency::GC, .Amount = std::atoi(&unused[price + 5])});
    Preferences::Delete(key);
    S::SetData(key, "");
}

void CAutoPlayPage::Init() {
    VQ_UIPage::Init();
    S::Autoplay_Amount_GC = 0;
    const int overs = Overs::PerInnings();
    _remainingOversToSimulateInning = static_cast<int16_t>(overs - Overs::CompletedIn(BallsBowled()));
    ShowButtons(overs);
    ShowTeamDetails();
    ShowPrizeReductionNote();
}
void CAutoPlayPage::ShowButtons(int overs) {
    for (const auto& section : {_overs_5_Section, _inning_Section, _day_End_Section}) Show(section, false);
    const auto data = DataManager::Instance();
    const auto* prices = data ? data->GetAutoplayCostConfig(overs) : nullptr;
    if (!prices) return;
    const int left = _remainingOversToSimulateInning, five = prices->GC_5_Overs_Cost, day = prices->GC_Day_End_Cost;
    const int paidBalls = CountPaidBalls(), paid = (paidBalls + S::m_ballsPerOver - 1) / S::m_ballsPerOver;
    const bool isAllPaid = paidBalls >= overs * S::m_ballsPerOver - BallsBowled();
    const bool hasMoreThan5 = left > 5, hasVideo = Service<Adverts>().IsReady(Advert::Rewarded);
    const bool hasFive = hasMoreThan5 || (paid > 0 && !isAllPaid); // the rest of five paid overs can always be simulated
    if (CurrentMode().IsTestMatch) {
        Show(_overs_5_Section, (overs == 90 || overs == 50) && hasFive);
        Show(_day_End_Section, true);
        // The rest of a day costs its share of the price of a whole day. The user pays once for each day, even if several
        // innings are simulated.
        _coinsNeededToSimulate5Overs = day * 5 / overs;
        _coinsNeededToSimulateDay = isAllPaid ? 0 : day * std::max(1, left - paid) / overs;
    } else {
        // Simulating the rest of the innings never costs more than buying it five overs at a time.
        const auto price = [&](int count) { return std::min<int>(prices->GC_Full_Inning_Cost, (count + 4) / 5 * five); };
        _coinsNeededToSimulate5Overs = five;
        _coinsNeededToSimulateInning = isAllPaid ? 0 : std::max(five, price(left) - price(paid));
        Show(_inning_Section, true);
        Show(_overs_5_Section, hasFive);
        Show(_inning_Ad_Button, !hasMoreThan5 && hasVideo && _coinsNeededToSimulateInning > 0);
    }
    if (paid > 0) _coinsNeededToSimulate5Overs = 0;
    WriteText(_overs_5_Line, paid > 0 && !isAllPaid ? "What is left of them" : "The next five overs");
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

void CAutoPlayPage::PayAndSimulate(int price, EAutoPlayType type) {
    if (price == 0) return CGameModuleHandler::Instance()->SimulateAutoPlay(type);
    if (S::GetUserCurrency() < price) return;
    CGameModuleHandler::Instance()->SavingLogic(); // even before the first ball, so that what is paid belongs to a saved match
    S::DeductUserCurrency(price, [self = Ref<CAutoPlayPage>(this), price, type](bool isPaid) {
        if (!self) return;
        if (!isPaid) return CGenericDB::ShowMessage("NOT PAID", PlayfabManager::PaymentErrorText());
        S::Autoplay_Amount_GC = price;
        SendGCDebitBIEvent(price, S::GetUserCurrency() - price);
        MarkAsPaid(type);
        CGameModuleHandler::Instance()->SimulateAutoPlay(type);
    });
}
void CAutoPlayPage::WatchAdAndSimulate(const char* placement, EAutoPlayType type) {
    if (!CAdsController::Instance) return;
    CAdsController::Instance->ShowRewardedVideoAd(placement, [type](bool isWatched) {
        if (!isWatched) return DebugUtils::Log("No reward: nothing is simulated");
        SendAutoplayRewardAdBIEvent();
        MarkAsPaid(type);
        CGameModuleHandler::Instance()->SimulateAutoPlay(type);
    });
}
void CAutoPlayPage::SimulateAutoPlay_5_Overs_Coins() { PayAndSimulate(_coinsNeededToSimulate5Overs, EAutoPlayType::Overs_5); }
void CAutoPlayPage::SimulateAutoPlay_5_Overs_Ad() { WatchAdAndSimulate("Five_over_auto_play", EAutoPlayType::Overs_5); }
void CAutoPlayPage::SimulateAutoPlay_Full_Inning_Coins() { PayAndSimulate(_coinsNeededToSimulateInning, EAutoPlayType::Inning); }
void CAutoPlayPage::SimulateAutoPlay_Full_Inning_Ad() { WatchAdAndSimulate("Full_inning_auto_play", EAutoPlayType::Inning); }
void CAutoPlayPage::SimulateAutoPlay_Day_End_Coins() { PayAndSimulate(_coinsNeededToSimulateDay, EAutoPlayType::Day); }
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
         _overs_5_Coins, _inning_Coins, _day_End_Coins, _overs_5_Line, _eachOverNoteText)
DESCRIBE_ACTIONS(CAutoPlayPage, SimulateAutoPlay_5_Overs_Coins, SimulateAutoPlay_5_Overs_Ad, SimulateAutoPlay_Full_Inning_Coins,
                 SimulateAutoPlay_Full_Inning_Ad, SimulateAutoPlay_Day_End_Coins, OnBackButtonClicked)
