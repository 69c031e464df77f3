#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

// How a record's columns stand in its file, one after another and nothing between them: numbers little-endian, texts as
// UTF-8 behind their length. A struct names its columns once, in that order; reading, packing and printing use the
// list.

enum class ColumnKind : uint8_t { Int16, Int32, Int64, Float, Text };

struct Column {
    const char* name;
    uint32_t offset;  // of the member
    ColumnKind kind;
};

struct RecordType {
    const char* name;
    std::span<const Column> columns;  // the first is the key
    void* (*make)();
    void (*destroy)(void* record);
    void (*loaded)(void* record);  // the record's OnLoaded, null when it has none
};

template <class T>
constexpr ColumnKind KindOf() {
    if constexpr (std::is_same_v<T, int16_t>)
        return ColumnKind::Int16;
    else if constexpr (std::is_same_v<T, int32_t>)
        return ColumnKind::Int32;
    else if constexpr (std::is_same_v<T, int64_t>)
        return ColumnKind::Int64;
    else if constexpr (std::is_same_v<T, float>)
        return ColumnKind::Float;
    else {
        static_assert(std::is_same_v<T, std::string>, "no column kind holds this type");
        return ColumnKind::Text;
    }
}

template <class Def>
constexpr auto LoadedHook() -> void (*)(void*) {
    if constexpr (requires(Def & def) { def.OnLoaded(); }) {
        return [](void* record) { static_cast<Def*>(record)->OnLoaded(); };
    } else {
        return nullptr;
    }
}

// Stands in the .cpp of the record, which declares `static const RecordType kType;`.
#define FIELDS(Def, ...)                                                                             \
    static constexpr Column Def##Columns[] = {EACH(COLUMN, Def, __VA_ARGS__)};                       \
    constinit const RecordType Def::kType = {#Def, Def##Columns, []() -> void* { return new Def; },  \
                                             [](void* record) { delete static_cast<Def*>(record); }, \
                                             LoadedHook<Def>()};
#define COLUMN(Def, x) {#x, offsetof(Def, x), KindOf<decltype(Def::x)>()},

// Reads one column from the front of the bytes and moves them on; false when they end too early.
bool ReadColumn(const Column& column, void* record, std::string_view& bytes);
void WriteColumn(const Column& column, const void* record, std::string& bytes);

// The cell as people write it. Setting refuses what is no number of the column's kind; an empty cell is 0.
std::string CellText(const Column& column, const void* record);
bool SetCell(const Column& column, void* record, std::string_view text);

int32_t IntOf(const Column& column, const void* record);
int64_t KeyOf(const RecordType& type, const void* record);
void SetKey(const RecordType& type, void* record, int64_t key);
