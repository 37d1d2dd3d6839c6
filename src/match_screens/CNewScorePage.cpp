/*
 * Fills the score card between innings and after a match, and decides where its button leads. Init
 * may start a countdown for an online innings break or offer a super over after a tie. The button,
 * the end of the countdown and a yes to the super over all meet in OnClickSkip, which chooses
 * between a forced online result, a series of super overs and the ordinary way on. The page keeps
 * little state of its own: it reads the match from CGameSettings and from CGameFSM::S_FSM, which
 * must exist before Init runs.
 */
#include "match_screens/CNewScorePage.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Sides.h"
#include "data/MostPlayedTeam.h"
#include "economy/Catalog.h"
#include "economy/Owed.h"
#include "flow/CGameFSM.h"
#include "foundation/CGenericDB.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/CNewWinLosePage.h"
#include "match_screens/MatchPages.h"
#include "menus/UserProfileManager.h"
#include "modes/ChaptersConfig.h"
#include "modes/SuperOverManager.h"
#include "multiplayer/CRPCManager.h"
#include "multiplayer/Countdown.h"
#include "multiplayer/MPTimerSubPanels.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/services/Relay.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/MatchSides.h"
#include "services/PlayfabManager.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/Tournaments.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using Innings = CGameSettings_EMatchInnings;
using Status = CMatchScoreManager::EMatchStatus;

namespace {
// Start, MoveTo and Stop must name the same clock face, so they share this constant.
constexpr auto CountdownStyle = Countdown::Face::TimerUIType_Clock;
Status MatchStatus() { return CGameFSM::S_FSM->MatchScoreManager->MatchResult; }
} // namespace

void CNewScorePage::Init() {
    CInningsCard::Init();
    StartInningsBreakCountdown();
    // Must follow StartInningsBreakCountdown, which sets the flag. While the clock runs there is
    // no button, so neither user can go on ahead of the other.
    Show(m_btnNext, !IsInningsBreakCountdownRunning);
    if (CanPlaySuperOver()) ShowSuperOverDb();
}
void CNewScorePage::DeInit() {
    CInningsCard::DeInit();
    // Stops the clock only if this page started it, and clears the flag first. An RPC_TimerEnded
    // that is still waiting then finds no countdown and does not skip a page that has closed.
    if (std::exchange(IsInningsBreakCountdownRunning, false)) Countdown::Stop(CountdownStyle);
}

// --- Online matches: both devices go on together

void CNewScorePage::Awake() {
    CInningsCard::Awake();
    // run by `CGameFSM`, because a hidden page does not run coroutines
    if (CGameFSM::S_FSM) CGameFSM::S_FSM->Run(RegisterAllRPCCallBacks(this));
}
// The page is passed by value because a coroutine outlives the call that starts it; a reference to
// the caller's argument could dangle after the first wait.
Routine CNewScorePage::RegisterAllRPCCallBacks(Ref<CNewScorePage> page) {
    co_await Until([] { return static_cast<bool>(CRPCManager::Instance); });
    // The handler starts a second coroutine instead of skipping at once, since the message can
    // arrive before this device shows the page.
    CRPCManager::Instance->RegisterCallBackForRPC(
        "RPC_TimerEnded", [page](const std::vector<RelayValue>&) { CGameFSM::S_FSM->Run(RPC_TimerEnded(page)); });
}
void CNewScorePage::StartInningsBreakCountdown() {
    const auto game = CGameFSM::S_FSM;
    // The flag also serves as the answer to "is this an online innings break?". Any later innings,
    // a quit or a forced result leaves it false, and then the button is shown instead of the
    // clock.
    IsInningsBreakCountdownRunning = game->IsMultiplayerGame() && S::ECurrentInning == Innings::FirstInning &&
                                     !S::m_bGameForceQuit && !S::isResultDeclaredForceFully;
    if (!IsInningsBreakCountdownRunning) return;
    // Against a bot this device decides alone. Between two devices only the master gets a
    // callback; the other passes an empty function, shows the clock and waits for the message, so
    // the end is announced once and not twice.
    const bool decides = S::isMultiplayerMatchWithBot || game->IsMultiplayerMasterGame();
    Countdown::Start(CountdownStyle, Countdown::ConfiguredSeconds("CNewScorePage_TimerTime", 10), "", this,
                     decides ? [this] { TimerPage_TimerEnded(); } : std::function<void()>());
    Countdown::MoveTo(CountdownStyle, {690, -26}); // places the clock beside the names of the two teams
}
void CNewScorePage::TimerPage_TimerEnded() {
    // A bot has no second device to wait for. Otherwise nothing is skipped here: the master, too,
    // leaves through RPC_TimerEnded.
    if (S::isMultiplayerMatchWithBot) return OnClickSkip();
    CRPCManager::Send("RPC_TimerEnded", RelayTarget::All);
}
// Waits until this device shows the page, too. The other device may have shown it earlier.
Routine CNewScorePage::RPC_TimerEnded(Ref<CNewScorePage> page) {
    // The wait also ends when the page is gone, the result was forced or the game went offline,
    // because in those cases the countdown may never start and the coroutine would wait forever.
    co_await Until([page] {
        return !page || page->IsInningsBreakCountdownRunning || S::isResultDeclaredForceFully || CGameFSM::S_FSM->IsOfflineGame();
    });
    // Tests again because only one of the four reasons for waking, a running countdown, may skip
    // the page.
    if (page && page->IsInningsBreakCountdownRunning) page->OnClickSkip();
}

