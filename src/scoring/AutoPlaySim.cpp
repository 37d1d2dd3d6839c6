#include "scoring/AutoPlaySim.h"
#include "batting/CBatsman.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "scoring/AutoplayConfigs.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/ScoringEnums.h"

namespace S = CGameSettings;
using Ball = CGameSettings_EBallType;
using Wicket = CGameSettings_EWicketType;

Listeners<const CBallDataVO&> AutoPlaySim::BallSimulatedEvent;

namespace {
Ref<CMatchScoreManager> MatchScoreManager() { return CGameFSM::S_FSM->MatchScoreManager; }
bool IsTestMatch() { return CurrentMode().IsTestMatch; }
int16_t ToInt16(auto value) { return static_cast<int16_t>(value); }
bool IsNotOut(Wicket wicket) { return wicket == Wicket::NOT_OUT || wicket == Wicket::UMPIRE_NOT_OUT; }
} // namespace

AutoPlaySim::AutoPlaySim(Side batting, Side bowling, int overs)
    : _battingTeam(std::move(batting)), _bowlingTeam(std::move(bowling)),
      _bowlerIdAtTheStartOfSimulation(_bowlingTeam->m_CurrentBowlerId) {
    if (IsTestMatch())
        SetProbabilityConfig_TestMatch();
    else
        SetProbabilityConfig(overs);
}

template <class Config> void AutoPlaySim::SetProbabilities(const Config* config) {
    if (config) return config->Parse(BallTypeProbabilty, WicketTypeProbabilty, RunProbabilty);
    RunProbabilty = {{0, 100}, {1, 20}, {2, 20}, {4, 10}, {6, 5}, {3, 1}};
    WicketTypeProbabilty = {{ToInt16(Wicket::NOT_OUT), 1000}, {ToInt16(Wicket::CATCH), 40},  {ToInt16(Wicket::BOWLED), 20},
                            {ToInt16(Wicket::LBW), 20},       {ToInt16(Wicket::RUNOUT), 10}, {ToInt16(Wicket::STUMPING), 5},
                            {ToInt16(Wicket::HIT_WICKET), 1}};
    BallTypeProbabilty = {{ToInt16(Ball::NORMAL_BALL), 95}, {ToInt16(Ball::WIDE_BALL), 4}, {ToInt16(Ball::NO_BALL), 1}};
}
void AutoPlaySim::SetProbabilityConfig(int overs) {
    const auto data = DataManager::Instance();
    SetProbabilities(data ? data->GetAutoplayProbabilityConfig(overs) : nullptr);
}
void AutoPlaySim::SetProbabilityConfig_TestMatch() {
    const auto data = DataManager::Instance();
    const auto striker = _battingTeam->GetPlayerByID(_battingTeam->m_CurrentStrikerId);
    const int rating = striker ? striker->m_ModelPlayer->m_PlayerAttributes.m_Batting.GetOverAllBatting() : 50;
    SetProbabilities(data ? data->GetAutoplayProbabilityConfig_TestMatch(rating) : nullptr);
    // The table of probabilities is made for days of 90 overs. On shorter days wickets fall faster, and fewer balls bring no run,
    // so that four innings still fit into five days.
    const double hurry = std::max(1.0, 90.0 * S::m_ballsPerOver / std::max<int>(S::MaxBallToLoopAGame, S::m_ballsPerOver));
    for (auto& [wicket, weight] : WicketTypeProbabilty)
        // 1.3 and 0.82 give as many wickets as in played matches
        if (!IsNotOut(static_cast<Wicket>(wicket))) weight *= 1.3 * std::pow(hurry, 0.82);
    for (auto& [runs, weight] : RunProbabilty)
        if (runs == 0) weight /= hurry;
}

