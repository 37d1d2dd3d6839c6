// Experience, the user's statistics and analytics, for each ball and each over. Analytics only receives completed overs.
#include <fmt/format.h>

#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Sides.h"
#include "data/CGameSettings_Tournaments.h"
#include "data/CQBTeamManagement.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/ModeInfo.h"
#include "match/Overs.h"
#include "menus/UserProfileManager.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/ScoringEnums.h"
#include "services/AnalyticsController.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"

namespace S = CGameSettings;
using Ball = CGameSettings_EBallType;
using Wicket = CGameSettings_EWicketType;

namespace {
std::string Lower(const std::string& text) { return CUtilities::ToLower(text); }
int CompletedOvers(int balls) { return S::m_ballsPerOver > 0 ? balls / S::m_ballsPerOver : 0; }
// A maiden over has no wides, no-balls or runs, except runs before a run-out.
bool EndsMaiden(const std::string& symbol) {
    const bool isNumber = CMatchScoreManager::IsNumber(symbol);
    return isNumber ? std::stoi(symbol) > 0 : symbol.find("NB") != std::string::npos || symbol.find("WD") != std::string::npos;
}
constexpr int XpForLbwWicket = 100;
} // namespace

void CMatchScoreManager::SetUserXp(const CBallDataVO& ballDataVO) {
    if (S::IsPlayerBatting) {
        static const std::map<int, int> points{{1, 1}, {2, 4}, {3, 8}, {4, 10}, {6, 15}};
        if (const auto earned = points.find(ballDataVO.m_RunsScored); earned != points.end()) S::AddXpLocally(earned->second);
        return;
    }
    static const std::map<Wicket, int> points{
        {Wicket::CATCH, 50}, {Wicket::RUNOUT, 50}, {Wicket::BOWLED, 200}, {Wicket::LBW, XpForLbwWicket}};
    const auto earned = points.find(ballDataVO.m_Wicket);
    const int xp = (earned == points.end() ? 0 : earned->second) + (ballDataVO.m_RunsScored == 0 ? 5 : 0);
    if (xp > 0) S::AddXpLocally(xp);
}

namespace {
void AddRunsToProfile(OverBasedProfileData& data, const CBallDataVO& ball, bool isOut) {
    const int runs = ball.m_RunsScored;
    data.TotalRuns += runs;
    data.TotalBallsFaced += ball.m_BallType == Ball::NORMAL_BALL || ball.m_BallType == Ball::NO_BALL;
    // Uses the boundary of the booked ball, because the ball may reach the rope although a fielder was expected to stop it.
    using Rope = CBallDataVO::eBallBoundryType;
    data.FoursCount += ball.m_CurrentBallBoundryType == Rope::four;
    data.SixCount += ball.m_CurrentBallBoundryType == Rope::six;
    data.TotalTimesGotOut += isOut;
    S::MatchRuns += runs;
    data.HighestScore = std::max(data.HighestScore, S::MatchRuns);
    S::HundredCounter += runs;
    if (S::HundredCounter > 50 && !S::IsHalfCentury) {
        ++data.FiftyCount;
        S::IsHalfCentury = true;
    } else if (S::HundredCounter > 100) { // a hundred replaces the fifty that was counted before
        --data.FiftyCount;
        ++data.HundredsCount;
        S::HundredCounter -= 100;
        S::IsHalfCentury = false;
    }
}
// `more` is negative if a review takes wickets back.
void AddWicketsToProfile(OverBasedProfileData& data, int more) {
    const auto isHaul = [] { return S::MatchWicketsTaken >= 5; };
    const bool wasHaul = isHaul();
    data.TotalWickets += more;
    S::MatchWicketsTaken += more;
    data.FivePlusWickets += isHaul() - wasHaul;
}
void UpdateAverages(OverBasedProfileData& data) {
    const auto share = [](int runs, int of) { return of > 0 ? static_cast<float>(runs) / static_cast<float>(of) : 0; };
    data.StrikeRate = share(data.TotalRuns, data.TotalBallsFaced) * 100;
    data.BattingAverage = share(data.TotalRuns, data.TotalTimesGotOut > 0 ? data.TotalTimesGotOut : data.TotalMatches);
    data.BowlingAverage = share(data.RunsConsumed, data.TotalWickets);
    if (data.TotalBallsDelivered >= 6) data.Economy = share(data.RunsConsumed, data.TotalBallsDelivered) * 6;
}
} // namespace

