#include "liveops/CEventsManager.h"
#include "liveops/CEventBase.h"
#include "platform/core/Describe.h"

namespace {
std::vector<std::shared_ptr<CEventBase>> Events; // no kind of event exists yet
}

void CEventsManager::ClearEvents() { Events.clear(); }
void CEventsManager::AddEvent(std::shared_ptr<CEventBase> event) { Events.push_back(std::move(event)); }
void CEventBase::Initilise(const JSON&) { NOT_BUILT(); }

DESCRIBE(CEventBase)
