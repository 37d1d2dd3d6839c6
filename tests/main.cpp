#include <gtest/gtest.h>

#if __has_feature(address_sanitizer)
// The graphics driver never frees all that it has. While it stays loaded, the sanitizer knows whose that is.
extern "C" int dlclose(void*) { return 0; }
#endif

int main(int count, char** words) {
    testing::InitGoogleTest(&count, words);
    return RUN_ALL_TESTS();
}
