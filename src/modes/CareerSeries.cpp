/*
 * Runs a scripted career match on top of `LiveOpsChallengeManager`: it loads the match list, keeps
 * the goal on screen between balls and reports the outcome. Starting and resuming both load the
 * list before they look up a match. At the end, the result goes to `CCareerModeManager` first and
 * the phase changes second.
 */
#include "modes/CareerSeries.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "modes/CCareerModeManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "tournaments/TournamentEnums.h"

void CareerSeries::LoadMatchList() {
    if (const auto list = Load<std::string>(MatchListAsset)) InitializeMatchData(*list, MatchListAsset);
}
void CareerSeries::StartMatch(const std::string& match) {
    LoadMatchList();
    SetUpSelectedMatch(match);
}
void CareerSeries::PrepareResume(const std::string& match) {
    LoadMatchList();
    PrepareMatchResume(match);
}
void CareerSeries::OnLoadingComplete() {
    LiveOpsChallengeManager::OnLoadingComplete();
    auto& balls = CGameModuleHandler::Instance()->OnBallResetDone;
    // Drops the earlier subscription, so that a second loading does not show the goal twice per
    // ball.
    balls.Remove(BallResetSubscription);
    // The goal is shown again after every ball, because cut-scenes hide all pages.
    BallResetSubscription = balls.Add(this, [this] { ShowGoal(); });
    ShowGoal();
}
void CareerSeries::ShowGoal() {
    // The subscription can outlast this match, so the goal appears only while this manager is
    // current and the match has not ended.
    if (CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager == this && !CGameSettings::bMatchEnded)
        VQ_UIManager::Instance()->ShowPage(VQ_UIPage_EUIPageId::CAREER_MODE_GOAL_PANEL);
}
void CareerSeries::OnChallengeComplete() {
    // Must come before the phase change, because the result state reads the manager's success flag
    // when it is entered.
    CCareerModeManager::Instance->OnMatchEnd(CWorldTourTeam_EMatchStatus::WIN);
    ChangeMatchPhaseTo(CInGameState_StateEvents::CareerModeResultState);
}
void CareerSeries::OnChallengeFail() {
    CCareerModeManager::Instance->OnMatchEnd(m_MatchStatus);
    ChangeMatchPhaseTo(CInGameState_StateEvents::CareerModeResultState);
}

DESCRIBE(CareerSeries)
