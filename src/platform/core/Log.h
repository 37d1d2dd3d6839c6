#pragma once

enum class LogLevel { Information, Warning, Error };

// Logs the exception that is being handled, and where it was caught. To be called in a catch block. A test fails if it has not
// announced the exception.
void LogCaughtException(std::string_view where);
