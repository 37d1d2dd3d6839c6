#include <sys/stat.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "GameTest.h"
#include "platform/core/Time.h"

std::string TestsFolder() { return CRICKET_TESTS; }

int main(int count, char** words) {
    // All tests run at noon of the same day, so that the "match of the day" and other daily content never change. The day lies in
    // the future, so that all stored saves of older versions were made before it. The minute keeps the game from asking for the
    // date in the middle of a slow test, as it does when a half hour begins.
    const DateTime noon = *DateTime::Parse("08-01-2030 12:01", "dd-MM-yyyy HH:mm");
    setenv("CRICKET_CLOCK_AHEAD", std::to_string(noon.Seconds - DateTime::Utc().Seconds).c_str(), false);
    // Each user has a folder of their own for temporary files: a test that was killed leaves its folder behind, and another user
    // could not delete that.
    const auto own = std::filesystem::temp_directory_path() / ("cricket-tests-of-" + std::to_string(getuid()));
    mkdir(own.c_str(), 0700);
    // Somebody else's folder could have prepared settings for ./serve, which runs them as a script.
    if (struct stat found; lstat(own.c_str(), &found) || !S_ISDIR(found.st_mode) || found.st_uid != getuid()) {
        std::fprintf(stderr, "%s must be a folder of yours. TMPDIR=FOLDER takes another place.\n", own.c_str());
        return 1;
    }
    setenv("TMPDIR", own.c_str(), true);
    testing::InitGoogleTest(&count, words);
    return RUN_ALL_TESTS();
}
