#include "services/NetworkManager.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"

using Event = EventManager::eGameEvents;

void NetworkManager::OnInstanceCreated() {
    DebugUtils::Log("NetworkManager:OnInstanceCreated");
    ReInitialize();
    auto& events = EventManager::Instance();
    events.RegisterEvent(Event::ALL_USER_DATA_RETRIVED, this, &NetworkManager::OnAllUserDataRetrived);
    events.RegisterEvent(Event::RegistrationCompleted, this, &NetworkManager::OnRegistrationCompleted);
}
void NetworkManager::DeRegisterEvents() {
    auto& events = EventManager::Instance();
    events.DeRegisterEvent(Event::ALL_USER_DATA_RETRIVED, this, &NetworkManager::OnAllUserDataRetrived);
    events.DeRegisterEvent(Event::RegistrationCompleted, this, &NetworkManager::OnRegistrationCompleted);
}
void NetworkManager::ReInitialize() {
    m_bIsOnline = false;
    DebugUtils::Log("ReInitialize m_bIsOnline : False");
    m_bIsNetworkFree = m_bIsOnline;
}
void NetworkManager::OnAllUserDataRetrived(const GameEventArguments&) {
    DebugUtils::Log("Event Raised");
    if (const auto machine = CGameFSM::S_FSM) machine->Run(machine->AllDataRetrive());
}
void NetworkManager::OnRegistrationCompleted(const GameEventArguments& arguments) {
    if (arguments.size() >= 2 && CGameFSM::S_FSM)
        CGameFSM::S_FSM->RegisterUserCallBack(std::any_cast<bool>(arguments[0]), std::any_cast<int>(arguments[1]));
}

void ScoreManager::SaveScore() {
    DebugUtils::Log("$$$$$$$$$$$$$$$$$$$$$$$$$ Saving Score ");
    if (!CGameFSM::S_FSM || (!CGameFSM::S_FSM->LocalUserLoggedInOrNot() && !UserManager::Instance().IsLoggedin()))
        return DebugUtils::Warning("User was not logged in while trying to save score to server");
    DebugUtils::Log("***SaveScore 1***");
    m_eState = LB_State::FETCHING_SCORE;
    CGameFSM::S_FSM->SaveScoreCompleted();
}
void ScoreManager::GetLeaderboardRankingsForEvent(std::string_view leaderboard) {
    DebugUtils::Log("GetLeaderboardRankingsForEvent " + std::string(leaderboard));
}
