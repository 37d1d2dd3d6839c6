#include "services/NetworkManager.h"
#include "flow/GameProgram.h"
#include "foundation/CDebugSettings.h"
#include "foundation/DebugUtils.h"

using Event = EventManager::eGameEvents;

void NetworkManager::OnInstanceCreated() {
    DebugUtils::Log("NetworkManager:OnInstanceCreated");
    ReInitialize();
    auto& events = EventManager::Instance();
    events.RegisterEvent(Event::ALL_USER_DATA_RETRIVED, this, &NetworkManager::OnAllUserDataRetrived);
    events.RegisterEvent(Event::RegistrationCompleted, this, &NetworkManager::OnRegistrationCompleted);
}
void NetworkManager::ReInitialize() {
    m_bIsOnline = false;
    DebugUtils::Log("ReInitialize m_bIsOnline : False");
    m_bIsNetworkFree = m_bIsOnline;
}
void NetworkManager::OnAllUserDataRetrived(const GameEventArguments&) {
    DebugUtils::Log("Event Raised");
    if (const auto program = GameProgram::Instance()) program->Run(program->AllDataRetrive());
}
void NetworkManager::OnRegistrationCompleted(const GameEventArguments& arguments) {
    if (const auto program = GameProgram::Instance(); program && arguments.size() >= 2)
        program->RegisterUserCallBack(std::any_cast<bool>(arguments[0]), std::any_cast<int>(arguments[1]));
}

namespace {
bool IsSignedInToSaveScore() {
    DebugUtils::Log("$$$$$$$$$$$$$$$$$$$$$$$$$ Saving Score ");
    const auto program = GameProgram::Instance();
    const bool isKnown = program && (program->LocalUserLoggedInOrNot() || UserManager::Instance().IsLoggedin());
    if (isKnown)
        DebugUtils::Log("***SaveScore 1***");
    else
        DebugUtils::Warning("User was not logged in while trying to save score to server");
    return isKnown;
}
} // namespace

void ScoreManager::SaveScore() {
    if (!IsSignedInToSaveScore()) return;
    m_eState = LB_State::FETCHING_SCORE;
    GameProgram::Instance()->SaveScoreCompleted();
}
void ScoreManager::GetLeaderboardRankingsForEvent(std::string_view leaderboard) {
    DebugUtils::Log("GetLeaderboardRankingsForEvent " + std::string(leaderboard));
}
void ScoreManager::SaveScoreForEvent(const std::string&, int) {
    if (!CDebugSettings::IsOn(&CDebugSettings::RunningForPCBuild)) IsSignedInToSaveScore();
}
void ScoreManager::GetUserRankingForEvent(std::string_view leaderboard) {
    DebugUtils::Log("GetUserRankingForEvent " + std::string(leaderboard));
}
void ScoreManager::GetUserRanking() {
    DebugUtils::Log("GetUserRanking");
    m_eState = LB_State::LB_USER_RANK;
}
void ScoreManager::GetGlobalLeaderBoard() {
    DebugUtils::Log("GetGlobalLeaderBoard");
    m_eState = LB_State::LB_GLOBAL;
}
