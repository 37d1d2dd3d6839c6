#pragma once

// For whatever has size() and at(): a vector as well as a list that keeps a sum of its items.
struct ListUtils {
    template <class L> static decltype(auto) LastItem(L& list) { return list.at(list.size() - 1); } // throws when there is none
    template <class T> static void Resize(std::vector<T>& list, int size) { list.resize(static_cast<size_t>(size)); }
    template <class T, class F> static void SortOnDescending(std::vector<T>& list, F key) {
        std::sort(list.begin(), list.end(), [&](const T& a, const T& b) { return key(a) > key(b); });
    }
};
