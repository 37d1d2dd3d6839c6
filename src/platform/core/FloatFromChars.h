// std::from_chars for float and double, which libc++ does not have yet.
#pragma once
#ifdef _LIBCPP_VERSION
#include <cerrno>
#include <charconv>
#include <cstdlib>
#include <string>

namespace std {
// Finds the end of the number by hand and leaves the conversion to the C library. An exponent
// counts only if it has digits: "1.5e+" gives 1.5 and ends at the "e". A leading "+", "inf" and
// "nan" are invalid, and `value` is set only on success.
template <class Number> from_chars_result ParseFloat(const char* first, const char* last, Number& value) {
    const auto isDigit = [&](const char* at) { return at != last && *at >= '0' && *at <= '9'; };
    const char* end = first;
    if (end != last && *end == '-') ++end;
    const char* const digits = end;
    while (isDigit(end)) ++end;
    bool hasDigits = end != digits;
    // A point needs a digit on at least one side: "5." and ".5" are numbers, "." is not.
    if (end != last && *end == '.' && (hasDigits || isDigit(end + 1)))
        for (++end; isDigit(end); ++end) hasDigits = true;
    if (!hasDigits) return {first, errc::invalid_argument};
    if (end != last && (*end == 'e' || *end == 'E')) {
        const char* power = end + 1;
        if (power != last && (*power == '-' || *power == '+')) ++power;
        if (isDigit(power))
            for (end = power; isDigit(end);) ++end;
    }
    // The copy ends with the null character that `strtof` needs, and keeps it from reading
    // further: of "0x10", only the 0 is taken.
    const string text(first, end);
    // `errno` is cleared to detect a range error, and the caller's value is put back below.
    const int before = exchange(errno, 0);
    Number read;
    if constexpr (same_as<Number, float>)
        read = strtof(text.c_str(), nullptr); // `strtod` and a conversion to float would round twice
    else
        read = strtod(text.c_str(), nullptr);
    if (exchange(errno, before) == ERANGE) return {end, errc::result_out_of_range};
    value = read;
    return {end, errc()};
}
inline from_chars_result from_chars(const char* first, const char* last, float& value) { return ParseFloat(first, last, value); }
inline from_chars_result from_chars(const char* first, const char* last, double& value) { return ParseFloat(first, last, value); }
} // namespace std
#endif
