// Resuming interrupted matches and set-ups.
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "match/CCheckPointData.h"
#include "match/CGameModuleHandler.h"
#include "match/FollowOn.h"
#include "match/LegBeforeReview.h"
#include "menus/UnfinishedMatches.h"
#include "modes/SuperOverManager.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchScoreManager.h"

namespace S = CGameSettings;

void CGameFSM::ResumeSavedMatch(std::shared_ptr<CMatchData> saved) {
    if (LegBeforeReview::ResumeReview(saved, [this, saved] { ResumeSavedMatch(saved); })) return;
    if (FollowOn::ResumeDecision(saved, [this, saved] { ResumeSavedMatch(saved); })) return;
    MatchScoreManager->ResumeMatch(std::move(saved));
    S::ResumeMatch = true;
    TransitionTo(StateEvents::FIRST_INNING_ENTRY_STATE);
}
void CGameFSM::OnResumeMatchClick() { UnfinishedMatches::GoOn(UnfinishedMatches::FindMatchOfCurrentMode()); }
void CGameFSM::ResumeMatch_QPLTournament() {
    if (!ModuleHandler()->m_Tournamentmatchdata) return DebugUtils::Error("There is no tournament match to go on with");
    ResumeSavedMatch(ModuleHandler()->m_Tournamentmatchdata);
}
void CGameFSM::ResumeCheckPoint(const CCheckPointData& checkPoint) {
    DebugUtils::Log("Resumed to CheckPoint- " + NameOf(checkPoint.m_CompletedCheckPoint));
    if (checkPoint.m_GameMode == EGameMode::CustomSuperOver) {
        if (const auto series = m_CustomSuperOverManager.As<CustomSuperOverManager>()) series->Resume(checkPoint);
        return;
    }
    switch (checkPoint.m_CompletedCheckPoint) {
    case S::ECheckPoints::TEAM_SELECTION_COMPLETED:
        S::SetCheckPointDataWithGameSettings(checkPoint);
        return ChangeToStadiumSelectionState();
    case S::ECheckPoints::FIXTURE_PAGE_CONTINUE_CLICKED:
    case S::ECheckPoints::STADIUM_SELECTION_COMPLETED:
        if (checkPoint.m_TournamentMode != S::ETournamentMode::None) { // `OnTournamentPlayButtonClick` applies the set-up
            S::SetUserTeamID(checkPoint.m_UserTeamID);
            S::SetOppoTeamID(checkPoint.m_OppoTeamID);
            SetUserTeamPlayerData();
            SetInitialPlaying11(checkPoint.m_OppoTeamID);
            return OnTournamentPlayButtonClick(checkPoint.m_UserTeamID, checkPoint.m_OppoTeamID, checkPoint.m_TournamentMode,
                                               checkPoint.m_Match_Entry_Fee_GC, checkPoint.m_NumberOfOver,
                                               checkPoint.m_PowerPlayOver);
        }
        S::SetCheckPointDataWithGameSettings(checkPoint);
        MatchScoreManager->InitialiseTeams();
        return TransitionTo(StateEvents::TOSS_STATE);
    default: return;
    }
}
