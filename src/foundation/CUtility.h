#pragma once

// Assertions for programming errors, such as a missing state of a state machine. They throw `std::logic_error`.
namespace QB {
struct CUtility {
    static void Assert(bool a_trueCondition, std::string_view a_description = "False");
    static void NullAssert(bool a_object, std::string_view a_desription);
    template <class T> static void NullAssert(const Ref<T>& a_object, std::string_view a_desription) {
        NullAssert(static_cast<bool>(a_object), a_desription);
    }
    static void Break(std::string_view a_reason = {}); // stops the program if a debugger is attached
};
} // namespace QB
