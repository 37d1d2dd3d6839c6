#include "data/Facts.h"

namespace {
// never destroyed, because static variables in other files register here before `main` and unregister after it
std::vector<const LastingFacts*>& All(LastingFacts::Until end) {
    static auto& all = *new std::array<std::vector<const LastingFacts*>, 2>;
    return all[static_cast<size_t>(end)];
}
} // namespace

LastingFacts::LastingFacts(Until end, std::function<void()> forget, std::function<std::function<void()>()> keep)
    : End(end), Forget(std::move(forget)), Keep(std::move(keep)) {
    All(end).push_back(this);
}
LastingFacts::~LastingFacts() { std::erase(All(End), this); }
void LastingFacts::ForgetBall() {
    for (const auto* facts : All(Until::NextBall)) facts->Forget();
}
void LastingFacts::ForgetMatch() {
    ForgetBall();
    for (const auto* facts : All(Until::NextMatch)) facts->Forget();
}
LastingFacts::Unchanged::Unchanged() {
    for (const auto end : {Until::NextBall, Until::NextMatch})
        for (const auto* facts : All(end)) PutBack.push_back(facts->Keep());
}
LastingFacts::Unchanged::~Unchanged() {
    for (const auto& facts : PutBack) facts();
}
