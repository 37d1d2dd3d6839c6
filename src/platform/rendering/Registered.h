// The components of a kind that are switched on, in that order.
#pragma once

template <class T> std::vector<T*>& Registered() {
    static std::vector<T*> all;
    return all;
}
