#pragma once
#include <concepts>
#include <cstddef>
#include <functional>
#include <source_location>
#include <stdexcept>
#include <string_view>

// Something that the code counted on is not there: a row, a widget, a unit. Caught by the nearest Guard.
class AbsentError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

[[noreturn]] void ThrowAbsent(const char* what, const std::source_location& place);

// The pointed-at value, or AbsentError. For table rows, records and look-ups that the code counts on.
template <class Pointer>
decltype(auto) Need(Pointer&& pointer, const std::source_location& place = std::source_location::current()) {
    if (!pointer) ThrowAbsent("a needed value is absent", place);
    return *pointer;
}

template <class List>
decltype(auto) At(List&& list, std::ptrdiff_t index,
                  const std::source_location& place = std::source_location::current()) {
    if (index < 0 || index >= static_cast<std::ptrdiff_t>(std::size(list))) ThrowAbsent("no such index", place);
    return list[static_cast<std::size_t>(index)];
}

template <class Number>
Number Divide(Number value, std::type_identity_t<Number> by,
              const std::source_location& place = std::source_location::current()) {
    if (by == 0) ThrowAbsent("division by zero", place);
    return static_cast<Number>(value / by);
}

// Runs one call into game code; an error is logged with the place and goes no further. True when none came.
bool Guard(std::string_view place, const std::function<void()>& call);

// Where Guard and the platform report. The game's logger replaces the standard one, which writes to stderr.
enum class LogKind { Info, Warning, Error };
using LogSink = void (*)(LogKind, std::string_view text);
void SetLogSink(LogSink sink);
void PlatformLog(LogKind kind, std::string_view text);
