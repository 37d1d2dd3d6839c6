// Work that other cores do while the game goes on. It may use nothing that changes meanwhile, and above all load nothing.
#pragma once
#include <future>

namespace OtherCores {
void Do(std::function<void()> work); // from the game's own thread
void Finish(); // what has begun; the rest is forgotten. Before the end, while all that work may read is still there

template <class Work> auto Begin(Work work) {
    auto task = std::make_shared<std::packaged_task<std::invoke_result_t<Work>()>>(std::move(work));
    auto result = task->get_future();
    Do([task] { (*task)(); });
    return result;
}
template <class Result> bool IsDone(const Result& result) { // of a future
    return result.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}
} // namespace OtherCores
