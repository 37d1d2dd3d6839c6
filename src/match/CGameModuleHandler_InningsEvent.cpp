// Reports the end of an innings to analytics.
#include <fmt/format.h>

#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CQBTeamManagement.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/AnalyticsController.h"

namespace S = CGameSettings;
using Mode = CGameFSM_EGameMode;
using Tavmo::Analytics::AnalyticsController;

void CGameModuleHandler::PlayFabInningsEndEvent() {
    const auto& game = *CGameFSM::S_FSM;
    const auto score = MatchScoreManager();
    const Mode mode = game.CurrentGameMode;
    const int overs = Overs::PerInnings();
    const std::string role = S::IsPlayerBatting ? "bat" : "bowl";
    const auto [own, other] = CQBTeamManagement::TeamNamesInMatch();
    AnalyticsEventParameters values;
    if (mode == Mode::MatchOfTheDay) {
        values = {{"match_id", S::Match_Of_The_Day_Match_Id}, {"selected_overs", std::to_string(overs)}};
        return AnalyticsController::LogEvents("c_zrt_live_challenge_innings_complete", values);
    }
    if (CurrentMode().IsSuperOver) {
        values = {{"match_id", S::LiveChallenge_Match_Id},
                  {"role", role},
                  {"player_team", own},
                  {"opponent_team", other},
                  {"match_result", NameOf(score->MatchResult)}};
        return AnalyticsController::LogEvents(mode == Mode::FlashbackSuperOver ? "c_superover_flashback_match_complete"
                                                                               : "c_superover_custom_match_complete",
                                              values);
    }
    const bool isTournament = mode == Mode::QPLTournament;
    if (mode != Mode::QuickMatch && !isTournament && !game.IsMultiplayerGame()) return;
    values = {
        {"role", role},
        {"player_team", CUtilities::ToLower(own)},
        {"opponent_team", CUtilities::ToLower(other)},
        {"selected_overs", std::to_string(overs)},
        {"innings", std::to_string(static_cast<int>(S::ECurrentInning) + 1)},
        {"run_rate", fmt::format("{}", score->BattingSide()->m_CurrentRunRate)},
        {"overs_passed", std::to_string(Overs::CompletedIn(score->BowlingSide()->m_BallsBowled)) + "/" + std::to_string(overs)},
        {"game_duration", CUtilities::ToLower(game.GetGameModePlayDuration())}};
    if (game.IsMultiplayerGame()) {
        values.Add("match_id", S::Multiplayer_Match_Id);
        values.Add("opponent", S::isMultiplayerMatchWithBot ? "bot" : "human");
        return AnalyticsController::LogEvents(
            mode == Mode::Multiplayer ? "c_multiplayer_innings_complete" : "c_multiplayer_vpl_innings_complete", values);
    }
    values.Add("autoplay_used", score->m_autoplay_Used ? "y" : "n");
    if (!isTournament) {
        values.Add("match_id", S::Quick_Match_Id);
        return AnalyticsController::LogEvents("c_quickmatch_innings_complete", values);
    }
    CMatchScoreManager::AddTournamentParameters(values);
    AnalyticsController::LogEvents("c_tournament_innings_complete", values);
}
