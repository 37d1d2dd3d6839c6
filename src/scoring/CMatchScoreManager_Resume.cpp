// Resumes a match from its save.
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CQBModelPlayer.h"
#include "data/SavedMatchVariable.h"
#include "data/SerializedSave.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "flow/MatchSetUp.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "liveops/WeeklyGoalsManager.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "match_screens/CAutoPlayPage.h"
#include "modes/LiveOpsChallengeManager.h"
#include "officials/CCameraSetting.h"
#include "platform/core/Describe.h"
#include "presentation/StadiumEnums.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CPartnership.h"
#include "scoring/CTeamDataVO.h"

namespace S = CGameSettings;
using Innings = CGameSettings_EMatchInnings;

namespace {
template <class T>
std::shared_ptr<std::vector<std::shared_ptr<T>>> CopiesOf(const std::shared_ptr<std::vector<std::shared_ptr<T>>>& saved) {
    const auto copies = std::make_shared<std::vector<std::shared_ptr<T>>>();
    if (saved)
        for (const auto& item : *saved) copies->push_back(std::make_shared<T>(*item));
    return copies;
}
std::shared_ptr<CMatchDataVO> CopyOf(const std::shared_ptr<CMatchDataVO>& saved) {
    if (!saved) return nullptr;
    const auto copy = std::make_shared<CMatchDataVO>();
    copy->SetMatchData(*saved);
    return copy;
}
int IdOf(const CTeamDataVO& player) { return player.m_ModelPlayer->m_iID; }
bool IsStillToBat(const CMatchDataVO& side, int id) {
    const auto line = side.GetPlayerByID(id);
    return line && line->m_bStillToBat;
}
// After a no-ball the free hit stays due until a ball that is not a wide.
bool IsNextBallFreeHit(const std::vector<std::shared_ptr<CBallDataVO>>& balls) {
    const auto last =
        std::find_if(balls.rbegin(), balls.rend(), [](const auto& ball) { return ball->m_BallType != S::EBallType::WIDE_BALL; });
    return HasFreeHits() && last != balls.rend() && (*last)->m_BallType == S::EBallType::NO_BALL &&
           (*last)->m_eMatchInnings == S::ECurrentInning;
}
} // namespace