void CNewScorePage::SetData() {
    CInningsCard::SetData();
    const bool isOver = S::isResultDeclaredForceFully || S::bMatchEnded;
    // True only in a finished super over that was lost or tied, where OnClickSkip can offer
    // another go. It is tested before isOver below, so a lost super over reads "NEXT", a finished
    // cup match "TO THE CUP", any other finished match "HOME", and an innings break "PLAY".
    const bool canTryAgain =
        CurrentMode().IsSuperOver && isOver && (MatchStatus() == Status::LOSE || MatchStatus() == Status::DRAW);
    const char* away = Tournaments::CurrentCup() ? "TO THE CUP" : "HOME";
    WriteText(m_InningsButtonText, canTryAgain ? "NEXT" : isOver ? away : "PLAY");
}
std::pair<CInningsCard::Side, CInningsCard::Side> CNewScorePage::TestMatchSides() const {
    // the last innings of a finished match exists only as the current data, not in a `rec_` copy
    if (S::bMatchEnded) return CInningsCard::TestMatchSides();
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    // The stored copies come in pairs: innings one and two share the 1_2 data, and later innings
    // use 3_4.
    const bool isFirstHalf = S::ECurrentInning == Innings::FirstInning || S::ECurrentInning == Innings::SecondInning;
    Side user = isFirstHalf ? score.rec_m_UserMatchData_1_2 : score.rec_m_UserMatchData_3_4,
         opponent = isFirstHalf ? score.rec_m_OpponentMatchData_1_2 : score.rec_m_OpponentMatchData_3_4;
    if (!user || !opponent) return CInningsCard::TestMatchSides(); // no innings has been stored yet
    // The side that IsPlayerBatting points to comes first, so the order of the pair depends on
    // that flag and not on who the user is.
    if (!S::IsPlayerBatting) std::swap(user, opponent);
    return {user, opponent};
}

namespace {
// Replaces the stored best figures, written as "wickets-runs", if the current ones are better. It
// reads the match counters, so it must run before they are reset.
void UpdateBestBowling(OverBasedProfileData& data) {
    int ofBowlers = 0; // a run out belongs to no bowler, but `MatchWicketsTaken` counts it
    for (const auto& player : MatchSides::Own()->m_TeamData) ofBowlers += player->m_WicketsGained;
    // Taking the smaller number drops run outs: with 4 wickets counted and 3 credited to bowlers,
    // the figure is 3.
    const int wickets = std::min(S::MatchWicketsTaken, ofBowlers), runs = S::MatchRunsConcededByUser;
    int bestWickets = 0, bestRuns = 0;
    // If the text is empty or does not parse, both values stay 0 and any wicket beats them.
    std::sscanf(data.BestBowling.c_str(), "%d-%d", &bestWickets, &bestRuns);
    // More wickets win, and on equal wickets fewer runs do. Against "3-20", 4 for 40 and 3 for 15
    // replace it, but 3 for 25 does not. Against an empty record, 0 for 12 is not stored, because
    // 12 is not below 0.
    if (wickets > bestWickets || (wickets == bestWickets && runs > 0 && runs < bestRuns))
        data.BestBowling = std::to_string(wickets) + "-" + std::to_string(runs);
}
} // namespace
void CNewScorePage::SetInningsBasedUserProfileData() {
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    // The second test keeps a match from being counted twice when its score card is shown again.
    if (!S::HasUserPlayedThisMatch || score->WasAddedToStatistics()) return;
    score->UpdateProfile([team = MatchSides::Own()->m_TeamId](OverBasedProfileData& data) {
        ++data.TotalMatches;
        data.UserTeamID = team;
        // Looks for the team's entry first, so that a further match raises its count instead of
        // adding a second entry.
        const auto played = std::ranges::find(data.mostPlayedTeams, team, &MostPlayedTeam::TeamId);
        if (played == data.mostPlayedTeams.end())
            data.mostPlayedTeams.push_back({team, 1});
        else
            ++played->count;
        UpdateBestBowling(data);
    });
}
void CNewScorePage::SaveBestBowlingInProfile() {
    if (!CurrentMode().IsTestMatch || !S::HasUserPlayedThisMatch || !CGameFSM::S_FSM->IsOfflineGame()) return;
    // Must come before the counters are cleared, because UpdateBestBowling reads them. Calling
    // that function again with zeros changes nothing.
    CGameFSM::S_FSM->MatchScoreManager->UpdateProfile(UpdateBestBowling);
    // The next innings starts from zero. In other modes the early return above leaves the counters
    // alone, so they keep adding up over the match.
    S::MatchRuns = S::MatchWicketsTaken = S::MatchRunsConcededByUser = 0;
}

