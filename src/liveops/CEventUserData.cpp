/*
 * Passes what happens in an event on to that event's save and reads the progress back. The
 * reporting and reading methods find the save by event id through GetSaveInfo; without one,
 * reports do nothing and readers return a fallback, so callers need not check first. Which events
 * are being played is tracked apart from the saves, in m_CurrentPlayedEventIds.
 */
#include "liveops/CEventUserData.h"
#include "foundation/DebugUtils.h"

using Save = CEventSaveBase;

std::string CEventSaveBase::ToString() const {
    return "[CEventSaveBase: EventId=" + std::to_string(m_EventId) + ", Type=" + std::to_string(m_Type) +
           ", MatchesPlayed:" + std::to_string(m_MatchesPlayed) + "]";
}
void CEventSaveBase::EventSelected(int event, int type) {
    m_EventId = event;
    m_Type = type;
}
void CEventSaveBase::MatchFinished(bool) {
    // The result is not looked at, so lost matches count too; a match for which
    // CheckMatchAlreadyWon is true is left out.
    if (!CheckMatchAlreadyWon()) ++m_MatchesPlayed;
}

// Returns null on both paths and creates no save. For an event already being played it changes
// nothing; otherwise it records the event and its type before logging the warnings, whatever the
// type is.
std::shared_ptr<Save> CEventUserData::EventSelected(int event, int type) {
    if (IsEventBeingPlayed(event)) return nullptr;
    m_LastPlayedEvent = event;
    m_CurrentEventType = type;
    const std::string kind = std::to_string(type);
    DebugUtils::Warning("EventUserData::EventSelected, Invalid event type:" + kind);
    DebugUtils::Warning("EventUserData::EventSelected, event data not created :" + kind + " ID:" + std::to_string(event));
    return nullptr;
}
std::shared_ptr<Save> CEventUserData::GetSaveInfo(int event) const {
    // Reads through each pointer up to the match, so m_SaveData must not hold null. The caller
    // shares ownership of the result, which keeps the save alive during a forwarded call.
    const auto save = std::ranges::find(m_SaveData, event, [](const auto& held) { return held->m_EventId; });
    return save == m_SaveData.end() ? nullptr : *save;
}
bool CEventUserData::IsEventBeingPlayed(int event) const {
    return std::ranges::find(m_CurrentPlayedEventIds, event) != m_CurrentPlayedEventIds.end();
}
// Takes the event off the list of those being played; an id that is not listed skips the erase,
// which must not be given end(). Saves in m_SaveData stay, and the result is false in either case.
bool CEventUserData::RemoveEventData(int event) {
    const auto played = std::ranges::find(m_CurrentPlayedEventIds, event);
    if (played != m_CurrentPlayedEventIds.end()) m_CurrentPlayedEventIds.erase(played);
    if (m_LastPlayedEvent == event) m_LastPlayedEvent = -1;
    return false;
}

// --- Progress of matches, passed on to the event's save

void CEventUserData::MatchStarted(int event, bool isReplay, int stage, int match) {
    if (const auto save = GetSaveInfo(event)) save->MatchStarted(isReplay, stage, match);
}
void CEventUserData::StartedHumanInnings(int event, int innings, bool isBatting) {
    if (const auto save = GetSaveInfo(event)) save->StartedHumanInnings(innings, isBatting);
}
void CEventUserData::EndHumanInnings(int event, int innings, bool isBatting) {
    if (const auto save = GetSaveInfo(event)) save->EndHumanInnings(innings, isBatting);
}
void CEventUserData::WicketTaken(int event, const std::vector<std::string>& facts) {
    if (const auto save = GetSaveInfo(event)) save->WicketTaken(facts);
}
void CEventUserData::MatchFinished(int event, bool isWon) {
    if (const auto save = GetSaveInfo(event)) save->MatchFinished(isWon);
}
void CEventUserData::SeasonEnd(int event, bool isWon) {
    if (const auto save = GetSaveInfo(event)) save->SeasonEnd(isWon);
}
void CEventUserData::OverFinished(int event, const std::vector<std::string>& facts) {
    if (const auto save = GetSaveInfo(event)) save->OverFinished(facts);
}
void CEventUserData::TournamentFinished(int event, bool isWon) {
    if (const auto save = GetSaveInfo(event)) save->TournamentFinished(isWon);
}
void CEventUserData::EventFinished(int event) {
    if (const auto save = GetSaveInfo(event)) save->EventFinished();
}
void CEventUserData::TournamentOverSanityCheck(int event) {
    if (const auto save = GetSaveInfo(event)) save->TournamentOverSanityCheck();
}
void CEventUserData::SetSelectedTeam(int event, int team) {
    if (const auto save = GetSaveInfo(event)) save->SetSelectedTeam(team);
}
void CEventUserData::InitUserSaveWithTourInfo(int event, const std::shared_ptr<CWorldTourData>& tour) {
    if (const auto save = GetSaveInfo(event)) save->InitUserSaveWithTourInfo(tour);
}

// --- Reading the progress from the event's save

int CEventUserData::GetTrophiesWon(int event) const {
    const auto save = GetSaveInfo(event);
    // This fallback cannot be mistaken for a number of trophies, as 0 could.
    return save ? save->GetTrophiesWon(event) : -99;
}
bool CEventUserData::IsEventWon(int event) const {
    const auto save = GetSaveInfo(event);
    return save && save->IsEventWon();
}
std::optional<CEventRewards> CEventUserData::GetAchievableRewards(int event) const {
    const auto save = GetSaveInfo(event);
    // An empty result has two possible reasons: there is no save for this event, or the save
    // itself returned none.
    return save ? save->GetAchievableRewards(event) : std::nullopt;
}
std::vector<int> CEventUserData::GetCurrentMatchInfo(int event) const {
    const auto save = GetSaveInfo(event);
    return save ? save->GetCurrentMatchInfo() : std::vector<int>();
}
bool CEventUserData::IsTournamentLost(int event) const {
    const auto save = GetSaveInfo(event);
    return save && save->IsTournamentLost();
}
std::optional<CEventRewards> CEventUserData::GetInventoryRewards(int event, int buffer) const {
    const auto save = GetSaveInfo(event);
    return save ? save->GetInventoryRewards(event, buffer) : std::nullopt;
}
int CEventUserData::GetPlayingCountryId(int event) const {
    const auto save = GetSaveInfo(event);
    return save ? save->GetPlayingCountryId() : -1;
}
int CEventUserData::getXP(int event) const {
    const auto save = GetSaveInfo(event);
    // Here 0 can mean a missing save as well as no XP.
    return save ? save->getXP(event) : 0;
}
int CEventUserData::GetSelectedTeam(int event) const {
    const auto save = GetSaveInfo(event);
    return save ? save->GetSelectedTeam() : -1;
}
int CEventUserData::GetMatchesPlayed(int event) const {
    const auto save = GetSaveInfo(event);
    // -1 tells an event without a save from one whose save has counted no match yet, which gives
    // 0.
    return save ? save->m_MatchesPlayed : -1;
}
