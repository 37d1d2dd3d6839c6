// The same for tournaments and scripted matches.
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "liveops/LiveChallengeManager.h"
#include "platform/core/Describe.h"

void CGameFSM::OnAcademySeasonButtonClicked() { NOT_BUILT(); }
void CGameFSM::LaunchLiveChallenge() {
    const auto series = FindFirst<LiveChallengeManager>();
    if (!series) return;
    m_CurrentLiveOpsChallengeManager = series;
    series->SetUpSelectedMatch(CGameSettings::LiveChallenge_Match_Id);
}
void CGameFSM::QuickMatchMainMenuPageBowlOutButtonPressed() { NOT_BUILT(); }
void CGameFSM::QuickMatchSuperOverButtonPressed() { NOT_BUILT(); }
