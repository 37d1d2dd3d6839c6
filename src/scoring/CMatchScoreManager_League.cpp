// Continues a tournament after the user's match.
#include "data/BallEnums.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/CGameSettings_Tournaments.h"
#include "flow/CGameFSM.h"
#include "flow/teamstats.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "modes/ChaptersConfig.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CinematicHandler.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/PlatformServices.h"
#include "tournaments/CTournamentPopup.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/CupPlan.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/Tournaments.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;
using Status = CWorldTourTeam_EMatchStatus;
using namespace Tournaments;
using Tavmo::Framework::PlatformServices::IUserDataService;

namespace {
constexpr const char *EliminatedTitle = "OUT OF THE CUP", *QualifiedTitle = "CONGRATULATIONS!";

// The round is called "SEMI-FINALS", one match of it "SEMI-FINAL".
std::string RoundTitle(const std::string& round, bool isSingular) {
    const std::string name = CUtilities::ToUpper(round);
    return isSingular && name.ends_with("S") ? name.substr(0, name.size() - 1) : name;
}
void SetCupMessage(const char* title, const std::string& text, bool isOver) {
    CGameFSM::S_FSM->m_showTournamentSelectionUIAfterCompletion = isOver;
    CGameFSM::S_FSM->MatchScoreManager->m_CupProgressMessage = {title, text};
}
void SetTeams(CWorldTourTeam& match, int first, int second) {
    match.m_team1ID = first;
    match.m_team2ID = second;
}
// A tied knock-out match goes to the user, because one team must stay in the cup. Only a final may end in a tie.
bool TieGoesToUser(const CWorldTourTeam& match) {
    const auto* cup = CurrentCup();
    const auto stages = cup ? Stages(*CGameFSM::S_FSM, *cup) : std::vector<std::shared_ptr<CFixtures>>();
    return match.m_iID != Final && !stages.empty() &&
           std::ranges::none_of(stages.front()->m_lstOfTeam, [&](const Match& other) { return other->m_iID == match.m_iID; });
}
// The team for a place in the knock-out. "W1" is the winner of the first knock-out match, and "L1" its loser. "A1" is the first
// team of group A, and "1" the first team of a tournament without groups.
int FindKnockOutTeam(const std::string& place, const std::vector<Match>& knockOut) {
    const auto& game = *CGameFSM::S_FSM;
    const size_t number = std::stoul(place.substr(place.find_first_of("123456789")));
    switch (place.front()) {
    case 'W': return knockOut.at(number - 1)->m_winningTeamID;
    case 'L': return LoserOf(*knockOut.at(number - 1));
    case 'A': return game.m_lstOfCurrentGroupATeamStats.at(number - 1)->ID;
    case 'B': return game.m_lstOfCurrentGroupBTeamStats.at(number - 1)->ID;
    default: return game.m_lstOfTeamStats.at(number - 1)->ID;
    }
}
} // namespace

void CMatchScoreManager::RecordTournamentMatchResult(CWorldTourTeam& match) {
    const int user = CGameFSM::S_FSM->UserTeamID();
    const float rate = GetNetRunrate();
    match.m_MatchStatus = MatchResult;
    match.m_InningsSimulated = CountMostlySimulatedInnings();
    match.m_RunRate = MatchResult == EMatchStatus::LOSE ? -rate : rate;
    if (MatchResult == EMatchStatus::WIN || (MatchResult == EMatchStatus::DRAW && TieGoesToUser(match)))
        match.m_winningTeamID = user;
    else if (MatchResult == EMatchStatus::LOSE)
        match.m_winningTeamID = OpponentOf(match, user);
}
void CMatchScoreManager::MatchResultForCurrentGroupFixture() {
    const auto& game = *CGameFSM::S_FSM;
    if (!game.m_CurrentOnGoingGroupFixtureGame || !game.m_CurrentGroupFixtureTour) return;
    RecordTournamentMatchResult(*game.m_CurrentOnGoingGroupFixtureGame);
    if (const auto* cup = CurrentCup(); cup && cup->Experience > 0 && MatchResult == EMatchStatus::WIN)
        S::SetPlayerXp(cup->Experience);
    UpdateMatchDataAfterMatchComplete(*game.m_CurrentGroupFixtureTour, *game.m_CurrentOnGoingGroupFixtureGame);
}
void CMatchScoreManager::UpdateMatchDataAfterMatchComplete(CWorldTour& tour, const CWorldTourTeam& tourTeam) {
    for (const auto& season : tour.m_lstOfSeason)
        for (const auto& stage : season->m_lstOfFixtures) {
            const auto match = std::ranges::find_if(stage->m_lstOfTeam, [&](const Match& other) {
                return other->m_iID == tourTeam.m_iID && other->m_team1ID == tourTeam.m_team1ID &&
                       other->m_team2ID == tourTeam.m_team2ID;
            });
            if (match == stage->m_lstOfTeam.end()) continue;
            (*match)->m_winningTeamID = tourTeam.m_winningTeamID;
            (*match)->m_MatchStatus = tourTeam.m_MatchStatus;
            (*match)->m_RunRate = tourTeam.m_RunRate; // copied, because after a resumed match `tourTeam` is a different object
            (*match)->m_InningsSimulated = tourTeam.m_InningsSimulated;
        }
}

