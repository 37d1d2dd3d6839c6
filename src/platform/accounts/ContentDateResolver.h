// Content with dates that repeats, such as daily offers: it is written once, and gets the dates that apply when it is read.
// assets/backend/README.md describes the format.
#pragma once

struct ContentDateResolver {
    // Returns the document with the dates that apply at the time `now`. Throws std::runtime_error if the document has a mistake.
    static std::string ExpandRepeatedDates(DateTime now, const std::string& json);
};