void CMatchScoreManager::RestoreScoreRecords(const CMatchData& saved) {
    SetBallDataVO(std::make_shared<std::vector<std::shared_ptr<CBallDataVO>>>());
    if (saved.m_BallDataVO)
        for (const auto& ball : *saved.m_BallDataVO) m_BallDataVO->push_back(ball->FullCopy());
    m_UserMatchData = CopyOf(saved.m_UserMatchData);
    m_OpponentMatchData = CopyOf(saved.m_OpponentMatchData);
    m_lstOfPartnership = CopiesOf(saved.m_lstOfPartnership);
    SetCurrentOverData(std::make_shared<BallSymbols>(saved.m_CurrentOverData ? *saved.m_CurrentOverData : BallSymbols()));
    m_CurrentRunRate = saved.m_CurrentRunRate;
    m_autoplay_Used = saved.m_autoplay_Used;
    m_TiedMatchScores = saved.m_TieBefore;
    m_TiedMatchOvers = saved.m_OversBefore;
    m_WicketsInARowBeforeLastBall = saved.m_RowBefore;
    if (!ModeInfoOf(saved.CurrentGameMod).IsTestMatch || !saved.testMatchData) return;
    const auto& test = *saved.testMatchData;
    S::t_DayBallsPlayedCount_TestMatch = test.t_DayBallsPlayedCount_TestMatch;
    S::testMatchDay = test.matchDay;
    if (test.matchDay < 5 && saved.OverCount > 0 &&
        test.t_DayBallsPlayedCount_TestMatch >= saved.OverCount * Overs::BallsPerOver())
        S::TestDayIncrease(); // the match was left at the end of a day
    recIsFirstInningPlayerBatting = test.recIsFirstInningPlayerBatting;
    recIsThirdInningPlayerBatting = test.recIsThirdInningPlayerBatting;
    recIsFollowOn = S::isFollowOn = test.recIsFollowOn;
    isFollowOnDecided = test.isFollowOnDecided;
    isFirstInningsDeclared = test.isFirstInningsDeclared;
    isSecondInningsDeclared = test.isSecondInningsDeclared;
    isThirdInningsDeclared = test.isThirdInningsDeclared;
    rec_m_UserMatchData_1_2 = CopyOf(test.rec_m_UserMatchData_1_2);
    rec_m_OpponentMatchData_1_2 = CopyOf(test.rec_m_OpponentMatchData_1_2);
    rec_m_UserMatchData_3_4 = CopyOf(test.rec_m_UserMatchData_3_4);
    rec_m_OpponentMatchData_3_4 = CopyOf(test.rec_m_OpponentMatchData_3_4);
}
void CMatchScoreManager::RestoreSettings(CMatchData& saved) {
    const auto game = CGameFSM::S_FSM;
    if (saved.currentMatchInning != Innings::None) S::ECurrentInning = saved.currentMatchInning;
    game->SetUserTeamID(m_UserMatchData->m_TeamId);
    game->SetOppositionTeamID(m_OpponentMatchData->m_TeamId);
    S::CurrentStadiumID = saved.CurrentStadiumID;
    S::m_LastConfirmedEntryFeeForTournament = saved.m_EntryFee;
    game->CurrentGameMode = saved.CurrentGameMod;
    saved.m_OwnPart.Restore();
    SavedMatchVariable::RestoreAll(saved.m_Facts);
    S::IsPlayerBatting = saved.m_Current_BattingTeam_ID == game->UserTeamID();
    CCameraSetting::m_SwitchInGameCamera = saved.m_SwitchInGameCamera;
    setTeamStrengthData();
    MatchSetUp::SetBallsPerOver();
    S::MaxBallToLoopAGame = static_cast<int16_t>(saved.OverCount * Overs::BallsPerOver());
    S::PowerPlayOvers = saved.PowerPlayOvers;
    GameModuleHandler()->BowlingModuleHandler()->m_noOfBouncersBowledInCurrentOver = saved.NoOfBouncersInCurrentOver;
    game->SetDifficultySettingConfig(static_cast<int>(S::DifficultySetting()));
    if (static_cast<int>(saved.m_SelectedStadium) == 0) {
        saved.m_SelectedStadiumLocation = "LUCKNOW";
        saved.m_SelectedStadium = CGameSettings_EGameScenes::GameScene_07_V1;
        saved.m_SelectedDayMode = DayMode::Afternoon;
    }
    S::SetConditions(saved);
    S::m_Reward_Win_QuickMatch = saved.m_Reward_Win_QuickMatch.value_or(0);
    S::m_Reward_Loss_QuickMatch = saved.m_Reward_Loss_QuickMatch.value_or(0);
    if (const auto series = game->m_CurrentLiveOpsChallengeManager; series && !saved.m_CurrentLiveOpsMatchID.empty()) {
        series->m_CurrentMatchId = saved.m_CurrentLiveOpsMatchID;
        series->m_CurrentMatchType = EnumMemberNamed<LiveOpsChallengeManager::MatchType>(saved.m_CurrentLiveOpsMatchType)
                                         .value_or(series->m_CurrentMatchType);
        series->RestoreScriptedMatch(saved);
    }
}

