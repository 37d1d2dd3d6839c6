// The teams of the current mode, and the way from choosing them to the toss.
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBPlayerManagement.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "data/DataManager.h"
#include "data/ExtensionMethods_Players.h"
#include "data/PlayerProgress.h"
#include "flow/CGameFSM.h"
#include "flow/MatchSetUp.h"
#include "foundation/UIManager.h"
#include "match/COvers.h"
#include "platform/core/Describe.h"
#include "services/PlatformServices.h"

void CGameFSM::SetAllPlayerAndTeamData() {
    ClearAllPlayerAndTeamData();
    const auto data = DataManager::Instance();
    m_TeamData = std::make_shared<CQBTeamManagement>(data->teamsData);
    PlayerData = std::make_shared<CQBPlayerManagement>();
    for (const auto& player : data->playersData)
        PlayerData->m_lstOfPlayers.push_back(ExtensionMethods::CreateCQBModelPlayer(*player));
    SetUserTeamPlayerData();
}
void CGameFSM::ClearAllPlayerAndTeamData() {
    m_TeamData = nullptr;
    PlayerData = nullptr;
}
void CGameFSM::SetUserTeamPlayerData() { SetTeamPlayerDataForMultiplayer(CGameSettings::UserTeamID()); }
void CGameFSM::SetTeamPlayerDataForMultiplayer(int teamId) {
    m_UserCQBTeam = m_TeamData ? m_TeamData->GetTeamByID(teamId) : nullptr;
    PlayerIds = m_UserCQBTeam ? m_UserCQBTeam->Players() : std::vector<int>();
}

Task<> CGameFSM::SetInitialPlaying11(int teamId) {
    if (co_await CGameSettings::GetPlayerCardsFromServer(teamId)) co_return;
    const auto cards = CGameSettings::DefaultCards(teamId);
    if (!cards->empty()) co_await CGameSettings::SetPlayerCardsOnServer(teamId, cards);
}

void CGameFSM::TeamSelectionNextButtonClicked(int userTeam, int opponentTeam, int stadium, std::shared_ptr<COvers> overs) {
    MatchSetUp match;
    match.UserTeamId = userTeam;
    match.OpponentTeamId = opponentTeam;
    match.Stadium = stadium;
    match.ApplyAllExceptOvers();
    CGameSettings::m_userPlayedTutorial = CGameSettings::GetUserPlayerTutorial();
    if (!CGameSettings::m_userPlayedTutorial) return;
    CGameSettings::MaxBallToLoopAGame = MatchSetUp::BallsPerInnings(overs->m_NumberOfOver);
    if (IsMultiplayerGame() && !ResumeMatch) return TransitionTo(StateEvents::TOSS_STATE);
    CGameSettings::PowerPlayOvers = overs->m_PowerPlayOver;
    ChangeToSwapPlayerState();
}

void CGameFSM::Replenish(int playerId) {
    if (!CGameSettings::GetPlayerID_HasKey(playerId)) return;
    PlayerProgress::ClearFatigue(playerId);
    if (UIManager::Instance()) UIManager::Instance()->ShowTextAnim("PLAYER REPLENISHED", 57, Vec3(0), {0, 175, 0}, 1.5f, 1, 1);
}

// These functions are declared in data/, where all code can use them, and defined here, where the loaded teams are known.
std::shared_ptr<CQBPlayerManagement> CQBPlayerManagement::Current() {
    return CGameFSM::S_FSM ? CGameFSM::S_FSM->PlayerData : nullptr;
}
std::shared_ptr<CQBTeam> CQBTeamManagement::FindTeam(int id) {
    const auto& teams = CGameFSM::S_FSM->m_TeamData;
    return teams ? teams->GetTeamByID(id) : nullptr;
}
std::string CQBTeamManagement::NameOfTeam(int id) {
    const auto side = FindTeam(id);
    return side ? side->TeamName() : "";
}
CQBTeamManagement::Names CQBTeamManagement::TeamNamesInMatch() {
    const auto [user, opponent] = CGameSettings::TeamIdsInMatch();
    return {NameOfTeam(user), NameOfTeam(opponent)};
}
