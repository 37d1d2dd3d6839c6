// Reads a JSON list record by record, so that one damaged record does not make the whole list unusable.
#pragma once
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"

template <class T> std::optional<std::vector<std::shared_ptr<T>>> ReadRecords(std::string_view json, std::string_view what) {
    std::vector<std::shared_ptr<T>> records;
    const auto next = [&] { return records.emplace_back(std::make_shared<T>()).get(); };
    const auto after = [&](const std::string& problem) {
        if (problem.empty()) return;
        // The id is the first member of every record, so it is known even if a later member is damaged.
        DebugUtils::Error("The " + std::string(what) + " " + std::to_string(records.back()->ID) + " is left out: " + problem);
        records.pop_back();
    };
    if (ReadJsonArray(TypeOf<T>(), json, next, after)) return records;
    DebugUtils::Error("This is no list of " + std::string(what) + "s");
    return {};
}
