/*
 * Declares the shared table of live events, which owns them jointly with whoever copies its list.
 */
#pragma once
#include "loading/MasterBase.h"

class CEventBase;

class EventsData : public MasterTable<EventsData> {
public:
    using DelEventLoaded = std::function<void()>;
    std::vector<std::shared_ptr<CEventBase>> m_lstEvents;
    std::vector<DelEventLoaded> EventLoaded;

    EventsData();
    std::string ResourceName() const override { return "EventsData"; }
    void InitList(const JSON& document);
    // Appends one event and lets errors from its initialisation pass through; `InitList` depends
    // on that to restore the old list.
    void AddEventBaseToList(const JSON& element);
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
    void PostLoadData() override;

private:
    static std::shared_ptr<EventsData> ConstructorMethod_JSON(const JSON& document); // refills the shared instance and returns it
};
