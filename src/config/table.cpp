#include "config/table.h"

#include <fstream>

#include "framework/core/debug_helper.h"

CellError::CellError(const char* column, std::string_view cell)
    : std::runtime_error(Format("column {0}: \"{1}\" cannot be read", column, cell)) {}

RecordTable::~RecordTable() {
    for (void* record : m_records) m_type.destroy(record);
}

void RecordTable::Clear() {
    for (void* record : m_records) m_type.destroy(record);
    m_records.clear();
    m_byKey.clear();
}

void* RecordTable::Find(int64_t key) const {
    const auto found = m_byKey.find(key);
    return found == m_byKey.end() ? nullptr : found->second;
}

bool RecordTable::Add(void* record) {
    if (!m_byKey.try_emplace(KeyOf(m_type, record), record).second) return false;
    m_records.push_back(record);
    return true;
}

void RecordTable::Load(std::string_view bytes) {
    Clear();
    const auto report = [&](std::size_t number, const Column& column, std::string_view what) {
        DebugHelper::LogError(DebugTypeEnum::ResourseLog,
                              Format("{0}: record {1}, column {2}: {3}", m_type.name, number, column.name, what));
    };
    for (std::size_t number = 1; !bytes.empty(); ++number) {
        void* record = m_type.make();
        for (const Column& column : m_type.columns) {
            if (ReadColumn(column, record, bytes)) continue;
            report(number, column, "the file ends too early; the records before it stay");
            m_type.destroy(record);
            bytes = {};
            record = nullptr;
            break;
        }
        if (!record) break;
        if (m_type.loaded) m_type.loaded(record);
        if (Add(record)) continue;
        report(number, m_type.columns.front(), Format("{0} is there already; the first stays", KeyOf(m_type, record)));
        m_type.destroy(record);
    }
    OnLoaded();
}

void RecordTable::ForRecord(const void* record, const std::function<void()>& step) const {
    try {
        step();
    } catch (const CellError& error) {
        DebugHelper::LogError(DebugTypeEnum::ResourseLog,
                              Format("{0}: record {1}, {2}", m_type.name, KeyOf(m_type, record), error.what()));
    }
}

void RecordTable::LoadFile() {
    ++SteamResourceCreater::m_allNumber;
    std::ifstream file(std::string(PACKED_TABLES "/") + m_type.name + ".bytes", std::ios::binary);
    if (!file) {
        DebugHelper::LogError(DebugTypeEnum::ResourseLog, Format("{0}: the table has no file", m_type.name));
        return;
    }
    Load(std::string{std::istreambuf_iterator<char>(file), {}});
}