void CNewScorePage::ActiveNextButton(bool isActive) { Show(m_btnNext, isActive); }
void CNewScorePage::ActiveBackButton(bool isActive) { Show(m_btnBack, isActive); }
void CNewScorePage::OnBackButtonClicked() { CGameFSM::S_FSM->OnScoreBackClick(); }

void CNewScorePage::OnClickSkip() {
    const auto game = CGameFSM::S_FSM;
    S::m_AfterScoreCard = true;
    // Stored in the member because the dialog's answers, which come later, use it. It may be null
    // outside a series.
    m_SuperOverManager = game->GetCurrentSuperOverManager();
    if (S::isResultDeclaredForceFully && game->IsMultiplayerGame()) {
        ClearAllHeader();
        game->SetupMatchExit();
        // If this stayed true, StartInningsBreakCountdown would refuse to start the clock in a
        // later match.
        S::isResultDeclaredForceFully = false;
        return game->DestroyMultiplayerRoom();
    }
    if (CurrentMode().IsSuperOver) {
        const auto quit = [this] { MatchQuit(); };
        // A loss offers a paid retry, a tie a free continuation. Everything else, including the
        // break after the first innings, goes through MatchQuit.
        if (MatchStatus() == Status::LOSE && m_SuperOverManager) {
            const auto fee = m_SuperOverManager->GetCatalogItemByItemID(m_SuperOverManager->GetRetryFeeId());
            if (!fee) return MatchQuit(); // a retry cannot be sold without a price
            const auto dialog = CGenericDB::Get();
            dialog->SetUpDbForPayAndRetry(
                "MATCH LOST", "WOULD YOU LIKE TO RETRY THE MATCH?", GetAmountOfItem(*fee), fee->ItemType,
                [this] { SuperOverMatchRestart(); }, quit);
            return VQ_UIManager::Instance()->ShowPage(EUIPageId::GENERIC_DB);
        }
        if (MatchStatus() == Status::DRAW)
            return CGenericDB::AskToDecide(
                "MATCH TIED", "WOULD YOU LIKE TO CONTINUE THE MATCH?", [this] { SuperOverMatchRetryOnDraw(); }, quit);
        return MatchQuit();
    }
    ClearAllHeader();
    game->ScoreClickSkipCallback();
}
std::string CNewScorePage::GetAmountOfItem(const CatalogItem& item) {
    // The cast cuts off the fraction, so 99.5 is shown as 99. Items sold for neither cash nor
    // coins give an empty text.
    const auto price = [](float amount) { return std::to_string(static_cast<int>(amount)); };
    return item.ItemType == CatalogItemType::CASH    ? price(item.CashPrice)
           : item.ItemType == CatalogItemType::COINS ? price(item.CoinPrice)
                                                     : "";
}

