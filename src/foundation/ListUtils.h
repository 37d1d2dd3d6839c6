#pragma once

// Helper functions for `std::vector` and for other lists with `size()` and `at()`
struct ListUtils {
    template <class L> static decltype(auto) LastItem(L& list) { return list.at(list.size() - 1); } // throws if the list is empty
    template <class T> static void Resize(std::vector<T>& list, int size) { list.resize(static_cast<size_t>(size)); }
    template <class T, class F> static void SortOnDescending(std::vector<T>& list, F key) {
        std::sort(list.begin(), list.end(), [&](const T& a, const T& b) { return key(a) > key(b); });
    }
};
