#include "platform/accounts/ContentDateResolver.h"

#include <charconv>
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

namespace {
constexpr int64_t SecondsPerDay = 86400;
[[noreturn]] void ThrowError(const std::string& why) { throw std::runtime_error(why); }

// Replaces placeholders such as "<3 dd-MM-yyyy>" or "<0 18:30 HH:mm>" by dates: the number of days after the entry's beginning,
// optionally a time of day, and the date's format. Returns whether the text is now a plain number of seconds.
bool FillInDates(std::string& text, int64_t begin) {
    bool isNumber = false;
    for (size_t from = 0; (from = text.find('<', from)) != std::string::npos;) {
        const size_t to = text.find('>', from);
        if (to == std::string::npos) break;
        const std::string inner = text.substr(from + 1, to - from - 1);
        int64_t day = 0;
        const auto [rest, error] = std::from_chars(inner.data(), inner.data() + inner.size(), day);
        if (error != std::errc()) { // text in angle brackets that does not begin with a number is no date, and stays as it is
            from = to;
            continue;
        }
        std::string form(rest, inner.data() + inner.size());
        if (!form.starts_with(' ') || std::abs(day) > 100000) ThrowError("\"<" + inner + ">\" is not a day and a form");
        form.erase(0, 1);
        DateTime time{begin + day * SecondsPerDay};
        if (const auto clock = form.size() > 6 && form[5] == ' ' ? DateTime::Parse(form.substr(0, 5), "HH:mm") : std::nullopt) {
            time.Seconds += clock->Seconds;
            form.erase(0, 6);
        }
        isNumber = form == "seconds" && from == 0 && to + 1 == text.size();
        const std::string written = form == "seconds" ? std::to_string(time.Seconds) : time.Format(form);
        text.replace(from, to - from + 1, written);
        from += written.size();
    }
    return isNumber;
}
void FillInDates(Json& json, int64_t begin, int64_t now) {
    if (json.is_object() && json.contains("KnownFrom")) {
        if (!json["KnownFrom"].is_number_integer() || !json.contains("Before") || !json.contains("Then"))
            ThrowError("\"KnownFrom\" needs a day, \"Before\" and \"Then\"");
        Json value = json[now < begin + json["KnownFrom"].get<int64_t>() * SecondsPerDay ? "Before" : "Then"];
        json = std::move(value);
    }
    if (json.is_string()) {
        std::string text = json;
        if (FillInDates(text, begin))
            json = std::stoll(text);
        else
            json = std::move(text);
    } else if (json.is_structured())
        for (Json& inner : json) FillInDates(inner, begin, now);
}

int64_t FloorDivide(int64_t value, int64_t by) { return value / by - (value % by < 0); }

Json ExpandRepeat(const Json& json, int64_t now) {
    const auto from = json.contains("From") && json["From"].is_string()
                          ? DateTime::Parse(json["From"].get_ref<const std::string&>(), "dd-MM-yyyy")
                          : std::nullopt;
    if (!from) ThrowError("\"From\" must be a day such as \"21-12-2026\"");
    if (!json.contains("Days") || !json["Days"].is_number_integer() || json["Days"] < 1 || json["Days"] > 10000)
        ThrowError("\"Days\" must say how many days an entry lasts");
    if (json.contains("MinutesAhead")) {
        if (!json["MinutesAhead"].is_number_integer()) ThrowError("\"MinutesAhead\" must say how much earlier a day begins");
        now += json["MinutesAhead"].get<int64_t>() * 60;
    }
    const int64_t length = json["Days"].get<int64_t>() * SecondsPerDay, current = FloorDivide(now - from->Seconds, length);
    const Json& entries = json["Repeat"];
    const auto at = [&](int64_t number, Json entry) {
        FillInDates(entry, from->Seconds + number * length, now);
        return entry;
    };
    if (!entries.is_array()) return at(current, entries);
    // The list begins with the entry before the current one. Where the player lives, the day begins at another time, so the
    // previous or the next entry may apply there.
    Json list = Json::array();
    const auto size = static_cast<int64_t>(entries.size());
    for (int64_t i = 0; i < (size ? std::max<int64_t>(size, 3) : 0); ++i) {
        const int64_t number = current - 1 + i;
        list.push_back(at(number, entries[static_cast<size_t>(number - FloorDivide(number, size) * size)]));
    }
    return list;
}

void ExpandAllRepeats(Json& json, int64_t now) {
    if (json.is_object() && json.contains("Repeat"))
        json = ExpandRepeat(json, now);
    else if (json.is_structured())
        for (Json& inner : json) ExpandAllRepeats(inner, now);
}
} // namespace

std::string ContentDateResolver::ExpandRepeatedDates(DateTime now, const std::string& json) {
    // a quick check, because most documents have no dates and some are long
    if (json.find("\"Repeat\"") == std::string::npos) return json;
    try {
        Json document = Json::parse(json);
        ExpandAllRepeats(document, now.Seconds);
        return document.dump();
    } catch (const Json::exception& problem) { ThrowError(problem.what()); }
}
