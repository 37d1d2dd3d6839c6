// Resuming interrupted matches and set-ups.
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "match/CCheckPointData.h"
#include "match/CGameModuleHandler.h"
#include "match/FollowOn.h"
#include "match/LegBeforeReview.h"
#include "modes/SuperOverManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "tournaments/OnlyBatting.h"

namespace S = CGameSettings;

void CGameFSM::ResumeSavedMatch(std::shared_ptr<CMatchData> saved) {
    if (LegBeforeReview::ResumeReview(saved, [this, saved] { ResumeSavedMatch(saved); })) return;
    if (FollowOn::ResumeDecision(saved, [this, saved] { ResumeSavedMatch(saved); })) return;
    MatchScoreManager->ResumeMatch(std::move(saved));
    S::ResumeMatch = true;
    TransitionTo(StateEvents::FIRST_INNING_ENTRY_STATE);
}
void CGameFSM::OnResumeMatchClick() {
    m_startGameDuration = true;
    m_gameDuration = Preferences::Get("QuickMatchDuration", 0.0f);
    auto& saved = ModuleHandler()->m_matchdata;
    if (CurrentGameMode != EGameMode::ZRTAcademy)
        SerializedSave::Load(S::GetMatchFileName(), saved, true); // the academy has already loaded its own match
    // `Load` has already told the user about a damaged file
    if (!saved || !saved->m_UserMatchData || !saved->m_OpponentMatchData) {
        if (CurrentGameMode == EGameMode::QuickMatch) return ShowTeamSelectionPage();
        return ChangeStateToMainMenu();
    }
    if (CurrentGameMode == EGameMode::FlashbackSuperOver) {
        const int user = Preferences::Get("FlashbackSuperOverUserTeamID", 0);
        const int side = saved->m_UserMatchData->m_TeamId;
        if (user != 0 && user != side && Preferences::Get("FlashbackSuperOverOppoTeamID", 0) == side)
            std::swap(saved->m_UserMatchData, saved->m_OpponentMatchData);
    }
    if (CurrentGameMode == EGameMode::OnlyBatting) OnlyBatting::RestoreLevelAndTarget(*saved);
    ResumeSavedMatch(saved);
}
void CGameFSM::ResumeMatch_QPLTournament() {
    if (!ModuleHandler()->m_Tournamentmatchdata) return DebugUtils::Error("There is no tournament match to go on with");
    ResumeSavedMatch(ModuleHandler()->m_Tournamentmatchdata);
    CurrentGameMode = EGameMode::QPLTournament;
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
