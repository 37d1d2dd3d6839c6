/*
 * Loads the live events and passes them to the events manager. A JSON document refills the
 * existing shared table instead of creating a new one, so its listeners stay registered.
 * `PostLoadData` then rebuilds the manager's list before it notifies anyone, and `LoadData`
 * finally copies the result into the default component.
 */
#include "loading/EventsData.h"
#include "flow/GameProgram.h"
#include "foundation/DebugUtils.h"
#include "liveops/CEventBase.h"
#include "liveops/CEventsManager.h"
#include "loading/DefaultTables.h"
#include "loading/VersionData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

EventsData::EventsData() {
    m_masterType = EMasterType::EventsData;
    m_iVersion = 1;
}
std::shared_ptr<EventsData> EventsData::ConstructorMethod_JSON(const JSON& document) {
    Instance().InitList(document);
    return Shared();
}
void EventsData::InitList(const JSON& document) {
    m_iVersion = 1;
    // Empties the list and keeps the old one for the error path. If the document has no "events"
    // array, the early return below leaves the list empty.
    const auto before = std::exchange(m_lstEvents, {});
    if (!document.ContainsKey("events") || document["events"].Type() != JSONType::ARRAY) return;
    try {
        for (const JSON& element : document["events"].Elements())
            if (element.Type() == JSONType::OBJECT) AddEventBaseToList(element);
    } catch (...) {
        m_lstEvents = before; // restores the old list, because an invalid event would otherwise leave half of the new one
        throw;
    }
}
void EventsData::AddEventBaseToList(const JSON& element) {
    const auto event = std::make_shared<CEventBase>();
    // Runs before the event is added, so an event that throws here does not enter the list.
    event->Initilise(element);
    m_lstEvents.push_back(event);
}
void EventsData::LoadData() {
    Load<EventsData>(Shared(), VersionData::Instance().m_iEventsDataVersion, ConstructorMethod_JSON);
    // Runs however the load ended, so the defaults take whatever the shared table holds at this
    // point.
    if (const auto program = GameProgram::Instance(); program && program->m_DefaultEventBase)
        program->m_DefaultEventBase->setDefaultData(Instance());
}
void EventsData::LoadDataCallBack(std::string_view a_StrData) {
    LoadCallBack<EventsData>(a_StrData, Shared(), ConstructorMethod_JSON);
}
void EventsData::PostLoadData() {
    DebugUtils::Log("PostEventDataLoad::EventsData", 0, DebugCategory::EVENTS);
    UpdateAllUpToDateFlag(VersionData::Instance().m_iEventsDataVersion, Instance().m_iVersion);
    const auto manager = CEventsManager::Instance();
    // Clearing first keeps a repeated load from adding the same events twice.
    manager->ClearEvents();
    for (const auto& event : Instance().m_lstEvents) manager->AddEvent(event);
    // Listeners run after the manager has been filled, so they already see the new events.
    for (const auto& listener : std::vector(EventLoaded)) listener();
    DebugUtils::Log("EventData version: " + std::to_string(m_iVersion));
    MasterBase::PostLoadData();
}

DESCRIBE(EventsData, m_iVersion, m_lstEvents)
