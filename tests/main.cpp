#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "Play.h"
#include "platform/core/Time.h"

std::string TestsFolder() { return CRICKET_TESTS; }

int main(int count, char** words) {
    // It is always the same noon, and the day's matches are the same ones. Late enough for saves of older games to be older.
    const DateTime noon = *DateTime::Read("08-01-2030 12:00", "dd-MM-yyyy HH:mm");
    setenv("CRICKET_CLOCK_AHEAD", std::to_string(noon.Seconds - DateTime::Utc().Seconds).c_str(), false);
    // A test that was killed leaves its folder behind, and another user cannot remove that: so each has a place of his own.
    const auto own = std::filesystem::temp_directory_path() / ("cricket-tests-of-" + std::to_string(getuid()));
    std::filesystem::create_directories(own);
    setenv("TMPDIR", own.c_str(), true);
    testing::InitGoogleTest(&count, words);
    return RUN_ALL_TESTS();
}
