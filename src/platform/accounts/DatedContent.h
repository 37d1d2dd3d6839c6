// Content that comes round again: written once, it has real dates whenever it is asked for. assets/backend/README.md says how.
#pragma once

struct DatedContent {
    // The document with the dates of "now"; throws std::runtime_error where it is not written as it should be.
    static std::string At(DateTime now, const std::string& json);
};
