#include "flow/MatchSetUp.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "presentation/StadiumEnums.h"
#include "scoring/CMatchScoreManager.h"

namespace S = CGameSettings;

int16_t MatchSetUpTest::BallsPerInnings(int16_t overs) {
    // at least one ball, because debug settings can contain any number
    const auto some = [](int16_t balls) { return std::max<int16_t>(1, balls); };
    S::m_ballsPerOver = 6; // debug settings may have changed it for the last match
    if (CDebugSettings::IsOn(&CDebugSettings::m_bOneBallOver)) return some(CDebugSettings::Instance->m_iNumberOfBall);
    if (CDebugSettings::IsOn(&CDebugSettings::m_EnableCustomBallsInOver))
        S::m_ballsPerOver = some(CDebugSettings::Instance->m_NumberOfBallsInOver);
    return static_cast<int16_t>(overs * S::m_ballsPerOver);
}
void MatchSetUpTest::SetDefaultPitchAndTime() {
    Pitch = PitchType::Hard;
    Day = DayMode::Afternoon;
}
void MatchSetUpTest::ApplyAllExceptOvers() const {
    const auto game = CGameFSM::S_FSM;
    if (Mode) game->CurrentGameMode = *Mode;
    if (TeamIdMode) S::m_CurrentTeamIdMode = *TeamIdMode;
    if (Scene) S::m_SelectedStadiumScene = *Scene;
    if (Pitch) S::PitchType = *Pitch;
    if (Day) S::m_SelectedDayMode = *Day;
    game->SetUserTeamID(UserTeamId);
    game->SetOppositionTeamID(OpponentTeamId);
    S::CurrentStadiumID = Stadium;
}
void MatchSetUpTest::Apply() const {
    ApplyAllExceptOvers();
    S::MaxBallToLoopAGame = BallsPerInnings(Overs.m_NumberOfOver);
    S::PowerPlayOvers = Overs.m_PowerPlayOver;
}
void MatchSetUpTest::StartMatch(std::optional<CGameState_StateEvents> screen) const {
    Apply();
    const auto game = CGameFSM::S_FSM;
    game->SetUserTeamPlayerData();
    S::ResumeMatch = false;
    game->MatchScoreManager->InitialiseTeams();
    if (screen) game->TransitionTo(*screen);
}
