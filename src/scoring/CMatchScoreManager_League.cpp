// A tournament goes on after the user's match.
#include "data/BallEnums.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Tournaments.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/ModeEnums.h"
#include "flow/CGameFSM.h"
#include "flow/teamstats.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "modes/ChaptersConfig.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CinematicHandler.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchScoreManager.h"
#include "tournaments/CTournamentPopup.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/Tournaments.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;
using Status = CWorldTourTeam_EMatchStatus;
using namespace Tournaments;

namespace {
constexpr const char *Out = "OUT OF THE CUP", *On = "CONGRATULATIONS!";
constexpr const char* OutOfLeague = "YOUR TEAM STANDS TOO LOW IN THE TABLE TO GO ON.\n\nCHOOSE THE TOURNAMENT TO PLAY IT AGAIN.";
constexpr const char* OutOfPlayOffs = "THE PLAY-OFFS GO ON WITHOUT YOUR TEAM.\n\nCHOOSE THE TOURNAMENT TO PLAY IT AGAIN.";
constexpr const char* InSemiFinals = "YOUR TEAM IS IN THE SEMI-FINALS.\n\nTWO MATCHES TO GO!";
constexpr const char* LostSemiFinal = "YOUR TEAM LOST THE SEMI-FINAL.\n\nCHOOSE THE TOURNAMENT TO PLAY IT AGAIN.";
constexpr const char* InFinal = "YOUR TEAM IS IN THE FINAL.\n\nONE MATCH TO GO!";
constexpr const char* LostFinal = "YOUR TEAM LOST THE FINAL. YOU WERE ALMOST THERE!\n\nCHOOSE THE TOURNAMENT TO PLAY IT AGAIN.";

void Tell(const char* title, const char* text, bool isOver) {
    CGameFSM::S_FSM->m_showTournamentSelectionUIAfterCompletion = isOver;
    CGameFSM::S_FSM->MatchScoreManager->m_CupNews = {title, text};
}
void Pair(CWorldTourTeam& match, int first, int second) {
    match.m_team1ID = first;
    match.m_team2ID = second;
}
bool TieGoesToUser(int matchId) { // where somebody must go on
    return (matchId >= 100 && matchId <= 103) || matchId == 1000 || matchId == 1001;
}
int At(const Table& table, size_t place) { return table.at(place - 1)->ID; }
} // namespace

void CMatchScoreManager::BookTournamentMatch(CWorldTourTeam& match) {
    const int user = CGameFSM::S_FSM->UserTeamID();
    const float rate = GetNetRunrate();
    match.m_MatchStatus = MatchResult;
    match.m_RunRate = MatchResult == EMatchStatus::LOSE ? -rate : rate;
    if (MatchResult == EMatchStatus::WIN || (MatchResult == EMatchStatus::DRAW && TieGoesToUser(match.m_iID)))
        match.m_winningTeamID = user;
    else if (MatchResult == EMatchStatus::LOSE)
        match.m_winningTeamID = Other(match, user);
}
void CMatchScoreManager::MatchResultForCurrentGroupFixture() {
    const auto& game = *CGameFSM::S_FSM;
    if (!game.m_CurrentOnGoingGroupFixtureGame || !game.m_CurrentGroupFixtureTour) return;
    BookTournamentMatch(*game.m_CurrentOnGoingGroupFixtureGame);
    if (MatchResult == EMatchStatus::WIN && S::m_CurrentTournamentMode == Mode::ChampionsTrophy2013) S::SetPlayerXp(2);
    UpdateMatchDataAfterMatchComplete(*game.m_CurrentGroupFixtureTour, *game.m_CurrentOnGoingGroupFixtureGame);
}
void CMatchScoreManager::UpdateMatchDataAfterMatchComplete(CWorldTour& tour, const CWorldTourTeam& tourTeam) {
    for (const auto& season : tour.m_lstOfSeason)
        for (const auto& stage : season->m_lstOfFixtures) {
            const auto match = std::ranges::find_if(stage->m_lstOfTeam, [&](const Match& other) {
                return other->m_iID == tourTeam.m_iID && other->m_team1ID == tourTeam.m_team1ID && other->m_team2ID == tourTeam.m_team2ID;
            });
            if (match == stage->m_lstOfTeam.end()) continue;
            (*match)->m_winningTeamID = tourTeam.m_winningTeamID;
            (*match)->m_MatchStatus = tourTeam.m_MatchStatus;
            (*match)->m_RunRate = tourTeam.m_RunRate; // after a resumed match it is another record
        }
}

