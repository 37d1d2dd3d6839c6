// `Service<Backend>()` returns the only object that represents an outside service, and creates it on first use. Tests can replace
// it through `ServiceSlot`.
#pragma once

template <class T> std::shared_ptr<T> MakeService(); // each service defines its own specialisation
template <class T> std::shared_ptr<T>& ServiceSlot() {
    static std::shared_ptr<T> slot;
    return slot;
}
template <class T> T& Service() {
    auto& slot = ServiceSlot<T>();
    if (!slot) slot = MakeService<T>();
    return *slot;
}
