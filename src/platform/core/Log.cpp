#include "platform/core/Log.h"

#include <cstdio>

#include "platform/application/Application.h"

bool Log::IsEnabled = true;
Listeners<LogLevel, std::string> Log::Written;
int Log::CaughtExceptions = 0;

namespace {
void Print(LogLevel level, std::string_view text) {
    std::string plain; // the text without its tags for colours and bold type, which a terminal cannot show
    for (size_t i = 0; i < text.size(); ++i) {
        const bool isMark = text[i] == '<' && (text.substr(i).starts_with("<color") || text.substr(i).starts_with("</color") ||
                                               text.substr(i).starts_with("<b>") || text.substr(i).starts_with("</b>"));
        if (isMark)
            i = std::min(text.find('>', i), text.size());
        else
            plain += text[i];
    }
    static constexpr std::array<const char*, 3> names{"", "warning: ", "error: "};
    std::fprintf(stderr, "%s%s\n", names[static_cast<size_t>(level)], plain.c_str());
    Log::Written(level, plain);
}
} // namespace

void Log::Write(LogLevel level, std::string_view text) {
    if (IsEnabled) Print(level, text);
}

void LogCaughtException(std::string_view where) {
    std::string what = "something unknown";
    try {
        throw;
    } catch (const std::exception& problem) { what = problem.what(); } catch (...) {
    }
    ++Log::CaughtExceptions;
    const std::string line = std::string(where) + ": " + what;
    static std::set<std::string> told; // each message is logged once, because a failing hook fails in every frame
    if (told.insert(line).second) Print(LogLevel::Error, line); // exceptions are logged even if the log is off
}
