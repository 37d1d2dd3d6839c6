/*
 * Delivers events to the listeners stored for them, at once and in the call of Raise. The three
 * forms of Raise share one helper and differ only in the map they use and in what they pass on.
 * LevelUpEventCounter listens in all three maps while it is enabled, and the tool window raises
 * events by hand and shows how many its counter has heard.
 */
#include "devtools/tools/CEventManager.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/tools/ToolWindows.h"

CEventManager& CEventManager::Instance() {
    static CEventManager instance;
    return instance;
}
int CEventManager::AddListener(std::function<void()> listener, eGameEventNoData event) {
    // The index operator creates an empty list for an event that has no listeners yet.
    return AddWithNewId(m_lstOfDelegatesNoParams[event], std::move(listener));
}
namespace {
// The values are passed on without being moved, so that each listener gets the same object and not
// an emptied one.
template <class Map, class E, class... A> void CallListeners(const Map& map, E event, A&&... values) {
    const auto entry = map.find(event);
    if (entry == map.end()) return;
    const auto listeners = entry->second; // a copy, because a listener may remove itself while it is called
    // Because of the copy, a listener that is removed during this round is still called once more,
    // and one that is added waits for the next round.
    for (const auto& [id, call] : listeners) call(values...);
}
} // namespace
void CEventManager::Raise(eGameEventNoData event) { CallListeners(m_lstOfDelegatesNoParams, event); }
void CEventManager::Raise(CGameEvent& event) { CallListeners(m_lstOfDelegates, event.m_eventType, event); }
void CEventManager::Raise(std::any value, eGameEventSystemData event) {
    DebugUtils::Log("Raising Event with 1 system data :: " + NameOf(event));
    CallListeners(m_lstOfDelegatesSystemData, event, value);
}

void LevelUpEventCounter::OnEnable() {
    auto& events = CEventManager::Instance();
    LevelUpListenerId = events.AddListener<CEventLevelUp>(
        [this](CEventLevelUp& event) {
            // The event arrives by reference, so later listeners and the raiser see the change:
            // the initial 100 becomes 110.
            event.m_intToPrint += 10;
            ++ReceivedEvents;
        },
        eGameEvent::CEventLevelUp);
    DatalessEventListenerId = events.AddListener([this] { ++ReceivedEvents; }, eGameEventNoData::LevelUpTriggeredNoData);
    VectorEventListenerId =
        events.AddListener<Vec3>([this](Vec3) { ++ReceivedEvents; }, eGameEventSystemData::LevelUpTriggeredVector);
}
// The listeners hold `this`, so they must leave the bus with the counter. Each id needs the event
// with which it was added, because the event selects the map.
void LevelUpEventCounter::OnDisable() {
    auto& events = CEventManager::Instance();
    events.RemoveListener(LevelUpListenerId, eGameEvent::CEventLevelUp);
    events.RemoveListener(DatalessEventListenerId, eGameEventNoData::LevelUpTriggeredNoData);
    events.RemoveListener(VectorEventListenerId, eGameEventSystemData::LevelUpTriggeredVector);
}

namespace {
[[maybe_unused]] const bool IsWindowAdded = Tools::Add("Event bus", [] {
    // Kept between the frames, so that the window does not create a new listener each time it is
    // drawn.
    static Ref<EventListner1> listener;
    if (!listener) listener = SceneObject::Create("Event listener")->Add<EventListner1>();
    auto& events = CEventManager::Instance();
    const auto raise = [](const char* label, const char* log, const auto& call) {
        if (!Tools::Button(label)) return;
        DebugUtils::Log(log);
        call();
        DebugUtils::Log(std::string(log) + " completed");
    };
    raise("Raise Event with Data", "Raising a Event", [&] {
        CEventLevelUp event;
        events.Raise(event);
    });
    raise("Raise Event No Data", "Raising a Event No Data", [&] { events.Raise(eGameEventNoData::LevelUpTriggeredNoData); });
    raise("Raise Event with Vector3", "Raising a Event Vector",
          [&] { events.Raise(Vec3(10, 11, 12), eGameEventSystemData::LevelUpTriggeredVector); });
    // The counter does not listen to this event, so the number below stays the same.
    raise("Raise Event with BallHit", "Raising a BallHit", [&] {
        CEventBallHit event;
        events.Raise(event);
    });
    Tools::Text("heard: " + std::to_string(listener->ReceivedEvents));
});
} // namespace

DESCRIBE_ENUM(eGameEventSystemData, LevelUpTriggeredVector, BatsmanShotHitInt, HitRegionOutputFloat, BatHitPositionVector,
              BallBatsmanReachTimeFloat, BallFirstBounceVector, BallStopVector)
DESCRIBE(EventListner1)
DESCRIBE(EventListner2)
DESCRIBE(EventListner3)
