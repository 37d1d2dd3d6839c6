// The way into a cup, and on with the match in it that the user has left.
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/CGameSettings_Tournaments.h"
#include "data/DataManager.h"
#include "data/SerializedSave.h"
#include "data/TournamentData.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "flow/MatchSetUp.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "match/BookedBall.h"
#include "match/CCheckPointData.h"
#include "match/CGameModuleHandler.h"
#include "menus/UnfinishedMatches.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"

namespace S = CGameSettings;
using GameMode = CGameFSM_EGameMode;

namespace Tournaments {
namespace {
// The match that the user has left. Null if there is none, or if its result is already recorded.
std::shared_ptr<CMatchData> FindSavedMatch(CGameFSM& game, const CupPlan& cup) {
    const std::string file = S::GetFileNameFromTournamentMode(cup.Tournament);
    const auto saved = LoadUnfinishedMatch(file);
    const auto& tour = CurrentTour(game, cup);
    if (!saved || !tour) return nullptr;
    const auto next = NextMatch(Stages(game, cup), tour->m_UserTeamId);
    const auto setUp = S::GetPaidMatchSetup(cup.MatchSetUpKey);
    const std::string& match = saved->m_UserMatchData->m_Once;
    if (match != tour->m_LastMatchPlayed && !(setUp && setUp->m_InPlaceOf == match) && next &&
        saved->m_UserMatchData->m_TeamId == tour->m_UserTeamId && Plays(*next, saved->m_OpponentMatchData->m_TeamId))
        return saved;
    // The game was closed while the result of this match was being recorded, or the user plays another cup since, which he began
    // on another device. The saved match must not be taken for the next one.
    SerializedSave::DeleteFile(file);
    return nullptr;
}
void SelectNextMatch(CGameFSM& game, const CupPlan& cup) {
    const int user = CurrentTour(game, cup)->m_UserTeamId;
    S::SetUserTeamID(user);
    game.SetAllPlayerAndTeamData();
    SetCurrentMatch(game, cup, NextMatch(Stages(game, cup), user));
}
// False if no match of the cup is set up.
bool GoOnWithSetUp(CGameFSM& game, const CupPlan& cup) {
    const auto point = S::GetData(cup.MatchSetUpKey).empty() ? nullptr : S::GetCheckPointData(cup.Tournament);
    if (!point || !CurrentTour(game, cup)) return false;
    const int user = CurrentTour(game, cup)->m_UserTeamId;
    const auto next = NextMatch(Stages(game, cup), user);
    // The match that was set up is the next one of the tournament, with one exception: the user paid to play a lost match again,
    // but gave up because the answer was lost. What was paid then counts for the next match, which may be one of another cup, and
    // of another side of his.
    if (!next || point->m_UserTeamID != user || !Plays(*next, point->m_OppoTeamID)) return false;
    SelectNextMatch(game, cup);
    game.ResumeCheckPoint(*point);
    // Back from the choice of a ground leads to the tournament's own page. Without this line, the user could not get there until
    // the next match is paid.
    if (const auto grounds = game.GetStateByTransitionEvent(CGameState_StateEvents::STADIUM_SELECTION_STATE))
        grounds->m_lastState = game.GetStateByTransitionEvent(cup.State);
    return true;
}
} // namespace

void LoadProgress(const CupPlan& cup) {
    auto& game = *CGameFSM::S_FSM;
    game.m_CurrentFixtureTourID = cup.TourId;
    S::m_UserTourProgressData = cup.CupProgressKey;
    S::m_CurrentTournamentQualifierMatchCount = cup.LeagueMatchesPerTeam;
    cup.HasGroups ? game.LoadCurrentGroupFixtureTeamData(cup.CupProgressKey) : game.LoadTournamentData(cup.CupProgressKey);
}
bool Load(const CupPlan& cup) {
    const auto& all = DataManager::Instance()->tournamentData.tournamentUnlockData;
    const auto data = std::ranges::find(all, cup.Tournament, &TournamentUnlockData::m_TournamentMode);
    SetCurrentMode(GameMode::QPLTournament, &cup);
    S::m_CurrentTournamentID = cup.Key;
    S::m_LockTournamentOnReset = data != all.end() && data->m_LockOnReset;
    LoadProgress(cup);
    return MatchSetUp::LoadTeams(GameMode::QPLTournament, cup.Key);
}
bool OfferSavedMatch(const CupPlan& cup) {
    auto& game = *CGameFSM::S_FSM;
    if (!FindSavedMatch(game, cup)) return false;
    SelectNextMatch(game, cup);
    return UnfinishedMatches::Offer();
}
void Open(const CupPlan& cup) {
    // The saved match comes first: its set-up may still exist, because that is only deleted after the first ball.
    if (!OfferSavedMatch(cup) && !GoOnWithSetUp(*CGameFSM::S_FSM, cup)) OpenPage(cup);
}
void OpenPage(const CupPlan& cup) {
    auto& game = *CGameFSM::S_FSM;
    const auto& tour = CurrentTour(game, cup);
    if (!tour || tour->m_UserTeamId == 0) return game.ChangeStateToTeamSelection();
    S::SetUserTeamID(tour->m_UserTeamId);
    game.SetAllPlayerAndTeamData();
    game.DisplayTournamentNextPage();
}
GoOnObstacle GoOn(const UnfinishedMatch& match) {
    const auto cup = std::ranges::find(AllCups(), match.SaveFile,
                                       [](const CupPlan* each) { return S::GetFileNameFromTournamentMode(each->Tournament); });
    if (cup == AllCups().end()) return GoOnObstacle::EventOver;
    auto& game = *CGameFSM::S_FSM;
    S::Tournament_Match_Id = "tm_" + S::RandomString(10);
    if (!Load(**cup)) return GoOnObstacle::NotLoaded;
    UnfinishedMatches::AddCurrentMatchToUnfinishedList(); // now, because the user may leave it again before a ball is saved
    if (const auto saved = FindSavedMatch(game, **cup)) {
        SelectNextMatch(game, **cup);
        game.ModuleHandler()->m_Tournamentmatchdata = saved;
        game.ResumeMatch_QPLTournament();
    } else if (!GoOnWithSetUp(game, **cup)) {
        OpenPage(**cup); // the result of the match is already recorded
    }
    return GoOnObstacle::None;
}
std::vector<UnfinishedMatch> FindPaidMatches() {
    std::vector<UnfinishedMatch> all;
    for (const auto* cup : AllCups())
        if (const auto setUp = S::GetPaidMatchSetup(cup->MatchSetUpKey))
            all.push_back({S::GetFileNameFromTournamentMode(cup->Tournament), "", nullptr, setUp});
    return all;
}
} // namespace Tournaments