void CMatchScoreManager::ShowCupProgressMessage() {
    const auto [title, text] = std::exchange(m_CupProgressMessage, {});
    const auto pages = VQ_UIManager::Instance();
    if (title.empty() || !pages) return;
    pages->ShowPage(Page::TOURNAMENT_POPUP);
    if (const auto popup = pages->GetPage<CTournamentPopup>(Page::TOURNAMENT_POPUP)) popup->SetData(title, text);
}
// The user may try again after a match that was not won. Until the user answers, the result for the cup is only stored in
// `m_UserDataAfterDefeat`. If the game is closed before, the saved match resumes after its last ball, and the question comes
// again.
void CMatchScoreManager::PostponeCupResultAfterDefeat() {
    const auto data = PlatformServices::Current<IUserDataService>();
    std::set<std::string> ofCup{S::m_UserTourProgressData, S::m_CurrentTournamentID, NameOf(S::m_CurrentTeamIdMode)};
    ofCup.erase("");
    if (data)
        m_UserDataAfterDefeat = data->CaptureUserDataInsteadOfSaving(ofCup, [this] { SetQPLTournamentResult(); });
    else
        SetQPLTournamentResult();
    MarkAsAddedToStatistics();
}
void CMatchScoreManager::SaveDefeatWithoutRetry() {
    const auto data = PlatformServices::Current<IUserDataService>();
    if (data && !m_UserDataAfterDefeat.empty()) data->SetUserData(std::exchange(m_UserDataAfterDefeat, {}));
    DeleteSavedMatch();
}
void CMatchScoreManager::UndoDefeat() {
    auto& game = *CGameFSM::S_FSM;
    const auto* cup = CurrentCup();
    DeleteSavedMatch();
    if (!cup || std::exchange(m_UserDataAfterDefeat, {}).empty()) return;
    cup->HasGroups ? game.LoadCurrentGroupFixtureTeamData(S::m_UserTourProgressData)
                   : game.LoadTournamentData(S::m_UserTourProgressData);
    SetCurrentMatch(game, *cup, NextMatch(Stages(game, *cup), S::UserTeamID()));
    game.m_showTournamentSelectionUIAfterCompletion = false;
    m_CupProgressMessage = {};
}

void CMatchScoreManager::SetQPLTournamentResult() {
    auto& game = *CGameFSM::S_FSM;
    const auto* cup = CurrentCup();
    if (!cup || !CurrentTour(game, *cup)) return;
    if (m_UserMatchData) CurrentTour(game, *cup)->m_LastMatchPlayed = m_UserMatchData->m_Once;
    if (cup->HasGroups) {
        MatchResultForCurrentGroupFixture();
        CalculateAIMatchTillNextUserMatchInGroupFixture();
        GivePointsForGroupFixture();
    } else {
        if (game.m_OnGoingQPLMatch) {
            RecordTournamentMatchResult(*game.m_OnGoingQPLMatch);
            UpdateMatchDataAfterMatchComplete(*game.m_CurrentQPLTour, *game.m_OnGoingQPLMatch);
        }
        CalculateAIMatchTillNextUserMatch();
        GivePoints();
    }
    m_IsCupPrizeForfeited = SimulatableInningsBeforePrizeLoss(game, *cup) < 0;
    const auto user = game.GetTeamStatsByID(S::UserTeamID());
    bool isOver = false;
    if (user && user->Played >= cup->LeagueMatchesPerTeam) {
        const auto stages = Stages(game, *cup);
        stages.front()->m_bCompleted = true;
        isOver = ContinueOrEndKnockOut(stages);
    }
    if (cup->HasGroups)
        SaveSerializedDataIfMatchNotCompleted(isOver);
    else if (!isOver)
        SaveTournament();
    SetTotalPlayedAndWinningMatches();
}

