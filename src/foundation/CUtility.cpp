#include "foundation/CUtility.h"

#include <fstream>

#include <csignal>

void QB::CUtility::Assert(bool a_trueCondition, std::string_view a_description) {
    if (!a_trueCondition) throw std::logic_error(std::string(a_description));
}

void QB::CUtility::NullAssert(bool a_object, std::string_view a_desription) {
    if (!a_object) Assert(false, "Assertion failed! Object: " + std::string(a_desription));
}

void QB::CUtility::Break(std::string_view) {
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("TracerPid:") && line.find_first_of("123456789") != std::string::npos) std::raise(SIGTRAP);
}