void CMatchScoreManager::TellCupNews() {
    const auto [title, text] = std::exchange(m_CupNews, {});
    const auto pages = VQ_UIManager::Instance();
    if (title.empty() || !pages) return;
    pages->ShowPage(Page::TOURNAMENT_POPUP);
    if (const auto popup = pages->GetPage<CTournamentPopup>(Page::TOURNAMENT_POPUP)) popup->SetData(title, text);
}
// A match that was not won counts at once, whenever the game is closed. Another try begins with what the account knew before.
void CMatchScoreManager::BookDefeat() {
    m_CupBefore.clear();
    for (const std::string& key : {S::m_UserTourProgressData, S::m_CurrentTournamentID, NameOf(S::m_CurrentTeamIdMode)})
        if (!key.empty()) m_CupBefore[key] = S::GetData(key);
    SetQPLTournamentResult();
}
void CMatchScoreManager::TakeBackDefeat() {
    auto& game = *CGameFSM::S_FSM;
    const auto* kind = Current();
    if (!kind || m_CupBefore.empty()) return;
    for (const auto& [key, text] : std::exchange(m_CupBefore, {}))
        if (S::GetData(key) != text) S::SetData(key, text);
    kind->HasGroups ? game.LoadCurrentGroupFixtureTeamData(S::m_UserTourProgressData) : game.LoadTournamentData(S::m_UserTourProgressData);
    PutOn(game, *kind, NextMatch(Stages(game, *kind), S::UserTeamID()));
    game.m_showTournamentSelectionUIAfterCompletion = false;
    m_CupNews = {};
}

void CMatchScoreManager::SetQPLTournamentResult() {
    auto& game = *CGameFSM::S_FSM;
    const auto* kind = Current();
    if (!kind || !Tour(game, *kind)) return;
    if (kind->HasGroups) {
        MatchResultForCurrentGroupFixture();
        CalculateAIMatchTillNextUserMatchInGroupFixture();
        GivePointsForGroupFixture();
    } else {
        if (game.m_OnGoingQPLMatch) {
            BookTournamentMatch(*game.m_OnGoingQPLMatch);
            UpdateMatchDataAfterMatchComplete(*game.m_CurrentQPLTour, *game.m_OnGoingQPLMatch);
        }
        CalculateAIMatchTillNextUserMatch();
        GivePoints();
    }
    const auto user = game.GetTeamStatsByID(S::UserTeamID());
    bool isOver = false;
    if (user && user->Played >= *kind->LeagueMatches) {
        const auto stages = Stages(game, *kind);
        stages.front()->m_bCompleted = true;
        isOver = kind->Tournament == Mode::VornPremierLeagure ? GoOnInPlayOffs(stages)
                 : kind->HasGroups                            ? GoOnAfterGroups(stages, *user)
                                                              : GoOnAfterLeague(stages);
    }
    if (kind->HasGroups)
        SaveSerializedDataIfMatchNotCompleted(isOver);
    else if (!isOver)
        SaveTournament();
    SetTotalPlayedAndWinningMatches();
}

