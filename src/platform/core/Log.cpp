#include "platform/core/Log.h"

#include <cxxabi.h>

#include <cstdio>

#include "platform/application/Application.h"
#include "platform/core/EngineInternals.h"

bool Log::IsEnabled = true;
Listeners<LogLevel, std::string> Log::Written;
int Log::CaughtExceptions = 0;
std::set<std::string> Log::ExceptionLines;

namespace {
void Print(LogLevel level, std::string_view text) {
    std::string plain; // the text without its tags for colours and bold type, which a terminal cannot show
    for (size_t i = 0; i < text.size(); ++i) {
        const bool isMark = text[i] == '<' && (text.substr(i).starts_with("<color") || text.substr(i).starts_with("</color") ||
                                               text.substr(i).starts_with("<b>") || text.substr(i).starts_with("</b>"));
        if (isMark)
            i = std::min(text.find('>', i), text.size());
        else
            plain += text[i];
    }
    static constexpr std::array<const char*, 3> names{"", "warning: ", "error: "};
    std::fprintf(stderr, "%s%s\n", names[static_cast<size_t>(level)], plain.c_str());
    Log::Written(level, plain);
}

std::set<std::string> NamesForLog;
std::exception_ptr ExceptionWithKnownFunction;
std::string ThrowingFunction;

// Returns the path of the object and the type of the component.
std::string NameOf(const RefTarget& owner) {
    const auto* component = dynamic_cast<const Behaviour*>(&owner);
    const auto* object = component ? &component->Object() : dynamic_cast<const SceneObject*>(&owner);
    return "\"" + EngineInternals::PathForLog(*object) + "\"" + (component ? " " + TypeNameOf(typeid(*component)) : "");
}
} // namespace

std::string EngineInternals::NameForLog(std::string name) { return *NamesForLog.insert(std::move(name)).first; }
std::string EngineInternals::PathForLog(const SceneObject& object) {
    const std::string name = NamesForLog.contains(object.Name) ? object.Name : "*";
    return object.Parent() ? PathForLog(*object.Parent()) + "/" + name : name;
}

std::string TypeNameOf(const std::type_info& type) {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                           &std::free);
    return status == 0 ? name.get() : type.name();
}

void Log::Write(LogLevel level, std::string_view text) {
    if (IsEnabled) Print(level, text);
}

void RememberThrowingFunction(std::string_view name) {
    constexpr size_t longest = 150; // a name with all parameters may be longer than the server's lines, which end with the error
    if (std::exchange(ExceptionWithKnownFunction, std::current_exception()) != std::current_exception())
        ThrowingFunction = name.substr(0, longest);
}

void LogCaughtException(std::string_view call, const RefTarget* owner, const std::type_info* callback) {
    if (callback) RememberThrowingFunction(TypeNameOf(*callback));
    std::string line = owner ? NameOf(*owner) + ", " : "";
    line += call;
    if (ExceptionWithKnownFunction == std::current_exception()) line += " in " + ThrowingFunction;
    try {
        throw;
    } catch (const std::exception& problem) { line += std::string(": ") + problem.what(); } catch (...) {
        line += ": something unknown";
    }
    constexpr std::string_view noise = "(anonymous namespace)::";
    for (size_t at = 0; (at = line.find(noise, at)) != std::string::npos;) line.erase(at, noise.size());
    ++Log::CaughtExceptions;
    // Each message is logged once, because a failing hook fails in every frame. Exceptions are logged even if the log is off.
    if (Log::ExceptionLines.insert(line).second) Print(LogLevel::Error, line);
}
