#include <cstdlib>

#include "Play.h"
#include "platform/core/Time.h"

std::string TestsFolder() { return CRICKET_TESTS; }

int main(int count, char** words) {
    // It is always the same noon, and the day's matches are the same ones. Late enough for saves of older games to be older.
    const DateTime noon = *DateTime::Read("08-01-2030 12:00", "dd-MM-yyyy HH:mm");
    setenv("CRICKET_CLOCK_AHEAD", std::to_string(noon.Seconds - DateTime::Utc().Seconds).c_str(), false);
    testing::InitGoogleTest(&count, words);
    return RUN_ALL_TESTS();
}
