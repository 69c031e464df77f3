/*
 * Turns values into space-separated text and back through paired Write and Read templates that
 * test for the same kinds in the same order. A struct is taken apart by counting its fields at
 * compile time and binding references to them, and each field then goes through the overloads
 * again. The templates write no names or types, so reader and writer have to walk the same type in
 * the same order.
 */
#pragma once
#include <google/protobuf/message.h>

#include <istream>
#include <ostream>
#include <string>
#include <tuple>
#include <type_traits>

// Any thing as text and back: numbers, strings, messages, containers, and plain structs of all these, whose fields need
// no names. A thing that has changed since reads as a failure of its stream.
namespace PracticeText {
// These overloads stand before the templates because a nested call for a std::string finds them by
// ordinary lookup at the template's definition; argument-dependent lookup searches std, not
// PracticeText.
void Write(std::ostream& out, const std::string& text);
void Read(std::istream& in, std::string& text);
void Write(std::ostream& out, const google::protobuf::Message& message);
void Read(std::istream& in, google::protobuf::Message& message);

struct Anything {
    template <class T>
    operator T() const;
};
// Adds one Anything at a time until the braces no longer accept another. For a struct of two
// fields, one and two fit, three do not, and the result is 2.
template <class T, class... Known>
consteval std::size_t FieldCount() {
    if constexpr (requires { T{Known()..., Anything()}; }) {
        return FieldCount<T, Known..., Anything>();
    } else {
        return sizeof...(Known);
    }
}

// References to all fields of a struct.
#define PRACTICE_FIELDS(count, ...)   \
    if constexpr (kCount == count) {  \
        auto& [__VA_ARGS__] = thing;  \
        return std::tie(__VA_ARGS__); \
    }
template <class T>
auto Fields(T& thing) {
    constexpr std::size_t kCount = FieldCount<std::remove_const_t<T>>();
    // An empty struct or one with more than 16 fields stops the build here.
    static_assert(kCount >= 1 && kCount <= 16);
    PRACTICE_FIELDS(1, a)
    PRACTICE_FIELDS(2, a, b)
    PRACTICE_FIELDS(3, a, b, c)
    PRACTICE_FIELDS(4, a, b, c, d)
    PRACTICE_FIELDS(5, a, b, c, d, e)
    PRACTICE_FIELDS(6, a, b, c, d, e, f)
    PRACTICE_FIELDS(7, a, b, c, d, e, f, g)
    PRACTICE_FIELDS(8, a, b, c, d, e, f, g, h)
    PRACTICE_FIELDS(9, a, b, c, d, e, f, g, h, i)
    PRACTICE_FIELDS(10, a, b, c, d, e, f, g, h, i, j)
    PRACTICE_FIELDS(11, a, b, c, d, e, f, g, h, i, j, k)
    PRACTICE_FIELDS(12, a, b, c, d, e, f, g, h, i, j, k, l)
    PRACTICE_FIELDS(13, a, b, c, d, e, f, g, h, i, j, k, l, m)
    PRACTICE_FIELDS(14, a, b, c, d, e, f, g, h, i, j, k, l, m, n)
    PRACTICE_FIELDS(15, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o)
    PRACTICE_FIELDS(16, a, b, c, d, e, f, g, h, i, j, k, l, m, n, o, p)
}
#undef PRACTICE_FIELDS

template <class T>
concept Number = std::is_arithmetic_v<T> || std::is_enum_v<T>;
template <class T>
concept Container = requires(T& all) {
    all.insert(all.end(), *all.begin());
};
template <class T>
concept Pair = requires(T& pair) {
    pair.first, pair.second;
};

// Messages are kept out, since for a derived message the template would be a closer match than the
// overload for the base class.
template <class T>
requires(!std::is_convertible_v<T*, const google::protobuf::Message*>) void Write(std::ostream& out, const T& thing) {
    if constexpr (std::is_enum_v<T>) {
        out << static_cast<int64_t>(thing) << ' ';
    } else if constexpr (Number<T>) {
        out << thing << ' ';
    } else if constexpr (Pair<T>) {
        Write(out, thing.first);
        Write(out, thing.second);
    } else if constexpr (Container<T>) {
        // The size goes first so that Read knows where to stop: a vector of 7 and 9 becomes "2 7 9
        // ".
        out << thing.size() << ' ';
        for (const auto& each : thing) Write(out, each);
    } else {
        std::apply([&](const auto&... field) { (Write(out, field), ...); }, Fields(thing));
    }
}

template <class T>
requires(!std::is_convertible_v<T*, google::protobuf::Message*>) void Read(std::istream& in, T& thing) {
    if constexpr (std::is_enum_v<T>) {
        int64_t number = 0;
        in >> number;
        thing = static_cast<T>(number);
    } else if constexpr (Number<T>) {
        in >> thing;
    } else if constexpr (Pair<T>) {
        // The value_type of a map has a const key, which is why the const is taken off here.
        Read(in, const_cast<std::remove_const_t<decltype(thing.first)>&>(thing.first));
        Read(in, thing.second);
    } else if constexpr (Container<T>) {
        thing.clear();
        std::size_t count = 0;
        // A failed stream ends the loop, so a count larger than the text behind it does not run
        // on.
        for (in >> count; count > 0 && in; --count) {
            typename T::value_type each{};
            Read(in, each);
            thing.insert(thing.end(), std::move(each));
        }
    } else {
        // The comma fold keeps the order of declaration, so moving a field in its struct changes
        // the format.
        std::apply([&](auto&... field) { (Read(in, field), ...); }, Fields(thing));
    }
}
}  // namespace PracticeText
