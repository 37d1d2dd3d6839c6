// A match of the daily world cup: its start, and what its result means for the leaderboards.
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "flow/CGameFSM.h"
#include "flow/MatchSetUp.h"
#include "foundation/CDebugSettings.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "modes/LiveOpsChallengeManager.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchScoreManager.h"
#include "tournaments/LeaderboardHandler.h"
#include "tournaments/SO_WorldCup23Data.h"

namespace S = CGameSettings;

void CGameFSM::StartWorldCup2023Match(int team1, int team2, EGameMode mode, int overs, int powerPlayOvers) {
    S::m_LastConfirmedEntryFeeForTournament = 0;
    S::SetUserTeamID(team1);
    S::SetOppoTeamID(team2);
    MatchSetUp match;
    match.UserTeamId = team1;
    match.OpponentTeamId = team2;
    match.Overs = {static_cast<int16_t>(overs), static_cast<int16_t>(powerPlayOvers)};
    match.Mode = mode;
    match.Apply();
    // saved, because the match may be interrupted and resumed later
    Preferences::Set("WorldCupMatch", currentMatchData ? currentMatchData->LeaderboardId : "");
    MatchScoreManager->InitialiseTeamsForTournament();
    ModuleHandler()->showInterstitialAdForIronSource("CWC_2023_MatchStart");
    TransitionTo(StateEvents::TOSS_STATE);
    if (CDebugSettings::IsOn(&CDebugSettings::changeTournamentover))
        S::MaxBallToLoopAGame = CDebugSettings::Instance->TournamentBalls;
}

void CGameFSM::UpdateWorldCupDailyLeaderboard(float runRate, std::function<void()> done) {
    DebugUtils::Log("Refreshing the today date now!!!");
    const auto update = [self = Ref(this), runRate, done] {
        DebugUtils::Log("Today is " + self->GetTodayDateInIST().Format("dd-MM-yyyy HH:mm:ss"));
        if (self->leaderboardHandler) return self->leaderboardHandler->UpdateLeaderboard(runRate, done);
        done();
    };
    RefreshTodayDate(update, update); // without the server the device's own date must do: the victory is sent later
}
