/*
 * Keeps two lists of registered variables, one for each interval, and runs their reset functions.
 * An object enters its list when it is constructed and leaves it when it is destroyed, so a reset
 * or a backup covers what is registered at that moment.
 */
#include "data/ResettableVariables.h"

namespace {
// never destroyed, because static variables in other files register here before `main` and unregister after it
std::vector<const ResettableVariables*>& RegisteredVariables(ResettableVariables::ResetInterval interval) {
    // The interval's value is the index: 0 for EveryBall, 1 for EveryMatch. Another interval needs
    // a larger array.
    static auto& all = *new std::array<std::vector<const ResettableVariables*>, 2>;
    return all[static_cast<size_t>(interval)];
}
} // namespace

ResettableVariables::ResettableVariables(ResetInterval interval, std::function<void()> reset,
                                         std::function<std::function<void()>()> capture)
    : Interval(interval), Reset(std::move(reset)), CaptureValues(std::move(capture)) {
    RegisteredVariables(interval).push_back(this);
}
ResettableVariables::~ResettableVariables() { std::erase(RegisteredVariables(Interval), this); }
void ResettableVariables::ResetForNextBall() {
    // A reset function must not create or destroy a registered object, because that would change
    // the list during this loop.
    for (const auto* variables : RegisteredVariables(ResetInterval::EveryBall)) variables->Reset();
}
void ResettableVariables::ResetForNextMatch() {
    ResetForNextBall();
    for (const auto* variables : RegisteredVariables(ResetInterval::EveryMatch)) variables->Reset();
}
ResettableVariables::ScopedVariablesBackup::ScopedVariablesBackup() {
    // The values are copied now: a variable that is 3 here and 7 later is 3 again after the
    // destructor. The variables must outlive the backup, which refers to them.
    for (const auto interval : {ResetInterval::EveryBall, ResetInterval::EveryMatch})
        for (const auto* variables : RegisteredVariables(interval)) RestoreFunctions.push_back(variables->CaptureValues());
}
ResettableVariables::ScopedVariablesBackup::~ScopedVariablesBackup() {
    for (const auto& restore : RestoreFunctions) restore();
}
