#pragma once
#include <cstdint>
#include <type_traits>

// A value of any enumeration, or the plain number of a table or message.
struct Code {
    template <class T>
    requires(std::is_enum_v<T> || std::is_integral_v<T>) Code(T code) : value(static_cast<int32_t>(code)) {}
    int32_t value;
};
