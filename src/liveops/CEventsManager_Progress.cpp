/*
 * Passes the steps of a match or tournament on to the user's record of the current event, and
 * reads the progress back from it. A call goes from the manager through UserDataOfCurrentEvent to
 * a CEventUserData, which hands it to the save of that event. EventSelected has to come first,
 * because it sets m_CurrentPlayingEventId and asks for the save. Without a matching record the
 * getters return fallbacks and the progress calls change no save. Some steps also store the
 * profile or request the leaderboard again, whether or not there is a record.
 */
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/DebugUtils.h"
#include "liveops/CEventBase.h"
#include "liveops/CEventUserData.h"
#include "liveops/CEventsManager.h"
#include "liveops/CLeaderBoardInfo.h"
#include "liveops/EventConstants.h"
#include "loading/StorageManager.h"
#include "platform/core/Describe.h"
#include "tournaments/CWorldTour.h"

namespace {
void Log(const std::string& text) { DebugUtils::Log(text, 0, DebugCategory::EVENTS); }
void UpdateUserProfile() {
    StorageManager::Instance().UpdateCommonCollection(StorageManager::LoadUpdateNetworkCall::UpdateUserProfile);
}
} // namespace

std::shared_ptr<CEventUserData> CEventsManager::GetUserSaveByID(int id) const {
    // The search goes by the events being played, not by the saves, so a save that is kept after
    // its event was removed from that list is not reachable from here.
    const auto player = std::ranges::find_if(m_UserSaveData, [id](const auto& record) { return record->IsEventBeingPlayed(id); });
    return player == m_UserSaveData.end() ? nullptr : *player;
}
std::shared_ptr<CEventSaveBase> CEventsManager::GetSaveDataFromID(int id) const {
    const auto player = GetUserSaveByID(id);
    return player ? player->GetSaveInfo(id) : nullptr;
}
void CEventsManager::SetSelectedTeam(int team) {
    if (const auto player = UserDataOfCurrentEvent()) player->SetSelectedTeam(m_CurrentPlayingEventId, team);
}
int CEventsManager::GetSelectedTeam() const {
    const auto player = UserDataOfCurrentEvent();
    return player ? player->GetSelectedTeam(m_CurrentPlayingEventId) : -1;
}
std::vector<int> CEventsManager::GetCurrentMatchInfo() const {
    const auto player = UserDataOfCurrentEvent();
    return player ? player->GetCurrentMatchInfo(m_CurrentPlayingEventId) : std::vector<int>();
}
int CEventsManager::GetPlayingCountryId() const {
    const auto player = UserDataOfCurrentEvent();
    // 0 means that no record holds the event. A record without a save for it answers -1 instead,
    // which CEventsProgressState takes as a reason to let the user choose a team.
    return player ? player->GetPlayingCountryId(m_CurrentPlayingEventId) : 0;
}
bool CEventsManager::IsEventWon() const {
    const auto player = UserDataOfCurrentEvent();
    return player && player->IsEventWon(m_CurrentPlayingEventId);
}
int CEventsManager::GetTrophiesWon(Id id) const {
    const int event = id.value_or(m_CurrentPlayingEventId);
    const auto player = GetUserSaveByID(event);
    // 0 is the answer without a record, -99 that of a record without a save.
    return player ? player->GetTrophiesWon(event) : 0;
}
bool CEventsManager::IsTournamentLost() const {
    const auto player = UserDataOfCurrentEvent();
    return player && player->IsTournamentLost(m_CurrentPlayingEventId);
}
void CEventsManager::TournamentOverSanityCheck() {
    if (const auto player = UserDataOfCurrentEvent()) player->TournamentOverSanityCheck(m_CurrentPlayingEventId);
}
int CEventsManager::GetMatchesPlayed() const {
    const auto player = UserDataOfCurrentEvent();
    // -2 tells a missing record apart from a record without a save, which answers -1.
    return player ? player->GetMatchesPlayed(m_CurrentPlayingEventId) : -2;
}
std::optional<CEventRewards> CEventsManager::GetAchievableRewards() const {
    const auto player = UserDataOfCurrentEvent();
    return player ? player->GetAchievableRewards(m_CurrentPlayingEventId) : std::nullopt;
}
std::optional<CEventRewards> CEventsManager::GetInventoryRewards(Id id, int buffer) const {
    const int event = id.value_or(m_CurrentPlayingEventId);
    const auto player = GetUserSaveByID(event);
    return player ? player->GetInventoryRewards(event, buffer) : std::nullopt;
}
int CEventsManager::GetXP() const {
    const auto player = UserDataOfCurrentEvent();
    return player ? player->getXP(m_CurrentPlayingEventId) : 0;
}
void CEventsManager::InitUserSaveWithTourInfo(const std::shared_ptr<CWorldTourData>& tour) {
    if (const auto player = UserDataOfCurrentEvent()) return player->InitUserSaveWithTourInfo(m_CurrentPlayingEventId, tour);
    DebugUtils::Warning("EventManager::InitUserSaveWithTourInfo, user data not found:Current playing ID:" +
                        std::to_string(m_CurrentPlayingEventId));
}

// --- Choosing an event, and restarting its tour

