#include "Play.h"

std::string TestsFolder() { return CRICKET_TESTS; }

int main(int count, char** words) {
    testing::InitGoogleTest(&count, words);
    return RUN_ALL_TESTS();
}
