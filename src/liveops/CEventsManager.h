#pragma once

class CEventBase;

class CEventsManager {
public:
    static void ClearEvents();
    static void AddEvent(std::shared_ptr<CEventBase> event);
};
