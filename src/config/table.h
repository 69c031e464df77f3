#pragma once
#include "config/record.h"
#include "framework/core/singletons.h"

// The records of one table in the order of their file. They keep their addresses until the table is loaded again.
class ResourceBinaryFile : public Tracked {
public:
    explicit ResourceBinaryFile(const RecordType& type) : m_type(type) {}
    ResourceBinaryFile(const ResourceBinaryFile&) = delete;
    virtual ~ResourceBinaryFile();

    // Asks for the table's file, named as the record is. It is read in a later frame, see Configure.
    void LoadFile();
    // In place of all records. A record that is cut short ends the reading, one with a known key is left out.
    void Load(std::string_view bytes);
    void Clear();
    const RecordType& Type() const { return m_type; }
    std::size_t Count() const { return m_records.size(); }

protected:
    void* Find(int64_t key) const;
    void* const* Records() const { return m_records.data(); }
    void* FindOrAdd(int64_t key);
    // After all records were read: builds what the table keeps besides them.
    virtual void OnLoaded() {}

private:
    // Keeps the record unless its key is taken.
    bool Add(void* record);
    void Report(std::size_t number, std::string_view what) const;

    const RecordType& m_type;
    std::vector<void*> m_records;
    std::unordered_map<int64_t, void*> m_byKey;
};

// Lets a table be walked: for (const ItemDef& def : ItemDefManager::instance().data())
template <class Def>
class RecordRange {
public:
    class Iterator {
    public:
        using value_type = Def;
        using difference_type = std::ptrdiff_t;
        explicit Iterator(void* const* at = nullptr) : m_at(at) {}
        const Def& operator*() const { return *static_cast<const Def*>(*m_at); }
        const Def* operator->() const { return static_cast<const Def*>(*m_at); }
        Iterator& operator++() { return ++m_at, *this; }
        Iterator operator++(int) { return Iterator(m_at++); }
        bool operator==(const Iterator&) const = default;

    private:
        void* const* m_at;
    };
    RecordRange(void* const* records, std::size_t count) : m_records(records), m_count(count) {}
    Iterator begin() const { return Iterator(m_records); }
    Iterator end() const { return Iterator(m_records + m_count); }
    std::size_t size() const { return m_count; }
    bool empty() const { return m_count == 0; }
    const Def& operator[](std::size_t i) const { return *static_cast<const Def*>(m_records[i]); }

private:
    void* const* m_records;
    std::size_t m_count;
};

// One table: class ItemDefManager : public TableManager<ItemDefManager, ItemDef> {};
template <class Manager, class Def>
class TableManager : public ResourceBinaryFile {
public:
    TableManager() : ResourceBinaryFile(Def::kType) {}
    static Manager& instance() { return SingleInstance<Manager>::instance(); }

    // Null when there is none.
    const Def* GetDataByID(int64_t key) const { return static_cast<const Def*>(Find(key)); }
    // In the order of the file.
    RecordRange<Def> data() const { return {Records(), Count()}; }
};

// A table that the game server fills while the game runs, also overwriting records that others hold.
template <class Manager, class Def>
class ServerTableManager : public TableManager<Manager, Def> {
public:
    // A new one when there is none.
    Def& Edit(int64_t key) { return *static_cast<Def*>(this->FindOrAdd(key)); }
};