// These tell whether the run is over for the user. Its progress is a new tournament then.
bool CMatchScoreManager::EndRun(const char* title, const char* text, const char* stage) {
    Tell(title, text, true);
    return ForgetRun(stage);
}
bool CMatchScoreManager::ForgetRun(const char* stage) {
    if (Current()->HasGroups)
        RestartGroupTournament();
    else
        RestartTournament();
    S::SetTournamentTeamSelection(true);
    TournamentFinishEvent(stage);
    return true;
}
bool CMatchScoreManager::EndWithFinal(const CWorldTourTeam& final, const char* lost) {
    if (final.m_winningTeamID != S::UserTeamID() || final.m_MatchStatus == Status::DRAW) {
        if (final.m_MatchStatus == Status::DRAW)
            return EndRun("THE FINAL WAS TIED", "NOBODY WINS THE CUP THIS TIME.\n\nCHOOSE THE TOURNAMENT TO PLAY IT AGAIN.", "Final Lost");
        return EndRun(Out, lost, "Final Lost");
    }
    const auto hub = CGameModuleHandler::Instance();
    const auto cameras = hub ? hub->CameraModuleHandler() : nullptr;
    if (cameras && cameras->CinematicHandler_) cameras->CinematicHandler_->PlayCinematics(CinematicScene::PrizeDistribution_02, {});
    m_CupNews = {}; // the cup itself tells it
    CGameFSM::S_FSM->m_showTournamentSelectionUIAfterCompletion = true;
    return ForgetRun("Final Won");
}

bool CMatchScoreManager::GoOnAfterLeague(const StageList& stages) {
    const int user = S::UserTeamID();
    const auto& table = CGameFSM::S_FSM->m_lstOfTeamStats;
    auto &first = *stages[1]->m_lstOfTeam.at(0), &second = *stages[1]->m_lstOfTeam.at(1), &final = *stages[2]->m_lstOfTeam.at(0);
    if (!HasSides(first)) {
        if (PlaceOf(table, user) > 4) return EndRun(Out, OutOfLeague, "Qualifiers");
        Tell(On, InSemiFinals, false);
        Pair(first, At(table, 1), At(table, 4));
        Pair(second, At(table, 2), At(table, 3));
        if (!Plays(first, user)) DecideByChance(first);
        return false;
    }
    if (!HasSides(final)) {
        stages[1]->m_bCompleted = true;
        Pair(final, first.m_winningTeamID, second.m_winningTeamID);
        DebugUtils::Log("Player COMPLETED SemiFinal ASSIGN FINAL TEAM " + std::to_string(final.m_team1ID) + " " +
                        std::to_string(final.m_team2ID));
        if (!Plays(final, user))
            return EndRun(Out, LostSemiFinal, "Semi-Finals");
        Tell(On, InFinal, false);
        return false;
    }
    stages[2]->m_bCompleted = true;
    return EndWithFinal(final, LostFinal);
}

