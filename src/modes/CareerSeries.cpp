#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "modes/CCareerModeManager.h"
#include "modes/CareerSeries.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

bool CareerSeries::Begin(const std::string& match) {
    const auto list = Load<std::string>(MatchList);
    if (!list) return false;
    InitializeMatchData(*list, MatchList);
    CGameSettings::ResumeMatch = false;
    SetUpSelectedMatch(match);
    return CGameSettings::ResumeMatch;
}
void CareerSeries::OnChallengeComplete() {
    CCareerModeManager::Instance->OnMatchEnd(CWorldTourTeam_EMatchStatus::WIN);
    LeadTo(CInGameState_StateEvents::CareerModeResultState);
}
void CareerSeries::OnChallengeFail() {
    CCareerModeManager::Instance->OnMatchEnd(m_MatchStatus);
    LeadTo(CInGameState_StateEvents::CareerModeResultState);
}

DESCRIBE(CareerSeries)
