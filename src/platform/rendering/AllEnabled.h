// All enabled components of one type, in the order in which they were enabled.
#pragma once

template <class T> std::vector<T*>& AllEnabled() {
    static std::vector<T*> all;
    return all;
}
