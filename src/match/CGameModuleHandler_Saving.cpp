// Saves the running match after every ball, so that it can be resumed after the game was closed.
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Shot.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/LegBeforeReview.h"
#include "match/Overs.h"
#include "match/SaveOnGoingMatchData.h"
#include "menus/UnfinishedMatches.h"
#include "modes/LiveOpsChallengeManager.h"
#include "officials/OfficialsEnums.h"
#include "platform/core/Describe.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "tournaments/CupPlan.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/Tournaments.h"

namespace S = CGameSettings;
using Mode = CGameFSM_EGameMode;
using Innings = CGameSettings_EMatchInnings;
using Wicket = CGameSettings_EWicketType;

namespace {
void CopyRewards(CMatchData& match, Mode mode) {
    const bool isTest = ModeInfoOf(mode).IsTestMatch;
    if (ModeInfoOf(mode).EntryFeeItem.empty()) return; // the user has not chosen among several fees and rewards
    match.m_Reward_Win_QuickMatch = isTest ? S::m_Reward_Win_TestMatch : S::m_Reward_Win_QuickMatch;
    match.m_Reward_Loss_QuickMatch = isTest ? S::m_Reward_Loss_TestMatch : S::m_Reward_Loss_QuickMatch;
}
} // namespace

bool IsScriptedGoalDecided() {
    const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
    return series && series->IsSkillMatch() && series->m_WinningTeamForCutscene != CutSceneState::None;
}
bool IsMatchOver(const CMatchScoreManager& score) {
    if (CurrentMode().IsTestMatch) return ResultOfTestMatch(score) != TestMatchResult::None;
    return S::ECurrentInning == Innings::SecondInning &&
           (score.GetTotalScore() > score.GetTargetScore() || score.isInningsCompleted());
}
bool WouldWinMatch(int runs) {
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    return !CurrentMode().IsPractice &&
           S::ECurrentInning == (CurrentMode().IsTestMatch ? Innings::FourthInning : Innings::SecondInning) &&
           score.GetTotalScore() + runs > score.GetTargetScore();
}
bool IsMatchWonByThisBall(int additionalRuns) {
    return !S::ReplayMode && WouldWinMatch(S::ScoreScored + PenaltyRunsOf(S::m_EBallType) + additionalRuns);
}
TestMatchResult ResultOfTestMatch(const CMatchScoreManager& score) {
    const int total = score.GetTotalScore(), target = score.GetTargetScore();
    const bool isAllOut = score.isAllWicketsGone(), isTimeUp = S::testMatchDay >= 5 && score.isDayCompleted();
    if (S::ECurrentInning == Innings::FourthInning) {
        if (total > target) return TestMatchResult::WonByBattingSide;
        // After the last day the side with more runs wins, but only if this innings lasted a whole day. Otherwise a captain could
        // win by leaving the opponents no time to bat.
        const bool lastedADay = score.GetTotalBalls() >= S::MaxBallToLoopAGame;
        if (isAllOut || (isTimeUp && lastedADay))
            return total == target ? TestMatchResult::Tied : TestMatchResult::WonByBowlingSide;
    }
    const bool isByAnInnings = S::ECurrentInning == Innings::ThirdInning && isAllOut && total < target;
    // an innings victory counts even if it comes with the last ball of the last day
    if (isByAnInnings) return TestMatchResult::WonByBowlingSide;
    return isTimeUp && S::ECurrentInning != Innings::None ? TestMatchResult::Drawn : TestMatchResult::None;
}
int LeadOfBattingSide(const CMatchScoreManager& score) {
    const bool isDrawn = CurrentMode().IsTestMatch && ResultOfTestMatch(score) == TestMatchResult::Drawn;
    return isDrawn ? 0 : score.GetTotalScore() - score.GetTargetScore();
}
bool HasUserWon(const CMatchScoreManager& score) {
    const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
    if (IsScriptedGoalDecided()) return series->m_MatchStatus == CWorldTourTeam_EMatchStatus::WIN;
    const int lead = LeadOfBattingSide(score);
    return lead == 0 ? series && series->IsWonByTie() : (lead > 0) == S::IsPlayerBatting;
}
bool HaveBatsmenChangedEnds(const CBallDataVO& ball) {
    const bool isCaught = ball.m_Wicket == Wicket::CATCH;
    const bool isOdd = (isCaught ? ball.m_ProvisionalRuns : ball.m_RunsScored) % 2 != 0;
    return isOdd != (ball.m_bBatsmanCrossOverDone && (isCaught || ball.m_Wicket == Wicket::RUNOUT));
}
std::shared_ptr<CMatchData> LoadUnfinishedMatch(const std::string& file) {
    std::shared_ptr<CMatchData> saved;
    SerializedSave::Load(file, saved);
    return saved && saved->m_UserMatchData && saved->m_OpponentMatchData ? saved : nullptr;
}
bool IsMatchSavedAfterEachBall() {
    return !CurrentMode().IsPractice && S::m_userPlayedTutorial && !S::GetMatchFileName().empty();
}
void SaveMatchAfterBall(CGameModuleHandler& hub, bool isCounted) {
    hub.CopyScoreToMatchData();
    const auto score = hub.MatchScoreManager();
    const Mode mode = CGameFSM::S_FSM->CurrentGameMode;
    const auto ball = hub.m_matchdata->GetLastBallData();
    if (!IsMatchSavedAfterEachBall() || !ball) return;
    // Saves even the last ball of a match: a match resumed from this save shows its result. On the field the batsmen change
    // ends only after the ball has been presented, so the saved copy swaps them here.
    CMatchData saved = *hub.m_matchdata;
    saved.m_IsBallShown = false;
    saved.m_IsBallCounted = isCounted;
    const auto isTaken = S::AfterBall.IsReviewTaken;
    if (isTaken == true && S::AfterBall.Now != S::AfterBallStep::Done) saved.m_ReviewFoundOut = IsWicket(ball->m_Wicket);
    saved.m_IsReviewOpen = !isTaken && LegBeforeReview::WhoMayReview(*ball) == LegBeforeReview::Reviewer::User;
    CopyRewards(saved, mode);
    const auto copy = [](std::shared_ptr<CMatchDataVO>& side) { side = std::make_shared<CMatchDataVO>(*side); };
    copy(saved.m_UserMatchData);
    copy(saved.m_OpponentMatchData);
    auto& batting = S::IsPlayerBatting ? *saved.m_UserMatchData : *saved.m_OpponentMatchData;
    const bool isOverComplete = ball->m_BallType == S::EBallType::NORMAL_BALL && Overs::IsBetweenOvers(score->GetTotalBalls());
    if (HaveBatsmenChangedEnds(*ball) != isOverComplete) std::swap(batting.m_CurrentStrikerId, batting.m_CurrentNonStrikerId);
    if (isOverComplete) {
        auto& bowling = S::IsPlayerBatting ? *saved.m_OpponentMatchData : *saved.m_UserMatchData;
        bowling.isNextBowlerSelected = false;
        bowling.noOfMaidenOvers = static_cast<int16_t>(bowling.noOfMaidenOvers + score->IsMaidenSoFar());
    }
    SerializedSave::SaveInBackground(S::GetMatchFileName(), saved);
    UnfinishedMatches::AddCurrentMatchToUnfinishedList();
}

