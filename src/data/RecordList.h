// Reads a list of records one by one: a side with one bad player still plays.
#pragma once
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"

template <class T> std::optional<std::vector<std::shared_ptr<T>>> ReadRecords(std::string_view json, std::string_view what) {
    std::vector<std::string> items;
    std::string error;
    if (!ReadJson(json, items, &error)) {
        DebugUtils::Error("This is no list of " + std::string(what) + "s: " + error);
        return {};
    }
    std::vector<std::shared_ptr<T>> records;
    for (const std::string& item : items) {
        auto record = std::make_shared<T>();
        if (ReadJsonAs(TypeOf<T>(), record.get(), item, &error))
            records.push_back(std::move(record));
        else // the id stands first in every record, so it has been read
            DebugUtils::Error("The " + std::string(what) + " " + std::to_string(record->ID) + " is left out: " + error);
    }
    return records;
}
