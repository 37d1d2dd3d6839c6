#include "match_screens/CNewWinLosePage.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "data/DataManager.h"
#include "economy/CAdsController.h"
#include "economy/Catalog.h"
#include "flow/CGameFSM.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/NumberAndNoun.h"
#include "foundation/VQ_UIManager.h"
#include "match/CCheckPointData.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/Overs.h"
#include "match_screens/CNewScorePage.h"
#include "match_screens/CScoreCardStrip.h"
#include "match_screens/MatchPages.h"
#include "match_screens/TeamSummary.h"
#include "menus/RateUS.h"
#include "modes/ChaptersConfig.h"
#include "platform/accounts/Records.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "services/AnalyticsController.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/PlayfabManager.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/Tournaments.h"
#include "tournaments/WC23ResultPanelController.h"

using MatchPages::RemoveRows, MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using Mode = CGameFSM_EGameMode;
using Status = CMatchScoreManager::EMatchStatus;

void CNewWinLosePage::Init() {
    VQ_UIPage::Init();
    const auto& game = *CGameFSM::S_FSM;
    scoreManager = game.MatchScoreManager;
    m_totalScore = 0;
    m_RewardPayment = RewardPaymentState::None;
    m_ShouldOfferRetry = false;
    for (const auto& panel : {RewardPanel_Parent, TournamentReward}) Show(panel, false);
    const auto names = CQBTeamManagement::TeamNamesInMatch();
    const ModeInfo& mode = CurrentMode();
    if (mode.IsOnline || (mode.IsGameOverReported && S::ECurrentInning == S::EMatchInnings::SecondInning))
        AnalyticsController::LogEvents("game_over", {{"game_mode", NameOf(mode.Mode)},
                                                     {"tournament_type", NameOf(S::m_CurrentTournamentMode)},
                                                     {"player_team", names.User},
                                                     {"opponent_team", names.Opponent},
                                                     {"selected_overs", int64_t(Overs::PerInnings())},
                                                     {"outfield_type", NameOf(S::OutfieldType)},
                                                     {"pitch_type", NameOf(S::PitchType)},
                                                     {"match_result", NameOf(scoreManager->MatchResult)}});
    if (game.IsMultiplayerGame() && S::IsPlayerBatting) VQ_UIManager::Instance()->HidePage(EUIPageId::MP_WAITING_FOR_BOWLER_TEXT);
    S::m_MaxWickets = 10;
}
void CNewWinLosePage::DeInit() {
    VQ_UIPage::DeInit();
    for (const auto& list :
         {m_Team1BattingDetailsContent, m_Team2BattingDetailsContent, m_Team1BowlingDetailsContent, m_Team2BowlingDetailsContent})
        RemoveRows(list);
    Show(panel_Worldcup23Extra, false);
    WriteText(lbl_NextButton, "NEXT");
}

