#pragma once
#include "platform/core/Ref.h"

enum class LogLevel { Information, Warning, Error };

std::string TypeNameOf(const std::type_info& type); // the name with its namespace, such as "QB::CQBGameManager"

// Logs the exception that is being handled, and where it was thrown. `call` is what the engine has called, such as "Update",
// `owner` the component or object to which that belongs. The type of a callback names the function that has made it. Tests fail
// if exceptions are logged that they did not expect.
void LogCaughtException(std::string_view call, const RefTarget* owner = nullptr, const std::type_info* callback = nullptr);
// Remembers for the log which function has thrown the exception that is being handled. Only the first function counts, which is
// the innermost one.
void RememberThrowingFunction(std::string_view name);
template <class F, class... V>
void InvokeCallback(std::string_view call, const Ref<RefTarget>& owner, const F& callback, V&&... values) {
    try {
        callback(values...);
    } catch (...) { LogCaughtException(call, owner.Get(), &callback.target_type()); }
}
