#include "modes/SuperOverAutoPlaySim.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Running.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

namespace S = CGameSettings;
using Ball = CGameSettings_EBallType;
using Wicket = CGameSettings_EWicketType;

namespace {
Ref<CMatchScoreManager> Score() { return CGameFSM::S_FSM->MatchScoreManager; }
} // namespace

SuperOverAutoPlaySim::SuperOverAutoPlaySim(Side batting, Side bowling, int overs)
    : AutoPlaySim(std::move(batting), std::move(bowling), overs) {
    _battingTeam->SortBySquadOrder();
    _bowlingTeam->SortBySquadOrder();
    const auto& players = _battingTeam->m_TeamData;
    for (size_t i = 0; i < 2 && i < players.size(); ++i) {
        const int id = players[i]->m_ModelPlayer->m_iID;
        (i == 0 ? _battingTeam->m_CurrentStrikerId : _battingTeam->m_CurrentNonStrikerId) = id;
        players[i]->m_bStillToBat = false;
        players[i]->m_WicketString = "NOT OUT";
        if (players[i]->m_BattingIndex == CTeamDataVO::IndexNotYetAssigned) _battingTeam->SetBattingIndex(id);
    }
    if (!_bowlingTeam->m_TeamData.empty()) {
        // any bowler, because the first player of the order is a batsman
        const int id = CMatchScoreManager::GetNextRandomBowler(*_bowlingTeam, 0);
        _bowlingTeam->m_CurrentBowlerId = id > 0 ? id : _bowlingTeam->m_TeamData.front()->m_ModelPlayer->m_iID;
        if (const auto bowler = _bowlingTeam->GetPlayerByID(_bowlingTeam->m_CurrentBowlerId);
            bowler && bowler->m_BowlingIndex == CTeamDataVO::IndexNotYetAssigned)
            _bowlingTeam->SetBowlingIndex(_bowlingTeam->m_CurrentBowlerId);
    }
    _bowlerIdAtTheStartOfSimulation = _bowlingTeam->m_CurrentBowlerId;
}

bool SuperOverAutoPlaySim::IsInningEnd() const {
    return _bowlingTeam->m_BallsBowled >= S::MaxBallToLoopAGame || _battingTeam->m_TotalWickets >= S::m_MaxWickets ||
           (S::ECurrentInning == S::EMatchInnings::SecondInning && _battingTeam->m_TotalScore > _bowlingTeam->m_TotalScore);
}
Wicket SuperOverAutoPlaySim::GetWicketType(Ball ball, bool isLast) {
    const Wicket wicket = AutoPlaySim::GetWicketType(ball, isLast);
    const auto& players = _bowlingTeam->m_TeamData;
    if (wicket != Wicket::STUMPING || players.empty()) return wicket;
    S::CurrentFielderId = players[static_cast<size_t>(CUtilities::RandomIndex(players.size()))]->m_ModelPlayer->m_iID;
    return Wicket::RUNOUT;
}
void SuperOverAutoPlaySim::SimulateAutoPlayBallByBall(const std::function<void()>&, const std::function<void()>&, bool isLast) {
    if (!IsInningEnd()) SimulateAutoPlay(1, isLast);
}
void SuperOverAutoPlaySim::SimulateAutoPlay(int deliveries, bool isLast) {
    for (; deliveries > 0; --deliveries) {
        const auto ball = GetBallData(isLast);
        const bool isRunOut = ball->m_Wicket == Wicket::RUNOUT, isOther = isRunOut && CUtilities::RandomIndex(10) % 2 != 0;
        const bool isStrikerOut = isRunOut ? !isOther : IsBowlersWicket(ball->m_Wicket);
        S::m_bBallHit = ball->m_BallType != Ball::WIDE_BALL;
        Score()->SetDataForBallSuperOver(*ball, *_battingTeam, *_bowlingTeam, true, isStrikerOut, isOther);
        if (_updateScoreCardCallback) _updateScoreCardCallback();
        if (IsInningEnd()) return;

        if (isStrikerOut || isOther) SendNextBatsmanIn(isStrikerOut);
        Line striker = _battingTeam->GetPlayerByID(_battingTeam->m_CurrentStrikerId);
        Line nonStriker = _battingTeam->GetPlayerByID(_battingTeam->m_CurrentNonStrikerId);
        if (!isStrikerOut && !isOther && ball->m_RunsScored % 2 != 0) SwapBatsmen(striker, nonStriker);
        if (ball->m_BallType != Ball::NORMAL_BALL || _bowlingTeam->m_BallsBowled % S::m_ballsPerOver != 0) continue;
        StartNextOver();
        SwapBatsmen(striker, nonStriker);
    }
}
void SuperOverAutoPlaySim::StartNextOver() {
    const auto score = Score();
    score->ResetThisOverData(false);
    score->m_CurrentOverData->clear();
    score->m_BallDataVO->clear();
    const int id = CMatchScoreManager::GetNextRandomBowler(*_bowlingTeam, _bowlingTeam->m_CurrentBowlerId);
    const auto next = _bowlingTeam->GetPlayerByID(id);
    if (!next) return;
    _bowlingTeam->m_CurrentBowlerId = id;
    if (next->m_BowlingIndex == CTeamDataVO::IndexNotYetAssigned) _bowlingTeam->SetBowlingIndex(id);
}
void SuperOverAutoPlaySim::SimulationComplete() {
    S::ContinueAfterAutoPlay = false;
    Score()->m_autoplay_Used = true;
    CGameModuleHandler::Instance()->CopyScoreToMatchData();
}
