#pragma once

enum class LogLevel { Information, Warning, Error };

// Logs the exception being handled, with the name of whoever threw it. In tests this fails the test.
void LogCaught(std::string_view where);

// For operations that are called already but built later: logs the name, once. `NOT_BUILT();` or `NOT_BUILT(); return {};`
void LogNotBuilt(const char* function);
#define NOT_BUILT() LogNotBuilt(__PRETTY_FUNCTION__)
