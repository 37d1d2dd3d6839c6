#include "platform/core/BackgroundJobs.h"

#include <thread>

#include "GameTest.h"

namespace {
auto Count(int& pieces, int last) { // a job in `last` steps of a millisecond each
    return [&pieces, last]() -> SlicedWork<int> {
        while (pieces < last) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            ++pieces; // counted before the yield, because a busy machine may run only one slice in a frame
            co_await Yield();
        }
        co_return pieces;
    };
}
int Fail() { throw std::runtime_error("it breaks"); }
} // namespace

class BackgroundJobsTest : public GameTest {};

TEST_F(BackgroundJobsTest, IsDoneBetweenFramesWhereNobodyElseDoesIt) {
    BackgroundJobs::HasThreads = false;
    int first = 0, second = 0;
    const auto one = BackgroundJobs::Begin(Count(first, 100)), other = BackgroundJobs::Begin(Count(second, 100));
    EXPECT_FALSE(other.IsDone()); // asking for this job's result gives it priority over the first job
    AdvanceFrames(1);
    EXPECT_EQ(first, 0);
    EXPECT_GT(second, 0);
    EXPECT_LT(second, 100) << "a frame has waited for all of it";
    EXPECT_EQ(one.Get(), 100) << "who needs it now has it now";
    EXPECT_TRUE(WaitUntil([&] { return other.IsDone(); }));
    EXPECT_EQ(other.Get(), 100);
}

TEST_F(BackgroundJobsTest, TellsWhatItBringsAndWhatWentWrong) {
    for (const bool areThere : {true, false}) {
        BackgroundJobs::Finish();
        BackgroundJobs::HasThreads = areThere;
        int pieces = 0;
        const auto work = BackgroundJobs::Begin(Count(pieces, 5));
        const auto broken = BackgroundJobs::Begin(Fail);
        EXPECT_EQ(work.Get(), 5);
        EXPECT_THROW(broken.Get(), std::runtime_error);
    }
}
