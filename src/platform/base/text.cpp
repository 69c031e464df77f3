/*
 * Converts text between UTF-8 and UTF-16, cuts and joins it, and turns numbers into text and back.
 * NextCodePoint is the one decoder: measuring, cutting and widening all step through it, so they
 * agree on how broken bytes count. Numbers are read through Read and floating ones written through
 * Print, both on the locale-free charconv functions. No state is kept between calls.
 */
#include "platform/base/text.h"

#include <charconv>
#include <cmath>
#include <limits>

// The position must lie inside the text, as the first byte is read without a test. At least one
// byte is consumed even when it is broken, so a loop over damaged text still ends.
char32_t NextCodePoint(std::string_view text, std::size_t& position) {
    const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned char first = byte(position++);
    if (first < 0x80) return first;
    // The first byte tells how many follow; 0 here means a stray continuation byte, 0x80 to 0xBF.
    const int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
    if (more == 0 || first > 0xF4) return 0xFFFD;
    // Keeps the payload bits of the first byte: five, four or three of them for one, two or three
    // more bytes. E9 9D 92 starts with 9, grows to 0x25D and ends as U+9752.
    char32_t code = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        // The byte that doesn't fit is left unread, as it may begin the next character: E9
        // followed by 'A' gives U+FFFD and then 'A'.
        if (position >= text.size() || (byte(position) & 0xC0) != 0x80) return 0xFFFD;
        code = code << 6 | (byte(position++) & 0x3F);
    }
    // The smallest code that needs each length. Longer spellings are refused: C0 80 would decode
    // to 0, which is below 0x80.
    static constexpr char32_t kSmallest[] = {0, 0x80, 0x800, 0x10000};
    const bool valid = code >= kSmallest[more] && code <= 0x10FFFF && (code < 0xD800 || code > 0xDFFF);
    return valid ? code : 0xFFFD;
}

// The first byte carries the length and the top bits, each tail byte six more: U+00E9 becomes C3
// A9.
void AppendUtf8(std::string& text, char32_t code) {
    const auto tail = [&](int shift) { text += static_cast<char>(0x80 | (code >> shift & 0x3F)); };
    if (code < 0x80) {
        text += static_cast<char>(code);
    } else if (code < 0x800) {
        text += static_cast<char>(0xC0 | code >> 6);
        tail(0);
    } else if (code < 0x10000) {
        text += static_cast<char>(0xE0 | code >> 12);
        tail(6), tail(0);
    } else {
        text += static_cast<char>(0xF0 | code >> 18);
        tail(12), tail(6), tail(0);
    }
}

// Codes above 0xFFFF take a surrogate pair and count as two; a broken sequence counts as one, like
// the U+FFFD it reads as.
std::size_t Utf16Length(std::string_view text) {
    std::size_t units = 0;
    for (std::size_t at = 0; at < text.size();) units += NextCodePoint(text, at) > 0xFFFF ? 2 : 1;
    return units;
}

std::string CutUtf16(std::string_view text, std::size_t units) {
    std::size_t taken = 0;
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t start = at;
        taken += NextCodePoint(text, at) > 0xFFFF ? 2 : 1;
        // The character that would pass the limit is dropped whole: 'a' and U+1F600 cut to 2 units
        // leave "a", since the pair would make 3.
        if (taken > units) return std::string(text.substr(0, start));
    }
    return std::string(text);
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string wide;
    for (std::size_t at = 0; at < text.size();) {
        char32_t code = NextCodePoint(text, at);
        if (code > 0xFFFF) {
            // Splits the 20 bits left after the subtraction into two halves: U+1F600 leaves
            // 0xF600, which gives D83D and DE00.
            code -= 0x10000;
            wide += static_cast<char16_t>(0xD800 | code >> 10);
            code = 0xDC00 | (code & 0x3FF);
        }
        wide += static_cast<char16_t>(code);
    }
    return wide;
}

std::string FromUtf16(std::u16string_view wide) {
    std::string text;
    for (std::size_t i = 0; i < wide.size(); ++i) {
        char32_t code = wide[i];
        const bool high = code >= 0xD800 && code < 0xDC00;
        // Only a high half directly followed by a low one makes a pair, and ++i below consumes the
        // second; a half on its own becomes U+FFFD.
        if (high && i + 1 < wide.size() && wide[i + 1] >= 0xDC00 && wide[i + 1] < 0xE000) {
            code = 0x10000 + ((code & 0x3FF) << 10 | (wide[++i] & 0x3FF));
        } else if (code >= 0xD800 && code < 0xE000) {
            code = 0xFFFD;
        }
        AppendUtf8(text, code);
    }
    return text;
}

