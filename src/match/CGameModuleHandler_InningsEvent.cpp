// Reports the end of an innings to analytics.
#include <fmt/format.h>

#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CQBTeamManagement.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/AnalyticsController.h"

namespace S = CGameSettings;
using Tavmo::Analytics::AnalyticsController;

void CGameModuleHandler::PlayFabInningsEndEvent() {
    const ModeInfo& mode = CurrentMode();
    if (mode.ReportInOwnWay) return mode.ReportInOwnWay(MatchReport::EndOfInnings);
    if (!mode.AddMatchToReport) return;
    const auto score = MatchScoreManager();
    const std::string overs = std::to_string(Overs::PerInnings());
    const auto sides = CQBTeamManagement::TeamNamesInMatch();
    AnalyticsEventParameters values{
        {"role", S::IsPlayerBatting ? "bat" : "bowl"},
        {"player_team", CUtilities::ToLower(sides.User)},
        {"opponent_team", CUtilities::ToLower(sides.Opponent)},
        {"selected_overs", overs},
        {"innings", std::to_string(static_cast<int>(S::ECurrentInning) + 1)},
        {"run_rate", fmt::format("{}", score->BattingSide()->m_CurrentRunRate)},
        {"overs_passed", std::to_string(Overs::CompletedIn(score->BowlingSide()->m_BallsBowled)) + "/" + overs},
        {"game_duration", CUtilities::ToLower(CGameFSM::S_FSM->GetGameModePlayDuration())}};
    if (!mode.IsOnline) values.Add("autoplay_used", score->m_autoplay_Used ? "y" : "n");
    mode.AddMatchToReport(values);
    AnalyticsController::LogEvents(mode.EventPrefix + "innings_complete", values);
}
