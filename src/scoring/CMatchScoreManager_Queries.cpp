// Answers questions about the score, the run rates, the current over and the last balls.
#include "batting/CBatsman.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Screens.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "presentation/Commentary.h"
#include "presentation/CommentaryManager.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/ScoringEnums.h"

using Ball = CGameSettings_EBallType;
using Innings = CGameSettings_EMatchInnings;

namespace {
bool IsThirdOrFourthInnings() {
    const Innings innings = CGameSettings::ECurrentInning;
    return CurrentMode().IsTestMatch && (innings == Innings::ThirdInning || innings == Innings::FourthInning);
}
float Rate(int runs, int balls) { return balls > 0 ? static_cast<float>(runs) * 6 / static_cast<float>(balls) : 0; }

// Sums up `count` over the balls since the current bowler came on.
template <class T>
int SumSinceBowlerChange(const std::shared_ptr<std::vector<std::shared_ptr<CBallDataVO>>>& balls, const T& count) {
    int sum = 0;
    if (balls)
        for (auto ball = balls->rbegin(); ball != balls->rend() && (*ball)->m_BowlerId == balls->back()->m_BowlerId; ++ball)
            sum += static_cast<int>(count(**ball));
    return sum;
}
// The latest ball that `fits` accepts, or null.
template <class T>
std::shared_ptr<CBallDataVO> Latest(const std::shared_ptr<std::vector<std::shared_ptr<CBallDataVO>>>& balls, const T& fits) {
    if (balls)
        for (auto ball = balls->rbegin(); ball != balls->rend(); ++ball)
            if (fits(**ball)) return *ball;
    return nullptr;
}
} // namespace

int CMatchScoreManager::GetTotalScore() const {
    const Side batting = BattingSide();
    if (!batting) return 0;
    const Side& before = batting == m_UserMatchData ? rec_m_UserMatchData_1_2 : rec_m_OpponentMatchData_1_2;
    return batting->m_TotalScore + (IsThirdOrFourthInnings() && before ? before->m_TotalScore : 0);
}
int CMatchScoreManager::GetTargetScore() const {
    if (CurrentMode().IsOnlyChase) return CGameFSM::S_FSM->OnlyBattingTargetScore;
    const Side bowling = BowlingSide();
    if (!bowling || (!CurrentMode().IsTestMatch && CGameSettings::ECurrentInning != Innings::SecondInning)) return 0;
    const Side& before = bowling == m_UserMatchData ? rec_m_UserMatchData_1_2 : rec_m_OpponentMatchData_1_2;
    return bowling->m_TotalScore + (IsThirdOrFourthInnings() && before ? before->m_TotalScore : 0);
}
int CMatchScoreManager::GetTotalWickets() const {
    const Side batting = BattingSide();
    return batting ? batting->m_TotalWickets : 0;
}
int CMatchScoreManager::GetTotalBalls() const {
    const Side bowling = BowlingSide();
    return bowling ? bowling->m_BallsBowled : 0;
}
int CMatchScoreManager::CountMostlySimulatedInnings() const {
    return (m_UserMatchData && m_UserMatchData->IsMostlySimulated()) +
           (m_OpponentMatchData && m_OpponentMatchData->IsMostlySimulated());
}
int CMatchScoreManager::GetOverAllOvers() const {
    if (!m_UserMatchData || !m_OpponentMatchData) return 0;
    int user = m_UserMatchData->m_BallsBowled, opponent = m_OpponentMatchData->m_BallsBowled;
    // during a review, the reviewed ball does not count yet
    if (CGameSettings::TakeDRS())
        --(CGameSettings::IsPlayerBatting ? opponent : user);
    else
        DebugUtils::Log("m_OpponentMatchData.m_BallsBowled :" + std::to_string(opponent) + " : m_UserMatchData.m_BallsBowled " +
                        std::to_string(user));
    return user / CGameSettings::m_ballsPerOver + opponent / CGameSettings::m_ballsPerOver;
}