void CGameModuleHandler::CopyScoreToMatchData() {
    if (!m_matchdata) m_matchdata = std::make_shared<CMatchData>();
    m_matchdata->setMatchData(*MatchScoreManager());
}
void CGameModuleHandler::SavingLogic() {
    const auto& game = *CGameFSM::S_FSM;
    const Mode mode = game.CurrentGameMode;
    const auto score = MatchScoreManager();
    if (!score || S::ReplayMode || CurrentMode().IsPractice) return;
    CopyScoreToMatchData();
    CopyRewards(*m_matchdata, mode);
    S::ResumeMatch = false;
    const auto pages = VQ_UIManager::Instance();
    if (pages && IsMatchOver(*score)) pages->HidePage(VQ_UIPage_EUIPageId::INGAME_SCORE_HUD_PAGE);
    if (!IsMatchSavedAfterEachBall()) return;
    if (const auto* cup = Tournaments::CurrentCup())
        SaveOnGoingMatchData(Tournaments::CurrentMatch(game, *cup),
                             cup->HasGroups ? game.m_lstOfCurrentGroupATeamStats : game.m_lstOfTeamStats,
                             cup->HasGroups ? game.m_lstOfCurrentGroupBTeamStats : TeamStats());
    SerializedSave::SaveInBackground(S::GetMatchFileName(), *m_matchdata);
    UnfinishedMatches::AddCurrentMatchToUnfinishedList();
}
void CGameModuleHandler::SaveChoiceBetweenBalls() {
    const auto score = MatchScoreManager();
    if (!IsMatchSavedAfterEachBall() || !score || !score->m_UserMatchData || !score->m_OpponentMatchData) return;
    if (score->m_UserMatchData->m_BallsBowled + score->m_OpponentMatchData->m_BallsBowled > 0) SavingLogic();
}
void CGameModuleHandler::SaveOnGoingMatchData(std::shared_ptr<CWorldTourTeam> fixture, TeamStats groupA, TeamStats groupB) {
    m_matchdata->m_SaveOnGoingMatchData =
        std::make_shared<::SaveOnGoingMatchData>(std::move(fixture), std::move(groupA), std::move(groupB));
}
void CGameModuleHandler::DeleteMatchData(const std::string& file) {
    if (!SerializedSave::FileExist(file)) return;
    SerializedSave::DeleteFile(file);
    m_matchdata = nullptr;
}
void CGameModuleHandler::DeleteQuickMatchData() { DeleteMatchData(S::GetMatchFileNameFromGameMode(Mode::QuickMatch)); }
void CGameModuleHandler::DeleteTournamentMatchData() {
    if (!SerializedSave::FileExist(S::GetMatchFileName())) return;
    SerializedSave::DeleteFile(S::GetMatchFileName());
    m_Tournamentmatchdata = nullptr;
}
