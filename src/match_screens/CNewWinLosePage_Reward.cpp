// The reward at the end of a match.
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Sides.h"
#include "data/CGameSettings_Tournaments.h"
#include "economy/CAdsController.h"
#include "economy/Catalog.h"
#include "economy/Owed.h"
#include "flow/CGameFSM.h"
#include "foundation/CGenericDB.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/UIManager.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "match_screens/CNewWinLosePage.h"
#include "match_screens/MatchPages.h"
#include "menus/CLevelingModule.h"
#include "modes/ChaptersConfig.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/CNetworkManager.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"
#include "store/CoinParticlePlacementController.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/Tournaments.h"
#include <fmt/format.h>

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using Mode = CGameFSM_EGameMode;
using Status = CMatchScoreManager::EMatchStatus;

namespace {
int MatchOversForReward() {
    // after a super over, the reward depends on the length of the tied match
    const int before = CGameFSM::S_FSM->MatchScoreManager->m_TiedMatchOvers;
    return before > 0 ? before : Overs::PerInnings();
}
std::string TakeNewLevelText() { // text for a level that the user has just reached; empty from the second call on
    const auto levels = CGameModuleHandler::LevelModule();
    if (!levels || levels->LevelUps() == 0) return "";
    levels->ResetLevelUp();
    return fmt::format("YOU ARE LEVEL {} NOW", levels->Level()); // the same number as on the settings page
}
// the remote item that a mode names for this result, in a match of this length
const CItemData* FindReward(const ModeInfo& mode, Status result, int overs) {
    std::string name = mode.NameReward          ? mode.NameReward(result)
                       : result == Status::WIN  ? mode.WinRewardItem
                       : result == Status::DRAW ? mode.DrawRewardItem
                                                : mode.LossRewardItem;
    if (name.empty()) return nullptr;
    if (mode.HasDifficultyLevels && S::m_EnableDifficultySettings) name += "_" + NameOf(S::DifficultySetting());
    return CRemoteConfigItems::FindItemForOvers(name, overs);
}
eRemoteItemType ItemTypeOf(const CItemData* item) {
    return item ? EnumMemberNamed<eRemoteItemType>(item->ItemName).value_or(eRemoteItemType()) : eRemoteItemType();
}
bool IsInCash(const CatalogItem& reward) { return reward.BundledAmount("PC") > 0; }
} // namespace

int CNewWinLosePage::OversForDefeatReward() {
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    const int chosen = MatchOversForReward(),
              played = Overs::CompletedIn(score.m_UserMatchData->m_BallsBowled + score.m_OpponentMatchData->m_BallsBowled);
    if (score.m_TiedMatchOvers > 0 || CurrentMode().IsTestMatch || played > chosen) return chosen;
    for (const int overs : {20, 10, 5})
        if (overs < chosen && played > overs) return overs;
    return std::min(2, chosen);
}
void CNewWinLosePage::RecordOwedReward() {
    scoreManager = CGameFSM::S_FSM->MatchScoreManager;
    if (const auto* item = ChooseReward(scoreManager->MatchResult))
        Owed::Add({scoreManager->m_UserMatchData->m_Once, item->ItemId});
}
void CNewWinLosePage::ShowRewardIfAny() {
    const bool isWon = scoreManager->MatchResult == Status::WIN;
    DisplayMatchReward(isWon, scoreManager->MatchResult == Status::DRAW);
    if (!Tournaments::CurrentCup()) return;
    if (Tournaments::HasWonFinal(scoreManager->MatchResult) && scoreManager->m_IsCupPrizeForfeited)
        CGenericDB::ShowMessage("THE CUP IS YOURS", "The computer has played most of it for you. So it brings no cash.");
    if (isWon) LogWonTournamentStage();
    m_ShouldOfferRetry = !isWon;
}

const CatalogItem* CNewWinLosePage::RewardForTie() {
    const auto* data = FindReward(CurrentMode(), Status::LOSE, MatchOversForReward());
    return data ? Catalog::Find(data->RewardID) : nullptr;
}
eRemoteItemType CNewWinLosePage::GetRemoteWinRewardItemForQuickMatch(int over) {
    return ItemTypeOf(FindReward(ModeInfoOf(Mode::QuickMatch), Status::WIN, over));
}
eRemoteItemType CNewWinLosePage::GetRemoteLooseRewardItemForQuickMatch(int over) {
    return ItemTypeOf(FindReward(ModeInfoOf(Mode::QuickMatch), Status::LOSE, over));
}
const CatalogItem* CNewWinLosePage::RewardItem() const { return m_ItemData ? Catalog::Find(m_ItemData->RewardID) : nullptr; }
void CNewWinLosePage::SetContinueButtonsEnabled(bool isUsable) {
    for (const auto& button : {m_tournamentRewardContinueButton, tapToContinue_RewardWin, tapToContinue_RewardFail})
        if (button) button->IsUsable = isUsable;
}

