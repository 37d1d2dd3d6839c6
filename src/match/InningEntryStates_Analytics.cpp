// What analytics hears of a match that begins.
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Tournaments.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "match/InningEntryStates.h"
#include "platform/core/Describe.h"
#include "services/AnalyticsController.h"
#include "services/AnalyticsParameters.h"

namespace S = CGameSettings;
using P = AnalyticsParameters;
using Mode = CGameFSM_EGameMode;

void COpeningInningEntryState::ReportStart() {
    const auto game = CGameFSM::S_FSM;
    const bool isTournament = game->CurrentGameMode == Mode::QPLTournament;
    if (game->CurrentGameMode != Mode::QuickMatch && !isTournament) return;
    game->m_gameDuration = 0;
    game->m_startGameDuration = true;
    const auto lower = [](const std::string& text) { return CUtilities::ToLower(text); };
    const auto nameOf = [&](int id) {
        const auto team = game->m_TeamData ? game->m_TeamData->GetTeamByID(id) : nullptr;
        return team ? lower(team->TeamName()) : std::string();
    };
    AnalyticsValues values{
        {P::Param_Player_Team, nameOf(game->UserTeamID())},
        {P::Param_Opponent_Team, nameOf(game->OppositionTeamID())},
        {P::Param_Selected_Overs, std::to_string(S::MaxBallToLoopAGame / 6)},
        {P::Param_Role, std::string(S::IsPlayerBatting ? "bat" : "bowl")},
        {P::Param_Stadium, lower(S::m_SelectedStadiumLocation)},
        {P::Param_Daytime, lower(NameOf(S::m_SelectedDayMode))},
        {P::Param_Pitch_Type, lower(NameOf(S::PitchType))},
        {P::Param_Entry_Fee_Gc, std::to_string(S::m_Match_Entry_Fee_GC)},
        {P::Param_Entry_Fee_Pc, std::to_string(S::m_Match_Entry_Fee_PC)},
        {P::Param_Balance_Gc, std::to_string(S::GetUserCurrency())},
        {P::Param_Balance_Pc, std::to_string(S::GetUserPremiumCurrency())},
        {P::Param_Commentary, lower(NameOf(S::GetSelectedCommentryLanguage()) + "_" + NameOf(S::GetSelectedCommentator()))},
        {P::Param_Innings, std::to_string(static_cast<int>(S::ECurrentInning) + 1)},
    };
    if (isTournament) {
        const bool isRoundRobin = S::m_CurrentTournamentMode == S::ETournamentMode::RoundRobin;
        values.Add(P::Param_Tournament_Stage, isRoundRobin ? game->m_RoundRobinTournamentStage : game->m_GroupTournamentStage);
        values.Add(P::Param_Tournament_Type, std::string(isRoundRobin ? "roundrobin" : "groupfixture"));
        if (!isRoundRobin) {
            const int team = game->UserTeamID();
            values.Add(P::Param_Group, std::string(game->IsGroupATeam(team)   ? "groupA"
                                                   : game->IsGroupBTeam(team) ? "groupB"
                                                                              : "Unknown"));
        }
        if (S::m_CurrentTournamentMode == S::ETournamentMode::VornPremierLeagure &&
            TransitionEvent() == StateEvents::FIRST_INNING_ENTRY_STATE)
            values.Add(P::Param_Entry_Fee_Ad, std::string("1"));
        values.Add(P::Param_Tournament_Id, S::m_CurrentTournamentID);
        values.Add(P::Param_Match_Id, S::Tournament_Match_Id);
        values.Add(P::Param_Sr_No, std::to_string(game->GetGroupTournamentMatchesPlayed() + 1));
        return AnalyticsController::LogEvents("c_tournament_match_start", values);
    }
    values.Add(P::Param_Batting_Control, lower(NameOf(S::BattingControlType)));
    values.Add(P::Param_Bowling_Control, lower(NameOf(S::BowlingControlType)));
    values.Add(P::Param_Match_Id, S::Quick_Match_Id);
    values.Add(P::Param_stadium_selection_fee_gc, S::m_StadiumSelectionFeeGC);
    values.Add(P::Param_stadium_selection_fee_pc, S::m_StadiumSelectionFeePC);
    values.Add(P::Param_stadium_selection_fee_INR, S::m_StadiumSelectionFeeRM);
    AnalyticsController::LogEvents("c_quickmatch_start", values);
}