void CEventsManager::EventSelected(int id, int type) {
    // Set first, because GetInfoCurrentEvent below asks for the leaderboard of the current event.
    m_CurrentPlayingEventId = id;
    // Selecting an event that is already being played keeps its save and progress.
    if (!GetUserSaveByID(id)) {
        Log("Event data created :" + std::to_string(id));
        // The front record takes in each newly selected event; a record is only created here when
        // there is none at all.
        if (m_UserSaveData.empty()) m_UserSaveData.push_back(std::make_shared<CEventUserData>());
        // The record may return null instead of a save, and then there is nothing to give the tour
        // to.
        if (const auto save = m_UserSaveData.front()->EventSelected(id, type)) save->InitUserSaveWithTourInfo(_tourdata);
        SaveProfile();
    }
    CLeaderBoardInfo::GetInfoCurrentEvent();
}
void CEventsManager::ResetWDSTourData() {
    if (!_tourdata || !_tourdata->Tour) return;
    // Only the first season is reset. at() throws if that season has fewer than four stages, and
    // stages after the fourth keep their teams and winners.
    const auto& stages = _tourdata->Tour->m_lstOfSeason.at(0)->m_lstOfFixtures;
    for (size_t stage = 0; stage < 4; ++stage)
        for (const auto& match : stages.at(stage)->m_lstOfTeam) {
            match->m_winningTeamID = -1;
            if (stage > 0) match->m_team1ID = match->m_team2ID = 0; // the earlier stages decide which teams play here
        }
}

// --- Progress of matches and tournaments

void CEventsManager::MatchStarted(bool isReplay, int stage, int match) {
    if (const auto player = UserDataOfCurrentEvent()) player->MatchStarted(m_CurrentPlayingEventId, isReplay, stage, match);
}
void CEventsManager::StartedHumanInnings(int innings, bool isBatting) {
    if (const auto player = UserDataOfCurrentEvent()) player->StartedHumanInnings(m_CurrentPlayingEventId, innings, isBatting);
    // Comes after the record has been told of the innings, so that the update can include it.
    UpdateUserProfile();
}
void CEventsManager::EndHumanInnings(int innings, bool isBatting) {
    if (const auto player = UserDataOfCurrentEvent()) player->EndHumanInnings(m_CurrentPlayingEventId, innings, isBatting);
}
void CEventsManager::WicketTaken(const std::vector<std::string>& facts) {
    if (const auto player = UserDataOfCurrentEvent()) player->WicketTaken(m_CurrentPlayingEventId, facts);
}
void CEventsManager::OverFinished(const std::vector<std::string>& facts) {
    if (const auto player = UserDataOfCurrentEvent()) player->OverFinished(m_CurrentPlayingEventId, facts);
}
void CEventsManager::MatchFinished(bool isWon) {
    // The record has to take in the result before the profile is updated below.
    if (const auto player = UserDataOfCurrentEvent()) player->MatchFinished(m_CurrentPlayingEventId, isWon);
    CLeaderBoardInfo::GetInfoCurrentEvent();
    UpdateUserProfile();
}
void CEventsManager::SeasonEnd(bool isWon) {
    if (const auto player = UserDataOfCurrentEvent()) player->SeasonEnd(m_CurrentPlayingEventId, isWon);
}
void CEventsManager::TournamentFinished(bool isWon) {
    if (const auto player = UserDataOfCurrentEvent()) {
        // The save must receive the result before the next call sets it up from _tourdata again.
        // The other way round, the result would be applied to the new tour.
        player->TournamentFinished(m_CurrentPlayingEventId, isWon);
        player->InitUserSaveWithTourInfo(m_CurrentPlayingEventId, _tourdata);
    }
    // Saved after both calls, so that what is stored reflects the result and the newly set up
    // tour.
    SaveProfile();
    CLeaderBoardInfo::GetInfoCurrentEvent();
}
void CEventsManager::EventFinished(int id) {
    if (const auto player = GetUserSaveByID(id)) {
        player->EventFinished(id);
        // Forgets the match numbers of all events, not just this one, so the next match to ask for
        // a number gets 1 again. Nothing is reset if no record holds the event.
        m_EventPlvUnq.Reset();
    }
    SaveProfile();
}

// --- Saving the user's record

void CEventsManager::SaveProfile() { StorageManager::Instance().SaveOrUpdateUserDataForEvents(); }
std::string CEventsManager::ObjectToJsonUserProfile() const {
    std::vector<std::string> records;
    // A record enters the list as a string, so a record whose text is JSON itself ends up as
    // quoted text inside the outer JSON.
    for (const auto& player : m_UserSaveData) records.push_back(player->ToString());
    std::string text = WriteJson(records);
    Log("ObjectToJsonUserProfile::\n" + text);
    return text;
}
void CEventsManager::FlushUserEventData() {
    // A separate copy of the ids is needed, because RemoveEventData changes the records' own
    // lists.
    std::vector<int> stale;
    for (const auto& player : m_UserSaveData)
        stale.insert(stale.end(), player->m_CurrentPlayedEventIds.begin(), player->m_CurrentPlayedEventIds.end());
    // Strikes out the published events and leaves the stale ones: with 3, 5 and 8 being played and
    // 5 and 9 published, 3 and 8 remain. If nothing is published, every id remains. One published
    // event strikes out one entry, so this relies on an id being listed only once.
    for (const auto& event : m_lstEvents)
        if (const auto played = std::ranges::find(stale, event->GetId()); played != stale.end()) stale.erase(played);
    std::string ids;
    for (const int id : stale) ids += " " + std::to_string(id);
    Log("Extra data present for idds :" + ids);
    for (const int id : stale) RemoveEventData(id);
}
void CEventsManager::RemoveEventData(int id) {
    Log("Removing event data :" + std::to_string(id));
    if (const auto player = GetUserSaveByID(id)) player->RemoveEventData(id);
}