void CMatchScoreManager::RunRateCalculations() {
    const Side batting = BattingSide(), bowling = BowlingSide();
    if (!batting || !bowling) return;
    const float current = Rate(batting->m_TotalScore, bowling->m_BallsBowled);
    m_CurrentRunRate = CUtilities::RoundToTwoDecimalPlaces(current);
    batting->m_CurrentRunRate = std::strtof(m_CurrentRunRate.c_str(), nullptr);
    const int balls = CGameSettings::MaxBallToLoopAGame;
    if (CGameSettings::ECurrentInning == Innings::SecondInning && !CurrentMode().IsTestMatch) {
        const int left = balls - bowling->m_BallsBowled;
        const float needed = Rate(std::max(0, bowling->m_TotalScore - batting->m_TotalScore + 1), left);
        m_TargetRunRate = CUtilities::RoundToTwoDecimalPlaces(needed);
        if (!m_IsBallScoredOnlyForSaveFile && random.Between(0, 100) <= 49 && CGameSettings::m_DownRunRateCommentaryFlag &&
            left < balls / 2 && current < needed && CGameSettings::IsPlayerBatting && !isAllWicketsGone()) {
            CGameSettings::m_DownRunRateCommentaryFlag = false;
            if (const auto speaker = Commentary::Manager())
                speaker->PlayCommentaryAsNext(CGameSoundManager_CommentaryType::downRunRate);
        }
    }
    if (CurrentMode().IsOnlyChase)
        m_TargetRunRate = CUtilities::RoundToTwoDecimalPlaces(
            Rate(std::max(0, CGameFSM::S_FSM->OnlyBattingTargetScore + 1 - m_UserMatchData->m_TotalScore),
                 balls - m_OpponentMatchData->m_BallsBowled));
}
float CMatchScoreManager::GetTargetRunRateForAI() const {
    const Side batting = BattingSide(), bowling = BowlingSide();
    const int day = CGameSettings::MaxBallToLoopAGame; // balls in a day of a test match, otherwise in an innings
    const bool hasDays = CurrentMode().IsTestMatch;
    const int behind = hasDays ? GetTargetScore() - GetTotalScore() : bowling->m_TotalScore - batting->m_TotalScore;
    const int needed = (behind + 1) * CGameSettings::m_ballsPerOver;
    const int left = hasDays ? (6 - CGameSettings::testMatchDay) * day - CGameSettings::t_DayBallsPlayedCount_TestMatch
                             : day - bowling->m_BallsBowled;
    return left > 0 ? static_cast<float>(needed) / static_cast<float>(left) : 0;
}

int CMatchScoreManager::GetRunsThisOver() const {
    return SumSinceBowlerChange(m_BallDataVO,
                                [](const CBallDataVO& ball) { return IsBallHitByBatsman(ball) ? ball.m_RunsScored : 0; });
}
int CMatchScoreManager::GetByesThisOver() const {
    return SumSinceBowlerChange(m_BallDataVO,
                                [](const CBallDataVO& ball) { return IsBallHitByBatsman(ball) ? 0 : ball.m_RunsScored; });
}
int CMatchScoreManager::GetNoBallsThisOver() const {
    return SumSinceBowlerChange(m_BallDataVO, [](const CBallDataVO& ball) { return ball.m_BallType == Ball::NO_BALL; });
}
int CMatchScoreManager::GetWideThisOver() const {
    return SumSinceBowlerChange(m_BallDataVO, [](const CBallDataVO& ball) { return ball.m_BallType == Ball::WIDE_BALL; });
}
int CMatchScoreManager::GetSixesThisOver() const {
    return SumSinceBowlerChange(m_BallDataVO, [](const CBallDataVO& ball) {
        return ball.m_CurrentBallBoundryType == CBallDataVO::eBallBoundryType::six;
    });
}
int CMatchScoreManager::GetWicketsThisOver() const {
    return SumSinceBowlerChange(m_BallDataVO, [](const CBallDataVO& ball) { return IsWicket(ball.m_Wicket); });
}
bool CMatchScoreManager::IsBallHitByBatsman(const CBallDataVO& ball) {
    return ball.m_ShotElevation != 0 || ball.m_ShotStrength != 0;
}
bool CMatchScoreManager::IsNumber(std::string_view text) {
    if (text.starts_with('-') || text.starts_with('+')) text.remove_prefix(1);
    return !text.empty() && std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
}
std::string CMatchScoreManager::GetCurrentOverBiDataBowl() const {
    std::string joined;
    for (const std::string& symbol : *m_CurrentOverData) joined += (joined.empty() ? "" : ",") + symbol;
    return joined;
}
std::string CMatchScoreManager::GetCurrentOverBiDataBat() const {
    std::string joined;
    for (const std::string& symbol : *m_CurrentOverData)
        joined += (joined.empty() ? "" : ",") + (IsNumber(symbol) ? symbol : "0");
    return joined;
}

