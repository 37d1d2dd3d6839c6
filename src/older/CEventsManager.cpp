#include "liveops/CEventsManager.h"

#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/DebugUtils.h"
#include "liveops/CEventBase.h"
#include "liveops/CEventUserData.h"
#include "liveops/EventConstants.h"

namespace {
void Log(const std::string& text) { DebugUtils::Log(text, 0, DebugCategory::EVENTS); }
} // namespace

void CEventsManager::ReplayTournament() {
    if (EventSessionVars::PREV_COUNTRY_ID > 0) SetSelectedTeam(std::exchange(EventSessionVars::PREV_COUNTRY_ID, 0));
    CSceneLoadingHandler::Instance()->WdsTransitionState = CGameState_StateEvents::EVENTS_PROGRESS_STATE;
    CGameFSM::S_FSM->ScoreClickSkipCallback();
}

void CEventsManager::Showsave() const {
    for (const auto& player : m_UserSaveData) Log(player->ToString());
}

void CEventsManager::LogData() const {
    Log("Current Event ID::m_CurrentPlayingEventId::" + std::to_string(m_CurrentPlayingEventId));
    for (const auto& event : m_lstEvents) Log("event::" + event->ToString());
    for (const auto& player : m_UserSaveData) Log("user::" + player->ToString());
}
