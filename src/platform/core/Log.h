#pragma once

enum class LogLevel { Information, Warning, Error };

// Logs the exception that is being handled, and where it was caught. To be called in a catch block. Tests fail if exceptions are
// logged that they did not expect.
void LogCaughtException(std::string_view where);
