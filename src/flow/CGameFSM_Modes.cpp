// The menu's buttons for the academy, for live challenges and for obsolete pages.
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/GameModes.h"
#include "liveops/LiveChallengeManager.h"
#include "liveops/ZRTAcademyManager.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchData.h"

void CGameFSM::OnAcademySeasonButtonClicked() {
    CurrentGameMode = EGameMode::ZRTAcademy;
    const auto academy = FindFirstInScenes<ZRTAcademyManager>();
    m_CurrentLiveOpsChallengeManager = academy;
    const std::string file = CGameSettings::GetMatchFileName();
    const auto saved = LoadUnfinishedMatch(file);
    if (!academy || !saved) return ChangeStateToZRTAcademySelection();
    // the academy no longer offers the saved match, because its season has changed
    if (!academy->FindMatch(saved->m_CurrentLiveOpsMatchID)) {
        SerializedSave::DeleteFile(file);
        return ChangeStateToZRTAcademySelection();
    }
    academy->PrepareMatchResume(saved->m_CurrentLiveOpsMatchID);
    ModuleHandler()->m_matchdata = saved;
    TransitionTo(StateEvents::MATCH_RESUME_STATE);
}
void CGameFSM::LaunchLiveChallenge() {
    const auto series = FindFirstInScenes<LiveChallengeManager>();
    if (!series) return;
    m_CurrentLiveOpsChallengeManager = series;
    series->SetUpSelectedMatch(CGameSettings::LiveChallenge_Match_Id);
}

void CGameFSM::StartPreparedMatch() { TransitionTo(StateEvents::GAMEPLAY_STATE); }
