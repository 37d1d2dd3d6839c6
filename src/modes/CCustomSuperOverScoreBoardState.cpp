#include "modes/CCustomSuperOverScoreBoardState.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/CNewIngameEventPopups.h"
#include "modes/SuperOverAutoPlaySim.h"
#include "modes/SuperOverManager.h"
#include "modes/SuperOverPages.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/ScoringEnums.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;

namespace {
constexpr int OversOfTheTie = 20, AllOut = 10;
Ref<CMatchScoreManager> Score() { return CGameFSM::S_FSM->MatchScoreManager; }
void Add(int16_t& figure, int more) { figure = static_cast<int16_t>(figure + more); }
// Those who have batted, from the last one up, get an equal share of what is missing until it is used up.
void Share(const CMatchDataVO& side, int missing, int16_t CTeamDataVO::*figure) {
    const int share = missing / 2;
    int left = missing;
    for (auto player = side.m_TeamData.rbegin(); player != side.m_TeamData.rend(); ++player) {
        if ((*player)->m_bStillToBat) continue;
        if (left < 1) return;
        Add((**player).*figure, share);
        left -= share;
    }
}
} // namespace

void CCustomSuperOverScoreBoardState::Initialize() { m_stateEvent = StateEvents::CUSTOM_SUPER_OVER_SCORECARD_STATE; }
void CCustomSuperOverScoreBoardState::OnEnter() {
    CGameState::OnEnter();
    const auto pages = VQ_UIManager::Instance();
    if (!_scoreCardPage) _scoreCardPage = pages->GetPage<SuperOverScorecardPage>(Page::SUPER_OVER_SCORECARD_PAGE);
    Run(PlayTheMatch());
}
Routine CCustomSuperOverScoreBoardState::PlayTheMatch() {
    co_await Until([] {
        return Score()->m_UserMatchData->m_TeamData.size() >= 11 && Score()->m_OpponentMatchData->m_TeamData.size() >= 11;
    });
    if (!CGameFSM::S_FSM->IsCurrentState(m_stateEvent)) co_return;
    S::m_MaxWickets = AllOut; // until the super over begins
    SimulateAutoPlayForUser(EAutoPlayType::Inning, GetTotalNumOfOvers());
    SimulateAutoPlayForOpponent(EAutoPlayType::Inning, GetTotalNumOfOvers());
    BalanceScore();
    const auto pages = VQ_UIManager::Instance();
    pages->HideAllpages();
    pages->ShowPage(Page::SUPER_OVER_SCORECARD_PAGE);
    if (const auto series = CGameFSM::S_FSM->m_CustomSuperOverManager.As<CustomSuperOverManager>())
        series->StartMatchWithoutToss();
}
void CCustomSuperOverScoreBoardState::OnExit() {
    CGameState::OnExit();
    VQ_UIManager::Instance()->HidePage(Page::SUPER_OVER_SCORECARD_PAGE);
}
int16_t CCustomSuperOverScoreBoardState::GetTotalNumOfOvers() {
    S::MaxBallToLoopAGame = static_cast<int16_t>(S::m_ballsPerOver * OversOfTheTie);
    return static_cast<int16_t>(S::m_ballsPerOver > 0 ? S::MaxBallToLoopAGame / S::m_ballsPerOver : 0);
}
void CCustomSuperOverScoreBoardState::SimulateAutoPlayForUser(EAutoPlayType type, int overs) {
    S::AutoPlayType = type;
    _autoPlaySim = std::make_shared<SuperOverAutoPlaySim>(Score()->m_UserMatchData, Score()->m_OpponentMatchData, overs);
    SimulateAutoPlayCoroutine();
}
void CCustomSuperOverScoreBoardState::SimulateAutoPlayForOpponent(EAutoPlayType type, int overs) {
    S::AutoPlayType = type;
    _autoPlaySim = std::make_shared<SuperOverAutoPlaySim>(Score()->m_OpponentMatchData, Score()->m_UserMatchData, overs);
    SimulateAutoPlayCoroutine();
}
void CCustomSuperOverScoreBoardState::SimulateAutoPlayCoroutine() {
    auto& sim = *_autoPlaySim;
    const auto& bowling = *sim.BowlingTeam();
    const int start = bowling.m_BallsBowled;
    int planned = sim.GetNoOfBallsToSimulate(S::AutoPlayType);
    while (bowling.m_BallsBowled < start + planned) {
        sim.SimulateAutoPlayBallByBall({}, {}, bowling.m_BallsBowled + 1 == start + planned);
        if (sim.IsInningEnd()) planned = 0;
    }
    if (S::ECurrentInning != S::EMatchInnings::SecondInning && sim.IsInningEnd()) return sim.SimulationComplete();
    const auto pages = VQ_UIManager::Instance();
    const auto popup = pages->GetPage<CNewIngameEventPopups>(Page::INGAME_EVENT_POPUPS_PAGE);
    if (!popup) return sim.SimulationComplete();
    using Kind = CNewIngameEventPopups_eInGamePopUp;
    popup->InitializeEventPopUp(
        Kind::SceneTransition,
        [](Kind) {
            CGameFSM::S_FSM->PauseGame = false;
            Time::SetScale(1);
            VQ_UIManager::Instance()->HidePage(Page::PAUSE_PAGE);
        },
        [sim = _autoPlaySim](Kind) {
            VQ_UIManager::Instance()->HidePage(Page::INGAME_EVENT_POPUPS_PAGE);
            sim->SimulationComplete();
        });
    pages->ShowPage(Page::INGAME_EVENT_POPUPS_PAGE);
}

void CCustomSuperOverScoreBoardState::BalanceScore() {
    auto &user = *Score()->m_UserMatchData, &opponent = *Score()->m_OpponentMatchData;
    if (user.m_TotalScore < opponent.m_TotalScore)
        ReviseTotalScore(user, opponent);
    else if (opponent.m_TotalScore < user.m_TotalScore)
        ReviseTotalScore(opponent, user);
    if (user.m_BallsBowled < opponent.m_BallsBowled)
        ReviseTotalBalls(user, opponent);
    else if (opponent.m_BallsBowled < user.m_BallsBowled)
        ReviseTotalBalls(opponent, user);
}
void CCustomSuperOverScoreBoardState::ReviseTotalScore(CMatchDataVO& low, const CMatchDataVO& high) {
    const int missing = high.m_TotalScore - low.m_TotalScore;
    Share(low, missing, &CTeamDataVO::m_RunsScored);
    Add(low.m_TotalScore, missing);
}
void CCustomSuperOverScoreBoardState::ReviseTotalBalls(CMatchDataVO& low, CMatchDataVO& high) {
    const int missing = high.m_BallsBowled - low.m_BallsBowled;
    Share(high, missing, &CTeamDataVO::m_BallsFaced); // who faced the others
    Add(low.m_BallsBowled, missing);
}

DESCRIBE(CCustomSuperOverScoreBoardState)