void CNewWinLosePage::SetDescriptionText() {
    std::string text = scoreManager->MatchResultDescription;
    const std::string& own = S::isUserPlayerOfMultiplayer ? S::m_UserNameForMultiplayer : S::m_OpponentNameForMultiplayer;
    if (CGameFSM::S_FSM->IsMultiplayerGame() && scoreManager->MatchResult == Status::WIN && text.starts_with(own))
        text.replace(0, own.size(), "You");
    WriteText(winLoseText, CUtilities::ToUpper(text));
}
void CNewWinLosePage::SetData() {
    const auto& game = *CGameFSM::S_FSM;
    const Mode mode = game.CurrentGameMode;
    const Status result = scoreManager->MatchResult;
    const bool isWon = result == Status::WIN;
    SetDescriptionText();
    if (!CurrentMode().ShowsScoreCardAfterResult) WriteText(lbl_NextButton, "HOME");
    const Side second = scoreManager->BattingSide(), first = scoreManager->BowlingSide();
    ShowTeam(first, second, 1);
    ShowTeam(second, first, 2);
    if (m_UserImage) {
        const bool isOpen = game.IsMultiplayerGame() && S::isResultDeclaredForceFully &&
                            S::matchEndReasonForMultiplayer == S::ServerUnreachableEndReason;
        m_UserImage->Object().SetActive(result != Status::DRAW && !isOpen);
        MatchPages::ShowFlag(m_UserImage, isWon ? S::TeamIdsInMatch().User : S::TeamIdsInMatch().Opponent);
    }
    Preferences::Set("TotalMatchesCompleted", Preferences::Get("TotalMatchesCompleted", 0) + 1);
    Show(go_NextButton, true);
    Show(go_BackButton, false);
    Show(panel_Worldcup23Extra, false);
    Show(doubleRewardsButton, m_totalScore > 0 && Service<Adverts>().IsReady(Advert::Rewarded));
    ShowRewardIfAny();
    WriteText(rewardText, m_totalScore > 0 ? "COINS - " + std::to_string(m_totalScore) : "");

    const auto [own, other] = CQBTeamManagement::TeamNamesInMatch();
    GameOverEvent(own, other, NameOf(result));
    if (isWon && CGameSoundManager::Instance) CGameSoundManager::Instance->PlaySound(CSFX_Type::sfx_CrowdApplause);
    if (const auto rating = FindFirstInScenes<RateUS>()) rating->completeMatch(mode, isWon);
    if (mode == Mode::WorldCup23) Set_Worldcup23Ui(isWon);
}
void CNewWinLosePage::ShowTeam(const Side& side, const Side& other, int place) {
    const bool isFirst = place == 1;
    std::string name = CUtilities::ToUpper(side->m_TeamFullName);
    if (CGameFSM::S_FSM->IsMultiplayerGame()) {
        const bool isA = (S::IsPlayerBatting == S::isUserPlayerOfMultiplayer) != isFirst;
        name = isA ? S::m_UserNameForMultiplayer : S::m_OpponentNameForMultiplayer;
    }
    WriteText(isFirst ? m_Team1FullName : m_Team2FullName, name);
    WriteText(isFirst ? m_Team1ShortName : m_Team2ShortName, side->m_TeamName);
    WriteText(isFirst ? m_Team1Score : m_Team2Score, ScoreOfSide(side));
    // the score was only a given target: this team's innings was never played
    const bool isTargetOnly = side->m_TotalScore > 0 && BallsBowledBy(*other) == 0;
    WriteText(isFirst ? Team1OversText : Team2OversText, isTargetOnly ? "-" : MatchPages::OversText(BallsBowledBy(*other)));
    MatchPages::ShowFlag(isFirst ? m_Team1Image : m_Team2Image, side->m_TeamId);
    for (const auto& icon : isFirst ? m_Team1_Icons : m_Team2_Icons)
        if (icon) icon->Tint = MatchPages::ColourOf(*side);
    ShowBestPlayers(*side, m_playerDetails, m_NoOfPlayersToDisplay,
                    isFirst ? m_Team1BattingDetailsContent : m_Team2BattingDetailsContent,
                    isFirst ? m_Team1BowlingDetailsContent : m_Team2BowlingDetailsContent);
}
void CNewWinLosePage::ResultClickSkipCallback() {
    auto& game = *CGameFSM::S_FSM;
    if (const auto dialog = CGenericDB::Get(); dialog && dialog->IsOpen()) return;
    if (std::exchange(m_ShouldOfferRetry, false)) return ShowTournamentRetryPopUp();
    const auto score = VQ_UIManager::Instance()->GetPage<CNewScorePage>(EUIPageId::SCORE_CARD_PAGE);
    if (!CurrentMode().ShowsScoreCardAfterResult) return score->MatchQuit();
    S::trainCardtimer = false;
    game.ResetIsUserInGameBool();
    GameModuleHandler()->InGameChangeStateTo(CInGameState_StateEvents::ScoreState);
    if (!S::m_userPlayedTutorial) score->OnClickSkip();
    if (S::m_userPlayedTutorial && CAdsController::Instance) CAdsController::Instance->ShowInterstitialAd("End_of_match");
    S::IsMatchCompleted = false;
    if (game.IsMultiplayerGame()) S::IsMultiplayerMatchNotCompleted = false;
}

