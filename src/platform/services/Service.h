// Service<Backend>().Inventory(): the one object that answers for an outside service. Tests may put another in its place.
#pragma once

template <class T> std::shared_ptr<T> MakeService(); // defined beside each service
template <class T> std::shared_ptr<T>& ServiceSlot() {
    static std::shared_ptr<T> slot;
    return slot;
}
template <class T> T& Service() {
    auto& slot = ServiceSlot<T>();
    if (!slot) slot = MakeService<T>();
    return *slot;
}