Ball AutoPlaySim::GetBallType() { return static_cast<Ball>(CUtilities::ProbabilityGenerator(BallTypeProbabilty)); }
Wicket AutoPlaySim::GetWicketType(Ball ball, bool isLast) {
    const bool isSafe = ball != Ball::NORMAL_BALL || isLast;
    auto wicket = isSafe ? Wicket::NOT_OUT : static_cast<Wicket>(CUtilities::ProbabilityGenerator(WicketTypeProbabilty));
    if (S::m_bIsFreeHit && IsBowlersWicket(wicket)) wicket = Wicket::NOT_OUT;
    const auto& players = _bowlingTeam->m_TeamData;
    if (IsNotOut(wicket))
        S::CurrentFielderId = -1;
    else if ((wicket == Wicket::CATCH || wicket == Wicket::RUNOUT) && !players.empty())
        S::CurrentFielderId = players[static_cast<size_t>(CUtilities::RandomIndex(players.size()))]->m_ModelPlayer->m_iID;
    return wicket;
}
int16_t AutoPlaySim::GetRunScored(Ball ball, Wicket wicket, CBallDataVO::eBallBoundryType& boundary) {
    boundary = {};
    if (wicket == Wicket::RUNOUT) return ToInt16(CUtilities::RandomIndex(3));
    return IsNotOut(wicket) && ball != Ball::WIDE_BALL ? CUtilities::ProbabilityGenerator(RunProbabilty) : int16_t(0);
}
std::shared_ptr<CBallDataVO> AutoPlaySim::GetBallData(bool isLast) {
    auto& score = *MatchScoreManager();
    if (!score.m_BallDataVO) score.m_BallDataVO = std::make_shared<std::vector<std::shared_ptr<CBallDataVO>>>();
    auto& balls = *score.m_BallDataVO;
    const auto ball = std::make_shared<CBallDataVO>();
    ball->m_BallId = balls.empty() ? int16_t(0) : ToInt16(balls.back()->m_BallId + 1);
    ball->m_TeamId = _bowlingTeam->m_TeamId;
    ball->m_BowlerId = _bowlingTeam->m_CurrentBowlerId;
    ball->m_BatsmanId = _battingTeam->m_CurrentStrikerId;
    ball->m_BallType = GetBallType();
    ball->m_Wicket = GetWicketType(ball->m_BallType, isLast);
    ball->m_RunsScored = GetRunScored(ball->m_BallType, ball->m_Wicket, ball->m_CurrentBallBoundryType);
    if (ball->m_BallType != Ball::WIDE_BALL) S::m_bIsFreeHit = ball->m_BallType == Ball::NO_BALL && HasFreeHits(); // the next one
    ball->m_eMatchInnings = S::ECurrentInning;
    // Without a strength its runs would count as byes in the summary of the over.
    if (ball->m_BallType != Ball::WIDE_BALL) ball->m_ShotStrength = 1;
    score.SetLastOversData(*ball);
    balls.push_back(ball);
    score.SetPartnershipData(_battingTeam->m_CurrentStrikerId, _battingTeam->m_CurrentNonStrikerId, *ball);
    return ball;
}
void AutoPlaySim::BookBall(const CBallDataVO& ball, bool isStrikerOut, bool isNonStrikerOut) {
    const auto hub = CGameModuleHandler::Instance();
    if (const auto striker = hub->GetStriker()) striker->m_IsBatsmanOut = isStrikerOut;
    if (const auto nonStriker = hub->GetNonStriker()) nonStriker->m_IsBatsmanOut = isNonStrikerOut;
    S::m_bBallHit = ball.m_BallType != Ball::WIDE_BALL;
    S::m_bBoundaryHit = ball.m_RunsScored >= 4; // makes the scorecard count fours and sixes
    MatchScoreManager()->SetDataForBall(ball, *_battingTeam, *_bowlingTeam, true, 0, 0, 0);
    S::m_bBoundaryHit = false;
    if (ball.m_BallType == Ball::NORMAL_BALL) ++_bowlingTeam->m_BallsSimulated;
    if (IsTestMatch() && ball.m_BallType == Ball::NORMAL_BALL) ++S::t_DayBallsPlayedCount_TestMatch;
}

Task<> AutoPlaySim::SimulateAutoPlayBallByBall(std::function<void()> scorecard, std::function<void()> ball, bool isLast) {
    const auto self = shared_from_this();
    if (IsInningEnd() || IsDayEnd()) co_return;
    _updateScoreCardCallback = std::move(scorecard);
    co_await SimulateAutoPlay(1, isLast);
    if (!S::IsPlayerBatting) CGameModuleHandler::Instance()->FieldingModuleHandler()->SpreadFieldAfterPowerPlay();
    if (ball) ball();
}
Task<> AutoPlaySim::SimulateAutoPlay(int deliveries, bool isLast) {
    const auto self = shared_from_this();
    for (; deliveries > 0; --deliveries) {
        const auto ball = GetBallData(isLast && deliveries == 1);
        const bool isRunOut = ball->m_Wicket == Wicket::RUNOUT, isOther = isRunOut && CUtilities::RandomIndex(10) % 2 != 0;
        const bool isStrikerOut = isRunOut ? !isOther : IsBowlersWicket(ball->m_Wicket);
        BookBall(*ball, isStrikerOut, isOther);
        if (_updateScoreCardCallback) _updateScoreCardCallback();
        BallSimulatedEvent(*ball);
        if (IsInningEnd()) co_return;

        Line striker = _battingTeam->GetPlayerByID(_battingTeam->m_CurrentStrikerId);
        Line nonStriker = _battingTeam->GetPlayerByID(_battingTeam->m_CurrentNonStrikerId);
        if (isStrikerOut)
            if (const auto next = SendNextBatsmanIn(true)) striker = next;
        if (isOther)
            if (const auto next = SendNextBatsmanIn(false)) nonStriker = next;
        if (IsNotOut(ball->m_Wicket) && ball->m_RunsScored % 2 != 0) SwapBatsmen(striker, nonStriker);

        S::OverComplete = ball->m_BallType == Ball::NORMAL_BALL && _bowlingTeam->m_BallsBowled % S::m_ballsPerOver == 0;
        if (!S::OverComplete) continue;
        co_await StartNextOver();
        SwapBatsmen(striker, nonStriker);
    }
}
AutoPlaySim::Line AutoPlaySim::SendNextBatsmanIn(bool asStriker) {
    const int id = CMatchScoreManager::GetNextNotOutBatsman(*_battingTeam);
    const auto next = _battingTeam->GetPlayerByID(id);
    if (!next) return nullptr;
    (asStriker ? _battingTeam->m_CurrentStrikerId : _battingTeam->m_CurrentNonStrikerId) = id;
    _battingTeam->StartBatting(id);
    if (asStriker && IsTestMatch()) SetProbabilityConfig_TestMatch();
    return next;
}
void AutoPlaySim::SwapBatsmen(Line& striker, Line& nonStriker) {
    if (!striker || !nonStriker) return;
    std::swap(_battingTeam->m_CurrentStrikerId, _battingTeam->m_CurrentNonStrikerId);
    std::swap(striker, nonStriker);
    if (IsTestMatch()) SetProbabilityConfig_TestMatch();
}
Task<> AutoPlaySim::StartNextOver() {
    const auto self = shared_from_this();
    const auto score = MatchScoreManager();
    score->CheckIfMaidenOver();
    score->MoveSymbolsToPreviousOver();
    score->m_BallDataVO->clear();
    if (S::IsPlayerBatting) {
        co_await CGameModuleHandler::Instance()->BowlingModuleHandler()->BowlingAI()->GetAIBowlerSelection(_bowlingTeam);
        co_return;
    }
    // The next morning the user chooses the bowler. `m_CurrentBowlerId` still names the last one, who may not bowl two overs in a
    // row.
    if (IsDayEnd()) co_return;
    const auto next =
        _bowlingTeam->GetPlayerByID(CMatchScoreManager::GetNextRandomBowler(*_bowlingTeam, _bowlingTeam->m_CurrentBowlerId));
    if (!next) co_return;
    _bowlingTeam->m_CurrentBowlerId = next->m_ModelPlayer->m_iID;
    _bowlingTeam->isNextBowlerSelected = true;
    if (next->m_BowlingIndex == CTeamDataVO::IndexNotYetAssigned) _bowlingTeam->SetBowlingIndex(next->m_ModelPlayer->m_iID);
}