// The next three functions return true, because the tournament is over for the user and a new one has begun.
bool CMatchScoreManager::EndAndRestartTournament(const char* title, const std::string& text, const std::string& stage) {
    SetCupMessage(title, text + "\n\nCHOOSE THE TOURNAMENT TO PLAY IT AGAIN.", true);
    return StartNewTournament(stage);
}
bool CMatchScoreManager::StartNewTournament(const std::string& stage) {
    if (CurrentCup()->HasGroups)
        RestartGroupTournament();
    else
        RestartTournament();
    S::SetTournamentTeamSelection(true);
    TournamentFinishEvent(stage);
    return true;
}
bool CMatchScoreManager::EndTournamentAfterFinal(const CWorldTourTeam& final) {
    if (final.m_MatchStatus == Status::DRAW)
        return EndAndRestartTournament("THE FINAL WAS TIED", "NOBODY WINS THE CUP THIS TIME.", "Final Lost");
    if (final.m_winningTeamID != S::UserTeamID())
        return EndAndRestartTournament(EliminatedTitle, "YOUR TEAM LOST THE FINAL. YOU WERE ALMOST THERE!", "Final Lost");
    CountCupWin(*CurrentCup(), m_UserMatchData ? m_UserMatchData->m_Once : "");
    const auto hub = CGameModuleHandler::Instance();
    const auto cameras = hub ? hub->CameraModuleHandler() : nullptr;
    if (cameras && cameras->CinematicHandler_)
        cameras->CinematicHandler_->PlayCinematics(CinematicScene::PrizeDistribution_02, {});
    m_CupProgressMessage = {}; // the cup ceremony shows the victory, so no message follows
    CGameFSM::S_FSM->m_showTournamentSelectionUIAfterCompletion = true;
    return StartNewTournament("Final Won");
}

// Fills in the teams of each round as soon as they are known, decides the matches between teams of the AI, and stops at the
// user's next match. If the user has no next match, the team is out of the cup or has played the final.
bool CMatchScoreManager::ContinueOrEndKnockOut(const StageList& stages) {
    const auto& cup = *CurrentCup();
    const int user = S::UserTeamID();
    const KnockOutRoundPlan* last = nullptr; // the last round in which the user's team has played
    std::vector<Match> knockOut;
    for (size_t i = 0; i < cup.Rounds.size(); ++i) {
        const KnockOutRoundPlan& round = cup.Rounds[i];
        const auto& matches = stages.at(i + 1)->m_lstOfTeam;
        const bool isNew = !HasBothTeams(*matches.front());
        for (size_t k = 0; k < matches.size(); ++k)
            if (!HasBothTeams(*matches[k]))
                SetTeams(*matches[k], FindKnockOutTeam(round.Matches[k].Home, knockOut),
                         FindKnockOutTeam(round.Matches[k].Away, knockOut));
        for (size_t k = 0; k < matches.size(); ++k) {
            if (HasResult(*matches[k])) continue;
            if (!Plays(*matches[k], user)) {
                PickRandomWinner(*matches[k], round.Matches[k].IsAwayFavourite);
                continue;
            }
            const auto left = std::ssize(cup.Rounds) - static_cast<long>(i);
            static constexpr std::array numbers{"ONE MATCH", "TWO MATCHES", "THREE MATCHES"};
            const std::string text = round.Reached.value_or("YOUR TEAM IS IN THE " + RoundTitle(round.Name, false) + ".\n\n" +
                                                            numbers.at(static_cast<size_t>(left) - 1) + " TO GO!");
            CGameFSM::S_FSM->m_showTournamentSelectionUIAfterCompletion = false;
            if (isNew && !text.empty()) SetCupMessage(QualifiedTitle, text, false);
            return false;
        }
        stages[i + 1]->m_bCompleted = true;
        if (std::ranges::any_of(matches, [=](const Match& match) { return Plays(*match, user); })) last = &round;
        std::ranges::copy(matches, std::back_inserter(knockOut));
    }
    if (Plays(*knockOut.back(), user)) return EndTournamentAfterFinal(*knockOut.back());
    const std::string stage = last && cup.Missed.empty() ? last->Name : cup.HasGroups ? "Group Stage" : "Qualifiers";
    return EndAndRestartTournament(EliminatedTitle,
                                   !cup.Missed.empty() ? cup.Missed
                                   : last              ? "YOUR TEAM LOST THE " + RoundTitle(last->Name, true) + "."
                                                       : "YOUR TEAM FINISHED TOO LOW IN THE TABLE.",
                                   stage);
}
