#include "data/BallFact.h"

namespace {
std::vector<void (*)()>& All() { // facts of other sources may be there before this one's statics
    static std::vector<void (*)()> all;
    return all;
}
} // namespace

BallFact::BallFact(void (*forget)()) { All().push_back(forget); }
void BallFact::ForgetAll() {
    for (const auto forget : All()) forget();
}