bool AutoPlaySim::IsInningEnd() {
    if (_battingTeam->m_TotalWickets >= S::m_MaxWickets) return true;
    if (IsTestMatch()) {
        using enum CGameSettings_EMatchStatus;
        const auto status = static_cast<S::EMatchStatus>(MatchScoreManager()->getTestMatchStatus());
        if (status == InningsChange) _battingTeam->isInningsDeclared = true;
        return _battingTeam->isInningsDeclared || status == WIN || status == LOSE || status == DRAW;
    }
    return _bowlingTeam->m_BallsBowled >= S::MaxBallToLoopAGame ||
           (S::ECurrentInning == S::EMatchInnings::SecondInning && _battingTeam->m_TotalScore > _bowlingTeam->m_TotalScore);
}
bool AutoPlaySim::IsDayEnd() const { return IsTestMatch() && MatchScoreManager()->isDayCompleted(); }
int16_t AutoPlaySim::GetNoOfBallsToSimulate(EAutoPlayType type) const {
    const int left = S::MaxBallToLoopAGame - (IsTestMatch() ? S::t_DayBallsPlayedCount_TestMatch : _bowlingTeam->m_BallsBowled);
    switch (type) {
    case EAutoPlayType::Overs_5: return ToInt16(std::min(left, 5 * S::m_ballsPerOver));
    case EAutoPlayType::Inning:
    case EAutoPlayType::Day: return ToInt16(left);
    }
    return 0;
}

void AutoPlaySim::UpdateAvatars() {
    const auto hub = CGameModuleHandler::Instance();
    const bool isUsers = _battingTeam == MatchScoreManager()->m_UserMatchData;
    const auto become = [&](const Ref<CBatsman>& avatar, int id, bool isStriker) {
        const auto line = _battingTeam->GetPlayerByID(id);
        if (!avatar || !line) return;
        avatar->QBPlayer()->m_iID = id;
        avatar->QBPlayer()->m_strPlayerName = avatar->Object().Name = line->m_ModelPlayer->m_strPlayerName;
        _battingTeam->SetBatsmanData(avatar, isUsers);
        avatar->AssignControllerAndAvatar(isStriker);
    };
    become(hub->GetStriker(), _battingTeam->m_CurrentStrikerId, true);
    become(hub->GetNonStriker(), _battingTeam->m_CurrentNonStrikerId, false);
    if (!IsInningEnd() && _bowlingTeam->m_CurrentBowlerId != _bowlerIdAtTheStartOfSimulation)
        hub->BowlingModuleHandler()->ChangeToNewBowler();
}
void AutoPlaySim::SimulationComplete() {
    const auto hub = CGameModuleHandler::Instance();
    S::ContinueAfterAutoPlay = false;
    MatchScoreManager()->m_autoplay_Used = true;
    hub->CopyScoreToMatchData();
    hub->InitBatsmanDataOnScoreBoard();
    hub->UpdateScore();
    // The simulation has already changed ends, bowler and batsmen. These flags stop the reset from doing it again for the last
    // ball.
    S::OverComplete = false;
    S::Islastballcancelled = true;
    hub->ResetGamePlayBall();
    S::Islastballcancelled = false;
}
