/*
 * Moves single columns between a record in memory, its packed bytes and its printed text, knowing
 * the record only through its Column entries. Each function switches on the column's kind to
 * choose a C++ type, and Member turns the offset into a reference of that type. Reading consumes
 * the bytes from the front, so columns have to be read in the order in which they were written.
 */
#include "config/record.h"

#include <bit>

// Numbers are copied without swapping bytes; on a big-endian machine a stored 1 would read as
// 16777216.
static_assert(std::endian::native == std::endian::little, "record files are copied as they stand");

namespace {

// T must be the member's real type, as nothing is checked here; KindOf derives the kind from the
// declaration, which keeps the two in step.
template <class T>
T& Member(const Column& column, void* record) {
    return *reinterpret_cast<T*>(static_cast<std::byte*>(record) + column.offset);
}
template <class T>
const T& Member(const Column& column, const void* record) {
    return *reinterpret_cast<const T*>(static_cast<const std::byte*>(record) + column.offset);
}

template <class T>
bool ReadNumber(T& value, std::string_view& bytes) {
    // A short input fails before anything is changed.
    if (bytes.size() < sizeof(T)) return false;
    // The number may start at any address, so it is copied rather than read through a cast
    // pointer.
    std::memcpy(&value, bytes.data(), sizeof(T));
    bytes.remove_prefix(sizeof(T));
    return true;
}

// The length comes in groups of seven bits, lowest first, and a set high bit means another byte
// follows: AC 02 gives 44 + 2 * 128 = 300.
bool ReadText(std::string& value, std::string_view& bytes) {
    uint64_t length = 0;
    for (std::size_t i = 0;; ++i) {
        // A length has at most five bytes; a longer one, or input ending inside it, fails with
        // nothing consumed.
        if (i == 5 || i == bytes.size()) return false;
        const auto byte = static_cast<uint8_t>(bytes[i]);
        length |= uint64_t{byte & 0x7fu} << (7 * i);
        if (byte < 0x80) {
            bytes.remove_prefix(i + 1);
            break;
        }
    }
    // The length bytes are already gone here, so after this failure the view no longer starts at
    // the column.
    if (length > bytes.size()) return false;
    value.assign(bytes.data(), length);
    bytes.remove_prefix(length);
    return true;
}

template <class T>
void WriteNumber(T value, std::string& bytes) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof(T));
}

// Blank text gives 0 before the parse result is looked at. An int16_t must survive the narrowing:
// 40000 would become -25536, so it is refused and the member keeps its old value.
template <class T, class Value>
bool Set(T& member, std::string_view text, const std::optional<Value>& value) {
    if (Trim(text).empty())
        member = 0;
    else if (!value || (std::is_same_v<T, int16_t> && *value != static_cast<T>(*value)))
        return false;
    else
        member = static_cast<T>(*value);
    return true;
}

}  // namespace

bool ReadColumn(const Column& column, void* record, std::string_view& bytes) {
    switch (column.kind) {
        case ColumnKind::Int16: return ReadNumber(Member<int16_t>(column, record), bytes);
        case ColumnKind::Int32: return ReadNumber(Member<int32_t>(column, record), bytes);
        case ColumnKind::Int64: return ReadNumber(Member<int64_t>(column, record), bytes);
        case ColumnKind::Float: return ReadNumber(Member<float>(column, record), bytes);
        case ColumnKind::Text: return ReadText(Member<std::string>(column, record), bytes);
    }
    return false;
}

void WriteColumn(const Column& column, const void* record, std::string& bytes) {
    switch (column.kind) {
        case ColumnKind::Int16: return WriteNumber(Member<int16_t>(column, record), bytes);
        case ColumnKind::Int32: return WriteNumber(Member<int32_t>(column, record), bytes);
        case ColumnKind::Int64: return WriteNumber(Member<int64_t>(column, record), bytes);
        case ColumnKind::Float: return WriteNumber(Member<float>(column, record), bytes);
        case ColumnKind::Text: {
            const auto& text = Member<std::string>(column, record);
            auto length = text.size();
            // Mirrors ReadText: 300 is written as AC, then 2 remains for the last byte. The cast
            // keeps just the low eight bits.
            for (; length >= 0x80; length >>= 7) bytes += static_cast<char>(length | 0x80);
            // Also runs for an empty text, which becomes a single zero byte.
            bytes += static_cast<char>(length);
            bytes += text;
        }
    }
}

std::string CellText(const Column& column, const void* record) {
    switch (column.kind) {
        case ColumnKind::Int16: return ToText(Member<int16_t>(column, record));
        case ColumnKind::Int32: return ToText(Member<int32_t>(column, record));
        case ColumnKind::Int64: return ToText(Member<int64_t>(column, record));
        case ColumnKind::Float: return ToText(Member<float>(column, record));
        case ColumnKind::Text: return Member<std::string>(column, record);
    }
    return {};
}

bool SetCell(const Column& column, void* record, std::string_view text) {
    switch (column.kind) {
        case ColumnKind::Int16: return Set(Member<int16_t>(column, record), text, ReadInt(text));
        case ColumnKind::Int32: return Set(Member<int32_t>(column, record), text, ReadInt(text));
        case ColumnKind::Int64: return Set(Member<int64_t>(column, record), text, ReadLong(text));
        case ColumnKind::Float: return Set(Member<float>(column, record), text, ReadFloat(text));
        // Text is stored untrimmed and cannot be refused.
        case ColumnKind::Text: Member<std::string>(column, record) = text; return true;
    }
    return false;
}

// The column must be an Int32 one; its kind is not checked.
int32_t IntOf(const Column& column, const void* record) { return Member<int32_t>(column, record); }

int64_t KeyOf(const RecordType& type, const void* record) {
    // The key column is either Int64 or treated as Int32, which is widened.
    const Column& key = type.columns.front();
    return key.kind == ColumnKind::Int64 ? Member<int64_t>(key, record) : Member<int32_t>(key, record);
}

// For an Int32 key column the value is narrowed, so it must fit in 32 bits.
void SetKey(const RecordType& type, void* record, int64_t key) {
    const Column& column = type.columns.front();
    if (column.kind == ColumnKind::Int64)
        Member<int64_t>(column, record) = key;
    else
        Member<int32_t>(column, record) = static_cast<int32_t>(key);
}