// A tournament match that was not won can be played again: for a video if there is one, else for its entry fee.
void CNewWinLosePage::ShowTournamentRetryPopUp() {
    const char* title = scoreManager->MatchResult == Status::DRAW ? "MATCH TIED" : "MATCH LOST";
    const auto* plan = Tournaments::CurrentCup();
    const auto stages = plan ? Tournaments::Stages(*CGameFSM::S_FSM, *plan) : std::vector<std::shared_ptr<CFixtures>>();
    const auto next = Tournaments::NextMatch(stages, S::UserTeamID());
    const bool isThrough = next && std::ranges::count(stages.front()->m_lstOfTeam, next) == 0; // a match of the knock-out follows
    std::string text = isThrough ? "YOUR TEAM GOES THROUGH. PLAY AGAIN?\nTHEN ONLY THE NEW RESULT COUNTS"
                                 : "OOPS! BETTER LUCK NEXT TIME\nRETRY THE MATCH?";
    if (Service<Adverts>().IsReady(Advert::Rewarded))
        return CGenericDB::AskToDecide(title, text, [this] { OnRetryClick(); }, [this] { OnExitClick(); });
    const bool isInCash = Tournaments::DoMatchesCostCash();
    const int price = std::max(S::m_LastConfirmedEntryFeeForTournament, isInCash ? 5 : 100);
    // A single match of a cup earns no cash. So before paying for a retry, the user is told how much cash the semi-final and the
    // final will cost.
    if (const auto* cup = Tournaments::CurrentCup(); cup && isInCash) {
        const int overs = Overs::PerInnings();
        const int semi = Tournaments::MatchFeeOf(*cup, "SEMI", overs), final = Tournaments::MatchFeeOf(*cup, "FINAL", overs);
        const int paid = S::m_LastConfirmedEntryFeeForTournament; // the fee of this match shows which stage the cup has reached
        if (paid < final)
            text += "\n\nYOU HAVE " + std::to_string(S::GetUserPremiumCurrency()) + " CASH. " +
                    (paid < semi ? "THE SEMI-FINAL WILL COST " + std::to_string(semi) + ", THE FINAL " : "THE FINAL WILL COST ") +
                    std::to_string(final) + ".";
    }
    const auto pay = [self = Ref(this), isInCash, price] {
        if (self) self->PayForRetry(price, isInCash);
    };
    if (const auto dialog = CGenericDB::Get())
        dialog->SetUpDbForPayAndRetry(title, text, std::to_string(price),
                                      isInCash ? CatalogItemType::CASH : CatalogItemType::COINS, pay, [this] { OnExitClick(); });
    VQ_UIManager::Instance()->ShowPage(EUIPageId::GENERIC_DB);
}
// Creates the save of the match that the user pays to play again. It continues at the toss, and is saved with the payment, so
// that nothing is lost if the game is closed.
static CCheckPointData CreateRetryCheckPoint(int price) {
    CCheckPointData match;
    match.m_GameMode = CGameFSM::S_FSM->CurrentGameMode;
    match.m_TournamentMode = S::m_CurrentTournamentMode;
    match.m_CompletedCheckPoint = S::ECheckPoints::STADIUM_SELECTION_COMPLETED;
    match.m_UserTeamID = S::UserTeamID();
    match.m_OppoTeamID = S::OppoTeamID();
    match.m_Match_Entry_Fee_GC = price;
    match.m_NumberOfOver = Overs::PerInnings();
    match.m_PowerPlayOver = S::PowerPlayOvers;
    match.m_CurrentStadiumID = S::CurrentStadiumID;
    match.m_EntryFeeAlreadyDeducted = true;
    match.m_InPlaceOf = CGameFSM::S_FSM->MatchScoreManager->m_UserMatchData->m_Once;
    return match;
}
// A payment whose answer was lost may have been found in the account meanwhile.
static bool IsRetryPaid() {
    const auto setUp = S::GetPaidMatchSetup(S::GetCheckPointKey(S::m_CurrentTournamentMode));
    return setUp && setUp->m_InPlaceOf == CGameFSM::S_FSM->MatchScoreManager->m_UserMatchData->m_Once;
}
bool CNewWinLosePage::CanPayForRetry(int price, bool isInCash, std::function<void()> askAgain) {
    if (price <= (isInCash ? S::GetUserPremiumCurrency() : S::GetUserCurrency())) return true;
    CGenericDB::ShowMessage(isInCash ? "NOT ENOUGH CASH" : "NOT ENOUGH COINS", "This costs more than you have.",
                            std::move(askAgain));
    return false;
}
void CNewWinLosePage::PayForRetry(int price, bool isInCash) {
    if (IsRetryPaid()) return OnRetryTournament();
    const auto askAgain = [self = Ref(this)] {
        if (self) self->ShowTournamentRetryPopUp();
    };
    if (!CanPayForRetry(price, isInCash, askAgain)) return;
    const std::map<std::string, std::string> bought{
        {S::GetCheckPointKey(S::m_CurrentTournamentMode), WriteJson(CreateRetryCheckPoint(price))}};
    const auto answer = [self = Ref(this), askAgain](bool isPaid) {
        if (!isPaid) return CGenericDB::ShowMessage("NOT PAID", PlayfabManager::PaymentErrorText(), askAgain);
        if (self) self->OnRetryTournament();
    };
    isInCash ? S::DeductPremiumCurrency(price, answer, bought) : S::DeductUserCurrency(price, answer, bought);
}
void CNewWinLosePage::OnRetryClick() {
    const std::string key = "Tour_match_tie";
    if (!CAdsController::Instance) return;
    CAdsController::Instance->ShowRewardedVideoAd(key, [self = Ref(this), key](bool isEarned) {
        if (!isEarned) DebugUtils::Log("Advertisement: Failed To Load Rewarded Video Ads for: " + key);
        if (!self) return;
        // the video was not watched to its end, so the user may choose again
        if (!isEarned) return self->ShowTournamentRetryPopUp();
        S::SetCheckPointData(CreateRetryCheckPoint(S::m_LastConfirmedEntryFeeForTournament));
        self->OnRetryTournament();
    });
}
void CNewWinLosePage::OnRetryTournament() {
    auto& game = *CGameFSM::S_FSM;
    game.MatchScoreManager->UndoDefeat();
    game.m_isTournamentRetry = true;
    game.ScoreClickSkipCallback();
    game.SetUserTeamID(S::UserTeamID());
    game.SetOppositionTeamID(S::OppoTeamID());
    game.MatchScoreManager->InitialiseTeams();
    game.SetReviewsOfCup(S::m_CurrentTournamentMode);
    GenericAnalyticsEvents::rewardAdsEvent("c_reward_ad", "retry_fee", "retry_tournament");
}
void CNewWinLosePage::OnExitClick() {
    const bool hasNews = !scoreManager->m_CupProgressMessage.first.empty();
    scoreManager->SaveDefeatWithoutRetry();
    scoreManager->ShowCupProgressMessage();
    if (!hasNews) ResultClickSkipCallback();
}

