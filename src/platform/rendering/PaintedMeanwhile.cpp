#include "platform/rendering/PaintedMeanwhile.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace {
class Painters {
public:
    Painters() {
        const unsigned count = std::max(2u, std::thread::hardware_concurrency()) / 2;
        for (unsigned i = 0; i < count; ++i) Threads.emplace_back([this] { Work(); });
    }
    ~Painters() {
        {
            const std::lock_guard lock(Guard);
            Orders.clear();
            IsOver = true;
        }
        HasNews.notify_all();
        for (auto& thread : Threads) thread.join();
    }
    std::shared_future<Texture::Bytes> Order(std::function<Texture::Bytes()> paint) {
        std::packaged_task<Texture::Bytes()> order(std::move(paint));
        std::shared_future<Texture::Bytes> bytes = order.get_future().share();
        {
            const std::lock_guard lock(Guard);
            Orders.push_back(std::move(order));
        }
        HasNews.notify_one();
        return bytes;
    }

private:
    void Work() {
        for (;;) {
            std::packaged_task<Texture::Bytes()> order;
            {
                std::unique_lock lock(Guard);
                HasNews.wait(lock, [this] { return IsOver || !Orders.empty(); });
                if (Orders.empty()) return;
                order = std::move(Orders.front());
                Orders.pop_front();
            }
            order();
        }
    }
    std::mutex Guard;
    std::condition_variable HasNews;
    std::deque<std::packaged_task<Texture::Bytes()>> Orders;
    bool IsOver = false;
    std::vector<std::thread> Threads;
};
} // namespace

std::shared_ptr<Texture> PaintedMeanwhile::Begin(int width, int height, std::function<Texture::Bytes()> paint) {
    static Painters painters;
    return Texture::Painted(width, height, PaintedMeanwhile{painters.Order(std::move(paint))});
}
