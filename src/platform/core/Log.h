#pragma once

enum class LogLevel { Information, Warning, Error };

// Logs the exception being handled, with the name of whoever threw it. In tests this fails the test.
void LogCaught(std::string_view where);