const CatalogItem* CNewWinLosePage::ChooseReward(Status result) {
    const bool isDefeat = result != Status::WIN && result != Status::DRAW;
    const auto* data = FindReward(CurrentMode(), result, isDefeat ? OversForDefeatReward() : MatchOversForReward());
    m_ItemData = data ? std::optional(*data) : std::nullopt;
    const auto* item = RewardItem();
    return item && (result == Status::WIN || IsInCash(*item) || item->BundledAmount("GC") > 1) ? item : nullptr;
}
void CNewWinLosePage::ShowMatchReward(int, int, bool m_IsWin, bool m_IsDraw) { DisplayMatchReward(m_IsWin, m_IsDraw); }
void CNewWinLosePage::DisplayMatchReward(bool m_IsWin, bool m_IsDraw) {
    m_IsGameWon = m_IsWin;
    const auto* item = ChooseReward(m_IsWin ? Status::WIN : m_IsDraw ? Status::DRAW : Status::LOSE);
    if (!item) return endOfParticle(true);
    const bool isInCash = IsInCash(*item);
    Show(RewardPanel_Parent, true);
    Show(go_NextButton, false); // the button NEXT is hidden until the user has collected the reward
    SetContinueButtonsEnabled(true);
    const bool hasWonCup = Tournaments::HasWonFinal(scoreManager->MatchResult);
    const std::string newLevel = TakeNewLevelText();
    WriteText(m_NewLevel, newLevel);
    for (const auto& title : m_RewardTitles) {
        WriteText(title, hasWonCup ? "THE CUP IS YOURS" : m_IsWin ? "YOU HAVE WON" : "FOR YOUR EFFORT");
        title->Object().Get<Rectangle>()->Place.y = newLevel.empty() ? 0.0f : 20.0f; // the line about the level is below
    }
    MatchPages::ShowFlag(Reward_flag, S::TeamIdsInMatch().User);
    Show(Reward_Win_CashHolder, false);
    Show(TournamentReward, isInCash);
    for (const auto& panel : {RewardPanel_Win, Reward_Win_Coin_Holder}) Show(panel, !isInCash && m_IsWin);
    for (const auto& panel : {RewardPanel_Loss, Reward_Loss_Coin_Holder}) Show(panel, !isInCash && !m_IsWin);
    const int coins = item->BundledAmount("GC");
    WriteText(RewardTxt_Win_Coin, coins);
    WriteText(RewardTxt_Loss, "X " + std::to_string(coins));
    WriteText(TournamentRewardText, item->BundledAmount("PC"));
    VQ_UIManager::Instance()->HidePage(EUIPageId::TOURNAMENT_POPUP);
    PayReward(); // paid at once, because the user may close the game before collecting the reward
}

