// A bus of typed events for experiments. The game itself uses foundation/EventManager and SignalBus.
#pragma once
#include <any>
#include <typeindex>

// The enum type of an event selects its map and the form of its listeners. Events of this enum
// travel as objects derived from CGameEvent.
enum class eGameEvent { CEventLevelUp, CEventBallHit };
enum class eGameEventNoData {
    LevelUpTriggeredNoData,
    BallStartingNoData,
    BallIdleNoData,
    HudPageBowlBallClickNoData,
    HudPageShotClickNoData,
    BallInBatZone,
    ResetBallToIdleNoData,
    BallBouncedNoData,
    ProjectileSimulationNoData,
    ThirdProjectileStartedNoData
};
// These events carry one value in a std::any, whose type the enum does not enforce. Raiser and
// listeners must agree on it; LevelUpTriggeredVector, for example, is raised with a Vec3.
enum class eGameEventSystemData {
    LevelUpTriggeredVector,
    BatsmanShotHitInt,
    HitRegionOutputFloat,
    BatHitPositionVector,
    BallBatsmanReachTimeFloat,
    BallFirstBounceVector,
    BallStopVector
};

// Raise finds the listeners by `m_eventType`, so a derived event must pass its own type to this
// constructor. The virtual destructor also makes the dynamic_cast in AddListener possible.
struct CGameEvent {
    eGameEvent m_eventType;
    explicit CGameEvent(eGameEvent type) : m_eventType(type) {}
    virtual ~CGameEvent() = default;
};
struct CEventLevelUp : CGameEvent {
    int m_intToPrint = 100;
    CEventLevelUp() : CGameEvent(eGameEvent::CEventLevelUp) {}
};
struct CEventBallHit : CGameEvent {
    Vec3 m_vDirection{0};
    float m_fAngle = 0, m_fMagnitude = 0;
    CEventBallHit() : CGameEvent(eGameEvent::CEventBallHit) {}
    CEventBallHit(Vec3 direction, float angle, float magnitude)
        : CGameEvent(eGameEvent::CEventBallHit), m_vDirection(direction), m_fAngle(angle), m_fMagnitude(magnitude) {}
};

// One shared bus with a map for each kind of event. Listeners run inside Raise, before it returns
// to the caller.
class CEventManager {
public:
    static CEventManager& Instance();
    // `AddListener` returns an id, with which the listener can be removed.
    int AddListener(std::function<void()> listener, eGameEventNoData event);
    // Wraps the listener so that differently typed listeners fit into one list. T must match the
    // event class raised for `event`, or the cast throws std::bad_cast during Raise.
    template <class T> int AddListener(std::function<void(T&)> listener, eGameEvent event) {
        return AddWithNewId(m_lstOfDelegates[event], std::function<void(CGameEvent&)>(
                                                         [listener](CGameEvent& raised) { listener(dynamic_cast<T&>(raised)); }));
    }
    // The cast needs exactly the stored type: a listener for float throws std::bad_any_cast if an
    // int is raised.
    template <class T> int AddListener(std::function<void(T)> listener, eGameEventSystemData event) {
        return AddWithNewId(
            m_lstOfDelegatesSystemData[event],
            std::function<void(const std::any&)>([listener](const std::any& value) { listener(std::any_cast<T>(value)); }));
    }
    // An unknown id or event changes nothing. The entry goes with its last listener, so the map
    // holds no empty lists from removals.
    template <class E> void RemoveListener(int listener, E event) {
        auto& all = ListenersFor(event);
        const auto entry = all.find(event);
        if (entry == all.end()) return;
        std::erase_if(entry->second, [&](const auto& known) { return known.first == listener; });
        if (entry->second.empty()) all.erase(entry);
    }
    void Raise(eGameEventNoData event);
    void Raise(CGameEvent& event);
    void Raise(std::any value, eGameEventSystemData event);

    // Each listener has an id. Listeners are called in the order in which they were added.
    template <class F> using Listeners = std::vector<std::pair<int, F>>;
    std::map<eGameEvent, Listeners<std::function<void(CGameEvent&)>>> m_lstOfDelegates;
    std::map<eGameEventNoData, Listeners<std::function<void()>>> m_lstOfDelegatesNoParams;
    std::map<eGameEventSystemData, Listeners<std::function<void(const std::any&)>>> m_lstOfDelegatesSystemData;

private:
    // Ids start at 1 and are not reused, so 0 can stand for no listener. The three maps share the
    // counter.
    template <class F> int AddWithNewId(Listeners<F>& listeners, F listener) {
        listeners.emplace_back(++LastListenerId, std::move(listener));
        return LastListenerId;
    }
    // The parameter has no name because only its type matters: it lets RemoveListener choose the
    // map at compile time.
    auto& ListenersFor(eGameEvent) { return m_lstOfDelegates; }
    auto& ListenersFor(eGameEventNoData) { return m_lstOfDelegatesNoParams; }
    auto& ListenersFor(eGameEventSystemData) { return m_lstOfDelegatesSystemData; }
    int LastListenerId = 0;
};

class LevelUpEventCounter : public Behaviour { // counts the level-up events that it receives
public:
    int ReceivedEvents = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    // The ids from OnEnable, kept because OnDisable needs them to remove the listeners.
    int LevelUpListenerId = 0, DatalessEventListenerId = 0, VectorEventListenerId = 0;
};
// Three types with the same behaviour, so that each can be attached under its own name.
class EventListner1 : public LevelUpEventCounter {};
class EventListner2 : public LevelUpEventCounter {};
class EventListner3 : public LevelUpEventCounter {};