void CMatchScoreManager::UpdateProfile(const std::function<void(OverBasedProfileData&)>& change) const {
    // a tie is already counted when its super over begins
    if (!CurrentMode().CountsForProfile || !m_TiedMatchScores.empty() || !S::UserProfileEnabled()) return;
    const auto profiles = CGameFSM::S_FSM->m_UserProfileManager;
    const int overs = UserProfileData::MatchOversRoundedToStandard();
    const auto data = profiles ? profiles->GetOverBasedProfileData(overs) : nullptr;
    if (!data) return;
    change(*data);
    UpdateAverages(*data);
    profiles->SetOverBasedProfileData(data, overs);
    profiles->SaveUserProfileData();
}
void CMatchScoreManager::SetUserProfileDataOnBallOutcome(const CBallDataVO& ballDataVO) {
    UpdateProfile([&](OverBasedProfileData& data) {
        const bool isOut = IsWicket(ballDataVO.m_Wicket);
        S::HasUserPlayedThisMatch = true;
        if (S::IsPlayerBatting) return AddRunsToProfile(data, ballDataVO, isOut);
        const int given = ballDataVO.m_RunsScored + ballDataVO.PenaltyRuns();
        data.RunsConsumed += given;
        S::MatchRunsConcededByUser += given;
        data.TotalBallsDelivered += ballDataVO.m_BallType == Ball::NORMAL_BALL;
        AddWicketsToProfile(data, isOut);
        data.Hattricks += S::m_GotHatRick;
        data.Maidens += MaidenOverCheckForUserProfile();
    });
}
void CMatchScoreManager::AddReviewedWicketsToProfile(int wickets) {
    if (wickets == 0) return;
    if (!S::IsPlayerBatting) S::AddXpLocally(wickets * XpForLbwWicket);
    UpdateProfile([=, this](OverBasedProfileData& data) {
        if (S::IsPlayerBatting) {
            data.TotalTimesGotOut += wickets;
            return;
        }
        AddWicketsToProfile(data, wickets);
        if (m_WicketsInARowBeforeLastBall == 2) data.Hattricks += wickets;
    });
}

bool CMatchScoreManager::IsMaidenSoFar() const { return std::ranges::none_of(*m_CurrentOverData, EndsMaiden); }
void CMatchScoreManager::CheckIfMaidenOver() {
    if (IsMaidenSoFar()) ++BowlingSide()->noOfMaidenOvers;
}
bool CMatchScoreManager::MaidenOverCheckForUserProfile() {
    return !S::IsPlayerBatting && std::ssize(*m_CurrentOverData) >= S::m_ballsPerOver && IsMaidenSoFar();
}

void CMatchScoreManager::EventOverComplete() {
    const ModeInfo& mode = CurrentMode();
    if (mode.ReportInOwnWay) return mode.ReportInOwnWay(MatchReport::EndOfOver);
    if (!mode.AddMatchToReport) return;
    const std::string event = mode.EventPrefix + "over_complete", duration = CGameFSM::S_FSM->GetGameModePlayDuration();
    const std::string overs = std::to_string(CompletedOvers(S::MaxBallToLoopAGame));
    const std::string role = S::IsPlayerBatting ? "bat" : "bowl";
    const std::string innings = std::to_string(static_cast<int>(S::ECurrentInning) + 1);
    const auto sides = CQBTeamManagement::TeamNamesInMatch();
    const int bowled = BowlingSide()->m_BallsBowled;
    if (mode.IsOnline) {
        return AnalyticsController::LogEvents(
            event, {{"match_id", S::Multiplayer_Match_Id},
                    {"role", role},
                    {"player_team", Lower(sides.User)},
                    {"opponent_team", Lower(sides.Opponent)},
                    {"selected_overs", overs},
                    {"ball_outcome", Lower(GetCurrentOverBiDataBowl())},
                    {"bat_outcome", Lower(GetCurrentOverBiDataBat())},
                    {"overs_passed", std::to_string(Overs::CompletedIn(bowled)) + "/" + std::to_string(Overs::PerInnings())},
                    {"run_rate", fmt::format("{}", BattingSide()->m_CurrentRunRate)},
                    {"innings", innings},
                    {"game_duration", duration},
                    {"opponent", std::string(S::isMultiplayerMatchWithBot ? "bot" : "human")}});
    }
    const int runs = GetRunsThisOver() + GetNoBallsThisOver() + GetWideThisOver() + GetByesThisOver();
    AnalyticsEventParameters values{{"role", role},
                                    {"player_team", Lower(sides.User)},
                                    {"opponent_team", Lower(sides.Opponent)},
                                    {"run_rate", Lower(m_CurrentRunRate)},
                                    {"innings", innings},
                                    {"game_duration", duration},
                                    {"score_this_over", std::to_string(runs)},
                                    {"selected_overs", overs},
                                    {"overs_passed", std::to_string(CompletedOvers(bowled)) + "/" + overs}};
    mode.AddMatchToReport(values);
    AnalyticsController::LogEvents(event, values);
}
void CMatchScoreManager::AddTournamentParameters(AnalyticsEventParameters& values) {
    const auto& game = *CGameFSM::S_FSM;
    const int team = S::UserTeamID();
    const auto* cup = Tournaments::CurrentCup();
    const bool isLeague = cup && !cup->HasGroups && !cup->IsOfClubs;
    values.Add("tournament_stage", isLeague ? game.m_RoundRobinTournamentStage : game.m_GroupTournamentStage);
    values.Add("tournament_type", std::string(isLeague ? "roundrobin" : "groupfixture"));
    if (!isLeague)
        values.Add("group", std::string(game.IsGroupATeam(team) ? "groupA" : game.IsGroupBTeam(team) ? "groupB" : "Unknown"));
    values.Add("tournament_id", S::m_CurrentTournamentID);
    values.Add("match_id", S::Tournament_Match_Id);
    values.Add("sr_no",
               std::to_string((isLeague ? game.GetRoundRobinMatchesPlayed() : game.GetGroupTournamentMatchesPlayed()) + 1));
}
