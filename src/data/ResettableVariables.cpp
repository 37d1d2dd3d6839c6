#include "data/ResettableVariables.h"

namespace {
// never destroyed, because static variables in other files register here before `main` and unregister after it
std::vector<const ResettableVariables*>& RegisteredVariables(ResettableVariables::Until end) {
    static auto& all = *new std::array<std::vector<const ResettableVariables*>, 2>;
    return all[static_cast<size_t>(end)];
}
} // namespace

ResettableVariables::ResettableVariables(Until end, std::function<void()> forget, std::function<std::function<void()>()> keep)
    : ResetBefore(end), Reset(std::move(forget)), CaptureValues(std::move(keep)) {
    RegisteredVariables(end).push_back(this);
}
ResettableVariables::~ResettableVariables() { std::erase(RegisteredVariables(ResetBefore), this); }
void ResettableVariables::ResetForNextBall() {
    for (const auto* facts : RegisteredVariables(Until::NextBall)) facts->Reset();
}
void ResettableVariables::ResetForNextMatch() {
    ResetForNextBall();
    for (const auto* facts : RegisteredVariables(Until::NextMatch)) facts->Reset();
}
ResettableVariables::ScopedBackup::ScopedBackup() {
    for (const auto end : {Until::NextBall, Until::NextMatch})
        for (const auto* facts : RegisteredVariables(end)) RestoreFunctions.push_back(facts->CaptureValues());
}
ResettableVariables::ScopedBackup::~ScopedBackup() {
    for (const auto& facts : RestoreFunctions) facts();
}