void CNewWinLosePage::Set_Worldcup23Ui(bool didWeWon) {
    const auto text = [](float rate) { return CUtilities::RoundToTwoDecimalPlaces(rate); };
    const float own = scoreManager->GetRunrate(true), other = scoreManager->GetRunrate(false);
    Show(panel_Worldcup23Extra, true);
    const bool isOwnFirst = !S::IsPlayerBatting;
    WriteText(lbl_WC23_RunRate_Team1, isOwnFirst ? "YOUR RUN RATE" : "OPPONENT RUN RATE");
    WriteText(txt_WC23_RunRate_Team1, text(isOwnFirst ? own : other));
    WriteText(lbl_WC23_RunRate_Team2, isOwnFirst ? "OPPONENT RUN RATE" : "YOUR RUN RATE");
    WriteText(txt_WC23_RunRate_Team2, text(isOwnFirst ? other : own));
    WriteText(winLoseText, "Net Run Rate = " + text(own) + " - " + text(other) + " = " + text(own - other));
    Show(go_NextButton, false);
    Show(go_BackButton, true);
    if (m_wc23ResultPanelController) m_wc23ResultPanelController->InitializeResultPage(didWeWon);
}
void CNewWinLosePage::GetBowlingInfo(int a_teamID, int& a_MaidenOverCount, int& hattrickCount) {
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    const auto& side = *(score.m_UserMatchData->m_TeamId == a_teamID ? score.m_UserMatchData : score.m_OpponentMatchData);
    a_MaidenOverCount = side.noOfMaidenOvers;
    hattrickCount = side.noOfHattricks;
}

