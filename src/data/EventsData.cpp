/*
 * Parses a JSON document into `CEventBase` objects and passes them to `CEventsManager`. Both load
 * functions hand over `ConstructorMethod_JSON` as the parser, which refills the single shared
 * instance instead of creating a new one. `PostLoadData` publishes the contents of that instance,
 * so it has to run after parsing.
 */
#include "data/EventsData.h"
#include "data/DefaultTables.h"
#include "data/VersionData.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "liveops/CEventBase.h"
#include "liveops/CEventsManager.h"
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
    m_lstEvents.clear();
    // The list is already cleared here, so a document without an "events" array leaves no events
    // instead of the earlier ones. Array elements that are not objects are skipped.
    if (!document.ContainsKey("events") || document["events"].Type() != JSONType::ARRAY) return;
    for (const JSON& element : document["events"].Elements())
        if (element.Type() == JSONType::OBJECT) AddEventBaseToList(element);
}
void EventsData::AddEventBaseToList(const JSON& element) {
    m_lstEvents.push_back(std::make_shared<CEventBase>());
    m_lstEvents.back()->Initilise(element);
}
void EventsData::LoadData() {
    Load<EventsData>(Shared(), VersionData::Instance().m_iEventsDataVersion, ConstructorMethod_JSON);
    if (CGameFSM::S_FSM && CGameFSM::S_FSM->m_DefaultEventBase) CGameFSM::S_FSM->m_DefaultEventBase->setDefaultData(Instance());
}
void EventsData::LoadDataCallBack(std::string_view a_StrData) {
    LoadCallBack<EventsData>(a_StrData, Shared(), ConstructorMethod_JSON);
}
void EventsData::PostLoadData() {
    DebugUtils::Log("PostEventDataLoad::EventsData", 0, DebugCategory::EVENTS);
    KeepLoadedOnce(VersionData::Instance().m_iEventsDataVersion, Instance().m_iVersion);
    // Without this, a second load would add its events to those of the first.
    CEventsManager::ClearEvents();
    for (const auto& event : Instance().m_lstEvents) CEventsManager::AddEvent(event);
    // The loop runs over a copy, so a listener can add or remove listeners without invalidating
    // the iteration. The events are registered by now, so listeners find the new ones.
    for (const auto& listener : std::vector(EventLoaded)) listener();
    DebugUtils::Log("EventData version: " + std::to_string(m_iVersion));
    MasterBase::PostLoadData();
}

DESCRIBE(EventsData, m_iVersion, m_lstEvents)