void CMatchScoreManager::ReplaceBatsmenWhoAreOut() {
    const auto batting = BattingSide();
    for (int* place : {&batting->m_CurrentStrikerId, &batting->m_CurrentNonStrikerId}) {
        const int next = IsBatsmanOut(batting->m_TeamData, *place) ? GetNextNotOutBatsman(*batting) : -1;
        if (next == -1) continue;
        if (S::IsPlayerBatting) m_BatsmanToReplace = *place;
        *place = next;
    }
}
// Does the same as `CGameModuleHandler` between two innings. If the match was left after the last ball of an innings, the next
// innings begins at once.
void CMatchScoreManager::StartNextInningsOnResume() {
    const bool isTest = CurrentMode().IsTestMatch;
    if (isTest) storeInningsData();
    if (!isTest || S::ECurrentInning != Innings::SecondInning || !recIsFollowOn) S::IsPlayerBatting = !S::IsPlayerBatting;
    S::ECurrentInning = static_cast<Innings>(static_cast<int>(S::ECurrentInning) + 1);
    if (S::ECurrentInning == Innings::ThirdInning) ResetRecordsForThirdInnings();
    const auto bowling = BowlingSide(), batting = BattingSide();
    GameModuleHandler()->BowlingModuleHandler()->SortTeamByBowlingData(*bowling);
    GameModuleHandler()->BatsmanModuleHandler()->SortTeamByBattingData(*batting);
    bowling->m_CurrentBowlerId = IdOf(*bowling->m_TeamData.at(0));
    batting->m_CurrentStrikerId = IdOf(*batting->m_TeamData.at(0));
    batting->m_CurrentNonStrikerId = IdOf(*batting->m_TeamData.at(1));
    m_CurrentOverData->clear();
    m_BallDataVO->clear();
}

// The game was closed while the last ball was still shown. Goals, experience and profile count that ball now, and only once.
static void CountLastBallAfterRestart(CMatchScoreManager& score, CMatchData& saved) {
    const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
    if (series && !saved.m_CurrentLiveOpsMatchID.empty()) {
        series->CheckLastBallOfSavedMatch();
        saved.SaveGoalProgress(*series);
    }
    const bool isCounted = std::exchange(saved.m_IsBallCounted, true);
    const auto save = [&] { SerializedSave::Save(S::GetMatchFileName(), saved); };
    save(); // saved first, so that the ball is not counted again if the game is closed now
    if (const auto ball = saved.GetLastBallData(); ball && !isCounted) {
        S::m_GotHatRick = score.HasCompletedHattrick(*ball);
        score.SetUserXp(*ball);
        score.SetUserProfileDataOnBallOutcome(*ball);
        saved.m_OwnPart = CMatchData::UserMatchTotals::Capture();
        save();
    }
    if (const auto goals = WeeklyGoalsManager::Instance) goals->OnBallResetDone();
}

