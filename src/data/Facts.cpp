#include "data/Facts.h"

namespace {
// never destroyed, because static variables in other files register here before `main` and unregister after it
std::vector<const ResettableFacts*>& Registered(ResettableFacts::Until end) {
    static auto& all = *new std::array<std::vector<const ResettableFacts*>, 2>;
    return all[static_cast<size_t>(end)];
}
} // namespace

ResettableFacts::ResettableFacts(Until end, std::function<void()> forget, std::function<std::function<void()>()> keep)
    : ResetBefore(end), Reset(std::move(forget)), Backup(std::move(keep)) {
    Registered(end).push_back(this);
}
ResettableFacts::~ResettableFacts() { std::erase(Registered(ResetBefore), this); }
void ResettableFacts::ResetForNextBall() {
    for (const auto* facts : Registered(Until::NextBall)) facts->Reset();
}
void ResettableFacts::ResetForNextMatch() {
    ResetForNextBall();
    for (const auto* facts : Registered(Until::NextMatch)) facts->Reset();
}
ResettableFacts::ScopedBackup::ScopedBackup() {
    for (const auto end : {Until::NextBall, Until::NextMatch})
        for (const auto* facts : Registered(end)) RestoreFunctions.push_back(facts->Backup());
}
ResettableFacts::ScopedBackup::~ScopedBackup() {
    for (const auto& facts : RestoreFunctions) facts();
}
