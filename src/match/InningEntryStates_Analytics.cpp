// Reports the start of a match to analytics.
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CQBTeamManagement.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "match/InningEntryStates.h"
#include "match/Overs.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchScoreManager.h"
#include "services/AnalyticsController.h"
#include "services/AnalyticsParameters.h"
#include "services/GenericAnalyticsEvents.h"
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

void ReportMatchOfTheDayStart() {
    const auto sides = CQBTeamManagement::TeamNamesInMatch();
    RestartMatchDurationTimer();
    GenericAnalyticsEvents::LiveChallangeEvent("c_zrt_live_challenge_start", S::Match_Of_The_Day_Match_Id,
                                               std::to_string(Overs::PerInnings()), Lowercase(sides.User),
                                               Lowercase(sides.Opponent), {}, "entry", "0", {},
                                               std::to_string(S::GetUserCurrency()), std::to_string(S::GetUserPremiumCurrency()));
}
void ReportSuperOverStart(const std::string& event) {
    const auto sides = CQBTeamManagement::TeamNamesInMatch();
    GenericAnalyticsEvents::SuperOverBIEvents(
        event, S::LiveChallenge_Match_Id, NameOf(S::BattingControlType), NameOf(S::BowlingControlType), UserRole(), sides.User,
        sides.Opponent, std::to_string(Overs::PerInnings()), NameOf(S::m_SelectedStadiumScene), NameOf(S::m_SelectedDayMode),
        NameOf(S::PitchType), NameOf(S::GetSelectedCommentator()));
}
void ReportLiveChallengeStart(bool isFirstInnings) {
    RestartMatchDurationTimer();
    if (!isFirstInnings)
        GenericAnalyticsEvents::LiveChallangeEvent("c_zrt_live_challenge_turningpoint_start", S::LiveChallenge_Match_Id, {}, {},
                                                   {}, InningsNumber(), "entry", {}, {}, {}, {});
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
    const auto game = CGameFSM::S_FSM;
    const Mode mode = game->CurrentGameMode;
    const bool isFirstInnings = TransitionEvent() == StateEvents::FIRST_INNING_ENTRY_STATE, isOnline = game->IsMultiplayerGame();
    if (mode == Mode::MatchOfTheDay) return ReportMatchOfTheDayStart();
    switch (S::m_CurrentTeamIdMode) {
    case S::TeamIdMode::FlashbackSuperOver: return ReportSuperOverStart("c_superover_flashback_match_start");
    case S::TeamIdMode::CustomSuperOver: return ReportSuperOverStart("c_superover_custom_match_start");
    case S::TeamIdMode::LiveChallenge: return ReportLiveChallengeStart(isFirstInnings);
    default: break;
    }
    const bool isTournament = mode == Mode::QPLTournament;
    if (mode != Mode::QuickMatch && !isTournament && !isOnline) return;
    RestartMatchDurationTimer();
    AnalyticsEventParameters values = MatchStartAnalyticsValues();
    if (isTournament) {
        CMatchScoreManager::AddTournamentParameters(values);
        if (Tournaments::IsClubCup() && isFirstInnings) values.Add(P::Param_Entry_Fee_Ad, std::string("1"));
        return AnalyticsController::LogEvents("c_tournament_match_start", values);
    }
    values.Add(P::Param_Batting_Control, Lowercase(NameOf(S::BattingControlType)));
    values.Add(P::Param_Bowling_Control, Lowercase(NameOf(S::BowlingControlType)));
    if (isOnline) { // each of the two devices reports the start of the match
        values.Add(P::Param_Match_Id, S::Multiplayer_Match_Id);
        values.Add(P::Param_Multiplayer_Opponent_Type, std::string(S::isMultiplayerMatchWithBot ? "bot" : "human"));
        return AnalyticsController::LogEvents(mode == Mode::VPLMultiplayer ? "c_multiplayer_vpl_start" : "c_multiplayer_start",
                                              values);
    }
    values.Add(P::Param_Match_Id, S::Quick_Match_Id);
    values.Add(P::Param_stadium_selection_fee_gc, S::m_StadiumSelectionFeeGC);
    values.Add(P::Param_stadium_selection_fee_pc, S::m_StadiumSelectionFeePC);
    values.Add(P::Param_stadium_selection_fee_INR, S::m_StadiumSelectionFeeRM);
    AnalyticsController::LogEvents("c_quickmatch_start", values);
}