bool CMatchScoreManager::GoOnAfterGroups(const StageList& stages, const teamstats& userTeam) {
    const int user = userTeam.ID;
    const auto &a = CGameFSM::S_FSM->m_lstOfCurrentGroupATeamStats, &b = CGameFSM::S_FSM->m_lstOfCurrentGroupBTeamStats;
    const bool hasQuarters = S::m_CurrentTournamentMode == Mode::GroupFixture;
    const size_t semis = hasQuarters ? 2 : 1;
    auto& games = stages[1]->m_lstOfTeam;
    if (!HasSides(*games.at(0))) {
        if (!IsUserQualifiedForSemiFinal(userTeam))
            return EndRun(Out, OutOfLeague, "Group Stage");
        if (hasQuarters) {
            Tell(On, "YOUR TEAM IS IN THE QUARTER-FINALS.\n\nTHREE MATCHES TO GO!", false);
            Pair(*games.at(0), At(a, 3), At(b, 2));
            Pair(*games.at(1), At(a, 4), At(b, 1));
            Pair(*games.at(2), At(a, 2), At(b, 3));
            Pair(*games.at(3), At(a, 1), At(b, 4));
        } else {
            Tell(On, InSemiFinals, false);
            Pair(*games.at(0), At(a, 1), At(b, 2));
            Pair(*games.at(1), At(a, 2), At(b, 1));
        }
        return false;
    }
    stages[1]->m_bCompleted = true;
    if (auto& next = stages[semis]->m_lstOfTeam; hasQuarters && !HasSides(*next.at(0))) {
        Pair(*next.at(0), games[0]->m_winningTeamID, games[2]->m_winningTeamID);
        Pair(*next.at(1), games[1]->m_winningTeamID, games[3]->m_winningTeamID);
        if (!Plays(*next[0], user) && !Plays(*next[1], user))
            return EndRun(Out, "YOUR TEAM LOST THE QUARTER-FINAL.\n\nCHOOSE THE TOURNAMENT TO PLAY IT AGAIN.",
                          "Quarter-Finals");
        Tell(On, InSemiFinals, false);
        return false;
    }
    stages[semis]->m_bCompleted = true;
    return SetSemiFinalMatchResult(*stages.back(), static_cast<int>(semis), userTeam, true);
}
bool CMatchScoreManager::SetSemiFinalMatchResult(CFixtures& Fixtures, int index, const teamstats& userTeam,
                                                 bool currentGroupSemifinalCompleted) {
    if (Fixtures.m_iID != 3 || !currentGroupSemifinalCompleted) return false;
    auto& final = *Fixtures.m_lstOfTeam.at(0);
    if (!HasSides(final)) {
        const auto& semis = Stages(*CGameFSM::S_FSM, *Current()).at(static_cast<size_t>(index))->m_lstOfTeam;
        Pair(final, semis.at(0)->m_winningTeamID, semis.at(1)->m_winningTeamID);
        if (!Plays(final, userTeam.ID)) return EndRun(Out, LostSemiFinal, "Semi-Finals");
        Tell(On, InFinal, false);
    }
    if (!HasResult(final)) return false;
    Fixtures.m_bCompleted = true;
    return EndWithFinal(final, LostFinal);
}
bool CMatchScoreManager::IsUserQualifiedForSemiFinal(const teamstats& userTeam) { // or for the quarter-finals, where there are any
    const auto& game = *CGameFSM::S_FSM;
    const int place = std::max(PlaceOf(game.m_lstOfCurrentGroupATeamStats, userTeam.ID),
                               PlaceOf(game.m_lstOfCurrentGroupBTeamStats, userTeam.ID));
    const auto* kind = Current();
    return !kind || place <= kind->GoOn;
}

bool CMatchScoreManager::GoOnInPlayOffs(const StageList& stages) {
    const int user = S::UserTeamID();
    const auto& table = CGameFSM::S_FSM->m_lstOfTeamStats;
    auto &qualifier = *stages[1]->m_lstOfTeam.at(0), &eliminator = *stages[1]->m_lstOfTeam.at(1);
    auto &second = *stages[2]->m_lstOfTeam.at(0), &final = *stages[3]->m_lstOfTeam.at(0);
    if (!HasSides(qualifier)) {
        if (PlaceOf(table, user) > 4) return EndRun(Out, OutOfPlayOffs, "Qualifiers");
        Tell(On, "YOUR TEAM IS IN THE PLAY-OFFS.", false);
        Pair(qualifier, At(table, 1), At(table, 2));
        Pair(eliminator, At(table, 3), At(table, 4));
        if (!Plays(qualifier, user)) DecideByChance(qualifier);
        return false;
    }
    if (!HasSides(second)) {
        stages[1]->m_bCompleted = true;
        Pair(second, Loser(qualifier), eliminator.m_winningTeamID);
        if (qualifier.m_winningTeamID != user) {
            CGameFSM::S_FSM->m_showTournamentSelectionUIAfterCompletion = false;
            return !Plays(second, user) && EndRun(Out, OutOfPlayOffs, "Qualifiers");
        }
        DecideByChance(second, true);
        stages[2]->m_bCompleted = true;
        Pair(final, user, second.m_winningTeamID);
        Tell(On, InFinal, false);
        return false;
    }
    if (!HasSides(final)) {
        if (second.m_winningTeamID != user) return EndRun(Out, OutOfPlayOffs, "Qualifiers");
        stages[2]->m_bCompleted = true;
        Pair(final, qualifier.m_winningTeamID, user);
        Tell(On, InFinal, false);
        return false;
    }
    stages[3]->m_bCompleted = true;
    return EndWithFinal(final, LostFinal);
}
