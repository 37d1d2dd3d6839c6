#include <cstdlib>
#include <ctime>

#include "platform/core/Time.h"

namespace {
// `DaysSinceEpoch` and `DateFromDays` convert between dates and days since 1970, with the Gregorian calendar for all years.
int64_t DaysSinceEpoch(int64_t year, int month, int day) {
    year -= month <= 2;
    const int64_t era = (year >= 0 ? year : year - 399) / 400, ofEra = year - era * 400;
    const int64_t ofYear = (153 * (month + (month > 2 ? -3 : 9)) + 2) / 5 + day - 1;
    return era * 146097 + ofEra * 365 + ofEra / 4 - ofEra / 100 + ofYear - 719468;
}
struct Date {
    int64_t Year;
    int Month, Day;
};
Date DateFromDays(int64_t days) {
    days += 719468;
    const int64_t era = (days >= 0 ? days : days - 146096) / 146097, ofEra = days - era * 146097;
    const int64_t year = (ofEra - ofEra / 1460 + ofEra / 36524 - ofEra / 146096) / 365;
    const int64_t ofYear = ofEra - (365 * year + year / 4 - year / 100), month = (5 * ofYear + 2) / 153;
    const int named = static_cast<int>(month < 10 ? month + 3 : month - 9);
    return {year + era * 400 + (named <= 2), named, static_cast<int>(ofYear - (153 * month + 2) / 5 + 1)};
}
constexpr std::array<const char*, 12> MonthNames{"January", "February", "March",     "April",   "May",      "June",
                                                 "July",    "August",   "September", "October", "November", "December"};
// Tests set CRICKET_CLOCK_AHEAD to move the clock forward by so many seconds, so that they always run on the same day. The
// variable is no help for cheaters, who can change the clock of their device anyway.
std::time_t Now() {
    const char* ahead = std::getenv("CRICKET_CLOCK_AHEAD");
    return std::time(nullptr) + (ahead ? std::atoll(ahead) : 0);
}
} // namespace

DateTime DateTime::Utc() { return {Now()}; }
DateTime DateTime::Local() {
    const std::time_t now = Now();
    std::tm local{};
    localtime_r(&now, &local);
    return {static_cast<int64_t>(now) + local.tm_gmtoff};
}

std::string DateTime::Format(std::string_view pattern) const {
    const int64_t days = Seconds >= 0 ? Seconds / 86400 : (Seconds - 86399) / 86400;
    const Date date = DateFromDays(days);
    const int ofDay = static_cast<int>(Seconds - days * 86400), hour = ofDay / 3600;
    std::string text;
    const auto number = [&](int64_t value, size_t digits) {
        const std::string plain = std::to_string(value);
        text += std::string(digits > plain.size() ? digits - plain.size() : 0, '0') + plain;
    };
    for (size_t i = 0; i < pattern.size();) {
        const char letter = pattern[i];
        size_t count = 1;
        while (i + count < pattern.size() && pattern[i + count] == letter) ++count;
        if (letter == 'y')
            number(count > 2 ? date.Year : date.Year % 100, count);
        else if (letter == 'M' && count > 2)
            text += std::string(MonthNames[static_cast<size_t>(date.Month - 1)]).substr(0, count == 3 ? 3 : std::string::npos);
        else if (letter == 'M')
            number(date.Month, count);
        else if (letter == 'd')
            number(date.Day, count);
        else if (letter == 'H')
            number(hour, count);
        else if (letter == 'h')
            number((hour + 11) % 12 + 1, count);
        else if (letter == 'm')
            number(ofDay / 60 % 60, count);
        else if (letter == 's')
            number(ofDay % 60, count);
        else if (letter == 't')
            text += hour < 12 ? "AM" : "PM";
        else
            text.append(count, letter);
        i += count;
    }
    return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern) {
    int64_t year = 1970;
    int month = 1, day = 1, hour = 0, minute = 0, second = 0;
    size_t at = 0;
    for (size_t i = 0; i < pattern.size();) {
        const char letter = pattern[i];
        size_t count = 1;
        while (i + count < pattern.size() && pattern[i + count] == letter) ++count;
        i += count;
        if (std::string_view("yMdHms").find(letter) == std::string_view::npos) {
            for (size_t k = 0; k < count; ++k, ++at)
                if (at >= text.size() || text[at] != letter) return {};
            continue;
        }
        int value = 0;
        size_t digits = 0;
        for (const size_t most = std::max<size_t>(count, 2);
             digits < most && at < text.size() && std::isdigit(static_cast<unsigned char>(text[at])); ++digits)
            value = value * 10 + (text[at++] - '0');
        if (digits == 0 || (count >= 2 && digits < count)) return {};
        switch (letter) {
        case 'y': year = count > 2 ? value : value < 50 ? 2000 + value : 1900 + value; break;
        case 'M': month = value; break;
        case 'd': day = value; break;
        case 'H': hour = value; break;
        case 'm': minute = value; break;
        default: second = value;
        }
    }
    if (at != text.size() || month < 1 || month > 12 || day < 1 || hour > 23 || minute > 59 || second > 59) return {};
    const int64_t days = DaysSinceEpoch(year, month, day);
    // rejects days that do not exist, such as the 31st of April
    if (DateFromDays(days).Month != month || DateFromDays(days).Day != day) return {};
    return DateTime{days * 86400 + hour * 3600 + minute * 60 + second};
}