void CMatchScoreManager::ResumeMatch(std::shared_ptr<CMatchData> snapshot) {
    if (!snapshot || !snapshot->m_UserMatchData || !snapshot->m_OpponentMatchData)
        return DebugUtils::Error("There is no match to go on with");
    ResettableVariables::ResetForNextMatch();
    GameModuleHandler()->m_matchdata = snapshot;
    RestoreScoreRecords(*snapshot);
    RestoreSettings(*snapshot);
    CAutoPlayPage::TakeOverOlderPayment(*snapshot);
    SetMaxWickets();
    AddReviewedWicketsToProfile(std::exchange(snapshot->m_WicketsByReview, 0));
    m_WasLeftDuringLastBall = !std::exchange(snapshot->m_IsBallShown, true);
    if (m_WasLeftDuringLastBall) CountLastBallAfterRestart(*this, *snapshot);
    const auto lastBall = snapshot->GetLastBallData();
    if (lastBall && !lastBall->IsExtra() && isOverCompleted()) {
        m_CurrentOverData->clear();
        // If the last ball was shown to its end, this flag has already been reset for the next over.
        if (m_WasLeftDuringLastBall) S::m_IsAIFieldingUpdatedDuringOver = false;
    }
    ReplaceBatsmenWhoAreOut();
    bool isNewInnings =
        S::ECurrentInning != Innings::FourthInning && isInningsCompleted() && !IsMatchOver(*this) && !IsScriptedGoalDecided();
    if (isNewInnings && CurrentMode().IsTestMatch && EndCurrentOverOfDay()) {
        isNewInnings = S::testMatchDay < 5; // after the fifth day there is no time for another innings
        if (isNewInnings) S::TestDayIncrease();
    }
    const auto captain = GameModuleHandler()->BowlingModuleHandler()->BowlingAI();
    const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
    const bool isScripted = series && series->IsSkillMatch();
    if (isNewInnings) {
        StartNextInningsOnResume();
        captain->BeginInnings();
        snapshot->m_NoBallsOnBall = S::m_NoBallsOnBall;
        snapshot->m_OwnFields = {}; // the field presets were edited for the last innings, in which the other team bowled
    }
    m_MustUserChooseOpeners = isNewInnings && S::IsPlayerBatting && !isScripted;
    if (isNewInnings) m_BatsmanToReplace = 0;
    snapshot->currentMatchInning = S::ECurrentInning;
    S::m_bIsFreeHit = IsNextBallFreeHit(*m_BallDataVO);

    const auto batting = BattingSide(), bowling = BowlingSide();
    for (const int id : {batting->m_CurrentStrikerId, batting->m_CurrentNonStrikerId})
        if (!IsBatsmanOut(batting->m_TeamData, id) && !m_MustUserChooseOpeners &&
            !(m_BatsmanToReplace && IsStillToBat(*batting, id)))
            batting->StartBatting(id);
    const auto hub = GameModuleHandler();
    // In a new innings the saved side of the wicket does not apply: the other team's bowler chose it.
    const bool hasBegun = lastBall && lastBall->m_eMatchInnings == S::ECurrentInning;
    CBowlingData::bowlingSide = hasBegun ? snapshot->m_CurrentBowlingSide : CBowlingData_EBowlingSide{};
    S::m_ifieldsetID = isNewInnings && !S::IsPlayerBatting ? 0 : snapshot->m_FielderSetting_ID;

    // After a completed over another player bowls. But if an over has begun with a wide or a no-ball, the same bowler goes on,
    // although the number of legal balls is still that of a completed over.
    const auto bowler = bowling->GetPlayerByID(bowling->m_CurrentBowlerId);
    const bool isInOver = !isNewInnings && lastBall && lastBall->IsExtra() && lastBall->m_BowlerId == bowling->m_CurrentBowlerId;
    if (!bowler || !Overs::IsBetweenOvers(bowling->m_BallsBowled) || isInOver) return;
    hub->BowlingModuleHandler()->m_noOfBouncersBowledInCurrentOver = 0;
    if (bowling->isNextBowlerSelected) return;
    captain->m_IsFieldSetForOver = false;
    const auto bringOn = [bowling](int next) {
        bowling->m_CurrentBowlerId = next;
        const auto player = bowling->GetPlayerByID(next);
        if (player && player->m_BowlingIndex == CTeamDataVO::IndexNotYetAssigned) bowling->SetBowlingIndex(next);
    };
    if (m_MustUserChooseOpeners) {
        // The AI chooses its bowler when the user has chosen the opening batsmen. -1 excludes nobody from that choice.
        bowling->m_CurrentBowlerId = -1;
    } else if (S::IsPlayerBatting) {
        hub->BowlingModuleHandler()->GetNewAiBowlerIdFromSelection().Then(
            [bringOn](const Task<int>& choice) { bringOn(choice.Result()); });
    } else if (isNewInnings && isScripted) {
        bowling->SetBowlingIndex(bowling->m_CurrentBowlerId);
    } else {
        // after a simulated over there is no last ball, and the current bowler is the one who has bowled it
        m_MustUserChooseBowler =
            isNewInnings || (lastBall ? lastBall->m_BowlerId == bowling->m_CurrentBowlerId : m_autoplay_Used);
        if (m_MustUserChooseBowler || isScripted) return; // a scripted match has already named its first bowler
        const int next = GetNextNormalBowler(*bowling, bowling->m_CurrentBowlerId);
        bringOn(next != -1 ? next : bowling->m_CurrentBowlerId);
    }
}