void CNewWinLosePage::GameOverEvent(const std::string& playerTeam, const std::string& opponentTeam, const std::string& result) {
    auto& game = *CGameFSM::S_FSM;
    const ModeInfo& mode = CurrentMode();
    const auto lower = [](const std::string& text) { return CUtilities::ToLower(text); };
    const auto item = RewardItem();
    const auto reward = [&](const char* currency) { return std::to_string(item ? item->BundledAmount(currency) : 0); };
    AnalyticsEventParameters values{{"role", std::string(S::IsPlayerBatting ? "bat" : "bowl")},
                                    {"player_team", lower(playerTeam)},
                                    {"opponent_team", lower(opponentTeam)},
                                    {"selected_overs", std::to_string(Overs::PerInnings())},
                                    {"match_result", lower(result)},
                                    {"blalance_gc", std::to_string(S::GetUserCurrency())},
                                    {"blalance_pc", std::to_string(S::GetUserPremiumCurrency())},
                                    {"game_duration", lower(game.GetGameModePlayDuration())}};
    if (mode.AddMatchToReport) {
        const bool isQuick = mode.Mode == Mode::QuickMatch;
        if (!mode.IsOnline) values.Add("autoplay_used", std::string(scoreManager->m_autoplay_Used ? "y" : "n"));
        if (isQuick) values.Add("innings", std::to_string(static_cast<int>(S::ECurrentInning) + 1));
        mode.AddMatchToReport(values);
        if (mode.IsOnline && S::isResultDeclaredForceFully) values.Add("reason", S::matchEndReasonForMultiplayer);
        values.Add("reward_gc", isQuick ? reward("GC") : "0");
        if (!mode.IsOnline) values.Add("reward_pc", isQuick ? "0" : reward("PC"));
        AnalyticsController::LogEvents(mode.EventPrefix + "match_complete", values);
        if (isQuick) game.ResetQMDuration();
    }
    game.m_gameDuration = 0;
    game.m_startGameDuration = false;
}
void CNewWinLosePage::LogWonTournamentStage() {
    const auto& game = *CGameFSM::S_FSM;
    const std::string& stage = game.m_GroupTournamentStage;
    const std::string name = stage == "semifinal" || stage == "final" ? stage : "qualifier";
    GenericAnalyticsEvents::TournamentsRelatedBIEvent(
        "c_tournament_" + name + "_success", NameOf(S::m_CurrentTeamIdMode), CQBTeamManagement::NameOfTeam(game.UserTeamID()),
        CQBTeamManagement::NameOfTeam(game.OppositionTeamID()), {}, {}, {}, "", "", "");
}

DESCRIBE(CNewWinLosePage, winLoseText, m_Team1FullName, m_Team2FullName, m_Team1ShortName, m_Team2ShortName, m_Team1Score,
         m_Team2Score, Team1OversText, Team2OversText, m_Team1Image, m_Team2Image, m_UserImage, m_Team1_Icons, m_Team2_Icons,
         m_playerDetails, m_Team1BattingDetailsContent, m_Team2BattingDetailsContent, m_Team1BowlingDetailsContent,
         m_Team2BowlingDetailsContent, m_NoOfPlayersToDisplay, RewardPanel_Parent, RewardPanel_Win, RewardPanel_Loss,
         Reward_Win_Coin_Holder, Reward_Loss_Coin_Holder, Reward_Win_CashHolder, TournamentReward, RewardTxt_Win_Coin,
         Reward_Win_Cash, RewardTxt_Loss, TournamentRewardText, rewardText, Reward_flag, m_RewardTitles, m_NewLevel,
         m_tournamentRewardContinueButton, tapToContinue_RewardWin, tapToContinue_RewardFail, doubleRewardsButton,
         panel_Worldcup23Extra, go_NextButton, go_BackButton, lbl_WC23_RunRate_Team1, txt_WC23_RunRate_Team1,
         lbl_WC23_RunRate_Team2, txt_WC23_RunRate_Team2, lbl_NextButton, m_wc23ResultPanelController)
DESCRIBE_ACTIONS(CNewWinLosePage, GrantReward, doubleRewards, ResultClickSkipCallback)
