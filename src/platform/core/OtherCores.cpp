#include "platform/core/OtherCores.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace {
class Workers {
public:
    Workers() {
        const unsigned count = std::max(2u, std::thread::hardware_concurrency()) / 2;
        for (unsigned i = 0; i < count; ++i) Threads.emplace_back([this] { Go(); });
    }
    ~Workers() {
        {
            const std::lock_guard lock(Guard);
            Orders.clear();
            IsOver = true;
        }
        HasNews.notify_all();
        for (auto& thread : Threads) thread.join();
    }
    void Order(std::function<void()> work) {
        {
            const std::lock_guard lock(Guard);
            Orders.push_back(std::move(work));
        }
        HasNews.notify_one();
    }

private:
    void Go() {
        for (;;) {
            std::function<void()> work;
            {
                std::unique_lock lock(Guard);
                HasNews.wait(lock, [this] { return IsOver || !Orders.empty(); });
                if (Orders.empty()) return;
                work = std::move(Orders.front());
                Orders.pop_front();
            }
            work();
        }
    }
    std::mutex Guard;
    std::condition_variable HasNews;
    std::deque<std::function<void()>> Orders;
    bool IsOver = false;
    std::vector<std::thread> Threads;
};

std::unique_ptr<Workers>& All() {
    static std::unique_ptr<Workers> all;
    return all;
}
} // namespace

void OtherCores::Do(std::function<void()> work) {
    if (!All()) All() = std::make_unique<Workers>();
    All()->Order(std::move(work));
}
void OtherCores::Finish() { All().reset(); }
