#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// Text is UTF-8. Where the game counts characters it counts UTF-16 units.
std::size_t Utf16Length(std::string_view text);
// At most so many UTF-16 units from the front, never half a character.
std::string CutUtf16(std::string_view text, std::size_t units);
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);
// The code point at the position, which moves past it; broken bytes read as U+FFFD.
char32_t NextCodePoint(std::string_view text, std::size_t& position);
void AppendUtf8(std::string& text, char32_t codePoint);

// One reader for all cells: blanks around and one sign allowed; out of range or anything else is no number.
std::optional<int32_t> ReadInt(std::string_view text);
std::optional<int64_t> ReadLong(std::string_view text);
std::optional<float> ReadFloat(std::string_view text);
std::optional<bool> ReadBool(std::string_view text);  // "True", "false", "1", "0" in any case

std::string_view Trim(std::string_view text);
std::vector<std::string> Split(std::string_view text, char separator);
std::string Join(std::span<const std::string> pieces, std::string_view separator);
std::string Replace(std::string_view text, std::string_view what, std::string_view with);
std::string ToLower(std::string_view text);  // ASCII letters only

// Numbers print the same in every locale: up to seven digits, no exponent, no needless zeros.
std::string ToText(float value);
std::string ToText(double value);
template <class T>
requires std::is_integral_v<T> std::string ToText(T value) {
    if constexpr (std::is_same_v<T, bool>)
        return value ? "True" : "False";
    else
        return std::to_string(value);
}
inline std::string ToText(std::string_view value) { return std::string(value); }
inline std::string ToText(const std::string& value) { return value; }
inline std::string ToText(const char* value) { return value ? value : ""; }

// "{0}" patterns come from tables and servers: a missing argument leaves nothing, inserted text is not read again.
std::string FormatList(std::string_view pattern, std::span<const std::string> arguments);
template <class... A>
std::string Format(std::string_view pattern, const A&... arguments) {
    const std::array<std::string, sizeof...(A)> texts{ToText(arguments)...};
    return FormatList(pattern, texts);
}

// Float to int: cut toward zero, held inside the range, 0 for no number.
int32_t ToInt(double value);
int64_t ToLong(double value);
