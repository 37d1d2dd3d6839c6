// The menu's buttons for the academy, for live challenges and for obsolete pages.
#include "data/CGameSettings_Match.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/GameModes.h"
#include "liveops/LiveChallengeManager.h"
#include "liveops/ZRTAcademyManager.h"
#include "menus/UnfinishedMatches.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchData.h"

void CGameFSM::OnAcademySeasonButtonClicked() {
    const auto academy = FindFirstInScenes<ZRTAcademyManager>();
    const UnfinishedMatch match = UnfinishedMatches::FindMatchOfCurrentMode();
    // the academy may no longer offer the saved match, because its season has changed
    if (academy && match.SavedMatch && !academy->FindMatch(match.SavedMatch->m_CurrentLiveOpsMatchID))
        SerializedSave::DeleteFile(match.SaveFile);
    if (!UnfinishedMatches::Offer()) ChangeStateToZRTAcademySelection();
}
void CGameFSM::LaunchLiveChallenge() {
    const auto series = FindFirstInScenes<LiveChallengeManager>();
    if (series) series->SetUpSelectedMatch(CGameSettings::LiveChallenge_Match_Id);
}

void CGameFSM::StartPreparedMatch() { TransitionTo(StateEvents::GAMEPLAY_STATE); }