bool CMatchScoreManager::ISWicketOnLastBall() const {
    return m_BallDataVO && !m_BallDataVO->empty() && IsWicket(m_BallDataVO->back()->m_Wicket) &&
           CGameSettings::m_EBallType != Ball::DEAD_BALL;
}
int CMatchScoreManager::LastRunScoredByBatsmanWithID(int aID) const {
    const auto last = Latest(m_BallDataVO, [](const CBallDataVO&) { return true; });
    if (!last || last->IsExtra()) return -1;
    const auto faced = Latest(
        m_BallDataVO, [aID](const CBallDataVO& ball) { return ball.m_BatsmanId == aID && ball.m_BallType != Ball::WIDE_BALL; });
    return faced ? faced->m_RunsScored : -1;
}
bool CMatchScoreManager::LastBallByCurrentBowlerIsAWicket(int aID) const {
    const auto ball = Latest(m_BallDataVO, [aID](const CBallDataVO& bowled) { return bowled.m_BowlerId == aID; });
    return ball && IsWicket(ball->m_Wicket);
}
bool CMatchScoreManager::LastBallByCurrentIsWide(int aID) const {
    const auto ball = Latest(m_BallDataVO, [aID](const CBallDataVO& bowled) { return bowled.m_BowlerId == aID; });
    if (!ball || ball->m_BallType != Ball::WIDE_BALL) return false;
    DebugUtils::Log("---- > YAAAA last ball is wide by AI ");
    return true;
}
void CMatchScoreManager::setDataForStrikerAndNonStriker() {
    const auto hub = GameModuleHandler();
    const Side batting = BattingSide();
    if (const auto striker = hub->GetStriker()) batting->m_CurrentStrikerId = striker->QBPlayer()->m_iID;
    if (const auto nonStriker = hub->GetNonStriker()) batting->m_CurrentNonStrikerId = nonStriker->QBPlayer()->m_iID;
}

void CMatchScoreManager::TestOverComplete() {
    const auto snapshot = GameModuleHandler()->m_matchdata;
    const auto last = snapshot ? snapshot->GetLastBallData() : nullptr;
    if (CGameSettings::ReplayMode || CurrentMode().IsTutorial || CurrentMode().IsPractice || !last ||
        last->m_BallType != Ball::NORMAL_BALL)
        return;
    const int balls = GetTotalBalls();
    if (balls % CGameSettings::m_ballsPerOver == 0) {
        CGameSettings::m_IsAIFieldingUpdatedDuringOver = false;
        CGameSettings::OverComplete = CGameSettings::m_DownRunRateCommentaryFlag = true;
        GameModuleHandler()->OverComplete();
        CheckIfMaidenOver();
        if (!CGameSettings::IsPlayerBatting && IsMaidenSoFar()) CGameSettings::AddXpLocally(20);
        EventOverComplete();
    }
    if ((balls + 1) % CGameSettings::m_ballsPerOver == 0) CGameSettings::m_BallnotHitOverEndCheck = true;
}
void CMatchScoreManager::ResetThisOverData(bool sendBiEvents) {
    if (sendBiEvents) try {
            TriggerBatBallContactBIEvent();
        } catch (const std::exception& failure) { // an error in the analytics must not keep the over from ending
            DebugUtils::Error(failure.what());
        }
    const Side bowling = BowlingSide();
    // `m_BallsBowled` does not count a wide or no-ball at the start
    const bool hasBegun = (bowling && bowling->m_BallsBowled > 0) ||
                          (!m_BallDataVO->empty() && m_BallDataVO->back()->m_eMatchInnings == CGameSettings::ECurrentInning);
    if (CGameSettings::ResumeMatch && hasBegun) return; // a resumed match continues the saved over
    MoveSymbolsToPreviousOver();
}
void CMatchScoreManager::MoveSymbolsToPreviousOver() {
    if (m_CurrentOverData->empty()) return; // already done for this over, for example after a wicket
    CGameSettings::m_overData = std::exchange(*m_CurrentOverData, {});
    if (m_UpdatePreviousOverContentHUD) m_UpdatePreviousOverContentHUD(CGameSettings::m_overData);
}