std::string_view Trim(std::string_view text) {
    const auto first = text.find_first_not_of(" \t\r\n");
    // Needed for text of blanks alone, where substr from npos would throw.
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

namespace {
// std::from_chars takes neither leading blanks nor a plus sign, so both are removed first.
template <class Number>
std::optional<Number> Read(std::string_view text) {
    text = Trim(text);
    if (!text.empty() && text.front() == '+') {
        text.remove_prefix(1);
        // Without this "+-5" would read as -5.
        if (!text.empty() && text.front() == '-') return std::nullopt;
    }
    Number value{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // The number must use up the text: "12a", and "1.5" for a whole number, are refused, and so
    // are empty text and values out of range.
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}
}  // namespace

std::optional<int32_t> ReadInt(std::string_view text) { return Read<int32_t>(text); }
std::optional<int64_t> ReadLong(std::string_view text) { return Read<int64_t>(text); }
std::optional<float> ReadFloat(std::string_view text) {
    const auto value = Read<float>(text);
    // from_chars accepts "inf" and "nan", which are no numbers for a cell.
    return value && std::isfinite(*value) ? value : std::nullopt;
}

std::optional<bool> ReadBool(std::string_view text) {
    const std::string word = ToLower(Trim(text));
    if (word == "true" || word == "1") return true;
    if (word == "false" || word == "0") return false;
    return std::nullopt;
}

// Always gives at least one piece, so front() on the result is valid: "" gives one empty piece and
// "a," gives "a" and an empty one.
std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> pieces;
    for (std::size_t start = 0;;) {
        const auto end = text.find(separator, start);
        // For the last piece end is npos, and the oversized count makes substr take all the rest.
        pieces.emplace_back(text.substr(start, end - start));
        if (end == std::string_view::npos) return pieces;
        start = end + 1;
    }
}

std::string Join(std::span<const std::string> pieces, std::string_view separator) {
    std::string text;
    for (const auto& piece : pieces) {
        // Compares addresses, not texts, so an empty first piece still gets its separator and Join
        // undoes Split.
        if (&piece != pieces.data()) text += separator;
        text += piece;
    }
    return text;
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
    std::string result;
    // An empty search text is found at every start without moving on, and the loop below would
    // never end.
    if (what.empty()) return std::string(text);
    for (std::size_t start = 0;;) {
        const auto found = text.find(what, start);
        result += text.substr(start, found - start);
        if (found == std::string_view::npos) return result;
        result += with;
        start = found + what.size();
    }
}

std::string ToLower(std::string_view text) {
    std::string lower(text);
    for (char& c : lower) {
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    }
    return lower;
}

namespace {
// Takes the digits from scientific form and places the point by hand: -1234.56 with 7 digits
// leaves "123456" and exponent 3, so the point goes after the fourth digit and the sign returns
// last.
template <class Number>
std::string Print(Number value, int digits) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    // Minus zero ends here too and prints without a sign.
    if (value == 0) return "0";
    // "-1.234560e+03": round to the significant digits first, then write them all out.
    char buffer[40];
    const auto end =
        std::to_chars(buffer, buffer + sizeof(buffer), value, std::chars_format::scientific, digits - 1).ptr;
    const std::string_view written(buffer, static_cast<std::size_t>(end - buffer));
    const auto mark = written.find('e');
    const int exponent = std::atoi(std::string(written.substr(mark + 1)).c_str());
    std::string text;
    for (const char c : written.substr(0, mark)) {
        if (c >= '0' && c <= '9') text += c;
    }
    text.erase(text.find_last_not_of('0') + 1);
    if (exponent < 0) {
        // 0.00125 has the digits "125" and exponent -3, so two zeros go between the point and
        // them.
        text.insert(0, "0." + std::string(static_cast<std::size_t>(-exponent - 1), '0'));
    } else if (const auto whole = static_cast<std::size_t>(exponent) + 1; whole >= text.size()) {
        // 1200 is down to "12" by now and gets its two zeros back.
        text.append(whole - text.size(), '0');
    } else {
        text.insert(whole, ".");
    }
    return value < 0 ? "-" + text : text;
}
}  // namespace

// Seven digits hide float noise, but large whole values are rounded as well: 16777216.0f prints as
// 16777220.
std::string ToText(float value) { return Print(value, 7); }
std::string ToText(double value) { return Print(value, 15); }

std::string FormatList(std::string_view pattern, std::span<const std::string> arguments) {
    std::string text;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        const auto end = pattern[i] == '{' ? pattern.find('}', i) : std::string_view::npos;
        const auto index = end == std::string_view::npos ? std::nullopt : ReadInt(pattern.substr(i + 1, end - i - 1));
        // A brace without a valid index is ordinary text, so "{x}" and "{-1}" stay as they are.
        if (!index || *index < 0) {
            text += pattern[i];
            continue;
        }
        if (static_cast<std::size_t>(*index) < arguments.size()) text += arguments[static_cast<std::size_t>(*index)];
        // Jumps to the closing brace; the loop's own step then passes it.
        i = end;
    }
    return text;
}

namespace {
// Converting a double outside the range of the whole type is undefined, so NaN and both ends are
// dealt with before the cast.
template <class Whole>
Whole Cut(double value) {
    if (std::isnan(value)) return 0;
    // >= and not >, because the largest int64_t rounds up to 2^63 as a double, which no longer
    // fits.
    if (value >= static_cast<double>(std::numeric_limits<Whole>::max())) return std::numeric_limits<Whole>::max();
    if (value <= static_cast<double>(std::numeric_limits<Whole>::min())) return std::numeric_limits<Whole>::min();
    return static_cast<Whole>(value);
}
}  // namespace

int32_t ToInt(double value) { return Cut<int32_t>(value); }
int64_t ToLong(double value) { return Cut<int64_t>(value); }
