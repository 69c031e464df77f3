/*
 * Reads a table's binary file into records that it owns, keeps them in file order and indexes them
 * by key. RecordType supplies the functions that make, fill and destroy a record, so one loader
 * serves tables of different types. A load clears the old records, adds the new ones and lets the
 * table rebuild its derived data.
 */
#include "config/table.h"

#include "config/cells.h"
#include "config/configure.h"
#include "framework/core/debug_helper.h"

// The OnLoaded call inside Clear reaches only the empty base version here, as the derived part is
// already gone.
ResourceBinaryFile::~ResourceBinaryFile() { Clear(); }

void ResourceBinaryFile::Clear() {
    for (void* record : m_records) m_type.destroy(record);
    m_records.clear();
    m_byKey.clear();
    OnLoaded();  // nothing may point at the old records
}

void* ResourceBinaryFile::Find(int64_t key) const {
    const auto found = m_byKey.find(key);
    return found == m_byKey.end() ? nullptr : found->second;
}

void* ResourceBinaryFile::FindOrAdd(int64_t key) {
    if (void* record = Find(key)) return record;
    void* record = m_type.make();
    SetKey(m_type, record, key);
    Add(record);
    return record;
}

// On false the record still belongs to the caller, who must destroy it.
bool ResourceBinaryFile::Add(void* record) {
    if (!m_byKey.try_emplace(KeyOf(m_type, record), record).second) return false;
    m_records.push_back(record);
    return true;
}

void ResourceBinaryFile::Report(std::size_t number, std::string_view what) const {
    DebugHelper::LogError(DebugTypeEnum::ResourseLog, Format("{0}: record {1}, {2}", m_type.name, number, what));
}

void ResourceBinaryFile::Load(std::string_view bytes) {
    Clear();
    for (std::size_t number = 1; !bytes.empty(); ++number) {
        void* record = m_type.make();
        const auto cut = std::find_if_not(m_type.columns.begin(), m_type.columns.end(),
                                          [&](const Column& column) { return ReadColumn(column, record, bytes); });
        if (cut != m_type.columns.end()) {
            Report(number, Format("column {0}: the file ends too early; the records before it stay", cut->name));
            m_type.destroy(record);
            break;
        }
        // The duplicate was read to its end, so the next record can still follow; a record cut
        // short leaves no such place to go on from.
        if (!Add(record)) {
            Report(number, Format("column {0}: {1} is there already; the first stays", m_type.columns.front().name,
                                  KeyOf(m_type, record)));
            m_type.destroy(record);
            continue;
        }
        // The record is already in the table, so a CellError costs only its derived data.
        try {
            if (m_type.loaded) m_type.loaded(record);
        } catch (const CellError& error) {
            Report(number, error.what());
        }
    }
    OnLoaded();
}

void ResourceBinaryFile::LoadFile() {
    const Callback<void(std::string_view)> read = {this, &ResourceBinaryFile::Load};
    LoadResource<SteamResourceCreater>(m_type.name, read);
}
