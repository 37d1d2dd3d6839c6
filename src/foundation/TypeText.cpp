#include "foundation/TypeText.h"

#include <cxxabi.h>

std::string TypeNameOf(const std::type_info& type) {
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                           &std::free);
    return status == 0 ? name.get() : type.name();
}

std::string NameAndTypeOf(const Behaviour& component) {
    return component.Object().Name + " (" + TypeNameOf(typeid(component)) + ")";
}
