#include "server/Questions.h"

namespace {
// The game asks one thing at a time, and again when an answer is late.
constexpr size_t MostOfOne = 50, MostBytesOfOne = 4 << 20, MostBytes = 256 << 20;
size_t SizeOf(const Question& question) { return question.Request.size() + question.Body.size() + question.Reply.size(); }
} // namespace

bool Questions::Add(Question question) {
    const size_t size = SizeOf(question);
    const std::lock_guard guard(Lock);
    const auto known = Lines.find(question.Device);
    if (Bytes + size > MostBytes) return false;
    if (known != Lines.end() && (known->second.Waiting.size() >= MostOfOne || known->second.Bytes + size > MostBytesOfOne))
        return false;
    Line& line = known == Lines.end() ? Lines[question.Device] : known->second;
    if (line.Waiting.empty()) Turns.push_back(question.Device);
    line.Waiting.push_back(std::move(question));
    line.Bytes += size;
    Bytes += size;
    Arrived.notify_one();
    return true;
}

std::optional<Question> Questions::Next(std::stop_token end) {
    std::unique_lock guard(Lock);
    if (!Arrived.wait(guard, end, [this] { return !Turns.empty(); }) || end.stop_requested()) return {};
    const auto at = Lines.find(Turns.front());
    Turns.pop_front();
    Line& line = at->second;
    Question question = std::move(line.Waiting.front());
    line.Waiting.pop_front();
    const size_t size = SizeOf(question);
    line.Bytes -= size;
    Bytes -= size;
    if (line.Waiting.empty())
        Lines.erase(at);
    else
        Turns.push_back(question.Device); // behind everybody else
    return question;
}
