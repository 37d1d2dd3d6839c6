// Declares the run-time type information of the Itanium C++ ABI, which lists the base classes of a class. GCC's library has it in
// <cxxabi.h>; libc++ does not publish it, but uses the same layout.
#pragma once
#include <cxxabi.h>

#ifdef _LIBCPP_VERSION
namespace __cxxabiv1 {
class __shim_type_info : public std::type_info {
public:
    ~__shim_type_info() override;
    virtual void noop1() const;
    virtual void noop2() const;
    virtual bool can_catch(const __shim_type_info*, void*&) const = 0;
};
class __class_type_info : public __shim_type_info {
public:
    ~__class_type_info() override;
    bool can_catch(const __shim_type_info*, void*&) const override;
};
class __si_class_type_info : public __class_type_info {
public:
    ~__si_class_type_info() override;
    const __class_type_info* __base_type;
};
struct __base_class_type_info {
    const __class_type_info* __base_type;
    long __offset_flags;
};
class __vmi_class_type_info : public __class_type_info {
public:
    ~__vmi_class_type_info() override;
    unsigned __flags, __base_count;
    __base_class_type_info __base_info[1];
};
} // namespace __cxxabiv1
#endif
