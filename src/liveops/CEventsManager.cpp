/*
 * Answers questions about the published events, mostly by finding one event in m_lstEvents and
 * reading a single value from it. FindEvent uses the id it is given or else
 * m_CurrentPlayingEventId, so a getter without an id follows the selected event. When the id
 * matches no event, these getters return a fallback instead of failing, and a caller cannot tell a
 * fallback of 0 from a real value. IsEventStarted and IsEventFinished compare times with the date
 * from CGameTimer.
 */
#include "liveops/CEventsManager.h"
#include "foundation/CGameTimer.h"
#include "foundation/DebugUtils.h"
#include "liveops/CEventBase.h"
#include "platform/core/Describe.h"

namespace {
DateTime Now() { return CGameTimer::Instance()->serverDate(); }
// Returns whether `moment` has passed. Logs both times and the seconds between them under the name `what`.
bool HasPassed(DateTime moment, const char* what) {
    // Read once, so that the log and the result use the same time.
    const DateTime now = Now();
    constexpr const char* form = "dd-MM-yyyy HH:mm:ss";
    DebugUtils::Log(what + moment.Format(form) + "\tNow:" + now.Format(form) +
                        " ts:" + std::to_string(moment.Seconds - now.Seconds),
                    0, DebugCategory::EVENTS);
    // A moment equal to now counts as passed. With the moment at 100 s and now at 130 s, the log
    // shows ts:-30 and the result is true.
    return moment <= now;
}
} // namespace

void CEventsManager::AddEvent(std::shared_ptr<CEventBase> event) {
    DebugUtils::Log("EventManager:Addevent ::" + event->ToString(), 0, DebugCategory::EVENTS);
    // The move leaves `event` empty, so the log line above has to come first.
    m_lstEvents.push_back(std::move(event));
}
std::shared_ptr<CEventBase> CEventsManager::GetEventByID(int id) const {
    // If two events share an id, the one added first is found.
    const auto event = std::ranges::find(m_lstEvents, id, [](const auto& published) { return published->GetId(); });
    return event == m_lstEvents.end() ? nullptr : *event;
}
int CEventsManager::GetFirstEventID() const { return m_lstEvents.empty() ? -1 : m_lstEvents.front()->GetId(); }
bool CEventsManager::IsEventStarted() const {
    // IsEventAvailable keeps front() from being called on an empty list.
    return IsEventAvailable() && HasPassed(m_lstEvents.front()->GetStartTime(), "IsEventStarted::Start time :");
}
// With no published event the id is -1, for which GetEndTime returns the current time, so the
// answer is true.
bool CEventsManager::IsEventFinished() const { return HasPassed(GetEndTime(GetFirstEventID()), "IsEventFinished::End time :"); }

int CEventsManager::GetMinTier() const {
    const auto event = FindEvent();
    return event ? event->GetMinTier() : 0;
}
int CEventsManager::GetMaxTier() const {
    const auto event = FindEvent();
    return event ? event->GetMaxTier() : 15;
}
std::vector<int> CEventsManager::GetSpecificCards() const {
    const auto event = FindEvent();
    return event ? event->GetSpecificCards() : std::vector<int>();
}
int CEventsManager::GetCost(GameCurrency currency) const {
    const auto event = FindEvent();
    return event ? event->GetCost(currency) : 0;
}
int CEventsManager::GetId() const {
    const auto event = FindEvent();
    return event ? event->GetId() : 0;
}
int CEventsManager::GetType(Id id) const {
    const auto event = FindEvent(id);
    return event ? event->GetType() : 0;
}
std::optional<DateTime> CEventsManager::GetStartTime(Id id) const {
    const auto event = FindEvent(id);
    return event ? std::optional(event->GetStartTime()) : std::nullopt;
}
DateTime CEventsManager::GetEndTime(Id id) const {
    const auto event = FindEvent(id);
    return event ? event->GetEndTime() : Now();
}
std::string CEventsManager::GetLeaderBoardName() const {
    const auto event = FindEvent();
    return event ? event->GetLeaderBoardName() : "testLeaderBoard";
}
int CEventsManager::GetLeaderBoardType() const {
    const auto event = FindEvent();
    return static_cast<int>(event ? event->GetLeaderBoardType() : LeaderBoardType::Default);
}
const CEventLeaderBoardData* CEventsManager::GetLeaderboardData(Id id) const {
    const auto event = FindEvent(id);
    // The pointer does not keep the event alive, so it must not be used once ClearEvents has
    // dropped the event.
    return event ? &event->GetLeaderboardData() : nullptr;
}
const CEventLeaderBoardRewards* CEventsManager::GetRewards(int index) const {
    const auto event = FindEvent();
    return event ? event->GetRewards(index) : nullptr;
}
int CEventsManager::GetRewardsCount() const {
    const auto event = FindEvent();
    return event ? event->GetRewardsCount() : 0;
}
const CEventRewards* CEventsManager::GetEventRewards(eEventRewardsTypes kind, int winCount) const {
    const auto event = FindEvent();
    return event ? event->GetEventRewards(kind, winCount) : nullptr;
}

DESCRIBE(CEventsManager)
