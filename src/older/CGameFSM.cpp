#include "flow/CGameFSM.h"

#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Shot.h"
#include "data/DataManager.h"
#include "data/ExtensionMethods_Players.h"
#include "data/PlayerProgress.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/MatchSetUp.h"
#include "foundation/ModeEnums.h"
#include "liveops/CEventsManager.h"
#include "loading/CDownloadManager.h"
#include "loading/CMasterTables.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/SaveOnGoingMatchData.h"
#include "modes/ChaptersConfig.h"
#include "modes/SuperOverManager.h"
#include "platform/rendering/Rendering.h"
#include "presentation/MenuSounds.h"
#include "services/PlatformServices.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"

using enum CGameState_StateEvents;
namespace S = CGameSettings;
using Phase = CInGameState_StateEvents;
using enum CGameSettings_EGameScenes;

void CGameFSM::ChangeToQuickMatchState() { PushScreen(QUICK_MATCH_STATE); }

void CGameFSM::ChangeToTestMatchState() { PushScreen(TEST_MATCH_TEAM_SELECTION_STATE); }

void CGameFSM::ChangeStateToSuperOver() { PushScreen(SUPER_OVER_SELECTION_STATE); }

void CGameFSM::ChangeStateToMultiplayerTeamSelectionState() { TransitionTo(MULTI_PLAYER_TEAM_SELECTION_STATE); }

void CGameFSM::MultiplayerOpponentSelectPlay() { TransitionTo(MULTIPAYER_MATCH_START_STATE); }

void CGameFSM::OnMatchOfTheDayTeamSelectionBackClick() { GoBackFrom(StateEvents::MATCH_OF_THE_DAY_TEAMSELECTION_STATE); }

void CGameFSM::ShowRentOncePopup() {
    if (m_CommentaryRentOncePopup) m_CommentaryRentOncePopup->SetActive(true);
}

CMasterTables& CGameFSM::MasterTables() const { return CMasterTables::Instance(); }

Ref<CAssetDownloadManager> CGameFSM::AssetDownloadManager() const { return CGameManager::GetInstance<CAssetDownloadManager>(); }

CGameFSM::Picture CGameFSM::GetPlayerRaritySprite(int rank) const { return playerRarityImages.at(static_cast<size_t>(rank - 1)); }

CGameFSM::Picture CGameFSM::GetTeamTypeSprite(bool isBatting, int teamId) {
    return Load<Sprite>((isBatting ? "Country/BatsmanIcon/" : "Country/BallIcon/") + std::to_string(teamId));
}

CGameFSM::Picture CGameFSM::GetPlayerTypeSprite(CQBModelPlayer_EPlayerType type, int teamId) {
    using enum CQBModelPlayer_EPlayerType;
    const char* const folder = type == Batsman      ? "BatsmanIcon"
                               : type == AllRounder ? "AllRounderIcon"
                               : type == Bowler     ? "BallIcon"
                                                    : "WicketKeeperIcon";
    return Load<Sprite>(std::string("Country/") + folder + "/" + std::to_string(teamId));
}

Task<std::shared_ptr<CQBModelPlayer>> CGameFSM::GetWicketKeeperForNets() const {
    const auto player = co_await DataManager::Instance()->GetWicketKeeperFromTeam(m_NetsTeamID);
    co_return player ? ExtensionMethods::CreateCQBModelPlayer(*player) : nullptr;
}

void CGameFSM::SetOnGoingMatchGameData(const SaveOnGoingMatchData& match) {
    const auto* cup = Tournaments::CurrentCup();
    if (!cup) return;
    Tournaments::SetCurrentMatch(*this, *cup, match.m_OngoingMatchFixtureData);
    (cup->HasGroups ? m_lstOfCurrentGroupATeamStats : m_lstOfTeamStats) = match.m_GroupATeamStats;
    if (cup->HasGroups) m_lstOfCurrentGroupBTeamStats = match.m_GroupBTeamStats;
}

void CGameFSM::SetSuperOverBattingAndBowlingList() {
    if (const auto series = GetCurrentSuperOverManager()) series->LoadExcludedPlayers();
}

void CGameFSM::ChangeStateToQPLTournament() {
    if (const auto* cup = Tournaments::FindCup(S::m_CurrentTeamIdMode); cup && !cup->HasGroups) PushScreen(cup->State);
}

void CGameFSM::ChangeStateToGroupTournament() { PushScreen(StateEvents::GROUP_TOURNAMENT_STATE); }

void CGameFSM::ChangeStateToChampionsTrophy2013Tournament() { PushScreen(StateEvents::CHAMPIONS_TROPHY_2013_TOURNAMENT_STATE); }

void CGameFSM::ChangeStateToChampionsTrophy2022Tournament() { PushScreen(StateEvents::CHAMPIONS_TROPHY_2022_TOURNAMENT_STATE); }

void CGameFSM::ChangeStateToVornPremierLeagueTournament() { PushScreen(StateEvents::VORN_PREMIER_LEAGUE_TOURNAMENT_STATE); }

void CGameFSM::QuickMatchDailyObjectiveKeyPressed() { TransitionTo(StateEvents::DAILY_OBJECTIVE_STATE); }

void CGameFSM::OnBattingSelectionBack() { MenuSounds::PlayClick(); }

void CGameFSM::ReStartMatch(int stage, int matchId) {
    CEventsManager::Instance()->MatchStarted(true, stage, matchId);
    ModuleHandler()->DestroyAllAvatar();
    InGameChangeStateTo(Phase::None);
    ModuleHandler()->CleanUpAfterMatch();
    CSceneLoadingHandler::Instance()->SwitchLevel(GameSceneUI, GameScene_00);
}

void CGameFSM::OnReplayButtonClicked() {
    MenuSounds::PlayClick();
    InGameChangeStateTo(Phase::ScoreState);
}

void CGameFSM::OnQuitToGameButtonClicked() {
    Time::SetScale(1);
    MenuSounds::PlayClick();
}

void CGameFSM::SetRegionAndGridInfo(const std::string& region, const std::string&) { CGameSettings::ShotRegion = region; }

Routine CGameFSM::downloadStadium() { co_return; } // does nothing, because all stadiums are on the device

void CGameFSM::ChangeStateToReplay() { InGameChangeStateTo(CInGameState_StateEvents::ReplayState); }

// Clears the fatigue of players who have rested long enough, without a message to the user.
void CGameFSM::FetchOwnedPlayers() {
    if (!m_UserCQBTeam || !PlatformServices::Instance()->CanFetchPlayerData()) return;
    for (const int id : PlayerIds) {
        if (!CGameSettings::GetPlayerOwn(id) || !CGameSettings::GetIsPlayerFatigue(id)) continue;
        constexpr const char* form = "dd-MM-yyyy HH:mm:ss";
        const auto start = DateTime::Parse(CGameSettings::GetPlayerStartFatigueTime(id), form);
        const auto end = DateTime::Parse(CGameSettings::GetPlayerEndFatigueTime(id), form);
        if (!start || !end || *end <= *start || GetCurrentServerTime() > *end)
            PlayerProgress::ClearFatigue(id);
        else
            CGameSettings::SetPlayerCurrentFatigue(id, 100.0f *
                                                           static_cast<float>(end->Seconds - GetCurrentServerTime().Seconds) /
                                                           static_cast<float>(end->Seconds - start->Seconds));
    }
}

Vec3 CGameFSM::GetVelocityAfterBounce(Vec3 start, Vec3 end, Vec3 velocity, float friction) const {
    return ModuleHandler()->GetVelocityAfterBounce(start, end, velocity, friction);
}