// --- Series of super overs
void CNewScorePage::MatchQuit() {
    const auto game = CGameFSM::S_FSM;
    // After the first innings nothing is given up: the clean-up is skipped and the callback at the
    // end simply leads on to the next innings.
    if (S::ECurrentInning != Innings::FirstInning) {
        // Fetched again because this method can also be reached without OnClickSkip, as from
        // OnClaimRewarded.
        m_SuperOverManager = game->GetCurrentSuperOverManager();
        if (m_SuperOverManager) {
            m_SuperOverManager->m_ForceQuit = true;
            m_SuperOverManager->ClearAllPlayerPrefList();
            m_SuperOverManager->ClearAllBatingAndBowlingList();
            // the saved match was needed only until the user decided whether to play on
            CGameModuleHandler::Instance()->DeleteMatchData(S::GetMatchFileName());
            // after a tie, another super over may be set up or paid already
            if (!CurrentMode().MatchSetUpKey.empty()) S::ResetCheckPointData(game->CurrentGameMode);
            m_SuperOverManager->ForgetPaidEntryFee(m_SuperOverManager->m_CurrentMatchId);
        }
    }
    game->ScoreClickSkipCallback();
}
// Needs m_SuperOverManager, which OnClickSkip has set and tested before it offers the retry.
void CNewScorePage::SuperOverMatchRestart() {
    const auto fee = m_SuperOverManager->GetCatalogItemByItemID(m_SuperOverManager->GetRetryFeeId());
    const bool isInCash = fee && fee->ItemType == CatalogItemType::CASH;
    // Leads back to OnClickSkip. The match still counts as lost, so the same offer appears again
    // after a refused or failed payment.
    const auto askAgain = [this] { OnBuyDenied(); };
    if (fee && !CNewWinLosePage::CanPayForRetry(static_cast<int>(isInCash ? fee->CashPrice : fee->CoinPrice), isInCash, askAgain))
        return;
    // The save is deleted and the match restarted only in the success callback; a failed payment
    // leaves both as they were.
    m_SuperOverManager->OnMatchRetryDebitFee(
        [this] {
            CGameModuleHandler::Instance()->DeleteMatchData(S::GetMatchFileName()); // at once: it would ask for the fee again
            m_SuperOverManager->RetrySuperOverMatch();
            m_SuperOverManager->ClearAllBatingAndBowlingList();
        },
        [askAgain] { CGenericDB::ShowMessage("NOT PAID", PlayfabManager::PaymentErrorText(), askAgain); });
}
void CNewScorePage::SuperOverMatchRetryOnDraw() {
    // Set before the retry starts, so that the retry can tell a tie from a paid restart.
    m_SuperOverManager->m_IsMatchDraw = true;
    m_SuperOverManager->RetrySuperOverMatch();
}
// Offers the retry again. If only the answer to the payment was lost, the next one is free.
void CNewScorePage::OnBuyDenied() { OnClickSkip(); }
void CNewScorePage::OnClaimRewarded(bool status, const std::string&, CatalogItem& item) {
    // The result is written into the caller's item. On failure the page stays open; only a
    // successful claim goes on to MatchQuit.
    item.IsReward = status;
    if (!status) return DebugUtils::Error("Fail To Claimed Reward: " + NameOf(item.ItemType));
    DebugUtils::Log("Claimed Reward: " + NameOf(item.ItemType));
    MatchQuit();
}
// Besides a finished tie, the mode must not be a pure chase, must have no reward of its own for a
// draw, and must be listed in m_ModeForSuperOverOnDraw. An empty list therefore turns the offer
// off.
bool CNewScorePage::CanPlaySuperOver() const {
    const ModeInfo& mode = CurrentMode();
    return S::bMatchEnded && MatchStatus() == Status::DRAW && !mode.IsOnlyChase && mode.DrawRewardItem.empty() &&
           std::ranges::count(m_ModeForSuperOverOnDraw, S::m_CurrentTeamIdMode) > 0;
}
void CNewScorePage::ShowSuperOverDb() {
    std::string text = "DO YOU WANT TO PLAY A SUPER OVER?";
    // Null means that a tie earns nothing, and then the sentence about coins is left out.
    const auto* item = CNewWinLosePage::RewardForTie();
    if (item) text += "\n\nIF NOT, YOU GET " + std::to_string(item->BundledAmount("GC")) + " COINS FOR YOUR EFFORT.";
    CGenericDB::AskToDecide("MATCH TIED", text, [this] { OnYesForSuperOver(); }, [this] { OnNoForSuperOver(); });
}
void CNewScorePage::OnNoForSuperOver() {
    // The reward is recorded before the save is deleted. In the opposite order, a game closed
    // between the two steps could lose both.
    if (const auto* item = CNewWinLosePage::RewardForTie())
        Owed::AddAndPay({CGameFSM::S_FSM->MatchScoreManager->m_UserMatchData->m_Once, item->ItemId});
    CGameModuleHandler::Instance()->DeleteMatchData(S::GetMatchFileName());
}
void CNewScorePage::OnYesForSuperOver() { // the save of the tied match stays until the first ball of the super over replaces it
    // Must be set before OnClickSkip, which hands control to the game's state machine.
    S::m_IsSuperOverMatchOnDraw = true;
    OnClickSkip();
}

DESCRIBE(CNewScorePage, m_btnNext, m_btnBack, m_ModeForSuperOverOnDraw, m_InningsButtonText)
DESCRIBE_ACTIONS(CNewScorePage, OnClickSkip, OnBackButtonClicked)
