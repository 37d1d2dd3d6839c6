// Reports the start of a match to analytics.
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CQBTeamManagement.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "match/InningEntryStates.h"
#include "match/Overs.h"
#include "platform/core/Describe.h"
#include "services/AnalyticsController.h"
#include "services/AnalyticsParameters.h"
#include "tournaments/Tournaments.h"

namespace S = CGameSettings;
using P = AnalyticsParameters;
using Mode = CGameFSM_EGameMode;

namespace {
std::string UserRole() { return S::IsPlayerBatting ? "bat" : "bowl"; }
std::string InningsNumber() { return std::to_string(static_cast<int>(S::ECurrentInning) + 1); }
std::string Lowercase(const std::string& text) { return CUtilities::ToLower(text); }
void RestartMatchDurationTimer() {
    CGameFSM::S_FSM->m_gameDuration = 0;
    CGameFSM::S_FSM->m_startGameDuration = true;
}

AnalyticsEventParameters MatchStartAnalyticsValues() {
    const auto sides = CQBTeamManagement::TeamNamesInMatch();
    return {
        {P::Param_Player_Team, Lowercase(sides.User)},
        {P::Param_Opponent_Team, Lowercase(sides.Opponent)},
        {P::Param_Selected_Overs, std::to_string(Overs::PerInnings())},
        {P::Param_Role, UserRole()},
        {P::Param_Stadium, Lowercase(S::m_SelectedStadiumLocation)},
        {P::Param_Daytime, Lowercase(NameOf(S::m_SelectedDayMode))},
        {P::Param_Pitch_Type, Lowercase(NameOf(S::PitchType))},
        {P::Param_Entry_Fee_Gc, std::to_string(S::m_Match_Entry_Fee_GC)},
        {P::Param_Entry_Fee_Pc, std::to_string(S::m_Match_Entry_Fee_PC)},
        {P::Param_Balance_Gc, std::to_string(S::GetUserCurrency())},
        {P::Param_Balance_Pc, std::to_string(S::GetUserPremiumCurrency())},
        {P::Param_Commentary, Lowercase(NameOf(S::GetSelectedCommentryLanguage()) + "_" + NameOf(S::GetSelectedCommentator()))},
        {P::Param_Innings, InningsNumber()},
    };
}
} // namespace

void CFirstOrThirdInningEntryState::ReportGameStartToAnalytics() {
    const auto sides = CQBTeamManagement::TeamNamesInMatch();
    AnalyticsController::LogEvents("game_start", {{"game_mode", NameOf(CGameFSM::S_FSM->CurrentGameMode)},
                                                  {"tournament_type", NameOf(S::m_CurrentTournamentMode)},
                                                  {"player_team", sides.User},
                                                  {"opponent_team", sides.Opponent},
                                                  {"selected_overs", int64_t(Overs::PerInnings())},
                                                  {"outfield_type", NameOf(S::OutfieldType)},
                                                  {"pitch_type", NameOf(S::PitchType)}});
}
void CFirstOrThirdInningEntryState::SendModeStartAnalytics() {
    const ModeInfo& mode = CurrentMode();
    const bool isFirstInnings = TransitionEvent() == StateEvents::FIRST_INNING_ENTRY_STATE;
    if (!mode.AddMatchToReport && !mode.ReportInOwnWay) return;
    if (!mode.IsSuperOver) RestartMatchDurationTimer();
    if (mode.ReportInOwnWay) return mode.ReportInOwnWay(isFirstInnings ? MatchReport::Start : MatchReport::StartOfThirdInnings);
    const bool isTournament = mode.Mode == Mode::QPLTournament;
    AnalyticsEventParameters values = MatchStartAnalyticsValues();
    if (!isTournament) {
        values.Add(P::Param_Batting_Control, Lowercase(NameOf(S::BattingControlType)));
        values.Add(P::Param_Bowling_Control, Lowercase(NameOf(S::BowlingControlType)));
    }
    mode.AddMatchToReport(values); // in an online match each of the two devices reports the start
    if (isTournament && Tournaments::IsClubCup() && isFirstInnings) values.Add(P::Param_Entry_Fee_Ad, std::string("1"));
    if (mode.Mode == Mode::QuickMatch) {
        values.Add(P::Param_stadium_selection_fee_gc, S::m_StadiumSelectionFeeGC);
        values.Add(P::Param_stadium_selection_fee_pc, S::m_StadiumSelectionFeePC);
        values.Add(P::Param_stadium_selection_fee_INR, S::m_StadiumSelectionFeeRM);
    }
    AnalyticsController::LogEvents(mode.EventPrefix + (isTournament ? "match_start" : "start"), values);
}