void CNewWinLosePage::GrantReward() {
    const auto* item = RewardItem();
    if (m_RewardPayment != RewardPaymentState::Completed) return PayReward();
    if (!item) return endOfParticle(true);
    SetContinueButtonsEnabled(false);
    const auto from = IsInCash(*item) ? TournamentReward : m_IsGameWon ? Reward_Win_Coin_Holder : Reward_Loss_Coin_Holder;
    CoinParticlePlacementController::AnimateReward(from, item->BundledAmount("PC"), from, item->BundledAmount("GC"),
                                                   [self = Ref(this)](bool) {
                                                       if (self) self->endOfParticle(true);
                                                   });
}
void CNewWinLosePage::PayReward() {
    if (m_RewardPayment == RewardPaymentState::Requested) return;
    const auto* item = RewardItem();
    if (!item) return endOfParticle(true);
    DebugUtils::Log("Reward ID : " + m_ItemData->RewardID);
    if (UIManager::Instance()) UIManager::Instance()->isWaitForCoinAndCashUpdate = true;
    SetContinueButtonsEnabled(false);
    m_RewardPayment = RewardPaymentState::Requested;
    // `RecordOwedReward` has already recorded the reward as owed when the match was decided
    Owed::AddAndPay({scoreManager->m_UserMatchData->m_Once, item->ItemId})
        .Then([self = Ref(this), item = *item](const Task<bool>& paid) {
            if (self) self->MatchRewardGranted(paid.Result(), paid.Result() ? "" : "it is still owed", item);
        });
}
void CNewWinLosePage::MatchRewardGranted(bool status, const std::string& val, const CatalogItem& item) {
    if (UIManager::Instance()) UIManager::Instance()->isWaitForCoinAndCashUpdate = false;
    SetContinueButtonsEnabled(true);
    m_RewardPayment = status ? RewardPaymentState::Completed : RewardPaymentState::None;
    if (!status) { // the reward stays owed and is paid as soon as the server can be reached
        DebugUtils::Log("The reward was not granted: " + val);
        endOfParticle(true);
        if (!Preferences::HasLastWriteSucceeded())
            return CGenericDB::ShowMessage("MAKE ROOM FIRST",
                                           "There is no room left on this device. Make room before you close the game: "
                                           "what you have won cannot be kept until then.");
        const std::string noted = "What you have won is noted, and comes by itself as soon as it can.";
        const bool isServerAway = PlayfabManager::ErrorForPlayer.empty() || PlayfabManager::IsLastRequestOutcomeUnknown;
        return CGenericDB::ShowMessage("STILL TO COME", isServerAway ? "The server cannot be reached. " + noted
                                                                     : PlayfabManager::AppendLastErrorReason(noted));
    }
    ReportReward(item);
}
void CNewWinLosePage::ReportReward(const CatalogItem& item) {
    const ModeInfo& mode = CurrentMode();
    const bool isCoins = mode.Mode != Mode::QPLTournament; // tournaments pay in cash
    const int amount = item.BundledAmount(isCoins ? "GC" : "PC");
    if (mode.IsSuperOver || amount < 1) return;
    const std::string match = mode.CurrentMatchId(), &name = mode.NameInReports;
    const int balance = (isCoins ? S::GetUserCurrency() : S::GetUserPremiumCurrency()) + amount;
    GenericAnalyticsEvents::EconomyBIeventsEntry(isCoins ? "c_credit_gc" : "c_credit_pc", name, std::to_string(amount), match,
                                                 "source", "reward", name + "_reward", std::to_string(balance), isCoins,
                                                 isCoins ? GenericAnalyticsEvents::Text() : S::m_CurrentTournamentID);
    if (mode.Mode == Mode::MatchOfTheDay)
        GenericAnalyticsEvents::LiveChallangeEvent(
            "c_zrt_live_challenge_match_complete", match, std::to_string(MatchOversForReward()), {}, {}, {}, "reward",
            std::to_string(amount), {}, std::to_string(balance), std::to_string(S::GetUserPremiumCurrency()));
}
void CNewWinLosePage::endOfParticle(bool) {
    for (const auto& panel : {RewardPanel_Parent, RewardPanel_Loss, RewardPanel_Win, TournamentReward}) Show(panel, false);
    Show(go_NextButton, true);
}

void CNewWinLosePage::doubleRewards() {
    if (!CAdsController::Instance) return;
    CAdsController::Instance->ShowRewardedVideoAd("earn_free_coins", [self = Ref(this)](bool isEarned) {
        if (!isEarned || !self) return;
        self->m_totalScore *= 2;
        S::AddUserCurrency(self->m_totalScore);
        WriteText(self->rewardText, "COINS - " + std::to_string(self->m_totalScore));
        Show(self->doubleRewardsButton, false);
        GenericAnalyticsEvents::rewardAdsEvent("c_reward_ad", "watch_earn", "watch_earn");
    });
}
void CNewWinLosePage::AddFinish(bool a_finish) {
    const auto network = CNetworkManager::Instance();
    if (!a_finish || !network || network->reward_type != 3) return;
    S::AddUserCurrency(m_totalScore);
    WriteText(rewardText, "COINS - " + std::to_string(Preferences::Get("doubleRewards", 0)));
    if (const auto shared = UIManager::Instance(); shared && rewardText && shared->coinDestination)
        for (const auto& coin : shared->coinAnimation)
            VQ_UIManager::Instance()->playBerzirEffectRandom(coin, rewardText->Object().Position(),
                                                             shared->coinDestination->Position());
    network->reward_type = 0;
}
