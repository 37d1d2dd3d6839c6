#include "flow/MatchSetUp.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "foundation/ModeInfo.h"
#include "presentation/StadiumEnums.h"
#include "scoring/CMatchScoreManager.h"

namespace S = CGameSettings;

// At least one ball, because debug settings can contain any number.
static int16_t AtLeastOne(int16_t balls) { return std::max<int16_t>(1, balls); }
void MatchSetUp::SetBallsPerOver() {
    const bool isCustom = CDebugSettings::IsOn(&CDebugSettings::m_EnableCustomBallsInOver);
    S::m_ballsPerOver = isCustom ? AtLeastOne(CDebugSettings::Instance->m_NumberOfBallsInOver) : int16_t{6};
}
int16_t MatchSetUp::BallsPerInnings(int16_t overs) {
    SetBallsPerOver();
    if (CDebugSettings::IsOn(&CDebugSettings::m_bOneBallOver)) return AtLeastOne(CDebugSettings::Instance->m_iNumberOfBall);
    return static_cast<int16_t>(overs * S::m_ballsPerOver);
}
void MatchSetUp::SetDefaultPitchAndTime() {
    S::PitchType = PitchType::Hard;
    S::m_SelectedDayMode = DayMode::Afternoon;
}
bool MatchSetUp::LoadTeams(CGameFSM_EGameMode mode, const std::string& tournament, const std::string& season) {
    if (!DataManager::Instance()->LoadTeamDataAndPlayerDataForGameModeService(mode, tournament, season)) return false;
    CGameFSM::S_FSM->SetAllPlayerAndTeamData();
    return true;
}
void MatchSetUp::ApplyAllExceptOvers() const {
    const auto game = CGameFSM::S_FSM;
    if (Mode) SetCurrentMode(*Mode);
    game->SetUserTeamID(UserTeamId);
    game->SetOppositionTeamID(OpponentTeamId);
    S::CurrentStadiumID = Stadium;
}
void MatchSetUp::Apply() const {
    ApplyAllExceptOvers();
    S::MaxBallToLoopAGame = BallsPerInnings(Overs.m_NumberOfOver);
    S::PowerPlayOvers = Overs.m_PowerPlayOver;
}
void MatchSetUp::StartMatch(std::optional<CGameState_StateEvents> screen) const {
    Apply();
    const auto game = CGameFSM::S_FSM;
    game->SetUserTeamPlayerData();
    game->MatchScoreManager->InitialiseTeams();
    if (screen) game->TransitionTo(*screen);
}
